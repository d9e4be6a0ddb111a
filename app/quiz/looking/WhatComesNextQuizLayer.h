// Five pictures in a row follow a pattern, and one of them is a question mark. The child drags the picture that
// belongs there out of the three at the side.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class WhatComesNextQuizLayer : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node*) override {}  // the one answer earns no bonus
    void endSpriteMoveActionToHole(Node* candidate) override;
};

}  // namespace WhApp::Quiz
