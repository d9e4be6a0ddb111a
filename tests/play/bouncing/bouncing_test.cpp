/*
 * These tests watch two games of moving balls, checking how many balls or bricks there are and
 * whether they stay in view. A Player opens the game, waits or moves the paddle, and the nodes'
 * positions are compared with the visible screen. Tests that depend on the screen's width run on
 * both frames and so read its size anew instead of fixing it.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

TEST(BouncingBall, ABallComesEverySecondUntilAllLieInTheRoom) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("BouncingBall");
        child.waitsForWords("Watch them bounce");
        // Five balls after 5.5 seconds fit one a second. After 60.5 seconds there are 51 and not
        // 60, so the supply must have ended by then.
        child.waits(5.5f);
        EXPECT_EQ(child.seesAll("ball").size(), 5u);
        child.takesPicture("the first balls");
        child.waits(55);
        EXPECT_EQ(child.seesAll("ball").size(), 51u);
        const Size screen = stage().visibleSize();
        for (Node* ball : child.seesAll("ball"))
            EXPECT_TRUE(Rect(32, 32, screen.width - 64, 256).contains(ball->position()));
        child.takesPicture("all of them");
        child.leaves();
    });
}

TEST(BreakoutGame, ThePaddleFollowsOnlyTheFingerThatHoldsIt) {
    play::play([](Player& child) {
        child.opensGame("BreakoutGame");
        child.waitsForWords("break all the bricks");
        Node* paddle = child.sees("paddle");
        const Point start = paddle->position();
        // This stroke starts away from the paddle, which must therefore stay where it is.
        child.strokes({{100, 100}, {300, 100}}, 0.1f);
        EXPECT_NEAR(paddle->position().x, start.x, 5);

        child.putsDown(paddle->position());
        child.movesTo({130, 120});
        // A second finger lands on the held paddle and moves to 300. The paddle must stay at 130
        // with the first finger, and its height must not follow either of them.
        child.putsDown(paddle->position(), 1);
        child.movesTo({300, 20}, 0.3f, 1);
        child.lifts(1);
        EXPECT_NEAR(paddle->position().x, 130, 5);
        EXPECT_NEAR(paddle->position().y, start.y, 1);

        // The touch ends here without a lift. The paddle has to let go all the same, or the new
        // drag would not move it.
        child.losesTouch();
        child.drags(paddle, Point{300, 20}, 1);
        EXPECT_GT(paddle->position().x, 270);
    });
}

TEST(BreakoutGame, AllBricksBreakAndTheBallStaysInTheRoomHoweverThePaddleIsPushed) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("BreakoutGame");
        EXPECT_NEAR(child.seesAll("block").size(), 100, 2);  // the ball is off at once
        child.takesPicture("the wall");
        Node* ball = child.sees("ball");
        child.putsDown(child.sees("paddle")->position());
        // On every third turn the paddle goes under the ball; otherwise it is thrown to an edge,
        // so turn 1 goes right, 2 left, 4 left and 5 right. The loop ends when no block is seen,
        // and the limit of 900 seconds keeps it from running on for ever if the ball gets stuck.
        for (int i = 0; child.sees("block"); ++i) {
            ASSERT_LT(child.seconds(), 900);
            child.movesTo({i % 3 == 0 ? ball->position().x : float(i % 2) * stage().visibleSize().width, 20}, 0.2f);
            child.waits(0.8f);
            ASSERT_TRUE(child.canSee(ball));
            if (i == 10) child.takesPicture("on the way");
        }
        child.lifts();
        child.takesPicture("all gone");
        child.taps("replayButton");
        // The ball may already have broken some bricks of the new wall, so more than 90 is enough.
        child.waitsUntil([&] { return child.seesAll("block").size() > 90; }, "for a new wall");
    });
}
