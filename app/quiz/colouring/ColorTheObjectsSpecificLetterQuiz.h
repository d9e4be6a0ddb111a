// The child colours a picture that has its word and first letter beside it, and then hears both.
#pragma once

#include "quiz/colouring/ColorTheObjectsQuiz.h"

namespace WhApp::Quiz {

class ColorTheObjectsSpecificLetterQuiz : public ColorTheObjectsQuiz {
    Node* populateCanvasElements() override;
    void animateResultAndCallComplete() override;
    std::string firstLetter() const { return picture.word.substr(0, 1); }
};

}  // namespace WhApp::Quiz
