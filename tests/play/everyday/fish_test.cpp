/*
 * Plays the aquarium game through its three scenes: filling the tank, decorating it and letting
 * the fish in. Nearly everything is done by dragging an icon onto the tank, and next_button_4
 * leads from scene to scene. meetsFiona brings each test to the first task. The two shorter tests
 * go on too early, to see that neither a pending call nor a carried icon outlives its scene.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

void meetsFiona(Player& child) {
    child.opensGame("FishActivityLayer");
    child.waitsForWords("I am Fiona");
    EXPECT_TRUE(child.sees("fiona_fish"));
    EXPECT_TRUE(child.isPlaying("background_music"));
    child.takesPicture("Fiona");
    child.waitsForWords("drag the tank");
    EXPECT_TRUE(child.cutOff().empty());
}

}  // namespace

TEST(FishActivityLayer, TheTankIsFilledDecoratedAndFourFishMoveIn) {
    play::play([](Player& child) {
        meetsFiona(child);
        // Both points share their x, but beside lies at y 300, outside the tank, so a drop there
        // must be refused.
        const Point tank = child.middleOf(child.sees("tank_place")), beside{tank.x, 300};
        child.drags(child.sees("tank_icon"), beside);
        // Sand needs a tank to lie in; dropped before there is one, it must not stay.
        child.drags(child.sees("sand_icon"), tank);
        EXPECT_FALSE(child.sees("tank") || child.sees("sand"));
        child.drags(child.sees("tank_icon"), tank);
        child.drags(child.sees("sand_icon"), tank);
        EXPECT_TRUE(child.sees("tank") && child.sees("sand"));
        for (int pouring = 1; pouring <= 5; ++pouring) {
            child.drags(child.sees("water_icon"), tank);
            // Five pourings show levels 1, 2, 3, 4 and 4: the fifth finds the tank full.
            EXPECT_TRUE(child.seesPicture("water_level_" + std::to_string(std::min(pouring, 4))));
            // The call to go on belongs to the fourth pouring alone, and the fifth must not repeat
            // it.
            EXPECT_EQ(child.said("green arrow"), pouring == 4);
            if (pouring != 2) continue;
            child.waitsForWords("more water");
            child.takesPicture("half full");
        }

        child.taps("next_button_4");
        child.drags(child.sees("water_background_3_icon"), tank);
        child.drags(child.sees("water_background_2_icon"), tank);
        // The second background replaces the first within the same node, which keeps its name
        // whatever it shows.
        EXPECT_TRUE(child.shows(child.sees("water_background_1"), "water_background_2"));
        for (int slide = 0; slide < 2; ++slide) {
            const Point list = child.middleOf(child.sees("scroll_view"));
            child.strokes({list - Point{0, 90}, list + Point{0, 100}});
        }
        // The list has to come to rest before an icon on it is grabbed.
        child.waits(1.5f);
        child.drags(child.sees("coral_1_icon"), tank);
        child.drags(child.sees("coral_1"), beside);
        // A coral pulled out of the tank goes back to where it was last laid, here the middle.
        EXPECT_LT(child.middleOf(child.sees("coral_1")).distanceTo(tank), 1);
        child.drags(child.sees("coral_1"), tank - Point{60, 40});
        child.drags(child.sees("coral_2_icon"), tank + Point{100, -30});
        child.takesPicture("decorated");

        child.taps("next_button_4");
        child.drags(child.sees("fish_1"), beside);
        EXPECT_FALSE(child.sees("swimmer"));
        for (auto fish : {"fish_3", "fish_1", "fish_4", "fish_2"}) child.drags(child.sees(fish), tank);
        EXPECT_EQ(child.seesAll("swimmer").size(), 4);
        EXPECT_TRUE(child.sees("coral_1"));
        child.waitsForWords("Thank you so much");
        child.takesPicture("thanks");
        child.waitsFor("replayButton", 5.5f);
        EXPECT_FALSE(child.said("green arrow"));
        child.leaves();
    });
}

TEST(FishActivityLayer, TheCallForMoreWaterEndsWithItsScene) {
    play::play([](Player& child) {
        meetsFiona(child);
        // One pouring leaves the tank unfilled, so the call for more water is still due when the
        // scene is left.
        for (auto icon : {"tank_icon", "water_icon"}) child.drags(child.sees(icon), child.sees("tank_place"));
        child.taps("next_button_4");
        child.waits(19);
        EXPECT_FALSE(child.said("more water"));
        child.waitsForWords("green arrow", 2);
    });
}

TEST(FishActivityLayer, AnIconThatIsCarriedWhenTheFishComeGoesWithItsList) {
    play::play([](Player& child) {
        meetsFiona(child);
        child.taps("next_button_4");
        // The 1 given to putsDown, movesTo and lifts marks this touch, so the tap on the button
        // can come in between while the icon is still held.
        child.putsDown(child.middleOf(child.sees("water_background_3_icon")), 1);
        child.movesTo(child.middleOf(child.sees("tank")), 0.6f, 1);
        // Without proof that the icon was being carried, its absence at the end would show
        // nothing.
        ASSERT_TRUE(child.seesPicture("water_background_3_icon"));
        child.taps("next_button_4");
        child.lifts(1);
        EXPECT_TRUE(child.sees("fishbowl"));
        EXPECT_FALSE(child.seesPicture("water_background_3_icon"));
    });
}
