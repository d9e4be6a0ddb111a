// What follows a finished quiz: the stars, the praise and the way on.
#include "quiz/framework/GameLayer.h"
#include "quiz/framework/session/QuizManager.h"
#include "services/ResourceLoader.h"
#include "tests/play/Player.h"

#include <random>
#include <set>

using namespace WhApp;
using play::Player;

namespace {

constexpr const char* PlayAll = "appprotocol://page?id=PlayGroundPage&type=play";

}  // namespace

TEST(QuizPage, StarsAreKeptAndTheNextQuizComes) {
    for (const engine::Size frame : {engine::Size{1366, 768}, engine::Size{1024, 768}}) {
        // Each frame gets a tablet of its own, so the stars checked at the end can't come from the
        // other frame's run.
        play::Tablet tablet(frame);
        tablet.offers({"BalloonPopQuiz"});
        tablet.play([&](Player& child) {
            child.opens(PlayAll);
            child.solves();
            child.waitsFor("scoreboardLayer");
            child.waits(4);  // from then on a touch leads on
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
        // Nothing is solved in this second start, so the stars can only have been stored before
        // the app was killed.
        tablet.play([](Player&) { EXPECT_GT(QuizManager::getInstance()->getTotalStars(), 0); });
    }
}

TEST(QuizPage, ThePagesMusicGoesOnAndComesBackAfterAQuizWithMusicOfItsOwn) {
    // What is expected while one quiz is up: whether its own music plays, whether the page's tune
    // plays, and whether that tune was started anew for this quiz. A tune that merely goes on has
    // ofPage without begins.
    struct Music {
        bool own, ofPage, begins;
    };
    play::Tablet tablet;
    tablet.offers({"ThemesInteractionQuiz", "BalloonPopQuiz", "HopQuiz", "MusicInstrumentQuiz"});
    tablet.play([](Player& child) {
        child.opens(PlayAll);
        const std::string tune = ResourceLoader::getInstance()->getAudio("background_quiz");
        // The rows follow the order of the four quizzes offered above. The first plays its own
        // music, the second brings the page's tune back, the third lets it run on without a new
        // start, and during the fourth both are silent.
        for (const Music music : {Music{.own = true}, {.ofPage = true, .begins = true}, {.ofPage = true}, {}}) {
            child.waitsFor("quizLayer");
            child.waits(1);
            EXPECT_EQ(child.isPlaying("music/christmas"), music.own);
            EXPECT_EQ(child.isPlaying(tune), music.ofPage);
            EXPECT_EQ(child.heard(tune), music.begins);
            child.taps("nextButton");
        }
    });
}

TEST(QuizPage, AQuizThatHasNothingToPlayHearsNoTouch) {
    play::Tablet tablet;
    // The list of sets isn't empty, but its only entry is null.
    tablet.replaces("json/quiz/BalloonPopUnlimitedQuizV2.json", R"({"sets": [null]})");
    tablet.play([](Player& child) {
        child.opens("appprotocol://page?id=PlayGroundPage&q1={id=BalloonPopUnlimitedQuizV2}");
        for (int i = 0; i < 20; ++i) child.taps(stage().center());
        child.waitsForHome();
    });
}

TEST(QuizPage, ThreeWildHandsLoseNoStarsAndAlwaysGoOn) {
    play::play([](Player& child) {
        // The seed is fixed, so each run draws the same numbers.
        std::minstd_rand chance(7);
        const std::string balloons = "appprotocol://page?id=PlayGroundPage&q1={id=BalloonPopQuiz}";
        int finished = 0;
        events().on(GameLayer::GameLayerEvent_RaiseLevelCompleteEvent, 1, [&](void*) { ++finished; });
        child.opens(balloons);
        std::set<int> down;
        for (int i = 0; i < 3000; ++i) {
            const int finger = int(chance() % 3);
            const engine::Size screen = stage().visibleSize();
            // Braces evaluate from left to right, so x is drawn before y. With parentheses the
            // order would be open.
            const engine::Point place{float(chance() % int(screen.width)), float(chance() % int(screen.height))};
            // One call asks and forgets: erase gives 1 for a finger that is down, which is then
            // lifted, and 0 for one that is up, which is then put down and remembered.
            if (down.erase(finger))
                child.lifts(finger);
            else
                child.putsDown(place, *down.insert(finger).first);
            child.waits(0.05f);
            if (child.page() != balloons) child.opens(balloons);  // somebody hit the home button
            child.waitsFor("quizLayer", 1);
        }
        // Without this, two counts of zero would pass the comparison below.
        EXPECT_GT(finished, 5);
        EXPECT_EQ(QuizManager::getInstance()->getAppScore().nQuizPlayed, finished);
    });
}
