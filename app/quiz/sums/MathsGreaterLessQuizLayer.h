// Two boxes of pictures. The child taps the one with more, or with fewer: the page's set id says which, or else chance.
#pragma once

#include "quiz/sums/MathsBoxQuizLayer.h"

namespace WhApp::Quiz {

class MathsGreaterLessQuizLayer : public MathsBoxQuizLayer {
public:
    MathsGreaterLessQuizLayer() : MathsBoxQuizLayer(150) {}
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
};

}  // namespace WhApp::Quiz
