// Fireworks for an ending.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// One rocket's burst in two colours by chance, somewhere well inside a sky of this size.
Particles* addFirework(Node* parent, Size sky, std::string_view sparkPicture, float scale, int z);

}  // namespace WhApp::Controls
