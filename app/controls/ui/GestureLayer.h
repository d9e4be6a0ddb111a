// Turns the first finger on a layer into taps, double taps, long taps and swipes.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

enum class GestureDirection { Right = 0, Left = 1, Down = 2, Up = 3 };  // the way the finger went

class GestureLayer : public ColorLayer {
public:
    GestureLayer();

    void onTouchesBegan(const Touches& touches) override;
    void onTouchesMoved(const Touches& touches) override;
    void onTouchesEnded(const Touches& touches) override;
    void onTouchesCancelled(const Touches& touches) override;

    // For subclasses; points are in the layer's own space.
    virtual void registerTouchHandlers();
    virtual void gestureTouchesBegan(const Touches& touches);
    virtual void gestureTouchesMoved(const Touches& touches);
    virtual void gestureTouchesEnded(const Touches& touches);
    virtual void gestureTouchesBegan(Point point);
    virtual void gestureTouchesMoved(Point point);
    virtual void gestureTouchesEnded(Point point);
    virtual void onTapGesture(Point point);
    virtual void onDoubleTapGesture(Point point);
    virtual void onLongTapGesture(Point point);
    virtual void onSwipeGesture(GestureDirection direction, float distance, float speed);  // points a millisecond

protected:
    float swipeMinimum = 30;       // percent of the window
    float swipeMaximumTime = 500;  // milliseconds, as the next two
    float longTapTime = 2000;
    float tapWait = 250;  // for a second tap

private:
    void press(const Touch& touch);
    void letGo();
    bool swipe(Point way, float duration);
    void tapHandler();

    Point endPoint_;
    bool moved_ = false, isShrunk_ = false;
    double touchTime_ = 0;
    int tapCount_ = 0;
};

}  // namespace WhApp::Controls
