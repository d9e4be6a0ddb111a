// A tile that follows the finger. Its owner gives it a size and a face, and judges where it was let go.
#pragma once

#include "common/WhApp.h"

namespace WhApp::ActivityCommon {

class DraggableNode : public Node {
public:
    static constexpr int DraggedZ = Topmost - 100;  // which it keeps afterwards

    static DraggableNode* create();
    DraggableNode();

    bool isEnabled = true;    // takes touches at all
    bool isMovable = true;    // follows them
    bool isDragging = false;  // a finger is on it
    bool isTouched = false;   // was picked up; only the owner clears it

    // --- the owner's notes
    bool isLocked = false, isGapTile = false;
    std::string value;

    // Its home, to which `resetPosition` takes it.
    void setPositionConstraint(Point home) { positionConstraint_ = home; }
    Point getPositionConstraint() const { return positionConstraint_; }
    void resetPosition();

private:
    Point positionConstraint_;
    Run wayHome_;
};

}  // namespace WhApp::ActivityCommon
