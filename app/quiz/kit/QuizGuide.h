// Showing and telling a child who can't read: the hand that shows a drag, and words one after the other.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Quiz {

// A hand goes from the piece to its place twice, and is gone. Answers it, for another anchor or depth.
Sprite* showGuideHand(Node* layer, Point from, Point to, float pauseBeforeAgain = 0);

// Steps of a sequence. The pause lies between the sounds, not after the last.
Action sayInTurn(const std::vector<std::string>& audioIds, float pause);
// "B", "buh", "ball": the letter's name, its sound, and the word. The letter may be a capital.
Action sayLetterAndWord(std::string letter, const std::string& wordAudioId, float pause);
Action sayNumber(int number);

}  // namespace WhApp::Quiz
