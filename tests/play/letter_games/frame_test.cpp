// What each letter game has of the frame: its ads, its reports, its music and the way to the next page.
#include "common/AppManager.h"
#include "platform/AdsManager.h"
#include "tests/play/letter_games/LetterGames.h"

using namespace play;

namespace {

constexpr const char* Interstitial = "WHAdId_Activities_Interstitial";

// What one game is expected to do. An empty string switches a check off: no start event, no music
// or, for pageName, none of the page's events. A row may stop early, as RingToss does, because
// members left out become empty or false.
struct GameFrame {
    // AfterAWhile games show the full-screen ad on leaving the one long visit. AfterVisits games
    // hold it back until the fourth visit, although the first was long.
    enum FullScreenAd { AfterVisits, AfterAWhile };
    // The first name builds the page id and names the test, the second goes into the banner's ad
    // id. They can differ: Circus expects WHAdId_LionCircus_Top.
    std::string game, banner, pageName;
    FullScreenAd fullScreenAd;
    std::string startEvent, music;
    // Games with these events report GameStart and, on leaving, both ActivityQuit and GameQuit.
    // The others report ActivityCancelled instead.
    bool hasGameEvents = false;
};

const GameFrame GameFrames[] = {
    {"Archery", "Archery", "", GameFrame::AfterVisits, "ArcheryActivityStart", "homepage_music"},
    {"Basketball", "Basketball", "BasketballActivityLayer", GameFrame::AfterVisits, "", "", true},
    {"HurdleJump", "HurdleJump", "HurdleJumpActivityLayer", GameFrame::AfterAWhile, "", "buddy", true},
    {"RushLanes", "RushLanes", "RushLanesActivityLayer", GameFrame::AfterAWhile, "", "jazzyfrenchy", true},
    {"RunnerFox", "RunnerFox", "RunnerFoxActivityLayer", GameFrame::AfterAWhile, "", "buddy", true},
    {"GrassHopperGame", "GrassHopper", "GrassHopperGameActivity", GameFrame::AfterAWhile, "GrassHopperActivityStart",
     "background_cosy", true},
    {"HelicopterGame", "HelicopterGame", "HelicopterGameActivity", GameFrame::AfterAWhile,
     "HelicopterGameActivityStart", "helicopter_hovering"},
    {"RingToss", "RingToss", "RingTossActivity", GameFrame::AfterVisits},
    {"KittenPlay", "KittenActivity", "KittenPlayActivity", GameFrame::AfterVisits},
    {"Circus", "LionCircus", "CircusActivity", GameFrame::AfterVisits, "", "circus_background"},
    {"WhackMouse", "WhackMouse", "WhackMouseActivityLayer", GameFrame::AfterVisits, "WhackMouseActivityStart"},
    {"Nail", "NailActivity", "NailActivity", GameFrame::AfterAWhile, "", "buddy"},
    {"RoadCrossing", "RoadCrossing", "RoadCrossingActivity", GameFrame::AfterVisits, "RoadCrossingActivityStart"},
    {"Octopus", "OctopusActivity", "OctopusActivity", GameFrame::AfterAWhile, "", "octopus_activity/background"}};

std::string pageOf(const std::string& game) {
    return "ActivityCommon." + game + "ActivityLayer";
}

// Counts the reports of one type that carry the given parameter with the given value.
int reportedWith(const Player& child, std::string_view type, const std::string& key, const std::string& value) {
    return int(std::ranges::count_if(child.reports(), [&](const Report& report) {
        // The key is looked for first because at() throws when it is missing, and not every report
        // need have it.
        return report.type == type && report.parameters.contains(key) && report.parameters.at(key) == value;
    }));
}

// The pause lets the page change before the caller looks at the page or the reports.
void goesHome(Player& child) {
    child.taps("homeButtonSp");
    child.waits(0.5f);
}

class LetterGameFrame : public testing::TestWithParam<GameFrame> {};

}  // namespace

