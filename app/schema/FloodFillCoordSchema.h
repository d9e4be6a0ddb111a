// A place of a picture that is to be filled, and the colour that belongs there.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Schema {

struct FloodFillCoordSchema {
    int x = 0;
    int y = 0;
    Color3 color;
};

}  // namespace WhApp::Schema
