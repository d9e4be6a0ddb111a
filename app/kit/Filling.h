// Colouring in by a tap.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// Fills the region of the image that the sprite shows at this point of the world, with the sound of a drop; outlines
// and what is clear stay. True when the region was white.
bool fillRegion(Image* image, Sprite* shownBy, Point world, Color4 color);

}  // namespace WhApp::Controls
