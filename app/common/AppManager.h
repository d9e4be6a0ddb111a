// The registry through which all code reaches the shared services, and a little app-wide state.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

namespace WhApp::Common {
class ConfigurationBase;
class DeviceInfoBase;
class Instrumentation;
class PlatformInteropBase;
class ResourceLoader;
class UserDataManager;
class WhAd;
struct packDataSchema;
}  // namespace WhApp::Common
namespace WhApp::Storage {
class DataStore;
class DataStoreManager;
}  // namespace WhApp::Storage
namespace WhApp::Social {
class FacebookManagerBase;
}

namespace WhApp::Services {

class AppManager : public Singleton<AppManager> {
public:
    static AppManager* get() { return getInstance(); }

    // --- services, made when they are first asked for
    Instrumentation* getInstMgr();
    DataStoreManager* getDataStoreManager();
    ResourceLoader* getResourceLoader();
    // Null: the app has no social network.
    FacebookManagerBase* getFacebookManagerInstance() const { return facebookManager_; }
    void setFacebookManagerInstance(FacebookManagerBase* manager) { facebookManager_ = manager; }
    // The app's own, unless another one was installed; null goes back to it.
    ConfigurationBase* getConfigInstance();
    DeviceInfoBase* getDeviceInfo();
    PlatformInteropBase* getPlatformInterop();
    UserDataManager* getUserDataManagerInstance();
    void setConfigInstance(ConfigurationBase* config) { configInstance_ = config; }
    void setDeviceInfoInstance(DeviceInfoBase* deviceInfo) { deviceInfo_ = deviceInfo; }
    void setPlatformInteropInstance(PlatformInteropBase* interop) { platformInterop_ = interop; }
    void setUserDataManagerInstance(UserDataManager* manager) { userDataManager_ = manager; }

    // --- short cuts
    static std::string appName();
    static ResourceLoader* resLoader() { return get()->getResourceLoader(); }
    static DataStore* userSettings();
    static DataStore* getCache();

    // --- page views, kept over restarts
    static bool updatePageViewCount();
    static int getPageViewCount();
    static bool resetPageViewCount();

    // Whenever the home page is shown; the first time in a run also tells the platform.
    bool triggerFirstPageLoadEvent();
    bool isFirstPageLoaded() const { return firstPageLoaded_; }

    // --- ads: none in the first minutes of a new user
    static bool isUserFirstAdReady();
    void createInterstitialAd();
    bool isExitAdPlayable() const;
    Ref<WhAd> exitInterstitialAd;  // null before it was made and once it was shown to its end

    static int getTag();  // 1000, 1001, ...: a fresh tag for an action

    // --- which page follows an activity
    void loadQuizTimeJson(const std::string& path);
    std::string getNextPageUri(std::string_view activityName) const;

    // Tells waiting pages, by the event PACK_DownLoaded.
    void onPackDownloadComplete(packDataSchema* pack);

    // --- what the home page remembers while other pages are shown
    std::map<std::string, float> homeScrollPercents;  // of the tile lists, by the id of their page
    int homeLayoutToggle = 1;                         // which of its two layouts
    float suggestionScrollPercent = 0;                // of the suggestion strip

private:
    friend class Singleton<AppManager>;
    AppManager();
    ~AppManager();

    ConfigurationBase* configInstance_ = nullptr;
    DeviceInfoBase* deviceInfo_ = nullptr;
    PlatformInteropBase* platformInterop_ = nullptr;
    UserDataManager* userDataManager_ = nullptr;
    FacebookManagerBase* facebookManager_ = nullptr;
    std::map<std::string, std::string, std::less<>> quizTimeMap_;
    bool firstPageLoaded_ = false;
};

// The app's settings.
inline ConfigurationBase* config() {
    return AppManager::get()->getConfigInstance();
}

}  // namespace WhApp::Services
