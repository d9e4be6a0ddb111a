// Four fields show two, three, four and five things. The child drags each number onto the field that has so many.
#pragma once

#include "quiz/bingo/PanStripQuiz.h"

namespace WhApp::Quiz {

class DragToMatchQuiz : public PanStripQuiz {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* piece) override;
};

}  // namespace WhApp::Quiz
