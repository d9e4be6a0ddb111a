// The system's namespaces. Inside any of them the classes of all the others, and the engine's, are
// visible without a prefix. Every header of the system starts here.
#pragma once

#include "engine/engine.h"

namespace WhApp {

namespace Common {}
namespace Services {}
namespace Storage {}
namespace Controls {}
namespace Page {}
namespace Quiz {}
namespace ActivityCommon {}
namespace Schema {}
namespace RealWorld {}
namespace Scenes {}
namespace Social {}

using namespace engine;
using namespace Common;
using namespace Services;
using namespace Storage;
using namespace Controls;
using namespace Page;
using namespace Quiz;
using namespace ActivityCommon;
using namespace Schema;
using namespace RealWorld;
using namespace Scenes;
using namespace Social;

}  // namespace WhApp
