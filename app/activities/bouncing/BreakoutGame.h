// A ball flies about and breaks a wall of a hundred bricks; the child slides a paddle to send it back. A ball that is
// missed just bounces on, so nobody can lose.
#pragma once

#include "activities/bouncing/PhysicsToyLayer.h"

namespace WhApp::ActivityCommon {

class BreakoutGame : public PhysicsToyLayer {
public:
    explicit BreakoutGame(const Url& uri) : PhysicsToyLayer(uri, {0, 0}) {}

private:
    void loadView() override;
    void createBall();
    void createPaddle();
    void addBlocks();

    void tick(float seconds);
    void holdBallSpeed();
    void keepBallInPlay();
    void breakTouchedBlocks();

    bool grabPaddle(const Touch& touch);
    void releasePaddle();

    b2Body *groundBody = nullptr, *ballBody = nullptr, *paddleBody = nullptr;
    b2Fixture *bottomFixture = nullptr, *paddleFixture = nullptr;
    b2MouseJoint* mouseJoint = nullptr;  // while the paddle is dragged
    int blocksLeft = 0;
};

}  // namespace WhApp::ActivityCommon
