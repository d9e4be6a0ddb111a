// A sum or a difference and a number line. The child taps the answer on the line, and arrows hop there from 0.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class NumberLineQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* label) override;

private:
    void getNumberLineSpriteData(AttributeQuizSchema* quiz) const;
    void getQuestionSpriteData(AttributeQuizSchema* quiz) const;
    Action showArrowSet(std::string_view selector);
    Color3 secondColor() const;

    bool isSubtraction_ = false;
    int firstNumber_ = 0, secondNumber_ = 0, result_ = 0;
};

}  // namespace WhApp::Quiz
