// Three numbers flip into view. The child drags them into a row that goes up, or down.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class AscendingDescendingQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* card) override;

private:
    void getSpritesData(AttributeQuizSchema* quiz, bool isAscending) const;
};

}  // namespace WhApp::Quiz
