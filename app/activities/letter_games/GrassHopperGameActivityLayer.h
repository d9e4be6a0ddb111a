// G is for grasshopper. It walks along a path, and the child taps to make it leap over potholes, and up to cherries,
// grain and the letter G.
#pragma once

#include "activities/letter_games/RunnerActivityLayer.h"

namespace WhApp::ActivityCommon {

class GrassHopperGameActivityLayer : public RunnerActivityLayer {
public:
    explicit GrassHopperGameActivityLayer(const Url& uri);

private:
    void loadBackGround() override;
    void createAndAddRunnerNode() override;
    void addHurdles() override;
    Bonus createBonusElement() override;
    void startJump() override;
    void stopPlaying() override;
    void report(Moment moment) override;

    Point bonusStart_;
};

}  // namespace WhApp::ActivityCommon
