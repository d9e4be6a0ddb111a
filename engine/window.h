// The window's side of the stage: what the main loop asks of it.
#pragma once

#include "engine/event.h"

#include <cstdint>

#include <functional>
#include <unordered_map>

namespace engine {

// Pages have the window's shape, but none narrower or wider than these. Where the window's shape is another than the
// page's, it shows the page whole and in the middle.
void setPageShapes(Size narrowest, Size widest);
Rect pageArea();  // of the present page, in the frame's pixels, counted from below

// Hands the window's waiting input to `events()` and tells the stage of background and foreground.
// False once the window was closed.
bool pollWindow();

// What a touch screen reports of a finger, in shares of the frame from its left and its top. Where fingers have moved
// to is heard with the next `pollWindow`.
void touchScreen(TouchPhase phase, std::int64_t finger, float fromLeft, float fromTop);

// There is a window, and with it a graphics card to draw with.
bool hasGraphics();

// A phone may take everything on the graphics card away from an app in the background. Whoever has something there says
// how to keep what is nowhere else, before that, and how to do without the rest, which is made anew when it is next
// drawn.
struct GraphicsNews {
    std::function<void()> lose;
    std::function<void()> keep = [] {};
};
std::unordered_map<const void*, GraphicsNews>& onGraphicsCard();

// For tests that seldom draw: a hidden window is opened when something is first drawn into a picture.
void openGraphicsOnDemand();
bool demandGraphics();  // as `hasGraphics`, after opening that window

}  // namespace engine
