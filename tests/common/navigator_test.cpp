/*
 * Moves through pages by address, reload and back key, and compares the page that is shown with
 * the stack that forms the way back. A change of page takes effect with a step of the stage, so
 * tests that call the navigator directly take one before they look at the page. Some tests
 * register their own builders in the factory, to get pages that report early, are missing or lie
 * on top of others. The last tests put overlays over a page and check who hears the back key,
 * which goes to the newest one first.
 */
#include "common/AudioManager.h"
#include "common/BackKey.h"
#include "common/PlatformServices.h"
#include "common/ProtocolHandler.h"
#include "controls/dialogs/Flyout.h"
#include "platform/Instrumentation.h"
#include "tests/common/shell.h"

#include <set>

using namespace WhApp;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Navigation = Shell;

TEST_F(Navigation, GoesForthAndBack) {
    Navigator::navigateToHome();
    goTo(page("QuizPage"));
    goTo(page("StoryPage"));
    EXPECT_THAT(Navigator::navStack(), ElementsAre(Home, page("QuizPage"), page("StoryPage")));
    // Home, quiz and story make three. Counted here because the reload below follows.
    EXPECT_EQ(AppManager::getPageViewCount(), 3);

    Navigator::reloadCurrentPage();
    stage().step();
    EXPECT_EQ(shown(), page("StoryPage"));
    EXPECT_EQ(Navigator::navStack().size(), 3u);

    EXPECT_TRUE(Navigator::navigateBack());
    stage().step();
    EXPECT_EQ(shown(), page("QuizPage"));
    EXPECT_TRUE(Navigator::navigateBack());
    stage().step();
    EXPECT_EQ(shown(), Home);
    EXPECT_THAT(Navigator::navStack(), ElementsAre(Home));

    // With only home left there is nowhere to go: the call returns false and the app quits.
    EXPECT_FALSE(Navigator::navigateBack());
    EXPECT_TRUE(stage().isQuitting());
}

TEST_F(Navigation, APageOnTheWayBackIsTakenUpAgain) {
    // The second visit to the quiz page cuts the stack back to its first entry, so the story page
    // drops out instead of the quiz page being listed twice.
    for (const std::string& uri : {std::string(Home), page("QuizPage"), page("StoryPage"), page("QuizPage")}) goTo(uri);
    EXPECT_EQ(shown(), page("QuizPage"));
    EXPECT_THAT(Navigator::navStack(), ElementsAre(Home, page("QuizPage")));
}

TEST_F(Navigation, TheCurrentUriLeadsToTheSamePageAnew) {
    goTo(page("QuizPage"));
    // The reference keeps the old scene alive. Without it the new scene could be given the same
    // address, and the comparison below would prove nothing.
    const Ref<Scene> first = stage().scene();
    goTo(PlatformServices::getInstance()->currentUri);
    EXPECT_NE(stage().scene(), first.get());
    EXPECT_EQ(shown(), page("QuizPage"));
}

TEST_F(Navigation, WhatAPageReportsWhileItIsBuiltComesAfterTheChangeOfPage) {
    BigFactory::getInstance()->registerwithFactory("Eager", [](const std::string&, const std::string&) {
        // Runs while the page is still being built, before the navigator has it. The click must
        // nevertheless be reported after pageout and pagein, or it would be counted for the page
        // before.
        Instrumentation::getInstance()->logEvent(EventType::click);
        return BaseScene::create();
    });
    goTo(Home);
    platform.reports.clear();
    Navigator::navigateToScene("Eager");
    EXPECT_THAT(platform.reports, ElementsAre("pageout", "pagein context=appprotocol://scene/?id=Eager", "click"));
}

TEST_F(Navigation, AGateCarriesOutTheUriThatWasSetForItOnce) {
    goTo(Home);
    ProtocolHandler* handler = ProtocolHandler::getInstance();
    handler->setUri(page("QuizPage"));
    handler->execute(std::string(ProtocolHandler::NoAction));  // meanwhile
    // The first accept uses up the address, and the second finds nothing left to do. That is why
    // the views stay at 2, home and quiz. The NoAction above must not overwrite the address that
    // is waiting.
    handler->promoParentalInterceptAccept();
    handler->defaultParentalInterceptAccept();
    stage().step();
    EXPECT_EQ(shown(), page("QuizPage"));
    EXPECT_EQ(AppManager::getPageViewCount(), 2);
    EXPECT_THAT(platform.reports, testing::Contains("FlyoutButtonClick buttonName=acceptButton"));
}

TEST_F(Navigation, TheSplashIsNeverOnTheWayBack) {
    Navigator::navigateToSplashScreen();
    stage().step();
    ASSERT_TRUE(stage().scene());
    EXPECT_THAT(Navigator::navStack(), IsEmpty());
}

