/*
 * Whacks mice as they come up and taps empty holes, to check the counting, the four stages and the
 * two ways the game ends. A mouse may come or go in the very moment of a tap, so the helpers put
 * the finger down first, look at what it met, and then either lift it or let the touch be lost and
 * try again. The tests can therefore count on each whack and each miss being a real one.
 */
#include "tests/play/letter_games/Aiming.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.WhackMouseActivityLayer";

// Counts only whacks that hit: a mouse that got away lowers i again, so the loop makes up for it.
void whacks(Player& child, int times) {
    for (int i = 0; i < times; ++i) {
        // The number that must be spoken, taken from the points before the whack: after 4 points
        // it is number_5.
        const int count = pointsSeen(child) + 1;
        Node* mouse = child.waitsForPicture("mouse1_0");
        child.waits(ReactionSeconds);
        child.putsDown(child.middleOf(mouse));
        if (mouse->name() != "active") {  // it was just leaving
            child.losesTouch();
            --i;
            continue;
        }
        child.lifts();
        EXPECT_TRUE(child.heardId("number_" + std::to_string(count)));
        if (count == 2) child.takesPicture("a whack");
    }
}

void tapsAnEmptyHole(Player& child) {
    // There must be a hole without a mouse at this moment, as back() needs at least one.
    Node* mouse = child.seesAll("inactive").back();
    child.putsDown(child.middleOf(mouse));
    if (mouse->name() == "inactive") return child.lifts();
    child.losesTouch();  // one came up in that very moment
    // Starts over with a newly chosen hole, so the caller gets exactly one miss.
    tapsAnEmptyHole(child);
}

// How long the next mouse that comes stays at the top.
float secondsUp(Player& child) {
    Node* mouse = child.waitsForPicture("mouse1_0");
    const float since = child.seconds();
    child.waitsUntil([&] { return !child.shows(mouse, "mouse1_0"); }, "for the mouse to sink");
    return child.seconds() - since;
}

}  // namespace

TEST(WhackMouse, TwentyWhacksClearEachOfFourQuickerStages) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("Tap the mice");
        for (int stage = 1; stage <= 4; ++stage) {
            // The stay shrinks by a second with each stage: 3, 2, 1 and then almost none.
            EXPECT_NEAR(secondsUp(child), 4 - stage, 0.25);
            whacks(child, 20);
            // No stage follows the fourth, so waiting for the points to go back to 0 would be in
            // vain.
            if (stage == 4) break;
            // Seven misses would end a game, but the stage is already cleared and they must not
            // count.
            for (int tap = 0; tap < 7; ++tap) tapsAnEmptyHole(child);  // too late to lose
            child.waitsUntil([&] { return pointsSeen(child) == 0; }, "for the next stage");
        }
        child.waitsForWords("mouse");
        child.takesPicture("the end");
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
        child.taps("replayButton");
        child.waits(0.3f);
        // A replay keeps the pace of the last stage; only leaving and opening the game again
        // brings back the three seconds.
        EXPECT_LT(secondsUp(child), 0.25);
        child.leaves();
        child.opensGame(Game);
        EXPECT_NEAR(secondsUp(child), 3, 0.25);
    });
}

TEST(WhackMouse, SevenEmptyHolesEndItForGood) {
    play::play([](Player& child) {
        child.opensGame(Game);
        // One short of the twenty that clear a stage, so that the last tap below would matter if
        // it still counted.
        whacks(child, 19);
        // Six misses, seen with 7 down to 2 hammers; the seventh comes after the loop, with a
        // mouse already up.
        for (int hammers = 7; hammers > 1; --hammers) {
            EXPECT_EQ(countSeen(child, "hammerSet_"), hammers);
            tapsAnEmptyHole(child);
            EXPECT_TRUE(child.heardId("negative_ding_2"));
            child.waits(1.1f);
        }
        Node* mouse = child.waitsForPicture("mouse1_0");
        tapsAnEmptyHole(child);
        child.taps(mouse->worldBox().origin() + Point{5, 5});  // would be the twentieth
        child.waits(3);
        EXPECT_EQ(pointsSeen(child), 19);
        EXPECT_TRUE(child.sees("replayButton"));
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
    });
}

TEST(WhackMouse, AFlickUpwardsShowsSuggestions) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.strokes({{10, 70}, {10, 215}}, 0.08f);
        child.waitsFor("suggestionThumb", 2);
    });
}
