/*
 * Keeps one loader at a time for the current unit and turns its reports into the global event. An
 * error with units left disposes of the loader, steps the index on and creates the next; with
 * three units, the third error is the one the pages hear of, as -1. The index doesn't go back.
 */
#include "platform/AdRotatorCore.h"

#include "common/BigFactory.h"
#include "common/GlobalEventHub.h"
#include "platform/AdsManager.h"

namespace WhApp::Common {
namespace {

JniAdCallbacks::Handler tellPages(int status) {
    return [status](const std::string& adId) {
        GlobalEventHub::getInstance()->executeEvent(GlobalEvent::InterstitialAdStatusChanged, status, adId);
    };
}

}  // namespace

// Needs an index within the list of units.
bool AdRotatorCore::isFullScreen() const {
    const std::string& type = units_[index_].adType;
    return type == "interstitial" || type == "exitinterstitial" || type == "video" || type == "exitvideo";
}

bool AdRotatorCore::createAd() {
    if (loader_ || index_ >= units_.size()) return false;
    logDetail("WhLog::AdRotatorCore::createAd");
    AdsCoreSchema& unit = units_[index_];
    logDetail("Provider: " + unit.provider + ", AdUnitId: " + unit.adUnitId + ", WhAdId: " + unit.adId);
    void* made = BigFactory::getInstance()->createCustomFn("create::adsloader", &unit);
    if (!made) return false;
    // The factory hands over its one reference, so it is adopted, not counted again.
    loader_ = Ref<AdsLoaderBase>::adopt(static_cast<AdsLoaderBase*>(made));
    loader_->setAdEventCallbacks({.onLoaded = tellPages(1),
                                  .onComplete = tellPages(0),
                                  .onCancelled = tellPages(-1),
                                  .onError = [this](const std::string& adId) { onError(adId); }});
    loader_->createAd();
    return true;
}

bool AdRotatorCore::show() {
    logDetail("WhLog::AdRotatorCore::show");
    return loader_ && loader_->show();
}

bool AdRotatorCore::hide() {
    logDetail("WhLog::AdRotatorCore::hide");
    return loader_ && loader_->hide();
}

bool AdRotatorCore::dispose() {
    logDetail("WhLog::AdRotatorCore::dispose");
    if (!loader_) return false;
    hide();
    // Cleared before the loader is disposed of, so that a report during disposal reaches nobody.
    loader_->setAdEventCallbacks({});
    loader_->dispose();
    loader_ = nullptr;
    return true;
}

void AdRotatorCore::onError(const std::string& adId) {
    if (index_ + 1 < units_.size())
        retry();
    else
        tellPages(-1)(adId);
}

void AdRotatorCore::retry() {
    logDetail("WhLog::AdRotatorCore::retry");
    AdsManager::getInstance()->setRetryFlag(true);
    // Has to precede createAd, which refuses while a loader is held.
    dispose();
    ++index_;
    createAd();
    if (!isFullScreen()) show();  // the others wait until the page shows them
    AdsManager::getInstance()->setRetryFlag(false);
}

}  // namespace WhApp::Common
