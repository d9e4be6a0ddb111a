// The app's settings, reached through `AppManager::getConfigInstance`. Some are fixed here, and the app's
// own configuration overrides what it wants otherwise. The others are read from the configuration file,
// which a newer copy on the resource server may replace.
#pragma once

#include "common/Promise.h"
#include "common/WhApp.h"

namespace tinyxml2 {
// Only named here, since a reference needs no more; users of the settings are spared the library's
// header.
class XMLDocument;
}

namespace WhApp::Common {

struct AppConfigSchema {  // the configuration file, as far as it is for this platform
    // Empty until a file has been read.
    std::string appStoreIdentifier;
    // The transparent comparison lets getKey search with a string_view without building a string
    // first.
    std::map<std::string, std::string, std::less<>> customKeys;
};

// The base class's own code asks the virtual methods too, so an override has effects beyond its
// own question. A different appName, for instance, changes the path of the configuration file, the
// home page's URI, the source named in the website's address and a term of isReadyToShip.
class ConfigurationBase {
public:
    virtual ~ConfigurationBase() = default;

    // --- the file
    virtual bool initialize();  // forgets it; the next question reads it again
    virtual bool initializeAppSpecifics() { return false; }
    // Needn't be called beforehand, as the first getKey sees to it. A direct call starts over from
    // an empty record.
    virtual void loadAppConfigDoc();
    // Needs no instance, so it can be handed to the DataController as a plain function. The caller
    // owns the result, which may be null.
    static std::unique_ptr<AppConfigSchema> generateAppConfigFromXlf(const tinyxml2::XMLDocument& document);
    // A class that overrides only one of the two getKey methods hides the other from calls made
    // through its own type, unless it adds a using declaration.
    virtual std::string getKey(std::string_view key);  // empty when the file doesn't say
    virtual std::string getKey(std::string_view key, std::string_view otherwise);
    virtual bool getBoolKey(std::string_view key, bool otherwise);  // only "true" and "false" count
    // Loads the file when needed, like getKey, but reads a field of its own and not one of the
    // custom keys.
    virtual std::string getAppStoreIdentifier();

    // --- the app
    virtual std::string appName() { return ""; }
    virtual std::string appType() { return ""; }
    virtual std::string appVersion() { return ""; }
    virtual std::string getAppActivityName() { return "com.wrenhollow.app"; }
    // On here, while the cache below is off. Both count in isReadyToShip, so an app has to
    // override the two to reach 0.
    virtual bool isDebug() { return true; }
    virtual bool isCacheEnabled() { return false; }
    virtual bool isUnderGroundApp() { return false; }
    virtual bool isXiaomiApp() { return false; }
    virtual bool purgeAllStatesOnRestart() { return false; }
    virtual bool disablePersistentStorage() { return false; }
    virtual bool isFirstLaunch();
    // How many things mark this build as not ready for release.
    int isReadyToShip();

    // --- start and end
    virtual bool hasSplashAnimation() { return false; }
    // The file may choose another type; "splash_2" also stands when the entry is empty.
    virtual std::string getSplashScreenType() { return getKey("SplashType", "splash_2"); }
    virtual std::string getSplashColor() { return "ffffff"; }
    // What is read through isOn stays off until the file says exactly "true".
    virtual bool isAppExitScreenEnabled() { return isOn("appExitScreenSupport"); }

