// Three balloons each carry a candy of their colour, and say that colour when they are touched. The child pops
// the one that is asked for: its candy jumps into the girl's bowl, and her dress takes its colour. In a set
// with soap bubbles the candy is gone with its bubble.
#pragma once

#include "quiz/balloons/BalloonQuizLayer.h"

namespace WhApp::Quiz {

class BalloonPopV3Quiz : public BalloonQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* balloon) override;
    void onNonSolutionSpriteClicked(Node* sprite) override;

private:
    AttributeSpriteSchema* createQuizSprite(std::size_t index, Point position) const override;
    void addGirlWithCandyToScene(AttributeQuizSchema* quiz, const std::string& color) const;
    void popBalloon(Node* balloon) override;

    QuizObjects candies_;  // in the order of the balloons
};

}  // namespace WhApp::Quiz
