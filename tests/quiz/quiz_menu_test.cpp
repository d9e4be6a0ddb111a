/*
 * Checks the navigation menu of a quiz on a stage of 568 by 320: its home and next buttons, the
 * question bubble and the hint. The fixture ships the menu's pictures first, then open() puts a
 * layer on the scene and draws the menu. Taps at fixed places raise events on the scene, and what
 * was heard gathers in one list that the tests compare. Time moves on just by stage().play(), so
 * delays are checked by adding up seconds.
 */
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "tests/quiz/quiz_table.h"

namespace WhApp {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class QuizMenu : public QuizTable {
protected:
    struct Slow : Settings {
        int getHomeButtonAppearTime() override { return 1; }
        int getHomeButtonActivationTime() override { return 2; }
    };

    QuizMenu() {
        for (const char* name : {"common/chrome/buttons/home_button_5", "common/chrome/buttons/next_button_4",
                                 "common/chrome/quiz/button_hint"})
            picture(name, 38, 38);
        picture("common/chrome/quiz/question_bar", 300, 40);
        picture("common/chrome/quiz/question_bang", 30, 30);
        picture("common/chrome/quiz/hint_bubble_small", 46, 46);
        // The base fixture listens for level complete and skip but not for quit, so quit is
        // written down here under a short word.
        stage().scene()->on(GameLayer::GameLayerEvent_RaiseGameQuitEvent, [this](void*) { heard.push_back("quit"); });
    }
    static QuizBaseLayer* open(bool withQuestion, const std::string& hint = "") {
        QuizBaseLayer* quiz = make<QuizBaseLayer>();
        stage().scene()->add(quiz);
        quiz->renderNavigationMenu("Which is red?", "", "", "", hint, withQuestion);
        stage().play(0.1f);
        return quiz;
    }
    static void tapAt(Point place) {
        tap(place);
        stage().play(0.5f);
    }
    static constexpr Point Home{24, 25}, Next{544, 25};
};

TEST_F(QuizMenu, homeLeavesAndNextSkips) {
    open(false);
    tapAt(Home);
    EXPECT_THAT(heard, ElementsAre("quit"));
    tapAt(Next);
    EXPECT_THAT(heard, ElementsAre("quit", GameLayer::GameLayerEvent_RaiseGameSkipEvent));
}

TEST_F(QuizMenu, buttonsWaitForTheirTime) {
    Slow slow;
    // The manager is given the address of a local, so the fixture's own settings go back in at the
    // end, before slow is destroyed.
    AppManager::get()->setConfigInstance(&slow);
    QuizBaseLayer* quiz = open(false);
    Node* home = DomUtils::querySelectorLike(quiz, "homeButton");
    EXPECT_EQ(home->opacity(), 0);
    tapAt(Home);
    stage().play(1.6f);
    EXPECT_EQ(home->opacity(), 255);
    // About 2.2 seconds have gone by (0.1 + 0.5 + 1.6): the button is fully visible but doesn't
    // answer yet. The tap at about 4.2 seconds does count.
    tapAt(Home);
    EXPECT_THAT(heard, Not(Contains("quit")));
    stage().play(1.5f);
    tapAt(Home);
    EXPECT_THAT(heard, Contains("quit"));
    AppManager::get()->setConfigInstance(&settings);
}

TEST_F(QuizMenu, theQuestionComesUpForAWhile) {
    QuizBaseLayer* quiz = open(true, picture("hint", 400, 400));
    EXPECT_LT(quiz->questionBubble->worldBox().maxY(), 0);
    EXPECT_GT(quiz->hintBubble->children().front()->scale(), 0);  // also of a large picture
    EXPECT_TRUE(Rect(0, 0, 568, 320).contains(quiz->hintBubble->worldBox().center()));

    quiz->showQuestionBubble("");
    stage().play(3);
    // The bubble must be gone 5.1 seconds after the first call. That is just 2.1 seconds after
    // this one, so a restarted wait would show up below.
    quiz->showQuestionBubble("");  // doesn't begin anew
    EXPECT_GE(quiz->questionBubble->worldBox().minY(), 0);
    stage().play(2.1f);
    EXPECT_LT(quiz->questionBubble->worldBox().maxY(), 0);
    EXPECT_FALSE(quiz->isQuestionBubbleShown);

    quiz->removeNavigationMenu();
    tapAt(Home);
    EXPECT_THAT(heard, ElementsAre());
}

TEST_F(QuizMenu, withoutAQuestionThereIsNoneToHide) {
    TestQuiz* silent = play([](AttributeQuizSchema& q) { q.showQuestionBubble = false; });
    // There is no bubble to hide here, and the call must get by without one.
    silent->hideQuestionBubble();
    stage().play(2);
    EXPECT_EQ(silent->createHintBubble("any.png"), nullptr);
}

TEST_F(QuizMenu, aQuizThatIsOutOfTouchStillHearsOfItsScoreboard) {
    struct Listening : QuizBaseLayer {
        int boards = 0;
        void onShowScoreBoardEvent() override { ++boards; }
    };
    Listening* quiz = make<Listening>();
    stage().scene()->add(quiz);
    // Turning touches off must leave the event subscription alone. Taking the layer off the scene
    // is what ends it, so the second event doesn't raise the count.
    quiz->disableTouches();
    events().send(GameLayer::GameLayerEvent_RaiseScoreBoardCalledEvent);
    EXPECT_EQ(quiz->boards, 1);
    quiz->remove();
    events().send(GameLayer::GameLayerEvent_RaiseScoreBoardCalledEvent);
    EXPECT_EQ(quiz->boards, 1);
}

}  // namespace
}  // namespace WhApp
