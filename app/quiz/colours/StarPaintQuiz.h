// A few white stars in a zigzag. Each tap paints one in the colour of this play, and says the colour's name.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class StarPaintQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* star) override;

private:
    std::string colourName_;
};

}  // namespace WhApp::Quiz
