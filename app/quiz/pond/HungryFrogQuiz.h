// The frog wants bugs of one colour only, and the child taps them all. Lizzy, who plays in its place in some sets,
// takes on the colour of what she eats.
#pragma once

#include "quiz/pond/FrogQuizLayer.h"

namespace WhApp::Quiz {

class HungryFrogQuiz : public FrogQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* bug) override;

private:
    bool isLizzy() const { return quizSet->customKey2 == "rws161_lizzy_0"; }
    void eyeWingAnimation(Node* wings) const;

    std::string bugColorName_;  // of the first right bug
};

}  // namespace WhApp::Quiz
