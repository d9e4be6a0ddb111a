// Fruit boxes. A flower tells how many fruits lie in the row, and just so many boxes are open. The child puts a fruit
// into each, and hears them counted.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class NumberFunQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

    void onSolutionSpriteClicked(Node* fruit) override;

private:
    void createPegSprites(AttributeQuizSchema* quiz) const;
    void createHoleSprites(AttributeQuizSchema* quiz, Rect area) const;

    int fruitCount_ = 0;
};

}  // namespace WhApp::Quiz
