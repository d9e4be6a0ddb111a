// The two ads of the shell: as the splash goes, and as the child leaves the app.
#include "platform/AdsLoaderBase.h"
#include "platform/AdsManager.h"
#include "platform/WhAd.h"
#include "tests/common/shell.h"

using namespace WhApp;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Stands in for a real ad: showing it writes down the unit's id and succeeds at once. The list
// belongs to the fixture and must outlive the loader.
struct NotingLoader : AdsLoaderBase {
    NotingLoader(const AdsCoreSchema& unit, std::vector<std::string>& shown) : AdsLoaderBase(unit), shown(shown) {}
    bool showImpl() override {
        shown.push_back(unit_.adUnitId);
        return true;
    }
    std::vector<std::string>& shown;
};

class ShellAds : public Shell {
protected:
    void SetUp() override {
        Shell::SetUp();
        useSlots(R"(<ad-unit id="WHAdId_Splash_Interstitial"><ad><Id>splash</Id><type>interstitial</type></ad></ad-unit>
            <ad-unit id="WHAdId_Interstitial_ExitApp"><ad><Id>exit</Id><type>interstitial</type></ad></ad-unit>)");
        // Each loader the app asks for is noted in the member, so a test decides itself when the
        // ad has loaded by calling onLoaded.
        BigFactory::getInstance()->registerWithCustomFactory("create::adsloader", [this](void* unit) -> void* {
            return loader = new NotingLoader(*static_cast<AdsCoreSchema*>(unit), shownAds);
        });
    }
    // The package points to the shipped ad file just while the slots load; afterwards it goes back
    // to the repository's content.
    void useSlots(const std::string& slots) {
        ship("ads/TallycoveAdsInfo.xlf",
             R"(<xliff><app><platform id="android">)" + slots + "</platform></app></xliff>");
        files().setPackage(folder() + "/package");
        restart();
        AdsManager::getInstance()->load();
        files().setPackage(SOURCE_FOLDER "/content");
    }

    std::vector<std::string> shownAds;
    AdsLoaderBase* loader = nullptr;  // the newest
};

TEST_F(ShellAds, TheSplashShowsItsAdAsItGoes) {
    Navigator::navigateToSplashScreen();
    ASSERT_TRUE(loader);
    // Loading alone shows nothing: the ad must wait until the splash gives way to the home page.
    loader->onLoaded();
    stage().play(5);
    EXPECT_THAT(shownAds, IsEmpty());
    stage().play(1);
    EXPECT_EQ(shown(), Home);
    EXPECT_THAT(shownAds, ElementsAre("splash"));
}

TEST_F(ShellAds, ANewUsersSplashHasNone) {
    settings.keys["globalAdSkipThresshold"] = "30";
    Navigator::navigateToSplashScreen();
    // No loader was even requested, which is stronger than an ad that stays hidden.
    EXPECT_FALSE(loader);
}

TEST_F(ShellAds, TheBackKeyOnTheHomePageShowsALoadedExitAd) {
    goTo(Home);
    AppManager::get()->createInterstitialAd();
    ASSERT_TRUE(loader);
    // A created ad is not playable until its loader reports that it has loaded.
    EXPECT_FALSE(AppManager::get()->isExitAdPlayable());
    loader->onLoaded();
    pressBack();
    EXPECT_EQ(shown(), "appprotocol://scene/?id=exitAppScreen");
    EXPECT_THAT(shownAds, ElementsAre("exit"));
    EXPECT_THAT(platform.reports, Contains(HasSubstr("CallExitAdShow")));
}

TEST_F(ShellAds, TheBackKeyWaitsWhileAnAdIsTriedAgain) {
    goTo(Home);
    goTo(page("QuizPage"));
    // While the flag is set the key press is dropped, not kept for later: a second press is needed
    // to go home.
    AdsManager::getInstance()->setRetryFlag(true);
    pressBack();
    EXPECT_EQ(shown(), page("QuizPage"));
    AdsManager::getInstance()->setRetryFlag(false);
    pressBack();
    EXPECT_EQ(shown(), Home);
}

}  // namespace
