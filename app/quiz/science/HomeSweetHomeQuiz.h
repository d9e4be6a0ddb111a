// Two animals and one home. The child taps the animal that lives there, and it walks over and moves in.
#pragma once

#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class HomeSweetHomeQuiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* animal) override;
    void onQuizProcessingComplete() override;

private:
    Point addScenery(AttributeQuizSchema* quiz, const std::string& objectId, Point at, Point anchor) const;
    const RealWorldObjectSchema* findAnswerIn(const std::string& setName) const;
    void showAnimalInHomeSprite();

    std::string answerName;  // of the animal, its home, the picture of both, and its spoken word
    Point homePlace;
};

}  // namespace WhApp::Quiz
