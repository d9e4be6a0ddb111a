/*
 * Checks how settings are read from the xliff file in the package, how a newer file from a server
 * replaces them, and what is derived from them or from the device. The fixture writes the file and
 * then initializes the settings, in that order, because the file is read on initializing. The
 * server tests first see the shipped values and then wait for the downloaded ones. Defaults matter
 * as much as values here: a missing file, a missing key and an empty value each have an expected
 * result.
 */
#include "common/AppManager.h"
#include "common/Fonts.h"
#include "platform/DeviceInfoBase.h"
#include "tests/support/http_server.h"
#include "tests/support/package.h"

using namespace WhApp;

namespace {

// The file has a section for iOS too, whose level of 9 must not come through on Android.
struct Configured : PackageTest {
    // Takes the whole inside of the Android section, for tests that need elements outside custom;
    // set() is the shorter way for keys alone.
    void configure(const std::string& android) {
        ship("config/Tallycove.xlf",
             "<xliff><app id=\"Tallycove\"><platform id=\"iOS\"><custom><level>9</level></custom>"
             "</platform><platform id=\"Android\">" +
                 android + "</platform></app></xliff>");
        settings.initialize();
    }
    void set(const std::string& keys) { configure("<custom>" + keys + "</custom>"); }
};

}  // namespace

TEST_F(Configured, ReadsTheSectionOfThisPlatform) {
    configure("<appStoreIdentifier>tally</appStoreIdentifier><custom><a>1</a><a>2</a><empty/></custom>");
    EXPECT_EQ(settings.getKey("a"), "2") << "the later one";
    // Keys are case-sensitive, and an element without text counts as not set, so the caller's
    // default is returned.
    EXPECT_EQ(settings.getKey("A"), "");
    EXPECT_EQ(settings.getKey("empty", "default"), "default");
    EXPECT_EQ(settings.getKey("level"), "");
    EXPECT_EQ(settings.getAppStoreIdentifier(), "tally");
}

TEST_F(Configured, WithoutAUsableFileEverySettingHasItsDefault) {
    // Each file breaks off one step later: no text at all, a tag cut short, no app, and an app
    // without a platform.
    for (const char* file : {"", "<xliff", "<xliff/>", "<xliff><app/></xliff>"}) {
        ship("config/Tallycove.xlf", file);
        settings.initialize();
        EXPECT_EQ(settings.getFullscreenAdThreshold(), 10) << file;
        EXPECT_EQ(settings.getSplashScreenType(), "splash_2");
        EXPECT_TRUE(settings.showSmartBanner());
        EXPECT_FALSE(settings.hasGamePageAdSupport());
        EXPECT_EQ(settings.getAppStoreIdentifier(), "");
    }
}

TEST_F(Configured, SwitchesAndNumbers) {
    // The first three columns are the ways a switch reads its text. With onlyTrue, just the exact
    // "true" turns it on, so "True" and "7" leave it off. With notFalse and trueAtFirst, just the
    // exact "false" turns it off, so an empty value leaves it on.
    struct Case {
        const char* value;
        bool onlyTrue, notFalse, trueAtFirst;
        // Text that isn't a number gives 0, whereas an empty value gives the default of 10.
        int number;
    };
    for (const Case& c : std::initializer_list<Case>{{"true", true, true, true, 0},
                                                     {"True", false, true, true, 0},
                                                     {"false", false, false, false, 0},
                                                     {"7", false, true, true, 7},
                                                     {"", false, true, true, 10}}) {
        const std::string v = c.value;
        set("<gamePageAdSupport>" + v + "</gamePageAdSupport><showSmartBanner>" + v + "</showSmartBanner>" +
            "<isScoreboardSupported>" + v + "</isScoreboardSupported><fullscreenAdThreshold>" + v +
            "</fullscreenAdThreshold>");
        EXPECT_EQ(settings.hasGamePageAdSupport(), c.onlyTrue) << v;
        EXPECT_EQ(settings.showSmartBanner(), c.notFalse) << v;
        EXPECT_EQ(settings.isScoreboardSupported(), c.trueAtFirst) << v;
        EXPECT_EQ(settings.getFullscreenAdThreshold(), c.number) << v;
    }
}

// The key is in the package under its own name, and the getter must still not return it.
TEST_F(Configured, SecretsNeverComeFromThePackage) {
    set("<facebookAppSecret>shipped</facebookAppSecret>");
    EXPECT_EQ(settings.getFacebookAppSecret(), "");
}

