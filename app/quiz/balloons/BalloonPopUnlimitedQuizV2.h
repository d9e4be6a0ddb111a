// Archery against the clock: each touch, wherever it is, shoots an arrow across the rising balloons.
#pragma once

#include "quiz/balloons/TimedBalloonQuizLayer.h"

namespace WhApp::Quiz {

class BalloonPopUnlimitedQuizV2 : public TimedBalloonQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onTouchesEndedCustom(const Touches& touches) override;
    void onSolutionSpriteClicked(Node*) override { logDetail("BalloonPopUnlimitedQuizV2::onSolutionSpriteClicked"); }

private:
    Point arrowRest() const;
    void loadArrow();
    void shootArrow();
    void detectCollision();
};

}  // namespace WhApp::Quiz
