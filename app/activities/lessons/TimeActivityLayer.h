// Meet the clock: the child taps its numbers in turn, then its hours, and then finds ten times the clock that is asked
// for.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

class TimeActivityLayer : public SceneChainActivityLayer {
public:
    explicit TimeActivityLayer(const Url& uri);

private:
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScene() override;
    void introduceClock();
    void setClockListeners(int number);
    void askForClock();
};

}  // namespace WhApp::ActivityCommon