TEST_F(Configured, ANewerFileOnTheServerTakesOver) {
    HttpServer server;
    const std::string path = "/app/Resources/Android/Tallycove/1.0/config/Tallycove.xlf";
    server.answer(
        path,
        {.body = "<xliff><app><platform id=\"Android\"><custom><level>2</level></custom></platform></app></xliff>"});
    set("<level>1</level><ResourceServer>http://" + server.host() + "</ResourceServer>");
    // The shipped value is there at once; the download replaces it later, without another call to
    // initialize.
    EXPECT_EQ(settings.getKey("level"), "1");
    EXPECT_TRUE(waitFor([&] { return settings.getKey("level") == "2"; }));
    // Stands for the next start. The package still says 1, so a 2 right away can come only from
    // the kept download.
    settings.initialize();
    EXPECT_EQ(settings.getKey("level"), "2") << "kept for the next start";
    // One request for each initialize. The downloaded file names no ResourceServer, and the second
    // request has to reach the server all the same.
    EXPECT_TRUE(waitFor([&] { return server.requests().size() == 2; })) << "and asked for at every start";
}

TEST_F(Configured, TheBuiltInServerIsAskedForTheSettingsWhenTheFileNamesNone) {
    HttpServer server;
    server.answer(
        "/app/Resources/Android/Tallycove/1.0/config/Tallycove.xlf",
        {.body = R"(<xliff><app><platform id="Android"><custom><level>2</level></custom></platform></app></xliff>)"});
    struct : Settings {
        std::string host;
        std::string getBuiltInResourceServer() override { return host; }
    } built;
    // The address must be set before the settings are handed to the manager, as no line here
    // initializes them afterwards.
    built.host = "http://" + server.host();
    AppManager::get()->setConfigInstance(&built);
    EXPECT_TRUE(waitFor([&] { return built.getKey("level") == "2"; }));
    EXPECT_EQ(built.getResourceServer(), "") << "for nothing else";
}

TEST_F(Configured, ScoreboardsHaveTheirOwnLooks) {
    std::vector<std::string> backgrounds;
    // Ten backgrounds take turns. The eleventh call gives the first one again, and ten different
    // values among eleven show that none came early.
    for (int i = 0; i < 11; ++i) backgrounds.push_back(settings.getScoreboardBgUri("scoreboard_5"));
    EXPECT_EQ(backgrounds[0], "common/scoreboard_assets/scoreboard_5/backgrounds/background_blue.png");
    EXPECT_EQ(backgrounds[10], backgrounds[0]);
    EXPECT_EQ(std::set<std::string>(backgrounds.begin(), backgrounds.end()).size(), 10u);
    EXPECT_EQ(settings.getScoreboardBgUri("scoreboard_1"), "");
    for (const char* plain : {"scoreboard_1", "scoreboard_3", "scoreboard_10"})
        EXPECT_TRUE(settings.hasScoreOnScoreBoard(plain)) << plain;
    EXPECT_FALSE(settings.hasScoreOnScoreBoard("scoreboard_4"));
}

TEST_F(Configured, FontsFollowTheDeviceAndItsLanguage) {
    // A device whose answers can be changed between calls. It is registered once, and the fonts
    // must follow its fields as they are at each call.
    struct Device : DeviceInfoBase {
        std::string system;
        int language;
        std::string getOsName() override { return system; }
        int getLangCode() override { return language; }
    } device;
    struct Case {
        const char* system;
        int language;
        const char *text, *title, *script;
    };
    AppManager::get()->setDeviceInfoInstance(&device);
    // The system's name is compared with its case, so "android" gets the bundled fonts instead of
    // the system's. On Android, language 2 changes just the title, while 9 changes all three.
    for (const Case& c :
         std::initializer_list<Case>{{"Android", 0, "Droid Sans", "fonts/showg.ttf", "Droid Sans"},
                                     {"Android", 2, "Droid Sans", "Droid Sans Mono", "Droid Sans"},
                                     {"Android", 9, "Yu Gothic", "Yu Gothic", "Yu Gothic"},
                                     {"android", 0, "fonts/segoeui.ttf", "fonts/showg.ttf", "fonts/segoesc_0.ttf"}}) {
        device.system = c.system;
        device.language = c.language;
        EXPECT_EQ(Fonts::text(), c.text);
        EXPECT_EQ(Fonts::title(), c.title);
        EXPECT_EQ(Fonts::textScript(), c.script);
    }
    // The device still has the values of the last row here: "android" and language 0.
    EXPECT_EQ(Fonts::textBoldScript(), "fonts/segoescb_0.ttf");
    // The device is a local variable, so the manager has to let go of it before the test returns.
    AppManager::get()->setDeviceInfoInstance(nullptr);
}
