// The first screen of every start: a short animated brand screen with sound, which ends on the home page.
// Meanwhile the splash ad loads; it is shown as the page goes.
#pragma once

#include "common/BaseScene.h"

namespace WhApp::Common {
class WhAd;
}

namespace WhApp::Scenes {

// The logo bird among clouds, and what the other splash scenes build on.
class Splash1Scene : public BaseScene {
public:
    static constexpr std::string_view interstitial_ad_id = "WHAdId_Splash_Interstitial";

    bool init() override;
    void leave() override;

protected:
    virtual void buildSplash();
    void disposeSplashScene();  // on to the home page

    Layer* addBackdrop();  // as large as the window, in the app's splash colour
    Sprite* getBackgroundSprite();
    static Action driftAway(Point target);  // and fade on the way, as what the bird flies past does
    void addClouds(Node* parent);
    void addLogo(Node* parent);
    void addTitle(Node* parent);
    void playBackgroundAudio();
    void playTitleAudio();
    // The timeline that a screen with a title has: 4 s.
    void startTimeline(Node* screen);

private:
    void createInterstitialAd();
    static Sprite* getCloudObject(Point start, float targetX);

    WhAd* interstitialAd_ = nullptr;
};

}  // namespace WhApp::Scenes
