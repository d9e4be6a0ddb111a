// Bubbles drift through the water, each with the same thing in it. The child pops them, and the girl rows over and
// takes the thing on board. In the end she rows off, and a friend comes by and waves.
#pragma once

#include "quiz/catchers/CatcherQuizLayer.h"

namespace WhApp::Quiz {

class BubbleCatchQuiz : public CatcherQuizLayer {
public:
    BubbleCatchQuiz();
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* item) override;
    void onQuizProcessingComplete() override;

private:
    void animateFishes();
    void animateFish(int number, const std::vector<int>& frames);
    void createFishBubble(std::string_view id);
    void onAllCaught() override;
};

}  // namespace WhApp::Quiz
