#include "platform/JAVABridge.h"

#include "common/AppManager.h"
#include "engine/java.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Common {

using java::callStatic;

void JAVABridge::openUrl(const std::string& url) {
    callStatic(JavaClass::Common, "openUrl", url);
}

void JAVABridge::vibrateDevice(int milliseconds) {
    if (callStatic(JavaClass::Utilities, "vibrateDevice", milliseconds))
        logDetail("VibrationLog JAVABridge::vibrateDevice");
}

void JAVABridge::moveFileToPictures(const std::string& file) {
    if (callStatic(JavaClass::Utilities, "moveFileToPictures", file))
        logDetail("moveFileToPictures JAVABridge::moveFileToPictures");
}

void JAVABridge::logScreen(const std::string& name) {
    callStatic(JavaClass::Utilities, "logScreen", name);
}

void JAVABridge::logEvent(const std::string& category, const std::string& label) {
    callStatic(JavaClass::Utilities, "logEvent", category, label);
}

void JAVABridge::logEvent(const std::string& category, const std::string& action, const std::string& label) {
    callStatic(JavaClass::Utilities, "logEvent", category, action, label);
}

void JAVABridge::logEvent(const std::string& category, const std::string& name, const std::string& source,
                          const std::string& target) {
    callStatic(JavaClass::Utilities, "logEvent", category, name, source, target);
}

std::string JAVABridge::getSizeName() {
    return callStatic<std::string>(JavaClass::Common, "getSizeName");
}
std::string JAVABridge::getAppVersion() {
    return callStatic<std::string>(JavaClass::Utilities, "getAppVersion");
}

std::string JAVABridge::getStringFromFirebaseRemoteConfig(const std::string& key) {
    if (!config()->isFirebaseRemoteConfigSupported()) return {};
    return callStatic<std::string>(JavaClass::Utilities, "getStringFromFirebaseRemoteConfig", key);
}

std::string JAVABridge::getActivityName() {
    std::string name = config()->getAppActivityName();
    std::replace(name.begin(), name.end(), '.', '/');
    return name;
}

void JAVABridge::setMultipleTouchEnabled(bool enabled) {
    callStatic(getActivityName(), "setMultipleTouchEnabled", enabled);
}

}  // namespace WhApp::Common
