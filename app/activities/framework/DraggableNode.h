// A tile that follows the finger. Its owner gives it a size and a face, and judges where it was let go.
#pragma once

#include "common/WhApp.h"
#include "controls/ui/PressFeedback.h"

namespace WhApp::ActivityCommon {

class DraggableNode : public Node {
public:
    static constexpr int DraggedZ = Topmost - 100;  // which it keeps afterwards

    static DraggableNode* create();
    void onEnter() override;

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

    virtual void registerEventListeners();
    virtual void onTouchesBegan(const Touches& touches);
    virtual void onTouchesMoved(const Touches& touches);
    virtual void onTouchesEnded(const Touches& touches);
    bool isTouchInsideNode(const Touch& touch) const { return containsWorldPoint(touch.location); }

private:
    const Touch* findFinger(const Touches& touches) const;  // the one that drags it
    void onTouchesCancelled(const Touches& touches);

    Ref<Listener> touchListener_;
    Point touchOffset_, positionConstraint_;
    int finger_ = NoFinger;
    Run wayHome_;
};

}  // namespace WhApp::ActivityCommon
