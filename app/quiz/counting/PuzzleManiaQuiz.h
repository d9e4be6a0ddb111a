// The number jigsaw. Its right piece shows some things, and its left piece is missing. Of two loose pieces, the one
// whose number tells how many things there are fits.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class PuzzleManiaQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

    void onSolutionSpriteClicked(Node* piece) override;

private:
    void createOptionSprites(AttributeQuizSchema* quiz, Rect optionsRect);  // draws the number
    void createHoleSprites(AttributeQuizSchema* quiz, Rect holesRect) const;
    void createCountItems(AttributeQuizSchema* quiz, Rect holesRect) const;

    int number_ = 0;
};

}  // namespace WhApp::Quiz
