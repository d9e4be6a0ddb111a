/*
 * Plays the gingerbread game the way a child would and checks what is then seen, heard and
 * reported. The first test taps ahead of the narration to see which line is broken off. The second
 * goes through mixing, rolling, cutting, baking and dressing in that order, since what it does at
 * one stage brings on the next. Between stages waitsForScene holds it back and returns the awaited
 * node, ready to be tapped or dragged.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

// Until the curtain is open on it.
Node* waitsForScene(Player& child, std::string_view thing) {
    Node* node = child.waitsFor(thing);
    // The node can exist while the curtain still covers it, so finding it isn't enough;
    // left_screen must be gone after this wait.
    child.waits(1.6f);
    EXPECT_FALSE(child.sees("left_screen"));
    child.takesPicture("a new scene");
    return node;
}

}  // namespace

TEST(GingerBreadActivityLayerV2, AQuickChildHearsOneTaskAtATime) {
    play::play([](Player& child) {
        child.opensGame("GingerBreadActivityLayerV2");
        child.waitsForWords("sack of flour", 30);
        child.taps("flour");
        EXPECT_TRUE(child.said("salt"));
        const auto cut = child.cutOff();
        // This has to be an ASSERT, because cut[0] is read next and an empty list has no first
        // entry.
        ASSERT_EQ(cut.size(), 1u);
        EXPECT_NE(cut[0].find("flour"), std::string::npos);
    });
}

TEST(GingerBreadActivityLayerV2, ThreeMenAreMixedCutBakedAndDressedAndThenTheyDance) {
    play::play([](Player& child) {
        child.opensGame("GingerBreadActivityLayerV2");
        waitsForScene(child, "flour");
        child.waitsForWords("flour");
        child.taps("egg");
        child.taps("bowl");
        // Flour comes first, so an egg or a stir out of turn must start nothing.
        EXPECT_FALSE(child.sees("egg_animation") || child.sees("doe_animation"));
        for (std::string name : {"flour", "salt", "butter", "milk", "egg", "sugar", "ginger_spices"}) {
            child.taps(name);
            child.waits(0.7f);
            EXPECT_TRUE(child.sees(name + "_animation")) << name;
            if (name == "milk" || name == "ginger_spices") child.takesPicture(name);
            child.waitsForSilence();
        }
        child.taps("bowl");
        child.waitsForPicture("doe_mixing_animation/frame_11");
        child.takesPicture("mixed");

        child.taps(waitsForScene(child, "rolling_animation"));
        child.waitsForPicture("rolling_animation/frame_10");

        Node* first = waitsForScene(child, "1");
        // The men end up at 0, 105 and -105 from the middle of the dough, far enough apart to be
        // accepted.
        const Point middle = child.middleOf(child.sees("dough")), aside{105, 0};
        child.drags(first, middle);
        child.drags(child.sees("2"), middle + Point{0, -40});  // taken
        // The third cutter appears once the second is laid, so its absence shows that the drop 40
        // from the first man was refused.
        EXPECT_FALSE(child.sees("3"));
        child.drags(child.sees("2"), middle + aside);
        child.drags(child.sees("3"), middle - aside);
        EXPECT_TRUE(child.heardId("gingerbreadv2_cookie_cutter"));
        EXPECT_TRUE(child.shows(child.sees("cut_1"), "cut_3.png"));
        child.takesPicture("cut out");

        child.taps(waitsForScene(child, "oven"));
        child.waitsFor("countdown");
        child.takesPicture("baking");
        child.taps("oven");  // once is enough
        child.waitsForWords("ready");
        EXPECT_FALSE(child.sees("countdown"));

        for (std::string colour : {"red", "blue", "purple"}) {
            child.waitsForPicture(colour + "_hat");
            waitsForScene(child, "hat");
            for (std::string item : {"face", "face", "tie", "band", "button"}) child.taps(item);
            child.waits(10);
            child.taps("hat");
            // Face, tie, band, button and hat make five; the second tap on the face must not add a
            // sixth.
            EXPECT_EQ(child.seesPictures("worn/" + colour).size(), 5);
        }
        waitsForScene(child, "gingerbread_1");
        child.waitsFor("replayButton");
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.leaves();
    });
}
