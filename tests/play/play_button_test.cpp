// The play button of the home page leads through all quizzes that the app offers, in the order of their list.
#include "quiz/framework/QuizBaseLayer.h"
#include "quiz/framework/rewards/StickerBoard2Layer.h"
#include "quiz/framework/session/QuizManager.h"
#include "services/JsonDictionary.h"
#include "tests/play/Player.h"
#include "tests/play/player/Screen.h"

#include <set>

using namespace WhApp;
using play::Player;

namespace {

constexpr float Moment = 1;  // seconds

// These are played to their end, which brings scoreboards and a sticker; the others are left by the next button.
const std::set<std::string> Solved = {"BalloonPopQuiz", "NumberCountQuiz", "FillShapeHolesQuiz", "HopQuiz"};

QuizBaseLayer* shownQuiz(const Player& child) {
    return dynamic_cast<QuizBaseLayer*>(child.sees("quizLayer"));
}

// A picture or a text of the game itself: neither its background nor the buttons and the hint on top of it.
bool showsSomethingToPlay(const Player& child, QuizBaseLayer* quiz) {
    const play::Nodes onTop =
        child.seesAll([quiz](Node* node) { return node->parent() == quiz && node->z() == Node::Topmost; });
    const auto isOfTheGame = [&](Node* node) {
        const auto holdsIt = [node](Node* top) { return play::isWithin(node, top); };
        const bool isThing = !play::ownPicture(node).empty() || dynamic_cast<Label*>(node);
        return isThing && play::isWithin(node, quiz) && node->worldBox().width < play::screen().width &&
               std::ranges::none_of(onTop, holdsIt);
    };
    return !child.seesAll(isOfTheGame).empty();
}

// It comes at once, and is still there to be played when the child has had a look.
void looksAt(Player& child, const std::string& id) {
    constexpr float Look = 2;
    const auto isShown = [&] {
        QuizBaseLayer* quiz = shownQuiz(child);
        return quiz && quiz->quizMetaInfo->id == id && showsSomethingToPlay(child, quiz);
    };
    child.waitsUntil(isShown, "to see something of " + id, Moment);
    child.waits(Look);
    child.waitsUntil(isShown, "for " + id + " to stay", Moment);
}

// Answers whether a sticker came in place of the scoreboard.
bool winsAndGoesOn(Player& child) {
    child.solves();
    child.waitsForScoreboard();
    child.waits(4);
    if (!child.sees<StickerBoard2Layer>()) {
        child.taps(Point{60, 60});
        return false;
    }
    child.taps("sticker_bird_set0_parrot");
    child.waits(1);
    child.tapsPicture("next_button_4");
    child.waitsUntil([&] { return !child.sees<StickerBoard2Layer>(); }, "for the stickers to go");
    return true;
}

}  // namespace

TEST(PlayButton, LeadsThroughAllOfferedQuizzesWithoutABlankScreen) {
    play::Tablet tablet;
    tablet.realLimit = 400;  // on a new machine it makes the stand-ins of every quiz
    tablet.play([](Player& child) {
        child.waitsForHome();
        std::vector<QuizMetaInfo*> offered = QuizManager::getInstance()->getAvailableQuizzes();
        JsonDictionary list;
        list.initWithDescription(files().text("json/quiz/TallycoveSupportedQuizList.json"));
        ASSERT_EQ(offered.size(), list.getItems("quizList").size()) << "one is not in QuizInfoStore.json";
        std::erase_if(offered, [](const QuizMetaInfo* quiz) { return quiz->skipPlay; });  // the tools for tracing data

        child.taps(Point{stage().center().x, 35});
        int stickers = 0;
        for (const QuizMetaInfo* quiz : offered) {
            looksAt(child, quiz->id);
            if (Solved.contains(quiz->id))
                stickers += winsAndGoesOn(child);
            else
                child.tapsPicture("next_button_4");  // a book has a "nextButton" of its own, for its pages
        }
        looksAt(child, offered.front()->id);
        EXPECT_GT(stickers, 0);
    });
}
