// An invisible node that watches the touches on its area and tells whether they form a gesture.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

enum class GestureState { Possible = 0, Recognized = 1, Failed = 2 };

class GestureRecognizer : public Node {
public:
    GestureRecognizer();

    GestureState state = GestureState::Possible;
    bool enabled = true;  // takes new fingers

    static Point mean(const std::map<int, Point>& points);  // (0, 0) of none

    void setFillParentEnabled(bool fills) { fillParent_ = fills; }  // be as large as the parent; on at first
    void setContentSize(const Size& size) override;                 // and no longer follow the parent's
    using Node::setContentSize;
    void setSwallowTouches(bool swallow);
    void update(float seconds) override;

    // Draws the area (flag 1) and the touches (flag 2) while a screen is being laid out.
    void setDebugMode(bool on, unsigned flags = 3);
    bool isDebugModeEnabled() const { return debugNode_ != nullptr; }

protected:
    virtual bool onTouchBegan(const Touch& touch) = 0;  // false: hears nothing more of this finger
    virtual void onTouchMoved(const Touch& touch) = 0;
    virtual void onTouchEnded(const Touch& touch) = 0;
    virtual void onTouchCancelled(const Touch& touch) = 0;
    virtual void timeout() {}

    void scheduleTimeout();  // `timeout` in `timeoutSeconds`
    bool isTouchInNode(const Touch& touch) const;

    float timeoutSeconds = 0;
    std::map<int, Point> touchPoints;  // fingers that are down, where they were last seen

private:
    void resetDebugNode();
    void showDebugTouch(const Touch& touch);

    Ref<Listener> touchListener_;
    Ref<DrawNode> debugNode_;
    unsigned debugFlags_ = 0;
    bool fillParent_ = true;
};

}  // namespace WhApp::Common
