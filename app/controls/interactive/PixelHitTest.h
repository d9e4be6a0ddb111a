// Whether a finger on a picture meets a pixel that can be seen.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// `point` is in the space of the node, which the picture fills. A missing picture
// counts as solid.
bool isOpaqueAt(const Image* image, const Node& node, Point point, int leastAlpha);

}  // namespace WhApp::Controls
