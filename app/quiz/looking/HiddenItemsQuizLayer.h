// A strip at the side shows up to three things of a scene. The child finds each of them in the scene.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class HiddenItemsQuizLayer : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* found) override;
};

}  // namespace WhApp::Quiz
