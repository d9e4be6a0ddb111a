// Two rows of three pictures. In each the child taps the one that doesn't belong, and it is crossed out.
#pragma once

#include "quiz/sorting/OddOneOutRowsQuiz.h"

namespace WhApp::Quiz {

class OddOneOutV2Quiz : public OddOneOutRowsQuiz {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* picture) override;
};

}  // namespace WhApp::Quiz
