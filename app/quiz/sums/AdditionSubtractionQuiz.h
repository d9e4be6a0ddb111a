// A sum or a difference in pictures. The child drags the right one of four numbers into the empty frame.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class AdditionSubtractionQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

private:
    void getGridData(AttributeQuizSchema* quiz) const;
    void getStripData(AttributeQuizSchema* quiz, Rect strip) const;
    void createResultDarkHole(AttributeQuizSchema* quiz) const;
    Rect partOfRow(float start, float width) const;  // in shares of its width

    Rect row_;
    bool isSubtraction_ = false;
    int firstOperandCount_ = 0, secondOperandCount_ = 0, result_ = 0;
};

}  // namespace WhApp::Quiz
