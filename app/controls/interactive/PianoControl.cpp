/*
 * Lays keys out in a row and turns the touches of several fingers into presses and releases. The
 * touch handlers find the keys under a finger and give them to hold(), which compares them with
 * what that finger held before and tells only the keys that changed. The fingers share
 * `heldKeys_`, so a key stays down until the last of them leaves it.
 */
#include "controls/interactive/PianoControl.h"

namespace WhApp::Controls {

PianoControl* PianoControl::create(Size size) {
    PianoControl* control = makeWith(new (std::nothrow) PianoControl, [](PianoControl& row) { return row.init(); });
    if (control) control->setContentSize(size);
    return control;
}

void PianoControl::addChildToLeft(PianoKeySprite* key) {
    addKey(key, contentSize().height / 2);
}

void PianoControl::addChildToLeftTop(PianoKeySprite* key) {
    addKey(key, contentSize().height - key->boundingBox().height / 2);
}

void PianoControl::addKey(PianoKeySprite* key, float y) {
    const float width = key->boundingBox().width;
    key->setAnchor(0.5f, 0.5f);
    // With a margin of 4, two keys 40 wide get their middles at 20 and 64. A new margin moves no
    // key that is already placed.
    key->setPosition(nextX_ + width / 2, y);
    nextX_ += width + itemMarginX_;
    add(key);
    keys_.emplace_back(key);
}

void PianoControl::setItemMargin(float horizontal, float) {
    itemMarginX_ = horizontal;
}

PianoControl::Keys PianoControl::keysAt(Point world) const {
    Keys found;
    for (const auto& key : keys_) {
        // A key taken out of the row stays in `keys_`, hence the look at its parent.
        if (key->parent() == this && key->isUnder(world)) found.push_back(key);
    }
    return found;
}

PianoKeySprite* PianoControl::getKeyAtTouchLocation(Point world) const {
    const Keys found = keysAt(world);
    return found.empty() ? nullptr : found.front().get();
}

void PianoControl::onEnter() {
    Node::onEnter();
    registerTouchHandlers();
}

void PianoControl::registerTouchHandlers() {
    // The row may enter more than once, and a second working listener would handle each touch
    // twice.
    if (listener_ && listener_->isInService()) return;
    const auto ended = [this](const Touches& touches) { onTouchesEndedCustom(touches); };
    listener_ = onTouches({.began = [this](const Touches& touches) { onTouchesBeganCustom(touches); },
                           .moved = [this](const Touches& touches) { onTouchesMovedCustom(touches); },
                           .ended = ended,
                           .cancelled = ended});
}

void PianoControl::onTouchesBeganCustom(const Touches& touches) {
    for (const Touch& finger : touches) {
        hold(finger, {});  // the row may have missed that finger's last lift
        hold(finger, keysAt(finger.location));
    }
}

void PianoControl::onTouchesMovedCustom(const Touches& touches) {
    for (const Touch& finger : touches) hold(finger, keysAt(finger.location));
}

void PianoControl::onTouchesEndedCustom(const Touches& touches) {
    for (const Touch& finger : touches) hold(finger, {});
}

// From now on the finger holds these keys. One that it leaves comes up, unless another finger is on it.
void PianoControl::hold(const Touch& finger, const Keys& keys) {
    // The new keys are stored before the loops, so that the search below sees what the fingers
    // hold now.
    const Keys before = std::exchange(heldKeys_[finger.id], keys);
    if (keys.empty()) heldKeys_.erase(finger.id);
    for (const auto& key : before) {
        const auto holdsIt = [&key](const auto& held) { return std::ranges::count(held.second, key) > 0; };
        // Say fingers 1 and 2 are on one key and 1 slides off: the key is still in 2's entry and
        // stays down.
        if (std::ranges::none_of(heldKeys_, holdsIt)) key->onTouchesEnded({finger});
    }
    for (const auto& key : keys) {
        if (std::ranges::count(before, key) == 0) key->onTouchesBegan({finger});
    }
}

}  // namespace WhApp::Controls
