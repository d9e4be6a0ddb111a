/*
 * Links ad slots to the callbacks of whoever made them. Creating an ad files its callbacks under
 * the slot id and passes the unit to `JniAdControls`; a later report looks the id up and calls the
 * matching handler. Sharing reports go on to the platform object, and a link to share goes to
 * `FacebookManager`. The exported functions at the end are called by Java on its own thread, so
 * they only post work to the stage.
 */
#include "platform/UIInterop.h"

#include "common/AppManager.h"
#include "common/GlobalEventHub.h"
#include "common/Utilities.h"
#include "engine/java.h"
#include "platform/JniAdControls.h"
#include "platform/PlatformInteropBase.h"
#include "platform/packDataSchema.h"
#include "social/FacebookManager.h"

namespace WhApp::Common {

bool UIInterop::createJniAd(const AdsCoreSchema& unit, JniAdCallbacks callbacks) {
    logDetail("WhLog::UIInterop::createJniAd");
    // Filed before the ad is created, so that a report which comes early already finds its
    // callbacks.
    callbacks_.insert_or_assign(unit.adId, std::move(callbacks));
    JniAdControls::getInstance()->createAd(unit);
    return true;
}

bool UIInterop::disposeJniAd(const AdsCoreSchema& unit) {
    logDetail("WhLog::UIInterop::disposeJniAd");
    JniAdControls::getInstance()->disposeAd(unit);
    // Erased after the ad is disposed of, so a report made during that call is still delivered.
    // Later ones find no slot and answer false.
    callbacks_.erase(unit.adId);
    return true;
}

bool UIInterop::showJniAd(const AdsCoreSchema& unit) {
    logDetail("WhLog::UIInterop::showJniAd");
    JniAdControls::getInstance()->showAds(unit);
    return true;
}

bool UIInterop::hideJniAd(const AdsCoreSchema& unit) {
    logDetail("WhLog::UIInterop::hideJniAd");
    JniAdControls::getInstance()->hideAds(unit);
    return true;
}

// The shared path of the four reports. `handler` points to a member of `JniAdCallbacks` and
// selects which callback of the found slot to call.
bool UIInterop::report(std::string_view name, const std::string& adId,
                       JniAdCallbacks::Handler JniAdCallbacks::*handler) {
    logDetail("UIInterop::" + std::string(name));
    const auto found = callbacks_.find(adId);
    if (found == callbacks_.end()) return false;
    // A copy, because the erase below, or the handler itself by disposing of the ad, destroys the
    // stored one.
    const JniAdCallbacks::Handler heard = found->second.*handler;  // the ad may go meanwhile
    // Erased before the call: a handler that creates the next ad under the same id would otherwise
    // lose its new callbacks.
    if (handler == &JniAdCallbacks::onComplete) callbacks_.erase(found);
    // A callback may be unset. The slot was still known, so the answer remains true.
    if (heard) heard(adId);
    return true;
}

bool UIInterop::jniAdLoadedCallback(const std::string& adId) {
    return report("jniAdLoadedCallback", adId, &JniAdCallbacks::onLoaded);
}

bool UIInterop::jniAdErrorCallback(const std::string& adId) {
    return report("jniAdErrorCallback", adId, &JniAdCallbacks::onError);
}

bool UIInterop::jniAdCompleteCallback(const std::string& adId) {
    return report("jniAdCompleteCallback", adId, &JniAdCallbacks::onComplete);
}

bool UIInterop::jniAdCancelledCallback(const std::string& adId) {
    return report("jniAdCancelledCallback", adId, &JniAdCallbacks::onCancelled);
}

// --- sharing

bool UIInterop::onFacebookConnectSuccess(const std::string& accessToken) {
    return AppManager::get()->getPlatformInterop()->onFacebookConnectSuccess(accessToken);
}

// True says that the share was passed on. Its outcome arrives later through the two share reports.
bool UIInterop::shareOnFacebook(const std::string& appId, const std::string& link) {
    FacebookManager::getInstance()->shareLink(appId, link);
    return true;
}

bool UIInterop::onFacebookShareSuccess(const std::string& text) {
    return AppManager::get()->getPlatformInterop()->onFacebookShareSuccess(text);
}

bool UIInterop::onFacebookShareError(const std::string& text) {
    return AppManager::get()->getPlatformInterop()->onFacebookShareError(text);
}

}  // namespace WhApp::Common

// --- what the Java side calls on a thread of its own ------------------------------------------------

extern "C" JNIEXPORT void Java_com_wrenhollow_common_Common_rateUsCompleted(JNIEnv*, jobject) {
    WhApp::stage().post(
        [] { WhApp::GlobalEventHub::getInstance()->executeEvent(WhApp::GlobalEvent::AppRatedOnStore, 0); });
}

extern "C" JNIEXPORT void Java_com_wrenhollow_common_Common_mobileAdsInitialized(JNIEnv*, jobject) {
    WhApp::stage().post([] { WhApp::Utilities::mobileAdsInitialized(); });
}

extern "C" JNIEXPORT void Java_com_wrenhollow_android_common_Utilities_onPackDownloadComplete(JNIEnv* env, jobject,
                                                                                              jstring name) {
    // The name is turned into a C++ string here, on the calling thread. Neither `env` nor `name`
    // may be used in the posted work: the one belongs to this thread, the other ends with this
    // call.
    WhApp::stage().post([name = engine::java::toString(env, name)] {
        // Lives only as long as the posted work; a receiver that needs the pack later has to copy
        // it.
        WhApp::packDataSchema pack{name};
        WhApp::AppManager::get()->onPackDownloadComplete(&pack);
    });
}
