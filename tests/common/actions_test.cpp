/*
 * Checks what happens to a uri that is handed to the ProtocolHandler: it asks an adult, switches
 * something, quits or opens a page. The fixture starts on Home; execute() passes the uri on and
 * steps the stage once, and flyouts() then finds the dialogs that are open. Tests answer these
 * through onAccept() and onReject() or by tapping, and read the outcome from the recorded platform
 * calls, the reports or the page shown. The later tests build the ParentalFlyout themselves, to
 * check its sum, its tiles and where the right number stands.
 */
#include "common/AudioManager.h"
#include "common/ProtocolHandler.h"
#include "common/Utilities.h"
#include "controls/dialogs/ParentalFlyout.h"
#include "controls/dialogs/WhButton.h"
#include "quiz/framework/QuizProtocolHandler.h"
#include "tests/common/shell.h"
#include "tests/support/nodes.h"

#include <set>

using namespace WhApp;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing_support::all;

namespace {

class Actions : public Shell {
protected:
    void SetUp() override {
        Shell::SetUp();
        goTo(Home);
    }
    static void execute(std::string_view uri) {
        ProtocolHandler::getInstance()->execute(std::string(uri));
        stage().step();
    }
    // Searches the current scene anew on each call, so the list shrinks as soon as a flyout has
    // closed. The pointers own nothing; a test that needs a flyout after it has closed holds a
    // Ref.
    static std::vector<Flyout*> flyouts() { return all<Flyout>(stage().scene()); }
    static bool isGate(Flyout* flyout) { return dynamic_cast<ParentalFlyout*>(flyout); }
};

// What leads out of the child's part of the app waits for an adult.
TEST_F(Actions, AskBeforeTheyLeave) {
    // Both values come back in the results below: the share on social media carries the id, the
    // one on Facebook the web address.
    settings.keys["appWebUri"] = "https://tallycove.example";
    settings.keys["appId"] = "id";
    // Sharing and rating go through the gate with its sum, while links get a plain flyout. The
    // scheme decides the call: https goes to openUrl, market and fb go to openStoreUrl.
    const struct {
        std::string_view uri;
        bool behindGate;
        std::string result;  // what the platform is asked, once an adult agreed
    } cases[] = {
        {ProtocolHandler::HomePageSocialMediaShare, true, "shareOnSocialMedia:id"},
        {ProtocolHandler::parentsFacebookShare, true, "shareOnFacebook:https://tallycove.example"},
        {ProtocolHandler::RateUs, true, "ShowDialog:RATEUS_DIALOG"},
        {"https://web.example/page", false, "openUrl:https://web.example/page"},
        {"market://details?id=x", false, "openStoreUrl:market://details?id=x"},
        {"fb://page", false, "openStoreUrl:fb://page"},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.uri);
        // ElementsAre compares the whole list, so calls from the case before would make this one
        // fail.
        platform.calls.clear();
        execute(expected.uri);
        ASSERT_EQ(flyouts().size(), 1u);
        EXPECT_EQ(isGate(flyouts()[0]), expected.behindGate);
        // The flyout is open, but nothing may have reached the platform before the answer.
        EXPECT_THAT(platform.calls, IsEmpty());
        flyouts()[0]->onAccept();
        EXPECT_THAT(platform.calls, ElementsAre(expected.result));
        EXPECT_THAT(flyouts(), IsEmpty());
    }
    execute(ProtocolHandler::HomePageMoreApps);
    flyouts()[0]->onAccept();  // the gate; then the question about the browser
    ASSERT_EQ(flyouts().size(), 1u);
    flyouts()[0]->onReject();
    EXPECT_EQ(shown(), Home);
}

TEST_F(Actions, TheShareButtonAsksForAnAdult) {
    // The button isn't put on the stage, so a tap couldn't reach it; the touch is handed to it
    // directly.
    WhButton* button = all<WhButton>(Utilities::createShareButton())[0];
    button->handleTouchEnded(button);
    ASSERT_EQ(flyouts().size(), 1u);
    EXPECT_TRUE(isGate(flyouts()[0]));
}

// Each gate lets through what it was opened for, whatever happens while it is open.
TEST_F(Actions, AGateKeepsItsOwnUri) {
    execute(ProtocolHandler::RateUs);
    // The gate for rating is kept while a second request and an empty action follow. Accepting it
    // must still lead to the rating. If the uri were kept in one shared place, the later request
    // would have replaced it.
    Flyout* gate = flyouts()[0];
    execute(ProtocolHandler::HomePageSocialMediaShare);
    execute(ProtocolHandler::NoAction);
    gate->onAccept();
    EXPECT_THAT(platform.calls, ElementsAre("ShowDialog:RATEUS_DIALOG"));
    EXPECT_THAT(platform.reports, Contains(HasSubstr("FlyoutButtonClick ExecutedUri=appprotocol://parents_rateus")));
}

