/*
 * Drags sea animals onto their shadows through three scenes and checks that each comes alive where
 * its shadow lay. A wrong shadow sends the animal back to its slot, and one that has been placed
 * can't be pulled away again. At the end the game is left running for two minutes to see that the
 * number of nodes doesn't keep growing.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

TEST(OceanAnimalsActivityLayer, EachAnimalComesAliveOnItsOwnShadow) {
    play::play([](Player& child) {
        child.opensGame("OceanAnimalsActivityLayer");
        EXPECT_TRUE(child.said("shadow"));
        const Point slot = child.middleOf(child.sees("red_octopus"));
        child.drags(child.sees("red_octopus"), child.seesPicture("oyster_shadow"));
        EXPECT_LT(child.middleOf(child.sees("red_octopus")).distanceTo(slot), 1);

        const std::vector<play::Texts> scenes = {{"red_octopus", "oyster"},
                                                 {"purple_oscar_fish", "ocra_fish", "red_oscar_fish"},
                                                 {"oyster", "yellow_octopus"}};
        for (const play::Texts& animals : scenes) {
            // The first animal tells the scenes apart: the oyster is in the first and the third,
            // but the second lies between them and has none.
            child.waitsForPicture(animals.front() + "_shadow");
            EXPECT_EQ(child.findsUnderButtons(), play::Texts{});
            child.takesPicture("shadows");
            for (const std::string& name : animals) {
                Node* shadow = child.seesPicture(name + "_shadow");
                const Rect box = shadow->worldBox();  // it needn't lie exactly
                // The drop is off centre by 0.3 of the width and 0.4 of the height, both under a
                // half, so it still falls inside the box. For a box of 100 by 50 that is (30, 20).
                child.drags(child.sees(name), box.center() + Point{0.3f * box.width, 0.4f * box.height});
                EXPECT_TRUE(child.heardId("effect_drop")) << name;
                // The shadow is hidden but its node has to live on, as its box is measured again
                // below.
                EXPECT_FALSE(child.canSee(shadow));
                // Once placed, the animal must not follow this drag; its body is then expected on
                // the shadow, not at the slot.
                child.drags(child.sees(name), slot);
                Node* body = child.waitsForPicture(name + "/animation/frame_2");
                EXPECT_LT(child.middleOf(body).distanceTo(shadow->worldBox().center()), 1);
                EXPECT_NEAR(body->worldBox().width, shadow->worldBox().width, 1);
                EXPECT_EQ(child.shows(body, "/eye_"), name != "oyster");
            }
            child.waits(1.5f);
            EXPECT_TRUE(child.sees("bubble"));
            child.takesPicture("alive");
        }
        child.waitsFor("replayButton");

        // The fish goes on blowing bubbles, and those that have risen are gone.
        const std::size_t nodes = child.nodeCount();
        child.waits(120);
        EXPECT_TRUE(child.sees("bubble"));
        // Bubbles come and go, so the two counts needn't be equal; seven nodes are the room left
        // for those on their way.
        EXPECT_LE(child.nodeCount(), nodes + 7);
        child.leaves();
    });
}