TEST_F(Navigation, APageThatIsntThereChangesNothing) {
    goTo(Home);
    goTo(page("QuizPage"));
    const int views = AppManager::getPageViewCount();
    // Takes the quiz page off the stack before the target is known to exist. As the target can't
    // be built, the entry has to be put back, or the page on the screen would be missing from its
    // own way back.
    Navigator::popNavStack();  // as a game does before it goes on to the next one
    goTo(page("NotBuiltYet"));
    EXPECT_EQ(shown(), page("QuizPage"));
    EXPECT_THAT(Navigator::navStack(), ElementsAre(Home, page("QuizPage")));
    EXPECT_EQ(PlatformServices::getInstance()->currentUri, page("QuizPage"));
    EXPECT_EQ(AppManager::getPageViewCount(), views);

    EXPECT_FALSE(Navigator::navigateToLayer("appprotocol://layer?id=NotBuiltYet"));
}

TEST_F(Navigation, APageThatALinkOpensDuringTheGoodbyeLeadsHome) {
    goTo(Home);
    Navigator::navigateToExitAppScreen();
    stage().step();
    goTo(page("QuizPage"));
    // The goodbye screen isn't on the stack, so no page lies before the quiz page. Back must go
    // home here instead of quitting.
    pressBack();
    EXPECT_EQ(shown(), Home);
}

TEST_F(Navigation, AnImpatientSecondTapLeavesTheWayBackAsItIs) {
    goTo(Home);
    goTo(page("QuizPage"));
    // With true the new page takes the place of the current one. The second tap comes before the
    // stage has stepped, and must not replace a further entry: home would be lost.
    for (int tap = 0; tap < 2; ++tap) Navigator::navigateToUri(page("StoryPage"), true);
    stage().step();
    EXPECT_THAT(Navigator::navStack(), ElementsAre(Home, page("StoryPage")));
}

TEST_F(Navigation, ThePageBeforeMayBeGone) {
    addPage("Pack");
    for (const std::string& uri : {std::string(Home), page("Pack"), page("QuizPage")}) goTo(uri);
    // Registering the name again replaces its builder, and this one returns no page. Going back
    // then skips the entry and drops it from the stack.
    BigFactory::getInstance()->registerwithFactory("Pack",
                                                   [](const std::string&, const std::string&) { return nullptr; });
    pressBack();
    EXPECT_EQ(shown(), Home);
    EXPECT_THAT(Navigator::navStack(), ElementsAre(Home));
}

// Whatever a child does, the way back ends with the page that is shown and holds no page twice.
TEST_F(Navigation, KeepsTheWayBackInAnyOrder) {
    // A fixed seed makes the same moves in each run, so a failure can be repeated.
    seedRandom(7);
    Navigator::navigateToHome();
    stage().step();
    // The quiz page with a parameter is an address of its own and gets its own entry, while
    // "Nowhere" can't be built.
    const std::string places[] = {page("QuizPage"), page("StoryPage"), page("QuizPage&more=1"), page("Nowhere"), Home};
    for (int move = 0; move < 3000; ++move) {
        const std::vector<std::string> before = Navigator::navStack();
        // From here to the end of the loop this name hides the function page(), which is why the
        // places are made before the loop.
        const std::string page = before.back(), place = places[randomBelow(5)];
        const bool isThere = place.find("Nowhere") == place.npos;
        const int kind = int(randomBelow(6));
        SCOPED_TRACE(std::to_string(kind) + " from " + page + " to " + place);
        // A place that isn't there leaves the current page on the screen.
        std::string expected = isThere ? place : page;
        switch (kind) {
            case 0:
                Navigator::navigateToUri(place);
                break;
            case 1:
                Navigator::navigateToUri(place, true);
                break;
            case 2:
                // The same as a game that leaves its entry before it opens the next page; with
                // "Nowhere" the popped entry must come back.
                Navigator::popNavStack();
                Navigator::navigateToUri(place);
                break;
            case 3:
                Navigator::reloadCurrentPage();
                expected = page;
                break;
            case 4:
                // Going back from the only page would quit the app, so this move is left out
                // together with its checks.
                if (before.size() < 2) continue;
                pressBack();
                expected = before[before.size() - 2];
                break;
            default:
                Navigator::navigateToHome();
                expected = Home;
        }
        stage().step();
        ASSERT_EQ(shown(), expected);
        ASSERT_EQ(Navigator::navStack().back(), expected);
        // A set drops duplicates, so equal sizes mean that no page is listed twice.
        ASSERT_EQ(std::set<std::string>(Navigator::navStack().begin(), Navigator::navStack().end()).size(),
                  Navigator::navStack().size());
        ASSERT_TRUE(kind != 4 || Navigator::navStack().size() == before.size() - 1);
        // For the three kinds that open a place, a missing one leaves the whole stack as it was,
        // not just its last entry.
        ASSERT_TRUE(isThere || kind > 2 || Navigator::navStack() == before);
    }
}

