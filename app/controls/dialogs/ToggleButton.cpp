/*
 * Runs two on/off switches as sprites that swap their texture, both driven by one touch listener.
 * It shrinks the sprite on touch down, restores it on release and then hands over to the switch.
 * The first kind flips through its toggle methods and then reports itself, while the second does
 * state, picture and report together in `show`.
 */
#include "controls/dialogs/ToggleButton.h"

#include "common/AudioManager.h"

namespace WhApp::Controls {

namespace {

void playPressed() {
    AudioManager::getInstance()->playAudioFromId("button_pressed");
}

// Shrinks while a finger is on the button; wherever that lifts, `released` is called.
void listen(Sprite* button, bool swallow, float pressedScale, std::function<bool()> isEnabled,
            std::function<void()> released) {
    button->onTouch({.began =
                         [=](const Touch& touch) {
                             // The enabled state is asked here and once more on release, so a
                             // button disabled while held gets its size back but does not fire.
                             if (!isEnabled() || !button->containsWorldPoint(touch.location)) return false;
                             playPressed();
                             button->setScale(pressedScale);
                             return true;
                         },
                     .ended =
                         [=](const Touch&) {
                             // Goes back to 1 and not to an earlier scale, so a scale set from
                             // outside lasts until the first touch.
                             button->setScale(1);
                             if (isEnabled()) released();
                         },
                     .cancelled = [=](const Touch&) { button->setScale(1); },
                     .swallow = swallow});
}

}  // namespace

// --- ToggleButton

ToggleButton* ToggleButton::create(std::string_view offImage, std::string_view onImage, Switched switched,
                                   bool pressed) {
    auto* button = make<ToggleButton>();
    if (!button) return nullptr;
    button->offImage_ = offImage;
    button->onImage_ = onImage;
    button->switched_ = std::move(switched);
    button->pressed_ = pressed;
    button->setTexture(pressed ? onImage : offImage);
    listen(
        button, false, 0.8f, [button] { return button->enabled_; }, [button] { button->flip(); });
    return button;
}

void ToggleButton::toggleOn() {
    if (!enabled_) return;
    setTexture(onImage_);
    pressed_ = true;
}

void ToggleButton::toggleOff() {
    if (!enabled_) return;
    setTexture(offImage_);
    pressed_ = false;
}

void ToggleButton::reset() {
    setTexture(offImage_);
}

void ToggleButton::enable() {
    // Without this test, enabling an enabled button would run `reset` and put the off picture on a
    // pressed one.
    if (enabled_) return;
    enabled_ = true;
    reset();
    setOpacity(255);
}

void ToggleButton::disable() {
    if (!enabled_) return;
    enabled_ = false;
    reset();
    setOpacity(100);
}

void ToggleButton::flip() {
    playPressed();
    pressed_ ? toggleOff() : toggleOn();
    // State and picture have changed by now, so the handler can read `isPressed`. It runs from a
    // copy, which stays alive if the handler lets go of the button.
    if (auto switched = switched_) switched(this, Press::Ended);
}

// --- ToggleButtonV2

ToggleButtonV2* ToggleButtonV2::create(std::string_view onImage, std::string_view offImage, Switched switched,
                                       bool on) {
    auto* button = make<ToggleButtonV2>();
    if (!button) return nullptr;
    button->onImage_ = onImage;
    button->offImage_ = offImage;
    button->switched_ = std::move(switched);
    // Has to follow the pictures and the handler, as it uses both. The handler runs here before
    // the caller has received the button.
    button->show(on);
    listen(
        button, true, 0.98f, [] { return true; }, [button] { button->show(!button->isOn_); });
    return button;
}

void ToggleButtonV2::show(bool on) {
    isOn_ = on;
    setTexture(on ? onImage_ : offImage_);
    if (auto switched = switched_) switched(on);
}

}  // namespace WhApp::Controls
