// What the colouring quizzes draw on: a picture that is stretched to its room, and the words in its corners.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Quiz {

Sprite* addStretchedPicture(Node* parent, std::string_view path, Rect room, int z, std::string_view selector = {});

// The word in the lower left corner, `wordInset` from the edge, and its letter as "Aa" in the upper right one.
void addNameAndLetterForImage(Node* canvas, const std::string& word, const std::string& letter, float wordInset);

}  // namespace WhApp::Quiz
