// One ad unit of the ad map: what to ask of which network for an ad slot.
#pragma once

#include "common/WhApp.h"

#include <string>

namespace WhApp::Common {

struct AdsCoreSchema {
    std::string adId;  // the slot, as "WHAdId_HomePage_Panel"
    std::string adUnitId;
    std::string appId;
    std::string adKey;
    std::string zoneId = "none";
    std::string provider;  // "admob", "superawesome" or "kidoz"
    std::string platform;
    std::string adType = "banner";
    std::string appSignature = "none";
    // Handed on to the network as they stand.
    std::string isChildDirected = "false";
    std::string isSmartNativeWider = "false";
    std::string isSmartNativeNarrow = "false";
    std::string smartNativeCustomHeight = "32";
    int height = 0;
    int width = 0;
    int probability = 0;
};

// Carries a slot's id in an event.
struct WhAdSchema {
    explicit WhAdSchema(std::string adId) : adId(std::move(adId)) {}
    std::string adId;
};

}  // namespace WhApp::Common
