/*
 * Solves three puzzles in a row by dragging four shapes onto their shadows, then leaves without
 * any completion being reported. Each round ends by waiting for the next puzzle's prompt, so the
 * following round finds its shapes in place.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

TEST(SpringRide, FourShapesMendTheAnimalAndTheNextOneComes) {
    play::play([](Player& child) {
        child.opensGame("SpringRideActivityLayer");
        child.waitsForWords("shadow");
        for (int puzzle = 0; puzzle < 3; ++puzzle) {
            Node* first = child.sees("1");
            const Point home = first->position();
            child.drags(first, child.sees("shadow_2"));
            // Dropped on the wrong shadow, the shape must be back where it started, or the drags
            // below would begin elsewhere.
            EXPECT_EQ(first->position(), home);
            child.takesPicture("a puzzle");
            for (const std::string shape : {"1", "2", "3", "4"}) {
                child.drags(child.sees(shape), child.sees("shadow_" + shape));
                EXPECT_FALSE(child.sees(shape) || child.sees("shadow_" + shape));
            }
            child.waitsForPicture("frame_9.png");
            child.takesPicture("it rocks");
            child.waitsForWords("Thank you");
            child.waitsForWords("Drag");
        }
        child.leaves();
        EXPECT_EQ(child.reported("GameStart"), 1);
        EXPECT_EQ(child.reported("GameComplete"), 0);
    });
}

}  // namespace
