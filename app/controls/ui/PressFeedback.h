// How a node gives way under a finger and springs back when that lifts, slides off or is lost. Buttons of every kind
// share this.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

inline constexpr int NoFinger = -1;

class PressFeedback {
public:
    static constexpr float ClickDelay = 0.2f;  // lets the spring-back be seen before the page reacts

    struct Button {
        std::function<bool()> bend;  // false: it takes no press now
        std::function<void(bool slidOff)> straighten;
        std::function<void(const Touch&)> lifted;  // after it has sprung back
    };
    PressFeedback(Node& node, Button button) : node_(node), button_(std::move(button)) {}
    OneTouch touches();  // for the node's listener
    bool counts(const Touch& touch) const { return takesEveryFinger || touch.id == finger_; }
    void letGo();  // of a finger that is gone without a release
    // Without feedback there is nothing to undo, and several fingers can drum on it.
    bool takesEveryFinger = false;

    // What the node looks like at rest, before the finger bends it. `keepsScale` goes on with the scale of
    // an earlier press.
    void capture(bool keepsScale = false);
    void forget() { captured_ = false; }
    const Rect& box() const { return box_; }  // in the parent's space
    // Still over the place that the node took when it was pressed, however small it is now.
    bool boxContains(const Touch& touch) const;

    Action shrink() const { return step(0.9f, 0.1f); }  // to nine tenths
    Action grow() const { return step(1, 0.1f); }       // back to rest
    Action wobbleIn() const;                            // down to about four fifths, trembling
    Action wobbleOut() const;                           // back to rest, trembling

private:
    bool press(const Touch& touch);
    void slide(const Touch& touch);
    Action step(float share, float seconds) const;
    Action wobble(float far, float near) const;

    Node& node_;
    const Button button_;
    int finger_ = NoFinger;
    bool slidOff_ = false, captured_ = false;
    Point scale_{1, 1};
    Rect box_;
};

}  // namespace WhApp::Controls
