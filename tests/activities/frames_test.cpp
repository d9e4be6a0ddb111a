// What the frames do for a game: screens, endings, reports and ads.
#include "activities/kit/FramedPageLayer.h"
#include "activities/kit/MultiPageActivityManager.h"
#include "activities/kit/OwnPageActivityLayer.h"
#include "common/BigFactory.h"
#include "common/Navigator.h"
#include "platform/PlatformInteropBase.h"
#include "tests/support/Phone.h"
#include "tests/support/fingers.h"
#include "tests/support/package.h"

using namespace WhApp;
using testing::HasSubstr;
using testing::Not;

namespace {

// Counts how often the text stands in the log. Most tests here check such a number, because "once"
// matters as much as "at all".
int timesIn(std::string_view log, std::string_view text) {
    int times = 0;
    for (auto at = log.find(text); at != log.npos; at = log.find(text, at + 1)) ++times;
    return times;
}

struct Tale : ActivityLayer {
    // The navigator builds the game and hands nothing back, so the constructor leaves the latest
    // one here for the test.
    static inline Tale* shown = nullptr;
    explicit Tale(const Url& uri) : ActivityLayer({.name = "Tale", .usesAssetPack = true}, uri) { shown = this; }
    void loadView() override {
        // The scene has to contain the listed objects. Without "fox", or with a file that cannot
        // be read, loading fails and nothing after this line may run.
        if (!loadScene("tale.json", {"fox"})) return;
        showScene();
        narrate();
        // A timed step that belongs to the screen: `clearScreen()` has to stop it before it
        // speaks.
        after(1, [] { log("the fox yawns"); });
    }
    using ActivityLayer::clearScreen, ActivityLayer::completeActivity, ActivityLayer::sprite;
};
const GameRow<Tale> tale{"Tale"};

// A game on its own page with a full-screen ad and at most three replays, the third of which
// leaves the page.
struct Race : OwnPageActivityLayer {
    static inline Race* shown = nullptr;
    explicit Race(const Url& uri)
        : OwnPageActivityLayer({.activity = {.name = "Race", .interstitialAdId = "whole"}, .replayLimit = 3}, uri) {
        shown = this;
    }
    void loadView() override { ads->useRefreshedBanner("WHAdId_Race_Bottom"); }
    using OwnPageActivityLayer::counters, OwnPageActivityLayer::replayActivity;
};
const OwnPageRow<Race> race{"Race"};

struct Leaf : FramedPageLayer {
    Leaf() : FramedPageLayer({.name = "LeafPage", .context = "leaf", .isManaged = true}, Url("")) {}
    void loadView() override { loadBg("bg.png"); }
};
// A manager that shows one `Leaf` after another: each "turn" puts a new page in place of the
// present one, while the manager itself stays.
struct Book : MultiPageActivityManager {
    explicit Book(const std::string& uri)
        : MultiPageActivityManager({.adName = "Book", .pageName = "BookActivity", .context = "book"}, uri) {}
    void loadFirstPage() override {
        showPage(make<Leaf>());
        on("turn", [this](void*) { showPage(make<Leaf>()); });
    }
};
// The registered name is what a URI has to give as its id; it need not resemble the type's name.
const ManagerRow<Book> book{"SnailActivityPage"};

struct ActivityFrames : PackageTest, testing_support::Fingers {
    static constexpr const char* Start = "appprotocol://page?id=Start";
    static constexpr const char* TalePage = "appprotocol://page?id=ActivityPage&name=Tale";
    struct Ads : Settings {
        bool hasActivityFullscreenAdSupport() override { return true; }
    } ads;
    // Writes the names of the app's events into the same log as the ads, so that a test can count
    // both there.
    struct Platform : PlatformInteropBase {
        void logFBAEvent(EventType type, const EventParameters&) override {
            log(InstEvent::GetStringFromInstType(type));
        }
    } platform;

