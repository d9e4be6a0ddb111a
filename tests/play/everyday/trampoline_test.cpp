/*
 * Plays the game of joining two halves from a child's side, through what can be seen, heard and
 * dragged. One test goes through six turns, swapping the dragged half and its partner from turn to
 * turn and trying a drop in the wrong place before the real one. The other lays a finger on both
 * halves at once and expects a single whole shape.
 */
#include "tests/play/Player.h"

#include <filesystem>
#include <set>

using namespace engine;
using play::Player;

TEST(TrampolineActivityLayer, SixShapesAreJoinedFromEitherSide) {
    play::play([](Player& child) {
        child.opensGame("TrampolineActivityLayer");
        EXPECT_TRUE(child.said("Put the two halves together"));
        std::set<std::string> shapes;
        for (int turn = 0; turn < 6; turn++) {
            Node* dragged = child.waitsForPicture(turn % 2 ? "_half_2" : "_half_1", 30);
            Node* partner = child.seesPicture(turn % 2 ? "_half_1" : "_half_2");
            EXPECT_GT(child.middleOf(child.sees("boySp")).x, 45);
            if (turn < 2) child.takesPicture("halves");
            // Both points are read before the drag, since the halves are gone once they have
            // joined. The whole shape must then lie exactly where the partner's parent lay.
            const Point home = child.middleOf(dragged), joint = partner->parent()->position();
            child.drags(dragged, Point{20, 300});
            child.waits(0.2f);
            EXPECT_LT(child.middleOf(dragged).distanceTo(home), 1);

            child.drags(dragged, partner);
            ASSERT_TRUE(child.sees("wholeShape"));
            EXPECT_FALSE(child.seesPicture("_half_"));
            EXPECT_EQ(child.sees("wholeShape")->position(), joint);
            const std::string shape = std::filesystem::path(child.pictureOf(child.sees("wholeShape"))).stem();
            EXPECT_TRUE(child.heardId("shape_" + shape));
            shapes.insert(shape);
            child.waitsForPicture(shape + "_on_trampoline");
            child.waits(5);
            EXPECT_TRUE(child.heard("jump_sound"));
            child.takesPicture(shape);
        }
        // A set drops duplicates, so six entries after six turns mean that no shape came twice.
        EXPECT_EQ(shapes.size(), 6);
        child.waitsFor("replayButton", 30);
        EXPECT_TRUE(child.heardId("applause_youchamp_1"));
        EXPECT_TRUE(child.shows(child.sees("boySp"), "boy.png"));
        child.leaves();
    });
}

TEST(TrampolineActivityLayer, TwoFingersJoinAShapeOnce) {
    play::play([](Player& child) {
        child.opensGame("TrampolineActivityLayer");
        const Point left = child.middleOf(child.seesPicture("_half_1"));
        const Point right = child.middleOf(child.seesPicture("_half_2"));
        child.putsDown(left, 0);
        child.putsDown(right, 1);
        // The second finger still holds the other half while the first one arrives, so either lift
        // could cause a join.
        child.movesTo(right, 0.3f, 0);
        child.lifts(0);
        child.lifts(1);
        EXPECT_EQ(child.seesAll("wholeShape").size(), 1);
    });
}
