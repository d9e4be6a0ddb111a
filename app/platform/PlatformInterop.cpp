#include "platform/PlatformInterop.h"

#include "common/AppManager.h"
#include "engine/java.h"
#include "platform/JAVABridge.h"
#include "platform/UIInterop.h"
#include "services/ConfigurationBase.h"
#include "social/platform/DialogPlatform.h"
#include "social/platform/RequestPlatform.h"
#include "social/platform/SessionPlatform.h"
#include "social/platform/WebDialogPlatform.h"

#include <cstdlib>

namespace WhApp::Common {

using java::callStatic;

PlatformInteropBase* PlatformInterop::getInstance() {
    static PlatformInterop withJava;
    static PlatformInteropBase withoutJava;
    return java::vm() ? &withJava : &withoutJava;
}

// --- start

bool PlatformInterop::onFirstPageLoad() {
    scheduledNotifications();
    AppManager::get()->createInterstitialAd();
    return true;
}

const ResourceInfo* PlatformInterop::getResourceInfo() {
    const bool hasSmall = files().exists(iphoneSplash);
    if (hasSmall && JAVABridge::getSizeName() == "small") return smallResources();
    return hasSmall && !files().exists(ipadSplash) ? smallResources() : mediumResources();
}

std::string PlatformInterop::getAppVersionFromPackage() {
    logDetail("PlatformInterop::getAppVersionFromPackage");
    return JAVABridge::getAppVersion();
}

void PlatformInterop::setMultipleTouchEnabled(bool enabled) {
    JAVABridge::setMultipleTouchEnabled(enabled);
}

// --- network and links

bool PlatformInterop::isNetworkConnected() {
    return callStatic<bool>(JavaClass::Utilities, "isNetworkConnected");
}

bool PlatformInterop::openUrl(const std::string& url) {
    JAVABridge::openUrl(url);
    return false;  // the Java side doesn't tell
}

std::string PlatformInterop::getHeronsbyStoreUri() {
    return "market://details?id=" + config()->getHeronsbyListingId();
}

// --- who and where

std::string PlatformInterop::createGuid() {
    const std::string guid = callStatic<std::string>(JavaClass::Utilities, "guid");
    return guid.empty() ? PlatformInteropBase::createGuid() : guid;  // nothing may go by an empty id
}

std::string PlatformInterop::getMarket() {
    return callStatic<std::string>(JavaClass::DeviceInfo, "getCountryCode");
}
std::string PlatformInterop::getCampaignUri() {
    return callStatic<std::string>(JAVABridge::getActivityName(), "getCampaignUri");
}

std::string PlatformInterop::getStringFromFirebaseRemoteConfig(const std::string& key) {
    logDetail("PlatformInterop::getStringFromFirebaseRemoteConfig");
    return JAVABridge::getStringFromFirebaseRemoteConfig(key);
}

std::string PlatformInterop::getUserTypeFromFirebase() {
    logDetail("PlatformInterop::getUserTypeFromFirebase");
    return JAVABridge::getStringFromFirebaseRemoteConfig("userType");
}

std::string PlatformInterop::getAppSubVersion() {
    logDetail("PlatformInterop::getAppSubVersion");
    return JAVABridge::getStringFromFirebaseRemoteConfig("subVersion");
}

std::string PlatformInterop::getCountryFromRemoteConfig() {
    logDetail("PlatformInterop::getCountryFromRemoteConfig");
    return JAVABridge::getStringFromFirebaseRemoteConfig("country");
}

bool PlatformInterop::isFirstDayOfTheMonth() {
    return callStatic<bool>(JavaClass::Utilities, "isFirstDayOfTheMonth");
}

// --- rating, ads, notifications

bool PlatformInterop::ShowDialog(const std::string&) {
    return rateAppOnStore();
}

bool PlatformInterop::rateAppOnStore() {
    callStatic(JAVABridge::getActivityName(), "rateMe");
    return true;
}

void PlatformInterop::showInAppRateusDialog() {
    if (config()->hasInAppRatingSupport()) callStatic(JAVABridge::getActivityName(), "rateMeInApp");
}

void PlatformInterop::setAppOpenAdsStatus(bool enabled) {
    logDetail("setAppOpenAdsStatus PlatformInterop::setAppOpenAdsStatus");
    callStatic(JavaClass::Utilities, "setAppOpenAdsStatus", enabled ? "true" : "false");
}

void PlatformInterop::subscribeToTopicForNotifications(const std::string& topic) {
    callStatic(JavaClass::Utilities, "subscribeToTopicForNotifications", topic);
}

void PlatformInterop::unsubscribeToTopicForNotifications(const std::string& topic) {
    callStatic(JavaClass::Utilities, "unsubscribeToTopicForNotifications", topic);
}

// --- sound and device

bool PlatformInterop::isMicPresent() {
    logDetail("AudioRecordEngine PlatformInterop::isMicPresent");
    return callStatic<bool>(JavaClass::AudioRecording, "isMicPresent");
}

void PlatformInterop::startRecording(const std::string& file) {
    logDetail("AudioRecordEngine PlatformInterop::startRecording");
    callStatic(JavaClass::AudioRecording, "startRecording", file);
}

std::string PlatformInterop::stopRecording() {
    logDetail("AudioRecordEngine PlatformInterop::stopRecording");
    return callStatic<std::string>(JavaClass::AudioRecording, "stopRecording");
}

int PlatformInterop::getAudioDuration(const std::string& file) {
    return std::atoi(callStatic<std::string>(JavaClass::AudioRecording, "getAudioDuration", file).c_str());
}

void PlatformInterop::createLoopMediaPayer(const std::string& file) {
    callStatic(JavaClass::Utilities, "createLoopMediaPayer", file);
}

void PlatformInterop::playAudio() {
    callStatic(JavaClass::Utilities, "playAudio");
}
void PlatformInterop::pauseAudio() {
    callStatic(JavaClass::Utilities, "pauseAudio");
}
void PlatformInterop::stopAudio() {
    callStatic(JavaClass::Utilities, "stopAudio");
}
void PlatformInterop::resumeAudio() {
    callStatic(JavaClass::Utilities, "resumeAudio");
}

void PlatformInterop::vibrateDevice(int milliseconds) {
    logDetail("VibrationLog PlatformInterop::vibrateDevice");
    JAVABridge::vibrateDevice(milliseconds);
}

void PlatformInterop::moveFileToPictures(const std::string& file) {
    logDetail("moveFileToPicturesLog PlatformInterop::moveFileToPictures");
    JAVABridge::moveFileToPictures(file);
}

std::string PlatformInterop::getPackLocation(const std::string& pack) {
    return callStatic<std::string>(JavaClass::Utilities, "getPackLocation", pack);
}

// --- sharing

void PlatformInterop::shareOnSocialMedia(const std::string& appId, const std::string& subject,
                                         const std::string& title) {
    callStatic(JavaClass::Utilities, "shareOnSocialMedia", appId, subject, title);
}

bool PlatformInterop::launchFacebookConnect(const std::string& text) {
    return UIInterop::getInstance()->connectToFacebook(text);
}

bool PlatformInterop::shareOnFacebook(const std::string& appId, const std::string& link) {
    return UIInterop::getInstance()->shareOnFacebook(appId, link);
}

SessionPlatform* PlatformInterop::createFacebookSessionObject() {
    return new SessionPlatform;
}

RequestPlatform* PlatformInterop::createFacebookRequestObject() {
    return new RequestPlatform;
}

DialogPlatform* PlatformInterop::createFacebookDialogObject() {
    return new DialogPlatform;
}

WebDialogPlatform* PlatformInterop::createFacebookWebDialogObject() {
    return new WebDialogPlatform;
}

}  // namespace WhApp::Common
