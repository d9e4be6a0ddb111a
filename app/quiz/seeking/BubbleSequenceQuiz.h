// Five numbers or letters lie in a row of shells, but one or two shells are empty. The child drags the missing ones
// down from among the rising bubbles.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class BubbleSequenceQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* bubble) override;

private:
    void setupBubbleGridElements(AttributeQuizSchema* quiz, QuizObjects bubbles) const;
    void setupSequenceGridElements(AttributeQuizSchema* quiz, const QuizObjects& items,
                                   const std::vector<int>& missing) const;
};

}  // namespace WhApp::Quiz