// All four visits share one tablet, so counters, reports and ads add up from step to step and the
// order of the steps matters.
TEST_P(LetterGameFrame, ALongVisitAndThreeShortOnesHaveTheirAdsAndReports) {
    Tablet tablet;
    // The threshold of 4 lies just below the long visit of 4.5 seconds, while the short visits go
    // home at once.
    tablet.replaces("config/Tallycove.xlf", R"(<xliff><app id="Tallycove"><platform id="Android"><custom>
        <hasActivityFullscreenAdSupport>true</hasActivityFullscreenAdSupport>
        <activityFullscreenAdThresholdTime>4</activityFullscreenAdThresholdTime>
        <globalAdSkipThresshold>0</globalAdSkipThresshold></custom></platform></app></xliff>)");
    tablet.play([](Player& child) {
        const GameFrame& frame = GetParam();
        child.opensGame(pageOf(frame.game));
        // Set only after the game has opened, so the 11 read afterwards shows that the counter
        // rises during the visit and not at its start.
        child.stores("UserScreenCounter", "10");
        child.waits(4.5f);
        EXPECT_EQ(child.stored("UserScreenCounter"), "11");
        EXPECT_TRUE(frame.music.empty() || child.isPlaying(frame.music));
        EXPECT_EQ(child.reported("showAd", "WHAdId_" + frame.banner + "_Top"), 1);
        EXPECT_TRUE(frame.startEvent.empty() || child.reported("ActivityStart", frame.startEvent) == 1);

        // While the flag is set, the home button must leave the child in the game. Once it is
        // cleared, the same tap leads out.
        WhApp::AdsManager::getInstance()->setRetryFlag(true);
        goesHome(child);
        ASSERT_NE(child.page().find(frame.game), std::string::npos) << "an ad is being exchanged";
        WhApp::AdsManager::getInstance()->setRetryFlag(false);
        goesHome(child);
        // The bool stands for a count: exactly one ad for AfterAWhile games, none yet for the
        // others.
        EXPECT_EQ(child.reported("showAd", Interstitial), frame.fullScreenAd == GameFrame::AfterAWhile);
        if (!frame.pageName.empty()) {
            const std::pair<const char*, bool> events[] = {{"ActivityStart", true},
                                                           {"GameStart", frame.hasGameEvents},
                                                           {"ActivityQuit", frame.hasGameEvents},
                                                           {"GameQuit", frame.hasGameEvents},
                                                           {"ActivityCancelled", !frame.hasGameEvents}};
            // Here too true means once and false means not at all, so an event sent twice fails as
            // well.
            for (const auto& [type, isSent] : events)
                EXPECT_EQ(reportedWith(child, type, "pageName", frame.pageName), isSent) << type;
        }

        for (int visit = 2; visit <= 4; ++visit) {
            child.opensGame(pageOf(frame.game));
            goesHome(child);
            // AfterAWhile games stay at the one ad from the long visit. AfterVisits games have 0
            // after visits 2 and 3, and 1 after visit 4.
            EXPECT_EQ(child.reported("showAd", Interstitial),
                      frame.fullScreenAd == GameFrame::AfterAWhile || visit == 4);
        }
        // Still 11, so the three short visits were not counted.
        EXPECT_EQ(child.stored("UserScreenCounter"), "11");
    });
}

// Each row's game names its test, so these names must be unique and made of letters and digits, as
// googletest demands.
INSTANTIATE_TEST_SUITE_P(Games, LetterGameFrame, testing::ValuesIn(GameFrames),
                         [](const auto& row) { return row.param.game; });

TEST(LetterGames, ArcheryReportsItsStagesAndLeavingTheLastCountsAsFinishingIt) {
    struct Case {
        std::string stage, entered, exitType, exitContext;
    };
    // The stored index counts from 0, so 3 is reported as entering stage 4, while the context
    // strings keep the plain index. With 8, the last one, going home is an ActivityComplete
    // instead of an ActivityCancelled.
    for (const Case& each :
         {Case{"3", "ArcheryActivityEnterStage4", "ActivityCancelled", "archery_activity_stage_3_exit"},
          Case{"8", "ArcheryActivityLastStageComplete", "ActivityComplete", "archery_activity_stage_last_exit"}}) {
        Tablet tablet;
        // Stored before the app starts, so that the game opens at this stage.
        tablet.stores("ArcheryActivityLayer_CurrentGameLevelIndexKey", each.stage);
        tablet.play([&each](Player& child) {
            child.opensGame(pageOf("Archery"));
            goesHome(child);
            EXPECT_EQ(child.reported("ActivityStart", each.entered), 1);
            const std::string start = "archery_activity_stage_" + each.stage + "_start";
            EXPECT_EQ(reportedWith(child, "ActivityStart", "context", start), 1);
            EXPECT_EQ(reportedWith(child, each.exitType, "context", each.exitContext), 1);
            // Expected once for the last stage and not at all for stage 3.
            EXPECT_EQ(child.reported("ActivityStart", "ArcheryActivityNavigateBackLastStage"), each.stage == "8");
        });
    }
}

TEST(LetterGames, TheNextPageTakesTheGamesPlaceAndIsReportedByItsWholeName) {
    for (const std::string game : {"HurdleJump", "GrassHopperGame"}) {
        // The report must carry the name with its Layer ending. For GrassHopperGame this differs
        // from the pageName in the table, which stops at Activity.
        const std::string name = game + "ActivityLayer", next = "appprotocol://page?id=" + pageOf("Octopus");
        Tablet tablet;
        tablet.replaces("next.json",
                        R"({"elementList": [{"activityName": ")" + name + R"(", "nextPageUri": ")" + next + R"("}]})");
        tablet.play([&](Player& child) {
            child.opensGame(pageOf(game));
            // The entry is found by the game's activity name and gives the page to go to, here the
            // octopus game.
            WhApp::AppManager::get()->loadQuizTimeJson("next.json");
            child.taps(child.waitsFor("nextButton", 600));
            // The hat shows that the octopus page has taken over; only then are the reports of
            // skipping looked at.
            child.waitsFor("hat");
            for (const char* type : {"ActivitySkip", "GameSkipNext"})
                EXPECT_EQ(reportedWith(child, type, "pageName", name), 1) << type;
            child.leaves();
        });
    }
}
