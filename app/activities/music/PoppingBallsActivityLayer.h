// Balls pop up out of six holes in random colours, and sink with a boing when the child taps them. After half
// a minute there is applause and a sky full of balloons to pop; then it begins anew.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class PoppingBallsActivityLayer : public ActivityLayer {
public:
    explicit PoppingBallsActivityLayer(const Url& uri);

private:
    void loadView() override;
    void createHoleAndBallSprites(float halfWidth, float height);

    void popABall();
    void ballTouched(Sprite* ball);
    void ballMoveDown(Sprite* ball);

    void showReplayButton() override;
    void addBalloonsToScreen();
    void balloonTouched(Sprite* balloon);
    void resetBalloon(Sprite* balloon);
    void rise(Sprite* balloon, int seconds);
    void report(Moment moment) override;

    std::vector<Sprite*> balls_;
};

}  // namespace WhApp::ActivityCommon
