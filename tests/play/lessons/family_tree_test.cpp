/*
 * Plays the family story to its end, where six pictures hang on the tree. Between the pictures
 * come small jobs, such as wrapping a gift or lighting bulbs, and hangsPicture and decorates carry
 * out the scenes that share a pattern. The order of the calls is the order of the story, since
 * each waits for words or a picture of its own scene. A second test empties the first scene and
 * expects the replay button at once.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

void hangsPicture(Player& child, const std::string& who) {
    child.waitsForWords("Drag " + who, 60);
    // The frame's position has to be read now, because the frame is gone before the picture can be
    // dragged.
    const Point frame = child.middleOf(child.waitsFor("tree_frame"));
    child.takesPicture(who);
    child.waitsUntilGone("tree_frame");
    child.waits(0.1f);
    // A drop 70 away from the frame is a miss and must leave the picture movable.
    child.drags(child.sees("moved_node"), frame + Point{0, 70});
    EXPECT_FALSE(child.sees("placed_node"));
    child.drags(child.sees("moved_node"), frame);
    EXPECT_TRUE(child.sees("placed_node"));
}

void decorates(Player& child, const std::string& thing, const play::Texts& pieces) {
    Node* target = child.waitsForPicture("/" + thing + ".png", 60);
    child.waits(1);
    child.waitsForSilence();
    for (const std::string& piece : pieces) {
        // The last piece may only show when its turn has come: for the cake, "candle_1" must be
        // missing while "cream_1" and "strawberry_1" are dragged. The pieces must therefore be
        // listed in the order of the scene.
        EXPECT_EQ(child.sees(pieces.back()) != nullptr, piece == pieces.back());
        if (piece == pieces.back()) child.takesPicture(thing);
        child.drags(child.waitsFor(piece), target);
    }
}

}  // namespace

TEST(FamilyTree, EverybodyGetsSomethingAndAPlaceOnTheTree) {
    play::play([](Player& child) {
        child.opensGame("FamilyTreeActivityLayer");
        child.waitsForPicture("eyes_closed");
        EXPECT_TRUE(child.isPlaying("background_music"));
        child.waitsForWords("Milo");
        EXPECT_FALSE(child.isPlaying("background_music")) << "beneath the first words";
        hangsPicture(child, "my picture");
        child.waitsForWords("Drag the teddy to her");
        child.waits(4.7f);
        child.drags(child.sees("moved_node"), child.seesPicture("/sister.png"));
        hangsPicture(child, "Mia");
        decorates(child, "gift", {"wrap_1_frame", "wrap_2_frame", "wrap_3_frame", "ribbon_frame"});
        hangsPicture(child, "Dad");

        child.waitsForWords("Tap every bulb", 60);
        child.waitsForSilence();
        // Eight bulbs, 15 to 85. Tapping 15 has to bring out 10, tapping 25 brings out 20, and so
        // on.
        for (int bulb = 15; bulb <= 85; bulb += 10) {
            // Seven bulbs have had 14 taps by now. If each tap counted, eight would have been
            // reached and the scene would have moved on during this wait.
            if (bulb == 85) child.waits(3);  // second taps don't count
            if (bulb == 55) child.takesPicture("bulbs");
            child.taps(std::to_string(bulb));
            child.taps(std::to_string(bulb));
            EXPECT_TRUE(child.sees(std::to_string(bulb - 5)));
        }
        hangsPicture(child, "Mum");
        decorates(child, "cake", {"cream_1", "strawberry_1", "candle_1"});
        hangsPicture(child, "Grandma");
        decorates(child, "fir",
                  {"top_star", "bulb", "red_marbel", "red_ribbon", "white_star", "yellow_marbel", "yellow_star"});
        hangsPicture(child, "Grandpa");

        child.waitsFor("replayButton");
        EXPECT_TRUE(child.said("Goodbye"));
        // The child's own picture, Mia, Dad, Mum, Grandma and Grandpa make six.
        EXPECT_EQ(child.seesPictures("photo_").size(), 6u);
        EXPECT_EQ(child.cutOff(), play::Texts{});
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.leaves();
    });
}

TEST(FamilyTree, AChainThatEndsEarlyOffersToPlayAgain) {
    play::Tablet tablet;
    tablet.replaces("activities/family_tree_activity/scene_1.json", "{}");
    tablet.play([](Player& child) {
        child.opensGame("FamilyTreeActivityLayer");
        child.waitsFor("replayButton");
    });
}