    ActivityFrames() {
        AppManager::get()->setConfigInstance(&ads);
        AppManager::get()->setPlatformInteropInstance(&platform);
        ActivityFactory::registerWithBigFactory();
        QuizFactory::registerWithBigFactory();
        auto* pages = BigFactory::getInstance();
        // `Start` and `Next` are bare scenes that only serve as places to come from and go to.
        for (const char* id : {"Start", "Next"})
            pages->registerwithFactory(id, [](auto&&...) { return BaseScene::create(); });
        for (const char* picture : {"replay_button_2", "next_button_4"})
            ship(filled("common/chrome/buttons/{0}.png", picture), Image::create(60, 60));
        // The narration starts after 2 seconds, later than the fox's yawn at 1 second. The tests
        // choose their playing times by these two.
        ship("tale.json", R"({"objects": [{"objectId": "fox", "x": 100, "y": 50}],
                              "narationAudios": [{"audioId": "once_upon_a_time", "startTime": 2}]})");
        // The stack is shared between tests, so what an earlier one left is dropped before `Start`
        // is opened. The log is turned on last, so that this opening does not show up in it.
        Navigator::navStack().clear();
        open(Start);
        keepLog(true);
    }
    ~ActivityFrames() override {
        // The pages have to go while `ads` and `platform` still exist, since leaving a page may
        // ask for both. These members are destroyed only after this body has run.
        stage().reset();
        AppManager::get()->setPlatformInteropInstance(nullptr);
        keepLog(false);
    }

    static void open(const std::string& uri, float seconds = 0.1f) {
        Navigator::navigateToUri(uri);
        stage().play(seconds);
    }
    static Node* shown(std::string_view selector) { return DomUtils::querySelector(Tale::shown, selector); }
};

}  // namespace

TEST_F(ActivityFrames, NarrationAndTimedStepsEndWithTheirScreen) {
    open(TalePage);
    EXPECT_EQ(Tale::shown->sprite("fox")->position(), shifted({100, 50}));
    // Drops the sounds of the opening, so that the check below sees only what came after the
    // screen was cleared.
    audio().takeHistory();
    Tale::shown->clearScreen();
    // Three seconds reach past both the yawn at 1 and the narration at 2, so silence means that
    // they were cancelled and are not merely late.
    stage().play(3);
    EXPECT_THAT(audio().takeHistory(), testing::IsEmpty());
    EXPECT_THAT(takeLog(), Not(HasSubstr("yawns")));

    // The counterpart: left alone for the same time, the narration plays once and the fox yawns.
    open(TalePage, 3);
    EXPECT_EQ(audio().takeHistory().size(), 1);
    EXPECT_THAT(takeLog(), HasSubstr("yawns"));
}

TEST_F(ActivityFrames, ASceneThatCannotBePlayedIsNamedAndTheChildGoesBack) {
    // The first content is not valid JSON. The second is, but it has a hen where the game needs
    // its fox.
    for (const char* content : {"{", R"({"objects": [{"objectId": "hen"}]})"}) {
        ship("tale.json", content);
        restart();
        open(TalePage);
        EXPECT_THAT(takeLog(), HasSubstr("tale.json"));
        EXPECT_EQ(Navigator::navStack().back(), Start) << content;
    }
}

