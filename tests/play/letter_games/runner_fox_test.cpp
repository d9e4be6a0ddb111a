/*
 * Lets a fox run under trees and jump at chosen moments, to check what bonuses and obstacles do to
 * score and hearts and that the scenery never tears. Each story waits until a wanted picture is
 * near, taps after a moment and then looks at the result. The fox stays down between those taps,
 * so whatever it meets is what the test picked.
 */
#include "tests/play/letter_games/Runners.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.RunnerFoxActivityLayer";
constexpr float Near = 220;

}  // namespace

TEST(RunnerFox, AChildWhoJumpsOnlyForBonusesFillsAllHearts) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("Stay down under the bees");
        const std::size_t atFirst = child.nodeCount();
        int score = 0, hearts = 5, letters = 0;
        // Ends with seven hearts and three letters. The count has no cap, so grapes caught at
        // seven hearts would make the test expect eight.
        while (hearts < 7 || letters < 3) {
            const bool isGrapes = isPictureOf(child, seesComing(child, {"grape_2", "alphabet_f"}, Near), "grape");
            // True only for the first grapes, while hearts is still 5, and for the first letter,
            // so there are two pictures.
            if (isGrapes ? hearts == 5 : letters == 0) child.takesPicture("a bonus comes");
            tapsAfterAMoment(child);
            child.waits(1);
            ++(isGrapes ? hearts : letters);
            ASSERT_TRUE(child.heardId(isGrapes ? "fruit_grapes" : "alphabet_f"));
            // The expected score is raised inside the check itself, by 8 for each bonus: 8, 16,
            // 24.
            ASSERT_EQ(scoreSeen(child), score += 3 + 5);
            ASSERT_EQ(heartsSeen(child), hearts);
            ASSERT_TRUE(spansTheScreen(child, "Bg") && spansTheScreen(child, "frontBush"));
        }
        EXPECT_LE(child.nodeCount(), atFirst + 4);
    });
}

TEST(RunnerFox, FiveJumpsIntoBeehivesAndMangoesEndTheGame) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForSilence();
        for (int hit = 0; hit < 5; ++hit) {
            // Hits 0, 2 and 4 are beehives, 1 and 3 mangoes; together they use up the five hearts.
            const bool isHive = hit % 2 == 0;
            seesComing(child, {isHive ? "beehive_1" : "mango_1"}, Near);
            if (hit < 2) child.takesPicture("a tree comes");
            tapsAfterAMoment(child);
            child.waitsForSound("effect_drop", 1);
            if (isHive) child.waitsForPicture("beehive_4", 1);
        }
        playsAgainAfterTheLastHeart(child, "RunnerFoxActivityHighScore", 5);
    });
}

TEST(RunnerFox, TenMinutesLeaveNoPileOfNodes) {
    play::play([](Player& child) {
        child.opensGame(Game);
        // turn is kept in the lambda from call to call, hence mutable; only every second bonus is
        // jumped for, so both caught and missed ones must be cleared away.
        playsTenMinutes(child, [&, turn = 0]() mutable {
            seesComing(child, {"grape_2", "alphabet_f"}, Near);
            if (++turn % 2 == 0) tapsAfterAMoment(child);  // the others fly past
            child.waits(1);
        });
        EXPECT_EQ(child.reported("GameComplete"), 0);
        EXPECT_TRUE(spansTheScreen(child, "Bg") && spansTheScreen(child, "frontBush"));
    });
}
