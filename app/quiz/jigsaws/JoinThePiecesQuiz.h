// One or two pictures have come apart in the middle. The child pushes either half up to the other; the picture is
// whole again, and is named.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class JoinThePiecesQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* node) override;
};

}  // namespace WhApp::Quiz
