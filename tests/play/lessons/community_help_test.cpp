/*
 * Plays the four tasks behind the menu of the community game: growing trees, building houses,
 * handing out fruit and clearing up garbage. The first three each run five rounds and then rest on
 * a celebration until the child goes back. The garbage task alone ends with a replay button and
 * the report that the game is complete. Wrong answers are given before right ones throughout, so a
 * round has to survive them. The last test leaves during a celebration.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "CommunityHelpActivityLayer";

void startsTask(Player& child, int task) {
    child.opensGame(Game);
    child.taps("submenu_tile_" + std::to_string(task));
}

// Waiting for silence keeps the next touch from cutting the narration off, which the cutOff check
// at the end of a task would notice.
void listensTo(Player& child, const std::string& words) {
    child.waitsForWords(words);
    child.waitsForSilence();
    child.takesPicture(words);
}

// Eight seconds are time enough for an unwanted change of scene to show. One cut-off sound is
// allowed, as startsTask taps a tile without waiting for the menu to finish speaking.
void staysUntilItGoesBack(Player& child, std::string_view picture) {
    child.waits(8);
    EXPECT_TRUE(child.seesPicture(picture));
    EXPECT_FALSE(child.sees("replayButton"));
    EXPECT_LE(child.cutOff().size(), 1u) << "only the menu may be interrupted";
    child.taps("topBackButton");
    EXPECT_TRUE(child.sees("submenu_tile_1"));
}

}  // namespace

TEST(CommunityHelp, FiveTreesGetWhatTheyNeed) {
    play::play([](Player& child) {
        startsTask(child, 1);
        for (std::string need : {"seed", "soil", "water", "sun", "rain"}) {
            listensTo(child, "to grow a tree");
            child.taps("wrong");
            EXPECT_TRUE(child.heard("tree_wrong"));
            child.waitsForSilence();
            child.tapsPicture("option_" + need);
            // Once the right thing is chosen, the round is decided and a wrong tap must stay
            // without a sound.
            child.taps("wrong");
            EXPECT_FALSE(child.heard("tree_wrong"));
            child.waitsForPicture("anim_13");
            if (need == "seed") child.takesPicture("grown");
            child.waitsForPicture("tree_celebration_screen");
        }
        staysUntilItGoesBack(child, "tree_celebration_screen");
    });
}

TEST(CommunityHelp, FiveHousesAreBuiltBlockByBlock) {
    const play::Texts houses[] = {{"wall", "roof", "door"},
                                  {"wall", "roof", "door", "window"},
                                  {"chimney", "window", "door", "roof", "wall"},
                                  {"wall", "roof", "door", "window", "tower"},
                                  {"wall", "roof", "door", "window", "chimney", "garage"}};
    play::play([&](Player& child) {
        startsTask(child, 2);
        // The number goes up before it is used, so the folders run from "house_1/" to "house_5/".
        for (int number = 0; const play::Texts& blocks : houses) {
            const std::string folder = "house_" + std::to_string(++number) + "/";
            listensTo(child, "Drag each piece");
            Node* first = child.sees("61");
            const Point home = first->position();
            child.drags(first, Point{200, 300});
            EXPECT_TRUE(child.heard("house_wrong"));
            EXPECT_EQ(first->position(), home);
            for (const std::string& block : blocks) {
                child.waitsForSilence();
                // The folder's slash keeps the two searches apart: "house_1/wall" does not match
                // "house_1/shadow_wall".
                child.drags(child.seesPicture(folder + block), child.seesPicture(folder + "shadow_" + block));
                EXPECT_TRUE(child.heard("house_correct")) << folder << block;
            }
            child.takesPicture("built");
            child.waitsForPicture(folder + "celebration_screen");
            child.waitsForPicture("house_celebration_screen");
        }
        staysUntilItGoesBack(child, "house_celebration_screen");
    });
}

TEST(CommunityHelp, FiveFriendsGetTheirFruit) {
    play::play([](Player& child) {
        startsTask(child, 3);
        for (std::string fruit : {"apple", "banana", "cherry", "grapes", "orange"}) {
            // Five letters are enough to know the fruit, and "grape" matches whether the narration
            // says one or many.
            listensTo(child, "Tap the " + fruit.substr(0, 5));
            child.taps("wrong");
            EXPECT_TRUE(child.heard("food_wrong"));
            child.waitsForSilence();
            child.tapsPicture("option_" + fruit);
            // The celebration is named by the first letter, as in "celebration_b.png" for the
            // banana, and the five letters differ.
            child.waitsForPicture("celebration_" + fruit.substr(0, 1) + ".png");
            child.waitsForPicture("food_celebration_screen");
        }
        staysUntilItGoesBack(child, "food_celebration_screen");
    });
}

TEST(CommunityHelp, GarbageIsCountedOnceAndSortedAndThatEndsTheGame) {
    play::playOnBothFrames([](Player& child) {
        startsTask(child, 4);
        // The count goes up in the inner loop, once for each piece, and runs on over the rounds
        // until it reaches 15.
        for (int count = 0; count < 15;) {
            listensTo(child, "Tap the rubbish");
            for (Node* piece : child.seesAll("100")) {
                child.taps(piece);
                // The second tap on the same piece must not count, or the number shown would run
                // ahead of count.
                child.taps(piece);
                std::string shown;
                // The character five from the end stands just before ".png", so each picture gives
                // one digit. At 12 the two pictures join to "12", provided that seesAll lists them
                // from left to right.
                for (Node* digit : child.seesAll("currentNumber")) shown += *(child.pictureOf(digit).end() - 5);
                EXPECT_EQ(shown, std::to_string(++count));
                if (count % 5 == 3) child.takesPicture("counting");
                child.waits(1.8f);
            }
        }
        // One letter for each of the 15 pieces in the order they come, "w" for the wet bin and "d"
        // for the dry one. A change in that order has to be made here too.
        for (char kind : std::string("wdwdwdddwwddddd")) {
            listensTo(child, "blue bin");
            const char *right = "wet_waste_bin", *wrong = "dry_waste_bin";
            if (kind == 'd') std::swap(right, wrong);
            child.taps(wrong);
            EXPECT_TRUE(child.heard("garbage_wrong"));
            child.taps(right);
            EXPECT_TRUE(child.heard("garbage_correct"));
            // The piece is already sorted, so the same bin must not praise it twice.
            child.taps(right);
            EXPECT_FALSE(child.heard("garbage_correct"));
        }
        child.waitsFor("replayButton");
        EXPECT_TRUE(child.seesPicture("garbage_celebration_screen"));
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.takesPicture("the end");
        child.taps("topBackButton");
        EXPECT_FALSE(child.sees("replayButton"));
        child.leaves();
    });
}

TEST(CommunityHelp, TheBackButtonDropsACelebration) {
    play::play([](Player& child) {
        startsTask(child, 1);
        child.taps("correct");
        child.waits(4);
        EXPECT_FALSE(child.said("to grow a tree"));
        child.taps("topBackButton");
        // The wait outlasts the celebration that was left behind. If one of its delayed steps
        // still ran, it would take the child out of the menu.
        child.waits(15);
        EXPECT_TRUE(child.sees("submenu_tile_1"));
    });
}