    // --- home page
    virtual std::string getHomePageUri() { return "appprotocol://scene/?id=" + appName(); }
    virtual std::string getHomepagBackgroundUri() { return "app/common/background.png"; }
    virtual std::string getHomepagSecondaryBackgroundUri() { return ""; }
    // The last figure is the alpha: at 0 the white layer is fully transparent.
    virtual Color4 getHomePageLayerColor() { return {255, 255, 255, 0}; }
    virtual float getHomePageHeaderPaddingTop() { return 0; }
    virtual std::string getParentsButtonUrl() { return "app/common/parents_icon_1.png"; }
    virtual std::string moreAppsButtonImgUri() { return ""; }
    virtual bool hasParentsControl() { return true; }
    virtual bool hasChildProgress() { return true; }
    virtual bool hasImageTitleOnHomePage() { return false; }
    virtual bool hasAppTitleOnHomePage() { return true; }
    virtual bool hasWHLogoOnHomePage() { return true; }
    virtual bool hasSocialShareOnHomePage() { return false; }
    virtual bool hasQuizTimeButtonOnHomepage() { return true; }
    virtual bool hasAnimatedQuizTimeButtonOnHomepage() { return false; }
    virtual bool hasMoreAppsButtonOnHomepage() { return false; }
    virtual bool hasScrollingButtonsOnHomepage() { return true; }
    virtual bool hasSecondaryBgOnHomepage() { return false; }
    virtual bool isStoryEnabled() { return true; }
    virtual bool isSkillBasedHomepage() { return false; }
    virtual bool isLayoutToggleEnabledOnHomepage() { return isOn("isLayoutToggleEnabledOnHomepage"); }
    virtual bool isSnowEffectEnabledOnHomepage() { return isOn("isSnowEffectEnabledOnHomepage"); }
    virtual bool isFireFliesEffectEnabledOnHomepage() { return false; }
    virtual bool isFloatingDropsEffectEnabledOnHomepage() { return false; }
    virtual bool isChristmasThemeEnabledOnHomepage() { return false; }
    virtual bool isTheamMaskEnabled() { return isOn("isTheamMaskEnabled"); }
    // With false as the fallback, getBoolKey gives the same answers as isOn.
    virtual bool isPromotionalTileEnabled() { return getBoolKey("isPromotionalTileEnabled", false); }
    // This key begins with a capital letter, and keys are compared with their case.
    virtual bool isSuggestionListViewEnabled() { return isOn("SuggestionListViewEnabled"); }
    virtual bool isWHBrandingLogoClickable() { return isOn("isWHBrandingLogoClickable"); }
    // Not virtual, so an app changes it through the file and not by an override.
    bool hasShareAppControlSupport() { return getBoolKey("hasShareAppControlSupport", false); }

    // --- quizzes and activities
    virtual std::string getHomeButtonUri();
    virtual std::string getQuizButtonUri();
    // This time and the three after it are 0 unless the file sets them.
    virtual int getHomeButtonAppearTime() { return number("homeButtonAppearTime", 0); }
    virtual int getHomeButtonActivationTime() { return number("homeButtonActivationTime", 0); }
    virtual int getSkipButtonAppearTime() { return number("skipButtonAppearTime", 0); }
    virtual int getSkipButtonActivationTime() { return number("skipButtonActivationTime", 0); }
    // The quiz's name is part of the key: for "Maze" the file is asked for "MazeMaxLevels", and 10
    // holds when it is silent. The name is copied into a string because a string_view can't be
    // joined with a literal by "+".
    virtual int getQuizMaxLevels(std::string_view quiz) { return number(std::string(quiz) + "MaxLevels", 10); }
    // The key is shorter than the method's name suggests: "MazeMaxMLevels" for a quiz called
    // "Maze".
    virtual int getQuizMaxMasterLevels(std::string_view quiz) { return number(std::string(quiz) + "MaxMLevels", 3); }
    virtual bool isAlphabetAudioEnabledInColorbookV2() { return isOn("isAlphabetAudioEnabledInColorbookV2"); }
    virtual std::string getRhymesMetaJsonPath() { return "json/panoramaApps/Ferncastle/Rhymes/rhymes_meta.json"; }
    virtual std::string getRhymesV2MetaJsonPath() { return "json/scene_video/rhymes_meta.json"; }

    // --- scoreboard
    virtual bool isScoreboardSupported() { return getBoolKey("isScoreboardSupported", true); }
    // This type has no row in the table of looks, so by default a scoreboard has the plain stars,
    // an empty background path and a score.
    virtual std::string getScoreboardType() { return "scoreboard_1"; }
    virtual bool hasScoreOnScoreBoard(std::string_view scoreboardType);
    virtual std::string getScoreboardBgUri(std::string_view scoreboardType);  // "scoreboard_5": the next of ten
    // A type without a row gets the plain star here, whereas getScoreboardBgUri gives an empty
    // string for it.
    virtual std::string getScoreboardStarsEnabledUri(std::string_view scoreboardType);
    virtual std::string getScoreboardStarsDisabledUri(std::string_view scoreboardType);
    virtual bool hasBalloonsOnScoreboard() { return false; }
    virtual int getScoreboardSkipQuizCount() { return number("scoreboardSkipQuizCount", 1); }
    // The key differs from the method's name; the file has to use
    // "enableWHBrandingLogoOnScoreboard".
    virtual bool showWHBrandingLogoOnScoreboard() { return isOn("enableWHBrandingLogoOnScoreboard"); }
    virtual bool hasMonthlyLeaderBoardSupport() { return isOn("hasMonthlyLeaderBoardSupport"); }

    // --- texts and sounds: templates of the files, "{0}" (and "{1}") being the language
    virtual std::vector<std::string> getLanguageUriList();
    virtual std::vector<std::string> getAudioUriList();

