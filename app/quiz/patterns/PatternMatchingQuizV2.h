// The gentle pattern quiz, in a submarine: all three options are the answer, and the one that the child touches flies
// into the gap. Then the submarine comes up to the surface and sails off.
#pragma once

#include "quiz/patterns/PatternMatchingQuiz.h"

namespace WhApp::Quiz {

class PatternMatchingQuizV2 : public PatternMatchingQuiz {
public:
    PatternMatchingQuizV2();
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* option) override;

private:
    Objects getOptionObjects() const override { return Objects(kind_.optionCount, answer()); }
    AttributeSpriteSchema* createOptionSprite(const QuizSetObjectDataSchema& object, Point place) const override;
    Node* animateEffect() override;
    void riseToSurface(Node* background);
};

}  // namespace WhApp::Quiz
