/*
 * Leaps over potholes and into bonuses by watching how near things have come, and checks hearts,
 * score, sounds and scenery. The runs cover careful play, catching each kind of bonus, losing by
 * doing nothing, and ten minutes on end. The pothole helper returns false once the replay button
 * shows, so its callers must look at the answer before they tap.
 */
#include "tests/play/letter_games/Runners.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.GrassHopperGameActivityLayer";

// They come ever faster, so the child looks ever further ahead.
bool seesAPothole(Player& child) {
    // The distance grows by half a unit a second: 200 at the start, 230 after a minute, and 280
    // from 160 seconds on.
    const float distance = std::min(200 + child.seconds() / 2, 280.f);
    return seesComing(child, {"pothole_1_1", "pothole_2_1"}, distance, [&] { return child.sees("replayButton"); });
}

}  // namespace

TEST(GrassHopperGame, AChildWhoLeapsInTimeClearsThePotholes) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("the grasshopper leaps");
        for (int hole = 0; hole < 8; ++hole) {
            ASSERT_TRUE(seesAPothole(child));
            if (hole == 0) child.takesPicture("a pothole comes");
            // Up to 0.2 seconds on top of the usual moment, so the leaps are not all equally well
            // timed.
            child.waits(0.1f * float(hole % 3));
            tapsAfterAMoment(child);
            child.waits(0.3f);
            if (hole == 1) child.takesPicture("a leap");
            EXPECT_TRUE(child.heardId("effect_jump") && child.seesPicture("grasshopper_jump"));
            child.waits(1);
            ASSERT_FALSE(child.heardId("effect_drop"));
            ASSERT_TRUE(spansTheScreen(child, "Bg") && spansTheScreen(child, "backBush"));
        }
        EXPECT_GE(heartsSeen(child), 3);
        // Eight leaps bring at least 24; a bonus caught by chance may add more, so the score is
        // not compared exactly.
        EXPECT_GE(scoreSeen(child), 8 * 3);
    });
}

TEST(GrassHopperGame, EveryKindOfBonusCanBeCaught) {
    play::play([](Player& child) {
        child.opensGame(Game);
        std::map<std::string, std::string> toCatch{
            {"cherry", "fruit_cherry"}, {"grain", "effect_crunch"}, {"letter_g", "alphabet_g"}};
        while (!toCatch.empty()) {
            // A copy of the entry, because erase removes the original while picture still names
            // its key.
            const auto [picture, sound] = *toCatch.begin();
            // If the game ends before the wanted bonus comes, a new one is started and the search
            // goes on with what is left to catch.
            if (!seesComing(child, {picture}, 140, [&] { return child.sees("replayButton"); })) {
                child.taps("replayButton");
                child.waits(0.5f);
                continue;
            }
            const int score = scoreSeen(child);
            child.takesPicture("a bonus comes");
            tapsAfterAMoment(child);
            child.waits(1.2f);
            if (child.sees("replayButton")) continue;  // a pothole came first
            EXPECT_TRUE(child.heardId(sound)) << picture;
            // Three for the leap and five for the bonus, so 12 becomes 20.
            EXPECT_EQ(scoreSeen(child), score + 3 + 5);
            toCatch.erase(picture);
        }
    });
}

TEST(GrassHopperGame, AfterThreePotholesItSpinsOnItsHead) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.taps(OpenSpace);
        child.waitsForPicture("headspin", 300);
        // Either of two hurdles may be the one on screen, and its bottom part must lie at exactly
        // the same place.
        const std::string number = child.sees("hurdle_1") ? "1" : "2";
        EXPECT_EQ(child.waitsFor("hurdleBottom_" + number)->position(), child.sees("hurdle_" + number)->position());
        for (const char* name : {"GrassHopperActivityStart", "GrassHopperActivityComplete"})
            EXPECT_EQ(std::ranges::count(child.reports(), name, &Report::name), 1) << name;
        playsAgainAfterTheLastHeart(child, "GrassHopperActivityHighScore", 3);
    });
}

TEST(GrassHopperGame, TenMinutesLeaveNoPileOfNodes) {
    play::play([](Player& child) {
        child.opensGame(Game);
        playsTenMinutes(child, [&] {
            // After the game has ended there is no pothole to answer, and a leap would be a stray
            // tap.
            if (seesAPothole(child)) tapsAfterAMoment(child);
        });
        for (const char* strip : {"Bg", "backBush", "frontBush"}) EXPECT_TRUE(spansTheScreen(child, strip)) << strip;
    });
}