TEST_F(ActivityFrames, AGameEndsOnceAndOffersTheNextPageWhenThereIsOne) {
    open(TalePage);
    // Asking twice must report one ending, and no next page is known yet, so there is no button
    // for it.
    for (int times = 0; times < 2; ++times) Tale::shown->completeActivity();
    EXPECT_EQ(timesIn(takeLog(), "GameComplete"), 1);
    EXPECT_FALSE(shown("nextButton"));

    ship("next.json", R"({"elementList": [{"activityName": "Tale", "nextPageUri": "appprotocol://page?id=Next"}]})");
    // The list ties the game's name to its next page, which is what brings up `nextButton` at the
    // ending after the replay.
    AppManager::get()->loadQuizTimeJson("next.json");
    tap(shown("replayButton"));
    stage().play(0.5f);
    EXPECT_EQ(timesIn(takeLog(), "GameReplay"), 1);
    EXPECT_FALSE(shown("replayButton"));

    // The replay made the game new, so it can be completed again.
    Tale::shown->completeActivity();
    tap(shown("nextButton"));
    stage().play(0.5f);
    // `Next` stands directly on `Start`: the finished game's page does not stay on the stack to be
    // gone back to.
    EXPECT_THAT(Navigator::navStack(),
                testing::ElementsAre(testing::HasSubstr("Tallycove"), Start, "appprotocol://page?id=Next"));
    // The list belongs to the shared `AppManager` and would otherwise still point to `Next` in
    // later tests.
    AppManager::get()->loadQuizTimeJson("none.json");
}

TEST_F(ActivityFrames, TheFullScreenAdFollowsEveryFourthVisitAndNoReplay) {
    const std::string page = "appprotocol://page?id=ActivityCommon.Race";
    std::string adsAfterVisits;
    for (int visit = 0; visit < 11; ++visit) {
        open(page);
        open(Start);
        // Taking the log empties it, so each digit stands for one visit. Counted from 1, the
        // fourth and the eighth visit bring an ad.
        adsAfterVisits += std::to_string(timesIn(takeLog(), "(showAd, whole)"));
    }
    EXPECT_EQ(adsAfterVisits, "00010001000");

    // This is the twelfth visit, so an ad is due. The first two replays stay on the page and must
    // not show it; the third goes back to `Start`, and the ad follows then.
    open(page);
    for (const std::string& then : {page, page, std::string(Start)}) {  // the third replay leaves
        Race::shown->replayActivity();
        stage().play(0.1f);
        EXPECT_EQ(Navigator::navStack().back(), then);
        EXPECT_EQ(timesIn(takeLog(), "(showAd, whole)"), then == Start);
    }
}

TEST_F(ActivityFrames, AChangeOfPageDropsTheAdThatWasPrepared) {
    for (bool turns : {false, true}) {
        open("appprotocol://page?id=SnailActivityPage", 31);
        // Without a turn the ad prepared during the long stay is shown on leaving. With one, the
        // page it was prepared for has gone, and the new page has not been open long enough for
        // another.
        if (turns) events().send("turn");
        open(Start);
        const std::string log = takeLog();
        EXPECT_EQ(timesIn(log, "(showAd, WHAdId_Book_Interstitial)"), !turns);
        // The manager and one page give 2 quits; a turned page adds the third, as `true` counts as
        // 1.
        EXPECT_EQ(timesIn(log, "ActivityQuit"), 2 + turns) << "the manager and each of its pages";
    }
}

TEST_F(ActivityFrames, PicturesComeFromThePackThatThePageAsksForAndThePhoneHas) {
    constexpr int shipped = 10, packed = 20;  // the widths of the two foxes
    testing_support::Phone phone(*this);
    ship("tale.json", R"({"objects": [{"objectId": "fox", "imgSrc": "fox.png"}]})");
    ship("fox.png", Image::create(shipped, 10));
    // The second pack lies where the story id "../fox" would lead. If such an id were followed,
    // the picture would be 20 wide, so the expected 10 shows that it is not.
    for (const char* pack : {"fox_ap", "../fox_ap"}) ship(phone.install(pack) + "fox.png", Image::create(packed, 10));
    const struct {
        const char* system;
        const char* parameters;
        int width;
    } cases[] = {{"Android", "&storyId=fox&assetPack=true", packed},
                 {"Android", "&storyId=fox", shipped},
                 {"Android", "&storyId=hen&assetPack=true", shipped},
                 {"Android", "&storyId=../fox&assetPack=true", shipped},
                 {"iOS", "&storyId=fox&assetPack=true", shipped}};
    for (const auto& [system, parameters, width] : cases) {
        phone.setSystem(system);
        open(TalePage + std::string(parameters));
        // The size is in points, so it is multiplied by the content scale to compare it with the
        // picture's width in pixels.
        EXPECT_EQ(shown("fox")->contentSize().width * stage().contentScale(), width) << system << parameters;
    }
}

TEST_F(ActivityFrames, TheBannerTakesTheLowerSlotWhenThatIsFilledAndIsRenewed) {
    testing_support::Phone phone(*this);
    // The game asks for the lower slot. In the first round only the upper one is filled and has to
    // stand in; in the second both are, and the lower one is taken.
    for (const std::string slot : {"WHAdId_Race_Top", "WHAdId_Race_Bottom"}) {
        phone.fillAdSlots({"WHAdId_Race_Top", slot});
        open("appprotocol://page?id=ActivityCommon.Race", 61);
        open(Start);
        const std::string log = takeLog();
        // Within 61 seconds come the first showing and two renewals. Counting both slots together
        // and then the expected one gives 3 each time, so the other slot showed nothing.
        EXPECT_EQ(timesIn(log, "(showAd, WHAdId_Race_"), 3) << slot;
        EXPECT_EQ(timesIn(log, "(showAd, " + slot), 3) << slot;
        // Leaving the page hides the last banner, so there are as many hidings as showings.
        EXPECT_EQ(timesIn(log, "(hideAd, " + slot), 3) << slot;
    }
}
