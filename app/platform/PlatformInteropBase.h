// What the app asks of the device it runs on. This class serves where there is no Java side: links, ids
// and the network state work, and what only the Java side can do answers a neutral value.
#pragma once

#include "engine/http.h"
#include "platform/EventType.h"
#include "platform/ResourceInfo.h"

#include <functional>
#include <string>
#include <vector>

namespace WhApp::Social {
class SessionPlatform;
class RequestPlatform;
class DialogPlatform;
class WebDialogPlatform;
}  // namespace WhApp::Social

namespace WhApp::Common {

class PlatformInteropBase {
public:
    virtual ~PlatformInteropBase() = default;

    // --- start and end
    virtual bool InitializePlatformSpecifics() { return true; }
    virtual bool CleanupPlatformSpecifics() { return true; }
    virtual bool onFirstPageLoad() { return true; }
    virtual const ResourceInfo* getResourceInfo();
    virtual std::string getAudioResourceDir();
    virtual std::string getAppVersionFromPackage();
    virtual void setMultipleTouchEnabled(bool) {}

    // --- network and links
    virtual bool isConnectedToInternet() { return isNetworkConnected(); }
    virtual bool isNetworkConnected();
    virtual bool openUrl(const std::string& url);  // outside the app
    virtual bool openStoreUrl(const std::string& url) { return openUrl(url); }
    virtual std::string getHeronsbyStoreUri();  // the sibling app's store page
    // Header lines are complete: "Name: value". The callback runs on the main thread.
    virtual bool httpPost(const std::string& url, const std::vector<std::string>& headers, const std::string& body,
                          std::function<void(const HttpResponse&)> completed);

    // --- who and where
    virtual std::string createGuid();
    virtual std::string getMarket() { return "not-defined"; }
    virtual std::string getCampaignName() { return "not-defined"; }
    virtual std::string getCampaignRefId() { return "not-defined"; }
    virtual std::string getCampaignRefSrc() { return "not-defined"; }
    virtual std::string getUserTypeFromFirebase() { return {}; }
    virtual std::string getAppSubVersion();
    void setAppSubVersion(const std::string& version);
    virtual std::string getCountryFromRemoteConfig();
    void setCountryFromRemoteConfig(const std::string& country);
    virtual bool isFirstDayOfTheMonth() { return false; }

    // --- rating, ads, notifications
    virtual bool ShowDialog(const std::string& name);
    virtual bool rateAppOnStore() { return true; }
    virtual void showInAppRateusDialog() {}
    virtual bool ShowAds(Node*) { return true; }
    virtual bool HideAds(Node*) { return true; }
    virtual void setAppOpenAdsStatus(bool) {}
    virtual void scheduledNotifications() {}
    virtual bool isAppLaunchedFromNotification() { return false; }
    virtual void subscribeToTopicForNotifications(const std::string&) {}
    virtual void unsubscribeToTopicForNotifications(const std::string&) {}

    // --- the platform's analytics
    // May add keys that the event's form needs and the caller left out, with empty values.
    virtual void logGoogleAnalyticsEvent(EventType, EventParameters*) {}
    virtual void logFBAEvent(EventType, const EventParameters&) {}
    virtual void sendFBAEvent(const std::string&, const EventParameters&) {}
    virtual void setUserProperty(const std::string&, const std::string&) {}

    // --- sound and device
    virtual bool isMicPresent();
    virtual void startRecording(const std::string& file);
    virtual std::string stopRecording();
    virtual std::vector<std::string> getRecordingList();
    virtual int getAudioDuration(const std::string&) { return 0; }
    virtual bool decodeMp3ToWav(const std::string&, const std::string&) { return true; }
    virtual void createLoopMediaPayer(const std::string&) {}
    virtual void playAudio() {}
    virtual void pauseAudio() {}
    virtual void stopAudio() {}
    virtual void resumeAudio() {}
    virtual void vibrateDevice(int) {}
    virtual void moveFileToPictures(const std::string&) {}
    virtual std::string getPackLocation(const std::string&) { return {}; }  // of a downloaded asset pack

    // --- sharing
    virtual void shareOnSocialMedia(const std::string& appId, const std::string& subject, const std::string& title);
    virtual bool launchFacebookConnect(const std::string&) { return true; }
    bool onFacebookConnectSuccess(const std::string& accessToken);
    bool onFacebookConnectError(const std::string& text);
    virtual bool shareOnFacebook(const std::string& appId, const std::string& link);
    bool onFacebookShareSuccess(const std::string& text);
    bool onFacebookShareError(const std::string& text);
    // Owned by the caller; null where the device has no such service.
    virtual Social::SessionPlatform* createFacebookSessionObject() { return nullptr; }
    virtual Social::RequestPlatform* createFacebookRequestObject() { return nullptr; }
    virtual Social::DialogPlatform* createFacebookDialogObject() { return nullptr; }
    virtual Social::WebDialogPlatform* createFacebookWebDialogObject() { return nullptr; }

protected:
    static const ResourceInfo* smallResources();
    static const ResourceInfo* mediumResources();
};

}  // namespace WhApp::Common