TEST_F(Actions, SwitchTheSound) {
    AudioManager* sound = AudioManager::getInstance();
    // Both switches start on, so one toggle turns each off. musicon and musicoff set a state
    // instead of flipping it.
    execute("appprotocol://musicToggle");
    execute("appprotocol://SoundToggle");
    EXPECT_FALSE(sound->isMusicEnabled());
    EXPECT_FALSE(sound->isSoundEnabled());
    execute("appprotocol://musicon");
    EXPECT_TRUE(sound->isMusicEnabled());
    execute("appprotocol://musicoff");
    EXPECT_FALSE(sound->isMusicEnabled());
}

TEST_F(Actions, EverythingElseIsAPage) {
    execute(page("QuizPage"));
    EXPECT_EQ(shown(), page("QuizPage"));
    execute(ProtocolHandler::GoHome);
    EXPECT_EQ(shown(), Home);
    // The name of an action and more is a page's, too; there is none.
    execute("appprotocol://home?from=quiz");
    execute("appprotocol://playeffect");
    EXPECT_EQ(shown(), Home);
    EXPECT_THAT(flyouts(), IsEmpty());

    execute("assetspack://page?id=StoryPage&storyId=farm");  // not downloaded
    EXPECT_EQ(shown(), Home);
    // The whole uri, with its scheme and query, becomes the name of the page shown.
    execute("assetspack://page?id=StoryPage&storyId=zoo");
    EXPECT_EQ(shown(), "assetspack://page?id=StoryPage&storyId=zoo");

    execute(ProtocolHandler::QuitGame);
    EXPECT_TRUE(stage().isQuitting());
}

TEST_F(Actions, AHandlerTakesEveryUriWithItsKey) {
    std::vector<std::string> heard;
    const auto hear = [&heard](std::string name) {
        // name is copied, because the inner function outlives the call of hear(). heard is only
        // referred to, so these handlers may not be called once the test has ended.
        return [&heard, name](const std::string& uri) {
            heard.push_back(name + " " + uri);
            return false;
        };
    };
    ProtocolHandler* actions = ProtocolHandler::getInstance();
    actions->registerwithProtocolHandler("test://b", hear("b"));
    actions->registerwithProtocolHandler("test://a", hear("a"));
    execute("test://b?more");
    execute("test://b&test://a");
    // The second uri contains both keys, and just one handler is called: "a", though "b" was
    // registered first and stands first in the uri. A key counts wherever it stands, and returning
    // false doesn't pass the uri on to the other handler.
    EXPECT_THAT(heard, ElementsAre("b test://b?more", "a test://b&test://a"));
    // The handlers stay in the shared ProtocolHandler, so they are replaced before the list they
    // write to goes out of scope.
    for (std::string_view key : {"test://a", "test://b"})
        actions->registerwithProtocolHandler(key, [](const std::string&) { return true; });
}

TEST_F(Actions, TheParentsPageLiesBehindItsGate) {
    QuizProtocolHandler::registerWithProtocolFactory();
    addPage("VaveZoz.ParentPageScene");
    execute(ProtocolHandler::ParentsControlV2);
    ASSERT_EQ(flyouts().size(), 1u);
    EXPECT_TRUE(isGate(flyouts()[0]));
    // Refusing leaves the child on Home; the same uri asks again the next time, and only accepting
    // opens the page.
    flyouts()[0]->onReject();
    stage().step();
    EXPECT_EQ(shown(), Home);
    execute(ProtocolHandler::ParentsControlV2);
    flyouts()[0]->onAccept();
    stage().step();
    EXPECT_EQ(shown(), ProtocolHandler::ParentsControlV2);
    // Nobody gets in by writing more behind the page's name.
    execute(ProtocolHandler::GoHome);
    execute(std::string(ProtocolHandler::ParentsControlV2) + "&more=1");
    EXPECT_EQ(shown(), Home);
}

