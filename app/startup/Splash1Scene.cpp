/*
 * Builds the animated brand page and holds the parts that the other splash scenes put together in
 * their own way. init prepares the ad first and then calls buildSplash, which a derived scene
 * replaces, so a variant gets the ad without asking for it. Actions run on the nodes drive what
 * comes after: pictures and sounds appear at set times until disposeSplashScene moves on to the
 * home page. The ad, if there is one, is shown as the page is left.
 */
#include "startup/Splash1Scene.h"

#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "platform/WhAd.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Scenes {

namespace {

constexpr std::string_view BirdFlying = "app/common/splash/logo_animation/initial_sequence/splash_screen_bird_{0}.png";
constexpr std::string_view BirdTransforming =
    "app/common/splash/logo_animation/transforming_sequence/splash_screen_bird_{0}.png";
constexpr std::string_view Title = "app/common/splash/title_animation/splash_frame_{0}.png";

Sprite* film(const Frames& frames, float secondsPerFrame) {
    Sprite* sprite = Utilities::createSprite(frames.front().path);
    sprite->run(animate(frames, secondsPerFrame));
    return sprite;
}

}  // namespace

bool Splash1Scene::init() {
    if (!BaseScene::init()) return false;
    createInterstitialAd();
    buildSplash();
    return true;
}

// interstitialAd_ stays null when the ad isn't ready or can't be made, so code that uses it has to
// check.
void Splash1Scene::createInterstitialAd() {
    if (!AppManager::isUserFirstAdReady()) return;
    interstitialAd_ = WhAd::create(std::string(interstitial_ad_id));
    if (interstitialAd_) add(interstitialAd_, Topmost);
}

// The ad is left out when the app is quitting, as no home page follows that it could cover.
void Splash1Scene::leave() {
    // It stays over the home page until it is closed.
    if (interstitialAd_ && !stage().isQuitting()) interstitialAd_->show();
    BaseScene::leave();
}

void Splash1Scene::buildSplash() {
    Layer* screen = addBackdrop();
    addClouds(screen);
    addLogo(screen);
    startTimeline(screen);
}

// The title film starts at 2 s, its sound at 3 s, and the page goes at 4 s. A changed wait shifts
// all that follows it.
void Splash1Scene::startTimeline(Node* screen) {
    playBackgroundAudio();
    screen->run(sequence(wait(2), call([this, screen] { addTitle(screen); }), wait(1),
                         call([this] { playTitleAudio(); }), wait(1), call([this] { disposeSplashScene(); })));
}

void Splash1Scene::disposeSplashScene() {
    logDetail("WhLog::Splash1Scene::disposeSplashScene");
    Navigator::navigateToHome();
}

Layer* Splash1Scene::addBackdrop() {
    const std::string color = config()->getSplashColor();
    Layer* screen = ColorLayer::create(Utilities::parseHexColor4B(color), stage().windowSize());
    add(screen);
    return screen;
}

Sprite* Splash1Scene::getBackgroundSprite() {
    Sprite* sky = Utilities::createSprite("app/common/splash/splash_sky_background.png");
    sky->setPosition(stage().center());
    return sky;
}

Sprite* Splash1Scene::getCloudObject(Point start, float targetX) {
    Sprite* cloud = Utilities::createSprite("app/common/splash/splash_cloud.png");
    cloud->setPosition(start);
    cloud->run(driftAway({targetX, start.y}));
    return cloud;
}

// Both parts start together: the fade begins after 2 s and is done at 2.8 s, so the rest of the 5
// s move isn't seen.
Action Splash1Scene::driftAway(Point target) {
    return together(moveTo(5, target), sequence(wait(2), fadeOut(0.8f)));
}

void Splash1Scene::addClouds(Node* parent) {
    const Size window = stage().windowSize();
    parent->add(getCloudObject({window.width / 2, window.height - 100}, -100));
    parent->add(getCloudObject({window.width - 30, window.height - 60}, 0));
}

// The three flying pictures repeat four times, 12 frames of 0.2 s, so the bird starts to transform
// after 2.4 s.
void Splash1Scene::addLogo(Node* parent) {
    Frames frames = Utilities::numberedFrames(BirdFlying, {0, 1, 2, 0, 1, 2, 0, 1, 2, 0, 1, 2});
    std::ranges::copy(Utilities::numberedFrames(BirdTransforming, 0, 10), std::back_inserter(frames));
    Sprite* logo = film(frames, 0.2f);
    logo->setPosition(stage().center());
    parent->add(logo);
}

void Splash1Scene::addTitle(Node* parent) {
    Sprite* title = film(Utilities::numberedFrames(Title, 0, 26), 0.07f);
    title->setPosition(stage().center() - Point{0, 50});
    parent->add(title);
}

void Splash1Scene::playBackgroundAudio() {
    AudioManager::getInstance()->playAudioFromId("splash_bg");
}

void Splash1Scene::playTitleAudio() {
    AudioManager::getInstance()->playAudioFromFile("common/splash/wrenhollow_title.mp3");
}

}  // namespace WhApp::Scenes
