// L is for lion. It runs round the circus, and the child taps to make it jump: first through rings of fire, then, on
// the same page loaded anew, over mice on a tightrope. Each act is won by having a life left when its time is up.
#pragma once

#include "activities/letter_games/RunnerActivityLayer.h"

namespace WhApp::ActivityCommon {

class CircusActivityLayer : public RunnerActivityLayer {
public:
    explicit CircusActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadBackGround() override;
    void createAndAddRunnerNode() override;
    void addHurdles() override;
    void createFireRings();
    void createRope();
    void createMice();
    void addChromeElements() override;
    float launchHurdle(Hurdle& mouse) override;
    void startJump() override;
    void runnerHit(const Hurdle& hurdle) override;
    void stopPlaying() override;
    void showReplayButton() override;
    void showSuccessfullEffect();
    void replayActivity() override;

    const bool isTightrope_;
    bool isStageCleared_ = false;
};

}  // namespace WhApp::ActivityCommon
