// The road from an activity's URI to the running activity, and what every activity does on entry and exit.
#include "activities/framework/ActivityBaseLayer.h"
#include "activities/framework/ActivityFactory.h"
#include "activities/kit/OwnPageActivityLayer.h"
#include "controls/dialogs/SuggestionListView.h"
#include "controls/ui/DomUtils.h"
#include "tests/support/fingers.h"
#include "tests/support/package.h"

using namespace WhApp;
using namespace WhApp::ActivityCommon;

namespace {

// The factory builds this layer out of the test's reach, so the parameter it was given goes into
// the static `operation`, which outlives the layer and holds the latest request.
struct KiteActivityLayer : ActivityBaseLayer {
    static inline std::string operation;
    static ActivityBaseLayer* create(const std::string& type) {
        operation = type;
        return make<KiteActivityLayer>();
    }
    KiteActivityLayer() {
        setActivityName("KiteActivityLayer");
        setAdId("top");
        setInterstitialAdId("whole");
        // The listener must be in the list before `registerEventListeners()` goes through it. It
        // captures this layer, so two layers count their gusts apart.
        eventListeners.push_back({"gust", [this](void*) { ++gusts; }});
        registerEventListeners();
    }
    int gusts = 0;
};

// Takes the URI, and for its manager also the data that the pages share.
struct KitePageLayer : ActivityBaseLayer {
    static KitePageLayer* create(const std::string& uri, void* shared) {
        auto* page = make<KitePageLayer>();
        // The name serves as a carrier here: it holds the URI, so that the test can read back what
        // the row handed on. `KiteGame` does the same.
        page->setActivityName(uri);
        page->interPageData = shared;
        return page;
    }
};
// Nothing reads this constant. Building it is what makes the name known to the factory, and the
// same holds for the two rows below.
const CustomActivityRow<KitePageLayer> kitePage{"KitePageLayer"};
struct KiteGame : ActivityBaseLayer {
    explicit KiteGame(const Url& uri) { setActivityName(uri.getUri()); }
};
const OwnPageRow<KiteGame> ownPage{"KiteGame"};
// A parameter inside the braces of `params` is read with the prefix `params_`: from
// `params={operationType=up}` comes "up".
const ActivityRow kite{"KiteActivityLayer",
                       [](const Url& uri) { return KiteActivityLayer::create(uri.getParam("params_operationType")); }};

struct ActivityPages : PackageTest, testing_support::Fingers {
    // Ads are on, with a threshold of 30 seconds; the ad test plays 29 and 31 seconds to stand on
    // either side of it. `isOn` can be switched while a test runs.
    struct Ads : Settings {
        bool isOn = true;
        bool hasActivityFullscreenAdSupport() override { return isOn; }
        int getActivityFullscreenAdThresholdTime() override { return 30; }
        bool isSuggestionListViewEnabled() override { return true; }
    } ads;

    ActivityPages() { AppManager::get()->setConfigInstance(&ads); }
    ~ActivityPages() override { keepLog(false); }

    // Answers null when the factory knows no such page or activity, which the first test relies
    // on.
    static Node* page(const std::string& name, const std::string& id = "ActivityPage") {
        return ActivityFactory::createNode(
            id, "appprotocol://page?id=" + id + "&name=" + name + "&params={operationType=loop}");
    }
    // The child stays that long, then goes; answers what was logged from its going on.
    static std::string playAndLeave(float seconds) {
        stage().replaceScene(dynamic_cast<Scene*>(page("KiteActivityLayer")));
        stage().step();
        stage().play(seconds);
        // The log starts only now, so that nothing from the entry or the play is mixed with what
        // the exit writes.
        keepLog(true);
        stage().replaceScene(Scene::create());
        // Replacing the scene takes effect with a step; without it the old page would not yet have
        // left when the log is taken.
        stage().step();
        return takeLog();
    }
};

}  // namespace

TEST_F(ActivityPages, OnlyKnownNamesHaveAPage) {
    EXPECT_TRUE(page("KiteActivityLayer"));
    // A name must match whole and in its case: the first differs in case, the second is a mere
    // beginning of the known name, the third is empty.
    for (const char* name : {"kiteactivitylayer", "KiteActivity", ""}) EXPECT_FALSE(page(name)) << name;
    for (const char* id : {"activitypage", "QueenActivityPage", "HomePage"})
        EXPECT_FALSE(page("KiteActivityLayer", id)) << id;
}

TEST_F(ActivityPages, AnActivityGetsItsParameterAndEveryRequestIsRecorded) {
    keepLog(true);
    EXPECT_TRUE(ActivityFactory::createQuizLayer("KiteActivityLayer", "appprotocol://page?params={operationType=up}"));
    EXPECT_EQ(KiteActivityLayer::operation, "up");
    EXPECT_TRUE(ActivityFactory::createQuizLayer("KiteActivityLayer", "appprotocol://page"));
    // A missing parameter arrives as an empty string and replaces the "up" of the request before.
    EXPECT_EQ(KiteActivityLayer::operation, "");
    EXPECT_FALSE(ActivityFactory::createQuizLayer("kite", "appprotocol://page"));
    EXPECT_TRUE(ActivityFactory::createQuizLayer("MathPracticeActivityLayer",
                                                 "appprotocol://page?params={operationType=multiplication}"));
    const std::string log = takeLog();
    // The request for "kite" is recorded although it got no layer. The third name is spelled as
    // the log has it: it differs from the name asked for and carries the operation as its ending.
    for (const char* name :
         {"(pagein, KiteActivityLayer)", "(pagein, kite)", "(pagein, MathPractionActivityLayer_Multiplication)"})
        EXPECT_THAT(log, testing::HasSubstr(name));
}

