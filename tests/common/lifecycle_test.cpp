/*
 * Launches the app on a test stage, sends it to the background and back, and checks what it then
 * stores, reports and shows. No test waits for real time to pass: the session tests move the
 * stored times instead, which works because the app reads them from the store again when it
 * returns. The later tests use the same fixture for sound, splashes, the first ad, next pages,
 * engagement tiers, user names and resource paths. Settings and reports are plain members that a
 * test can fill or look through directly.
 */
#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "startup/AppLifecycle.h"
#include "tests/common/shell.h"

using namespace WhApp;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr const char *BackgroundSince = "applicationEnterBackgroundTime", *SessionStart = "sessionStartTime";

class Sessions : public Shell {
protected:
    // A key without a value reads as 0, since atoll turns an empty string into 0.
    std::int64_t time(const char* key) { return std::atoll(store()->getKey(key).c_str()); }
    void shift(const char* key, std::int64_t milliseconds) {
        store()->setKey(key, std::to_string(time(key) + milliseconds));
    }
    int sessions() { return store()->getIntKey("SessionCounter"); }
    AppLifecycle app;
};

TEST_F(Sessions, StartWithTheApp) {
    EXPECT_TRUE(stage().launch());
    EXPECT_EQ(sessions(), 1);
    EXPECT_NEAR(double(time(SessionStart)), double(wallMilliseconds()), 1000);
    EXPECT_EQ(store()->getKey(BackgroundSince), "");
    EXPECT_THAT(platform.reports, Not(Contains(HasSubstr("sessionDuration"))));
}

TEST_F(Sessions, StartAlsoWhenThePackageKnowsNoVersion) {
    // Lives only as long as this test, so the fixture's platform has to be put back at the end;
    // otherwise the manager would keep a pointer to an object that is gone.
    struct : Platform {
        std::string getAppVersionFromPackage() override { return "0.0.0.0"; }
    } unversioned;
    AppManager::get()->setConfigInstance(nullptr);
    AppManager::get()->setPlatformInteropInstance(&unversioned);
    restart();
    EXPECT_TRUE(stage().launch());
    stage().step(3);
    EXPECT_EQ(config()->appVersion(), "1.0.2.6");
    // The count shows that the fallback is reported once, not again with the steps that follow the
    // launch.
    EXPECT_EQ(std::ranges::count(unversioned.reports, "AppVersion_Fallback"), 1);
    AppManager::get()->setPlatformInteropInstance(&platform);
}

TEST_F(Sessions, GoOnAfterAShortPause) {
    stage().launch();
    shift(SessionStart, -200000);
    const std::int64_t start = time(SessionStart);
    stage().enterBackground();
    // Must come after enterBackground(), which writes this time. The pause then looks 59 seconds
    // long, still short enough for the session to go on.
    shift(BackgroundSince, -59000);
    stage().enterForeground();
    EXPECT_EQ(sessions(), 1);
    // The start moves forward by the length of the pause: a session of 200 seconds with a pause of
    // 59 still counts as 200 seconds afterwards, not 259.
    EXPECT_NEAR(double(time(SessionStart) - start), 59000, 500);  // the pause doesn't count
    EXPECT_EQ(store()->getKey(BackgroundSince), "");
}

TEST_F(Sessions, BeginAnewAfterALongPause) {
    stage().launch();
    stage().enterBackground();
    shift(BackgroundSince, -61000);
    // Moved along with the background time, so that the session doesn't seem to start after it was
    // paused.
    shift(SessionStart, -61000);
    stage().enterForeground();
    EXPECT_EQ(sessions(), 2);
    EXPECT_NEAR(double(time(SessionStart)), double(wallMilliseconds()), 1000);
    // The durations are in milliseconds and only the leading digits are compared, because the last
    // ones depend on how fast the test runs. Here the time runs from the start up to the return,
    // so the pause is part of it.
    EXPECT_THAT(platform.reports, Contains(HasSubstr("sessionAssumedToBeRestarted=true sessionDuration=61")));
}

// Somebody set the device's clock back by an hour meanwhile.
TEST_F(Sessions, BeginAnewWhenTheClockWentBack) {
    stage().launch();
    stage().enterBackground();
    // Both times now lie an hour ahead, so the pause comes out at about -3600000. Negative is less
    // than a minute, yet it must not pass for a short pause, and the duration is reported as 0
    // rather than below zero.
    shift(BackgroundSince, 3600000);
    shift(SessionStart, 3600000);
    stage().enterForeground();
    EXPECT_EQ(sessions(), 2);
    EXPECT_NEAR(double(time(SessionStart)), double(wallMilliseconds()), 1000);
    EXPECT_THAT(platform.reports, Contains(HasSubstr("sessionDuration=0")));
}

