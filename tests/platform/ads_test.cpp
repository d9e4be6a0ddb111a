/*
 * Follows an ad from its description to the screen: AdsManager reads the units of each slot from
 * XML, WhAd tries them one after another, and a loader works for the unit in use. The fixture puts
 * a TestLoader in place of the real one, which writes down what it is asked. Tests then play the
 * platform's part by calling onLoaded, onError, onComplete or onCancel on the newest loader, and
 * compare the notes. Two tests address the Java side's controls and callbacks directly. Manager,
 * factory and event hub are shared by all tests, so the fixture undoes its registrations.
 */
#include "common/BaseScene.h"
#include "common/BigFactory.h"
#include "common/GlobalEventHub.h"
#include "common/Navigator.h"
#include "fixture.h"
#include "platform/AdsLoader.h"
#include "platform/AdsManager.h"
#include "platform/JniAdControls.h"
#include "platform/UIInterop.h"
#include "platform/WhAd.h"

#include <tinyxml2.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The units of Slot_Top are spread over two platforms that both count here, and a third that
// doesn't. The first unit leaves out its type to show the default, and the comment and the slot
// without an id are there to be passed over.
constexpr const char* Map = R"(<xliff><app>
    <platform id="android">
        <!-- a comment -->
        <ad-unit id="Slot_Top">
            <ad><Id>first</Id><provider>admob</provider><width>300px</width></ad>
            <ad><Id>second</Id><provider>kidoz</provider><type>panel</type></ad>
        </ad-unit>
        <ad-unit id="Slot_Interstitial">
            <ad><Id>full1</Id><type>interstitial</type></ad><ad><Id>full2</Id><type>interstitial</type></ad>
        </ad-unit>
        <ad-unit><ad><Id>nobody's</Id></ad></ad-unit>
    </platform>
    <platform id="ios"><ad-unit id="Slot_Top"><ad><Id>apple</Id></ad></ad-unit></platform>
    <platform id="android-tablet"><ad-unit id="Slot_Top"><ad><Id>third</Id><zoneId>z</zoneId></ad></ad-unit></platform>
    </app></xliff>)";

// Says what is asked of it.
struct TestLoader : AdsLoaderBase {
    // Keeps a reference to the fixture's list, so a loader mustn't be used after the fixture is
    // gone.
    TestLoader(const AdsCoreSchema& unit, std::vector<std::string>& said) : AdsLoaderBase(unit), said(said) {}
    bool say(const char* what) {
        said.push_back(unit_.adUnitId + " " + what);
        return true;
    }
    bool createImpl() override { return say("made"); }
    bool showImpl() override { return say("shown"); }
    // Says nothing, so being hidden doesn't appear in the lists that tests compare.
    bool hideImpl() override { return true; }
    bool disposeImpl() override { return say("disposed"); }
    std::vector<std::string>& said;
};

class AdsTest : public PlatformTest {
protected:
    AdsTest() {
        // The name is also the beginning of the file's name below, AdsTestAdsInfo.xlf. File and
        // package have to be in place before load() reads them.
        configuration.name = "AdsTest";
        files().makeFolder(folder_ + "ads");
        files().write(folder_ + "ads/AdsTestAdsInfo.xlf", Map);
        files().setPackage(folder_);
        AdsManager::getInstance()->load();
        BigFactory::getInstance()->registerWithCustomFactory("create::adsloader", [this](void* unit) -> void* {
            loader = new TestLoader(*static_cast<AdsCoreSchema*>(unit), said);
            // A void pointer forgets its type, so it has to be made from the base's address, which
            // is what users of the factory expect to get back.
            return static_cast<AdsLoaderBase*>(loader);
        });
        listener_ = GlobalEventHub::getInstance()->registerEventType2(
            GlobalEvent::InterstitialAdStatusChanged,
            [this](int status, const std::string& adId) { reported.push_back(adId + " " + std::to_string(status)); });
    }
    ~AdsTest() override {
        // Comes first: ads still on the stage are disposed here, and their loaders write into
        // "said". After that the factory gets its usual function back, as the one above holds this
        // fixture's address.
        stage().reset();
        GlobalEventHub::getInstance()->deregisterEvent(listener_);
        BigFactory::getInstance()->registerWithCustomFactory("create::adsloader", AdsLoader::injectCreateDependency);
        files().setPackage(package_);
        files().remove(folder_);
    }
    AdsManager& manager = *AdsManager::getInstance();
    std::vector<std::string> said, reported;
    TestLoader* loader = nullptr;  // the newest

private:
    // Member initializers run before the constructor's body, so package_ remembers the old package
    // before setPackage() replaces it.
    const std::string folder_ = files().writable() + "ads_test/", package_ = files().package();
    GlobalEventHub::Handle listener_;
};

