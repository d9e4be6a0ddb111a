/*
 * Gives the screens of the space game their banner, home button, tappable pictures and corner
 * positions. A banner made by showAds stays with the screen until leave disposes of it. The home
 * button knows nothing of the introduction: it silences the audio and raises a game-load event
 * with its message.
 */
#include "activities/space/SpaceActivityBase.h"

#include "common/AppManager.h"

namespace WhApp::ActivityCommon {

namespace {
constexpr float CornerMargin = 10;
}

void SpaceActivityBase::showAds(const std::string& bannerAdId) {
    if (!AppManager::isUserFirstAdReady()) return;
    banner_.create(this, bannerAdId);
    banner_.show();
}

div* SpaceActivityBase::createActivityHomeNavButton(Point at, std::string message) {
    const auto goHome = [message] {
        AudioManager::getInstance()->stopAllAudio();
        // Stays last, because the screen that holds this button is off the stage when the call
        // returns.
        SpaceActivityEvent::raiseGameLoad({SpaceActivityEventArgs::GameIntro, message});
    };
    div* button =
        createButton(Utilities::createSprite(SpaceActivityAssetStore::HomeButton), goHome, DivTouchEffect::None);
    button->setPosition(at);
    return button;
}

TouchableSprite* SpaceActivityBase::createTouchable(std::string_view image, Point at, std::function<void()> tapped,
                                                    SpriteTouchEffect effect) {
    TouchableSprite* sprite = TouchableSprite::create([tapped](TouchableSprite*, Press) { tapped(); }, true, effect);
    sprite->setTexture(image);
    sprite->setPosition(at);
    return sprite;
}

Point SpaceActivityBase::inLeftCorner(std::string_view image) {
    return sizeOf(image).center() + Point{CornerMargin, CornerMargin};
}

Point SpaceActivityBase::inRightCorner(std::string_view image) {
    const Point left = inLeftCorner(image);
    // Mirrors the left corner: a picture 60 wide has its centre 40 from the left edge, so here it
    // lies 40 from the right one.
    return onScreen(1, 0) + Point{-left.x, left.y};
}

}  // namespace WhApp::ActivityCommon
