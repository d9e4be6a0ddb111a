/*
 * Tests the drill in sums from both sides: by tapping cards on the screen, and by asking its data
 * manager for questions directly. The expected answers are worked out here from the operands, so
 * the game's own answer is never taken on trust. The level stored under one key links the two
 * halves: it decides which multiplication facts there are, and a test that needs a certain level
 * stores it before the game opens or the data is initialized.
 */
#include "activities/drills/MathPracticeDataManager.h"
#include "controls/ui/DomUtils.h"
#include "tests/play/Player.h"

using namespace engine;
using play::Player;
using WhApp::ActivityCommon::MathPracticeDataManager;
using WhApp::Common::DomUtils;

namespace {

constexpr const char* Game = "MathPracticeActivityLayer";
constexpr const char* Level = "MathPracticeDataManager_MultiplicationIQKey";

// Every sign but "x" and "+" is taken as minus. std::stoi throws if a card's text doesn't begin
// with a number.
int solve(const std::string& first, const std::string& sign, const std::string& second) {
    const int a = std::stoi(first), b = std::stoi(second);
    if (sign == "x") return a * b;
    return sign == "+" ? a + b : a - b;
}

std::string textOn(Player& child, const std::string& card) {
    return dynamic_cast<Label*>(DomUtils::querySelector(child.waitsFor(card), "text_label_node"))->text();
}

// The sum is read from the screen at each call, so the result belongs to the sum shown at that
// moment. With 3 + 4 and the cards 7, 6 and 8, true gives the first card and false the second, as
// the search stops at the first match.
Node* cardThatIs(Player& child, bool right) {
    const int answer =
        solve(textOn(child, "option_item_0"), textOn(child, "decorative_item_0"), textOn(child, "option_item_1"));
    for (const char* card : {"solution_item_0", "solution_item_1", "solution_item_2"})
        if ((std::stoi(textOn(child, card)) == answer) == right) return child.sees(card);
    child.fails("no such card");
}

// The report is taken by value because operator[] can't be used on a const map and adds an entry
// when the key is missing. A report without a context then counts as an empty one.
int reportsIn(Player& child, const std::string& context) {
    return int(std::ranges::count_if(child.reports(),
                                     [&](play::Report report) { return report.parameters["context"] == context; }));
}

}  // namespace

TEST(MathPracticeActivityLayer, TenSumsLeadToTheScoreboardAndANewRun) {
    struct Row {
        std::string asked, operation, sign, words, level;
    };
    // Division isn't offered, so asking for it must bring addition, in its sign, its words and its
    // reports. Multiplication is the one operation here whose run changes the stored level.
    for (const Row& row :
         {Row{"addition", "addition", "+", "add", "0.3"}, Row{"subtraction", "subtraction", "-", "take away", "0.3"},
          Row{"multiplication", "multiplication", "x", "times", "0.51"},
          Row{"division", "addition", "+", "add", "0.3"}}) {
        SCOPED_TRACE(row.asked);
        play::play([&](Player& child) {
            child.stores(Level, "0.3");
            child.opensGame(Game, "params={operationType=" + row.asked + "}");
            EXPECT_TRUE(child.said(row.words)) << child.words();
            EXPECT_EQ(textOn(child, "decorative_item_0"), row.sign);
            for (int sum = 0; sum < 10; ++sum) {
                child.waits(1.5f);
                // This picks the sums 1, 5 and 9. Three first answers are wrong and seven right,
                // which is where the 7 and the 3 on the scoreboard come from.
                if (sum % 4 == 1) {
                    child.taps(cardThatIs(child, false));
                    EXPECT_TRUE(child.heardId("effect_enforcement_negative"));
                    // The search gives the same wrong card again while the cards stay as they are.
                    // A second tap on it must make no sound.
                    child.taps(cardThatIs(child, false));
                    EXPECT_FALSE(child.heardId("effect_enforcement_negative"));
                }
                // Looked up before the right card is tapped, so that the pause can be tested
                // without reading the cards again.
                Node* wrong = cardThatIs(child, false);
                child.taps(cardThatIs(child, true));
                EXPECT_TRUE(child.heardId("effect_cartoon_ascent"));
                child.taps(wrong);  // in the pause
                EXPECT_FALSE(child.heardId("effect_enforcement_negative"));
                child.waits(0.5f);
                EXPECT_EQ(child.sees("progress_bar_item_" + std::to_string(sum))->color(),
                          sum % 4 == 1 ? Color3::Red : Color3::Green)
                    << "the block tells of the first answer";
                if (sum == 5) child.takesPicture("after a mistake");
            }
            child.waitsUntilGone("solution_item_0");
            EXPECT_TRUE(child.seesText("Correct") && child.seesText("7") && child.seesText("3"));
            child.takesPicture("the scoreboard");
            EXPECT_EQ(child.stored(Level), row.level);
            // A new run starts by itself after the scoreboard. That is why two starts but only one
            // completion are counted, and why leaving now reports an exit.
            child.waitsFor("solution_item_0", 4);
            EXPECT_EQ(reportsIn(child, "math_practice_activity_" + row.operation + "_complete"), 1);
            EXPECT_EQ(reportsIn(child, "math_practice_activity_" + row.operation + "_start"), 2);
            child.taps("homeButtonSp");
            child.waitsUntilGone("solution_item_0");
            EXPECT_EQ(reportsIn(child, "math_practice_activity_" + row.operation + "_exit"), 1);
        });
    }
}

