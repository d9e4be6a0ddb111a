// Bubbles with numbers in them rise through the sea, again and again. The child pops the one that is asked for; in a
// set whose "customKey4" is "burst_all", every one.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class FloatingBubblesQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

    void onSolutionSpriteClicked(Node* bubble) override;

private:
    std::string answerKeyOf(const RealWorldObjectSchema& object) const;  // "number_7"
    AttributeSpriteSchema* createQuizSprite(const RealWorldObjectSchema& object, Point start) const;
    void popBubble(Node* bubble) const;
};

}  // namespace WhApp::Quiz
