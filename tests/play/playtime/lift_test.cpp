/*
 * Rides the elephant's lift by pressing floor buttons, which show red while a floor is waited for
 * and green when the lift is there. wishes reads the wanted floors from the bubbles and has to be
 * called again after an arrival, since a new passenger brings a new wish. Whether elevator_music
 * is playing tells if the lift is on its way. Where exact timing matters, the tests wait for the
 * bell or a green button before they go on.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "ElephantElevatorActivityLayer";

// The floors in the animals' bubbles.
play::Texts wishes(Player& child) {
    play::Texts floors;
    for (Node* wish : child.seesAll("wish")) {
        const std::string picture = child.pictureOf(wish);
        // The floor is the single character after the last slash, so a picture 7.png gives 7.
        floors.push_back(picture.substr(picture.rfind('/') + 1, 1));
    }
    return floors;
}

TEST(ElephantLift, OnlyAWantedFloorStartsItAndASecondPressStopsIt) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("Press");
        child.waitsForSilence();
        EXPECT_TRUE(child.cutOff().empty());
        // Nobody wants the tenth floor: its number is spoken, but the lift stays where it is.
        child.taps("10");
        child.waitsForWords("ten");
        EXPECT_FALSE(child.isPlaying("elevator_music"));
        const std::string floor = wishes(child).at(0);
        child.taps(floor);
        child.waits(0.5f);
        EXPECT_TRUE(child.shows(child.sees(floor), "red"));
        EXPECT_TRUE(child.isPlaying("elevator_music"));
        child.takesPicture("pressed");
        // The second press takes the wish back, so after three seconds there is neither music nor
        // a green button.
        child.taps(floor);
        child.waits(3);
        EXPECT_FALSE(child.isPlaying("elevator_music"));
        EXPECT_FALSE(child.seesPicture("green"));
        EXPECT_EQ(child.reported("GameComplete"), 0);
        child.leaves();
        EXPECT_EQ(child.reported("GameComplete"), 1);
    });
}

TEST(ElephantLift, EveryAnimalGetsOutLongAfterAllFloorsWereWanted) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waits(8);
        for (int ride = 0; ride < 24; ++ride) {
            const play::Texts floors = wishes(child);
            ASSERT_EQ(floors.size(), 2);
            ASSERT_NE(floors[0], floors[1]);
            // The comparison serves as the index: rides 0, 3, 6 and so on take the second wish and
            // the others the first, so passengers in both places get their turn.
            const std::string floor = floors[ride % 3 == 0];
            child.taps(floor);
            child.waitsForSound("elevator/ting", 35);
            EXPECT_TRUE(child.shows(child.sees(floor), "green"));
            child.waits(3);
            if (ride < 5) child.takesPicture("a new passenger");
        }
    });
}

TEST(ElephantLift, TwoPressedFloorsStayRedUntilEachIsReached) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waits(8);
        play::Texts floors = wishes(child);
        // Sorting as text is enough for single digits. The lower floor comes first in the list and
        // is expected to be reached first.
        std::ranges::sort(floors);
        for (const std::string& floor : floors) child.taps(floor);
        child.waitsForSound("elevator/ting", 20);
        EXPECT_TRUE(child.shows(child.sees(floors.at(0)), "green"));
        EXPECT_TRUE(child.shows(child.sees(floors.at(1)), "red"));
        EXPECT_TRUE(child.isPlaying("elevator_music"));
        child.waitsUntil([&] { return child.shows(child.sees(floors[1]), "green"); }, "for the second floor", 20);
        EXPECT_FALSE(child.isPlaying("elevator_music"));
    });
}

TEST(ElephantLift, TheBellLetsTheChildHearItsNumber) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waits(8);
        // The two wishes differ, so the higher one has a floor below it to pass: with 3 and 7 the
        // lift goes to 7 and is watched at 6.
        const std::string floor = std::ranges::max(wishes(child));
        child.taps(floor);
        const std::string below = std::to_string(std::stoi(floor) - 1);
        child.waitsUntil([&] { return child.shows(child.sees(below), "green"); }, "for the floor below", 20);
        // This brings the lift just short of its floor, so that the bell rings within a second of
        // the tap on 10, while the number is being spoken.
        child.waits(0.9f);
        // Taken right before the tap, so that earlier interruptions don't count against the bell.
        const std::size_t cutOff = child.cutOff().size();
        child.taps("10");
        child.waitsForSound("elevator/ting", 1);
        child.waitsForSilence();
        EXPECT_TRUE(child.said("ten"));
        EXPECT_EQ(child.cutOff().size(), cutOff);
    });
}

}  // namespace
