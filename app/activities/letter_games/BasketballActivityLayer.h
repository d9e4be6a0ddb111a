// B is for ball. Baskets glide along a rail, and a tap throws the ball straight up, to fall through one of them. The
// seventh miss ends the game; replays bring fewer and quicker baskets.
#pragma once

#include "activities/letter_games/LetterGameActivityLayer.h"

namespace WhApp::ActivityCommon {

class BasketballActivityLayer : public LetterGameActivityLayer {
public:
    explicit BasketballActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadBasketBalls();
    void addBaskets();
    void shootBall();
    void detectBasketHit();
    void processBallShoot();
    void showReplayButton() override;
    void replayRefused() override;

    Sprite* ball_ = nullptr;
    std::vector<Sprite*> baskets_, spareBalls_;
    bool isShooting_ = false, isBasketHit_ = false;
};

}  // namespace WhApp::ActivityCommon
