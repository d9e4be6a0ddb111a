/*
 * Plays the puzzle page as a child would and checks that ten puzzles in a row show ten different
 * animals. A piece's target is found through its picture, so no coordinates are written down.
 * After the tenth puzzle another one has to come.
 */
#include "tests/play/Player.h"

#include <set>

using namespace engine;
using play::Player;

namespace {

// The pale picture of the piece on the board.
Point placeOf(Player& child, Node* piece) {
    // The piece itself shows the same picture, so front() relies on the board's copy being listed
    // first.
    return child.middleOf(child.seesPictures(child.pictureOf(piece)).front());
}

}  // namespace

TEST(AnimalPuzzle, TenDifferentAnimalsComeAndThenItGoesOn) {
    play::play([](Player& child) {
        child.opensGame("PuzzleActivityLayer");
        child.waitsForWords("Drag each piece");
        child.waitsForSilence();
        Node* first = child.sees("part_1");
        const Point home = child.middleOf(first);
        child.drags(first, placeOf(child, child.sees("part_4")));
        EXPECT_EQ(child.middleOf(first), home);

        std::set<std::string> animals;
        for (int turn = 0; turn < 10; ++turn) {
            // sees gives null past the last piece, so the puzzles may differ in their number of
            // pieces.
            for (int part = 1; Node* piece = child.sees("part_" + std::to_string(part)); ++part) {
                child.drags(piece, placeOf(child, piece), 0.1f);
                EXPECT_TRUE(child.heard("puzzle_part_placed"));
                if (part == 2) child.takesPicture("two pieces are in");
            }
            EXPECT_TRUE(child.heard("puzzle_complete"));
            animals.insert(child.pictureOf(child.waitsForPicture("complete_image")));
            child.waitsFor("part_1");
        }
        EXPECT_EQ(animals.size(), 10u);
        EXPECT_EQ(child.reported("GameComplete"), 10);
        EXPECT_TRUE(child.isPlaying("background_music"));
        child.leaves();
    });
}
