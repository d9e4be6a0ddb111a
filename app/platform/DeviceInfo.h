// The device as the Java side describes it. Without a Java VM the base class's texts hold, but the
// system's name stays "Android", under which all content files keep their settings.
#pragma once

#include "platform/DeviceInfoBase.h"

namespace WhApp::Common {

class DeviceInfo : public DeviceInfoBase {
public:
    static DeviceInfoBase* getInstance();

    std::string getDeviceName() override;
    std::string getPackageName() override { return "Bramblewick-2.0.0"; }
    std::string getDeviceArch() override;
    std::string getMkt() override;
    std::string getOsName() override { return "Android"; }
    std::string getUserAgent() override;
    std::string getLang() override;
};

}  // namespace WhApp::Common
