// The layer under message boxes.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

class BaseUILayer : public ColorLayer {};

}  // namespace WhApp::Common
