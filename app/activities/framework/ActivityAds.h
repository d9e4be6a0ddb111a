// The ads around an activity: a banner, and a full-screen ad when the child leaves. That one is due after a while on
// the page, or else after so many visits. No ad is made in the first minutes of a new user.
#pragma once

#include "platform/WhAd.h"

namespace WhApp::ActivityCommon {

class ActivityAds : public Node {
public:
    // `exitCounter` outlives the page and counts its visits since the last full-screen ad; null: it goes by time.
    explicit ActivityAds(int* exitCounter = nullptr);
    void leave() override;

    std::string bannerAdId = "WHAdId_Activity_Top";
    std::string interstitialAdId = "WHAdId_Activity_Interstitial";
    bool isGoingOn = false;  // by a replay or to the next story: no full-screen ad then

    void createAds();
    void showAds();
    void disposeAds();
    // Before `createAds`: the banner takes this slot where the ad map knows it, and is made anew every half minute.
    void useRefreshedBanner(std::string_view preferredAdId);
    void createInterstitialAd();
    void showInterstitialAd();
    void makeInterstitialDue();  // whatever the time or the count says

private:
    void refreshAds();
    void setInterstitialAdThresholdTimePassed() { makeInterstitialDue(); }
    void interstitialAdStatusChangedHandler();

    AdSlot bannerAd_, interstitialAd_;
    int* exitCounter_;
    bool fullscreenAdEnabled_, isDue_ = false;
    int interstitialStatus_ = -1;  // 1 loaded, 0 shown to its end, -1 cancelled or failed
};

}  // namespace WhApp::ActivityCommon
