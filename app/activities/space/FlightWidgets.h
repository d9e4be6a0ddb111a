// What a flight shows over space: the stars collected, the lives left, and how far the ship has come.
#pragma once

#include "controls/ui/div.h"

namespace WhApp::ActivityCommon {

class StarBoard : public div {
public:
    StarBoard();
    void onStarCollected();

private:
    Label* label_;
    int count_ = 0;
};

class HealthBar : public div {
public:
    HealthBar();
    int getLivesRemaining() const { return int(pieces_.size()); }
    void recordCrash();  // takes the rightmost piece, if there is one

private:
    std::vector<Sprite*> pieces_;
};

class DistanceMeter : public div {
public:
    explicit DistanceMeter(int steps);  // its indicator climbs one each second
};

}  // namespace WhApp::ActivityCommon
