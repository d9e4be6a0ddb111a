/*
 * Plays the bee's day in order: dressing, three flowers, the tub, a second dressing and the visit
 * to the queen. Taps that come too early, too late or on the wrong flower are mixed in and must
 * change nothing. Waits for words and silence pace the story, because the last check counts which
 * speech was cut off. Shorter tests cover the wardrobe arrows and a scene whose description is
 * empty.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "BeeActivityLayer";

// Gives one colour per piece, in the order the wardrobe shows them, and moves on with the right
// arrow. Red, pink, blue thus becomes red boots, pink goggles and a blue jacket in the first
// wardrobe. The arrow after the third piece ends the dressing.
void dresses(Player& child, const play::Texts& colours) {
    child.waitsFor("drawer", 30);
    child.waits(1);
    child.waitsForSilence();
    for (const std::string& colour : colours) {
        child.taps("colorTile_" + colour);
        child.taps("arrowRight");
    }
    child.takesPicture("dressed");
}

bool wears(Player& child, const play::Texts& clothes) {
    Node* bee = child.waitsFor("bee_flying");
    return std::ranges::all_of(clothes, [&](const std::string& piece) { return child.shows(bee, piece); });
}

}  // namespace

TEST(BeeActivityLayer, SheIsDressedGathersNectarAndBringsTheQueenHoney) {
    play::play([](Player& child) {
        child.opensGame(Game);
        EXPECT_EQ(child.reported("GameStart"), 1);
        child.waitsForPicture("outside", 2);
        dresses(child, {"red", "pink", "blue"});
        child.taps("colorTile_red");  // too late
        EXPECT_TRUE(wears(child, {"red_boots", "pink_goggles", "blue_jacket"}));

        child.waitsForWords("pink flower");
        child.waitsForSilence();
        // The second flower is out of turn, so no nectar sound may follow.
        child.taps("flower_2");
        EXPECT_FALSE(child.heardId("bee_activity_nector_pick"));
        for (std::string number : {"1", "2", "3"}) {
            child.taps("flower_" + number);
            EXPECT_TRUE(child.heardId("bee_activity_nector_pick"));
            child.waits(1.5f);
            if (number == "2") child.takesPicture("she sips");
            child.waitsForWords(number == "3" ? "fly home" : "next flower");
            // After the first flower there is no wait for silence, so the tap on the second
            // interrupts the speaker. That is the single cut-off sentence expected at the end;
            // waiting here too would leave none.
            if (number != "1") child.waitsForSilence();
        }

        child.taps(child.waitsFor("tub"));
        EXPECT_FALSE(child.seesPicture("honey")) << "she hasn't arrived";
        child.waitsForWords("Tap the tub");
        child.waitsForSilence();
        child.takesPicture("at the tub");
        child.taps("tub");
        EXPECT_TRUE(child.seesPicture("honey"));

        dresses(child, {"pink", "red", "pink"});
        EXPECT_TRUE(wears(child, {"pink_boots", "red_dress", "pink_hat"}));
        child.taps("bee_flying");  // the honey isn't stirred yet
        child.taps("tub");
        child.waitsForWords("Tap the bee");
        child.taps("bee_flying");

        child.waitsForWords("Drag the drop");
        child.waitsForSilence();
        // The clothes were chosen before the tub was finished, and she must still have them on in
        // front of the queen.
        EXPECT_TRUE(wears(child, {"pink_boots", "red_dress", "pink_hat"}));
        Node* drop = child.sees("honey_drop");
        const Point bowl = child.middleOf(drop);
        // A drop let go away from the queen must return to where it was picked up, so its middle
        // is compared with the point saved before the drag.
        child.drags(drop, bowl + Point{-40, 120});
        EXPECT_TRUE(child.heardId("button_pressed"));
        EXPECT_LT(child.middleOf(drop).distanceTo(bowl), 1);
        child.takesPicture("before the queen");
        child.drags(drop, child.sees("bee_queen"));
        EXPECT_FALSE(child.sees("honey_drop"));
        child.waitsFor("replayButton");
        EXPECT_TRUE(child.said("best honey"));
        EXPECT_EQ(child.reported("GameComplete"), 1);
        EXPECT_EQ(child.cutOff(), play::Texts{"Now tap the next flower."}) << "by the second sip, and nothing else";
    });
}

TEST(BeeActivityLayer, TheLeftArrowGoesRoundAndAPieceComesBackInBlue) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsFor("drawer", 30);
        child.taps("arrowLeft");
        EXPECT_TRUE(child.shows(child.sees("display"), "blue_jacket"));
        // The first left step went from the boots round to the jacket; this one reaches the
        // goggles. Stepping away and back then turns the red goggles blue again.
        child.taps("arrowLeft");
        child.taps("colorTile_red");
        EXPECT_TRUE(child.shows(child.sees("worker_bee"), "red_goggles"));
        child.taps("arrowRight");
        child.taps("arrowLeft");
        EXPECT_TRUE(child.shows(child.sees("worker_bee"), "blue_goggles"));
        child.leaves();
    });
}

TEST(BeeActivityLayer, ASceneWithoutItsBeeSendsTheChildBack) {
    play::Tablet tablet;
    // Just the fourth scene is emptied, so the dressing still works and the failure comes on the
    // way into the flight.
    tablet.replaces("json/activities/b_bee/beeActivity_scene_4.json", "{}");
    tablet.play([](Player& child) {
        child.opensGame(Game);
        dresses(child, {"red", "red", "red"});
        child.waitsUntil([&] { return child.page().find(Game) == std::string::npos; }, "to be back");
    });
}
