/*
 * Flies the helicopter by changing lanes until the flight ends, either towards fuel or, to lose on
 * purpose, towards obstacles. One helper does all the steering, and the picture it is given
 * decides which way the flight goes. It returns when the replay button shows, so the tests can
 * look at the ending straight after it.
 */
#include "tests/play/letter_games/Runners.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.HelicopterGameActivityLayer";

// Until the end, into the lane of all that shows the wanted picture, and out of the lane of all else.
void fliesInto(Player& child, std::string_view wanted) {
    // Held for the whole flight, since the helicopter is gone from the screen after a loss.
    const Ref<Node> helicopter = child.sees("helicopter");
    // The wait stands in the loop header so that time also passes on each continue; without it the
    // loop would spin in place.
    for (int turns = 0; !child.sees("replayButton"); child.waits(0.05f)) {
        const Nodes things = child.seesAll(
            [&](Node* node) { return node->z() == 400 && node->position().x > helicopter->position().x + 150; });
        if (things.empty()) continue;
        const bool isInMyLane = std::abs(things.front()->position().y - helicopter->position().y) < 1;
        // Stays put when the nearest lane choice is already right: a wanted thing in this lane, or
        // an unwanted one in the other. The two mixed cases call for a turn.
        if (isInMyLane == isPictureOf(child, things.front(), wanted)) continue;
        child.waits(ReactionSeconds);
        // The flight can end during the reaction time, and the tap would then fall on the end
        // screen.
        if (child.sees("replayButton")) return;
        child.taps(OpenSpace);
        if (turns++ < 3) child.takesPicture("a turn");
        child.waits(0.42f);
    }
}

}  // namespace

TEST(HelicopterGame, AChildWhoDodgesReachesTheHelipad) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("fly up or down");
        EXPECT_TRUE(child.isPlaying("helicopter_hovering"));
        fliesInto(child, "gallon");
        child.takesPicture("won");
        EXPECT_TRUE(child.seesPicture("game_won") && child.heardId("effect_clap_1"));
        EXPECT_NEAR(child.waitsForPicture("helipad")->worldPosition().x, child.sees("helicopter")->position().x, 45);
        EXPECT_FALSE(child.isPlaying("helicopter_hovering"));
        // Being told the word is the sign that fuel was caught, which is worth a heart more.
        const bool hasRefuelled = child.allWords().find("helicopter") != std::string::npos;
        EXPECT_GE(heartsSeen(child), hasRefuelled ? 4 : 3);
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
        EXPECT_EQ(child.reported("GameComplete"), 0);
    });
}

TEST(HelicopterGame, ThreeBumpsEndTheFlightOnceAndItCanStartAgain) {
    play::play([](Player& child) {
        child.opensGame(Game);
        fliesInto(child, "obstacle");
        EXPECT_TRUE(child.heardId("effect_bomb"));
        child.waitsForSound("effect_loose", 3);
        child.takesPicture("lost");
        // Long enough for a flight that secretly went on to reach its end and report a second
        // time.
        child.waits(40);
        EXPECT_TRUE(child.seesPicture("game_lost"));
        EXPECT_FALSE(child.sees("helicopter") || child.seesPicture("game_won"));
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
        child.taps("replayButton");
        child.waitsFor("helicopter");
        EXPECT_EQ(heartsSeen(child), 3);
        child.leaves();
    });
}

TEST(HelicopterGame, TenMinutesOfFlightsLeaveNoPileOfNodes) {
    play::play([](Player& child) {
        child.opensGame(Game);
        const std::size_t atFirst = child.nodeCount();
        while (child.seconds() < 600) {
            fliesInto(child, "gallon");
            // Measured at the end of each flight, so leftovers that pile up over the restarts go
            // past the limit of 8.
            ASSERT_LE(child.nodeCount(), atFirst + 8) << "after " << child.seconds();
            child.taps("replayButton");
            child.waits(0.5f);
        }
    });
}
