// The standard tappable picture: gives way under the finger and reports a completed tap.
#pragma once

#include "common/WhApp.h"
#include "controls/ui/PressFeedback.h"

namespace WhApp::Controls {

enum class SpriteTouchEffect {
    Normal = 0,  // no feedback, the tap is reported at once, wherever the finger lifts
    Button = 1,  // shrinks and springs back
    Jelly = 2,   // trembles, turns grey and sounds
};

class TouchableSprite : public Sprite {
public:
    using Clicked = std::function<void(TouchableSprite*, Press)>;
    using PostClicked = std::function<void(TouchableSprite*, Node*, Press)>;

    // The caller gives the sprite its picture, place and parent.
    static TouchableSprite* create(bool swallowTouches, SpriteTouchEffect effect);
    static TouchableSprite* create(Clicked clicked, bool swallowTouches, SpriteTouchEffect effect);
    // `postClicked` hears of a finger that slid off.
    static TouchableSprite* create(Clicked clicked, PostClicked postClicked, bool swallowTouches,
                                   SpriteTouchEffect effect);
    TouchableSprite() = default;

    bool addClickEventListener(Clicked clicked);  // in place of the earlier one
    bool removeClickEventListener();
    // While paused, new presses are refused; one under way is finished.
    void pauseTouches() { touchesActive_ = false; }
    void resumeTouches() { touchesActive_ = true; }
    bool isTouchesActive() const { return touchesActive_; }
    void clickHandler();
    void callPostClickCallback();

    void onEnter() override;
    void setTexture(std::string_view path) override;
    using Sprite::setTexture;
    const std::string& texturePath() const { return texturePath_; }

private:
    bool givesWay() const;  // under a finger
    bool bend();
    void straighten(bool slidOff);
    void lifted(const Touch& touch);
    bool isTap(const Touch& touch) const;

    SpriteTouchEffect effect_ = SpriteTouchEffect::Normal;
    Clicked clicked_;
    PostClicked postClicked_;
    bool reportsClicks_ = false;
    Color3 restColor_;
    std::string texturePath_;
    bool touchesActive_ = true;
    PressFeedback press_{*this,
                         {.bend = [this] { return bend(); },
                          .straighten = [this](bool slidOff) { straighten(slidOff); },
                          .lifted = [this](const Touch& touch) { lifted(touch); }}};
};

}  // namespace WhApp::Controls
