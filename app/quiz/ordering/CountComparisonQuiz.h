// Greater, equal or less? Two groups of one thing lie left and right, and the child taps the sign that belongs
// between them.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class CountComparisonQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

    void onSolutionSpriteClicked(Node* button) override;

private:
    enum class Side { Left, Right };

    int addSide(AttributeQuizSchema* quiz, const std::string& image, Side side) const;  // answers how many lie there
    Size itemSize() const;
};

}  // namespace WhApp::Quiz
