/*
 * Plays the game in which a child taps away all things of a named colour. The first test goes
 * through ten colours in order and checks that other things stay. The second gives the first task
 * a count that does not fit its things, and expects the game to go on by exactly one task.
 */
#include "tests/play/Player.h"

using play::Player;

namespace {

constexpr const char* Game = "SortByColourActivityLayer";

}  // namespace

TEST(SortByColour, TheThingsOfEachColourVanishAndTheOthersStay) {
    play::play([](Player& child) {
        const char* praises[] = {"Great job", "Marvellous", "Outstanding", "Well done", "Excellent"};
        child.opensGame(Game);
        for (int task = 0; const std::string colour :
                           {"red", "yellow", "green", "blue", "orange", "purple", "pink", "brown", "black", "white"}) {
            child.waitsForWords("the " + colour + " things");
            child.waitsForSilence();
            child.takesPicture(colour);
            // The id 2 marks the things of other colours. They are noted before any tap, to be
            // compared once the asked colour is gone.
            const play::Nodes others = child.seesAll("2");
            child.taps(others.at(0));
            EXPECT_TRUE(child.heard("select_sound"));
            while (engine::Node* thing = child.seesPicture("things/" + colour + "_")) child.taps(thing);
            // The loop above looks for a picture anew after each tap, and ends when none of the
            // colour is left.
            EXPECT_EQ(child.seesAll("2"), others);
            // Five praises serve ten colours in turn: red is task 0 and orange task 5, so both
            // hear the first one.
            child.waitsForWords(praises[task++ % 5]);
        }
        child.waitsFor("replayButton");
        EXPECT_EQ(child.cutOff(), play::Texts{});
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.leaves();
    });
}

TEST(SortByColour, ATaskWithAWrongCountEndsAndSkipsNothing) {
    // Two things are right. A count of 1 is reached before the second tap, which must not skip a
    // task; a count of 5 can't be reached, so the task must end when nothing is left to tap.
    for (const std::string count : {"1", "5"}) {
        play::Tablet tablet;
        tablet.replaces("activities/sort_by_colour_activity/task_1.json", R"({"totalCorrectOptions": )" + count + R"(,
            "nextJsonPath": "activities/sort_by_colour_activity/task_2.json", "myScene": [
            {"answer": 1, "x": 190, "y": 99, "imgSrc": "activities/sort_by_colour_activity/things/red_apple.png"},
            {"answer": 1, "x": 290, "y": 99, "imgSrc": "activities/sort_by_colour_activity/things/red_tomato.png"}]})");
        tablet.play([](Player& child) {
            child.opensGame(Game);
            child.waitsFor("1");
            child.tapsPicture("red_apple");
            child.tapsPicture("red_tomato");
            child.waitsForWords("yellow things");
            child.waits(10);
            EXPECT_FALSE(child.said("green things"));
        });
    }
}
