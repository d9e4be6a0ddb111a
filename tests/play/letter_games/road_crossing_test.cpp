/*
 * Leads an animal over strips of road, one tap for each step, and checks the score, the hearts,
 * the scenery and the end. A careful child is played by waiting for a gap before each tap: one
 * helper finds the vehicle on the next strip, the other judges from its place and direction
 * whether it is out of the way. The other tests leave that care out: they stand still, stop on the
 * road, or tap faster than the animal can walk.
 */
#include "tests/play/letter_games/Runners.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.RoadCrossingActivityLayer";
constexpr int Paths = 26, AddedPaths = 20;
constexpr float PathHeight = 64;

Node* vehicleAhead(const Player& child) {
    // The next strip is the one whose y is 1.5 * 64 = 96, give or take 1. No strip there, or one
    // without a vehicle, gives null, which the caller takes as a free way.
    for (Node* path : child.seesAll("path"))
        if (std::abs(path->position().y - 1.5f * PathHeight) < 1 && !path->children().empty())
            return &*path->children().front();
    return nullptr;
}

// Waits until the next strip's vehicle has gone by or is still far away.
void looksBothWays(Player& child) {
    const float animal = child.waitsFor("character")->position().x;
    // How far the vehicle still has to go to the animal, negative once it is past. With the animal
    // at 150, one driving left at 400 gives 250, too near to go; at 140 it gives -10, and the way
    // is free. For one driving right the sign is turned round.
    auto wayToGo = [&](Node* vehicle) {
        const bool drivesLeft = isPictureOf(child, vehicle, "_2.") || isPictureOf(child, vehicle, "_3.") ||
                                isPictureOf(child, vehicle, "_4.");
        return (vehicle->worldBox().center().x - animal) * (drivesLeft ? 1.f : -1.f);
    };
    child.waitsUntil(
        [&] {
            // Looked up anew at each poll, as the vehicle seen before may have left the strip by
            // now.
            Node* next = vehicleAhead(child);
            return !next || wayToGo(next) < 0 || wayToGo(next) > 330;
        },
        "for a gap");
}

}  // namespace

TEST(RoadCrossing, AChildWhoLooksBothWaysReachesTheRainbow) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        // The game may choose either animal; the words at the beginning and at the end must name
        // the one that is shown.
        const std::string animal = child.sees("rabbit") ? "rabbit" : "reindeer";
        child.waitsForWords("Tap, and the " + animal);
        const std::size_t atFirst = child.nodeCount();
        for (int step = 1; step <= Paths; ++step) {
            looksBothWays(child);
            ASSERT_LE(child.nodeCount(), atFirst + 12);  // the strips that linger, and a vehicle on each
            if (step % 8 == 0) child.takesPicture("on the way");
            tapsAfterAMoment(child);
            // Looks eight times while the strips move, since a gap could open for a moment and be
            // closed again at the end. After step 20 the strips may run out, so the check is
            // dropped.
            for (int glance = 0; glance < 8; ++glance) {
                child.waits(4 * Stage::Step);
                ASSERT_TRUE(step > AddedPaths || spansTheScreen(child.seesAll("path"), true)) << step;
            }
            ASSERT_TRUE(child.seesText(std::to_string(10 * step)));
        }
        child.waitsFor("replayButton", 2);
        child.waitsForWords(animal, 3);
        child.takesPicture("the rainbow");
        EXPECT_TRUE(child.sees("lives_1"));
        EXPECT_FALSE(child.sees("path"));
        child.taps("replayButton");
        child.waitsUntil([&] { return child.seesText("0"); }, "for a new game");
        child.leaves();
    });
}

TEST(RoadCrossing, NoHeartIsLostBeforeTheFirstStep) {
    play::play([](Player& child) {
        for (int visit = 0; visit < 12; ++visit) {
            child.opensGame(Game);
            // Eight seconds without a tap are enough for traffic to pass; all five hearts must
            // still be there, on each of twelve visits.
            child.waits(8);
            ASSERT_TRUE(child.sees("lives_5"));
            child.leaves();
        }
    });
}

TEST(RoadCrossing, StandingOnTheRoadCostsAllHearts) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.taps(OpenSpace);
        child.taps(OpenSpace);  // the third strip is always a road
        child.waitsForSound("negative_ding_2");
        child.waitsFor("replayButton", 90);
        // The game is over, so this tap must not count as a step: the score below is still the 20
        // of the first two taps.
        child.taps(Point{150, 100});
        child.waits(1.1f);
        child.takesPicture("lost");
        EXPECT_FALSE(child.sees("lives_1"));
        EXPECT_TRUE(child.seesText("20"));
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
    });
}

TEST(RoadCrossing, QuickTapsAddUpAndTheGameEndsOnce) {
    play::play([](Player& child) {
        child.opensGame(Game);
        // Two taps more than there are strips, with no pause between them: each must be
        // remembered, and the spare ones must not end the game again.
        for (int tap = 0; tap < Paths + 2; ++tap) child.taps(Point{150, 100});
        child.waitsFor("replayButton", 3);
        child.waits(5);
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
        EXPECT_FALSE(child.sees("path"));
    });
}
