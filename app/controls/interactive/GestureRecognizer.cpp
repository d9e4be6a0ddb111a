/*
 * Passes touches on to the handlers of a derived class and keeps the touch area as large as the
 * parent. A finger is taken only if the recognizer is enabled, the touch counts as inside and
 * `onTouchBegan` accepts it. `update` compares the sizes until the owner sets one of its own. The
 * debug drawing follows the same events: touches are dotted as they come, and the picture is reset
 * when one ends or the area changes.
 */
#include "controls/interactive/GestureRecognizer.h"

#include "controls/interactive/PointHelpers.h"

namespace WhApp::Common {

namespace {

constexpr unsigned DrawArea = 1, DrawTouches = 2;
constexpr Color4F AreaLine{1, 0, 0, 0.5f}, AreaFill{1, 0, 0, 0.2f};
// By finger.
constexpr Color4F TouchColors[] = {{1, 1, 1, 1},         {1, 1, 0, 1},    {0, 1, 0, 1},
                                   {0, 0, 1, 1},         {1, 0, 0, 1},    {1, 0, 1, 1},
                                   {0, 0, 0, 1},         {1, 0.5f, 0, 1}, {0.65f, 0.65f, 0.65f, 1},
                                   {0.5f, 0.3f, 0.7f, 1}};

}  // namespace

GestureRecognizer::GestureRecognizer() {
    OneTouch handlers;
    handlers.began = [this](const Touch& touch) {
        if (!enabled || !isTouchInNode(touch)) return false;
        showDebugTouch(touch);
        return onTouchBegan(touch);
    };
    handlers.moved = [this](const Touch& touch) {
        showDebugTouch(touch);
        onTouchMoved(touch);
    };
    handlers.ended = [this](const Touch& touch) {
        resetDebugNode();
        onTouchEnded(touch);
    };
    handlers.cancelled = [this](const Touch& touch) {
        resetDebugNode();
        onTouchCancelled(touch);
    };
    touchListener_ = onTouch(std::move(handlers));
    wantUpdates();
}

// (0, 0) and (10, 4) add up to (10, 4) and give (5, 2). The test for none avoids a division by
// zero.
Point GestureRecognizer::mean(const std::map<int, Point>& points) {
    Point sum;
    for (const auto& [finger, point] : points) sum = sum + point;
    return points.empty() ? sum : sum * (1 / float(points.size()));
}

void GestureRecognizer::setContentSize(const Size& size) {
    fillParent_ = false;
    Node::setContentSize(size);
}

void GestureRecognizer::setSwallowTouches(bool swallow) {
    touchListener_->setSwallow(swallow);
}

void GestureRecognizer::update(float seconds) {
    Node::update(seconds);
    if (!fillParent_ || !parent() || parent()->contentSize() == contentSize()) return;
    // Calls the base directly, since this class's own `setContentSize` would end the following of
    // the parent.
    Node::setContentSize(parent()->contentSize());
    resetDebugNode();
}

bool GestureRecognizer::isTouchInNode(const Touch& touch) const {
    // A finger in `touchPoints` still counts after it has slid off the area.
    return touchPoints.contains(touch.id) || nodeContainsThePoint(this, touch.location);
}

void GestureRecognizer::scheduleTimeout() {
    constexpr std::string_view key = "GestureRecognizerTimeoutKey";
    // A new call starts the wait afresh: with 2 seconds, calls at 0 and 1 lead to one `timeout` at
    // 3.
    unschedule(key);
    once(timeoutSeconds, key, [this] { timeout(); });
}

void GestureRecognizer::setDebugMode(bool on, unsigned flags) {
    if (!on) {
        if (debugNode_) debugNode_->remove();
        debugNode_ = nullptr;
        return;
    }
    debugFlags_ = flags;
    if (!debugNode_) add(debugNode_ = DrawNode::create());
    resetDebugNode();
}

void GestureRecognizer::resetDebugNode() {
    if (!debugNode_) return;
    debugNode_->clear();
    if (!(debugFlags_ & DrawArea)) return;
    const Size size = boundingBox().size();
    const Point corner{size.width, size.height};
    debugNode_->setLineWidth(4);
    debugNode_->drawRect({}, corner, AreaLine);
    debugNode_->drawSolidRect({}, corner, AreaFill);
    debugNode_->drawDot(size.center(), 3, AreaLine);
}

void GestureRecognizer::showDebugTouch(const Touch& touch) {
    // There are ten colours, so finger 12 takes index 2. The cast keeps a negative id from giving
    // a negative index.
    if (debugNode_ && debugFlags_ & DrawTouches)
        debugNode_->drawPoint(toLocal(touch.location), 4, TouchColors[unsigned(touch.id) % std::size(TouchColors)]);
}

}  // namespace WhApp::Common