// The app was killed in the background; its last session is reported at the next start.
TEST_F(Sessions, AreReportedAfterTheAppWasKilled) {
    store()->setKey(SessionStart, "1000");
    store()->setKey(BackgroundSince, "5000");
    store()->setKey("SessionCounter", "7");
    stage().launch();
    // 5000 - 1000 = 4000: the lost session ends when the app went to the background, not at this
    // launch, whose time is far later.
    EXPECT_THAT(platform.reports, Contains("sessionStart sessionDuration=4000"));
    EXPECT_EQ(sessions(), 8);
}

TEST_F(Sessions, TheScreenIsSetUpForTheDevicesPictures) {
    stage().launch();
    EXPECT_THAT(files().searchPaths(),
                testing::ElementsAre("fonts", "audioxlf", "json", "language", "ads", "audio_mid", "ipad"));
    EXPECT_FLOAT_EQ(stage().contentScale(), 2.4f);
    EXPECT_EQ(stage().designSize(), (Size{568, 320}));
}

TEST_F(Sessions, PausedSoundComesBackOnlyWhereParentsLeftItOn) {
    AudioManager* sound = AudioManager::getInstance();
    stage().launch();
    EXPECT_FLOAT_EQ(audio().musicVolume(), 0.3f);
    EXPECT_FLOAT_EQ(audio().effectsVolume(), 1);
    // Switched off before the pause, so that coming back has to tell music that was paused from
    // music that was turned off. Only the effects may return to 1.
    sound->toggleMusic();
    stage().enterBackground();
    EXPECT_FLOAT_EQ(audio().effectsVolume(), 0);
    stage().enterForeground();
    sound->resumeAllAudio();
    EXPECT_FLOAT_EQ(audio().musicVolume(), 0);
    EXPECT_FLOAT_EQ(audio().effectsVolume(), 1);

    DataStoreManager::getInstance()->reload();  // the app starts again
    stage().launch();
    EXPECT_FALSE(sound->isMusicEnabled());
    EXPECT_FLOAT_EQ(audio().musicVolume(), 0);
    // Asking for 0.8 while music is off must not make it audible. Switching it on afterwards gives
    // the usual 0.3, not the volume asked for here.
    sound->playBackgroundMusic("music.mp3", 0.8f, true);
    EXPECT_FLOAT_EQ(audio().musicVolume(), 0);
    sound->toggleMusic();
    EXPECT_FLOAT_EQ(audio().musicVolume(), 0.3f);
}

TEST_F(Sessions, EachSplashLeadsHome) {
    const std::pair<std::string, float> splashes[] = {{"", 5.5f},      {"splash_1", 4}, {"splash_2", 5.5f},
                                                      {"splash_3", 4}, {"splash_4", 8}, {"splash_5", 7}};
    for (const auto& [type, seconds] : splashes) {
        SCOPED_TRACE(type);
        startAnew();
        settings.keys["SplashType"] = type;
        stage().launch();
        // Looks 0.1 seconds before and after the expected end: for 5.5 seconds nothing is shown at
        // 5.4, and home at 5.6. The way back then holds home alone, without the splash.
        stage().play(seconds - 0.1f);
        EXPECT_EQ(shown(), "");
        stage().play(0.2f);
        EXPECT_EQ(shown(), Home);
        EXPECT_EQ(Navigator::navStack().size(), 1u);
    }
    startAnew();
    settings.keys["SplashType"] = "splash_6";  // there is none
    stage().launch();
    // A single step is enough here, so an unknown type leads home without any waiting time.
    stage().step();
    EXPECT_EQ(shown(), Home);
}

TEST_F(Sessions, TheFirstAdWaitsForTheGraceTime) {
    settings.keys["globalAdSkipThresshold"] = "30";
    EXPECT_FALSE(AppManager::isUserFirstAdReady());
    AppManager::get()->createInterstitialAd();
    EXPECT_FALSE(AppManager::get()->isExitAdPlayable());
    // Sets the first launch back by 31 minutes, just over the 30 of the setting. Before that the
    // ad isn't ready, and creating one doesn't make an exit ad playable.
    shift("firstLaunchTimeStamp", -31 * 60000);
    EXPECT_TRUE(AppManager::isUserFirstAdReady());
}

