// Word jigsaws. Three short words each lack their left piece; the child drags the piece with the word's picture
// into the gap, and hears the word.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class VerticalMatchQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* piece) override;

private:
    void addJigsaw(AttributeQuizSchema* quiz, const RealWorldObjectSchema& object, const std::string& color,
                   Point picturePlace, Point slotPlace, Point wordPlace) const;
};

}  // namespace WhApp::Quiz
