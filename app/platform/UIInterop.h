// Where the Java side's reports about ads and sharing arrive. Everything here runs on the main thread.
#pragma once

#include "common/Singleton.h"
#include "platform/AdsCoreSchema.h"
#include "platform/JniAdCallbacks.h"

#include <map>
#include <string>

namespace WhApp::Common {

class UIInterop : public Singleton<UIInterop> {
public:
    // Creating again under the same slot id replaces the callbacks.
    bool createJniAd(const AdsCoreSchema& unit, JniAdCallbacks callbacks);
    bool disposeJniAd(const AdsCoreSchema& unit);
    bool showJniAd(const AdsCoreSchema& unit);
    bool hideJniAd(const AdsCoreSchema& unit);

    // Each answers whether the slot is known. A completed ad is forgotten.
    bool jniAdLoadedCallback(const std::string& adId);
    bool jniAdErrorCallback(const std::string& adId);
    bool jniAdCompleteCallback(const std::string& adId);
    bool jniAdCancelledCallback(const std::string& adId);

    bool connectToFacebook(const std::string&) { return true; }
    bool onFacebookConnectSuccess(const std::string& accessToken);
    bool onFacebookConnectError(const std::string&) { return true; }
    bool shareOnFacebook(const std::string& appId, const std::string& link);
    bool onFacebookShareSuccess(const std::string& text);
    bool onFacebookShareError(const std::string& text);

private:
    friend Singleton;
    UIInterop() = default;
    bool report(std::string_view name, const std::string& adId, JniAdCallbacks::Handler JniAdCallbacks::*handler);

    std::map<std::string, JniAdCallbacks> callbacks_;
};

}  // namespace WhApp::Common
