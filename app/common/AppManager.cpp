/*
 * Gives out the shared services and keeps a few app-wide answers on top of them. Configuration,
 * device info, platform interop and user data come from an installed object if there is one, else
 * from the default singleton; the choice is made at each call, so installing another one takes
 * effect at once. Page views live in the user's store, while the quiz map and the first-page flag
 * last only for the run.
 */
#include "common/AppManager.h"

#include "common/Configuration.h"
#include "common/UserDataManager.h"
#include "common/Utilities.h"
#include "engine/http.h"
#include "platform/DeviceInfo.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInterop.h"
#include "platform/WhAd.h"
#include "platform/packDataSchema.h"
#include "services/DataController.h"
#include "services/ResourceLoader.h"
#include "storage/DataStoreManager.h"

namespace WhApp::Services {

namespace {

constexpr std::string_view PageViewCount = "app_page_view_count";
constexpr int SecondsToConnect = 5, SecondsToRead = 5;
constexpr std::int64_t Minute = 60000;  // milliseconds

// emplace keeps the first entry when an activity name comes twice. The std::less<> comparator lets
// getNextPageUri search by string_view without making a string.
std::map<std::string, std::string, std::less<>> parseQuizTimeJson(const JsonDictionary& json) {
    std::map<std::string, std::string, std::less<>> nextPages;
    for (const JsonDictionary& item : json.getItems("elementList"))
        nextPages.emplace(item.getItemStringValue("activityName"), item.getItemStringValue("nextPageUri"));
    return nextPages;
}

}  // namespace

AppManager::AppManager() {
    http().setTimeouts(SecondsToConnect, SecondsToRead);
}

AppManager::~AppManager() = default;

Instrumentation* AppManager::getInstMgr() {
    return Instrumentation::getInstance();
}

DataStoreManager* AppManager::getDataStoreManager() {
    return DataStoreManager::getInstance();
}

ResourceLoader* AppManager::getResourceLoader() {
    return ResourceLoader::getInstance();
}

UserDataManager* AppManager::getUserDataManagerInstance() {
    return userDataManager_ ? userDataManager_ : UserDataManager::getInstance();
}

ConfigurationBase* AppManager::getConfigInstance() {
    return configInstance_ ? configInstance_ : Configuration::getInstance();
}

DeviceInfoBase* AppManager::getDeviceInfo() {
    return deviceInfo_ ? deviceInfo_ : DeviceInfo::getInstance();
}

PlatformInteropBase* AppManager::getPlatformInterop() {
    return platformInterop_ ? platformInterop_ : PlatformInterop::getInstance();
}

std::string AppManager::appName() {
    return get()->getConfigInstance()->appName();
}

DataStore* AppManager::userSettings() {
    return get()->getDataStoreManager()->getUser();
}

DataStore* AppManager::getCache() {
    return get()->getDataStoreManager()->getCache();
}

bool AppManager::updatePageViewCount() {
    // The count is stored as text: a 7 is read as an int and written back as "8".
    return userSettings()->setKey(PageViewCount, Utilities::itos(getPageViewCount() + 1));
}

int AppManager::getPageViewCount() {
    return userSettings()->getIntKey(PageViewCount);
}

bool AppManager::resetPageViewCount() {
    return userSettings()->setKey(PageViewCount, "0");
}

bool AppManager::triggerFirstPageLoadEvent() {
    // exchange sets the flag before the block runs, so a nested or later call skips it. The ad
    // status below is sent on each call and so follows a changed setting.
    if (!std::exchange(firstPageLoaded_, true)) {
        getPlatformInterop()->onFirstPageLoad();
        getInstMgr()->logEvent(EventType::launchFinished);
    }
    getPlatformInterop()->setAppOpenAdsStatus(getConfigInstance()->getBoolKey("showAppOpenAds", false));
    Utilities::checkAndTagEngagedUsers();
    return true;
}

bool AppManager::isUserFirstAdReady() {
    const std::int64_t graceTime = get()->getConfigInstance()->getGlobalAdSkipThreshold() * Minute;
    const std::int64_t firstLaunch = get()->getUserDataManagerInstance()->getFirstLaunchTimeStamp();
    const std::int64_t now = Utilities::getTicks();  // not before the stamp, which the very first question sets
    // With a threshold of 3 the grace time is 180000 ms; a first launch stamped 1000000 is ready
    // from 1180000 on, that moment included.
    const bool isReady = firstLaunch + graceTime <= now;
    logDetail("isUserFirstAdReadylogs globalAdSkipThressholdMS " + Utilities::i64tos(graceTime));
    logDetail("isUserFirstAdReadylogs currentTimeStamp " + Utilities::i64tos(now));
    logDetail("isUserFirstAdReadylogs firstLaunchTimeStamp " + Utilities::i64tos(firstLaunch));
    logDetail(isReady ? "isUserFirstAdReadylogs User is ready for first ad"
                      : "isUserFirstAdReadylogs User is not ready for first ad");
    return isReady;
}

void AppManager::createInterstitialAd() {
    // Within the grace time nothing is made and exitInterstitialAd stays as it is; while it is
    // null, isExitAdPlayable answers false.
    if (!isUserFirstAdReady()) return;
    getInstMgr()->logEventWithName(EventType::launch, InstEvent::GetStringFromInstType(EventType::CallExitAdCreate));
    exitInterstitialAd = WhAd::create("WHAdId_Interstitial_ExitApp");
}

bool AppManager::isExitAdPlayable() const {
    return exitInterstitialAd && exitInterstitialAd->isLoaded();
}

int AppManager::getTag() {
    static int next = 1000;
    return next++;
}

void AppManager::loadQuizTimeJson(const std::string& path) {
    const auto nextPages = DataController::getInstance()->Request({.localPath = path}, parseQuizTimeJson);
    // A failed request empties the map, so entries from an earlier file can't linger and
    // getNextPageUri answers an empty string.
    quizTimeMap_ = nextPages ? *nextPages : decltype(quizTimeMap_){};
}

std::string AppManager::getNextPageUri(std::string_view activityName) const {
    const auto found = quizTimeMap_.find(activityName);
    return found == quizTimeMap_.end() ? "" : found->second;
}

void AppManager::onPackDownloadComplete(packDataSchema* pack) {
    // A pack named "farm" sends "farm_DownLoaded"; listeners must use the same capital L. The pack
    // is read here, so it must not be null.
    events().send(pack->packName + "_DownLoaded", pack);
}

}  // namespace WhApp::Services
