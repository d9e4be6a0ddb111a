// The questions to grown-ups: do they like the app, and will they rate it?
#include "common/GlobalEventHub.h"
#include "common/UserDataManager.h"
#include "controls/dialogs/AppRater.h"
#include "controls/dialogs/AppRaterBadge.h"
#include "tests/common/shell.h"
#include "tests/support/nodes.h"

using namespace WhApp;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using testing_support::all;

namespace {

// The boxes are found by these texts, compared in full, so they have to match the labels to the
// letter.
constexpr const char *Like = "Do you like this app?", *Rate = "Would you rate it in the store?",
                     *Thanks = "Thank you. Please tell us what to improve:";

class Rating : public Shell {
protected:
    void SetUp() override {
        Shell::SetUp();
        settings.keys["appRatingReminderThreshold"] = "5";
        goTo(Home);
    }
    // The home page after so many pages.
    void comesHome(int pages) {
        goTo(Home);
        // Written after going home, because that visit counts as a page view itself and would
        // change the number.
        store()->setKey("app_page_view_count", std::to_string(pages));
        AppRater* rater = AppRater::create();
        stage().scene()->add(rater);
        rater->show();
        stage().play(0.6f);
    }
    static Label* text(std::string_view wanted) {
        // A label counts only if its centre lies below the upper edge of the screen. A box that is
        // still in the scene but has moved out above is thus taken as not shown.
        for (Label* label : all<Label>(stage().scene()))
            if (label->text() == wanted && label->worldBox().center().y < stage().visibleSize().height) return label;
        return nullptr;
    }
    static void tap(std::string_view wanted, int times = 1) {
        Label* label = text(wanted);
        ASSERT_TRUE(label) << wanted;
        // Remembered before the first tap, since the label may be gone by the time of the next
        // one.
        const Point place = label->worldBox().center();
        for (; times > 0; --times) {
            Fingers::tap(place);
            stage().play(0.2f);
        }
        // Gives the box time to leave and the next one time to come.
        stage().play(2);
    }
    static int count() { return AppManager::getPageViewCount(); }
};

TEST_F(Rating, IsAskedForAfterEverySoManyPages) {
    comesHome(5);
    EXPECT_FALSE(text(Like));
    EXPECT_EQ(count(), 5);
    // Five pages aren't enough for a threshold of 5, the sixth is. Asking sets the count back to
    // 0, so the pages are counted anew.
    comesHome(6);
    EXPECT_TRUE(text(Like));
    EXPECT_EQ(count(), 0);
    EXPECT_THAT(platform.reports, Contains("feedbackShow"));

    // Without a threshold nobody is asked, even after 100 pages.
    settings.keys["appRatingReminderThreshold"] = "";
    comesHome(100);
    EXPECT_FALSE(text(Like));
}

TEST_F(Rating, WhoLikesTheAppIsAskedToRateIt) {
    comesHome(6);
    // Three quick taps must count as one answer: feedbackAccept is expected once below.
    tap("It's great", 3);  // the box is still there for a moment
    EXPECT_EQ(store()->getKey("didUserLikeTheApp"), "true");
    EXPECT_FALSE(text(Like));
    tap("OK, sure");
    EXPECT_FALSE(text(Rate));
    EXPECT_EQ(std::ranges::count(platform.reports, "feedbackAccept"), 1);
    EXPECT_THAT(platform.reports, Contains("raterAccept"));
    EXPECT_THAT(platform.calls, Contains("ShowDialog:RATEUS_DIALOG"));

    // Agreeing to rate doesn't end the questions; they stop once the hub tells that the app was
    // rated.
    comesHome(6);
    EXPECT_TRUE(text(Rate));
    GlobalEventHub::getInstance()->executeEvent(GlobalEvent::AppRatedOnStore, 0);
    comesHome(6);
    EXPECT_FALSE(text(Rate));
}

TEST_F(Rating, WhoDoesntLikeItIsNotAskedAgain) {
    comesHome(6);
    tap("Not really");
    EXPECT_TRUE(text(Thanks));
    EXPECT_THAT(platform.reports, Contains("feedbackReject"));
    comesHome(6);
    EXPECT_FALSE(text(Like) || text(Rate) || text(Thanks));
    // The count starts again although nothing is asked. After "No thanks" to the rating, in the
    // next test, it stays at 6.
    EXPECT_EQ(count(), 0);
}

TEST_F(Rating, WhoSaysNoIsNeverAskedAgain) {
    // With the first answer already stored, the box begins with the question about the store.
    store()->setKey("didUserLikeTheApp", "true");
    comesHome(6);
    tap("No thanks");
    EXPECT_EQ(store()->getKey("never_ask_to_rate"), "true");
    comesHome(6);
    EXPECT_FALSE(text(Rate));
    EXPECT_EQ(count(), 6);
}

TEST_F(Rating, TheBoxGoesWithItsPage) {
    comesHome(6);
    // The box must not outlive the rater that opened it.
    for (auto* rater : all<AppRater>(stage().scene())) rater->remove();
    EXPECT_FALSE(text(Like));
}

TEST_F(Rating, ABadgeAsksInsideThePage) {
    const auto show = [] {
        AppRaterBadge* badge = AppRaterBadge::create();
        badge->setPosition(100, 100);
        stage().scene()->add(badge);
        return badge;
    };
    AppRaterBadge* badge = show();
    EXPECT_EQ(badge->contentSize().width, stage().visibleSize().width / 2);
    tap("It's great");
    EXPECT_FALSE(text(Like));
    tap("OK, sure");
    EXPECT_THAT(platform.calls, ElementsAre("ShowDialog:RATEUS_DIALOG"));  // grown-ups only come here
    // The question is still there after "OK, sure", so it can be answered once more. This refusal
    // is remembered: the next badge comes up without children.
    tap("No thanks");
    badge->remove();
    EXPECT_THAT(show()->children(), IsEmpty());
}

}  // namespace
