// Knows the ad map, which lists the ad units to try for each slot, and the slots that are running.
#pragma once

#include "common/Singleton.h"
#include "platform/AdsCoreSchema.h"

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace tinyxml2 {
class XMLDocument;
class XMLElement;
}  // namespace tinyxml2

namespace WhApp::Common {

class AdRotatorCore;
class Promise;
class WhAd;

class AdsManager : public Singleton<AdsManager> {
public:
    using AdsMap = std::map<std::string, std::vector<AdsCoreSchema>>;

    bool load();
    // Null when the document isn't an ad map.
    static std::unique_ptr<AdsMap> generateAdsMapFromXlf(const tinyxml2::XMLDocument& document);
    std::vector<AdsCoreSchema> getAdConfig(const std::string& adId) const;
    bool hasAdConfig(const std::string& adId) const;
    static bool hasAdSupportInCurrentmarket(const tinyxml2::XMLElement* element);
    static std::string serializeAdsCoreSchema(const AdsCoreSchema& unit);

    // Null when the slot isn't configured or runs already.
    AdRotatorCore* createAd(const std::string& adId);
    bool showAd(const std::string& adId);
    bool hideAd(const std::string& adId);
    bool disposeAd(const std::string& adId);
    bool isLoaded(const std::string& adId) const;

    // The page's full-screen ad.
    void setLoadedAdHandle(WhAd* ad);
    void unsetLoadedAdHandle(const WhAd* ad);
    WhAd* getLoadedInterstitialAdHandle() const { return loadedAdHandle_; }
    std::uint32_t getTimeSinceLastInterstitialDisplay() const;  // seconds

    // Shows the slot's full-screen ad; the callback hears whether it was seen to its end.
    static Promise* showInterstitialAdAsync(const std::string& adId, std::function<void(bool)> finished);
    static Promise* loadAndShowInterstitialAdAsync(const std::string& adId, std::function<void(bool)> finished);

    // True while a slot moves on to its next unit. Pages don't leave then.
    bool getRetryFlag() const { return retryFlag_; }
    void setRetryFlag(bool retrying) { retryFlag_ = retrying; }

private:
    friend Singleton;
    AdsManager();
    void loadAdsDoc();
    AdRotatorCore* rotator(const std::string& adId) const;

    WhAd* loadedAdHandle_ = nullptr;
    std::int64_t lastInterstitialDisplayTime_;
    bool retryFlag_ = false;
    std::unique_ptr<AdsMap> adsMap_;
    std::map<std::string, AdRotatorCore*> rotators_;  // each belongs to its `WhAd`
};

}  // namespace WhApp::Common
