// The parents' page: its tabs, and what they say about the child.
#include "common/ProtocolHandler.h"
#include "controls/ui/DomUtils.h"
#include "page/ParentsControlV2.h"
#include "quiz/framework/session/QuizManager.h"
#include "storage/DataStore.h"
#include "tests/support/ParentsDocument.h"

namespace WhApp {

using testing::ElementsAre;

namespace {

struct Tabs : testing_support::OnStage {
    // The items have to be set before populate(), which builds the tabs from them and opens the
    // first one.
    WhTabWidget* show(std::vector<WhTabItemSchema> items) {
        auto* tabs = onScene(WhTabWidget::create(357, 320));
        tabs->setMainTabItems(std::move(items));
        tabs->populate();
        return tabs;
    }
    // The name is noted when the content is made, not when the tab is set up, so "said" counts how
    // often a tab was really built. At 900 points the content is higher than the widget's 320,
    // which leaves something to scroll. The function holds this fixture's address and mustn't
    // outlive it.
    std::function<Node*()> content(std::string name, Size size = {300, 900}) {
        return [this, name, size] {
            said.push_back(name);
            return div::create(size);
        };
    }
    // The pictures have their size in their names, so the width tells which of a tab's two
    // pictures is showing.
    static Size pictureSize(const WhTabWidget* tabs, std::size_t index) {
        return DomUtils::querySelectorAll(tabs, WhTabWidget::tabItemSpriteSelector).at(index)->contentSize();
    }
};

struct ParentsPage : testing_support::ParentsDocument {
    using ParentsDocument::ship;
    // A function of this name hides those of the base, which is why the using-declaration above is
    // needed for the call with three arguments.
    void ship(const std::string& sections, const std::string& excluded = "") {
        ship("parentscorner_V2_Android.json", sections, excluded);
    }
    // Makes another page at each call and leaves the earlier ones in the scene, so look things up
    // in the page that is returned, not in the scene.
    ParentsControlV2* open() {
        auto* page = ParentsControlV2::create();
        scene->add(page);
        stage().step();
        return page;
    }
    // Takes the way of a saved score: it is written under the key and then read back. Without the
    // second step the one QuizManager would go on with the score it already has. The new list
    // replaces the old one as a whole.
    static void hasPlayed(std::map<std::string, QuizStats> quizzes) {
        AppManager::userSettings()->setKey(QuizManager::AppScoreDbKey,
                                           QuizManager::serializeAppScore({.quizList = std::move(quizzes)}));
        QuizManager::getInstance()->pullScoreFromDisk();
    }
    static std::size_t tabCount(const Node* page) {
        return DomUtils::querySelectorAll(page, WhTabWidget::tabItemSelector).size();
    }
};

// One member of the document's JSON and not a whole object, so tests can join further sections to
// it with commas.
constexpr const char* BothTabs =
    R"({"id": "main_tabs", "list": [{"id": "child_progress", "imgSrc": "100x30.png"},
                                    {"id": "moreapps", "imgSrc": "100x30.png"}]})";

}  // namespace

// --- tabs

TEST_F(Tabs, AreMadeAnewWhenOpenedAndStayWhileTheyAreOpen) {
    // The open tab shows its second picture, 104 wide, and goes back to the first, 100 wide, when
    // it is left. The other tab has no second picture and stays at 90 even when it is open.
    WhTabWidget* tabs = show({{"100x30.png", "104x30.png", content("a"), ""}, {"90x30.png", "", content("b"), ""}});
    EXPECT_THAT(said, ElementsAre("a"));
    EXPECT_EQ(pictureSize(tabs, 0).width, 104);
    tabs->getScrollView()->jumpToPercent(50);
    // Opening the tab that is already open must do nothing, or a parent would lose the place they
    // had scrolled to. Opening another begins at the top again.
    tabs->populateTabContentsAtIndex(0);
    EXPECT_EQ(tabs->getScrollView()->percent(), 50);
    tabs->populateTabContentsAtIndex(1);
    EXPECT_EQ(tabs->getScrollView()->percent(), 0);
    EXPECT_EQ(pictureSize(tabs, 0).width, 100);
    EXPECT_EQ(pictureSize(tabs, 1).width, 90);
    tabs->populateTabContentsAtIndex(0);
    EXPECT_THAT(said, ElementsAre("a", "b", "a"));
    // The content of the tab that was left has to be taken out, or the contents would pile up in
    // the scroll view.
    EXPECT_EQ(tabs->getScrollView()->container()->childCount(), 1u);
}

TEST_F(Tabs, WithoutContentRunTheirActionOrNothing) {
    // Static, because the handler stays registered after this test has ended and mustn't point to
    // a dead local. It is set to 0 by hand, since a static keeps its value if the test is
    // repeated.
    static int executed;
    executed = 0;
    ProtocolHandler::getInstance()->registerwithProtocolHandler("counted://", [](const std::string&) {
        ++executed;
        return true;
    });
    WhTabWidget* tabs = show({{"a.png", "", content("a"), ""}, {"b.png", "", {}, "counted://go"}, {"c.png"}});
    // An action runs at each tap, hence twice for tab 1. Tab 2 has neither content nor action, and
    // 3 and -1 lie outside the list; none of them may move the active tab away from 0.
    for (int index : {1, 1, 2, 3, -1}) tabs->populateTabContentsAtIndex(index);
    EXPECT_EQ(executed, 2);
    EXPECT_EQ(tabs->getActiveTabIndex(), 0);
    EXPECT_THAT(said, ElementsAre("a"));
}

// --- the child's progress

