#include "controls/interactive/TouchableSprite.h"

#include "common/AudioManager.h"

namespace WhApp::Controls {

namespace {

constexpr float TapShare = 0.075f;  // of the button's width: how far a finger may roll sideways in a tap
constexpr float FreeRoll = 10;      // and at least so many points, unless it could be scrolling a list

bool liesInList(const Node* node) {
    while (node && !dynamic_cast<const ScrollView*>(node)) node = node->parent();
    return node;
}

}  // namespace

TouchableSprite* TouchableSprite::create(bool swallowTouches, SpriteTouchEffect effect) {
    auto* sprite = make<TouchableSprite>();
    if (!sprite) return nullptr;
    sprite->effect_ = effect;
    sprite->listen(swallowTouches);
    return sprite;
}

TouchableSprite* TouchableSprite::create(Clicked clicked, bool swallowTouches, SpriteTouchEffect effect) {
    return create(std::move(clicked), {}, swallowTouches, effect);
}

TouchableSprite* TouchableSprite::create(Clicked clicked, PostClicked postClicked, bool swallowTouches,
                                         SpriteTouchEffect effect) {
    auto* sprite = create(swallowTouches, effect);
    if (!sprite) return nullptr;
    sprite->addClickEventListener(std::move(clicked));
    sprite->postClicked_ = std::move(postClicked);
    return sprite;
}

bool TouchableSprite::addClickEventListener(Clicked clicked) {
    clicked_ = std::move(clicked);
    return reportsClicks_ = true;
}

bool TouchableSprite::removeClickEventListener() {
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
    texturePath_ = path;
    Sprite::setTexture(path);
}

void TouchableSprite::onEnter() {
    Sprite::onEnter();
    letGo();  // of a finger that was lost while the sprite was off stage
}

void TouchableSprite::listen(bool swallowTouches) {
    onTouch({.began = [this](const Touch& touch) { return press(touch); },
             .moved = [this](const Touch& touch) { slide(touch); },
             .ended = [this](const Touch& touch) { lift(touch); },
             .cancelled = [this](const Touch&) { letGo(); },
             .swallow = swallowTouches});
}

bool TouchableSprite::givesWay() const {
    return effect_ == SpriteTouchEffect::Button || effect_ == SpriteTouchEffect::Jelly;
}

bool TouchableSprite::press(const Touch& touch) {
    if (finger_ == touch.id) letGo();  // its release was never heard
    if (!touchesActive_ || finger_ != NoFinger || !containsWorldPoint(touch.location)) return false;
    if (effect_ == SpriteTouchEffect::Button) {
        if (actionCount() > 0) return false;
        rest_.capture(*this);
        run(rest_.shrink());
    } else if (effect_ == SpriteTouchEffect::Jelly) {
        rest_.capture(*this, true);
        AudioManager::getInstance()->playAudioFromId("button_pressed");
        restColor_ = color();
        setColor(Color3::Gray);
        run(rest_.wobbleIn());
    }
    // Without feedback there is nothing to undo, and several fingers can drum on it.
    if (givesWay()) finger_ = touch.id;
    movedOut_ = false;
    return true;
}

void TouchableSprite::slide(const Touch& touch) {
    if (movedOut_ || containsWorldPoint(touch.location)) return;
    movedOut_ = true;
    springBack(true);
}

void TouchableSprite::lift(const Touch& touch) {
    bool isClick = isTap(touch);
    letGo();
    if (!reportsClicks_ || !isClick) return;
    if (givesWay())
        run(sequence(wait(PressFeedback::ClickDelay), call([this] { clickHandler(); })));
    else
        clickHandler();
}

bool TouchableSprite::isTap(const Touch& touch) const {
    switch (effect_) {
        case SpriteTouchEffect::Button: {
            if (!rest_.boxContains(*this, touch)) return false;
            float travel = parent()->toLocal(touch.location).x - parent()->toLocal(touch.startLocation).x;
            return std::abs(travel) < std::max(TapShare * rest_.box().width, liesInList(this) ? 0 : FreeRoll);
        }
        case SpriteTouchEffect::Jelly:
            return rest_.boxContains(*this, touch);
        default:
            return true;
    }
}

void TouchableSprite::letGo() {
    if (finger_ != NoFinger && !movedOut_) springBack();
    finger_ = NoFinger;
}

void TouchableSprite::springBack(bool slidOff) {
    bool tells = slidOff && postClicked_;
    if (effect_ == SpriteTouchEffect::Button) {
        stopActions();
        run(rest_.grow());
        if (tells) callPostClickCallback();
    } else if (effect_ == SpriteTouchEffect::Jelly) {
        stopActions();
        setColor(restColor_);
        run(tells ? sequence(rest_.wobbleOut(), call([this] { callPostClickCallback(); })) : rest_.wobbleOut());
    }
}

}  // namespace WhApp::Controls
