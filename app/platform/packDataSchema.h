// A downloaded asset pack, as its "_DownLoaded" event carries it.
#pragma once

#include "common/WhApp.h"

#include <string>

namespace WhApp::Common {

struct packDataSchema {
    std::string packName;
};

}  // namespace WhApp::Common
