/*
 * Answers for a device without a Java side: some methods do real work through the system, SDL, the
 * HTTP client or the user settings, while others log the call and return a fixed value.
 * Sub-version and country are kept as user settings, so their setters and getters meet only in the
 * stored key. The Facebook reports log an event each, and the two about connecting also store or
 * clear the access token.
 */
#include "platform/PlatformInteropBase.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/GlobalEventHub.h"
#include "platform/Instrumentation.h"
#include "services/ConfigurationBase.h"
#include "social/Outcome.h"
#include "storage/DataStore.h"

#include <SDL.h>

#include <random>

#include <ifaddrs.h>
#include <net/if.h>

namespace WhApp::Common {
namespace {

constexpr ResourceInfo Small{{960, 540}, "iphone"};
constexpr ResourceInfo Medium{{1366, 768}, "ipad"};
// Shared by storing and clearing, so that a failed connection removes the very entry that a
// successful one wrote.
constexpr std::string_view AccessTokenKey = "facebookAccessToken";

void logFacebook(const std::string& name) {
    AppManager::get()->getInstMgr()->logEventWithName(EventType::facebook, name);
}

}  // namespace

const ResourceInfo* PlatformInteropBase::smallResources() {
    return &Small;
}
const ResourceInfo* PlatformInteropBase::mediumResources() {
    return &Medium;
}

// Height alone decides, and the limit belongs to the small set: a frame 540 high gets "iphone",
// one of 541 gets "ipad".
const ResourceInfo* PlatformInteropBase::getResourceInfo() {
    return stage().frameSize().height > Small.size.height ? &Medium : &Small;
}

std::string PlatformInteropBase::getAudioResourceDir() {
    return std::string(AudioResourceDir::Mid);
}
std::string PlatformInteropBase::getAppVersionFromPackage() {
    return "6.0.0.0";
}

// --- network and links

bool PlatformInteropBase::isNetworkConnected() {
    // Looks for an interface that is running, isn't the loopback and has an IPv4 or IPv6 address.
    // That shows a usable link, not that a server can be reached.
    ifaddrs* interfaces = nullptr;
    // On failure there is no list to free, and the answer is that of a device without a network.
    if (getifaddrs(&interfaces) != 0) return false;
    bool connected = false;
    for (const ifaddrs* i = interfaces; i; i = i->ifa_next) {
        // `ifa_addr` can be null, so it is tested before its family is read. Entries of other
        // families, such as link-layer ones, don't count.
        const bool hasAddress =
            i->ifa_addr && (i->ifa_addr->sa_family == AF_INET || i->ifa_addr->sa_family == AF_INET6);
        // One match is enough. With only the loopback running the result stays false; a running
        // Wi-Fi interface with an IPv4 address makes it true.
        connected |= hasAddress && (i->ifa_flags & IFF_RUNNING) && !(i->ifa_flags & IFF_LOOPBACK);
    }
    // The list belongs to this method once `getifaddrs` succeeds, which is why the loop has no
    // early return.
    freeifaddrs(interfaces);
    return connected;
}

// Only web pages, and only where somebody can see them.
bool PlatformInteropBase::openUrl(const std::string& url) {
    log("openUrl " + url);
    // Null until SDL's video is initialized, which counts as unseen.
    const char* screen = SDL_GetCurrentVideoDriver();
    const bool isSeen = screen && std::string_view(screen) != "offscreen" && std::string_view(screen) != "dummy";
    const bool isWebPage = url.starts_with("https://") || url.starts_with("http://");
    // The order matters: SDL is asked last, so a refused link never leaves the app. SDL answers 0
    // for success.
    return isSeen && isWebPage && SDL_OpenURL(url.c_str()) == 0;
}

std::string PlatformInteropBase::getHeronsbyStoreUri() {
    return config()->getHeronsbyStoreUri();
}

// True means that the request was handed over. Its outcome, good or bad, comes only through
// `completed`.
bool PlatformInteropBase::httpPost(const std::string& url, const std::vector<std::string>& headers,
                                   const std::string& body, std::function<void(const HttpResponse&)> completed) {
    http().send({HttpRequest::Method::Post, url, headers, body, "PostData"}, std::move(completed));
    return true;
}

// --- who and where

// A random UUID. Its source is the system's, so that a seeded game still makes ids that are unique.
std::string PlatformInteropBase::createGuid() {
    std::random_device random;
    // The fixed 4 marks a version 4 UUID and stays as it is. The `y` place holds the variant and
    // may become only 8, 9, a or b.
    std::string guid = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& c : guid) {
        // A digit put in here can't be taken for a `y` by the next test, as hexadecimal digits end
        // at f.
        if (c == 'x') c = "0123456789abcdef"[random() % 16];
        if (c == 'y') c = "89ab"[random() % 4];
    }
    return guid;
}

std::string PlatformInteropBase::getAppSubVersion() {
    return AppManager::userSettings()->getKey("subVersion");
}

void PlatformInteropBase::setAppSubVersion(const std::string& version) {
    AppManager::userSettings()->setKey("subVersion", version);
}

std::string PlatformInteropBase::getCountryFromRemoteConfig() {
    return AppManager::userSettings()->getKey("country");
}

void PlatformInteropBase::setCountryFromRemoteConfig(const std::string& country) {
    AppManager::userSettings()->setKey("country", country);
}

// --- what only the Java side can show

bool PlatformInteropBase::ShowDialog(const std::string& name) {
    log("ShowDialog " + name);
    return true;
}

void PlatformInteropBase::shareOnSocialMedia(const std::string& appId, const std::string& subject,
                                             const std::string& title) {
    log("shareOnSocialMedia " + appId + ", " + subject + ", " + title);
}

// Fails in two ways at once: by the return value and by the completion event, so a listener
// waiting for the share to end hears of it here too.
bool PlatformInteropBase::shareOnFacebook(const std::string&, const std::string& link) {
    log("shareOnFacebook " + link + ": this device has no social network");
    GlobalEventHub::getInstance()->executeEvent(GlobalEvent::FacebookShareCompleted, Outcome::Failed);
    return false;
}

// --- recording

bool PlatformInteropBase::isMicPresent() {
    logDetail("PlatformInteropBase::isMicPresent AudioRecordEngine Log");
    return false;
}

void PlatformInteropBase::startRecording(const std::string&) {
    logDetail("PlatformInteropBase::startRecording AudioRecordEngine Log");
}

// An empty name stands for no recording, in line with `isMicPresent` answering false.
std::string PlatformInteropBase::stopRecording() {
    logDetail("PlatformInteropBase::stopRecording AudioRecordEngine Log");
    return {};
}

std::vector<std::string> PlatformInteropBase::getRecordingList() {
    logDetail("PlatformInteropBase::getRecordingList AudioRecordEngine Log");
    return {};
}

// --- sharing

bool PlatformInteropBase::onFacebookConnectSuccess(const std::string& accessToken) {
    logFacebook("facebookConnectSuccess");
    return secrets().set(AccessTokenKey, accessToken);
}

// Drops a token left from an earlier connection, so that it doesn't outlive the failed attempt.
bool PlatformInteropBase::onFacebookConnectError(const std::string&) {
    logFacebook("facebookConnectError");
    secrets().clear(AccessTokenKey);
    return true;
}

bool PlatformInteropBase::onFacebookShareSuccess(const std::string&) {
    logFacebook("facebookShareSuccess");
    return true;
}

bool PlatformInteropBase::onFacebookShareError(const std::string&) {
    logFacebook("facebookShareError");
    return true;
}

}  // namespace WhApp::Common
