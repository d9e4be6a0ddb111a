// Recognises a quick straight flick of one finger.
#pragma once

#include "controls/interactive/GestureRecognizer.h"

#include <functional>

namespace WhApp::Common {

enum class SwipeDirection { None = 0, Up = 1, Down = 2, Left = 3, Right = 4 };

class SwipeGestureRecognizer : public GestureRecognizer {
public:
    static SwipeGestureRecognizer* create();
    SwipeGestureRecognizer();

    // Called with `state` Recognized and the `direction`, or Failed when a second finger comes down.
    std::function<void(SwipeGestureRecognizer*)> onSwipe;
    SwipeDirection direction = SwipeDirection::None;

    // How far a finger has to go between two moves, and how far it may stray; shares of the screen's width.
    void setSwipeParams(float minDistanceX, float minDistanceY, float maxDeviationX, float maxDeviationY);

protected:
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override;
    void timeout() override;

private:
    void swipeCheck(const Touch& touch);

    float minDistanceX_ = 0, minDistanceY_ = 0, maxDeviationX_ = 0, maxDeviationY_ = 0;
};

}  // namespace WhApp::Common
