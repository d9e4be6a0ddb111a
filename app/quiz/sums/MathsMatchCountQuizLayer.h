// A box of pictures and an empty one. The child drags pictures from a tray until both hold as many; each is counted
// aloud. No move counts as right or wrong.
#pragma once

#include "quiz/sums/MathsBoxQuizLayer.h"

namespace WhApp::Quiz {

class MathsMatchCountQuizLayer : public MathsBoxQuizLayer {
public:
    MathsMatchCountQuizLayer() : MathsBoxQuizLayer(110) {}
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* piece) override;
    void onNonSolutionSpriteClicked(Node* piece) override;
    void onDropOverWrongHole(Node*) override {}

private:
    void createOptionContainer(AttributeQuizBaseSprite* answerContainer);

    int targetCount_ = 0, placedCount_ = 0;
};

}  // namespace WhApp::Quiz
