// A sum or a difference of two boxes of pictures. The child taps the one of three boxes that holds the result.
#pragma once

#include "quiz/sums/MathsBoxQuizLayer.h"

namespace WhApp::Quiz {

class MathsAddSubtractQuizLayer : public MathsBoxQuizLayer {
public:
    MathsAddSubtractQuizLayer() : MathsBoxQuizLayer(140) {}
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    bool isSubtraction_ = false;
};

}  // namespace WhApp::Quiz
