/*
 * Steers an elephant between two lanes, away from cars and towards bonuses, and checks hearts,
 * score, sounds and the scenery along the way. All steering is done by one helper that makes at
 * most one decision a call, so the tests call it over and over for as long as they need. Other
 * stories don't steer, to be hit on purpose, or take the cars away and expect to come back home.
 */
#include "tests/play/letter_games/Runners.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.RushLanesActivityLayer";

// Looks at the nearest thing on the road, and steps away from a car or towards a bonus.
void steers(Player& child) {
    constexpr float Passing = 30;  // lower than this, a car has gone by within the moment that a tap takes
    child.waits(0.05f);
    const float elephant = child.waitsFor("runner")->position().x;  // it may be blinking
    // Cars and bonuses are told from the rest by their z of 400; those that are already passing
    // are left out, since a tap would come too late for them.
    const Nodes things = child.seesAll([](Node* node) { return node->z() == 400 && node->position().y > Passing; });
    if (things.empty()) return;
    // Things come down the screen, so the lowest y is the one met first.
    Node* nearest = std::ranges::min(things, {}, [](Node* node) { return node->position().y; });
    const bool isInMyLane = std::abs(nearest->position().x - elephant) < 1;
    // Stays when the two answers differ: a bonus in my lane (true, false) or a car in the other
    // (false, true). Taps when they agree: a car in my lane, or a bonus in the other.
    if (isInMyLane != isPictureOf(child, nearest, "car_set1")) return;
    tapsAfterAMoment(child);
    // Lets the step to the other lane finish. Half way across, the elephant's x would match
    // neither lane and the next call would decide wrongly.
    child.waits(0.42f);
}

}  // namespace

TEST(RushLanes, AChildWhoSteersKeepsWalking) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("Tap to change sides");
        const std::size_t atFirst = child.nodeCount();
        // The marks are on the story's own clock, so the three stretches add up to 45 seconds and
        // not 61.
        for (float until : {4, 12, 45}) {
            while (child.seconds() < until) steers(child);
            child.takesPicture("on the road");
        }
        EXPECT_GE(heartsSeen(child), 5);
        EXPECT_GE(scoreSeen(child), 44);  // two for each launch
        EXPECT_LE(child.nodeCount(), atFirst + 8);
    });
}

TEST(RushLanes, CarsTakeHeartsAndBothBonusesCanBeCaught) {
    play::play([](Player& child) {
        child.opensGame(Game);
        waitsForAHit(child, "effect_car_horn");
        child.waits(0.35f);
        // One of seven hearts is gone; the short wait before gives the display time to show it.
        EXPECT_EQ(heartsSeen(child), 6);
        bool hasEaten = false, hasSpelled = false;
        // Goes on through as many games as it takes, since chance decides when each bonus comes.
        while (!hasEaten || !hasSpelled) {
            if (child.sees("replayButton")) {
                child.taps("replayButton");
                child.waits(0.5f);
            }
            // With all hearts and no bonus in sight it stands still on purpose, so that a car
            // takes a heart and sugarcane can come.
            if (heartsSeen(child) < 7 || child.sees("bonusElement"))
                steers(child);
            else
                child.waits(0.1f);  // sugarcane only comes while a heart is missing
            // Collected with |= because a sound heard in one round must still count when the other
            // follows much later.
            hasEaten |= child.heardId("sound_of_elephant");
            hasSpelled |= child.heardId("alphabet_e");
        }
    });
}

TEST(RushLanes, AChildWhoOnlyWatchesLosesAndCanPlayAgain) {
    play::play([](Player& child) {
        child.opensGame(Game);
        waitsForAHit(child, "effect_car_horn");  // from then on it only watches
        playsAgainAfterTheLastHeart(child, "RushLanesActivityHighScore", 7);
    });
}

TEST(RushLanes, WithoutCarsTheChildComesBackHome) {
    Tablet tablet;
    tablet.replaces("json/objectMeta/car_set1_x_large.json", R"({"name": "car_set1_x_large", "objectList": []})");
    tablet.play([](Player& child) {
        child.waitsForHome();
        // Noted before the game is opened, to compare with the page the child ends up on.
        const std::string home = child.page();
        child.opens(std::string("appprotocol://page?id=") + Game);
        child.waits(1);
        EXPECT_EQ(child.page(), home);
    });
}

TEST(RushLanes, TenMinutesLeaveNoPileOfNodes) {
    play::play([](Player& child) {
        child.opensGame(Game);
        playsTenMinutes(child, [&] { steers(child); });
        EXPECT_TRUE(spansTheScreen(child.seesAll("groundPart"), true));
    });
}
