// Short texts that describe the device and the app.
#pragma once

#include "common/WhApp.h"

#include <string>

namespace WhApp::Common {

class DeviceInfoBase {
public:
    virtual ~DeviceInfoBase() = default;
    virtual std::string getDeviceName() { return "ANDROID.unknown"; }
    virtual std::string getDeviceId() { return "not-available"; }
    virtual std::string getScreenSize();  // as "1366x768"
    virtual std::string getAppName();
    virtual std::string getPackageName();
    virtual std::string getDeviceArch() { return "Arch.Undefined"; }
    virtual std::string getMkt() { return "Mkt.Undefined"; }
    virtual std::string getOsName() { return "ANDROID"; }
    virtual std::string getUserAgent();
    virtual std::string getLang();
    virtual int getLangCode();  // the engine's language number
};

}  // namespace WhApp::Common
