// What all balloon quizzes are made of: scenery that counts no attempts, and balloons that burst in their colour.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

inline constexpr int BalloonZ = 20000;
inline constexpr SpriteVelocity Drifting = 0, Sinking = 6;  // both at half the usual speed

AttributeSpriteSchema* createScenery(const std::string& image, Point position, std::string_view selector = {},
                                     int zIndex = 1);
// Somewhere in the sky. Without a velocity for either axis it stands still.
AttributeSpriteSchema* createCloud(const std::string& image, SpriteVelocity alongX, SpriteVelocity alongY);

// A parameter of the URI that the balloon was made from: its "number", "alphabet" or "color".
std::string paramOf(const Node* balloon, std::string_view name);
// With the set's sound ("customKey1") and its picture ("customKey2") for this shape, such as "balloon_3".
void burstInColor(const AttributeBasedQuizLayer& quiz, Node* balloon, const std::string& shape);
// For games that bring ever more balloons.
void removeWhenBurst(AttributeBasedQuizLayer& quiz, Node* balloon);

}  // namespace WhApp::Quiz
