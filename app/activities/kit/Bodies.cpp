/*
 * Turns sizes and places measured in points into Box2D bodies and fixtures, which count in meters.
 * createBody comes first; the shape functions then hang fixtures on its body, all through
 * addFixture, so a Material is translated in one place.
 */
#include "activities/kit/Bodies.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr float SmallestSide = 1;  // a picture that is missing has no size, and Box2D takes no shape without one

// Box2D takes half extents, hence the division by 2. A side of 0 counts as 1 and gives 0.5 /
// PointsPerMeter.
float halfInMeters(float side) {
    return std::max(side, SmallestSide) / 2 / PointsPerMeter;
}

b2Fixture* addFixture(b2Body* body, const b2Shape& shape, Material material) {
    b2FixtureDef fixture;
    // A pointer to the caller's local shape is enough, since CreateFixture clones it.
    fixture.shape = &shape;
    fixture.density = material.density;
    fixture.friction = material.friction;
    fixture.restitution = material.restitution;
    fixture.filter.groupIndex = material.group;
    return body->CreateFixture(&fixture);
}

b2Fixture* addEdge(b2Body* body, Point from, Point to) {
    b2EdgeShape edge;
    edge.SetTwoSided(toMeters(from), toMeters(to));
    return addFixture(body, edge, {});
}

}  // namespace

b2Body* createBody(b2World& world, b2BodyType type, Point at, Node* node) {
    b2BodyDef definition;
    definition.type = type;
    definition.position = toMeters(at);
    definition.userData.pointer = reinterpret_cast<std::uintptr_t>(node);
    b2Body* body = world.CreateBody(&definition);
    followBody(body);
    return body;
}

b2Fixture* addBox(b2Body* body, Size size, Material material, Point center) {
    b2PolygonShape box;
    box.SetAsBox(halfInMeters(size.width), halfInMeters(size.height), toMeters(center), 0);
    return addFixture(body, box, material);
}

b2Fixture* addCircle(b2Body* body, float radius, Material material) {
    b2CircleShape circle;
    // Doubling makes a side of the radius, which halfInMeters halves again: 30 becomes 60, then 30
    // / PointsPerMeter.
    circle.m_radius = halfInMeters(2 * radius);
    return addFixture(body, circle, material);
}

b2Fixture* addEdges(b2Body* body, Size room) {
    const auto [right, top] = room;
    b2Fixture* bottom = addEdge(body, {0, 0}, {right, 0});
    addEdge(body, {0, 0}, {0, top});
    addEdge(body, {0, top}, {right, top});
    addEdge(body, {right, top}, {right, 0});
    return bottom;
}

}  // namespace WhApp::ActivityCommon