TEST_F(ActivityPages, OtherKindsOfRowHandOnTheUriAndTheSharedData) {
    int shared = 0;
    ActivityBaseLayer* page = ActivityFactory::createCustomActivityLayer("KitePageLayer", "the uri", &shared);
    ASSERT_TRUE(page);
    EXPECT_EQ(page->interPageData, &shared);
    // The kinds of row are looked up apart: a name registered with a plain `ActivityRow` is not
    // found among the custom ones.
    EXPECT_FALSE(ActivityFactory::createCustomActivityLayer("KiteActivityLayer", "", &shared));

    // A game from an `OwnPageRow` is asked for with "ActivityCommon." before its name. What comes
    // back is a scene, with the game as its last child.
    auto* scene = dynamic_cast<BaseScene*>(QuizFactory::createNode("ActivityCommon.KiteGame", "the uri"));
    ASSERT_TRUE(scene);
    EXPECT_EQ(dynamic_cast<KiteGame&>(*scene->children().back()).getActivityName(), "the uri");
}

TEST_F(ActivityPages, AnActivityHearsItsEventsOnceAndStopsOnlyItsOwnListeners) {
    Scene* scene = Scene::create();
    auto *first = make<KiteActivityLayer>(), *second = make<KiteActivityLayer>();
    second->addSuggestionListView();
    scene->add(first);
    scene->add(second);
    stage().replaceScene(scene);
    stage().step();
    // Both layers registered in their constructors. Removing the first one's listener must leave
    // the second's alone, though both wait for "gust", and registering the second again must not
    // make it hear a gust twice.
    first->unregisterEventListeners();
    second->registerEventListeners();
    events().send("gust");
    EXPECT_EQ(first->gusts, 0);
    EXPECT_EQ(second->gusts, 1);
    EXPECT_TRUE(DomUtils::querySelector(second, "NavigationMenu"));
}

TEST_F(ActivityPages, APageCountsOnceTheChildHasStayed) {
    DataStore* user = AppManager::userSettings();
    const struct {
        const char* before;
        float seconds;
        const char* after;
    } cases[] = {{"", 2, ""}, {"", 5, "1"}, {"7", 2, "7"}, {"7", 60, "8"}, {"many", 5, "1"}};
    for (const auto& expected : cases) {
        user->setKey("UserScreenCounter", expected.before);
        playAndLeave(expected.seconds);
        EXPECT_EQ(user->getKey("UserScreenCounter"), expected.after) << expected.before << ", " << expected.seconds;
    }
}

TEST_F(ActivityPages, OneAdFollowsAndOnlyAfterALongPlay) {
    const auto adsIn = [](std::string_view log) {
        int ads = 0;
        for (auto at = log.find("(showAd, whole)"); at != log.npos; at = log.find("(showAd, whole)", at + 1)) ++ads;
        return ads;
    };
    EXPECT_EQ(adsIn(playAndLeave(29)), 0);
    EXPECT_EQ(adsIn(playAndLeave(31)), 1);
    // The same 31 seconds now bring no ad, so the setting decides as well as the time.
    ads.isOn = false;
    EXPECT_EQ(adsIn(playAndLeave(31)), 0);
}

TEST_F(ActivityPages, OnlyAnUpwardFlickSuggestsOtherGames) {
    // The first entry is empty on purpose: the search for this activity's suggestions has to get
    // past an entry that names no quiz.
    ship("json/suggestions/Tallycove.json", R"({"quizList": [{}, {"sourceQuizName": "KiteActivityLayer",
        "suggestionItemList": [{"imageUri": "a.png"}]}]})");
    stage().replaceScene(dynamic_cast<Scene*>(page("KiteActivityLayer")));
    stage().step(2);
    // The drags start at (200, 100) and go 80 points down, left, right and up. Heights count from
    // below, so (200, 180) is the upward one.
    const std::pair<Point, bool> cases[] = {
        {{200, 20}, false}, {{120, 100}, false}, {{280, 100}, false}, {{200, 180}, true}};
    for (const auto& [end, opens] : cases) {
        keepLog(true);
        drag({200, 100}, end);
        stage().play(1);
        EXPECT_EQ(takeLog().find("suggestionListViewOpen") != std::string::npos, opens) << end.x << ", " << end.y;
    }
    // The last flick left the list open, so the event that shows it closes it this time.
    keepLog(true);
    events().send(SuggestionListView::Event_ShowSuggestionListView);
    EXPECT_THAT(takeLog(), testing::HasSubstr("suggestionListViewClose"));
}
