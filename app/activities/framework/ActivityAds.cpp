/*
 * Keeps a banner and a full-screen ad for one page. `createAds` and `showAds` put up the banner,
 * which a repeating timer may replace. The full-screen ad falls due by a one-time timer or by a
 * visit count that the caller owns, is created then if there is none yet, and is shown from
 * `leave`. `isDue_`, `isGoingOn` and the last status heard decide whether it comes up.
 */
#include "activities/framework/ActivityAds.h"

#include "common/AppManager.h"
#include "platform/AdsManager.h"
#include "services/ConfigurationBase.h"

namespace WhApp::ActivityCommon {

ActivityAds::ActivityAds(int* exitCounter)
    : exitCounter_(exitCounter), fullscreenAdEnabled_(config()->hasActivityFullscreenAdSupport()) {
    if (exitCounter_) return;
    once(float(config()->getActivityFullscreenAdThresholdTime()), "interstitialAdThresholdTimePassed",
         [this] { setInterstitialAdThresholdTimePassed(); });
}

void ActivityAds::createAds() {
    if (!AppManager::isUserFirstAdReady()) return;
    if (!bannerAd_) bannerAd_.create(this, bannerAdId);
    // With a threshold of 3, the third `leave` brings the count to 3, the next page makes the ad
    // due here, and its `leave` shows it and sets the count back to 0.
    const bool hasEnoughExits = exitCounter_ && *exitCounter_ >= config()->getActivityFullscreenAdThresholdStage();
    // `refreshAds` comes through here again, so an ad that is due and exists is left alone;
    // otherwise its status handler would be registered twice.
    if (hasEnoughExits && (!isDue_ || !interstitialAd_)) makeInterstitialDue();  // it loads while the child plays
}

void ActivityAds::showAds() {
    if (AppManager::isUserFirstAdReady()) bannerAd_.show();
}

void ActivityAds::useRefreshedBanner(std::string_view preferredAdId) {
    constexpr float RefreshSeconds = 30;
    if (AdsManager::getInstance()->hasAdConfig(std::string(preferredAdId))) bannerAdId = preferredAdId;
    every(RefreshSeconds, "refreshAds", [this] { refreshAds(); });
}

void ActivityAds::refreshAds() {
    if (!bannerAd_) return;
    // The old banner has to go first, because `createAds` makes one only where there is none.
    bannerAd_.dispose();
    createAds();
    showAds();
}

void ActivityAds::makeInterstitialDue() {
    if (!fullscreenAdEnabled_) return;
    isDue_ = true;
    if (!interstitialAd_) createInterstitialAd();  // one that was loaded ahead serves
    interstitialAdStatusChangedHandler();
}

void ActivityAds::createInterstitialAd() {
    if (AppManager::isUserFirstAdReady()) interstitialAd_.create(this, interstitialAdId);
}

void ActivityAds::interstitialAdStatusChangedHandler() {
    if (!interstitialAd_ || interstitialAdId.empty()) return;
    interstitialAd_->addGlobalEventHandle(GlobalEventHub::getInstance()->registerEventType2(
        GlobalEvent::InterstitialAdStatusChanged, [this](int status, const std::string&) {
            interstitialStatus_ = status;
            if (status == 0) createInterstitialAd();  // the next one
        }));
}

void ActivityAds::showInterstitialAd() {
    if (!AppManager::isUserFirstAdReady()) return;
    if (interstitialStatus_ == 0) {
        createInterstitialAd();
        interstitialAdStatusChangedHandler();
    } else if (interstitialAd_) {
        interstitialAd_.show();
        if (exitCounter_) *exitCounter_ = 0;
    }
}

void ActivityAds::disposeAds() {
    bannerAd_.dispose();
    interstitialAd_.dispose();
}

void ActivityAds::leave() {
    // Counting comes before showing, so that the reset to 0 is the last word on the counter.
    if (exitCounter_) ++*exitCounter_;
    if (isDue_ && !isGoingOn) showInterstitialAd();  // it stays up over the page that follows
    bannerAd_.dispose();
}

}  // namespace WhApp::ActivityCommon
