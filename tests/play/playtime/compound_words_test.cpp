/*
 * Plays the compound word game through its twenty words and into the first one again. Each answer
 * takes two taps, the first to select the picture and the second to bring up its text, and the
 * waits follow that order. GameComplete is reported when the child leaves, not when the words have
 * gone round.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

TEST(CompoundWords, TwentyWordsComeInOrderAndBeginAgain) {
    play::play([](Player& child) {
        child.opensGame("GuessTheWordActivityLayer");
        child.waitsForWords("Two words");
        child.waitsForPicture("eyes_closed");
        child.waitsForPicture("eyes_open");
        child.tapsPicture("babychair");
        child.waitsForSound("try_again");
        bool isFirst = true;
        for (const std::string word :
             {"armchair",  "basketball", "butterfly", "earring",    "eyeball",    "fishhook", "headphone",
              "jellyfish", "keyboard",   "mailbox",   "pancake",    "rainbow",    "raincoat", "snowball",
              "snowman",   "starfish",   "sunflower", "toothbrush", "watermelon", "worldcup", "armchair"}) {
            Node* answer = child.waitsForPicture(word + "/" + word + ".png");
            // The exchange skips this wait for the opening armchair; when armchair returns as the
            // twenty-first word it is waited for like the others.
            if (!std::exchange(isFirst, false)) child.waitsForSound(word + "_parts");
            child.takesPicture(word);
            child.taps(answer);
            child.waitsForPicture(word + "_selected");
            child.taps(answer);
            child.waitsForPicture(word + "_text");
            EXPECT_FALSE(child.heard("correct_option"));
            EXPECT_TRUE(child.heard(word + ".mp3"));
        }
        EXPECT_EQ(child.reported("GameComplete"), 0);
        child.leaves();
        EXPECT_EQ(child.reported("GameComplete"), 1);
    });
}

}  // namespace
