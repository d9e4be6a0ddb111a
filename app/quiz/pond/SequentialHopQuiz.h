// Flowers come up one after the other. The child taps each new one, hears its colour, and the bee hops onto it;
// after the last it flies into its hive.
#pragma once

#include "quiz/pond/HopQuizLayer.h"

namespace WhApp::Quiz {

class SequentialHopQuiz : public HopQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* flower) override;
    void onQuizProcessingComplete() override;

private:
    void bringInNextElement();
};

}  // namespace WhApp::Quiz
