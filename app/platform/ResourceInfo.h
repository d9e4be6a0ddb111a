// A resolution that the app ships pictures for.
#pragma once

#include "common/WhApp.h"

#include <string_view>

namespace WhApp::Common {

struct ResourceInfo {
    Size size;  // the frame that the pictures are drawn for, in pixels
    std::string_view directory;
};

}  // namespace WhApp::Common
