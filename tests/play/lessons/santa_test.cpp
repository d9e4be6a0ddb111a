/*
 * Plays the Santa story from its first dialogue to the replay button. The child first finds four
 * small pieces, then drags their large counterparts onto grayed outlines, and last taps to bring
 * the ending. The dialogues are awaited in a fixed order, each until silence, so that none is cut
 * off.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

TEST(SantaChristmas, TheBuggyIsFoundAndBuiltAndThePresentsArrive) {
    play::play([](Player& child) {
        auto listens = [&](const std::string& dialogue) {
            child.waitsForSound("dialogues/" + dialogue);
            child.waitsForSilence();
            child.takesPicture("dialogue " + dialogue);
        };
        child.opensGame("SantaChristmasActivityLayer");
        for (const char* dialogue : {"0", "1", "2", "3"}) listens(dialogue);

        // Six taps on three of the four pieces: if a repeated tap counted, the thanks would come
        // before buggy_base_small is found.
        for (const char* piece : {"reindeer_small_1", "reindeer_small_2", "buggy_wings_small"}) {
            child.taps(piece);
            child.taps(piece);  // counts once
        }
        child.waits(3);
        EXPECT_FALSE(child.said("Thank you"));
        EXPECT_EQ(child.middleOf(child.sees("reindeer_small_2")),
                  child.middleOf(child.sees("reindeer_small_2_grayed")));
        child.taps("buggy_base_small");
        EXPECT_TRUE(child.said("Thank you"));

        listens("4");
        // The wrong outline must not take the piece, so it is still there for the loop below.
        child.drags(child.sees("reindeer_1"), child.sees("reindeer_2_grayed"));
        EXPECT_TRUE(child.sees("reindeer_1"));
        for (const std::string piece : {"reindeer_1", "reindeer_2", "buggy_wings", "buggy_base"}) {
            Node* outline = child.sees(piece + "_grayed");
            child.drags(child.sees(piece), outline);
            EXPECT_FALSE(child.sees(piece));
            EXPECT_FALSE(child.shows(outline, "grayed"));
        }
        for (const char* dialogue : {"8", "5", "6", "7"}) listens(dialogue);

        // However long the child waits, the ending does not come by itself; it takes the tap
        // below.
        child.waits(20);
        EXPECT_FALSE(child.sees("replayButton"));
        child.taps(Point{200, 200});
        listens("8");
        child.waitsFor("replayButton");
        EXPECT_EQ(child.cutOff(), play::Texts{});
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.leaves();
    });
}
