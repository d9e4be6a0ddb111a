/*
 * Plays the story of the three pigs from its opening to the replay. The three huts go through the
 * same loop of listening, building piece by piece and waiting for the wolf; just the last is
 * expected to stand. listensUntil does the waiting between events and at the same time watches
 * that the narrator never talks over himself.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

// The story is told one clip at a time.
void listensUntil(Player& child, std::string_view selector) {
    // Picks out the narrator's clips: hut_activity/start/1.mp3 counts, but music and the
    // object.mp3 sounds may be heard beneath him.
    auto isTold = [](const std::string& path) {
        return path.find("hut_activity") != path.npos && path.find("music/") == path.npos &&
               !path.ends_with("object.mp3");
    };
    // The condition is asked again and again during the wait, so an overlap on the way is caught
    // and not just one at the end.
    child.waitsUntil(
        [&] {
            if (std::ranges::count_if(child.playing(), isTold) > 1) child.fails("two speak at once: " + child.words());
            return child.sees(selector) != nullptr;
        },
        selector, 40);
}

}  // namespace

TEST(HutActivityLayer, TwoHutsAreBlownAwayAndTheThirdStands) {
    play::play([](Player& child) {
        child.opensGame("HutActivityLayer");
        child.waits(14);
        child.takesPicture("three pigs");
        child.waitsForWords("off they went");
        EXPECT_EQ(std::ranges::count_if(child.sounds(), [](auto& sound) { return sound.ends_with("start/1.mp3"); }), 1);

        for (auto [stuff, parts] : {std::pair{"straw", 7}, {"sticks", 5}, {"bricks", 5}}) {
            listensUntil(child, "1");
            EXPECT_TRUE(child.said(stuff));
            // A tap in the middle of the story, before the pieces are called for, must build
            // nothing.
            child.taps(Point{250, 280});
            EXPECT_FALSE(child.sees("hut"));
            child.waitsForWords("Tap the piece", 11);
            for (int part = 1; part <= parts; ++part) {
                if (part == 4) child.takesPicture(stuff);
                child.taps(std::to_string(part));
                EXPECT_TRUE(child.heard("tap_sound"));
                // Pieces are tapped by number and each adds one hut node, so after the third tap
                // there are three.
                EXPECT_EQ(child.seesAll("hut").size(), part);
            }
            EXPECT_FALSE(child.sees("itemHighlight"));
            listensUntil(child, "blow_1");
            child.waits(1.5f);
            child.takesPicture("the wolf blows");
            child.waits(2);
            // Seven pieces of straw and five sticks must come down to 0, while all 5 of brick
            // stay. stuff is a plain char pointer, so string_view is needed to compare the text
            // and not the address.
            EXPECT_EQ(child.seesAll("hut").size(), std::string_view(stuff) == "bricks" ? parts : 0);
            child.takesPicture("afterwards");
            EXPECT_FALSE(child.said("Tap the piece"));
        }
        listensUntil(child, "wolf_defeated");
        child.takesPicture("the wolf gives up");
        listensUntil(child, "replayButton");
        child.takesPicture("the end");
        child.taps("replayButton");
        child.waitsForWords("Once upon a time");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
        // Counts can't be negative, so a sum of 0 means that neither was sent.
        EXPECT_EQ(child.reported("GameComplete") + child.reported("GameReplay"), 0);
        child.leaves();
    });
}
