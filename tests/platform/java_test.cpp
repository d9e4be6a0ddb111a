/*
 * Checks calls that cross from C++ into Java, using a desktop Java VM. A test calls the platform
 * or ad interface, then asked() fetches the lines the Java side noted since the last fetch, so
 * each comparison covers just the steps in between. Events travelling the other way, such as a
 * loaded or closed ad, are heard in the next stage step. Without a VM the tests are skipped.
 */
#include "engine/java.h"
#include "activities/framework/ActivityAds.h"
#include "common/BigFactory.h"
#include "desktop/JavaSide.h"
#include "fixture.h"
#include "platform/AdsLoader.h"
#include "platform/AdsManager.h"
#include "platform/PlatformInterop.h"
#include "platform/UIInterop.h"
#include "quiz/framework/session/QuizController.h"

namespace {

// Starts the Java side once and hides it from the other tests.
class JavaSideTest : public PlatformTest {
protected:
    void SetUp() override {
#ifdef __SANITIZE_ADDRESS__
        GTEST_SKIP() << "the VM handles faults that the address checker takes for errors";
#endif
        // A function's static is initialised once, so later tests reuse the VM, and a failed start
        // is remembered as null instead of being tried again.
        static JavaVM* const started = desktop::startJavaSide() ? java::vm() : nullptr;
        java::setVm(started);
        if (!started) GTEST_SKIP() << "no Java VM here";
        // Throws away calls noted before the test, which would otherwise show up in its first
        // comparison.
        asked();
    }
    void TearDown() override {
        // Runs after a skipped test as well, so the other tests find no VM in either case.
        java::setVm(nullptr);
    }

