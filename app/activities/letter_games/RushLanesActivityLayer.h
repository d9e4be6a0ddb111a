// E is for elephant. Seen from above, it walks up a road, and the child taps to make it change lanes: out of the way of
// cars, and into the way of sugarcane and the letter E.
#pragma once

#include "activities/letter_games/RunnerActivityLayer.h"

namespace WhApp::ActivityCommon {

class RushLanesActivityLayer : public RunnerActivityLayer {
public:
    explicit RushLanesActivityLayer(const Url& uri);

private:
    void loadBackGround() override;
    void createAndAddRunnerNode() override;
    void addHurdles() override;
    Bonus createBonusElement() override;
    void addTrees();
    Point anyStart() const;

    Point bonusStart_;
};

}  // namespace WhApp::ActivityCommon