TEST_F(AdsTest, readsTheUnitsOfThisSystem) {
    const std::vector<AdsCoreSchema> units = manager.getAdConfig("Slot_Top");
    // Two units from "android" and one from "android-tablet", in the order of the file. The one
    // for "ios" is left out.
    ASSERT_EQ(units.size(), 3u);
    EXPECT_EQ(units[0].adUnitId, "first");
    EXPECT_EQ(units[0].adType, "banner");
    EXPECT_EQ(units[0].zoneId, "none");
    EXPECT_EQ(units[0].smartNativeCustomHeight, "32");
    EXPECT_EQ(units[0].width, 300);
    EXPECT_EQ(units[2].adUnitId, "third");
    EXPECT_EQ(AdsManager::serializeAdsCoreSchema(units[2]),
              R"({"whAdId":"Slot_Top","adUnitId":"third","appId":"","zoneId":"z","provider":"","platform":"",)"
              R"("adType":"banner","appSignature":"none","h":0,"w":0,"probability":0})");
    EXPECT_FALSE(manager.hasAdConfig("Slot_Bottom"));
    // Empty text, a root without an app, tags that aren't closed and a wrong root all give a null
    // pointer instead of an empty map.
    for (const char* broken : {"", "<xliff/>", "<xliff><app>", "<html><app/></html>"}) {
        tinyxml2::XMLDocument document;
        document.Parse(broken);
        EXPECT_EQ(AdsManager::generateAdsMapFromXlf(document), nullptr) << broken;
    }
}

TEST_F(AdsTest, aSlotWithoutUnitsIsANodeWithoutAnAd) {
    WhAd* ad = WhAd::create("Slot_Bottom");
    EXPECT_FALSE(ad->isLoaded());
    // Showing succeeds even though there is nothing to show, so pages needn't check whether their
    // slot has units.
    EXPECT_TRUE(ad->show());
    EXPECT_THAT(said, IsEmpty());
}

TEST_F(AdsTest, movesOnToTheNextUnitWhenOneFails) {
    const Ref<WhAd> ad = WhAd::create("Slot_Top");
    // An error before loading moves on quietly. The second unit is shown as soon as it has loaded,
    // and when it fails later the third is made and shown without an onLoaded of its own.
    loader->onError();
    loader->onLoaded();
    EXPECT_TRUE(ad->isLoaded());
    loader->onError();
    EXPECT_FALSE(manager.getRetryFlag());
    EXPECT_THAT(said, ElementsAre("first made", "first disposed", "second made", "second shown", "second disposed",
                                  "third made", "third shown"));
    // With no unit left, the third stays in place and is neither disposed nor made again, so
    // show() and dispose() still reach it. The three errors lead to a single -1 in the reports.
    loader->onError();  // was the last one
    EXPECT_THAT(reported, ElementsAre("Slot_Top 1", "Slot_Top -1"));
    said.clear();
    ad->show();
    ad->dispose();
    EXPECT_THAT(said, ElementsAre("third shown", "third disposed"));
}

TEST_F(AdsTest, fullScreenAdsWaitUntilThePageShowsThem) {
    const Ref<WhAd> ad = WhAd::create("Slot_Interstitial");
    // The handle is set as soon as the ad is created, before anything has loaded, and is cleared
    // by dispose(). Unlike the banners, full2 is made but not shown.
    EXPECT_EQ(manager.getLoadedInterstitialAdHandle(), ad.get());
    loader->onError();
    EXPECT_THAT(said, ElementsAre("full1 made", "full1 disposed", "full2 made"));
    ad->dispose();
    EXPECT_EQ(manager.getLoadedInterstitialAdHandle(), nullptr);
}

