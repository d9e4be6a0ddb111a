/*
 * Takes the boy through the scales, the ruler and the stethoscope, each begun by a tap on a node
 * named icon. The first test keeps the pace of the narration and expects no line to be cut off.
 * The second acts as soon as it can and expects the result to be spoken all the same.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

TEST(DoctorActivityLayerV2, TheBoyIsWeighedMeasuredAndListenedTo) {
    play::play([](Player& child) {
        child.opensGame("DoctorActivityLayerV2");
        child.waitsForWords("check-up");
        child.takesPicture("the nurse");

        child.waitsFor("icon");
        child.takesPicture("the scales");
        child.taps("icon");
        child.waitsForPicture("weight_animation/frame_10");
        child.takesPicture("weighed");
        child.waitsForWords("just right");
        EXPECT_FALSE(child.sees("scale"));
        child.takesPicture("the result");

        child.taps(child.waitsFor("icon"));
        EXPECT_TRUE(child.said("red arrow"));
        Node* arrow = child.sees("arrow");
        const Point start = child.middleOf(arrow);
        child.takesPicture("the ruler");
        // The arrow moves up and down only: a drag by (60, 70) must leave x as it was and raise y
        // by 70. The five seconds after it show that the arrow stays where it was let go.
        child.drags(arrow, start + Point{60, 70});
        child.waits(5);
        EXPECT_NEAR(child.middleOf(arrow).x, start.x, 0.1f);
        EXPECT_NEAR(child.middleOf(arrow).y, start.y + 70, 1);
        child.drags(arrow, Point{start.x, 300});
        // The finger goes on to 300, but the arrow has to stop at the end of its way, below 170.
        EXPECT_LT(child.middleOf(arrow).y, 170);
        child.takesPicture("measured");
        child.waitsForWords("so tall");

        child.taps(child.waitsFor("icon"));
        child.waitsForSound("heartbeat");
        EXPECT_TRUE(child.seesPicture("doctor_2.png"));
        child.waits(1);
        child.takesPicture("his heart");
        child.waitsFor("replayButton");
        child.waits(1);
        EXPECT_TRUE(child.seesPicture("doctor_1.png"));
        EXPECT_EQ(child.reported("GameComplete"), 1);
        EXPECT_EQ(child.cutOff(), play::Texts{});
        child.leaves();
    });
}

TEST(DoctorActivityLayerV2, AQuickChildHearsTheResultInPlaceOfTheTask) {
    play::play([](Player& child) {
        child.opensGame("DoctorActivityLayerV2");
        child.taps(child.waitsFor("icon"));
        // Both stages call their button icon, so without this wait the next line could find the
        // one already tapped.
        child.waitsUntilGone("scale");
        child.taps(child.waitsFor("icon"));
        Node* arrow = child.sees("arrow");
        child.drags(arrow, child.middleOf(arrow) + Point{0, 200});
        child.waitsForWords("so tall");
        child.waitsForSilence();
    });
}
