// Gives a node a fling: records how the finger moves, and when it lifts, tells the owner frame by frame
// how far to go on until the motion has slowed to rest. Moves nothing itself.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

enum class AcceleratedScrollDirection { Horizontal = 0, Vertical = 1 };

class AcceleratedScrollBehavior : public Object {
public:
    // The node isn't owned and must outlive this object. `moved` gets the signed way of each frame.
    AcceleratedScrollBehavior(Node* node, std::function<void(float)> moved, AcceleratedScrollDirection direction);
    ~AcceleratedScrollBehavior() override;

    // The owner hands on the node's touches.
    virtual void onTouchesBegan(const Touches& touches);
    virtual void onTouchesMoved(const Touches& touches);
    virtual void onTouchesEnded(const Touches& touches);

    void initParameters();  // starts the fling, if the last moves were quick enough
    void onAcceleratedScrollTick(float seconds);

private:
    struct Sample {
        Point way;
        double milliseconds;
    };
    void stop();
    float along(Point way) const;

    static constexpr std::string_view TickKey = "AcceleratedScrollBehavior::onAcceleratedScrollTick";
    Node* node_;
    std::function<void(float)> moved_;
    AcceleratedScrollDirection direction_;
    double lastEvent_ = 0;  // milliseconds
    std::vector<Sample> samples_;
    float maximumSpeed_;                             // points a millisecond
    float deceleration_;                             // points a millisecond squared, below 0
    float speed_ = 0, travelled_ = 0, elapsed_ = 0;  // speed and way keep their sign
};

}  // namespace WhApp::Controls
