// Basketball with a counter: the board shows how many balls have gone through the hoop.
#pragma once

#include "quiz/counting/NumberPlayQuiz.h"

namespace WhApp::Quiz {

class NumberPlayV2Quiz : public NumberPlayQuiz {
public:
    AttributeQuizSchema* getData() override;

private:
    void animateScoreboard(int count) override;
};

}  // namespace WhApp::Quiz
