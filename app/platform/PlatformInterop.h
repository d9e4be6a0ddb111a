// The device as the app's Java side shows it: most operations are one call of a static Java method.
#pragma once

#include "platform/PlatformInteropBase.h"

namespace WhApp::Common {

// Overrides what needs Java and inherits the rest, so a method that isn't declared here keeps the
// base's answer: `getRecordingList` stays empty and `ShowAds` stays true on this class as well.
// Callers that hold a `PlatformInteropBase*` reach the Java version through the virtual call.
class PlatformInterop : public PlatformInteropBase {
public:
    // This class where there is a Java VM, otherwise the base class.
    static PlatformInteropBase* getInstance();

    static constexpr std::string_view iphoneSplash = "iphone/app/common/splash_screen.png";
    static constexpr std::string_view ipadSplash = "ipad/app/common/splash_screen.png";

    bool onFirstPageLoad() override;
    const ResourceInfo* getResourceInfo() override;
    std::string getAppVersionFromPackage() override;
    void setMultipleTouchEnabled(bool enabled) override;

    // The base's `isConnectedToInternet` calls this virtual method, so both questions get the same
    // answer.
    bool isNetworkConnected() override;
    // `openStoreUrl` isn't overridden and hands its link to this method, so a change here reaches
    // store links too.
    bool openUrl(const std::string& url) override;
    std::string getHeronsbyStoreUri() override;

    std::string createGuid() override;
    std::string getMarket() override;
    // Not in the base's interface: this and `getStringFromFirebaseRemoteConfig` need a
    // `PlatformInterop` to be called on.
    std::string getCampaignUri();
    std::string getStringFromFirebaseRemoteConfig(const std::string& key);
    std::string getUserTypeFromFirebase() override;
    // Only the getter is virtual. `setAppSubVersion` writes the user setting "subVersion"
    // whichever class is in use, and the country is split the same way.
    std::string getAppSubVersion() override;
    std::string getCountryFromRemoteConfig() override;
    bool isFirstDayOfTheMonth() override;

    bool ShowDialog(const std::string& name) override;
    bool rateAppOnStore() override;
    void showInAppRateusDialog() override;
    void setAppOpenAdsStatus(bool enabled) override;
    void subscribeToTopicForNotifications(const std::string& topic) override;
    void unsubscribeToTopicForNotifications(const std::string& topic) override;

    // A pointer, unlike the parameters of the two methods below: it may be null, and the caller's
    // map can gain keys.
    void logGoogleAnalyticsEvent(EventType type, EventParameters* parameters) override;
    void logFBAEvent(EventType type, const EventParameters& parameters) override;
    void sendFBAEvent(const std::string& name, const EventParameters& parameters) override;
    void setUserProperty(const std::string& name, const std::string& value) override;

    bool isMicPresent() override;
    void startRecording(const std::string& file) override;
    std::string stopRecording() override;
    int getAudioDuration(const std::string& file) override;
    void createLoopMediaPayer(const std::string& file) override;
    void playAudio() override;
    void pauseAudio() override;
    void stopAudio() override;
    void resumeAudio() override;
    void vibrateDevice(int milliseconds) override;
    void moveFileToPictures(const std::string& file) override;
    std::string getPackLocation(const std::string& pack) override;

    void shareOnSocialMedia(const std::string& appId, const std::string& subject, const std::string& title) override;
    bool launchFacebookConnect(const std::string& text) override;
    bool shareOnFacebook(const std::string& appId, const std::string& link) override;
    SessionPlatform* createFacebookSessionObject() override;
    RequestPlatform* createFacebookRequestObject() override;
    DialogPlatform* createFacebookDialogObject() override;
    WebDialogPlatform* createFacebookWebDialogObject() override;
};

}  // namespace WhApp::Common
