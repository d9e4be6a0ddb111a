/*
 * Searches the rooms for their nine hidden letters. Which letter hides where isn't known
 * beforehand, so it is read from the picture of the hiding place and then used to check the sound
 * and the large letter that follow. The first test lets each large letter go before the next tap;
 * the second taps on without waiting, which must still lead to a single replay button.
 */
#include "tests/play/Player.h"

#include <set>

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "AlphabetFindingActivityLayer";

// Waits for the node, so it can be called straight after a room was tapped.
Node* hidingPlace(Player& child, int number) {
    return child.waitsFor("alphabet_" + std::to_string(number));
}

}  // namespace

TEST(LetterHunt, EachRoomHidesNineDifferentLetters) {
    play::play([](Player& child) {
        child.opensGame(Game);
        for (const std::string room : {"1", "2", "3"}) {
            child.waitsForWords("Pick a room");
            child.tapsPicture("menu_room" + room);
            child.waitsForWords("Nine letters");
            child.takesPicture("room " + room);
            child.taps(Point{120, 6});
            EXPECT_FALSE(child.heard("correct"));

            std::set<std::string> letters;
            for (int number = 1; number <= 9; ++number) {
                Node* place = hidingPlace(child, number);
                const std::string picture = child.pictureOf(place);
                // The letter is the one character after the last underscore: a name ending in
                // _k.png gives k.
                const std::string letter = picture.substr(picture.rfind('_') + 1, 1);
                letters.insert(letter);
                child.taps(place);
                EXPECT_FALSE(child.canSee(place));
                child.waitsForSound("screen_" + letter + ".mp3");
                EXPECT_TRUE(child.seesPicture("alphabets/" + letter));
                if (number == 1) child.takesPicture("found");
                child.waitsUntil([&] { return !child.seesPicture("alphabets/"); }, "for the large letter to go");
            }
            // The set drops repeats, so nine means that no letter was hidden twice.
            EXPECT_EQ(letters.size(), 9u);
            EXPECT_TRUE(child.seesPicture("/room_" + room));
            child.taps("replayButton");
        }
        EXPECT_EQ(child.reported("GameComplete"), 0);
    });
}

TEST(LetterHunt, LettersFoundInARushLeadToOneReplayButton) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.tapsPicture("menu_room2");
        for (int number = 1; number <= 9; ++number) child.taps(hidingPlace(child, number));
        Node* replay = child.waitsFor("replayButton");
        // Gives a second button time to turn up; the comparison then asks for the very node found
        // first.
        child.waits(3);
        EXPECT_EQ(child.seesAll("replayButton"), play::Nodes{replay});
        child.leaves();
    });
}
