// Rigid bodies for the things on the screen, measured in points. `stepWorld` (engine/physics.h) moves their nodes.
//
//     b2Body* ball = createBody(world, b2_dynamicBody, picture->position(), picture);
//     addCircle(ball, picture->boundingBox().width / 2, {.density = 1, .restitution = 0.8f});
#pragma once

#include "common/WhApp.h"
#include "engine/physics.h"

namespace WhApp::ActivityCommon {

inline const b2Vec2 EarthGravity{0, -9.8f};

struct Material {
    float density = 0, friction = 0.2f, restitution = 0;
    std::int16_t group = 0;  // things of the same negative group pass through each other
};

// The node follows the body, which doesn't keep it alive.
b2Body* createBody(b2World& world, b2BodyType type, Point at = {}, Node* node = nullptr);
b2Fixture* addBox(b2Body* body, Size size, Material material = {}, Point center = {});
b2Fixture* addCircle(b2Body* body, float radius, Material material = {});
// Four edges round a room whose lower left corner is the body's place. Answers the bottom one.
b2Fixture* addEdges(b2Body* body, Size room);

}  // namespace WhApp::ActivityCommon
