/*
 * Turns the touches on one node into calls of its button's bend, straighten and lifted. One finger
 * claims the press, and its id stays in finger_ until it lifts, is lost or letGo is called;
 * slidOff_ remembers that the node has already been straightened. The actions scale from what
 * capture stored, so without a capture they count from a scale of 1.
 */
#include "controls/ui/PressFeedback.h"

namespace WhApp::Controls {

OneTouch PressFeedback::touches() {
    return {.began = [this](const Touch& touch) { return press(touch); },
            .moved = [this](const Touch& touch) { slide(touch); },
            .ended =
                [this](const Touch& touch) {
                    if (!counts(touch)) return;
                    letGo();
                    // Called even after the finger has slid off, so the button itself has to
                    // decide whether the lift counts, for example by boxContains.
                    button_.lifted(touch);
                },
            .cancelled =
                [this](const Touch& touch) {
                    if (counts(touch)) letGo();
                }};
}

bool PressFeedback::press(const Touch& touch) {
    if (finger_ == touch.id) letGo();  // its release was never heard
    if (!node_.containsWorldPoint(touch.location)) return false;
    if (finger_ != NoFinger) return true;  // a second finger does nothing, here or behind
    if (!button_.bend()) return false;
    if (!takesEveryFinger) finger_ = touch.id;
    slidOff_ = false;
    return true;
}

void PressFeedback::slide(const Touch& touch) {
    if (!counts(touch) || slidOff_ || node_.containsWorldPoint(touch.location)) return;
    slidOff_ = true;
    button_.straighten(true);
}

void PressFeedback::letGo() {
    // A second call finds NoFinger and does nothing, and after a slide the node is not
    // straightened twice.
    if (std::exchange(finger_, NoFinger) != NoFinger && !slidOff_) button_.straighten(false);
}

void PressFeedback::capture(bool keepsScale) {
    box_ = node_.boundingBox();
    if (std::exchange(captured_, true) && keepsScale) return;
    scale_ = node_.scaleToCome();
}

bool PressFeedback::boxContains(const Touch& touch) const {
    return node_.parent() && box_.contains(node_.parent()->toLocal(touch.location));
}

Action PressFeedback::step(float share, float seconds) const {
    // With a scale of 2 at rest, a share of 0.9 leads to 1.8.
    return scaleTo(seconds, scale_.x * share, scale_.y * share);
}

Action PressFeedback::wobble(float far, float near) const {
    return sequence(step(far, 0.1f), step(near, 0.1f), step(far, 0.1f), step(near, 0.1f), step(far, 0.3f));
}

Action PressFeedback::wobbleIn() const {
    return wobble(0.8f, 0.9f);
}
Action PressFeedback::wobbleOut() const {
    return wobble(1, 0.9f);
}

}  // namespace WhApp::Controls
