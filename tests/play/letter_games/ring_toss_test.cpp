/*
 * Throws rings at passing things and checks what each hit, miss and replay does to the score, the
 * rings and the page. The helper times a toss so that a chosen thing lies at a given distance from
 * the middle when the ring comes down, and tells which thing it was; the tests work out the
 * expected result from that name. A last story empties the list of things and expects to be led
 * back.
 */
#include "tests/play/letter_games/Aiming.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.RingTossActivityLayer";

// Tosses so that the next thing is this far past the stage's middle when the ring lands. Answers its name.
std::string tosses(Player& child, float past) {
    // Things move right at 50 a second, so lead is the way they still go between being seen and
    // the landing: the reaction time plus half a second of flight, which alone makes 25.
    const float middle = stage().visibleSize().width / 2, lead = 50 * (ReactionSeconds + 0.5f);
    std::string name;
    // Each thing looked at overwrites name, but any_of stops at the first that fits, so the name
    // left at the end is that of the thing aimed at.
    const auto isComing = [&](Node* thing) {
        name = thing->name();
        return thing->actionCount() > 0 && isNear(thing->worldBox().midX() + lead, middle + past, 2);
    };
    child.waitsUntil([&] { return std::ranges::any_of(child.seesAll("object"), isComing); }, "for a thing", 60);
    child.waits(ReactionSeconds);
    child.taps("ring_back");
    // A little longer than the half second of flight, so that the ring has landed when the caller
    // looks at the result.
    child.waits(0.6f);
    return name;
}

}  // namespace

TEST(RingToss, PrizesGiveTheRingBackAndHazardsUseItUp) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("Tap the ring");
        child.taps(OpenSpace);
        EXPECT_FALSE(child.heardId("effect_ring_throw"));
        const std::size_t atFirst = child.nodeCount();
        int score = 0, rings = 7;
        // Only fire and mines lower rings, so the loop goes on through any number of prizes until
        // seven hazards have been hit.
        for (int toss = 0; rings > 0; ++toss) {
            // Fifteen to either side of the middle must both count as a hit, so the tosses take
            // turns between the two edges.
            const std::string name = tosses(child, toss % 2 ? 15 : -15);
            ASSERT_TRUE(child.heardId("effect_ring_throw")) << "the last prize is no longer in the way";
            if (toss < 3) child.takesPicture("it lands");
            if (name == "fire" || name == "mine") {
                EXPECT_TRUE(child.heardId("effect_wrong"));
                --rings;
            } else {
                child.waitsForWords(name, 3);
                score += 130;
            }
            ASSERT_EQ(scoreSeen(child), score) << name;
            // Checked after each toss, so that rings or prizes left behind show up long before the
            // game is over.
            ASSERT_LE(child.nodeCount(), atFirst + 8);
        }
        child.waitsFor("replayButton", 2);
        child.takesPicture("the end");
        child.taps("replayButton");
        child.waitsUntil([&] { return child.seesText("Hi-Score: " + std::to_string(score)); }, "for the high score");
    });
}

TEST(RingToss, SevenMissesEndItAndTheFourthReplayLeaves) {
    play::play([](Player& child) {
        child.opensGame(Game);
        // The first three replays must start a new game, or the next round would find no ring to
        // toss; the fourth must leave the page, yet still be reported as a replay.
        for (int game = 1; game <= 4; ++game) {
            for (int ring = 0; ring < 7; ++ring) {
                ASSERT_FALSE(child.sees("replayButton"));
                // At 70 short of the middle the thing is out of reach, so all seven rings are lost
                // and the score stays 0.
                tosses(child, -70);
                child.taps("ring_back");  // as it fades
                EXPECT_FALSE(child.heardId("effect_ring_throw"));
            }
            child.waitsFor("replayButton", 2);
            EXPECT_EQ(scoreSeen(child), 0);
            child.taps("replayButton");
            child.waits(0.5f);
        }
        EXPECT_EQ(child.page().find("RingToss"), std::string::npos);
        EXPECT_EQ(child.reported("ActivityComplete"), 4);
        EXPECT_EQ(child.reported("ActivityReplay"), 4);
    });
}

TEST(RingToss, WithoutThingsTheChildIsLedBack) {
    Tablet tablet;
    // The file stays valid but lists nothing, so the game opens and must notice for itself that it
    // has nothing to show.
    tablet.replaces("json/objectMeta/ringTossActivityObjects.json",
                    R"({"name": "ringTossActivityObjects", "objectList": []})");
    tablet.play([](Player& child) {
        child.waitsForHome();
        child.opens("appprotocol://page?id=" + std::string(Game));
        child.waits(1);
        EXPECT_EQ(child.page().find("RingToss"), std::string::npos);
        EXPECT_NE(child.log().find("has no objects"), std::string::npos);
    });
}
