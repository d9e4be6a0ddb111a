// Tap and count. Two to twenty animals of one kind wait in rows; each that is tapped gets the next number, hears
// it said, and is glad.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class NumberCountQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

    void onSolutionSpriteClicked(Node* object) override;

private:
    void countAndAnimate(Node* object);
};

}  // namespace WhApp::Quiz
