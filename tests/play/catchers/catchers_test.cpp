/*
 * Plays the quizzes in which a figure catches things, and checks where the catcher goes, what is
 * said and counted, and when the quiz ends. The table-driven test covers what several games have
 * in common: a right tap brings the catcher to the thing, which then disappears. The tests after
 * it cover what sets single games apart, such as counting aloud, fish that are replaced, or a
 * basket that is dragged instead of tapped. Right things are found through the quiz's
 * `solutionSet`, which loses an item as soon as it is caught.
 */
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/framework/session/QuizManager.h"
#include "tests/play/Player.h"

using namespace WhApp;
using play::Player;

namespace {

AttributeBasedQuizLayer* open(Player& child, const char* game, const std::string& set) {
    return child.opensGame<AttributeBasedQuizLayer>(game, "set_id=" + set);
}

// Taps a right one, and answers which.
Ref<Node> catchesOne(Player& child, AttributeBasedQuizLayer* quiz) {
    child.makesRightMove();
    // The caught item is the one that is still among the sprites but no longer in the set. The
    // search answers the first such item, so it fits the first catch of a game. The reference
    // keeps the item usable after the game has removed it.
    return *std::ranges::find_if(quiz->solutionSprites, [quiz](auto& item) { return !quiz->isInSolutionSet(item); });
}

struct Catch {
    const char* game;
    const char* set;
    const char* catcher;
    float beside;   // the catcher stands so far from the thing
    float landsAt;  // seconds after the tap
    bool saysAName;
    // This text becomes part of the test's name, as in FlyingShapesQuiz_all_shapes, so it may hold
    // only letters, digits and underscores.
    friend void PrintTo(const Catch& row, std::ostream* out) { *out << row.game << "_" << row.set; }
};

class Catchers : public testing::TestWithParam<Catch> {};

TEST_P(Catchers, TheCatcherComesToTheThingAndAllAreCountedInTime) {
    const Catch row = GetParam();
    play::play([&](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, row.game, row.set);
        EXPECT_TRUE(child.said("the"));
        // Taken before the first catch, since the set shrinks with each one.
        const int count = int(quiz->solutionSet.size());
        // This tap must not count as a mistake: no wrong attempts are expected at the end.
        child.taps(Point{10, 200});  // at nothing
        const Ref<Node> item = catchesOne(child, quiz);
        EXPECT_EQ(!child.words().empty(), row.saysAName);
        child.waits(row.landsAt / 2);
        child.takesPicture("reaching");
        // Together with the first half this is 0.05 seconds more than the catcher needs. For 0.8
        // seconds that makes 0.4 and 0.45, so the catcher has just arrived when the distance is
        // measured.
        child.waits(row.landsAt / 2 + 0.05f);
        child.takesPicture("caught");
        // The catcher has to stand beside the thing at the distance from the table, on either
        // side, and at roughly the same height.
        const Point way = item->worldPosition() - child.sees(row.catcher)->worldPosition();
        EXPECT_NEAR(std::abs(way.x), row.beside, 2);
        EXPECT_LT(std::abs(way.y), 35);
        child.waits(0.7f);
        EXPECT_FALSE(child.canSee(item));

        child.solves();
        // The first catch was made by hand and `solves` made the others, so together they must
        // reach the count from the beginning.
        EXPECT_EQ(quiz->correctAttempts, count);
        EXPECT_EQ(quiz->wrongAttempts, 0);
        child.waitsForScoreboard();
        EXPECT_EQ(QuizManager::getInstance()->getQuizTotalStars(row.game), 3);
    });
}
// A game may have several rows, but a pair of game and set can stand here only once, because test
// names must differ.
INSTANTIATE_TEST_SUITE_P(Sets, Catchers,
                         testing::Values(Catch{"FlyingShapesQuiz", "all_shapes", "rws135_girl_1", 25, 0.8f, false},
                                         Catch{"FeedTheSharkQuiz", "food", "rws133_shark_1", 0, 0.2f, true},
                                         Catch{"HangingFruitsQuiz", "fruit_names", "catcher", 27, 0.9f, true},
                                         Catch{"HangingFruitsQuiz", "RealWorldScene_222", "catcher", 27, 0.9f, true},
                                         Catch{"BubbleCatchQuiz", "vegetables", "rws164_girl_1", 38, 1.5f, true},
                                         Catch{"UnderwaterCatchQuiz", "rws134", "rws134_girl", 80, 0.8f, true},
                                         Catch{"UnderwaterCatchQuiz", "bug_color", "rws134_girl", 80, 0.8f, true}),
                         testing::PrintToStringParamName());

TEST(FlyingShapesQuiz, SeveralFallAtOnceAndASecondTapOnOneIsWrong) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "FlyingShapesQuiz", "first_shapes");
        // The catch happens first and then the same item is tapped again. The next right move
        // follows without a wait, so a second thing must already be there to be caught.
        child.taps(catchesOne(child, quiz));
        EXPECT_EQ(quiz->wrongAttempts, 1);
        child.makesRightMove();
        EXPECT_EQ(quiz->correctAttempts, 2);
        child.solves();
    });
}

TEST(HangingFruitsQuiz, CountsAloudAndIgnoresATapDuringACatch) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "HangingFruitsQuiz", "fruit_counting");
        for (int count = 1; !quiz->solutionSet.empty(); ++count) {
            child.makesRightMove();
            EXPECT_EQ(child.words(), std::to_string(count));
            // A second right one is tapped while the first is still being caught, and the count
            // must not move. After the last catch there is none left, and `front` of an empty set
            // mustn't be asked for.
            if (!quiz->solutionSet.empty()) child.taps(quiz->solutionSet.front());
            EXPECT_EQ(quiz->correctAttempts, count);
        }
        child.waitsForScoreboard();
    });
}

