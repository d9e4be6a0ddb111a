// What follows a finished quiz: the stars, the praise and the way on.
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/framework/QuizManager.h"
#include "tests/play/Player.h"

using namespace WhApp;
using play::Player;

namespace {

constexpr const char* PlayAll = "appprotocol://page?id=PlayGroundPage&type=play";

// Any quiz will do: it is over when everything that was asked for has been found.
void solves(Player& child) {
    auto* quiz = dynamic_cast<AttributeBasedQuizLayer*>(child.waitsFor("quizLayer"));
    ASSERT_TRUE(quiz);
    child.waits(1);
    while (!quiz->solutionSet.empty()) quiz->removeSpriteFromSolutionSet(quiz->solutionSet.front());
    quiz->complete();
}

}  // namespace

TEST(QuizPage, StarsAreKeptAndTheNextQuizComes) {
    for (const engine::Size frame : {engine::Size{1366, 768}, engine::Size{1024, 768}}) {
        play::Tablet tablet(frame);
        tablet.play([&](Player& child) {
            child.opens(PlayAll);
            solves(child);
            child.waitsFor("scoreboardLayer");
            child.waits(4);
            child.takesPicture(frame.width > 1100 ? "scoreboard" : "scoreboard_4by3");
            EXPECT_TRUE(child.heard("clap"));
            EXPECT_TRUE(child.heard("voice_"));  // the word of praise
            EXPECT_FALSE(child.sees("NavigationMenu"));
            child.taps(engine::Point{60, 60});
            EXPECT_FALSE(child.sees("scoreboardLayer"));
            child.waitsFor("quizLayer");
            child.waitsFor("homeButton");
            child.killsTheApp();
        });
        tablet.play([](Player&) { EXPECT_GT(QuizManager::getInstance()->getTotalStars(), 0); });
    }
}
