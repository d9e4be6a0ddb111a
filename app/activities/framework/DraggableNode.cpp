/*
 * Turns touches into dragging through `onDrag`, and glides the node back to `positionConstraint_`
 * when a touch is cancelled or the owner asks.
 */
#include "activities/framework/DraggableNode.h"

#include "controls/interactive/Touches.h"

namespace WhApp::ActivityCommon {

namespace {
constexpr float SecondsHome = 0.25f;
}

DraggableNode* DraggableNode::create() {
    return make<DraggableNode>();
}

DraggableNode::DraggableNode() {
    auto pickUp = [this](const Touch&) {
        isDragging = isTouched = true;
        setZ(DraggedZ);
        // Otherwise the glide home would go on pulling the node away from the finger.
        if (isMovable) wayHome_.stop();
    };
    auto drop = [this](const Touch&) {
        isDragging = false;
        return false;  // its owner judges
    };
    auto goHome = [this] {
        // A drop has already cleared `isDragging`, so this does nothing after one, and the owner
        // calls `resetPosition` if it rejects the place.
        if (std::exchange(isDragging, false) && isEnabled && isMovable) resetPosition();  // the touch was cancelled
    };
    onDrag(this, {.allowed = [this] { return isEnabled; },
                  .follows = [this] { return isEnabled && isMovable; },
                  .began = pickUp,
                  .dropped = drop,
                  .missed = goHome,
                  .goesHome = false,
                  .swallow = false});
}

void DraggableNode::resetPosition() {
    wayHome_.stop();
    wayHome_ = run(moveTo(SecondsHome, positionConstraint_));
}

}  // namespace WhApp::ActivityCommon
