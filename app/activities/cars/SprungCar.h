// A car of rigid bodies: a chassis on two sprung wheels, with a motor at the rear one. Cars pass through each other.
#pragma once

#include "activities/cars/RoadAdventuresLevel.h"
#include "activities/kit/Bodies.h"

namespace WhApp::ActivityCommon {

class SprungCar {
public:
    struct Build {
        float scale;
        Point rearWheel, frontWheel;  // from the middle of the chassis
        int z;
        std::string_view selector;
    };
    SprungCar(b2World& world, Node* scene, const RoadAdventuresLevel& level, const Build& build, Point at);

    Node* chassis() const { return nodeOf(carBody); }
    void drive(float motorSpeed, float maxTorque);  // radians a second; below 0 is forwards
    void roll();                                    // the motor is off
    void park();                                    // it stops where it is
    void jump();
    void getUpIfOverturned(float seconds);  // to be called in each step

private:
    b2WheelJoint* addWheel(Node* scene, const std::string& picture, const Build& build, Point offset);

    b2Body* carBody = nullptr;
    b2WheelJoint *rearWheelJoint = nullptr, *frontWheelJoint = nullptr;
    float secondsOverturned = 0;
};

}  // namespace WhApp::ActivityCommon
