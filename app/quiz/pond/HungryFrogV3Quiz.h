// Six bugs over the lotus pond. The frog eats whichever is tapped, and turns its colour; flowers and tadpoles
// answer a tap too.
#pragma once

#include "quiz/pond/FrogQuizLayer.h"

namespace WhApp::Quiz {

class HungryFrogV3Quiz : public FrogQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* bug) override;
    void onQuizProcessingComplete() override;

private:
    void addDecorations();

    std::vector<std::pair<Node*, Action>> tadpoles_;  // each with its wriggle
};

}  // namespace WhApp::Quiz
