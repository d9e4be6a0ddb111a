#include "activities/framework/DraggableNode.h"

namespace WhApp::ActivityCommon {

namespace {
constexpr float SecondsHome = 0.25f;
}

DraggableNode* DraggableNode::create() {
    return make<DraggableNode>();
}

void DraggableNode::onEnter() {
    isDragging = false;  // its finger may have lifted while it was off the stage
    registerEventListeners();
    Node::onEnter();
}

void DraggableNode::registerEventListeners() {
    if (touchListener_) touchListener_->remove();
    touchListener_ = onTouches({.began = [this](const Touches& touches) { onTouchesBegan(touches); },
                                .moved = [this](const Touches& touches) { onTouchesMoved(touches); },
                                .ended = [this](const Touches& touches) { onTouchesEnded(touches); },
                                .cancelled = [this](const Touches& touches) { onTouchesCancelled(touches); }});
}

void DraggableNode::resetPosition() {
    wayHome_.stop();
    wayHome_ = run(moveTo(SecondsHome, positionConstraint_));
}

const Touch* DraggableNode::findFinger(const Touches& touches) const {
    const auto found = std::ranges::find(touches, finger_, &Touch::id);
    return isDragging && found != touches.end() ? &*found : nullptr;
}

void DraggableNode::onTouchesBegan(const Touches& touches) {
    if (findFinger(touches)) isDragging = false;  // its release was never heard
    if (!isEnabled || isDragging) return;
    const auto touch = std::ranges::find_if(touches, [this](const Touch& each) { return isTouchInsideNode(each); });
    if (touch == touches.end()) return;
    isDragging = isTouched = true;
    finger_ = touch->id;
    touchOffset_ = parent()->toLocal(touch->location) - position();
    setZ(DraggedZ);
    if (isMovable) wayHome_.stop();
}

void DraggableNode::onTouchesMoved(const Touches& touches) {
    const Touch* touch = findFinger(touches);
    if (touch && isEnabled && isMovable) setPosition(parent()->toLocal(touch->location) - touchOffset_);
}

void DraggableNode::onTouchesEnded(const Touches& touches) {
    if (findFinger(touches)) isDragging = false;
}

void DraggableNode::onTouchesCancelled(const Touches& touches) {
    if (!findFinger(touches)) return;
    isDragging = false;
    if (isEnabled && isMovable) resetPosition();
}

}  // namespace WhApp::ActivityCommon
