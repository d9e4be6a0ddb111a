/*
 * Plays one whole game: tapping an arm of the hat's colour earns ten points, tapping another arm
 * counts a number down, and at zero the game is over. One helper finds the arm for both kinds of
 * tap; the test calls it for twelve matches and then until nothing is left. The points noted
 * before the first arm are the base of all later sums, so nothing else may score in between.
 */
#include "tests/play/letter_games/Aiming.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.OctopusActivityLayer";

void tapsAnArm(Player& child, bool likeTheHat) {
    // Matched by index to the arms in the order seesAll gives them, so there may be no more than
    // four arms on the screen.
    const Point bends[] = {{-12, -11}, {12, -22}, {-12, -32}, {12, -11}};  // from each picture's middle
    const Nodes arms = child.seesAll("arm");
    // Comparing the match with the wish lets one loop serve both: with likeTheHat false, an arm of
    // another colour gives false == false and is tapped.
    for (std::size_t i = 0; i < arms.size(); ++i)
        if ((arms[i]->color() == child.sees("hat")->color()) == likeTheHat)
            return child.taps(arms[i]->worldPosition() + bends[i]);
    child.fails("there is no such arm");
}

}  // namespace

TEST(Octopus, TheHatsColourScoresAndSevenOthersEndIt) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("same colour");
        Node* bubble = child.waitsFor("bubble");
        child.waits(1);
        child.taps(bubble);
        EXPECT_TRUE(child.heard("bubble_pop"));
        child.waits(4);
        child.takesPicture("it has risen");
        const int lives = child.seesText("7") ? 7 : 6;  // the bubble may have been behind an arm
        // Read only after the bubble has popped and the rise is over, so that points from before
        // don't disturb the sums below.
        const int before = pointsSeen(child);
        // This tap and the next must hit nothing: a stray point would spoil the first round's
        // before + 10, a lost life the countdown.
        child.taps(child.seesAll("arm").front()->worldPosition() + Point{-4, 28});  // in the bend, beside the arm
        child.taps(child.sees("body")->worldPosition() - Point{16, 21});  // an arm goes on behind it
        for (int round = 1; round <= 12; ++round) {
            tapsAnArm(child, true);
            EXPECT_EQ(pointsSeen(child), before + 10 * round);
            child.waits(1.6f);
            EXPECT_FALSE(child.words().empty());
        }
        // From 7 lives this runs from 6 down to 0, seven wrong taps; the last one must not make
        // the sound of the others.
        for (int left = lives - 1; left >= 0; --left) {
            tapsAnArm(child, false);
            EXPECT_TRUE(child.seesText(std::to_string(left)));
            EXPECT_EQ(child.heardId("effect_loose"), left > 0);
        }
        // The final check still wants before + 120, twelve rounds of ten, so this tap may add
        // nothing.
        tapsAnArm(child, true);  // too late
        child.waitsForWords("octopus");
        child.takesPicture("the end");
        child.waitsUntilGone("hat");
        EXPECT_EQ(pointsSeen(child), before + 120);
        child.taps("replayButton");
        child.waitsUntil([&] { return child.seesText("7"); }, "for a new game");
        child.waits(5);
        child.takesPicture("another octopus");
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
    });
}
