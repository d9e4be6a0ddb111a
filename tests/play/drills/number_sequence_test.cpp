/*
 * Plays the drill in which number tiles are dragged into the gaps of a sequence. Tiles are found
 * by their node names, "reference" for the sequence and "option" for those on offer, and an option
 * fits when its value equals that of the gap. After each drop the tests look at the sound, and at
 * the end at the stored counters and the scoreboard.
 */
#include "activities/framework/DraggableNode.h"
#include "tests/play/Player.h"

using namespace engine;
using play::Player;
using WhApp::ActivityCommon::DraggableNode;

namespace {

constexpr const char* Game = "NumberSequenceActivityLayer";
constexpr const char* Progression = "SeqMgrProgressionIndexKey_number_sequence_drill";

// Gives null when there is no such tile, which optionFor needs to find the end of the options.
DraggableNode* tile(Player& child, const std::string& row, int index) {
    return dynamic_cast<DraggableNode*>(child.sees("item_" + row + "_" + std::to_string(index)));
}

Node* optionFor(Player& child, const DraggableNode* gap, bool fits) {
    for (int index = 0; DraggableNode* option = tile(child, "option", index); ++index)
        if ((option->value == gap->value) == fits) return option;
    child.fails("no such option");
}

// A sequence has five tiles, and any of them may be a gap, so all are looked at. Each one must be
// there, since isGapTile is read without a check for null.
void fillsTheGaps(Player& child) {
    for (int index = 0; index < 5; ++index)
        if (DraggableNode* gap = tile(child, "reference", index); gap->isGapTile) {
            child.drags(optionFor(child, gap, true), gap);
            EXPECT_TRUE(child.heardId("positive_ding_1"));
        }
}

}  // namespace

TEST(NumberSequenceActivityLayer, TenSequencesLeadToTheScoreboardAndANewGame) {
    play::play([](Player& child) {
        child.opensGame(Game);
        EXPECT_TRUE(child.said("What comes next"));
        for (int round = 0; round < 10; ++round) {
            child.waits(1);
            if (round == 3) {
                DraggableNode* gap = tile(child, "reference", 4);
                Node* wrong = optionFor(child, gap, false);
                const Point home = wrong->position();
                child.drags(wrong, gap);
                EXPECT_TRUE(child.heardId("effect_swish"));
                child.waits(0.6f);
                // After a wrong drop the tile must be back within 1 of where it was taken from, in
                // 0.6 seconds.
                EXPECT_LT(wrong->position().distanceTo(home), 1);
                child.takesPicture("after a mistake");
            }
            fillsTheGaps(child);
        }
        child.waitsUntil([&] { return child.seesText("Incorrect"); }, "the scoreboard");
        EXPECT_TRUE(child.seesText("9") && child.seesText("1"));
        // Nine rounds without a mistake and one with a mistake lead to 8 here. In the test below,
        // one round without a counted mistake leads to 1.
        EXPECT_EQ(child.stored(Progression), "8");
        EXPECT_EQ(child.stored("NumberSequenceActivity_GamePlayCountKey"), "10");
        child.takesPicture("the scoreboard");
        child.waitsFor("item_option_3", 4);
        child.waits(0.5f);
        child.leaves();
    });
}

TEST(NumberSequenceActivityLayer, OnlyATileThatIsLetGoOverAGapCountsAndAFlickShowsSuggestions) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waits(1);
        DraggableNode* gap = tile(child, "reference", 4);
        Node* wrong = optionFor(child, gap, false);
        child.taps(wrong);
        EXPECT_TRUE(child.heardId("effect_swish"));
        child.waits(0.5f);

        // Finger 1 holds the wrong tile over the gap while another finger taps elsewhere. Then its
        // touch is lost, not lifted, so it must not count as a drop, and no swish may follow.
        child.putsDown(child.middleOf(wrong), 1);
        child.movesTo(child.middleOf(gap), 0.3f, 1);
        child.taps(Point{200, 160});  // another finger
        child.losesTouch(1);
        child.taps(Point{200, 160});
        EXPECT_FALSE(child.heardId("effect_swish"));
        child.waits(0.5f);

        fillsTheGaps(child);
        child.taps(wrong);  // in the pause
        child.waits(2);
        EXPECT_EQ(child.stored(Progression), "1");
        // One sequence is done and the next has begun, so the count is already 2.
        EXPECT_EQ(child.stored("NumberSequenceActivity_GamePlayCountKey"), "2");

        // The stroke covers 145 in 0.08 seconds, fast enough to count as a flick.
        child.strokes({{10, 70}, {10, 215}}, 0.08f);
        child.waitsFor("suggestionThumb", 2);
    });
}
