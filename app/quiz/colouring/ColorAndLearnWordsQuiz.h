// The child colours a picture; then it makes room for its word, which comes up letter by letter and is spoken.
#pragma once

#include "quiz/colouring/ColorTheObjectsQuiz.h"

namespace WhApp::Quiz {

class ColorAndLearnWordsQuiz : public ColorTheObjectsQuiz {
    void animateResultAndCallComplete() override;
    void scaleAndMoveImageToFinalPos(Node* drawing) const;
    void showWordsAnimation(std::string word);
};

}  // namespace WhApp::Quiz
