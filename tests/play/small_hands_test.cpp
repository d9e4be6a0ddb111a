// Small hands in every kind of quiz: one rests on the screen while the other plays, and both go on tapping when the
// quiz has long been won.
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

using namespace engine;
using play::Player;
using WhApp::AttributeBasedQuizLayer;
using WhApp::AttributeQuizBaseSprite;

namespace {

// putsDown and lifts must be given the same number, or the hand would never leave the screen.
constexpr int RestingHand = 5;

// On what is drawn on, or else beside everything that can be picked up.
Point restingPlace(const AttributeBasedQuizLayer& quiz) {
    const Size screen = stage().visibleSize();
    // A quarter of the height away from the centre is halfway to the edge, so the hand still lies
    // on the sprite.
    for (const AttributeQuizBaseSprite* sprite : quiz.quizSprites)
        if (sprite->takesEveryFinger()) return sprite->worldBox().center() - Point{0, sprite->worldBox().height / 4};
    // Tries points row by row, beginning 10 from the far end of y and keeping 60 away from both
    // sides, and takes the first that lies in no sprite's box.
    for (float y = screen.height - 10; y > 0; y -= 10) {
        for (float x = 60; x < screen.width - 60; x += 20) {
            const auto isThere = [&](const auto& piece) { return piece->worldBox().contains({x, y}); };
            if (std::ranges::none_of(quiz.quizSprites, isThere)) return {x, y};
        }
    }
    return {screen.width / 2, screen.height - 5};
}

class SmallHands : public testing::TestWithParam<std::string> {};

}  // namespace

TEST_P(SmallHands, OneMayRestAndTapsAfterTheEndCountNothing) {
    play::play([](Player& child) {
        const Ref<AttributeBasedQuizLayer> quiz = child.opensGame<AttributeBasedQuizLayer>(GetParam());
        child.waits(1);
        child.putsDown(restingPlace(*quiz), RestingHand);
        // The pause comes before isComplete is read again, so a quiz that ends a little after its
        // last move gets no further one.
        for (; !quiz->isComplete; child.waits(0.9f)) child.makesRightMove();
        child.lifts(RestingHand);
        const int wrong = quiz->wrongAttempts, touches = quiz->interactionCount;
        const auto taken = quiz->getTimeTaken();
        // Runs over a copy of the list, so that a tap which changes quizSprites can't upset the
        // loop.
        for (const Ref<Node> thing : AttributeBasedQuizLayer::QuizSprites(quiz->quizSprites)) {
            const Point middle = thing->worldBox().center();
            // Once the scoreboard is there a tap would land on it instead. Things near the edge
            // are passed over too: on a screen of 1024 by 768 the middle must lie within 50 to 974
            // and 50 to 718.
            if (child.sees("scoreboardLayer") ||
                !Rect({50, 50}, stage().visibleSize() - Size{100, 100}).contains(middle))
                continue;
            child.taps(middle);
            EXPECT_FALSE(child.heardId("negative_ding_3"));
        }
        EXPECT_EQ(quiz->wrongAttempts, wrong);
        EXPECT_EQ(quiz->interactionCount, touches);
        EXPECT_EQ(quiz->getTimeTaken(), taken);
    });
}

// The last argument makes the quiz's name the end of the test's name. GoogleTest takes only
// letters, digits and underscores there, and no name twice.
INSTANTIATE_TEST_SUITE_P(Quizzes, SmallHands,
                         testing::Values("AlienColorMatchQuiz", "BalanceQuiz", "BalloonPopQuiz", "ColorMatchQuiz",
                                         "ColorTheObjects", "CutItOffQuiz", "HealthIsWealthQuiz", "HopQuiz",
                                         "HungryFrogV3Quiz", "LearnToTrace", "NumberSequenceQuiz", "OddInGroupQuiz",
                                         "ScratchToRevealQuiz", "SequenceCrawlQuiz", "SightWordsQuiz",
                                         "StatesOfMatterQuiz", "WordsSpellingQuizV2"),
                         [](const auto& game) { return game.param; });