TEST_F(AdsTest, theNextPageKeepsTheSlotThatBothUse) {
    Scene* first = Scene::create();
    first->add(WhAd::create("Slot_Top"));
    stage().replaceScene(first);
    stage().step();
    Scene* second = Scene::create();
    // Created while the first scene is still on the stage, so for a moment two ads share the slot.
    // The unit is made just once, and the end of the first scene must not dispose it.
    WhAd* ad = WhAd::create("Slot_Top");
    second->add(ad);
    stage().replaceScene(second);
    stage().step();
    ad->show();
    EXPECT_THAT(said, ElementsAre("first made", "first shown"));
    stage().reset();
    EXPECT_EQ(said.back(), "first disposed");
}

TEST_F(AdsTest, theExitAdOutlivesTheHomePage) {
    BigFactory::getInstance()->registerwithFactory(
        "exitAppScreen", [](const std::string&, const std::string&) { return BaseScene::create(); });
    // Held by the app and not by a scene, so replacing scenes doesn't end it.
    app().exitInterstitialAd = WhAd::create("Slot_Interstitial");
    loader->onLoaded();
    EXPECT_TRUE(app().isExitAdPlayable());
    Scene* home = BaseScene::create();
    stage().replaceScene(home);
    stage().step();
    // With home alone on the stack, Back means leaving the app. Instead of quitting at once, the
    // exit screen opens and the waiting ad is shown.
    Navigator::navStack() = {"home"};
    events().key(KeyEvent::Back, false);
    stage().step();
    EXPECT_NE(stage().scene(), home);
    EXPECT_FALSE(stage().isQuitting());
    EXPECT_THAT(said, ElementsAre("full1 made", "full1 shown"));
    loader->onCancel();
    // The app outlives this test, so the ad is let go while the list that its loader writes to
    // still exists.
    app().exitInterstitialAd = nullptr;
}

TEST_F(AdsTest, tellsOnceWhetherAnAdWasSeenToItsEnd) {
    stage().replaceScene(Scene::create());
    stage().step();
    std::vector<bool> seen;
    const auto finished = [&](bool toTheEnd) { seen.push_back(toTheEnd); };
    AdsManager::loadAndShowInterstitialAdAsync("Slot_Interstitial", finished);
    loader->onLoaded();
    loader->onComplete();
    // The call that loads an ad itself also disposes it once it is over.
    EXPECT_THAT(said, ElementsAre("full1 made", "full1 shown", "full1 disposed"));
    AdsManager::loadAndShowInterstitialAdAsync("Slot_Bottom", finished);
    AdsManager::showInterstitialAdAsync("Slot_Interstitial", finished)->cancel();
    // The newest loader is still the one whose ad has ended. Its second onComplete must not tell
    // anybody anything: there is a single true in the end.
    loader->onComplete();

    const Ref<WhAd> ad = WhAd::create("Slot_Interstitial");
    loader->onLoaded();
    AdsManager::showInterstitialAdAsync("Slot_Interstitial", finished);
    loader->onCancel();
    EXPECT_THAT(seen, ElementsAre(true, false, false));
}

TEST_F(AdsTest, anAdThatThePageHasLoadedIsShownWithoutWaiting) {
    stage().replaceScene(Scene::create());
    stage().step();
    // The page's own ad is ready, so the call below uses it: full1 is made once and shown at once.
    const Ref<WhAd> ofThePage = WhAd::create("Slot_Interstitial");
    loader->onLoaded();
    bool wasSeen = false;
    AdsManager::loadAndShowInterstitialAdAsync("Slot_Interstitial", [&](bool toTheEnd) { wasSeen = toTheEnd; });
    EXPECT_THAT(said, ElementsAre("full1 made", "full1 shown"));
    loader->onComplete();
    EXPECT_TRUE(wasSeen);
}

