#include "platform/AdsManager.h"

#include "common/AppManager.h"
#include "common/AppProfiler.h"
#include "common/Utilities.h"
#include "platform/DeviceInfoBase.h"
#include "platform/PlatformInteropBase.h"
#include "platform/WhAd.h"
#include "services/DataController.h"
#include "services/XlfUtils.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <tinyxml2.h>

namespace WhApp::Common {

// --- the ad map -------------------------------------------------------------------------------------

AdsManager::AdsManager() {
    load();
}

bool AdsManager::load() {
    const std::string path = "ads/" + AppManager::appName() + "AdsInfo.xlf";
    logDetail("ads config path: " + path);
    const Query query{
        .localPath = path, .serverPath = Utilities::getServerResPathFromLocalResPath(path), .validity = 10};
    const auto response = DataController::getInstance()->RequestV2(query, generateAdsMapFromXlf,
                                                                   [this](const ResponseSchema<AdsMap>* fresh) {
                                                                       if (fresh && fresh->isModified && fresh->data)
                                                                           adsMap_ = fresh->data;
                                                                   });
    if (response.data) adsMap_ = response.data;
    refresh_ = response.promise;
    return true;
}

std::unique_ptr<AdsManager::AdsMap> AdsManager::generateAdsMapFromXlf(const tinyxml2::XMLDocument& document) {
    const tinyxml2::XMLElement* app = XlfUtils::find(&document, {"xliff", "app"});
    if (!app) return nullptr;
    AppProfiler::getInstance()->markS("ResourceLoader::generateAdsMapFromXlf");
    std::string osName = AppManager::get()->getDeviceInfo()->getOsName();
    Utilities::tolower(osName);

    auto map = std::make_unique<AdsMap>();
    for (auto* platform = app->FirstChildElement("platform"); platform;
         platform = platform->NextSiblingElement("platform")) {
        const char* id = platform->Attribute("id");
        if (!id || std::string_view(id).find(osName) == std::string_view::npos) continue;
        for (auto* slot = platform->FirstChildElement("ad-unit"); slot; slot = slot->NextSiblingElement("ad-unit")) {
            if (!slot->FirstAttribute()) continue;
            const std::string adId = slot->FirstAttribute()->Value();
            for (auto* ad = slot->FirstChildElement("ad"); ad; ad = ad->NextSiblingElement("ad")) {
                AdsCoreSchema& unit = (*map)[adId].emplace_back();
                unit.adId = adId;
                const std::pair<const char*, std::string*> texts[] = {
                    {"Id", &unit.adUnitId},
                    {"appId", &unit.appId},
                    {"adKey", &unit.adKey},
                    {"zoneId", &unit.zoneId},
                    {"provider", &unit.provider},
                    {"type", &unit.adType},
                    {"appSignature", &unit.appSignature},
                    {"isChildDirected", &unit.isChildDirected},
                    {"isSmartNativeWider", &unit.isSmartNativeWider},
                    {"isSmartNativeNarrow", &unit.isSmartNativeNarrow},
                    {"smartNativeCustomHeight", &unit.smartNativeCustomHeight}};
                for (const auto& [name, text] : texts) *text = XlfUtils::getXlfNodeStringValue(ad, name, *text);
                unit.height = XlfUtils::getXlfNodeIntValue(ad, "height");
                unit.width = XlfUtils::getXlfNodeIntValue(ad, "width");
                unit.probability = XlfUtils::getXlfNodeIntValue(ad, "probability");
            }
        }
    }
    AppProfiler::getInstance()->markE("ResourceLoader::generateAdsMapFromXlf");
    return map;
}

std::vector<AdsCoreSchema> AdsManager::getAdConfig(const std::string& adId) const {
    if (!adsMap_) return {};
    const auto found = adsMap_->find(adId);
    return found == adsMap_->end() ? std::vector<AdsCoreSchema>() : found->second;
}

bool AdsManager::hasAdSupportInCurrentmarket(const tinyxml2::XMLElement* element) {
    const std::string market = AppManager::get()->getPlatformInterop()->getMarket();
    logDetail("WhLog::AdsManager::hasAdSupportInCurrentmarket current Market is = " + market);
    if (market == "not-defined") return true;
    const auto lists = [&](const char* name) {
        const auto markets = Utilities::commaSeparatedStringToVector(XlfUtils::getXlfNodeStringValue(element, name));
        return std::find(markets.begin(), markets.end(), market) != markets.end();
    };
    const bool isChosen = !XlfUtils::getXlfNodeStringValue(element, "include-markets").empty();
    return isChosen ? lists("include-markets") : !lists("exclude-markets");
}

std::string AdsManager::serializeAdsCoreSchema(const AdsCoreSchema& unit) {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    const std::pair<const char*, const std::string&> texts[] = {
        {"whAdId", unit.adId},   {"adUnitId", unit.adUnitId},        {"appId", unit.appId},
        {"zoneId", unit.zoneId}, {"provider", unit.provider},        {"platform", unit.platform},
        {"adType", unit.adType}, {"appSignature", unit.appSignature}};
    const std::pair<const char*, int> numbers[] = {
        {"h", unit.height}, {"w", unit.width}, {"probability", unit.probability}};
    writer.StartObject();
    for (const auto& [name, text] : texts) {
        writer.Key(name);
        writer.String(text.data(), rapidjson::SizeType(text.size()));
    }
    for (const auto& [name, number] : numbers) {
        writer.Key(name);
        writer.Int(number);
    }
    writer.EndObject();
    return buffer.GetString();
}

// --- slots ------------------------------------------------------------------------------------------

AdRotatorCore* AdsManager::rotator(const std::string& adId) const {
    const auto found = slots_.find(adId);
    return found == slots_.end() ? nullptr : found->second.rotator.get();
}

bool AdsManager::createAd(const std::string& adId) {
    logDetail("WhLog::AdsManager::createAd");
    if (!rotator(adId)) {
        std::vector<AdsCoreSchema> units = getAdConfig(adId);
        if (units.empty()) return false;
        Slot& slot = slots_[adId];
        slot.rotator = std::make_unique<AdRotatorCore>(std::move(units));
        if (!stayingAd_ || !slot.rotator->isFullScreen()) slot.rotator->createAd();
    }
    ++slots_[adId].users;
    return true;
}

bool AdsManager::disposeAd(const std::string& adId) {
    logDetail("WhLog::AdsManager::disposeAd");
    const auto slot = slots_.find(adId);
    if (slot == slots_.end()) return false;
    if (--slot->second.users > 0) return true;
    std::unique_ptr<AdRotatorCore> ad = std::move(slot->second.rotator);
    slots_.erase(slot);
    if (ad->isFullScreen() && ad->isUp()) stayingAd_ = std::move(ad);
    return true;
}

void AdsManager::adEnded() {
    if (stayingAd_ && !stayingAd_->isUp()) endStayingAd();
}

void AdsManager::endStayingAd() {
    stayingAd_ = nullptr;
    for (auto& [adId, slot] : slots_) slot.rotator->createAd();
}

bool AdsManager::showAd(const std::string& adId) {
    logDetail("WhLog::AdsManager::showAd");
    AdRotatorCore* ad = rotator(adId);
    if (!ad) return false;
    if (loadedAdHandle_) lastInterstitialDisplayTime_ = ticks();
    if (stayingAd_ && ad->isFullScreen()) endStayingAd();
    ad->show();
    return true;
}

bool AdsManager::hideAd(const std::string& adId) {
    logDetail("WhLog::AdsManager::hideAd");
    AdRotatorCore* ad = rotator(adId);
    if (ad) ad->hide();
    return ad != nullptr;
}

bool AdsManager::isLoaded(const std::string& adId) const {
    const AdRotatorCore* ad = rotator(adId);
    return ad && ad->isLoaded();
}

void AdsManager::setRetryFlag(bool retrying) {
    retryFlag_ = retrying;
    retrying ? stage().pause() : stage().resume();
}

// --- full-screen ads --------------------------------------------------------------------------------

void AdsManager::setLoadedAdHandle(WhAd* ad) {
    const std::vector<AdsCoreSchema> units = getAdConfig(ad->getAdId());
    if (std::any_of(units.begin(), units.end(), [](const auto& unit) { return unit.adType == "interstitial"; }))
        loadedAdHandle_ = ad;
}

void AdsManager::unsetLoadedAdHandle(const WhAd* ad) {
    if (loadedAdHandle_ == ad) loadedAdHandle_ = nullptr;
}

std::uint32_t AdsManager::getTimeSinceLastInterstitialDisplay() const {
    return std::uint32_t((ticks() - lastInterstitialDisplayTime_) / 1000);
}

namespace {

// Calls back at the end of the ad's showing. `loaded` and `over` are for the ad itself.
Promise* await(WhAd* ad, std::function<void(bool)> finished, std::function<void()> loaded, std::function<void()> over) {
    const Ref<Promise> promise = Promise::create();
    ad->addGlobalEventHandle(GlobalEventHub::getInstance()->registerEventType2(
        GlobalEvent::InterstitialAdStatusChanged, [=, adId = ad->getAdId()](int status, const std::string& reported) {
            if (reported != adId) return;
            if (status == 1) return loaded();
            over();
            if (!promise->isPending()) return;
            promise->setState(PromiseState::Done);
            if (finished) finished(status == 0);
        }));
    return promise;
}

}  // namespace

Promise* AdsManager::showInterstitialAdAsync(const std::string& adId, std::function<void(bool)> finished) {
    logDetail("WhLog::AdsManager::showInterstitialAdAsync");
    WhAd* ad = getInstance()->loadedAdHandle_;
    if (!ad || ad->getAdId() != adId || !ad->isLoaded())
        return loadAndShowInterstitialAdAsync(adId, std::move(finished));
    Promise* promise = await(
        ad, std::move(finished), [] {}, [ad] { getInstance()->unsetLoadedAdHandle(ad); });
    ad->show();
    return promise;
}

Promise* AdsManager::loadAndShowInterstitialAdAsync(const std::string& adId, std::function<void(bool)> finished) {
    logDetail("Ad ID: " + adId);
    WhAd* ad = WhAd::create(adId);
    Promise* promise = await(
        ad, finished, [ad] { ad->show(); }, [ad] { ad->remove(); });
    if (getInstance()->hasAdConfig(adId) && stage().scene()) {
        stage().scene()->add(ad);
        if (ad->isLoaded()) ad->show();  // the page has loaded it already, so no report of that will come
    } else {
        promise->setState(PromiseState::Done);
        if (finished) finished(false);
    }
    return promise;
}

}  // namespace WhApp::Common
