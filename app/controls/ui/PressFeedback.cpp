#include "controls/ui/PressFeedback.h"

namespace WhApp::Controls {

void PressFeedback::capture(const Node& node, bool keepsScale) {
    box_ = node.boundingBox();
    if (std::exchange(captured_, true) && keepsScale) return;
    scale_ = node.scaleToCome();
}

bool PressFeedback::boxContains(const Node& node, const Touch& touch) const {
    return node.parent() && box_.contains(node.parent()->toLocal(touch.location));
}

Action PressFeedback::step(float share, float seconds) const {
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
