/*
 * Plays both parts of the litter game. First six pieces go into one bin; then come six turns with
 * three pieces each, of which one fits the bin shown. Completion must be reported only once the
 * game is left.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

TEST(BeachCleanUp, LitterIsCollectedAndThenSorted) {
    play::play([](Player& child) {
        child.opensGame("GarbageActivityLayer");
        child.waits(1.5f);
        child.takesPicture("the car");
        child.waitsForWords("into the bin");
        ASSERT_EQ(child.seesAll("waste").size(), 6);
        child.takesPicture("litter");
        Node* first = child.sees("waste");
        const Point home = first->position();
        child.putsDown(home);
        child.movesTo(child.middleOf(child.sees("bin")));
        // A cancelled touch is no drop, even over the bin: the piece has to return to where it
        // lay.
        child.losesTouch();
        EXPECT_EQ(first->position(), home);
        for (Node* waste : child.seesAll("waste")) child.drags(waste, child.sees("bin"));
        EXPECT_TRUE(child.heard("crunch"));

        for (int turn = 0; turn < 6; ++turn) {
            child.waitsForWords("this bin");
            Node* bin = child.sees("bin");
            Node* right = nullptr;
            for (Node* waste : child.seesAll("waste")) {
                bool belongs = false;
                for (const char* kind : {"/organic/", "/paper/", "/plastic_and_metal/"})
                    belongs |= child.shows(bin, kind) && child.shows(waste, kind);
                if (belongs)
                    right = waste;
                else
                    child.drags(waste, bin);
            }
            // The wrong pieces must still be there after being refused. The right one is kept for
            // last.
            ASSERT_EQ(child.seesAll("waste").size(), 3);
            if (turn < 3) child.takesPicture("sorting");
            child.drags(right, bin);
            EXPECT_TRUE(child.said("right"));
        }
        EXPECT_EQ(child.reported("GameComplete"), 0);
        child.leaves();
        EXPECT_EQ(child.reported("GameComplete"), 1);
    });
}

}  // namespace
