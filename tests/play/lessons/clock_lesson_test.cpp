/*
 * Plays the clock lesson from the greeting to the replay button: twelve numbers, twelve hours,
 * then ten questions. Each part waits for its narration and a little longer before the first tap.
 * Wrong taps are mixed in to show that they neither advance the lesson nor count as answers.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

TEST(ClockLesson, NumbersHoursAndTenQuestionsLeadToTheEnd) {
    play::play([](Player& child) {
        // The empty entry at index 0 lets words[3] be "three".
        const std::string words[] = {"",      "one",   "two",  "three", "four",   "five",  "six",
                                     "seven", "eight", "nine", "ten",   "eleven", "twelve"};
        child.opensGame("TimeActivityLayer");
        child.waitsForPicture("frame_26");
        child.takesPicture("the clock says hello");
        child.waitsForWords("Tap the yellow number");
        child.waits(3.1f);
        for (int number = 1; number <= 12; ++number) {
            child.taps(std::to_string(number));
            EXPECT_TRUE(child.said(words[number]));
            child.taps(std::to_string(number + 1));  // too early
            // After 3 is tapped, an early tap on 4 must not bring out 5.
            EXPECT_FALSE(child.sees(std::to_string(number + 2)));
            child.waits(1.5f);
        }
        child.waitsForWords("The short hand");
        child.waits(5.1f);
        for (int hour = 1; hour <= 12; ++hour) {
            child.taps(std::to_string(hour));
            EXPECT_TRUE(child.heard("/" + std::to_string(hour) + "_o_clock"));
            if (hour % 4 == 0) child.takesPicture("an hour");
            child.waits(2.1f);
        }
        for (int hour : {3, 6, 9, 12, 1, 8, 5, 2, 10, 7}) {
            child.waitsForWords("Which clock shows " + words[hour]);
            child.waits(2.9f);
            // The ending ".png" is part of the search, or "clock_1" would also match "clock_10"
            // and "clock_12".
            Node* right = child.seesPicture("clock_" + std::to_string(hour) + ".png");
            // All the wrong clocks go first, so the question must still be open when the right one
            // is tapped.
            for (Node* clock : child.seesPictures("/clock_"))
                if (clock != right) child.taps(clock);
            EXPECT_FALSE(child.heard("select_sound"));
            child.taps(right);
            EXPECT_TRUE(child.heard("select_sound"));
        }
        child.waitsFor("replayButton");
        EXPECT_TRUE(child.sees("correctClock"));
        EXPECT_EQ(child.cutOff(), play::Texts{});
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.leaves();
    });
}
