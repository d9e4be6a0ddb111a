// What flies in the three lanes: the child's ship, and the things that come towards it.
#pragma once

#include "activities/space/ToggleSprite.h"

namespace WhApp::ActivityCommon {

class Spaceship : public ToggleSprite {
public:
    static constexpr int MaxSlotsForMovement = 3;
    static float xOfSlot(int slot);

    Spaceship();
    void reposition();          // sinks to its place above the lower edge
    void changeSlot(int step);  // -1 is to the left; never beyond the outer lanes
    void startBlinking();
    void stopBlinking();

private:
    int currentSlot_ = 1;
};

class ObstacleObject : public Sprite {
public:
    ObstacleObject();   // a UFO
    void changeKind();  // a meteoroid, a UFO or a star, by chance

    bool isCollectable = false;  // a star
    bool isActive = true;        // it falls, and can be hit
};

}  // namespace WhApp::ActivityCommon
