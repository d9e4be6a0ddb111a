// Colouring in by a tap.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// Fills the region of the image that the sprite shows at this point of the world, with the sound of a drop; outlines
// and what is clear stay. True when the region was white.
bool fillRegion(Image* image, Sprite* shownBy, Point world, Color4 color);
// How much of a picture is left to colour, from 0 to 1.
float whiteShare(const Image* image);
// Hears where to colour in. Both hands may; but one that still rests on the picture when the finger that came down last
// has lifted leaves no colour.
void onFill(Node* picture, std::function<void(Point world)> fill);

}  // namespace WhApp::Controls