TEST(ParentsTexts, TellTimesAndCounts) {
    // Zero is a dash, not "00:00:00". 3725 seconds are 1 * 3600 + 2 * 60 + 5. The hours don't
    // start over after a day, and they grow to three digits at 360000.
    for (auto [seconds, text] : {std::pair(0, "-"),
                                 {59, "00:00:59"},
                                 {60, "00:01:00"},
                                 {3725, "01:02:05"},
                                 {86400, "24:00:00"},
                                 {360000, "100:00:00"}})
        EXPECT_EQ(ParentsControlV2::getChildProgressAVTStatString(seconds), text);
    EXPECT_EQ(ParentsControlV2::getChildProgressStatString(0), "-");
    EXPECT_EQ(ParentsControlV2::getChildProgressStatString(12), "12");
}

TEST(ParentsGraph, BeginsOnItsAxes) {
    // The axes cross at 50, 30, which leaves 200 by 100 points of the 250 by 130. An accuracy of 0
    // lies on the lower axis and 100 at the top, at 130; two results are 200 / 2 = 100 points
    // apart.
    EXPECT_THAT(ParentsControlV2::getGraphPoints({{.accuracyPercentage = 0}, {.accuracyPercentage = 100}}, {250, 130}),
                ElementsAre(Point{50, 30}, Point{150, 130}));
    EXPECT_THAT(ParentsControlV2::getGraphPoints({}, {250, 130}), ElementsAre());
}

TEST_F(ParentsPage, ListsEachQuizWithItsAverageTime) {
    // An exclusion works by the full title's id. "Shown" lacks the beginning of such an id, so
    // that quiz keeps its row, while "Hidden" loses its row although it was played.
    ship(BothTabs, R"("tiletitle_Tallycove_Hidden", "Shown")");
    // The average is taken over the games played, not over the attempts: 120 seconds in 2 games
    // make a minute, where 8 attempts would make 15 seconds.
    hasPlayed(
        {{"Played",
          {.totalAttempts = 8, .correctAttempts = 6, .wrongAttempts = 2, .totalTimeSpent = 120, .nQuizPlayed = 2}},
         {"CountsOnlyMistakes", {.totalAttempts = 1, .wrongAttempts = 1, .totalTimeSpent = 9, .nQuizPlayed = 1}},
         {"Hidden", {.nQuizPlayed = 1}},
         {"Shown", {}}});
    std::vector<std::string> rows;
    for (const StatsTableItemSchema& row : open()->getChildProgressData())
        rows.push_back(row.titleText + " " + row.playedText + " " + row.totalAttemptsText + " " +
                       row.correctAttemptsText + " " + row.incorrectAttemptsText + " " + row.averageTimeText);
    // The first row belongs to no quiz and is dropped. Erasing from an empty vector would be
    // undefined, so the test has to stop here if there are no rows.
    ASSERT_FALSE(rows.empty());
    rows.erase(rows.begin());
    EXPECT_THAT(rows,
                ElementsAre("#tiletitle_Tallycove_CountsOnlyMistakes 1 1 - - 00:00:09",
                            "#tiletitle_Tallycove_Played 2 8 6 2 00:01:00", "#tiletitle_Tallycove_Shown - - - - -"));
}

TEST_F(ParentsPage, TheTableFillsWhatIsVisibleAndScrollsWhenItIsLonger) {
    ship(BothTabs);
    auto table = [&](int quizzes) {
        std::map<std::string, QuizStats> played;
        // Quizzes with empty statistics are enough, since they get a row too.
        for (int i = 0; i < quizzes; ++i) played[std::to_string(i)] = {};
        hasPlayed(played);
        return open();
    };
    ParentsControlV2* page = table(3);
    const float visible = page->getTabWidget()->getScrollViewSize().height;
    // Three quizzes would need just 30 + 3 * 20 + 2 = 92 points, so the visible height decides.
    // For fifty it is the rows: 30 + 1000 + 2 = 1032.
    EXPECT_EQ(page->createChildsProgressLayout()->contentSize().height, std::trunc(visible) + 2);
    EXPECT_EQ(table(50)->createChildsProgressLayout()->contentSize().height, 30 + 50 * 20 + 2);
}

// --- more apps, and what is missing

TEST_F(ParentsPage, MoreAppsStandInRowsOfThreeAboveSixLinks) {
    // Four apps need a second row of three. Of the seven links six are used, in rows of 3, 2 and
    // 1, and the seventh is left out.
    ship(BothTabs + ("," + section("moreapps", 4)) + "," + section("social", 7));
    ParentsControlV2* page = open();
    EXPECT_EQ(page->createMoreAppsLayout()->contentSize().height, 260);
    std::vector<std::size_t> buttons;
    for (const auto& row : page->createSocialLayout()->children()) buttons.push_back(row->childCount());
    EXPECT_THAT(buttons, ElementsAre(3, 2, 1));
}

TEST_F(ParentsPage, SettingsTakeTabsAway) {
    ship(BothTabs);
    EXPECT_EQ(tabCount(open()), 2u);
    // Settings count when a page is built, so each change is followed by a new page.
    settings.moreApps = false;
    EXPECT_EQ(tabCount(open()), 1u);
    settings.progress = false;
    EXPECT_EQ(tabCount(open()), 0u);
}

TEST_F(ParentsPage, OpensWithoutItsDocument) {
    // Nothing was shipped. The page has to do without tabs, but the button that leads home must be
    // there, or a parent would be stuck.
    ParentsControlV2* page = open();
    EXPECT_EQ(tabCount(page), 0u);
    EXPECT_TRUE(DomUtils::querySelector(page, "homeButtonSp"));
}

}  // namespace WhApp
