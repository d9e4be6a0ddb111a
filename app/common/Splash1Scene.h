// The first screen of every start: a short animated brand screen with sound, which ends on the home page.
// Meanwhile the splash ad loads; it is shown as the page goes.
#pragma once

#include "common/BaseScene.h"

namespace WhApp::Common {
class WhAd;
}

namespace WhApp::Scenes {

// What all splash scenes share. The logo bird among clouds.
class Splash1Scene : public BaseScene {
public:
    static constexpr std::string_view interstitial_ad_id = "WHAdId_Splash_Interstitial";

    bool init() override;
    void leave() override;

protected:
    // Builds the screen and starts its timeline.
    virtual void buildSplash();
    void disposeSplashScene();  // on to the home page

    Layer* addBackdrop();  // as large as the window, in the app's splash colour
    Sprite* getBackgroundSprite();
    Sprite* getCloudObject(Point start, int targetX);
    Sprite* getLogo();
    void showTitle(Node* parent);
    void playBackgroundAudio();
    void playTitleAudio();

private:
    void createInterstitialAd();
    WhAd* interstitialAd_ = nullptr;
};

}  // namespace WhApp::Scenes
