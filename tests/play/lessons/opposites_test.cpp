/*
 * Plays the word hunt, in which the child hears a word and taps the card with its opposite. The
 * first test finds all pairs of the table in order and checks that each is named. The others tap
 * too early or wrongly, and cut the chain of screens down to a single one.
 */
#include "tests/play/Player.h"

using play::Player;

namespace {

constexpr const char* Game = "OppositeWordHuntActivityLayer";

// The rows follow the order in which the game asks, because finds waits for exactly the next
// question.
const std::pair<std::string, std::string> Opposites[] = {
    {"big", "small"},   {"happy", "sad"},  {"hot", "cold"},    {"day", "night"},      {"open", "closed"},
    {"full", "empty"},  {"up", "down"},    {"fast", "slow"},   {"awake", "asleep"},   {"heavy", "light"},
    {"clean", "dirty"}, {"long", "short"}, {"black", "white"}, {"on", "off"},         {"many", "few"},
    {"young", "old"},   {"loud", "quiet"}, {"sweet", "sour"},  {"inside", "outside"}, {"left", "right"},
    {"thick", "thin"},  {"hard", "soft"},  {"wet", "dry"},     {"whole", "broken"}};

void finds(Player& child, const std::string& word, const std::string& opposite) {
    child.waitsForWords("opposite of " + word);
    child.waits(3.1f);
    // Early taps are ignored, so the question has to be over before the card is tapped.
    child.waitsForSilence();
    // The slash in front makes the name complete: without it "old.png" would also match
    // "cold.png".
    EXPECT_TRUE(child.seesPicture("/" + word + ".png"));
    child.tapsPicture("/" + opposite + ".png");
    child.waitsForWords(word + " and " + opposite);
}

}  // namespace

TEST(OppositeWordHunt, AllPairsAreFoundAndNamed) {
    play::play([](Player& child) {
        child.opensGame(Game);
        for (const auto& [word, opposite] : Opposites) finds(child, word, opposite);
        child.waitsForSound("screen8end");
        child.waitsFor("replayButton");
        EXPECT_EQ(child.cutOff(), play::Texts{});
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.leaves();
    });
}

TEST(OppositeWordHunt, EarlyAndWrongTapsLeaveThePairOpen) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.tapsPicture("/small.png");
        EXPECT_FALSE(child.heard("select_sound"));
        child.waits(3);
        child.tapsPicture("/cold.png");
        child.waitsForSound("wrong_");
        // The card for the second pair doesn't solve the first one, and the right card must still
        // work straight after it.
        child.tapsPicture("/sad.png");
        child.tapsPicture("/small.png");
        child.waitsUntilGone("1");
        EXPECT_FALSE(child.heard("wrong_"));
        // "4" is the card that belongs to "1" and goes with it, while "5" has to stay for the next
        // pair.
        EXPECT_FALSE(child.sees("4"));
        EXPECT_TRUE(child.sees("5"));
    });
}

TEST(OppositeWordHunt, AShorterChainEndsToo) {
    play::Tablet tablet;
    // Answers 1 to 3 are the words and 4 to 6 their opposites, so 1 is solved by 4. No further
    // screen is named, which makes this one the last.
    tablet.replaces("activities/opposite_word_hunt/screen_1.json", R"({"myScene": [
        {"answer": 1}, {"answer": 2}, {"answer": 3},
        {"answer": 4, "x": 190, "y": 99, "imgSrc": "activities/opposite_word_hunt/cards/small.png"},
        {"answer": 5, "x": 290, "y": 99, "imgSrc": "activities/opposite_word_hunt/cards/sad.png"},
        {"answer": 6, "x": 390, "y": 99, "imgSrc": "activities/opposite_word_hunt/cards/cold.png"}]})");
    tablet.play([](Player& child) {
        child.opensGame(Game);
        for (const char* answer : {"4", "5", "6"}) {
            // The wait gives each question time to open for taps.
            child.waits(4);
            child.taps(answer);
        }
        child.waitsFor("replayButton");
    });
}
