// K is for kitten. It walks to and fro in a goal, and a tap kicks the ball at the goal's middle. Five saves end a
// match; the next begins by itself, with a quicker kitten, and after the fourth the page is left.
#pragma once

#include "activities/letter_games/LetterGameActivityLayer.h"

namespace WhApp::ActivityCommon {

class KittenPlayActivityLayer : public LetterGameActivityLayer {
public:
    explicit KittenPlayActivityLayer(const Url& uri);

private:
    void loadView() override;
    void addPitch();
    void animateKitten();
    void createBall();
    void shootBall();
    void detectCollision();
    void showReplayButton() override;

    div* mainContainer_ = nullptr;
    Sprite* kitten_ = nullptr;
    Sprite* ball_ = nullptr;
    Point goalCentre_;
    bool kickable_ = false;
};

}  // namespace WhApp::ActivityCommon
