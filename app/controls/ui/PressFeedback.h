// How a node gives way under a finger and springs back. Buttons of every kind share these steps.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// What a node looked like before the finger bent it.
struct PressFeedback {
    static constexpr float ClickDelay = 0.2f;  // lets the spring-back be seen before the page reacts

    float restScale = -1;  // below 0: not captured yet
    Size size;
    Rect box;  // in the parent's space

    bool isCaptured() const { return restScale >= 0; }
    void capture(const Node& node);
    // Still over the place that the node took when it was pressed, however small it is now.
    bool boxContains(const Node& node, const Touch& touch) const;
    // Ends what moves the node now and starts `spring` in its place.
    static void springBack(Node& node, Action spring);

    Action wobbleIn() const;   // down to about four fifths, trembling
    Action wobbleOut() const;  // back to rest, trembling
    Action shrink() const;     // to nine tenths
    Action grow() const;       // back to rest
};

}  // namespace WhApp::Controls
