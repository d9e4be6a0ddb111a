/*
 * Reacts to the engine's launch, background and foreground calls, and keeps the books on sessions.
 * Session times live in the user store rather than in members, so a launch can still report a
 * session whose process ended in the background. Going to the background writes a time stamp;
 * coming back or launching again reads it, decides what becomes of the session and then clears it.
 */
#include "startup/AppLifecycle.h"

#include "common/AppManager.h"
#include "common/AppProfiler.h"
#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "engine/window.h"
#include "kit/Script.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"
#include "social/FacebookManager.h"
#include "storage/DataStore.h"

namespace WhApp::Common {

namespace {

constexpr Size DesignSize{568, 320};
constexpr std::string_view HomeContext = "appprotocol://";
constexpr std::int64_t LongestPause = 60000;  // ms; a longer one begins a new session

// Session times in the user store, in milliseconds.
constexpr std::string_view BackgroundSince = "applicationEnterBackgroundTime";  // empty while the app is in front
constexpr std::string_view SessionStart = "sessionStartTime";
constexpr std::string_view SessionCounter = "SessionCounter";

PlatformInteropBase* platform() {
    return AppManager::get()->getPlatformInterop();
}
Instrumentation* analytics() {
    return AppManager::get()->getInstMgr();
}

std::int64_t storedTime(std::string_view key) {
    return std::atoll(AppManager::userSettings()->getKey(key).c_str());  // 0 when there is none
}

void storeTime(std::string_view key, std::int64_t time) {
    AppManager::userSettings()->setKey(key, Utilities::i64tos(time));
}

// `end` is a parameter because a session may have ended earlier than now. An end before the start
// counts as 0.
std::string sessionDuration(std::int64_t end) {
    return Utilities::i64tos(std::max<std::int64_t>(0, end - storedTime(SessionStart)));
}

void beginSession() {
    DataStore* store = AppManager::userSettings();
    // Overwrites the old start, so the duration of the previous session must be logged before this
    // is called.
    storeTime(SessionStart, Utilities::getTicks());
    store->setKey(SessionCounter, Utilities::itos(store->getIntKey(SessionCounter) + 1));
}

}  // namespace

AppLifecycle::AppLifecycle() {
    AppProfiler::getInstance()->markS("AppInit");
    platform()->InitializePlatformSpecifics();
}

AppLifecycle::~AppLifecycle() {
    platform()->CleanupPlatformSpecifics();
}

bool AppLifecycle::didFinishLaunching() {
    seedRandom(std::uint32_t(wallMilliseconds()));
    analytics()->restoreDataFromDisk();
    registerAppLaunchEvent();
    // Has to come before the splash screen, which needs the design size, the scale and the search
    // paths.
    InitViewPortAndResDirs();
    if (FacebookManagerBase* social = AppManager::get()->getFacebookManagerInstance()) social->startSession();
    Navigator::navigateToSplashScreen();
    AudioManager::getInstance()->initMusicSettings();

    // A session that ended in the background, and one that begins.
    DataStore* store = AppManager::userSettings();
    // A background time still stored at launch means that the app never came back to the front.
    // That session is measured up to the moment it went to the background, so the time the app
    // wasn't running doesn't count.
    if (!store->getKey(BackgroundSince).empty() && !store->getKey(SessionStart).empty())
        analytics()->logFBAEvent(EventType::sessionStart,
                                 {{"sessionDuration", sessionDuration(storedTime(BackgroundSince))}});
    beginSession();
    store->setKey(BackgroundSince, "");
    return true;
}

void AppLifecycle::registerAppLaunchEvent() {
    // Each launch is logged twice: once with the home context, and once under a name that tells
    // online from offline.
    analytics()->logEventWithContext(EventType::launch, std::string(HomeContext));
    const bool isOnline = platform()->isNetworkConnected();
    logDetail(isOnline ? "NetworkLogs isNetworkConnected True " : "NetworkLogs isNetworkConnected False ");
    analytics()->logEventWithName(
        EventType::launch,
        InstEvent::GetStringFromInstType(isOnline ? EventType::onlineLaunch : EventType::offlineLaunch));
}

void AppLifecycle::InitViewPortAndResDirs() {
    const ResourceInfo* pictures = platform()->getResourceInfo();
    stage().setDesignSize(DesignSize);
    setPageShapes({4, 3}, Utilities::getBgSize());
    // The smaller ratio, so that the scale suits the tighter side: pictures for 1024 by 768 give
    // 1.80 by width and 2.4 by height, and 1.80 is taken.
    stage().setContentScale(
        std::min(pictures->size.width / DesignSize.width, pictures->size.height / DesignSize.height));
    files().setSearchPaths({"fonts", "audioxlf", "json", "language", "ads", platform()->getAudioResourceDir(),
                            std::string(pictures->directory)});
}

void AppLifecycle::didEnterBackground() {
    events().send(EnterBackgroundEvent);
    AudioManager::getInstance()->pauseAllAudio();
    analytics()->logEventWithContext(EventType::suspend, std::string(HomeContext));
    // After the suspend event, so that this one is stored too; the process may end in the
    // background without another call.
    analytics()->storeDataToDisk();
    storeTime(BackgroundSince, Utilities::getTicks());
}

void AppLifecycle::willEnterForeground() {
    analytics()->logEventWithContext(EventType::resume, std::string(HomeContext));
    AudioManager::getInstance()->initMusicSettings();

    DataStore* store = AppManager::userSettings();
    const std::int64_t now = Utilities::getTicks();
    const std::int64_t pause = now - storedTime(BackgroundSince);
    // A short pause moves the session's start forward by its own length. With a start at 100000, a
    // pause from 400000 to 430000 makes the start 130000, and the session still counts 300000. A
    // negative pause, from a clock that went back, begins a new session, and so does a missing
    // background time, which reads as 0.
    if (pause >= 0 && pause <= LongestPause) {
        storeTime(SessionStart, storedTime(SessionStart) + pause);  // it doesn't count
    } else {
        analytics()->logFBAEvent(EventType::sessionStart,
                                 {{"sessionDuration", sessionDuration(now)}, {"sessionAssumedToBeRestarted", "true"}});
        beginSession();
    }
    // Cleared in both cases; otherwise the next launch would take this session for one that ended
    // in the background.
    store->setKey(BackgroundSince, "");
}

}  // namespace WhApp::Common
