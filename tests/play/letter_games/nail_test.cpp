/*
 * Hammers what passes on a belt and leaves the boxes alone, or strikes them on purpose to lose.
 * The helper waits for the next thing, lets the reaction time pass and returns its name, so the
 * caller decides and taps at once. Score and lives are tallied from these names and compared with
 * the screen after each hit. Further runs cover the saved high score, the end after three boxes
 * and ten minutes of play.
 */
#include "tests/play/letter_games/Aiming.h"

#include <set>

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.NailActivityLayer";

// Waits until something is about to come under the hammer, and answers its name.
std::string watchesTheBelt(Player& child) {
    // The 75 to the right of the middle make up for the reaction time, during which the belt
    // carries the thing on towards the hammer.
    const float near = stage().visibleSize().width / 2 + 75;
    Nodes coming;
    const auto isComing = [near](Node* node) {
        return (node->z() == 600 || node->z() == 700) && isNear(node->position().x, near);
    };
    child.waitsUntil([&] { return !(coming = child.seesAll(isComing)).empty(); }, "for something on the belt");
    const std::string path = child.pictureOf(coming.front());
    child.waits(ReactionSeconds);
    // Cuts out what lies between the last slash and the last dot, so a path ending in
    // /nut_gold.png gives nut_gold.
    return path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1);
}

}  // namespace

TEST(Nail, EveryWordScoresAndGoldenNutsFillTheLives) {
    Tablet tablet;
    tablet.play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("hammer the nails");
        const std::size_t atFirst = child.nodeCount();
        std::set<std::string> knocked;
        int score = 0, lives = 3;
        // Needs nine different things and five lives, so a run lasts until enough golden nuts have
        // come by.
        while (knocked.size() < 9 || lives < 5) {
            const std::string thing = watchesTheBelt(child);
            ASSERT_TRUE(spansTheScreen(child, "belt"));
            if (thing.ends_with("box")) continue;
            child.taps(OpenSpace);
            child.waits(0.1f);
            if (knocked.insert(thing).second && knocked.size() < 3) child.takesPicture("a hit");
            // The spoken word is the part before the underscore: nut for nut_gold. Without an
            // underscore find gives npos and the whole name is used.
            EXPECT_TRUE(child.said(thing.substr(0, thing.find('_')))) << thing;
            score += thing == "nut_gold" ? 10 : 3;
            lives += thing == "nut_gold";
            ASSERT_EQ(scoreSeen(child), score) << thing;
            ASSERT_EQ(countSeen(child, "lifeSet_"), lives);
        }
        EXPECT_LE(child.nodeCount(), atFirst + 4);
        EXPECT_EQ(child.stored("NailActivityHighScore"), std::to_string(score));
    });
    // A second start on the same tablet, to see that the high score outlives the first.
    tablet.play([](Player& child) {
        child.opensGame(Game);
        EXPECT_TRUE(child.seesText("Hi-Score: " + child.stored("NailActivityHighScore")));
    });
}

TEST(Nail, ThreeBoxesEndIt) {
    play::play([](Player& child) {
        child.opensGame(Game);
        // A blow on nothing must cost no life, or the first box would leave fewer than two.
        child.taps(OpenSpace);  // over the empty belt
        for (int lives = 2; lives >= 0; --lives) {
            while (!watchesTheBelt(child).ends_with("box")) continue;
            child.taps(OpenSpace);
            child.waits(0.45f);
            EXPECT_TRUE(child.sees("childFrames"));
            if (lives != 1) child.takesPicture("they crawl out");
            child.waits(0.6f);
            EXPECT_EQ(countSeen(child, "lifeSet_"), lives);
        }
        // The game is over: a tap must neither swing the hammer nor set the belt going again.
        const Point stopped = child.sees("belt")->position();
        child.taps(OpenSpace);
        child.waits(0.1f);
        EXPECT_FALSE(child.seesPicture("hammer_strike"));
        EXPECT_EQ(child.sees("belt")->position(), stopped);
        child.taps("replayButton");
        child.waitsUntil([&] { return countSeen(child, "lifeSet_") == 3; }, "for a new game");
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
    });
}

TEST(Nail, TenMinutesLeaveNoPileOfNodes) {
    play::play([](Player& child) {
        child.opensGame(Game);
        playsTenMinutes(child, [&] {
            const bool isBox = watchesTheBelt(child).ends_with("box");
            // A box is struck only while lifeSet_3 shows, so the crawling out is played many times
            // without ending the game.
            if (!isBox || child.sees("lifeSet_3")) child.taps(OpenSpace);  // boxes too, while there are lives to spare
        });
        EXPECT_TRUE(spansTheScreen(child, "belt"));
    });
}
