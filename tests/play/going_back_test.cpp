#include "tests/play/Player.h"

using play::Player;

// The button's click comes a fifth of a second after the finger lifts.
TEST(GoingBack, TheHomeButtonAndTheBackKeyInOneStepDontEndTheApp) {
    for (const int steps : {9, 10, 11}) {
        play::play([steps](Player& child) {
            child.opens("appprotocol://page?id=ActivityPage&name=PoppingBallsActivityLayer");
            child.waits(3);
            child.taps("homeButtonSp");
            child.waits(float(steps) * engine::Stage::Step);
            child.pressesBack();
            EXPECT_FALSE(child.hasLeft()) << steps;
        });
    }
}
