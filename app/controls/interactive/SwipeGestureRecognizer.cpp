/*
 * Turns the movement of one finger into one of four directions. The first touch sets the state to
 * Possible and starts the timeout, and each move is then compared with the position before it. The
 * first step that is long and straight enough sets `direction` and `state` and calls `onSwipe`.
 * Moves are judged only while the state is Possible, so one touch gives at most one swipe.
 */
#include "controls/interactive/SwipeGestureRecognizer.h"

namespace WhApp::Common {

SwipeGestureRecognizer* SwipeGestureRecognizer::create() {
    return make<SwipeGestureRecognizer>();
}

SwipeGestureRecognizer::SwipeGestureRecognizer() {
    timeoutSeconds = 0.3f;
    // On a stage 1000 wide a step has to exceed 40 and stray less than 20. The shares become
    // lengths here, so a later change of the stage's size does not reach them.
    setSwipeParams(0.04f, 0.04f, 0.02f, 0.02f);
}

void SwipeGestureRecognizer::setSwipeParams(float minDistanceX, float minDistanceY, float maxDeviationX,
                                            float maxDeviationY) {
    const float width = stage().visibleSize().width;
    minDistanceX_ = minDistanceX * width;
    minDistanceY_ = minDistanceY * width;
    maxDeviationX_ = maxDeviationX * width;
    maxDeviationY_ = maxDeviationY * width;
}

bool SwipeGestureRecognizer::onTouchBegan(const Touch& touch) {
    if (!touchPoints.empty()) {
        state = GestureState::Failed;
        if (onSwipe) onSwipe(this);
        return false;
    }
    state = GestureState::Possible;
    scheduleTimeout();
    touchPoints[touch.id] = touch.location;
    return true;
}

void SwipeGestureRecognizer::onTouchMoved(const Touch& touch) {
    if (state == GestureState::Possible) swipeCheck(touch);
}

// Only the way since the last move counts, so a slow drag is no swipe.
void SwipeGestureRecognizer::swipeCheck(const Touch& touch) {
    const auto last = touchPoints.find(touch.id);
    if (last == touchPoints.end()) return;
    const Point way = touch.location - last->second;
    last->second = touch.location;

    // A step of (50, 30) on that stage fits no branch: too slanted for Right, too wide for Up.
    if (way.x > minDistanceX_ && std::abs(way.y) < maxDeviationY_)
        direction = SwipeDirection::Right;
    else if (way.x < -minDistanceX_ && std::abs(way.y) < maxDeviationY_)
        direction = SwipeDirection::Left;
    else if (std::abs(way.x) < maxDeviationX_ && way.y > minDistanceY_)
        direction = SwipeDirection::Up;
    else if (std::abs(way.x) < maxDeviationX_ && way.y < -minDistanceY_)
        direction = SwipeDirection::Down;
    else
        return;
    state = GestureState::Recognized;
    if (onSwipe) onSwipe(this);
}

void SwipeGestureRecognizer::onTouchEnded(const Touch& touch) {
    touchPoints.erase(touch.id);
}

void SwipeGestureRecognizer::onTouchCancelled(const Touch& touch) {
    // Set without a call of `onSwipe`; the finger is then forgotten, so that the next touch finds
    // `touchPoints` empty.
    state = GestureState::Failed;
    onTouchEnded(touch);
}

void SwipeGestureRecognizer::timeout() {
    if (state == GestureState::Possible) state = GestureState::Failed;
}

}  // namespace WhApp::Common
