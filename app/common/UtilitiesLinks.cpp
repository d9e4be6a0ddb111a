// The share of `Utilities` that knows who the user is, how much the app is used and where content lies.
#include "common/AppManager.h"
#include "common/AppProfiler.h"
#include "common/CityHash.h"
#include "common/Url.h"
#include "common/UserDataManager.h"
#include "common/Utilities.h"
#include "platform/DeviceInfoBase.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"
#include "storage/DataStore.h"

#include <tinyxml2.h>

#include <cstdio>

namespace WhApp::Common {

namespace {

constexpr std::string_view LocalizedPrefix = "wh-resource-";
constexpr std::string_view EngagementNature = "UserEngagementNature", SubscribedTopic = "UserSubscribedToTopic";
constexpr std::string_view ScreenCounter = "UserScreenCounter";

PlatformInteropBase* platform() {
    return AppManager::get()->getPlatformInterop();
}

// Puts the app's name in front, as in "NAME.guestId", so that the identity belongs to this app's
// key.
std::string ownKey(std::string_view name) {
    return AppManager::appName() + "." + std::string(name);
}

// Gives the stored identity, or makes one when there is none or a new one is asked for. The new
// one is stored before it is returned, so the next call without `renew` gives the same.
std::string storedGuid(std::string_view name, bool renew) {
    const std::string key = ownKey(name);
    std::string id = AppManager::userSettings()->getKey(key);
    if (id.empty() || renew) {
        id = Utilities::guid();
        AppManager::userSettings()->setKey(key, id);
    }
    return id;
}

// A tier is reached when both counts are at or above its limits.
struct Tier {
    std::string_view name;
    int screens, sessions;  // at least
    int event;
};

}  // namespace

// --- identities

std::string Utilities::guid() {
    return platform()->createGuid();
}

// Renewing changes the identity only. A guest name that is already stored stays, though it was
// derived from the earlier identity.
std::string Utilities::getGuestId(bool renew) {
    return storedGuid("guestId", renew);
}

std::string Utilities::getUserId() {
    return storedGuid("userGuid", false);
}

std::string Utilities::getGuestName() {
    const std::string key = ownKey("guestName");
    std::string name = AppManager::userSettings()->getKey(key);
    if (name.empty()) {
        // The remainder lies between 0 and 99999 and isn't padded: a hash of 1234567 gives
        // "Guest34567". Two guests can get the same name, so it is for display and not for telling
        // them apart.
        name = format("Guest{0}", ui64tos(cityHash64(getGuestId()) % 100000));
        AppManager::userSettings()->setKey(key, name);
    }
    return name;
}

// --- clock and configuration

std::int64_t Utilities::getTicks() {
    return wallMilliseconds();
}

std::string Utilities::getAppVerison() {
    return config()->appVersion();
}

bool Utilities::isAlphabetAudioEnabledInColorbookV2() {
    return config()->isAlphabetAudioEnabledInColorbookV2();
}

// --- advertising and rating

void Utilities::mobileAdsInitialized() {
    UserDataManager::getInstance()->setMobileAdsInitializedFlag(true);
}

bool Utilities::isMobileAdsInitialized() {
    return UserDataManager::getInstance()->getMobileAdsInitializedFlag();
}

void Utilities::showRateusDialog() {
    platform()->ShowDialog("RATEUS_DIALOG");
}

void Utilities::showInAppRateusDialog() {
    platform()->showInAppRateusDialog();
}

// --- servers

std::string Utilities::getServerOrigin(const std::string& setting) {
    return setting.find("://") == setting.npos ? "https://" + setting : setting;
}

// The country from the remote configuration chooses the variant, and the app's sub-version stands
// in when that is empty. With neither, the path ends at the version folder.
std::string Utilities::getServerResourceDirPath() {
    const std::string server = config()->getResourceServer();
    if (server.empty()) return "";
    std::string variant = platform()->getCountryFromRemoteConfig();
    if (variant.empty()) variant = platform()->getAppSubVersion();
    const std::string directory =
        format("{0}/app/Resources/{1}/{2}/{3}/", getServerOrigin(server),
               AppManager::get()->getDeviceInfo()->getOsName(), config()->appName(), config()->appVersion());
    // Both forms end in "/", because the next method appends a path without adding a separator.
    return variant.empty() ? directory : directory + urlencode(variant) + "/";
}

std::string Utilities::getServerResPathFromLocalResPath(std::string_view path) {
    const std::string directory = getServerResourceDirPath();
    // The local path should come without a leading slash. An empty directory gives an empty result
    // rather than a bare local path that could pass for a server address.
    return directory.empty() ? "" : directory + std::string(path);
}

// --- links and resources

std::string Utilities::getRealWorldObjectUriFromObjId(std::string_view objectId) {
    const auto object = RealWorldObjectMetaInfoStore::getInstance()->getObject(objectId);
    // An unknown object gives an empty text.
    return object ? object->imageUri : "";
}

bool Utilities::hasOnDemandAssetPack(std::string_view uri) {
    return !Url::getParam(uri, "assetPack").empty();
}

std::string Utilities::getLocalizedStringFromIdentifier(std::string_view identifier) {
    // Other texts come back unchanged, so callers can pass plain text and identifiers alike. The
    // prefix is cut by length from the front, so an identifier has to begin with it:
    // "wh-resource-hello" is looked up as "hello".
    if (identifier.find(LocalizedPrefix) == identifier.npos) return std::string(identifier);
    return ResourceLoader::getInstance()->getLocString(identifier.substr(LocalizedPrefix.size()));
}

std::string Utilities::getFacebookImageUri(std::string_view userId, int width, int height) {
    return format("https://{0}/{1}/picture?width={2}&height={3}&followRedirects=true",
                  config()->getKey("facebookGraphServer", "graph.facebook.com"), userId, itos(width), itos(height));
}

std::string Utilities::getColoringPanoCacheUserImagePath(std::string_view set, std::string_view picture,
                                                         std::string_view index) {
    // These names become parts of a path, so one that isn't plain ends the call before any folder
    // is made. Callers have to expect the empty result.
    if (!isPlainName(set) || !isPlainName(picture) || !isPlainName(index)) return "";
    const std::string folder = files().writable() + format("coloring_pano_v2_{0}_images", set);
    // Asking for the path already creates the folder, so the caller can write the picture at once.
    // Set "a", picture "b" and index "3" give "coloring_pano_v2_a_images/b_colored_index_3.png" in
    // the writable folder.
    files().makeFolder(folder);
    return folder + format("/{0}_colored_index_{1}.png", picture, index);
}

std::unique_ptr<tinyxml2::XMLDocument> Utilities::loadResPath(std::string_view path, std::string_view fallback) {
    AppProfiler::getInstance()->markS("Utilities::loadResPath");
    auto document = std::make_unique<tinyxml2::XMLDocument>();
    // Parse returns 0 on success, so the fallback is read only after an error, and an empty text
    // is one too. The second Parse clears what the first left behind. Its own result isn't looked
    // at here; the caller finds it in the document's error state.
    if (document->Parse(files().text(path).c_str())) document->Parse(files().text(fallback).c_str());
    AppProfiler::getInstance()->markE("Utilities::loadResPath");
    return document;
}

// --- log and engagement

void Utilities::WHLog(const std::string& tag, const std::string& category, const char* function, long line,
                      const char* message) {
    std::printf("%s: %s : %s() :(%ld): %s\n", tag.c_str(), category.c_str(), function, line, message);
    // Output to a pipe or a file is buffered; flushing puts the line out even if the app ends
    // abruptly right after.
    std::fflush(stdout);
}

void Utilities::countScreen(Node* screen) {
    // The delay comes from the configuration. The function that is called later is static and
    // holds no pointer to the screen.
    screen->once(config()->getThresholdTimeForScreenCounter(), "incrementScreenCounter", incrementScreenCounter);
}

void Utilities::incrementScreenCounter() {
    DataStore* store = AppManager::userSettings();
    // The counter is kept as text in the store; checkAndTagEngagedUsers reads it under the same
    // key.
    store->setKey(ScreenCounter, itos(store->getIntKey(ScreenCounter) + 1));
}

// Sorts the user into the first tier whose limits are both reached, then passes the name on to the
// store, the user property and the message topic. As the first match wins, the order of the table
// decides when several fit. If FAN asks for 50 screens and 10 sessions, a user with 60 screens in
// 4 sessions misses it and is tried against the next row.
void Utilities::checkAndTagEngagedUsers() {
    ConfigurationBase* limits = config();
    const Tier tiers[] = {
        {"FAN", limits->getThresholdScreenCountForFAN(), limits->getThresholdSessionCountForFAN(),
         EventType::UserMarkedFAN},
        {"HU", limits->getThresholdScreenCountForHU(), limits->getThresholdSessionCountForHU(),
         EventType::UserMarkedHU},
        {"EU", limits->getThresholdScreenCountForEU(), limits->getThresholdSessionCountForEU(),
         EventType::UserMarkedEU},
        {"SEU", limits->getThresholdScreenCountForSEU(), limits->getThresholdSessionCountForSEU(),
         EventType::UserMarkedSEU},
        {"NE", limits->getThresholdScreenCountForNE(), 0, EventType::UserMarkedNE},
    };
    // Matters only when no tier is reached: 5 screens are still "Abandoned", 6 are "Unevaluated".
    constexpr int FewScreens = 5;

    DataStore* store = AppManager::userSettings();
    const int sessions = store->getIntKey("SessionCounter"), screens = store->getIntKey(ScreenCounter);
    const auto tier = std::find_if(std::begin(tiers), std::end(tiers),
                                   [&](const Tier& t) { return screens >= t.screens && sessions >= t.sessions; });
    std::string name = screens <= FewScreens ? "Abandoned" : "Unevaluated";
    if (tier != std::end(tiers)) {
        name = tier->name;
        // Sent at each check that finds a tier, not only when the tier changes. The two names
        // without a tier send no event.
        AppManager::get()->getInstMgr()->sendFBAEvent(tier->event, {{"sessionCounter", store->getKey("SessionCounter")},
                                                                    {"screenCounter", store->getKey(ScreenCounter)}});
    }
    // Store and property are written before the topics are compared, so they are renewed even if
    // the tier is the same as before.
    store->setKey(EngagementNature, name);
    platform()->setUserProperty(std::string(EngagementNature), name);

    // Messages are sent to one tier at a time.
    const std::string previous = store->getKey(SubscribedTopic);
    // An unchanged name keeps its subscription without another call to the platform.
    if (previous == name) return;
    // On the first check no topic is stored, so there is none to leave.
    if (!previous.empty()) platform()->unsubscribeToTopicForNotifications(previous);
    // This entry is what tells the next check which topic to leave. A user who moves from NE to EU
    // leaves "NE", has "EU" stored and is subscribed to it; "Abandoned" and "Unevaluated" are
    // topics in the same way.
    store->setKey(SubscribedTopic, name);
    platform()->subscribeToTopicForNotifications(name);
}

}  // namespace WhApp::Common
