// Four framed pictures. The child drags the one that doesn't belong into the bin, where it crumples.
#pragma once

#include "quiz/sorting/OddOneOutRowsQuiz.h"

namespace WhApp::Quiz {

class OddOneOutV3Quiz : public OddOneOutRowsQuiz {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* candidate) override;
};

}  // namespace WhApp::Quiz
