// The big fish. On each side of it floats a bubble of small ones; the child taps the bubble with more, or with
// fewer, and the big fish swallows it.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class ComparisonQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

    void onSolutionSpriteClicked(Node* bubble) override;

private:
    void animateFishes(Node* bubble);

    std::vector<RealWorldObjectSchema*> mouthFrames_;  // it opens
};

}  // namespace WhApp::Quiz
