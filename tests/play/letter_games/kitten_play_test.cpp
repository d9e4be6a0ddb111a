/*
 * Kicks a ball past or into a kitten that walks to and fro before the goal. The helper turns the
 * place where the kitten should be on the ball's arrival into the place and direction in which the
 * child must see it beforehand. The leg times given to it must match the match being played, since
 * the kitten gets quicker.
 */
#include "tests/play/letter_games/Aiming.h"

using namespace engine;
using namespace play;

namespace {

// Kicks so that the ball arrives when the kitten, walking right, is this far from the goal's middle.
void kicks(Player& child, float kittenAt, float legSeconds) {
    Node* kitten = child.waitsFor("kitten");
    const float lead = 200 / legSeconds * (ReactionSeconds + 0.8f), middle = stage().visibleSize().width / 2;
    // Each leg is 200 long, from 100 left of the middle to 100 right of it. If the kick has to be
    // decided before the kitten has turned at the left end, early falls below -100 and is mirrored
    // there: -150 becomes -50, less a further 20, so -70 while walking left.
    const float early = kittenAt - lead;  // beyond the post, it is still on its way there
    const bool isOnItsWayBack = early < -100;
    const float seenAt = middle + (isOnItsWayBack ? -200 - early - 20 : early);
    float last = kitten->position().x;
    tapsWhen(child, [&] {
        const float x = kitten->position().x, step = x - std::exchange(last, x);
        // The step tells the direction; on a first look it is 0 and fits neither. The limit of 97
        // keeps the awaited place just inside the turning point, where the kitten surely passes.
        return (isOnItsWayBack ? step < 0 : step > 0) && isNear(x, std::max(seenAt, middle - 97));
    });
    child.taps(OpenSpace);  // too soon for another
    child.waits(1.2f);
}

}  // namespace

TEST(KittenPlay, GoalsCountAndFiveSavesEndEachOfFourMatches) {
    play::play([](Player& child) {
        child.opensGame("ActivityCommon.KittenPlayActivityLayer");
        child.waitsForWords("past the kitten");
        for (float legSeconds : {2.f, 2.f, 1.5f, 1.f}) {
            // Five hearts are the sign that the next match has begun; a kick before that would be
            // lost.
            child.waitsUntil([&] { return heartsSeen(child) == 5; }, "for a new match");
            child.waits(1.1f);
            kicks(child, 90, legSeconds);
            EXPECT_TRUE(child.seesPicture("sad_kitten"));
            EXPECT_EQ(pointsSeen(child), 1);
            if (legSeconds == 1) child.takesPicture("a goal");
            for (int hearts = 4; hearts >= 0; --hearts) {
                kicks(child, -10, legSeconds);
                ASSERT_EQ(heartsSeen(child), hearts) << legSeconds;
                EXPECT_TRUE(child.heardId("effect_cat_happy"));
                if (legSeconds == 1 && hearts == 3) child.takesPicture("a save");
            }
            child.waitsForWords("kitten");
            if (legSeconds == 1) child.takesPicture("the end");
            child.taps(OpenSpace);
            EXPECT_FALSE(child.heardId("effect_ball_kick"));
        }
        child.waitsUntil([&] { return child.page().find("Kitten") == std::string::npos; }, "to be led home");
        // Nothing is tapped after the fourth match: the game leaves by itself, so only three
        // replays are reported.
        EXPECT_EQ(child.reported("ActivityComplete"), 4);
        EXPECT_EQ(child.reported("ActivityReplay"), 3);
    });
}

TEST(KittenPlay, ABallThatLiesCloselyBesideTheKittenIsAGoal) {
    play::play([](Player& child) {
        child.opensGame("ActivityCommon.KittenPlayActivityLayer");
        child.waits(1.1f);
        // Tries both sides, as the kitten's reach must end before 56 to the left and to the right
        // alike.
        for (float beside : {-56.f, 56.f}) {
            kicks(child, beside, 2);
            EXPECT_TRUE(child.seesPicture("sad_kitten")) << beside;
        }
        EXPECT_EQ(pointsSeen(child), 2);
    });
}
