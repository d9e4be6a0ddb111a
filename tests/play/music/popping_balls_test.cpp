/*
 * Taps balls as they look out of their holes and follows the game through its celebration into a
 * new round. A ball's state is read from the name of its node, so the tests find balls by name and
 * wait for them instead of counting on a fixed moment.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "PoppingBallsActivityLayer";

// The balls that look out of their holes.
std::vector<Node*> ballsUp(const Player& child) {
    return child.seesAll("new");
}

}  // namespace

TEST(PoppingBalls, ABallThatIsTappedSinksAndOthersComeUp) {
    play::play([](Player& child) {
        child.opensGame(Game);
        EXPECT_TRUE(child.said("Tap the balls")) << child.words();
        child.waitsUntil([&] { return !ballsUp(child).empty(); }, "for a ball");
        child.waits(1);
        Node* ball = ballsUp(child).front();
        child.taps(ball);
        EXPECT_TRUE(child.heard("boing"));
        EXPECT_EQ(ball->name(), "processed");
        child.waitsUntil([&] { return !ballsUp(child).empty(); }, "for another ball");
    });
}

TEST(PoppingBalls, ABallThatPopsWhileItSinksOnlyRises) {
    play::play([](Player& child) {
        child.opensGame(Game);
        // Up to about 286 rounds of 0.7 seconds, so that many balls are called up again while they
        // sink.
        while (child.seconds() < 200) {
            child.waits(0.7f);
            const std::vector<Node*> balls = ballsUp(child);
            // A ball that rose without ending its sinking would have two actions at once.
            for (Node* ball : balls) EXPECT_EQ(ball->actionCount(), 1);
            if (!balls.empty()) child.taps(balls.front());
        }
    });
}

TEST(PoppingBalls, BalloonsCelebrateAfterHalfAMinuteAndThenItBeginsAnew) {
    play::play([](Player& child) {
        child.opensGame(Game);
        // The balloons are due after 30 seconds; the limit leaves five to spare.
        Node* balloon = child.waitsFor("balloon_3", 35);
        float screen = stage().visibleSize().height;
        // A balloon that is still at the bottom edge could be missed by the tap.
        child.waitsUntil([&] { return balloon->worldBox().center().y > 0.2f * screen; }, "for the balloons to rise");
        child.takesPicture("the balloons rise");
        child.taps(balloon);
        EXPECT_TRUE(child.heard("balloon_pop"));
        child.waitsForWords("Tap the balls", 11);
        EXPECT_FALSE(child.seesPicture("balloon.png"));
        EXPECT_EQ(child.reported("ActivityComplete", "PoppingBallsActivityComplete"), 1);
        EXPECT_EQ(child.reported("ActivityStart", "PoppingBallsActivityReplay"), 1);
        // The new round counts as a start as well as a replay, which makes two starts with the
        // first opening.
        EXPECT_EQ(child.reported("ActivityStart", "PoppingBallsActivityStart"), 2);
    });
}

TEST(PoppingBalls, HomeAndBackLeadHome) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waits(2);
        child.pressesBack();
        EXPECT_EQ(child.page(), "appprotocol://scene/?id=Tallycove");
        // Opened a second time, because the back key has already left the game and the home button
        // needs its own try.
        child.opensGame(Game);
        child.taps("homeButtonSp");
        child.waits(0.5f);
        EXPECT_EQ(child.page(), "appprotocol://scene/?id=Tallycove");
    });
}