TEST(ParentalGate, AsksASum) {
    using Question = InAppPurchaseQuestion;
    // The numbers are put in order, greater first: 4 and 9 give 9 - 4 = 5, not -5, and the product
    // reads "9 * 4".
    EXPECT_EQ(Question(4, 9, Question::Operation::Subtract).getAnswer(), 5);
    EXPECT_EQ(Question(4, 9, Question::Operation::Multiply).inWords(), "9 * 4");
    for (int i = 0; i < 200; ++i) {
        // i runs through all 81 pairs from 1 to 9 in the first 81 rounds: i = 0 gives 1 and 1, i =
        // 80 gives 9 and 9. No operation is passed, so the question picks its own. The bounds are
        // 0, as in 9 - 9, and 81, as in 9 * 9.
        const int answer = Question(1 + i % 9, 1 + i / 9 % 9).getAnswer();
        EXPECT_TRUE(answer >= 0 && answer <= 81);
    }
}

// The tiles of a gate: the question, "=" and three numbers.
std::vector<MenuItem*> tilesOf(const Ref<ParentalFlyout>& gate) {
    return all<MenuItem>(gate);
}
// Only for the three answer tiles; std::stoi throws on the "=" tile.
int numberOn(MenuItem* tile) {
    return std::stoi(all<Label>(tile->normal())[0]->text());
}

TEST_F(Actions, OnlyTheRightNumberPassesTheGate) {
    for (int round = 0; round < 100; ++round) {
        int accepted = 0, rejected = 0;
        // The Ref keeps the gate and its tiles alive after it has closed, since both are still
        // used below.
        Ref<ParentalFlyout> gate = make<ParentalFlyout>([&] { ++accepted; }, [&] { ++rejected; });
        gate->show();
        stage().step();
        const auto tiles = tilesOf(gate);
        ASSERT_EQ(tiles.size(), 5u);
        const int place = round % 5;
        // The first tap decides. Places 0 and 1 hold the question and "=", so they count as wrong;
        // testing place first also keeps numberOn() away from them. The taps that follow must
        // change nothing, even if one lands on the right number, so exactly one of the two
        // counters ends at 1.
        const bool isRight = place >= 2 && numberOn(tiles[place]) == gate->question().getAnswer();
        // A child goes on tapping, and with more than one finger.
        for (int next = 0; next < 5; ++next) tap(tiles[(place + next) % 5]->worldBox().center());
        EXPECT_FALSE(gate->parent());
        EXPECT_EQ(accepted, isRight);
        EXPECT_EQ(rejected, !isRight);
        stage().step();
        EXPECT_EQ(shown(), Home);
    }
}

// Nobody gets through by always tapping the same place.
TEST_F(Actions, TheRightNumberStandsAnywhereBesideGreaterOnes) {
    constexpr int Rounds = 600;
    std::map<std::size_t, int> timesAt;
    for (int round = 0; round < Rounds; ++round) {
        Ref<ParentalFlyout> gate = make<ParentalFlyout>([] {});
        const int answer = gate->question().getAnswer();
        std::set<int> numbers;
        for (std::size_t place = 2; place < 5; ++place) {
            const int number = numberOn(tilesOf(gate)[place]);
            numbers.insert(number);
            // A place gets an entry only when the answer has stood there, so a size of 3 below
            // means that each place has had it.
            if (number == answer) ++timesAt[place];
        }
        EXPECT_EQ(numbers.size(), 3u);
        // The answer is the smallest of three different numbers, and the greatest is at most 9
        // more: with an answer of 5 the others lie from 6 to 14.
        EXPECT_EQ(*numbers.begin(), answer);
        EXPECT_LE(*numbers.rbegin(), answer + 9);
    }
    ASSERT_EQ(timesAt.size(), 3u);
    // 600 rounds over three places make 200 each, and 75 either way is allowed, so chance alone
    // hardly fails this.
    for (const auto& [place, times] : timesAt) EXPECT_NEAR(times, Rounds / 3, Rounds / 8) << place;
}

TEST_F(Actions, ATapBesideTheBandClosesWithoutAnAnswer) {
    int answers = 0, below = 0;
    // Counts each touch that reaches the scene beneath. It has to stay at 0, since an open flyout
    // keeps taps to itself, even the one that closes it.
    stage().scene()->onTouch({.began = [&](const Touch&) { return ++below, true; }});
    Ref<Flyout> flyout = make<Flyout>(
        "test", "title", "message", [&] { ++answers; }, [&] { ++answers; });
    flyout->show();
    // Shown twice on purpose: one tap beside the band must still be enough to close it.
    flyout->show();
    stage().step();
    tap(stage().center());
    EXPECT_TRUE(flyout->parent());
    tap({10, 10});
    EXPECT_FALSE(flyout->parent());
    EXPECT_EQ(answers + below, 0);
    EXPECT_THAT(platform.reports, testing::IsSupersetOf({"showFlyout eventName=test", "hideFlyout eventName=test"}));
}

}  // namespace
