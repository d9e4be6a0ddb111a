/*
 * Makes up the clown layer by layer, then lets him perform and say goodbye. One makeup item serves
 * for the whole face: each drag from the kit adds the next layer, so the order of the list
 * matters. The show's music must play during the tricks and stop by the farewell.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

TEST(JokerActivityLayer, HeIsMadeUpAndShowsHisTricksInTurn) {
    play::play([](Player& child) {
        child.opensGame("JokerActivityLayer");
        child.waitsForWords("Jojo the clown");
        Node* item = child.waitsFor("makeupItem1");
        // Both points are saved before the first drag, since the item must return to the kit after
        // a miss and the kit's place is touched again once it is empty.
        const Point kit = child.middleOf(item), face = child.middleOf(child.sees("Scene2character"));
        child.drags(item, kit + Point{0, 100});
        EXPECT_EQ(child.middleOf(item), kit);
        EXPECT_FALSE(child.sees("whiteface"));

        for (std::string layer : {"whiteface", "lipstick", "eyeliner", "hat1", "nose", "blush"}) {
            child.waits(1);  // he is still being told about it
            child.takesPicture("before the " + layer);
            EXPECT_FALSE(child.sees(layer));
            child.drags(item, face);
            EXPECT_TRUE(child.sees(layer)) << layer;
        }
        EXPECT_TRUE(child.sees("hat2"));
        child.strokes({kit, face}, 0.5f);  // the empty kit has nothing more to give
        child.waitsForWords("show time");
        child.takesPicture("ready");

        child.waitsFor("joker");
        EXPECT_TRUE(child.isPlaying("show_background_music"));
        // Four taps go through the tricks and the fifth must bring the fountain back. The splash
        // sprite may be there during the splash and no other trick.
        for (std::string trick : {"fountain", "splash", "unicycle", "welcome", "fountain"}) {
            child.taps("joker");
            child.waits(1.5f);
            EXPECT_TRUE(child.shows(child.sees("joker"), trick)) << trick;
            EXPECT_EQ(child.sees("splashSprite") != nullptr, trick == "splash");
            child.takesPicture(trick);
        }

        child.taps("next");
        child.waitsForWords("Bye bye");
        EXPECT_FALSE(child.isPlaying("show_background_music"));
        child.waitsFor("replayButton");
        EXPECT_FALSE(child.sees("scene5Joker"));
        child.taps("replayButton");
        child.waitsForWords("Jojo the clown");
        child.leaves();
    });
}