    // What was asked of the Java side since the last call, a line each.
    static std::string asked() {
        return java::callStatic<std::string>("com/wrenhollow/Desk", "takeCalls");
    }
};

TEST_F(JavaSideTest, someReportsHaveAFormOfTheirOwn) {
    PlatformInteropBase& device = *PlatformInterop::getInstance();
    struct Row {
        EventType type;
        EventParameters parameters;
        std::string asked;
    };
    // A screen needs a context, or nothing is sent. quizExit joins source, "_Exit " and target,
    // leaving blanks for what is missing. ActivityStart uses its eventName, 51 repeats its own
    // name, and click and the nameless 27 send nothing.
    const Row rows[] = {
        {EventType::pagein, {{"context", "home"}}, "logScreen home"},
        {EventType::pagein, {}, ""},
        {EventType::quizExit, {{"sourceQuizName", "A"}, {"targetQuizName", "B"}}, "logEvent quizExit A_Exit B"},
        {EventType::quizExit, {}, "logEvent quizExit _Exit "},
        {EventType::ActivityStart, {{"eventName", "Balloon"}}, "logEvent ActivityStart Balloon"},
        {51, {}, "logEvent quizSkip quizSkip"},
        {EventType::click, {{"eventName", "x"}}, ""},
        {27, {}, ""},
    };
    // A copy, because the call takes a pointer to parameters it may change and the rows are const.
    for (Row row : rows) {
        device.logGoogleAnalyticsEvent(row.type, &row.parameters);
        EXPECT_EQ(asked(), row.asked) << row.type;
    }
    // Null parameters are accepted: with no eventName to use, the event's own name is sent twice.
    // Of the two reports after it only quizComplete arrives, under a name ending in _v2, since 27
    // has none.
    device.logGoogleAnalyticsEvent(EventType::ActivityStart, nullptr);
    device.logFBAEvent(EventType::quizComplete, {{"a", "1"}});
    device.logFBAEvent(27, {});
    EXPECT_EQ(asked(), "logEvent ActivityStart ActivityStart\nevent quizComplete_v2 {a=1}");
}

TEST_F(JavaSideTest, theMainActivityAsksForARating) {
    configuration.activity = "com.wrenhollow.tallycove";
    PlatformInterop::getInstance()->ShowDialog("rate");
    PlatformInterop::getInstance()->setMultipleTouchEnabled(true);
    // The dialog's name "rate" arrives as the call rateMe, and the calls keep their order.
    EXPECT_EQ(asked(), "rateMe\nsetMultipleTouchEnabled true");
}

TEST_F(JavaSideTest, adsGoThroughTheirHelper) {
    UIInterop& interop = *UIInterop::getInstance();
    AdsCoreSchema first;
    first.adId = "First_Top";
    first.adUnitId = "unit1";
    first.provider = "admob";
    first.width = 320;
    first.height = 50;
    AdsCoreSchema second = first;
    second.adId = "Second_Top";
    AdsCoreSchema misspelt = first;
    misspelt.adType = "Banner";
    std::vector<std::string> loaded;
    const JniAdCallbacks callbacks{.onLoaded = [&](const std::string& adId) { loaded.push_back(adId); }};

    interop.createJniAd(first, callbacks);  // the helper hasn't started yet
    interop.disposeJniAd(first);
    java::callStatic("com/wrenhollow/admobadhelper/AdmobBannerAdHelper", "start");
    stage().step();
    // The ad type must match exactly: "Banner" with a capital makes no ad. The empty result below
    // also covers the two calls made before the helper started.
    interop.createJniAd(misspelt, callbacks);
    EXPECT_EQ(asked(), "");

    interop.createJniAd(first, callbacks);
    interop.showJniAd(first);
    EXPECT_EQ(asked(), "banner unit1 First_Top false 320 50\nbanner load First_Top");
    EXPECT_TRUE(loaded.empty());  // it comes from Java, so the next step hears it
    stage().step();
    EXPECT_THAT(loaded, testing::ElementsAre("First_Top"));

    // The next page makes its banner before this page has gone.
    interop.createJniAd(second, callbacks);
    // The old page cleans up late, after the new banner was requested. First_Top must be disposed
    // once, before Second_Top is made, and these calls must not take the new banner down.
    interop.hideJniAd(first);
    interop.disposeJniAd(first);
    interop.showJniAd(second);
    interop.disposeJniAd(second);
    EXPECT_EQ(asked(),
              "banner dispose First_Top\nbanner unit1 Second_Top false 320 50\nbanner load Second_Top\n"
              "banner dispose Second_Top");
}

TEST_F(JavaSideTest, aFullScreenAdStaysUpOverTheNextPageUntilItIsClosed) {
    struct : TestConfiguration {
        bool hasActivityFullscreenAdSupport() override { return true; }
    } withAds;
    // The app holds a plain pointer to this local object, so it has to be replaced before the test
    // returns.
    app().setConfigInstance(&withAds);
    const std::string package = files().package(), folder = files().writable() + "full_screen_ads/";
    files().makeFolder(folder + "ads");
    // The Ids 1 and 2 are what the Java side notes as "full screen 1" and "full screen 2", which
    // tells the two ads apart below.
    files().write(folder + "ads/QuizAdsInfo.xlf", R"(<xliff><app><platform id="android">
        <ad-unit id="WHAdId_Activity_Interstitial"><ad><Id>1</Id><provider>admob</provider><type>interstitial</type></ad></ad-unit>
        <ad-unit id="WHAdId_Interstitial_Gamepage"><ad><Id>2</Id><provider>admob</provider><type>interstitial</type></ad></ad-unit>
        </platform></app></xliff>)");
    files().setPackage(folder);
    // Loading comes after the package points at the new folder, so that the file just written is
    // the one found.
    AdsManager::getInstance()->load();
    BigFactory::getInstance()->registerWithCustomFactory("create::adsloader", AdsLoader::injectCreateDependency);
    constexpr std::string_view Helper = "com/wrenhollow/admobadhelper/AdmobInterstitialAdHelper";
    java::callStatic(Helper, "start");
    const auto open = [](Node* page) {
        Scene* scene = Scene::create();
        scene->add(page);
        stage().replaceScene(scene);
        stage().step();
    };
    const std::string ofActivity = "WHAdId_Activity_Interstitial", ofQuiz = "WHAdId_Interstitial_Gamepage";

    auto* activity = make<ActivityCommon::ActivityAds>();
    open(activity);
    activity->makeInterstitialDue();
    auto* quiz = make<Quiz::QuizController>("");
    open(quiz);
    quiz->createInterstitialAd();
    // The quiz has asked for its ad, but the activity's ad is still up, so no line for ad 2
    // appears yet. Once Java reports the close, the old ad is hidden and disposed, and only then
    // is ad 2 made.
    EXPECT_EQ(asked(), "full screen 1 " + ofActivity + "\nfull screen load " + ofActivity);
    java::callStatic(Helper, "close");
    stage().step();
    EXPECT_EQ(asked(),
              "full screen hide " + ofActivity + "\nfull screen dispose " + ofActivity + "\nfull screen 2 " + ofQuiz);

    quiz->showInterstitialAd();
    activity = make<ActivityCommon::ActivityAds>();
    open(activity);
    // Changing pages doesn't take the quiz's ad down: its load is the only call, with no hide or
    // dispose.
    EXPECT_EQ(asked(), "full screen load " + ofQuiz);
    activity->makeInterstitialDue();  // nobody has closed the other one
    open(Node::create());
    // Here the activity's ad falls due while the quiz's is still open. Leaving the page clears the
    // old ad first, then makes and loads the new one, so two are never up together.
    EXPECT_EQ(asked(), "full screen hide " + ofQuiz + "\nfull screen dispose " + ofQuiz + "\nfull screen 1 " +
                           ofActivity + "\nfull screen load " + ofActivity);
    java::callStatic(Helper, "close");
    stage().step();
    // The fixture's configuration returns before withAds goes out of scope, as the stage is still
    // cleared afterwards. The package is likewise put back before its temporary folder is removed.
    app().setConfigInstance(&configuration);
    files().setPackage(package);
    files().remove(folder);
}

}  // namespace