TEST(MathPracticeQuestions, EachHasItsRightAnswerAmongThreeDifferentOptions) {
    play::play([](Player& child) {
        child.waitsForHome();
        for (const char* operation : {"addition", "subtraction", "multiplication"}) {
            for (int run = 0; run < 60; ++run) {
                // Integer division gives each level five runs: 0 to 4 play at level 0, and 55 to
                // 59 at level 11.
                child.stores(Level, std::to_string(run / 5));
                MathPracticeDataManager data(data.COMPLEXITY_EASY, operation);
                data.initialize();
                int count = 0;
                // A null pointer marks the end of a run, and count then holds the number of
                // questions.
                for (; const auto* item = data.getNextGameObject(); ++count) {
                    EXPECT_EQ(std::stoi(item->answer),
                              solve(item->firstOperand, data.getOperationSymbol(), item->secondOperand));
                    // A set drops duplicates, so a size of three proves that all the options
                    // differ.
                    const std::set<std::string> options(item->options.begin(), item->options.end());
                    EXPECT_TRUE(options.size() == 3 && options.contains(item->answer));
                    for (const std::string& option : options) EXPECT_GT(std::stoi(option), 0);
                }
                EXPECT_EQ(count, 10);
            }
        }
    });
}

TEST(MathPracticeQuestions, TheTablesBeginWithTenFactsAndFollowTheStoredLevel) {
    play::play([](Player& child) {
        child.waitsForHome();
        MathPracticeDataManager data(data.COMPLEXITY_EASY, "multiplication");
        data.initialize();
        std::string facts;
        while (const auto* item = data.getNextGameObject())
            facts += item->firstOperand + "x" + item->secondOperand + " ";
        // At level 0 these are the facts with a first operand from 2 whose two operands add up to
        // 6 at most, in rising order: four for 2, three for 3, two for 4 and one for 5.
        EXPECT_EQ(facts, "2x1 2x2 2x3 2x4 3x1 3x2 3x3 4x1 4x2 5x1 ");
        EXPECT_EQ(child.stored(Level), "0.0");
        // The level is read from the store at each call and rounded, so 0.4 gives 0 and 0.5 gives
        // 1. Negative numbers and nan count as 0, and huge ones stop at 1000.
        for (auto [text, level] : {std::pair{"0.4", 0u}, {"0.5", 1u}, {"-3", 0u}, {"nan", 0u}, {"1e30", 1000u}}) {
            child.stores(Level, text);
            EXPECT_EQ(data.getIQLevel(), level) << text;
        }
    });
}

TEST(MathPracticeQuestions, ADifficultRunHasSixteenAndARunThatCannotBeMadeHasNone) {
    play::play([](Player& child) {
        child.waitsForHome();
        struct Row {
            const char *operation, *level;
            int questions;
        };
        // At level 1 there are only fifteen facts.
        for (const Row& row : {Row{"addition", "0", 16}, Row{"multiplication", "2", 16}, Row{"multiplication", "1", 0},
                               Row{"division", "0", 0}}) {
            child.stores(Level, row.level);
            MathPracticeDataManager data(data.COMPLEXITY_DIFFICULT, row.operation);
            data.initialize();
            int count = 0;
            while (data.getNextGameObject()) ++count;
            EXPECT_EQ(count, row.questions) << row.operation << " at " << row.level;
        }
    });
}
