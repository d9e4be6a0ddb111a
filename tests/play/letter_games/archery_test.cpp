/*
 * Plays the archery game with shots that are timed by watching the arrow move up and down. The
 * helpers foresee where the arrow will be once the finger has acted, and so hit or miss on
 * purpose. On top of them the tests play all nine stages with their scores, lose a stage by
 * missing, and start from an unknown stage. What is stored between sessions decides which stage
 * and which high score come next.
 */
#include "platform/AdsManager.h"
#include "tests/play/letter_games/Aiming.h"

using namespace engine;
using namespace play;

namespace {

// About 0.42 seconds pass between seeing the moment and the arrow's flight, so shots have to be
// aimed that far ahead.
constexpr float UntilTheFingerLifts = ReactionSeconds + 0.09f;
constexpr const char* Game = "ActivityCommon.ArcheryActivityLayer";
constexpr const char* StageKey = "ArcheryActivityLayer_CurrentGameLevelIndexKey";
constexpr const char* HighScore = "ArcheryActivityLayerHighScore";

// Follows the arrow with the eyes, and shoots so that it flies at this height.
void shootsAt(Player& child, float height) {
    Node* arrow = child.sees("arrow");
    float last = arrow->position().y;
    tapsWhen(child, [&] {
        // The speed is the change since the last check times 60, which supposes 60 checks a
        // second. An arrow at 100 that rises by 110 a second will be near 147 when it flies, so it
        // is released now for a target at that height.
        const float y = arrow->position().y, speed = 60 * (y - std::exchange(last, y));
        // Not as it turns round.
        return isNear(std::abs(speed), 110, 11) && isNear(y + speed * UntilTheFingerLifts, height, 2);
    });
    // Without this pause the check below could pass at once, while the arrow that was just shot is
    // still left of 120.
    child.waits(0.2f);
    child.waitsUntil([&] { return arrow->position().x < 120 || child.seesPicture("_background.png"); },
                     "for the next arrow");
}

// An offset keeps the shot on the target but away from its centre, which earns fewer points.
void hits(Player& child, float offCentre = 0) {
    shootsAt(child, child.sees("target")->position().y + offCentre);
    EXPECT_TRUE(child.heardId("effect_star_pop_out_1"));
}

void misses(Player& child) {
    shootsAt(child, 124);  // between two rows
}

void waitsForStage(Player& child, int number) {
    const std::string banner = number == 9 ? "Final Stage" : "Level " + std::to_string(number);
    child.waitsUntil([&] { return child.seesText(banner); }, banner);
}

}  // namespace

TEST(Archery, NineStagesInARowAddUpTheirScoreAndLeadHome) {
    Tablet tablet;
    tablet.play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("shoot the arrow");
        int score = 0;
        for (int number = 1; number <= 9; ++number) {
            waitsForStage(child, number);
            EXPECT_EQ(child.sees("hand") != nullptr, number <= 3);
            child.waits(2.1f);
            EXPECT_EQ(scoreSeen(child), score);
            if (number % 2 == 0) child.takesPicture("a stage");
            if (number == 9) break;
            const int fruit = int(child.seesAll("target").size());
            while (child.sees("target")) hits(child, 12);
            // Each hit 12 off the centre earns 1, and each spare arrow 2. The first two stages
            // count 11 spares whatever is shot; later ones count 12 less the arrows used. With
            // four fruit in stage 3 that is 4 + 2 * 8 = 20.
            score += fruit + 2 * (number <= 2 ? 11 : 12 - fruit);
            EXPECT_TRUE(child.seesText("Score: " + std::to_string(score))) << number;
            // The stored index counts from 0, so the number of the stage just won is the index of
            // the next.
            EXPECT_EQ(child.stored(StageKey), std::to_string(number));
            child.waitsForWords(number == 4 || number == 6 ? "avocado" : "ap");
            if (number == 1) child.takesPicture("won");
        }
        // The miss costs one of the 11 spares, and the eight hits after it leave the count at 10.
        // They go to the centre, for 5 points each.
        misses(child);
        for (int fruit = 0; fruit < 4 + 4; ++fruit) hits(child);
        EXPECT_EQ(scoreSeen(child), score + 8 * 5) << "bull's-eyes";
        EXPECT_EQ(countSeen(child, "arrowSet_"), 10);
        hits(child);  // the third batch grows
        child.takesPicture("a bull's-eye");
        EXPECT_EQ(countSeen(child, "arrowSet_"), 11);
        // Eleven spares and the arrow on the bow make twelve misses, which end the last stage. The
        // stored stage then goes back to the first.
        for (int arrow = 0; arrow < 12; ++arrow) misses(child);
        child.waitsUntil([&] { return child.page().find("Archery") == std::string::npos; }, "to be led home");
        EXPECT_EQ(child.reported("ActivityComplete"), 9);
        EXPECT_EQ(child.stored(StageKey), "0");
        EXPECT_EQ(child.stored(HighScore), std::to_string(score + 9 * 5));
        child.opensGame(Game);
        child.waits(2.1f);
        EXPECT_EQ(scoreSeen(child), 0);
    });
}

TEST(Archery, TwelveMissesLoseAStageWhichIsPlayedAgainAfterARestart) {
    // Index 2 is stage 3 and index 8 the final one; both must be offered again after a loss.
    for (const auto& [index, number] : {std::pair{"2", 3}, {"8", 9}}) {
        Tablet tablet;
        tablet.stores(StageKey, index);
        tablet.play([](Player& child) {
            child.opensGame(Game);
            for (int spare = 11; spare >= 0; --spare) {
                EXPECT_EQ(countSeen(child, "arrowSet_"), spare);
                misses(child);
            }
            // With no arrow left, a tap must not shoot.
            child.taps(OpenSpace);
            child.waits(2);
            EXPECT_FALSE(child.heardId("effect_whoosh"));
            EXPECT_TRUE(child.seesPicture("archery_failed"));
            child.takesPicture("lost");
            // An ad that is being exchanged only puts the way home off.
            WhApp::AdsManager::getInstance()->setRetryFlag(true);
            child.waits(4);
            EXPECT_TRUE(child.seesPicture("archery_failed"));
            // The flag has to be cleared, or the way home would stay put off and the wait below
            // would fail.
            WhApp::AdsManager::getInstance()->setRetryFlag(false);
            child.waitsUntil([&] { return child.page().find("Archery") == std::string::npos; }, "to be led home");
        });
        tablet.play([number = number](Player& child) {
            child.opensGame(Game);
            waitsForStage(child, number);
        });
    }
}

TEST(Archery, AnUnknownStageIsTheFirstWhoseArrowsNeverRunOut) {
    Tablet tablet;
    tablet.stores(StageKey, "77");
    tablet.play([](Player& child) {
        child.opensGame(Game);
        waitsForStage(child, 1);
        // One miss more than the twelve that lose a later stage, and still all 11 spares are
        // shown.
        for (int arrow = 0; arrow < 13; ++arrow) misses(child);
        EXPECT_EQ(countSeen(child, "arrowSet_"), 11);
        hits(child);
        // The app ends in the middle of a stage, so the 2 points of the one hit must have been
        // stored by then.
        child.killsTheApp();
    });
    tablet.play([](Player& child) {
        child.opensGame(Game);
        EXPECT_TRUE(child.seesText("Hi-Score: 2"));
    });
}
