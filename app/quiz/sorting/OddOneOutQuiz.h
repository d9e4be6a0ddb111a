// One picture in four sizes: the child taps the smallest, or the largest.
#pragma once

#include "quiz/sorting/FourInARowQuiz.h"

namespace WhApp::Quiz {

class OddOneOutQuiz : public FourInARowQuiz {
public:
    AttributeQuizSchema* getData() override;
};

}  // namespace WhApp::Quiz