TEST_F(AdsTest, aDisposedSlotStartsAgainWithItsFirstUnit) {
    const Ref<WhAd> ad = WhAd::create("Slot_Top");
    loader->onError();
    ad->dispose();
    said.clear();
    // The error had moved the slot on to its second unit. Disposing forgets that place, so
    // creating begins with the first one.
    ad->createAd();
    EXPECT_THAT(said, ElementsAre("first made"));
}

TEST_F(AdsTest, onlySomeHelpersAreAskedWhetherTheirAdIsLoaded) {
    JniAdControls& controls = *JniAdControls::getInstance();
    AdsCoreSchema unit;
    unit.adId = "Slot_Java";
    unit.adType = "interstitial";
    // "kidoz" counts as loaded from its creation without anyone being asked. "admob" is asked, and
    // silence means no. After disposal both say no.
    for (const auto& [provider, isLoaded] : {std::pair{"kidoz", true}, {"admob", false}}) {  // no helper answers here
        unit.provider = provider;
        controls.createAd(unit);
        EXPECT_EQ(controls.isLoaded(unit), isLoaded) << provider;
        controls.disposeAd(unit);
        EXPECT_FALSE(controls.isLoaded(unit)) << provider;
    }
}

TEST_F(AdsTest, someUnitsAreForSomeMarkets) {
    struct Row {
        std::string market, include, exclude;
        bool supported;
    };
    // An empty list sets no limit. A market has to be among the included ones if there are some,
    // and must not be among the excluded ones. When the market isn't known, the list of included
    // ones doesn't keep the ad away.
    const Row rows[] = {{"US", "IN,US", "", true}, {"US", "IN", "", false}, {"US", "", "US", false},
                        {"US", "", "IN,FR", true}, {"US", "", "", true},    {"not-defined", "IN", "", true}};
    for (const Row& row : rows) {
        platform.market = row.market;
        tinyxml2::XMLDocument document;
        document.Parse(("<ad><include-markets>" + row.include + "</include-markets><exclude-markets>" + row.exclude +
                        "</exclude-markets></ad>")
                           .c_str());
        EXPECT_EQ(AdsManager::hasAdSupportInCurrentmarket(document.RootElement()), row.supported)
            << row.market << " " << row.include << " " << row.exclude;
    }
}

TEST_F(AdsTest, reportsOfTheJavaSideReachTheLoader) {
    UIInterop& interop = *UIInterop::getInstance();
    AdsCoreSchema unit;
    unit.adId = "Slot_Java";
    std::vector<std::string> heard;
    const auto hear = [&](std::string what) { return [&heard, what](const std::string&) { heard.push_back(what); }; };
    // The same adId is registered again below. The later callbacks replace these, so "old" must
    // not be heard.
    interop.createJniAd(unit, {hear("old"), hear("old"), hear("old"), hear("old")});
    // Disposes and registers its own ad while it is being called, as a page does that wants the
    // next ad right away. The new registration has to survive the end of this call.
    const auto again = [&](const std::string&) {
        heard.push_back("complete");
        interop.disposeJniAd(unit);
        interop.createJniAd(unit, {.onLoaded = hear("loaded again")});
    };
    interop.createJniAd(unit, {hear("loaded"), again, hear("cancelled"), hear("error")});
    EXPECT_TRUE(interop.jniAdLoadedCallback("Slot_Java"));
    EXPECT_TRUE(interop.jniAdErrorCallback("Slot_Java"));
    EXPECT_TRUE(interop.jniAdCompleteCallback("Slot_Java"));
    EXPECT_TRUE(interop.jniAdLoadedCallback("Slot_Java"));
    // The ad is known, so the answer is true even though it has no callback for completion.
    // Completion also ends the registration, and the next call finds nothing.
    EXPECT_TRUE(interop.jniAdCompleteCallback("Slot_Java"));
    EXPECT_FALSE(interop.jniAdCompleteCallback("Slot_Java"));
    EXPECT_THAT(heard, ElementsAre("loaded", "error", "complete", "loaded again"));
}

}  // namespace
