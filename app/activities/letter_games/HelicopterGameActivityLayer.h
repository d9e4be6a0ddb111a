// H is for helicopter. It flies over a town, and the child taps to send it up or down: past what is in the way, and
// into the fuel can. Whoever is still flying when the helipad comes has won.
#pragma once

#include "activities/letter_games/RunnerActivityLayer.h"

namespace WhApp::ActivityCommon {

class HelicopterGameActivityLayer : public RunnerActivityLayer {
public:
    explicit HelicopterGameActivityLayer(const Url& uri);

private:
    void loadBackGround() override;
    void createAndAddRunnerNode() override;
    void addHurdles() override;
    Bonus createBonusElement() override;
    void createBuildingBlocks();
    float launchHurdle(Hurdle& hurdle) override;
    void runnerHit(const Hurdle& hurdle) override;
    void lifeGained() override;
    void stopPlaying() override;
    void showReplayButton() override;

    Point bonusStart_;
    bool hasWon_ = false;
};

}  // namespace WhApp::ActivityCommon
