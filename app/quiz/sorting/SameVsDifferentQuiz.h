// Three pictures are the same and one is different: the child taps the one, or the three.
#pragma once

#include "quiz/sorting/FourInARowQuiz.h"

namespace WhApp::Quiz {

class SameVsDifferentQuiz : public FourInARowQuiz {
public:
    AttributeQuizSchema* getData() override;
};

}  // namespace WhApp::Quiz
