// A grown-up in the parents' part of the app.
#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/ProtocolHandler.h"
#include "controls/dialogs/ParentsControl.h"
#include "controls/dialogs/WhLabel.h"
#include "page/ParentsControlV2.h"
#include "page/WhTabWidget.h"
#include "quiz/framework/session/QuizManager.h"
#include "storage/DataStore.h"
#include "tests/play/grown_ups.h"

#include <set>

using namespace WhApp;
using play::passesTheGate;
using play::Player;
using testing::HasSubstr;
using testing::Not;

namespace {

// Works from the home page and goes through the gate. A failed ASSERT returns from here, but the
// calling test goes on.
void opensTheParentsPage(Player& parent) {
    parent.waitsForHome();
    parent.taps("parents_section");
    passesTheGate(parent);
    ASSERT_EQ(parent.page(), ProtocolHandler::ParentsControlV2);
}

// The child has played for some weeks.
void findsProgress() {
    AppScore score;
    int seed = 7;
    for (const char* id : {"BalloonPopQuiz", "OddOneOut", "MatchTheShadow", "CountItem", "JigsawPuzzle", "MemoryGame",
                           "WhatComesNext", "SortItOut", "TrickyMaze", "LearnToWrite", "HiddenItems", "BingoQuizV2",
                           "FeedTheSharkQuiz", "SightWordsMatchShadow", "NumberCountQuiz", "UnderwaterCatchQuiz"}) {
        // Made-up figures that are the same on every run. The first quiz gets seed 7 * 31 % 101 =
        // 15, so it was played 15 % 9 = 6 times, with 30 right, 3 * 6 = 18 wrong and 6 * 55 = 330
        // as its time. None of the 16 comes out as unplayed.
        seed = seed * 31 % 101;
        const int played = seed % 9, right = played * 5, wrong = seed % 4 * played;
        score.quizList[id] = {.totalAttempts = right + wrong,
                              .correctAttempts = right,
                              .wrongAttempts = wrong,
                              .totalTimeSpent = played * (40 + seed),
                              .nQuizPlayed = played};
    }
    // Written to the settings first and then read back, because the quiz manager works on its own
    // copy and wouldn't notice the change.
    AppManager::userSettings()->setKey(QuizManager::AppScoreDbKey, QuizManager::serializeAppScore(score));
    QuizManager::getInstance()->pullScoreFromDisk();
}

}  // namespace

TEST(Parents, SwitchTheMusicOffLookAtTheProgressAndGoHome) {
    // The tablet is made anew for each frame, so the music switch starts untouched both times.
    for (Size frame : {Size{1366, 768}, Size{1024, 768}}) {
        play::Tablet tablet(frame);
        tablet.play([&](Player& parent) {
            parent.waitsForHome();
            findsProgress();
            opensTheParentsPage(parent);
            const auto switches = parent.seesAll("music");  // for sounds, and below it for music
            ASSERT_EQ(switches.size(), 2u);
            // The order matters: the second switch is the music, and the sounds must stay on.
            parent.taps(switches[1]);
            parent.waits(0.5f);
            EXPECT_FALSE(AudioManager::getInstance()->isMusicEnabled());
            EXPECT_TRUE(AudioManager::getInstance()->isSoundEnabled());

            EXPECT_TRUE(parent.seesText("Balloons"));
            std::vector<std::string> played;
            // A dash stands for a quiz that was not played. More than ten rows must show figures
            // from the made-up progress.
            for (const StatsTableItemSchema& row : parent.sees<ParentsControlV2>()->getChildProgressData())
                if (row.playedText != "-") played.push_back(row.titleText);
            EXPECT_GT(played.size(), 10u);
            // On the narrower frame there is less room, and the table must not reach under the
            // home button.
            EXPECT_FALSE(parent.sees("homeButtonSp")->worldBox().intersects(parent.sees<WhTabWidget>()->worldBox()));
            parent.takesPicture("parents_" + std::to_string(int(frame.width)));
            parent.taps("homeButtonSp");
            parent.waitsUntil([&] { return parent.sees("parents_section"); }, "for the home page");
            // The app ends without a farewell, so the setting must have been saved when the switch
            // was tapped.
            parent.killsTheApp();
        });
        // The same tablet again, with what the first run stored on it.
        tablet.play([](Player& parent) {
            parent.waitsForHome();
            EXPECT_FALSE(AudioManager::getInstance()->isMusicEnabled());
            EXPECT_TRUE(AudioManager::getInstance()->isSoundEnabled());
        });
    }
}