TEST_F(Sessions, ActivitiesHaveANextPage) {
    const std::string file = files().writable() + "next.json";
    // "Zoo" is listed twice on purpose: the first entry wins.
    files().write(file, R"({"elementList": [{"activityName": "Zoo", "nextPageUri": "first"},
        {"activityName": "Zoo", "nextPageUri": "second"}, {"activityName": "Farm", "nextPageUri": "third"}]})");
    AppManager* app = AppManager::get();
    EXPECT_EQ(app->getNextPageUri("Zoo"), "");
    app->loadQuizTimeJson(file);
    EXPECT_EQ(app->getNextPageUri("Zoo"), "first");
    EXPECT_EQ(app->getNextPageUri("Farm"), "third");
    // A file that can't be loaded empties the list instead of leaving the pages of the previous
    // one.
    app->loadQuizTimeJson("missing.json");
    EXPECT_EQ(app->getNextPageUri("Farm"), "");
}

TEST_F(Sessions, UsersAreTaggedByHowMuchTheyPlay) {
    // Both counts matter: 400 screens make a FAN with 5 sessions but only EU with 4. Many sessions
    // don't make up for few screens, as 19 screens with 9 sessions stay Unevaluated. Empty counts
    // are cases too.
    const struct {
        const char *screens, *sessions, *tier;
    } cases[] = {{"400", "5", "FAN"},        {"400", "4", "EU"},      {"270", "5", "HU"},
                 {"150", "3", "SEU"},        {"150", "2", "NE"},      {"20", "", "NE"},
                 {"19", "9", "Unevaluated"}, {"5", "9", "Abandoned"}, {"", "", "Abandoned"}};
    std::string previous;
    for (const auto& expected : cases) {
        SCOPED_TRACE(std::string(expected.screens) + " screens, " + expected.sessions + " sessions");
        store()->setKey("UserScreenCounter", expected.screens);
        store()->setKey("SessionCounter", expected.sessions);
        platform.calls.clear();
        Utilities::checkAndTagEngagedUsers();
        EXPECT_EQ(store()->getKey("UserEngagementNature"), expected.tier);
        std::vector<std::string> topics;
        // Calls are expected only when the tier changes, with the old topic left before the new
        // one is joined. The first case has nothing to leave, and the second NE in a row expects
        // no call at all.
        if (previous != expected.tier) {
            if (!previous.empty()) topics.push_back("unsubscribe:" + previous);
            topics.push_back(std::string("subscribe:") + expected.tier);
        }
        EXPECT_EQ(platform.calls, topics);
        previous = expected.tier;
    }
}

TEST_F(Sessions, TheUserHasANameThatStays) {
    const std::string user = Utilities::getUserId(), guest = Utilities::getGuestId();
    EXPECT_NE(user, guest);
    EXPECT_EQ(Utilities::getUserId(), user);
    EXPECT_EQ(Utilities::getGuestId(), guest);
    EXPECT_NE(Utilities::getGuestId(true), guest);
    const std::string name = Utilities::getGuestName();
    EXPECT_THAT(name, testing::MatchesRegex("Guest[0-9]{1,5}"));
    EXPECT_EQ(Utilities::getGuestName(), name);
}

TEST_F(Sessions, ContentOfTheServerLiesBelowTheAppsDirectory) {
    EXPECT_EQ(Utilities::getServerResPathFromLocalResPath("json/a.json"), "");
    // A bare host gets https in front, while the later setting with its own scheme is kept as it
    // is. Without a server the path is empty.
    settings.keys["ResourceServer"] = "content.example";
    EXPECT_EQ(Utilities::getServerResPathFromLocalResPath("json/a.json"),
              "https://content.example/app/Resources/Android/Tallycove/1.0/json/a.json");
    store()->setKey("country", "in");
    settings.keys["ResourceServer"] = "http://127.0.0.1:80";
    EXPECT_EQ(Utilities::getServerResourceDirPath(), "http://127.0.0.1:80/app/Resources/Android/Tallycove/1.0/in/");
    store()->setKey("country", "../x?y");
    // The slash and the question mark are escaped, so the country remains one folder name and
    // can't lead up a level or begin a query.
    EXPECT_THAT(Utilities::getServerResourceDirPath(), testing::EndsWith("/1.0/..%2Fx%3Fy/"));
}

TEST_F(Sessions, PicturesOfAChildStayInTheirFolder) {
    const std::string path = Utilities::getColoringPanoCacheUserImagePath("sea", "fish", "3");
    EXPECT_EQ(path, files().writable() + "coloring_pano_v2_sea_images/fish_colored_index_3.png");
    // Asking for the path also leaves the folder in place. Names with a slash in them get an empty
    // path instead.
    EXPECT_TRUE(files().folderExists(files().writable() + "coloring_pano_v2_sea_images"));
    EXPECT_EQ(Utilities::getColoringPanoCacheUserImagePath("../sea", "fish", "3"), "");
    EXPECT_EQ(Utilities::getColoringPanoCacheUserImagePath("sea", "a/b", "3"), "");
}

}  // namespace
