// Showing and telling a child who can't read: the hand that shows a drag, the cross on a wrong pick, and numbers
// said aloud.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Quiz {

// A hand goes from the piece to its place twice, and is gone. Answers it, for another anchor or depth.
Sprite* showGuideHand(Node* layer, Point from, Point to, float pauseBeforeAgain = 0);

void showCross(Node* layer, Point at);  // it fades at once

// For the hint bubble, where a colour is asked for: any one thing of it would seem to be the only one.
constexpr std::string_view ColorSwatch = "potsprite://colorsprite?color={0}&id=quizchrome_set1_swatch_round";

// A step of a sequence, for counting aloud.
Action sayNumber(int number);

}  // namespace WhApp::Quiz