TEST(Parents, CanReadEveryRowWhenAllQuizzesArePlayed) {
    play::playOnBothFrames([](Player& parent) {
        parent.waitsForHome();
        AppScore score;
        // Every quiz gets long numbers, which leave the least room for its title.
        for (const QuizMetaInfo* quiz : QuizManager::getInstance()->getAvailableQuizzes())
            score.quizList[quiz->id] = {.totalAttempts = 12843,
                                        .correctAttempts = 12476,
                                        .wrongAttempts = 367,
                                        .totalTimeSpent = 9000,
                                        .nQuizPlayed = 40};
        AppManager::userSettings()->setKey(QuizManager::AppScoreDbKey, QuizManager::serializeAppScore(score));
        QuizManager::getInstance()->pullScoreFromDisk();
        opensTheParentsPage(parent);
        parent.takesPicture("all played");

        // Titles are struck off as their labels turn up; the test is done when none is left.
        // Quizzes that share a title count as one.
        std::set<std::string> unread;
        for (const StatsTableItemSchema& row : parent.sees<ParentsControlV2>()->getChildProgressData())
            unread.insert(row.titleText);
        const Point middle = parent.middleOf(parent.sees<WhTabWidget>());
        // The limit keeps the test from swiping for ever if a title never shows.
        for (int swipes = 0; swipes < 40 && !unread.empty(); ++swipes) {
            for (Node* node : parent.seesAll([](Node* node) { return dynamic_cast<Label*>(node) != nullptr; })) {
                const auto* label = static_cast<Label*>(node);
                // Erasing gives 0 for a label that is no title or was read before, so each title
                // is measured once.
                if (!unread.erase(label->text())) continue;
                // A fresh label with the same text and size tells the width the title needs. If
                // the one in the table is narrower, part of the title is cut off or wrapped.
                const float needed = WhLabel::createTextLabel(label->text(), label->fontSize())->contentSize().width;
                EXPECT_LE(needed, label->contentSize().width) << label->text() << " needs more than its one line";
            }
            // Drags the table up by 160, from 80 below the middle to 80 above it, to bring up the
            // rows further down.
            parent.putsDown(middle - Point{0, 80});
            parent.movesTo(middle + Point{0, 80});
            parent.waits(0.3f);  // so that the table doesn't glide on
            parent.lifts();
        }
        EXPECT_THAT(unread, testing::IsEmpty());
    });
}

TEST(Parents, AreAskedBeforeAnythingLeavesTheApp) {
    play::play([](Player& parent) {
        opensTheParentsPage(parent);
        // The second tab holds the links and the other apps.
        parent.taps(parent.seesAll(WhTabWidget::tabItemSelector).at(1));
        parent.waits(0.5f);
        parent.takesPicture("parents_more_apps");
        for (const char* button : {"rateus", "Fennimoor", "Oakumbra", "Quillhaven", "facebook", "twitter", "youtube",
                                   "facebook_share", "share", "website"}) {
            parent.taps(button);
            parent.waits(0.5f);
            EXPECT_TRUE(parent.sees<Flyout>()) << button;
            // Going back closes the question and must leave the parents' page open, so that the
            // next button can be tried.
            parent.pressesBack();
            EXPECT_FALSE(parent.sees<Flyout>()) << button;
        }
        EXPECT_EQ(parent.page(), ProtocolHandler::ParentsControlV2);
        // Ten questions were asked and none was answered with OK, so nothing may have been opened.
        EXPECT_THAT(parent.log(), Not(HasSubstr("openUrl")));
        parent.taps("website");
        parent.waits(0.5f);
        // Now the question is answered, and the address must go out.
        parent.taps(parent.seesText("OK"));
        EXPECT_THAT(parent.log(), HasSubstr("openUrl https://www.wrenhollow.example"));
        parent.taps("facebook_share");
        parent.waits(0.5f);
        parent.taps(parent.seesText("OK"));
        // Sharing asks once: after OK there must not be another question on top.
        EXPECT_FALSE(parent.sees<Flyout>()) << "a second gate";
        EXPECT_THAT(parent.log(), HasSubstr("shareOnFacebook https://www.wrenhollow"));
        parent.pressesBack();
        EXPECT_TRUE(parent.sees("parents_section"));
    });
}

TEST(Parents, OpenTheirCornerBehindTheGate) {
    play::play([](Player& parent) {
        parent.waitsForHome();
        const std::string home = parent.page();
        parent.opens("appprotocol://parentscontrol");
        // Opening the corner by its address must bring up the gate first and not the corner
        // itself.
        EXPECT_FALSE(parent.sees<ParentsControl>());
        passesTheGate(parent);
        ASSERT_TRUE(parent.sees<ParentsControl>());
        parent.takesPicture("parents_corner");
        // The first switch is the one for sounds, as on the parents' page.
        parent.taps(parent.seesAll("music").at(0));
        EXPECT_FALSE(AudioManager::getInstance()->isSoundEnabled());
        parent.pressesBack();
        EXPECT_FALSE(parent.sees<ParentsControl>());
        // The corner lies over the home page, so closing it leads to no other page.
        EXPECT_EQ(parent.page(), home);
    });
}
