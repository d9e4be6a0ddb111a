// A toy to watch: every second a ball drops into a closed room and bounces among the others, until the room is full.
#pragma once

#include "activities/bouncing/PhysicsToyLayer.h"

namespace WhApp::ActivityCommon {

class BouncingBall : public PhysicsToyLayer {
public:
    explicit BouncingBall(const Url& uri) : PhysicsToyLayer(uri, EarthGravity) {}
    void update(float seconds) override;

private:
    void loadView() override;
    void createRoom();
    void createNewBall();

    int ballCount = 0;
};

}  // namespace WhApp::ActivityCommon
