/*
 * Solves the monster jigsaws and checks the progress stored under Key. choose taps a monster and
 * leaves half a second for its board to open; solve then needs that board with its pieces still to
 * be placed, so the two run in that order. The stored number follows the finished monsters from 1
 * to 4 and becomes 5 after the last, from where solving an old one brings no more praise.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char *Game = "HalloweenMonstersActivityLayer",
                     *Key = "HalloweenMonstersActivityLayer_currentMonsterKey";

void choose(Player& child, int monster) {
    child.taps(child.waitsForPicture("screen_2/monsters/monster_" + std::to_string(monster)));
    child.waits(0.5f);
}

// The pieces are numbered in reading order, two in a row.
void solve(Player& child, int monster) {
    // Monsters 1 and 2 have four pieces, 3 and 4 have six.
    const int rows = monster <= 2 ? 2 : 3;
    const Rect board = child.waitsFor("board")->worldBox();
    child.takesPicture("a jigsaw");
    for (int piece = 0; piece < 2 * rows; ++piece) {
        // The middle of the piece's cell, measured from the board's lower left corner; rows are
        // counted from the top but y grows upwards. With three rows, index 3 is p4 in the right
        // column of the middle row: x is 1.5 * width / 2, and y is (3 - 1 - 0.5) * height / 3,
        // half the height.
        const Point cell{(float(piece % 2) + 0.5f) * board.width / 2,
                         (float(rows - piece / 2) - 0.5f) * board.height / float(rows)};
        if (piece == 2 * rows - 1) child.takesPicture("nearly done");
        child.drags(child.sees("p" + std::to_string(piece + 1)), Point{board.x, board.y} + cell);
        EXPECT_TRUE(child.heard("right_place"));
    }
    EXPECT_TRUE(child.heard("monster_complete"));
    EXPECT_TRUE(child.seesPicture("monster_images/monster_" + std::to_string(monster)));
}

}  // namespace

TEST(HalloweenMonsters, EachFinishedMonsterOpensTheNextAndThePraiseComesOnce) {
    play::play([](Player& child) {
        child.opensGame(Game);
        EXPECT_EQ(child.stored(Key), "0");
        child.waits(4);
        child.takesPicture("the title");
        for (int monster = 1; monster <= 4; ++monster) {
            child.waitsForSound("tap_for_the_monster_" + std::to_string(monster));
            choose(child, monster);
            solve(child, monster);
            EXPECT_EQ(child.stored(Key), std::to_string(monster));
        }
        child.waitsForWords("Congratulations");
        choose(child, 2);
        solve(child, 2);
        child.waitsForPicture("number_icons");
        EXPECT_FALSE(child.said("Congratulations"));
        EXPECT_EQ(child.stored(Key), "5");
        child.leaves();
    });
}

TEST(HalloweenMonsters, ClosedMonstersWrongPlacesAndOldMonstersChangeNothing) {
    play::Tablet tablet;
    // With 1 stored the second monster is the next to solve, so the third must still be closed.
    tablet.stores(Key, "1");
    tablet.play([](Player& child) {
        child.opensGame(Game);
        choose(child, 3);
        EXPECT_FALSE(child.sees("board"));
        choose(child, 1);
        Node* piece = child.sees("p1");
        const Point home = child.middleOf(piece);
        // This is to the right of the board's middle and below it, while p1 belongs at the top
        // left.
        child.drags(piece, child.middleOf(child.sees("board")) + Point{60, -70});
        EXPECT_TRUE(child.heard("wrong_place"));
        EXPECT_EQ(child.middleOf(piece), home);
        solve(child, 1);
        EXPECT_EQ(child.stored(Key), "1");
    });
}

TEST(HalloweenMonsters, AProgressOutOfRangeBeginsWithTheFirstMonster) {
    play::Tablet tablet;
    tablet.stores(Key, "-3");
    tablet.play([](Player& child) {
        child.opensGame(Game);
        choose(child, 1);
        solve(child, 1);
        EXPECT_EQ(child.stored(Key), "1");
    });
}
