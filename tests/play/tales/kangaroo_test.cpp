/*
 * Feeds the baby kangaroo until it has had two servings of three pieces, whatever the mix of
 * foods, and its mother comes for it. Food buttons lay out pieces, and dragging one to the baby
 * makes it eat. The helpers find pieces by their picture folder, so an empty result also tells a
 * test that the food has been put away. The other tests cover a missed drag, a second tap on a
 * button and a serving that runs over into the next.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "KangarooActivityLayer";

play::Nodes pieces(Player& child, const std::string& food) {
    return child.seesPictures("kangaroo_activity/" + food + "/");
}

// Looks the pieces up anew for every bite, because the eaten one is gone. Waiting for the eating
// picture makes sure a bite has registered before the next drag.
void feeds(Player& child, const std::string& food, int count) {
    for (int fed = 0; fed < count; ++fed) {
        if (pieces(child, food).empty()) child.fails("there is no " + food);
        child.drags(pieces(child, food).back(), child.sees("baby"));
        child.waitsForPicture("eating/" + food);
    }
}

}  // namespace

TEST(KangarooActivityLayer, AfterTwoServingsTheMotherFetchesHerBaby) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("Mummy Kangaroo");
        child.takesPicture("the mother");
        child.waitsForWords("I am Joey", 30);
        child.waits(0.5f);
        child.takesPicture("the baby");
        child.waitsForWords("Tap a food");
        child.taps("fernbutton");
        child.takesPicture("ferns");
        feeds(child, "fern", 2);
        child.taps("flowerbutton");  // what was eaten still counts
        EXPECT_TRUE(pieces(child, "fern").empty());
        // Two ferns and one flower make the first three pieces, so this bite ends the serving
        // although the food was changed in between.
        feeds(child, "flower", 1);
        child.waits(0.4f);
        child.takesPicture("it eats");
        child.waitsForWords("still hungry");
        EXPECT_TRUE(pieces(child, "flower").empty());
        child.waits(4);
        EXPECT_TRUE(child.shows(child.sees("baby"), "baby_hop/1.png"));

        child.taps("leafbutton");
        child.takesPicture("leaves");
        // These three make six in all. A button tapped afterwards must lay out nothing.
        feeds(child, "leaf", 3);
        child.taps("fernbutton");  // it has had enough
        EXPECT_TRUE(pieces(child, "fern").empty());
        child.waitsForWords("Thank you");
        child.waitsForWords("go home");
        EXPECT_TRUE(child.sees("mother"));
        child.takesPicture("goodbye");
        child.waitsFor("replayButton");
        child.takesPicture("the end");
        EXPECT_EQ(child.reported("ActivityComplete"), 2);  // entering any activity records one too
        child.taps("replayButton");
        child.waitsForWords("Mummy Kangaroo");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
    });
}

TEST(KangarooActivityLayer, FoodThatMissesSlidesBackAndTheBabyAnswersATap) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("Tap a food", 40);
        child.taps("leafbutton");
        ASSERT_EQ(pieces(child, "leaf").size(), 4);
        Node* leaf = pieces(child, "leaf").back();
        const Point home = leaf->position();
        child.drags(leaf, Point{60, 200});
        // The leaf slides home rather than jumping, so its place is compared after a pause and
        // with a tolerance of 1.
        child.waits(1.1f);
        EXPECT_LT(leaf->position().distanceTo(home), 1);

        // A second tap on the same button puts the food away. The speech must be empty then, so
        // that the greeting heard next can be put down to the tap on the baby.
        child.taps("leafbutton");
        EXPECT_TRUE(pieces(child, "leaf").empty());
        EXPECT_EQ(child.words(), "");
        child.taps("baby");
        EXPECT_TRUE(child.said("Hello"));
        child.leaves();
    });
}

TEST(KangarooActivityLayer, ABabyThatHasHadEnoughDoesNotAskForMore) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("Tap a food", 40);
        child.taps("leafbutton");
        feeds(child, "leaf", 4);  // the fourth belongs to the second serving
        child.taps("fernbutton");
        // Four leaves and two ferns are six pieces, again two full servings, but this time the
        // first one ends in the middle of a run of leaves.
        feeds(child, "fern", 2);
        child.waitsForWords("Thank you");
        EXPECT_FALSE(child.said("still hungry"));
    });
}
