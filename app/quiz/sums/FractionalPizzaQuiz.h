// A hungry monster wants a half or a quarter of a pizza. The child drags that many of the four slices into its mouth.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

class FractionalPizzaQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* slice) override;

private:
    void createPizza(AttributeQuizSchema* quiz, const QuizScene& scene, const std::string& monsterImage) const;
    void createFractionSprites(AttributeQuizSchema* quiz, const QuizScene& scene, int denominator) const;
    void animateMonster();

    QuizObjects chewingFrames_;
};

}  // namespace WhApp::Quiz
