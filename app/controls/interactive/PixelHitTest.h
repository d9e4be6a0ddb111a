// Whether a finger on a picture meets a pixel that can be seen.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// `point` is in the node's own space; the picture is taken to fill the node's width. A missing picture
// counts as solid.
bool isOpaqueAt(const Image* image, const Node& node, Point point, int leastAlpha);

}  // namespace WhApp::Controls
