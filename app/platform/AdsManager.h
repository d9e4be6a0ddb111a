// Knows the ad map, which lists the ad units to try for each slot, and the slots that are running.
#pragma once

#include "common/Promise.h"
#include "common/Singleton.h"
#include "platform/AdRotatorCore.h"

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

class WhAd;

class AdsManager : public Singleton<AdsManager> {
public:
    using AdsMap = std::map<std::string, std::vector<AdsCoreSchema>>;

    bool load();  // the ad map, again
    void loadAdsDoc() { load(); }
    // Null when the document isn't an ad map.
    static std::unique_ptr<AdsMap> generateAdsMapFromXlf(const tinyxml2::XMLDocument& document);
    std::vector<AdsCoreSchema> getAdConfig(const std::string& adId) const;
    bool hasAdConfig(const std::string& adId) const { return !getAdConfig(adId).empty(); }
    static bool hasAdSupportInCurrentmarket(const tinyxml2::XMLElement* element);
    static std::string serializeAdsCoreSchema(const AdsCoreSchema& unit);

    // Starts the slot, or joins those who use it already: a page makes its ads while the page before it
    // still has its own. The slot ends when as many have disposed it. False when it isn't configured.
    // A full-screen ad that is up stays over the page that follows, until it is over or another one is shown. The next
    // one is started then.
    bool createAd(const std::string& adId);
    bool disposeAd(const std::string& adId);
    bool showAd(const std::string& adId);
    bool hideAd(const std::string& adId);
    bool isLoaded(const std::string& adId) const;
    void adEnded();  // one was closed or has failed

    // The page's full-screen ad.
    void setLoadedAdHandle(WhAd* ad);
    void unsetLoadedAdHandle(const WhAd* ad);
    WhAd* getLoadedInterstitialAdHandle() const { return loadedAdHandle_; }
    std::uint32_t getTimeSinceLastInterstitialDisplay() const;  // seconds

    // Shows a full-screen ad; the callback hears, once, whether it was seen to its end. Whoever loses
    // interest cancels the promise.
    static Promise* showInterstitialAdAsync(const std::string& adId, std::function<void(bool)> finished);
    static Promise* loadAndShowInterstitialAdAsync(const std::string& adId, std::function<void(bool)> finished);

    // True while a slot moves on to its next unit. The page stands still then, so that nothing leads away from it.
    bool getRetryFlag() const { return retryFlag_; }
    void setRetryFlag(bool retrying);

private:
    friend Singleton;
    AdsManager();
    AdRotatorCore* rotator(const std::string& adId) const;
    void endStayingAd();

    struct Slot {
        std::unique_ptr<AdRotatorCore> rotator;
        int users = 0;
    };
    WhAd* loadedAdHandle_ = nullptr;
    std::int64_t lastInterstitialDisplayTime_ = ticks();
    bool retryFlag_ = false;
    std::shared_ptr<const AdsMap> adsMap_;
    Ref<Promise> refresh_;  // of the server's copy
    std::map<std::string, Slot> slots_;
    std::unique_ptr<AdRotatorCore> stayingAd_;  // its page has gone
};

}  // namespace WhApp::Common
