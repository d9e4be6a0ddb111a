#include "activities/framework/ActivityManager.h"

#include "activities/framework/ActivityBaseLayer.h"
#include "activities/framework/ActivityFactory.h"
#include "common/AppManager.h"
#include "common/GlobalEventHub.h"
#include "common/Navigator.h"
#include "platform/WhAd.h"
#include "services/ConfigurationBase.h"

namespace WhApp::ActivityCommon {

ActivityManager* ActivityManager::createWithUri(const std::string& uri) {
    return make<ActivityManager>(uri);
}

ActivityManager::ActivityManager(std::string uri)
    : uri_(std::move(uri)), fullscreenAdEnabled_(config()->hasActivityFullscreenAdSupport()) {
    once(float(config()->getActivityFullscreenAdThresholdTime()), "interstitialAdThresholdTimePassed",
         [this] { setInterstitialAdThresholdTimePassed(); });
}

void ActivityManager::onEnter() {
    Node::onEnter();
    if (activityLayer_) return;
    loadActivityLayer();
    createAds();
    showAds();
}

void ActivityManager::loadActivityLayer() {
    std::string name = Url::getParam(uri_, "name");
    activityLayer_ = ActivityFactory::createQuizLayer(name, uri_);
    if (!activityLayer_) {
        log("the activity " + name + " couldn't be made; going back");
        Navigator::navigateBack();
        return;
    }
    adId_ = activityLayer_->getAdId();
    interstitialAdId_ = activityLayer_->getInterstitialAdId();
    add(activityLayer_);
}

void ActivityManager::createAds() {
    if (bannerAd_ || !AppManager::isUserFirstAdReady()) return;
    bannerAd_ = WhAd::create(adId_);
    add(bannerAd_);
}

void ActivityManager::showAds() {
    if (bannerAd_ && AppManager::isUserFirstAdReady()) bannerAd_->show();
}

void ActivityManager::setInterstitialAdThresholdTimePassed() {
    if (!fullscreenAdEnabled_) return;
    thresholdPassed_ = true;
    createInterstitialAd();
    interstitialAdStatusChangedHandler();
}

void ActivityManager::createInterstitialAd() {
    if (!AppManager::isUserFirstAdReady()) return;
    if (interstitialAd_) interstitialAd_->remove();
    interstitialAd_ = WhAd::create(interstitialAdId_);
    add(interstitialAd_, Topmost);
}

void ActivityManager::interstitialAdStatusChangedHandler() {
    if (!interstitialAd_ || interstitialAdId_.empty()) return;
    interstitialAd_->addGlobalEventHandle(GlobalEventHub::getInstance()->registerEventType2(
        GlobalEvent::InterstitialAdStatusChanged, [this](int status, const std::string&) {
            interstitialStatus_ = status;
            if (status == 0) createInterstitialAd();  // the next one
        }));
}

void ActivityManager::showInterstitialAd() {
    if (!AppManager::isUserFirstAdReady()) return;
    if (interstitialStatus_ != 0) {
        if (interstitialAd_) interstitialAd_->show();
        return;
    }
    createInterstitialAd();
    interstitialAdStatusChangedHandler();
}

void ActivityManager::disposeAds() {
    for (Ref<WhAd>* ad : {&bannerAd_, &interstitialAd_}) {
        if (!*ad) continue;
        (*ad)->hide();
        std::exchange(*ad, nullptr)->remove();
    }
}

void ActivityManager::leave() {
    // The full-screen ad stays up over the page that follows; only the banner goes with this one.
    if (fullscreenAdEnabled_ && thresholdPassed_) showInterstitialAd();
    if (bannerAd_) bannerAd_->hide();
}

}  // namespace WhApp::ActivityCommon
