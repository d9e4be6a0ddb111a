// How a node gives way under a finger and springs back. Buttons of every kind share these steps.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

inline constexpr int NoFinger = -1;

class PressFeedback {
public:
    static constexpr float ClickDelay = 0.2f;  // lets the spring-back be seen before the page reacts

    // What the node looks like at rest, before the finger bends it. `keepsScale` goes on with the scale of
    // an earlier press.
    void capture(const Node& node, bool keepsScale = false);
    void forget() { captured_ = false; }
    const Rect& box() const { return box_; }  // in the parent's space
    // Still over the place that the node took when it was pressed, however small it is now.
    bool boxContains(const Node& node, const Touch& touch) const;

    Action shrink() const { return step(0.9f, 0.1f); }  // to nine tenths
    Action grow() const { return step(1, 0.1f); }       // back to rest
    Action wobbleIn() const;                            // down to about four fifths, trembling
    Action wobbleOut() const;                           // back to rest, trembling

private:
    Action step(float share, float seconds) const;
    Action wobble(float far, float near) const;

    bool captured_ = false;
    Point scale_{1, 1};
    Rect box_;
};

}  // namespace WhApp::Controls
