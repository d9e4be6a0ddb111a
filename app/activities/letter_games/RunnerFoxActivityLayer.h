// F is for fox. It runs through a meadow, and the child taps to make it jump up to grapes and the letter F, but not
// while a beehive or a mango hangs overhead.
#pragma once

#include "activities/letter_games/RunnerActivityLayer.h"

namespace WhApp::ActivityCommon {

class RunnerFoxActivityLayer : public RunnerActivityLayer {
public:
    explicit RunnerFoxActivityLayer(const Url& uri);

private:
    void loadBackGround() override;
    void createAndAddRunnerNode() override;
    void addHurdles() override;
    Bonus createBonusElement() override;
    float pauseAfterLaunch(float hurdleFlightSeconds) override;
    void runnerHit(const Hurdle& hurdle) override;

    Point bonusStart_;
};

}  // namespace WhApp::ActivityCommon
