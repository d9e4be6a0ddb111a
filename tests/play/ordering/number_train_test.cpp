// The number train: the model of a play-through for a quiz with drags.
#include "tests/play/Player.h"

namespace {

using engine::Node;
using play::Player;
using testing::ElementsAre;

constexpr std::string_view Game = "NumberSequenceQuiz";
// Holds the progress as text. The tests set it before the app starts and read it back after a row
// is solved.
constexpr const char* Progress = "SeqMgrProgressionIndexKey_number_sequence_quiz";
// Seconds until the train stands still. A tile dropped earlier goes back, so the tests wait this
// long before they drag.
constexpr float Arrival = 3.1f;

// A label answers with its own text. Any other node joins the texts of its children in their
// order, and gives an empty string if there is no label below it.
std::string textOn(const Node* node) {
    if (const auto* label = dynamic_cast<const engine::Label*>(node)) return label->text();
    std::string text;
    for (const Node* child : node->children()) text += textOn(child);
    return text;
}

// Sorts the plates by their place on the screen, since the order of the nodes need not be that of
// the row. The gap reads as "?".
play::Texts readsTheTrain(Player& child) {
    play::Nodes plates = child.seesAll("destination_item");
    std::ranges::sort(plates, {}, [](const Node* plate) { return plate->worldPosition().x; });
    play::Texts texts;
    for (const Node* plate : plates) texts.push_back(textOn(plate));
    return texts;
}

TEST(NumberSequenceQuiz, TheTrainLeavesWithTheMissingNumber) {
    for (const std::string set : {"meadow", "winter"}) {
        play::playOnBothFrames([&set](Player& child) {
            child.opensGame(Game, "set_id=" + set);
            EXPECT_TRUE(child.said("Which number is missing"));
            child.waits(Arrival);
            child.takesPicture("the train has come");
            EXPECT_THAT(readsTheTrain(child), ElementsAre("1", "2", "3", "4", "?"));
            EXPECT_THAT(child.findsUnderButtons(), ElementsAre());

            // The tile that fits is named "solution_item" and the wrong ones "option_item".
            Node* five = child.sees("solution_item");
            ASSERT_EQ(textOn(five), "5");
            child.drags(five, child.seesText("?"));
            child.waits(1.5f);
            child.takesPicture("the row is whole");
            // The tile must ride along in front of the train, both when the row is whole and when
            // it leaves.
            EXPECT_TRUE(child.isOnTop(five));
            EXPECT_TRUE(child.heardId("effect_train"));
            EXPECT_FALSE(child.sees("option_item"));

            child.waits(2.3f);
            child.takesPicture("it leaves");
            EXPECT_TRUE(child.isOnTop(five));
            child.waitsUntilGone("solution_item", 3);
            child.waitsForScoreboard();
            // Nothing was stored before, so one train solved without a mistake gives 1.
            EXPECT_EQ(child.stored(Progress), "1");
        });
    }
}

TEST(NumberSequenceQuiz, AWrongTileFliesHomeAndTheNextRowIsEasier) {
    play::Tablet tablet;
    tablet.stores(Progress, "2");
    tablet.play([](Player& child) {
        child.opensGame(Game);
        child.waits(Arrival);
        Node* wrong = child.sees("option_item");
        // Noted before the drag, because the tile's position changes with the finger.
        const engine::Point home = wrong->position();
        child.drags(wrong, child.seesText("?"));
        child.waits(0.5f);
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        EXPECT_LT(wrong->position().distanceTo(home), 1);

        child.solves();
        child.waitsForScoreboard();
        // Solving the row after a mistake takes the progress from 2 down to 1 instead of up to 3.
        EXPECT_EQ(child.stored(Progress), "1");
    });
}

TEST(NumberSequenceQuiz, NothingIsLoadedWhileTheTrainRolls) {
    play::play([](Player& child) {
        child.opensGame(Game, "set_id=meadow");
        child.waits(1);
        Node* right = child.sees("solution_item");
        const engine::Point home = right->position();
        // A fixed point, because the gap is not there yet to be looked up.
        child.drags(right, engine::Point{458, 84});  // where the gap will be
        child.waits(Arrival);
        // By now the train has come, so a tile taken too early would be sitting in the gap.
        EXPECT_EQ(right->position(), home);
        child.solves();
        child.leaves();
    });
}

TEST(NumberSequenceQuiz, APractisedChildFillsTwoGaps) {
    play::Tablet tablet;
    tablet.stores(Progress, "12");
    tablet.play([](Player& child) {
        // They come now and then, from the tenth train on.
        for (int train = 0; train < 80 && child.seesAll("solution_item").size() < 2; ++train) child.opensGame(Game);
        child.waits(Arrival);
        child.takesPicture("two gaps");
        // Also stops the test if none of the 80 trains had two gaps.
        ASSERT_EQ(std::ranges::count(readsTheTrain(child), "?"), 2);
        child.makesRightMove();
        child.waits(1);
        // One gap of two is filled. The progress moves on to 13 when the row is whole, not with
        // each tile.
        EXPECT_EQ(child.stored(Progress), "12");
        child.makesRightMove();
        child.waitsForScoreboard();
        EXPECT_EQ(child.stored(Progress), "13");
    });
}

}  // namespace
