#include "platform/DeviceInfo.h"

#include "common/AppManager.h"
#include "engine/java.h"
#include "platform/JAVABridge.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"

namespace WhApp::Common {

std::string DeviceInfoBase::getScreenSize() {
    const Size frame = stage().frameSize();
    return std::to_string(int(frame.width)) + "x" + std::to_string(int(frame.height));
}

std::string DeviceInfoBase::getAppName() {
    return config()->appName();
}

std::string DeviceInfoBase::getPackageName() {
    ConfigurationBase* configuration = config();
    return configuration->appName() + "-" + configuration->appVersion();
}

std::string DeviceInfoBase::getUserAgent() {
    return getAppName() + "," + getDeviceName() + "," + getLang() + "," + getMkt();
}

std::string DeviceInfoBase::getLang() {
    return ResourceLoader::getLangNameFromType(getLangCode());
}
int DeviceInfoBase::getLangCode() {
    return deviceLanguage();
}

DeviceInfoBase* DeviceInfo::getInstance() {
    static DeviceInfo instance;
    return &instance;
}

namespace {
std::string ask(std::string_view question) {
    return java::callStatic<std::string>(JavaClass::DeviceInfo, question);
}
}  // namespace

std::string DeviceInfo::getDeviceName() {
    return java::vm() ? ask("getDeviceName") : DeviceInfoBase::getDeviceName();
}
std::string DeviceInfo::getDeviceArch() {
    return java::vm() ? ask("getDeviceArch") : DeviceInfoBase::getDeviceArch();
}
std::string DeviceInfo::getMkt() {
    return java::vm() ? ask("getMkt") : DeviceInfoBase::getMkt();
}
std::string DeviceInfo::getLang() {
    return java::vm() ? ask("getLang") : DeviceInfoBase::getLang();
}

std::string DeviceInfo::getUserAgent() {
    return getAppName() + "," + getDeviceName() + getScreenSize() + "," + getLang() + "," + getMkt();
}

}  // namespace WhApp::Common
