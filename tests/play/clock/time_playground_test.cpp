/*
 * Turns the two wheels of the clock page and compares the digital clock and both hands with the
 * time that should result. The wheels keep their place from one row of the table to the next, so
 * the rows build on each other and their order matters.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr float RowHeight = 42;

std::string digitalTime(Player& child) {
    std::string time;
    for (const char* cell : {"number_item_0", "number_item_1", "number_item_3", "number_item_4"}) {
        const std::string picture = child.pictureOf(child.sees(cell));
        // The digit is the last character before the picture's file ending. Item 2 isn't read, so
        // one minute to eight gives \"0759\".
        time += picture[picture.rfind('.') - 1];
    }
    return time;
}

// Slowly, and with a rest before the finger lifts, so that the wheel doesn't glide on.
void turns(Player& child, const char* wheel, int rows) {
    const Point middle = child.middleOf(child.sees(wheel));
    // One stroke covers three rows at most, so four rows take a stroke of three and one of one,
    // and none at all leaves the wheel alone. A positive number moves the finger up and the time
    // forward.
    for (int left = std::abs(rows); left > 0; left -= 3) {
        const float way = float(std::min(left, 3)) * (rows > 0 ? RowHeight : -RowHeight);
        child.putsDown(middle);
        child.movesTo(middle + Point{0, way / 2}, 0.1f);
        child.movesTo(middle + Point{0, way}, 0.1f);
        child.waits(0.4f);
        child.lifts();
    }
}

}  // namespace

TEST(TimePlaygroundActivityLayer, BothClocksShowTheTimeOnTheWheels) {
    play::play([](Player& child) {
        child.opensGame("TimePlaygroundActivityLayer");
        EXPECT_EQ(digitalTime(child), "0000");
        EXPECT_TRUE(child.said("Slide the numbers"));
        EXPECT_TRUE(child.isPlaying("clock_ticking"));

        struct Row {
            int hourRows, minuteRows;
            std::string time;
            float hourHand, minuteHand;
        };
        // The wheels stop at their ends: 63 rows from 00 give 59 minutes, and 20 from 7 give 23
        // hours. A hand starts at -90. At 7:59 the hour hand has gone 7 * 30 + 29 further, which
        // is 149, and the minute hand 59 * 6, which is 264. Past noon the hour hand goes on
        // counting, up to 629 at 23:59.
        for (const Row& row : {Row{0, -2, "0000", -90, -90}, Row{3, 0, "0300", 0, -90}, Row{4, 63, "0759", 149, 264},
                               Row{20, 0, "2359", 629, 264}, Row{-2, -3, "2156", 568, 246}}) {
            turns(child, "HoursPicker", row.hourRows);
            turns(child, "MinutesPicker", row.minuteRows);
            child.waits(0.5f);
            EXPECT_EQ(digitalTime(child), row.time);
            EXPECT_NEAR(child.sees("analog_clock_hours_hand")->rotation(), row.hourHand, 0.1f);
            EXPECT_NEAR(child.sees("analog_clock_minutes_hand")->rotation(), row.minuteHand, 0.1f);
            if (row.time == "0759") child.takesPicture("nearly eight");
        }
        child.leaves();
        EXPECT_EQ(child.reported("ActivityStart", "TimePlaygroundActivityStart"), 1);
        EXPECT_EQ(child.reported("ActivityComplete", "TimePlaygroundActivityEnd"), 1);
    });
}