    // --- advertising
    virtual bool isAdSupportEnabled() { return true; }
    // Counts in isReadyToShip when it is on; hasTestAdsEnabled does not.
    virtual bool showTestAdStrip() { return false; }
    virtual bool hasTestAdsEnabled() { return isOn("enableTestAds"); }
    // What is read through isNotOff is on until the file says exactly "false", so a file without
    // the entry switches it on.
    virtual bool showSmartBanner() { return isNotOff("showSmartBanner"); }
    virtual bool hasPlatformPanelAdSupport() { return false; }
    // Has the opposite default to hasScoreboardAdSupport: with a silent file the game page answers
    // false and the scoreboard true.
    virtual bool hasGamePageAdSupport() { return isOn("gamePageAdSupport"); }
    virtual bool hasScoreboardAdSupport() { return isNotOff("scoreboardAdSupport"); }
    virtual bool hasActivityFullscreenAdSupport() { return isOn("hasActivityFullscreenAdSupport"); }
    virtual bool hasFullscreenAdSupport() { return isOn("fullscreenAdSupport"); }
    virtual bool hasFullscreenAdOnBackButtonSupport() { return isOn("fullscreenAdOnBackButtonSupport"); }
    virtual bool hasPanoFullscreenAdSupport() { return isOn("panoFullscreenAdSupport"); }
    virtual bool hasIndividualQuizAdIdSupport() { return isOn("hasIndividualQuizAdIdSupport"); }
    virtual int getScoreboardAdSkipCount() { return number("scoreboardAdSkipCount", 1); }
    // The capital at the start of the key matters: an entry "interstitialAdSkipCount" would not be
    // found, and 1 would hold.
    virtual int getInterstitialAdSkipCount() { return number("InterstitialAdSkipCount", 1); }
    virtual int getInterstitialAdTimeSkipThreshold() { return number("interstitialAdTimeSkipThreshold", 180); }
    virtual int getActivityFullscreenAdThresholdStage() { return number("activityFullscreenAdThresholdStage", 3); }
    virtual int getActivityFullscreenAdThresholdTime() { return number("activityFullscreenAdThresholdTime", 30); }
    virtual int getFullscreenAdThreshold() { return number("fullscreenAdThreshold", 10); }
    virtual int getPanoFullscreenAdThreshold() { return number("panoFullscreenAdThreshold", 100); }
    // Minutes after the first launch before the first advertisement. The key is spelled as files have it.
    virtual int getGlobalAdSkipThreshold() { return number("globalAdSkipThresshold", 0); }
    virtual std::string getScoreboardAd1Id() { return "WHAdId_Scoreboard_Top"; }
    virtual std::string getScoreboardAd2Id() { return "WHAdId_Scoreboard_Bottom"; }
    virtual std::string getGamePageBannerAd1Id() { return "WHAdId_QuizPage_Top"; }
    virtual std::string getInterstitialAdGamepageId() { return "WHAdId_Interstitial_Gamepage"; }
    virtual std::string getVideoAdGamepageId() { return "WHAdId_Interstitial_Incent"; }

    // --- rating, other apps and the maker's pages
    virtual bool hasRateUs() { return true; }
    virtual bool hasInAppRatingSupport() { return isOn("hasInAppRatingSupport"); }
    // On unless the file says "false" under "hasMoreAppsSupport", a key that differs from the
    // method's name.
    virtual bool hasMoreApps() { return isNotOff("hasMoreAppsSupport"); }
    virtual bool hasFacebookShare() { return false; }
    // Not virtual, unlike getAppWebUri; both are empty when the file has no entry.
    std::string getAppStoreUri() { return getKey("appStoreUri"); }
    virtual std::string getAppWebUri() { return getKey("appWebUri"); }
    virtual std::string getStoreProtocol() { return "defaultNA://"; }
    virtual std::string getFacebookAppProtocol() { return "fb://"; }
    virtual std::string getTwitterAppProtocol() { return "twitter://"; }
    virtual std::string getGooglePlusAppProtocol() { return "gplus://"; }
    virtual std::string getYoutubeAppProtocol() { return "youtube://"; }
    // The id must match the name under which ParentPageScene registers itself, so change both
    // together.
    virtual std::string getMoreAppsStoreUrl() { return "appprotocol://page?id=VaveZoz.ParentPageScene"; }
    virtual std::string getQuarrydellStoreUri() { return "https://www.wrenhollow.example/apps"; }
    virtual std::string getHeronsbyStoreUri() { return "https://store.wrenhollow.example/heronsby"; }
    virtual std::string getHeronsbyListingId() { return "com.wrenhollow.heronsby"; }
    virtual std::string getWHWebsiteUrl();
    virtual std::string getWrenhollowFacebookPageUri() { return "https://facebook.wrenhollow.example"; }
    virtual std::string getWrenhollowYoutubePageUri() { return "https://youtube.wrenhollow.example"; }
    virtual std::string getWrenhollowTwitterPageUri() { return "https://twitter.wrenhollow.example"; }
    virtual std::string getWrenhollowGooglePlusPageUri() { return "https://plus.wrenhollow.example"; }

