// D is for dog. It runs along a road, and the child taps to make it jump over cactuses and logs, and up to bones,
// donuts, diamonds and the letter D.
#pragma once

#include "activities/letter_games/RunnerActivityLayer.h"

namespace WhApp::ActivityCommon {

class HurdleJumpActivityLayer : public RunnerActivityLayer {
public:
    explicit HurdleJumpActivityLayer(const Url& uri);

private:
    void loadBackGround() override;
    void decorate(Sprite* grass, int column, std::string_view decoration);
    void createAndAddRunnerNode() override;
    void addHurdles() override;
    Bonus createBonusElement() override;
    void stopPlaying() override;
};

}  // namespace WhApp::ActivityCommon
