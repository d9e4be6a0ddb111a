// Fruit hangs in a tree, in a row or where a fruit scene has it. Each that the child taps is named or counted,
// and the girl runs to catch it.
#pragma once

#include "quiz/catchers/CatcherQuizLayer.h"

namespace WhApp::Quiz {

class HangingFruitsQuiz : public CatcherQuizLayer {
public:
    HangingFruitsQuiz();
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* item) override;
};

}  // namespace WhApp::Quiz
