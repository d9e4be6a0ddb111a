// Runs one activity and the ads around it: a banner, and a full-screen ad when the child leaves after a while.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {
class WhAd;
}

namespace WhApp::ActivityCommon {

class ActivityBaseLayer;

class ActivityManager : public Node {
public:
    static ActivityManager* createWithUri(const std::string& uri);
    explicit ActivityManager(std::string uri);

    void onEnter() override;
    void leave() override;

    void loadActivityLayer();
    void createAds();
    void showAds();
    void createInterstitialAd();
    void showInterstitialAd();
    void disposeAds();

private:
    void setInterstitialAdThresholdTimePassed();
    void interstitialAdStatusChangedHandler();

    std::string uri_;
    ActivityBaseLayer* activityLayer_ = nullptr;
    std::string adId_ = "WHAdId_Activity_Top";
    std::string interstitialAdId_ = "WHAdId_Activity_Interstitial";
    Ref<WhAd> bannerAd_, interstitialAd_;
    bool fullscreenAdEnabled_, thresholdPassed_ = false;
    int interstitialStatus_ = -1;  // 1 loaded, 0 shown to its end, -1 cancelled or failed
};

}  // namespace WhApp::ActivityCommon
