// A phone, for as long as this lives: its system, the asset packs that it has, and the ad slots that are filled.
#pragma once

#include "platform/AdsManager.h"
#include "platform/DeviceInfoBase.h"
#include "platform/PlatformInteropBase.h"
#include "tests/support/package.h"

#include <set>

namespace testing_support {

// Registers two small fakes with the AppManager, and through them answers what the app asks about
// its system and its packs; ad slots go in as a shipped file, followed by a restart and a load.
// The fakes are members, so the destructor takes their pointers back before they die. The
// PackageTest is only referred to and must outlive this.
class Phone {
public:
    explicit Phone(PackageTest& package) : package_(package) {
        WhApp::AppManager::get()->setDeviceInfoInstance(&device_);
        WhApp::AppManager::get()->setPlatformInteropInstance(&platform_);
    }
    ~Phone() {
        engine::stage().reset();
        fillAdSlots({});
        WhApp::AppManager::get()->setDeviceInfoInstance(nullptr);
        WhApp::AppManager::get()->setPlatformInteropInstance(nullptr);
    }

    void setSystem(const std::string& name) { device_.system = name; }
    // Answers the pack's folder, from the package's root and with "/".
    std::string install(const std::string& pack) {
        // Only notes the name; the pack's files are for the test to ship into the answered folder.
        platform_.packs.insert(pack);
        return "packs/" + pack + "/";
    }
    void fillAdSlots(const std::vector<std::string>& slots) {
        std::string units;
        for (const std::string& slot : slots) units += "<ad-unit id='" + slot + "'><ad><Id>1</Id></ad></ad-unit>";
        package_.ship("ads/TallycoveAdsInfo.xlf",
                      "<xliff><app><platform id='android'>" + units + "</platform></app></xliff>");
        // The new file is in place before the restart and the load, so neither meets the earlier
        // one.
        PackageTest::restart();
        WhApp::AdsManager::getInstance()->load();
    }

private:
    struct Device : WhApp::DeviceInfoBase {
        std::string system = "Android";
        std::string getOsName() override { return system; }
    } device_;
    struct Platform : WhApp::PlatformInteropBase {
        std::set<std::string> packs;
        std::string getPackLocation(const std::string& pack) override {
            // No "/" at the end here, unlike what install() answers.
            return packs.contains(pack) ? engine::files().package() + "packs/" + pack : "";
        }
    } platform_;
    PackageTest& package_;
};

}  // namespace testing_support
