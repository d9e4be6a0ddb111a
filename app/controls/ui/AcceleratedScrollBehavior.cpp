/*
 * Turns the last moves of a finger into a motion that slows down evenly. Each move is stored with
 * the time since the event before it; the lift averages up to five of them into a speed and
 * schedules a tick on the node, which reports the way frame by frame. The start of a touch must be
 * handed on first, as it sets the clock, drops old samples and halts a running fling.
 */
#include "controls/ui/AcceleratedScrollBehavior.h"

namespace WhApp::Controls {

namespace {
double milliseconds() {
    return stage().seconds() * 1000;
}
}  // namespace

// On a stage 1000 wide the deceleration is -0.003, so a speed of 3 rests after 1000 ms and 1500
// points.
AcceleratedScrollBehavior::AcceleratedScrollBehavior(Node* node, std::function<void(float)> moved,
                                                     AcceleratedScrollDirection direction)
    : node_(node),
      moved_(std::move(moved)),
      direction_(direction),
      maximumSpeed_(8 * stage().visibleSize().width / 1000),
      deceleration_(-3 * stage().visibleSize().width / 1'000'000) {}

AcceleratedScrollBehavior::~AcceleratedScrollBehavior() {
    // The scheduled tick holds `this`.
    stop();
}

void AcceleratedScrollBehavior::stop() {
    node_->unschedule(TickKey);
}

float AcceleratedScrollBehavior::along(Point way) const {
    return direction_ == AcceleratedScrollDirection::Horizontal ? way.x : way.y;
}

void AcceleratedScrollBehavior::onTouchesBegan(const Touches&) {
    lastEvent_ = milliseconds();
    stop();
    samples_.clear();
}

void AcceleratedScrollBehavior::onTouchesMoved(const Touches& touches) {
    double now = milliseconds();
    samples_.push_back({touches.front().delta(), now - std::exchange(lastEvent_, now)});
}

void AcceleratedScrollBehavior::onTouchesEnded(const Touches&) {
    initParameters();
}

void AcceleratedScrollBehavior::initParameters() {
    constexpr std::size_t recent = 5;
    constexpr float leastTime = 5, leastWay = 1;
    stop();
    float time = 0, way = 0;
    for (std::size_t i = samples_.size() - std::min(samples_.size(), recent); i < samples_.size(); ++i) {
        time += float(samples_[i].milliseconds);
        way += along(samples_[i].way);
    }
    // Also covers a touch without moves, and a division by zero time.
    if (time < leastTime || std::abs(way) < leastWay) return;
    speed_ = std::clamp(way / time, -maximumSpeed_, maximumSpeed_);
    travelled_ = elapsed_ = 0;
    node_->everyStep(TickKey, [this](float seconds) { onAcceleratedScrollTick(seconds); });
}

void AcceleratedScrollBehavior::onAcceleratedScrollTick(float seconds) {
    float timeToRest = std::abs(speed_ / deceleration_);
    // Past the moment of rest the formula below would run backwards.
    elapsed_ = std::min(elapsed_ + seconds * 1000, timeToRest);
    float braking = std::copysign(deceleration_, -speed_);
    float way = speed_ * elapsed_ + 0.5f * braking * elapsed_ * elapsed_;
    // The way is computed from the start, so the steps add up to the same total at any frame rate.
    float step = way - std::exchange(travelled_, way);
    if (elapsed_ >= timeToRest) stop();
    if (moved_) moved_(step);
}

}  // namespace WhApp::Controls
