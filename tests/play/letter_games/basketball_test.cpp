/*
 * Plays four games in a row with timed throws, in each of them two that score and then seven that
 * miss. The helper works out from the basket speed when to tap, and the loop compares points and
 * spare balls around its calls. The listed speeds must match those of the successive games, or the
 * throws come down elsewhere.
 */
#include "tests/play/letter_games/Aiming.h"

using namespace engine;
using namespace play;

namespace {

// Throws so that the ball comes down this far to the right of a basket's middle.
void throws(Player& child, float offCentre, float basketSpeed) {
    // The lead is how far a basket travels from the decision to the ball's fall, reaction time
    // included.
    const float ball = child.sees("ball")->position().x, lead = basketSpeed * (ReactionSeconds + 0.95f);
    tapsWhen(child, [&] {
        return std::ranges::any_of(child.seesAll("basket"), [&](Node* basket) {
            return isNear(basket->worldBox().midX() + lead + offCentre, ball, 2);
        });
    });
    child.waits(0.5f);
    // A second tap during the flight must not cost a ball, or the count of spares would no longer
    // fit.
    child.taps(OpenSpace);  // in the air
    child.waits(0.5f);
    if (offCentre == -20 && basketSpeed > 50) child.takesPicture("it goes in");
    child.waits(0.7f);
}

}  // namespace

TEST(Basketball, BasketsKeepTheBallAndTheSeventhMissEndsEachOfFourGames) {
    play::play([](Player& child) {
        child.opensGame("ActivityCommon.BasketballActivityLayer");
        child.waitsForWords("throw the ball");
        for (float speed : {35.f, 35.f, 43.75f, 52.5f}) {
            for (float offCentre : {-20.f, 20.f}) {
                const int before = pointsSeen(child);
                throws(child, offCentre, speed);
                EXPECT_GT(pointsSeen(child), before) << offCentre << " at " << speed;
            }
            const int points = pointsSeen(child);
            // The count is read before each throw, so the first of the seven finds 6 spares and
            // the last finds none.
            for (int spare = 6; spare >= 0; --spare) {
                ASSERT_EQ(countSeen(child, "ballSet_"), spare);
                throws(child, -53, speed);
            }
            child.waitsForWords("ball");
            EXPECT_FALSE(child.sees("replayButton"));
            child.taps(OpenSpace);
            EXPECT_FALSE(child.heardId("effect_object_moving"));
            child.waitsFor("replayButton");
            EXPECT_EQ(pointsSeen(child), points);
            if (speed > 50) child.takesPicture("the end");
            child.taps("replayButton");
            child.waits(0.5f);
        }
        // The fourth tap on the button leads out of the game, hence four completed games but three
        // replays.
        EXPECT_EQ(child.page().find("Basketball"), std::string::npos);
        EXPECT_EQ(child.reported("GameComplete"), 4);
        EXPECT_EQ(child.reported("GameReplay"), 3);
        EXPECT_EQ(child.reported("ActivityCancelled", "BasketballActivityNavigateBack"), 1);
    });
}
