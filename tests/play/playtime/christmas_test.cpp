/*
 * Plays the Christmas activity as a child would: four crafts are put together from shapes in a
 * tray, coloured and passed on with the next button, until all four stand together. The craft
 * table drives the long test, and its first row also serves the test of a badly dropped shape.
 * builds does the tray part for one craft; it begins by waiting for the tray and ends when the
 * tray has gone, so colouring can follow at once. The last test swaps the tree's layout for one
 * with unmatched entries and checks that the story goes on.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "ChristmasActivityLayer";
const Color4 FirstGreen{0x8d, 0xc6, 0x3f, 255}, Red{0xed, 0x1c, 0x24, 255};

struct Craft {
    std::string name;
    // Node names. The slot of a shape has the same name with _shadow added, and there must be at
    // least two shapes because builds aims at the second.
    play::Texts shapes;
    Point region;  // from its middle
};
const Craft Crafts[] = {{"tree", {"star", "top", "middle", "bottom", "trunk"}, {0, -50}},
                        {"snowman", {"hat", "head", "scarf", "body"}, {25, -45}},
                        {"glove_1", {"hand", "thumb", "cuff", "heart"}, {10, 50}},
                        {"glove_2", {"hand", "thumb", "cuff", "star"}, {10, 50}}};

void builds(Player& child, const Craft& craft) {
    child.waitsFor("shape_tray", 30);
    child.takesPicture("the shapes");
    EXPECT_FALSE(child.sees("text"));
    // Every shape is let go over the second one's slot: the tree's star is dropped on top_shadow
    // and must still end up in star_shadow.
    const Point anySlot = child.middleOf(child.sees(craft.shapes[1] + "_shadow"));
    for (const std::string& shape : craft.shapes) {
        const Point slot = child.middleOf(child.sees(shape + "_shadow"));
        child.drags(child.sees(shape), anySlot);
        EXPECT_EQ(child.middleOf(child.sees(shape)), slot) << shape;
        EXPECT_TRUE(child.heardId("effect_water_drop"));
    }
    child.waitsUntilGone("shape_tray");
    child.takesPicture("built");
}

}  // namespace

TEST(ChristmasStory, FourThingsAreBuiltAndColouredAndStandTogetherAtTheEnd) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForSound("story_1/4");
        child.takesPicture("the story");
        for (const Craft& craft : Crafts) {
            builds(child, craft);
            const Point region = child.middleOf(child.waitsFor(craft.name)) + craft.region;
            // Without a choice the tree comes out in FirstGreen. Red is picked once, for the
            // snowman, and the gloves after it come out red as well, so the chosen colour must
            // last from craft to craft.
            if (craft.name == "snowman") child.taps("ed1c24");
            child.waits(0.5f);
            child.waitsForSilence();
            child.taps(region);
            EXPECT_EQ(child.colorAt(region), craft.name == "tree" ? FirstGreen : Red) << craft.name;
            child.takesPicture("coloured");
            const Point next = child.middleOf(child.sees("next"));
            child.taps(next);
            child.taps(next);  // skips no story
            child.waitsUntilGone("shape_tray");
        }
        child.waitsForWords("Merry Christmas");
        for (const Craft& craft : Crafts) EXPECT_TRUE(child.sees(craft.name)) << craft.name;
        child.takesPicture("all four");
        child.waitsFor("replayButton");
        EXPECT_FALSE(child.sees("text"));
        EXPECT_EQ(child.cutOff(), play::Texts{});
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.leaves();
    });
}

TEST(ChristmasStory, AShapeDroppedBesideTheOutlineGoesBackToTheTray) {
    play::play([](Player& child) {
        child.opensGame(Game);
        Node* star = child.waitsFor("star", 30);
        const Point home = child.middleOf(star);
        child.drags(star, home + Point{0, -120});
        EXPECT_EQ(child.middleOf(star), home);
        // The whole tree is built afterwards, star included, to show that the failed drop left the
        // shape usable.
        builds(child, Crafts[0]);
    });
}

TEST(ChristmasStory, AShapeWithoutASlotAndASlotWithoutAShapeHoldNobodyUp) {
    play::Tablet tablet;
    // star is the one shape with a slot of its own; top has no slot and trunk_shadow has no shape.
    // A single drag must therefore finish the tree, even though it ends on the trunk's slot.
    tablet.replaces("activities/christmas_activity/tree.json", R"({"objects": [
        {"objectId": "star", "imgSrc": "activities/christmas_activity/christmas_tree/star.png", "x": 448, "y": 92},
        {"objectId": "top", "imgSrc": "activities/christmas_activity/christmas_tree/top.png", "x": 380, "y": 228},
        {"objectId": "star_shadow", "imgSrc": "activities/christmas_activity/christmas_tree/star.png", "x": 250, "y": 226},
        {"objectId": "trunk_shadow", "imgSrc": "activities/christmas_activity/christmas_tree/trunk.png", "x": 250, "y": 72},
        {"objectId": "object", "imgSrc": "activities/christmas_activity/christmas_tree/christmas_tree.png",
         "x": 250, "y": 150}]})");
    tablet.play([](Player& child) {
        child.opensGame(Game);
        Node* star = child.waitsFor("star", 30);
        child.drags(star, child.sees("trunk_shadow"));
        child.waitsForSound("story_2/1");
    });
}