TEST_F(Navigation, AnOverlayKeepsThePage) {
    BigFactory::getInstance()->registerwithFactory(
        "Overlay", [](const std::string&, const std::string&) { return Layer::create(); });
    goTo(Home);
    goTo("appprotocol://layer?id=Overlay&transition=flyIn_Top");
    EXPECT_EQ(shown(), Home);
    // The overlay becomes a child of the scene that is already there, so neither the shown page
    // nor the way back changes.
    EXPECT_EQ(stage().scene()->childCount(), 1u);
    EXPECT_THAT(Navigator::navStack(), ElementsAre(Home));
}

TEST_F(Navigation, LeavingTheHomePage) {
    goTo(Home);
    pressBack();  // the exit screen is switched off
    EXPECT_TRUE(stage().isQuitting());

    startAnew();
    settings.keys["appExitScreenSupport"] = "true";
    goTo(Home);
    pressBack();
    EXPECT_FALSE(stage().isQuitting());
    EXPECT_EQ(shown(), "appprotocol://scene/?id=exitAppScreen");
    EXPECT_THAT(Navigator::navStack(), IsEmpty());
}

TEST_F(Navigation, TheBackKeyTellsThatItLeadsHome) {
    int told = 0;
    Ref<Listener> listener = events().on("userEnteredHomepageOnBackKeyPress", 1, [&](void*) { ++told; });
    for (const std::string& uri : {std::string(Home), page("QuizPage"), page("StoryPage")}) goTo(uri);
    pressBack();
    EXPECT_EQ(told, 0);
    pressBack();
    EXPECT_EQ(told, 1);
    EXPECT_EQ(shown(), Home);
    // The function refers to a local counter, so it must not stay registered after the test.
    listener->remove();
}

TEST_F(Navigation, TheNewestOverlayHearsTheBackKeyFirst) {
    goTo(Home);
    goTo(page("QuizPage"));
    const auto open = [] {
        Flyout* flyout = make<Flyout>("test", "title", "message", nullptr);
        flyout->show();
        return Ref<Flyout>(flyout);
    };
    Ref<Flyout> first = open(), second = open();
    stage().step();
    // The page itself counts as 1, and each open flyout adds one.
    EXPECT_EQ(Navigator::getBackkeyDepth(), 3);
    pressBack();
    EXPECT_FALSE(second->parent());
    EXPECT_TRUE(first->parent());
    pressBack();
    EXPECT_FALSE(first->parent());
    // Closed flyouts live on while these references hold them. They are let go before the depth is
    // checked, which is then back to the 1 of the page.
    second = first = nullptr;
    stage().step();
    EXPECT_EQ(Navigator::getBackkeyDepth(), 1);
    EXPECT_EQ(shown(), page("QuizPage"));
    pressBack();
    EXPECT_EQ(shown(), Home);
}

TEST_F(Navigation, OverlaysGiveBackTheirPriorityInWhateverOrderTheyClose) {
    goTo(page("QuizPage"));
    // Has to start sorted: next_permutation then runs through all six orders and reports false at
    // the end.
    std::vector<int> order{0, 1, 2};
    do {
        int heardBy = -1;
        BackKey overlays[3];
        for (int each : {0, 1, 2}) overlays[each] = BackKey(stage().scene(), [&heardBy, each] { heardBy = each; });
        for (auto closing = order.begin(); closing != order.end(); ++closing) {
            pressBack();
            // The newest overlay still open has the highest number, so it is the largest of those
            // not yet closed. For the order 2, 0, 1 the key is heard by 2, 1 and 1; for 1, 0, 2 it
            // is heard by 2 each time.
            EXPECT_EQ(heardBy, *std::max_element(closing, order.end()));
            overlays[*closing] = {};
        }
        EXPECT_EQ(Navigator::getBackkeyDepth(), 1) << "closed in the order " << testing::PrintToString(order);
    } while (std::ranges::next_permutation(order).found);
}

// The overlay of the old page may be closed only after the new page has come.
TEST_F(Navigation, OverlaysOfTheOldPageDontDisturbTheBackKeyOfTheNew) {
    goTo(Home);
    Ref<Flyout> old = make<Flyout>("old", "title", "message", nullptr);
    old->show();
    goTo(page("QuizPage"));
    Ref<Flyout> young = make<Flyout>("young", "title", "message", nullptr);
    // Lets the old flyout go after the young one was made but before it is shown. The key must
    // still reach the young one first, and the page must stay.
    old = nullptr;
    young->show();
    stage().step();
    pressBack();
    EXPECT_FALSE(young->parent());
    EXPECT_EQ(shown(), page("QuizPage"));
}

}  // namespace
