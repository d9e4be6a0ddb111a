/*
 * Lets a sprite answer a finger with a look and a callback. `create` hands the touch handlers of
 * `press_` to the sprite, and `press_` calls back into `bend`, `lifted` and `straighten`. `bend`
 * may refuse the press, `lifted` decides whether it was a tap, and `straighten` restores the look.
 * `effect_` steers all three, so it is set before the handlers are made.
 */
#include "controls/interactive/TouchableSprite.h"

#include "common/AudioManager.h"

namespace WhApp::Controls {

TouchableSprite* TouchableSprite::create(bool swallowTouches, SpriteTouchEffect effect) {
    auto* sprite = make<TouchableSprite>();
    if (!sprite) return nullptr;
    sprite->effect_ = effect;
    sprite->press_.takesEveryFinger = !sprite->givesWay();
    OneTouch touches = sprite->press_.touches();
    touches.swallow = swallowTouches;
    sprite->onTouch(std::move(touches));
    return sprite;
}

TouchableSprite* TouchableSprite::create(Clicked clicked, bool swallowTouches, SpriteTouchEffect effect) {
    return create(std::move(clicked), {}, swallowTouches, effect);
}

TouchableSprite* TouchableSprite::create(Clicked clicked, PostClicked postClicked, bool swallowTouches,
                                         SpriteTouchEffect effect) {
    auto* sprite = create(swallowTouches, effect);
    if (!sprite) return nullptr;
    // The plain `create` leaves `reportsClicks_` false, so a sprite made by it reports no tap
    // until a listener is added.
    sprite->addClickEventListener(std::move(clicked));
    sprite->postClicked_ = std::move(postClicked);
    return sprite;
}

bool TouchableSprite::addClickEventListener(Clicked clicked) {
    clicked_ = std::move(clicked);
    return reportsClicks_ = true;
}

bool TouchableSprite::removeClickEventListener() {
    // The callback itself stays stored. The flag silences `lifted`, while a direct call of
    // `clickHandler` still runs it.
    reportsClicks_ = false;
    return true;
}

void TouchableSprite::clickHandler() {
    if (auto clicked = clicked_) clicked(this, Press::Ended);  // a copy: the callback may set another one
}

void TouchableSprite::callPostClickCallback() {
    if (auto postClicked = postClicked_) postClicked(this, this, Press::Ended);
}

void TouchableSprite::setTexture(std::string_view path) {
    // Other overloads of `setTexture` leave this path as it was.
    texturePath_ = path;
    Sprite::setTexture(path);
}

void TouchableSprite::onEnter() {
    Sprite::onEnter();
    press_.letGo();  // of a finger that was lost while the sprite was off stage
}

bool TouchableSprite::givesWay() const {
    return effect_ == SpriteTouchEffect::Button || effect_ == SpriteTouchEffect::Jelly;
}

bool TouchableSprite::bend() {
    if (!touchesActive_) return false;
    if (effect_ == SpriteTouchEffect::Button) {
        // Any action still running on the sprite refuses the press, so that `capture` never
        // measures a button halfway through shrinking or growing.
        if (actionCount() > 0) return false;
        press_.capture();
        run(press_.shrink());
    } else if (effect_ == SpriteTouchEffect::Jelly) {
        press_.capture(true);
        AudioManager::getInstance()->playAudioFromId("button_pressed");
        // Has to come before the grey, or `straighten` would bring back grey.
        restColor_ = color();
        setColor(Color3::Gray);
        run(press_.wobbleIn());
    }
    return true;
}

void TouchableSprite::lifted(const Touch& touch) {
    if (!reportsClicks_ || !isTap(touch)) return;
    if (givesWay())
        run(sequence(wait(PressFeedback::ClickDelay), call([this] { clickHandler(); })));
    else
        clickHandler();
}

bool TouchableSprite::isTap(const Touch& touch) const {
    switch (effect_) {
        case SpriteTouchEffect::Button: {
            if (!press_.boxContains(touch)) return false;
            // Measured in the parent's space, because the sprite's own scale changes while it is
            // pressed. Only the sideways way counts: a box 200 wide allows less than 15.
            float travel = parent()->toLocal(touch.location).x - parent()->toLocal(touch.startLocation).x;
            return std::abs(travel) < 0.075f * press_.box().width;
        }
        case SpriteTouchEffect::Jelly:
            return press_.boxContains(touch);
        default:
            return true;
    }
}

void TouchableSprite::straighten(bool slidOff) {
    bool tells = slidOff && postClicked_;
    if (effect_ == SpriteTouchEffect::Button) {
        stopActions();
        run(press_.grow());
        if (tells) callPostClickCallback();
    } else if (effect_ == SpriteTouchEffect::Jelly) {
        stopActions();
        setColor(restColor_);
        // Here the callback waits until the wobble is over, while a Button calls it as soon as
        // growing has begun.
        run(tells ? sequence(press_.wobbleOut(), call([this] { callPostClickCallback(); })) : press_.wobbleOut());
    }
}

}  // namespace WhApp::Controls
