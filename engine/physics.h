// Box2D at 32 points a metre.
#pragma once

#include "engine/draw_node.h"

#include <box2d/box2d.h>

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

inline constexpr float PointsPerMeter = 32;
inline b2Vec2 toMeters(Point p) {
    return {p.x / PointsPerMeter, p.y / PointsPerMeter};
}
inline Point toPoints(b2Vec2 v) {
    return {v.x * PointsPerMeter, v.y * PointsPerMeter};
}

// The node that a body carries as user data, or null. The body doesn't keep it alive: destroy the body first.
inline Node* nodeOf(const b2Body* body) {
    return reinterpret_cast<Node*>(const_cast<b2Body*>(body)->GetUserData().pointer);
}
// Moves the body's node to the body's place and turns it likewise.
void followBody(const b2Body* body);
// One step of the world, 10 + 10 iterations, then every body's node follows.
void stepWorld(b2World& world, float seconds);

// Named shapes for bodies, from property lists:
//
//   metadata   ptm_ratio: how many of the file's points make a metre (32 when missing)
//   bodies     by name: anchorpoint "{x, y}" (0 to 1 of the picture), and a list of fixtures, each with
//       density, friction, restitution, isSensor, filter_categoryBits, filter_maskBits,
//       filter_groupIndex, userdataCbValue (a number for the fixture's user data) and
//       fixture_type  "POLYGON": polygons, each a list of 3 to 8 corners "{x, y}" of a convex outline,
//                     or "CIRCLE": circle with position "{x, y}" and radius.
// Places count in points from the anchor, y up.
class ShapeCache {
public:
    bool load(std::string_view path);
    bool addFixtures(b2Body* body, std::string_view shape) const;  // false: no such shape
    Point anchorPoint(std::string_view shape) const;               // the middle for an unknown shape
    void clear() { shapes_.clear(); }

private:
    struct Fixture {
        b2FixtureDef definition;
        std::shared_ptr<b2Shape> outline;
    };
    struct Shape {
        Point anchor{0.5f, 0.5f};
        std::vector<Fixture> fixtures;
    };
    std::map<std::string, Shape, std::less<>> shapes_;
};
ShapeCache& shapes();

// Draws a world's walls, in wood. What moves has a picture of its own.
class BodiesLayer : public DrawNode {
public:
    static BodiesLayer* create(b2World* world);
    explicit BodiesLayer(b2World* world) : DrawNode(1), world_(world) {}

protected:
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    b2World* world_;
};

}  // namespace engine