    // --- servers. Their keys and secrets come from the device's keyring, never from the package.
    // A host, asked over https, or a whole origin ("http://127.0.0.1:8080"); empty: no remote content.
    virtual std::string getResourceServer();
    // Asked for the settings themselves when the shipped file names no server. This app has none.
    virtual std::string getBuiltInResourceServer() { return ""; }
    virtual std::string getFacebookAppId() { return getKey("facebookAppId"); }
    // Goes through secret() and not getKey, so an entry of this name in the settings file has no
    // effect.
    virtual std::string getFacebookAppSecret() { return secret("facebookAppSecret"); }
    virtual std::string getFacebookUserId() { return getKey("facebookUserId"); }
    virtual std::string getScoreServerUri() { return getKey("scoreServerUri"); }
    virtual std::string getScoreServerAppID() { return getKey("scoreServerAppID"); }
    virtual std::string getScoreServerRestApiKey() { return secret("scoreServerRestApiKey"); }
    // The key is "instSupportEnabled", not the method's name.
    virtual bool isInstEnabled() { return isOn("instSupportEnabled"); }
    virtual std::string getInstServerHostUrl() { return getKey("instServerHostUrl"); }
    virtual std::string getInstServerEndPoint() { return getKey("instServerEndPoint"); }
    virtual std::string getInstServerApplicationKey() { return secret("instServerApplicationKey"); }
    virtual std::string getInstServerRestApiKey() { return secret("instServerRestApiKey"); }
    virtual bool isFirebaseRemoteConfigSupported() { return false; }
    virtual bool bulkAssetPackDownloadEnabled() { return isOn("bulkAssetPackDownloadEnabled"); }

    // --- how engaged a user is: screens shown and sessions begun for each tier
    virtual float getThresholdTimeForScreenCounter() { return 4; }  // seconds until a screen counts
    // The screen counts rise with every tier: 20, 100, 190, 270 and 400. Keep that order when
    // changing one.
    virtual int getThresholdScreenCountForNE() { return 20; }
    virtual int getThresholdScreenCountForSEU() { return 100; }
    virtual int getThresholdScreenCountForEU() { return 190; }
    virtual int getThresholdScreenCountForHU() { return 270; }
    virtual int getThresholdScreenCountForFAN() { return 400; }
    // The session counts rise too, but neighbours may share one: SEU and EU both have 3, so only
    // their screen counts, 100 and 190, set them apart. The same goes for HU and FAN with 5.
    virtual int getThresholdSessionCountForNE() { return 1; }
    virtual int getThresholdSessionCountForSEU() { return 3; }
    virtual int getThresholdSessionCountForEU() { return 3; }
    virtual int getThresholdSessionCountForHU() { return 5; }
    virtual int getThresholdSessionCountForFAN() { return 5; }

protected:
    // Compares the exact text: "True", "1" and an empty value are all off.
    bool isOn(std::string_view key) { return getKey(key) == "true"; }
    // A missing entry comes as an empty string, which isn't "false" and therefore counts as on.
    bool isNotOff(std::string_view key) { return getKey(key) != "false"; }
    // For whole numbers; `otherwise` is returned only when the entry is missing or empty.
    int number(std::string_view key, int otherwise);
    // Empty when no secret is kept under the key.
    static std::string secret(std::string_view key);

private:
    // True only while loadAppConfigDoc works out the server's path.
    bool isLocatingDocument_ = false;
    // Null means not loaded yet; an empty record means that loading found nothing usable, and
    // isn't tried again by getKey. The record is const, so new settings come as a new record.
    std::shared_ptr<const AppConfigSchema> configDocument_;
    Ref<Promise> refresh_;  // held as long as the server's copy is awaited
    // Index of the "scoreboard_5" background handed out last. It starts at -1 so that the first
    // one is index 0.
    int scoreboardBackground_ = -1;
};

}  // namespace WhApp::Common
