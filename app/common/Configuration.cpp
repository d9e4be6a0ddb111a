#include "common/Configuration.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"

namespace WhApp::Common {

std::string Configuration::appName() {
    return std::string(RegisteredApps::Tallycove);
}

std::string Configuration::appVersion() {
    const std::string version = AppManager::get()->getPlatformInterop()->getAppVersionFromPackage();
    if (version != "0.0.0.0") return version;
    AppManager::get()->getInstMgr()->logEvent(EventType::AppVersion_Fallback);
    return "1.0.2.6";
}

}  // namespace WhApp::Common
