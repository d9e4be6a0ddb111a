// Balloons rise over the fairground without end, and the child pops those that are asked for. Ping holds one
// too, and takes its colour when it bursts. The child leaves by the home or the next button.
#pragma once

#include "quiz/balloons/BalloonQuizLayer.h"

namespace WhApp::Quiz {

class BalloonPopUnlimitedQuiz : public BalloonQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* balloon) override;
    void onQuizProcessingComplete() override;

private:
    AttributeSpriteSchema* createQuizSprite(std::size_t index, Point position) const override;
    void createAndAddNewBalloon(float y);
    void inflateHeldBalloon();
    void letPassersGo();

    std::vector<Point> gridLocations_;  // later balloons take their x from these in turn
    std::size_t balloonsCreated_ = 0;
    int heldBalloonsPopped_ = 0;
    bool nextBalloonIsHeld_ = true;
    QuizSprites passers_;  // later balloons that aren't asked for; they rise once
};

}  // namespace WhApp::Quiz
