/*
 * Answers questions about the user's history by reading texts from the user store at each call, so
 * no copy is held here that could go stale. An absent key reads as an empty text, which is how
 * "not yet" is told from a stored "false". Some getters also write: they fill in a first value
 * when they find none.
 */
#include "common/UserDataManager.h"

#include "common/AppManager.h"
#include "common/GlobalEventHub.h"
#include "common/Utilities.h"
#include "storage/DataStore.h"

namespace WhApp::Common {

namespace {

constexpr std::string_view AppRatedOnStore = "appRatedOnStore";
constexpr std::string_view IsFirstLaunch = "isFirstLaunch";
constexpr std::string_view FirstLaunchTimeStamp = "firstLaunchTimeStamp";
constexpr std::string_view CurrentLevel = "JZVCurentLevel", CurrentMasterLevel = "JZVCurentMasterLevel";
constexpr std::string_view MobileAdsInitialized = "isMobileAdsInitialized";

DataStore* store() {
    return AppManager::userSettings();
}

int levelUnder(std::string_view key) {
    // The first read leaves a "0" behind, so the key exists from then on.
    if (store()->getKey(key).empty()) store()->setKey(key, "0");
    return store()->getIntKey(key);
}

}  // namespace

UserDataManager::UserDataManager() {
    // Listening starts when the instance is first made. Only the result 0 counts as rated.
    GlobalEventHub::getInstance()->registerEventType1(GlobalEvent::AppRatedOnStore, [this](int result) {
        if (result == 0) markAppRatedOnStore();
    });
}

bool UserDataManager::hasUserGivenFeedbackAboutApp() const {
    // Any answer counts here, also "false"; the next method tells which it was.
    return !store()->getKey(DidUserLikeTheApp).empty();
}

bool UserDataManager::hasUserGivenPositiveFeedbackAboutApp() const {
    return store()->getBoolKey(DidUserLikeTheApp);
}

bool UserDataManager::hasUserRatedTheApp() const {
    return store()->getBoolKey(AppRatedOnStore);
}

void UserDataManager::markAppRatedOnStore() {
    store()->setKey(AppRatedOnStore, "true");
}

bool UserDataManager::isFirstLaunch() {
    // The first call uses up the answer: a second one in the same run already gets false, so a
    // caller who needs it later must keep it.
    if (!store()->getKey(IsFirstLaunch).empty()) return false;
    logDetail("UserDataManagerlogs App's First Launch ");
    store()->setKey(IsFirstLaunch, "false");
    setFirstLaunchTimeStamp();
    return true;
}

std::int64_t UserDataManager::getFirstLaunchTimeStamp() {
    // Asked before isFirstLaunch, this stores the present moment, which isFirstLaunch then
    // overwrites with its own.
    if (store()->getKey(FirstLaunchTimeStamp).empty()) setFirstLaunchTimeStamp();
    // Milliseconds since 1970 don't fit into 32 bits, hence the 64-bit conversion.
    return std::atoll(store()->getKey(FirstLaunchTimeStamp).c_str());
}

void UserDataManager::setFirstLaunchTimeStamp() {
    store()->setKey(FirstLaunchTimeStamp, Utilities::i64tos(Utilities::getTicks()));
}

int UserDataManager::getJZVCurentLevel() {
    return levelUnder(CurrentLevel);
}

int UserDataManager::getJZVCurentMasterLevel() {
    return levelUnder(CurrentMasterLevel);
}

void UserDataManager::setJZVCurentLevel(const std::string& level) {
    store()->setKey(CurrentLevel, level);
}

void UserDataManager::setJZVCurentMasterLevel(const std::string& level) {
    store()->setKey(CurrentMasterLevel, level);
}

void UserDataManager::setMobileAdsInitializedFlag(bool initialized) {
    store()->setKey(MobileAdsInitialized, initialized ? "true" : "false");
}

bool UserDataManager::getMobileAdsInitializedFlag() const {
    return store()->getBoolKey(MobileAdsInitialized);
}

}  // namespace WhApp::Common
