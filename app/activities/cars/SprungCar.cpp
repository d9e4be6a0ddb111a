/*
 * Builds a car from a chassis and two wheels in the physics world and lets the ride push it about.
 * Each wheel hangs on the chassis by a sprung joint, and driving only sets the motor of the rear
 * joint; the rest follows from friction on the road. Jumping and parking act on the bodies
 * directly, and a check in each step sets the car upright when it has lain over too long.
 */
#include "activities/cars/SprungCar.h"

#include "kit/Pictures.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::int16_t GROUP_CAR = -1;
// In Box2D, shapes that share a negative group never collide. This keeps the wheels from hitting
// their own chassis and lets cars overlap.
constexpr Material Tin{.density = 0.2f, .group = GROUP_CAR}, Tyre{.density = 1, .friction = 0.9f, .group = GROUP_CAR};
constexpr float SolidShare = 0.9f;  // of the chassis picture's width
constexpr float SpringHertz = 2, DampingRatioPerKilogram = 2 * 0.4f * 25.132742f;
constexpr float OverturnedBelow = 0.3f;  // the cosine of its tilt
constexpr float PatienceSeconds = 1.5f, LiftMeters = 1;

}  // namespace

SprungCar::SprungCar(b2World& world, Node* scene, const RoadAdventuresLevel& level, const Build& build, Point at) {
    Sprite* picture = addPicture(scene, level.carBodyImg, at, build.z, build.selector);
    picture->setScale(build.scale);
    // Measured after scaling, so that the body fits the picture as it is seen.
    const Size size = picture->boundingBox().size();
    carBody = createBody(world, b2_dynamicBody, at, picture);
    addBox(carBody, {SolidShare * size.width, size.height}, Tin);
    // The wheels come after the chassis because their places are reckoned from its position.
    rearWheelJoint = addWheel(scene, level.carWheelImg, build, build.rearWheel);
    frontWheelJoint = addWheel(scene, level.carWheelImg, build, build.frontWheel);
}

b2WheelJoint* SprungCar::addWheel(Node* scene, const std::string& picture, const Build& build, Point offset) {
    const Point at = chassis()->position() + offset;
    Sprite* wheel = addPicture(scene, picture, at, build.z + 1);
    wheel->setScale(build.scale);
    b2World& world = *carBody->GetWorld();
    b2Body* body = createBody(world, b2_dynamicBody, at, wheel);
    addCircle(body, wheel->boundingBox().width / 2, Tyre);

    b2WheelJointDef spring;
    // The chassis is body A and the wheel body B, which the later calls to GetBodyB rely on. The
    // axis lets the wheel spring up and down.
    spring.Initialize(carBody, body, body->GetPosition(), {0, 1});
    // The circle must already be on the wheel, since the masses used here come from the shapes.
    b2LinearStiffness(spring.stiffness, spring.damping, SpringHertz, DampingRatioPerKilogram * body->GetMass(), carBody,
                      body);
    return static_cast<b2WheelJoint*>(world.CreateJoint(&spring));
}

void SprungCar::drive(float motorSpeed, float maxTorque) {
    rearWheelJoint->SetMotorSpeed(motorSpeed);
    rearWheelJoint->SetMaxMotorTorque(maxTorque);
    rearWheelJoint->EnableMotor(true);
}

void SprungCar::roll() {
    rearWheelJoint->EnableMotor(false);
}

void SprungCar::park() {
    roll();
    // Only the sideways speed is cleared: a car parked in mid-air still falls to the road.
    for (b2Body* body : {carBody, rearWheelJoint->GetBodyB(), frontWheelJoint->GetBodyB()})
        body->SetLinearVelocity({0, body->GetLinearVelocity().y});
}

// The push ahead of the middle is a little stronger, which lifts the nose.
void SprungCar::jump() {
    // Impulses in proportion to the mass give the same change of speed to a light and a heavy
    // chassis: together 2.4 metres a second forwards and 9.95 up.
    const float mass = carBody->GetMass();
    const b2Vec2 center = carBody->GetWorldCenter();
    carBody->ApplyLinearImpulse({1.2f * mass, 5 * mass}, {1.1f * center.x, center.y}, true);
    carBody->ApplyLinearImpulse({1.2f * mass, 4.95f * mass}, {0.9f * center.x, center.y}, true);
}

// On its roof or its tail it would never drive again.
void SprungCar::getUpIfOverturned(float seconds) {
    // A cosine below 0.3 means a tilt of more than about 72 degrees to either side, and it also
    // holds after whole somersaults. One step above the limit sets the count back to 0.
    secondsOverturned = std::cos(carBody->GetAngle()) < OverturnedBelow ? secondsOverturned + seconds : 0;
    if (secondsOverturned < PatienceSeconds) return;
    const b2Vec2 middle = carBody->GetPosition() + b2Vec2{0, LiftMeters};
    const auto setDown = [middle](b2Body* body, b2Vec2 offset) {
        body->SetTransform(middle + offset, 0);
        body->SetLinearVelocity({0, 0});
        body->SetAngularVelocity(0);
        body->SetAwake(true);
    };
    setDown(carBody, {0, 0});
    // The anchor is the wheel's place in the chassis's own coordinates. It can serve as a plain
    // offset because the chassis has just been set to angle 0.
    for (b2WheelJoint* joint : {rearWheelJoint, frontWheelJoint}) setDown(joint->GetBodyB(), joint->GetLocalAnchorA());
}

}  // namespace WhApp::ActivityCommon
