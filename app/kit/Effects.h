// The ways in which games celebrate. `DomUtils` has the sparkles, the fireworks and the gentle snow.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// Many of one picture rain down from the top of the screen, without end.
struct Shower {
    int total = 200;  // in the air at once
    float size = 40, speed = 200, gravity = 50;
    int z = Node::Topmost;
};
Particles* addShower(Node* parent, std::string_view picture, Shower shower = {});

// A short spray of small pictures where something was hit or caught, over everything in the parent.
Particles* addBurst(Node* parent, Point at, std::string_view picture = "common/chrome/quiz/cross_set_0.png");
void addStarBurst(Node* parent, Point at);  // yellow and green, with its sound
Particles* addSparkle(Node* parent, Point at, int z = Node::Topmost);

}  // namespace WhApp::Controls
