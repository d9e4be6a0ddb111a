/*
 * Follows the first touch from press to release and then picks one gesture: a quick move over a
 * long way is a swipe, a long press a long tap, and the rest count as taps. Taps are not reported
 * at once; a timer waits for a second one, then tapHandler chooses. The raw touch hooks run at the
 * release whichever gesture was found, while a cancelled touch only undoes the shrinking.
 */
#include "controls/ui/GestureLayer.h"

namespace WhApp::Controls {

namespace {

double milliseconds() {
    return stage().seconds() * 1000;
}

// What a finger may wander while it taps, so that a slow scroll over tiles opens none of them.
constexpr float tapDistance = 10;

}  // namespace

GestureLayer::GestureLayer() {
    registerTouchHandlers();
}

void GestureLayer::registerTouchHandlers() {
    onTouches({.began = [this](const Touches& touches) { onTouchesBegan(touches); },
               .moved = [this](const Touches& touches) { onTouchesMoved(touches); },
               .ended = [this](const Touches& touches) { onTouchesEnded(touches); },
               .cancelled = [this](const Touches& touches) { onTouchesCancelled(touches); }});
}

void GestureLayer::press(const Touch& touch) {
    // The bounding box lies in the parent's space, so the parent converts the touch; without a
    // parent nothing shrinks.
    if (!parent() || !boundingBox().contains(parent()->toLocal(touch.location))) return;
    constexpr float tileWidth = 190;  // of tiles, which shrink more than wide layers
    isShrunk_ = true;
    run(scaleTo(0.1f, boundingBox().width == tileWidth ? 0.97f : 0.995f));
}

void GestureLayer::letGo() {
    // Thanks to the flag this may be called on each move and again at the end, yet grows the layer
    // back once per press.
    if (std::exchange(isShrunk_, false)) run(scaleTo(0.1f, 1));
}

void GestureLayer::onTouchesBegan(const Touches& touches) {
    moved_ = false;
    touchTime_ = milliseconds();
    press(touches.front());
    gestureTouchesBegan(toLocal(touches.front().location));
    gestureTouchesBegan(touches);
}

void GestureLayer::onTouchesMoved(const Touches& touches) {
    constexpr float leastMove = 5;
    const Touch& touch = touches.front();
    // Measured from the start, and before small steps are dropped, so a drift of eleven 1-point
    // steps still rules out a single tap.
    if (touch.location.distanceTo(touch.startLocation) > tapDistance) moved_ = true;
    if (std::abs(touch.delta().x) <= leastMove && std::abs(touch.delta().y) <= leastMove) return;
    moved_ = true;
    letGo();
    gestureTouchesMoved(toLocal(touch.location));
    gestureTouchesMoved(touches);
}

void GestureLayer::onTouchesEnded(const Touches& touches) {
    auto duration = float(milliseconds() - touchTime_);
    const Touch& touch = touches.front();
    endPoint_ = toLocal(touch.location);
    letGo();
    if (!swipe(touch.location - touch.startLocation, duration)) {
        if (duration >= longTapTime) {
            onLongTapGesture(endPoint_);
        } else if (tapCount_++ == 0) {
            // Only the first tap starts the timer; a second one before it fires just raises the
            // count.
            once(tapWait / 1000, "GestureLayer::tapHandler", [this] { tapHandler(); });
        }
    }
    gestureTouchesEnded(endPoint_);
    gestureTouchesEnded(touches);
}

void GestureLayer::onTouchesCancelled(const Touches&) {
    letGo();
}

bool GestureLayer::swipe(Point way, float duration) {
    if (duration >= swipeMaximumTime) return false;
    Size window = stage().windowSize();
    float x = std::abs(way.x), y = std::abs(way.y);
    // At 30 percent of a window 1000 points wide, 301 points pass and 300 don't. An exact diagonal
    // fails both tests and is no swipe.
    bool isLong = x > y ? x * 100 > swipeMinimum * window.width : x < y && y * 100 > swipeMinimum * window.height;
    if (!isLong) return false;
    GestureDirection direction = x > y ? (way.x > 0 ? GestureDirection::Right : GestureDirection::Left)
                                       : (way.y > 0 ? GestureDirection::Up : GestureDirection::Down);
    // Counting at least 1 millisecond avoids a division by zero; 400 points in 200 milliseconds
    // give a speed of 2.
    onSwipeGesture(direction, std::max(x, y), std::max(x, y) / std::max(duration, 1.f));
    return true;
}

void GestureLayer::tapHandler() {
    // The count is reset before the hooks run, so the next tap starts a new timer. Three quick
    // taps make one double tap.
    bool isDouble = std::exchange(tapCount_, 0) > 1;
    if (isDouble)
        onDoubleTapGesture(endPoint_);
    else if (!moved_)
        onTapGesture(endPoint_);
}

void GestureLayer::gestureTouchesBegan(const Touches&) {}
void GestureLayer::gestureTouchesMoved(const Touches&) {}
void GestureLayer::gestureTouchesEnded(const Touches&) {}
void GestureLayer::gestureTouchesBegan(Point) {}
void GestureLayer::gestureTouchesMoved(Point) {}
void GestureLayer::gestureTouchesEnded(Point) {}
void GestureLayer::onTapGesture(Point) {}
void GestureLayer::onDoubleTapGesture(Point) {}
void GestureLayer::onLongTapGesture(Point) {}
void GestureLayer::onSwipeGesture(GestureDirection, float, float) {}

}  // namespace WhApp::Controls