TEST(BubbleCatchQuiz, TheBoatsChangePlacesBeforeTheEnd) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "BubbleCatchQuiz", "fruit");
        EXPECT_FALSE(child.sees("rws164_girl_waving_1"));
        while (!quiz->solutionSet.empty()) child.makesRightMove();
        EXPECT_TRUE(child.heardId("efect_pop_0"));
        // The end is tested from both sides: after 5.05 seconds the waving girl has replaced the
        // other but the quiz isn't over, and 0.3 seconds later it is.
        child.waits(5.05f);
        child.takesPicture("the friend");
        EXPECT_FALSE(child.sees("rws164_girl_1"));
        EXPECT_TRUE(child.sees("rws164_girl_waving_1"));
        EXPECT_EQ(child.quizzesFinished(), 0);
        child.waits(0.3f);
        EXPECT_EQ(child.quizzesFinished(), 1);
    });
}

TEST(UnderwaterCatchQuiz, TenFishAreNamedCountedAndReplaced) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "UnderwaterCatchQuiz", "rws177");
        const std::size_t school = quiz->solutionSet.size();
        for (int count = 1; count <= 10; ++count) {
            // A caught fish is replaced, so the set is as large as before at each new catch. It
            // doesn't run empty, and the tenth catch has to end the quiz.
            EXPECT_EQ(quiz->solutionSet.size(), school);
            child.makesRightMove();
            // The line is out 0.4 seconds after the tap and gone again at 1.1 seconds. By then the
            // fish has been named with its number, as in \"fish 3\".
            child.waits(0.4f);
            EXPECT_TRUE(quiz->findNode("rodLine"));
            if (count == 4) child.takesPicture("the line");
            child.waits(0.7f);
            EXPECT_FALSE(quiz->findNode("rodLine"));
            EXPECT_EQ(child.words(), "fish " + std::to_string(count));
            EXPECT_EQ(child.sees("progress")->contentSize().height, 10 * count);
        }
        child.waits(2);
        EXPECT_EQ(child.quizzesFinished(), 1);
        child.waitsForScoreboard();
        EXPECT_EQ(quiz->correctAttempts, 10);
    });
}

TEST(RainingFruitsQuiz, TenInTheBasketEndIt) {
    play::play([](Player& child) {
        open(child, "RainingFruitsQuiz", "orchard");
        EXPECT_TRUE(child.sees("handSprite"));
        Node* girl = child.sees("catcher");
        const Point home = girl->position();
        // A stroke that starts 150 points to the right of the girl and ends where she stands must
        // leave her in her place.
        child.strokes({home + Point{150, 0}, home});
        EXPECT_EQ(girl->position(), home);

        // The bar's colour for certain numbers of caught fruit: red at three, yellow at four,
        // green at eight. Other numbers aren't looked at.
        const std::map<int, Color3> colors{{3, {255, 0, 0}}, {4, {255, 255, 0}}, {8, {0, 255, 0}}};
        // The finger goes down on the girl and stays there until ten are caught, so the moves
        // below drag her along.
        child.putsDown(home);
        // The bar grows by ten for each fruit. It doesn't have to be there yet, and then nothing
        // has been caught.
        const auto caught = [&child] {
            const Node* bar = child.sees("progress");
            return bar ? int(bar->contentSize().height) / 10 : 0;
        };
        while (caught() < 10) {
            // Makes sure that at least one fruit is in sight, because the search for the lowest
            // one needs a list that isn't empty.
            child.waitsFor("fruit");
            const play::Nodes falling = child.seesAll("fruit");
            // The lowest fruit reaches the ground first, so the girl goes to it before the others.
            Node* lowest = *std::ranges::min_element(falling, {}, [](Node* fruit) { return fruit->position().y; });
            child.movesTo({lowest->position().x - 10, home.y}, 0.3f);
            if (const auto color = colors.find(caught()); color != colors.end()) {
                EXPECT_EQ(child.sees("progress")->color(), color->second);
            }
        }
        child.takesPicture("ten");
        EXPECT_TRUE(child.heardId("effect_swish"));
        EXPECT_NE(child.words(), "");
        child.lifts();
        child.waits(2);
        EXPECT_EQ(child.quizzesFinished(), 1);
        child.waitsForScoreboard();
        EXPECT_EQ(QuizManager::getInstance()->getQuizTotalStars("RainingFruitsQuiz"), 3);
    });
}

TEST(RainingFruitsQuiz, TapsEndNothingAndLostFruitDoesNotPileUp) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "RainingFruitsQuiz", "market");
        const std::size_t nodes = child.nodeCount();
        child.waits(1);
        for (int again = 0; again < 2; ++again) {
            // Asks the quiz for its fruit, including what isn't on the screen yet. The height is
            // limited to 300, so that those taps land on the screen too.
            for (Node* fruit : quiz->findNodes({"fruit"}))
                child.taps(Point{fruit->position().x, std::min(fruit->position().y, 300.f)});
        }
        EXPECT_EQ(quiz->correctAttempts + quiz->wrongAttempts, 0);
        child.waits(3);
        child.takesPicture("raining");
        child.waits(12);
        EXPECT_EQ(child.quizzesFinished(), 0);
        // After some sixteen seconds of rain that nobody catches there may be two nodes more than
        // at first. If missed fruit stayed in the scene, the number would go on growing.
        EXPECT_LE(child.nodeCount(), nodes + 2);
    });
}

}  // namespace
