// Box2D at 32 points a metre.
#pragma once

#include "engine/node.h"

#include <box2d/box2d.h>

#include <map>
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

// Moves the node that a body carries as user data to the body's place.
void followBody(const b2Body* body);
// One step of the world, 10 + 10 iterations, then every body's node follows.
void stepWorld(b2World& world, float seconds);

// Named shapes from a property list: "metadata" with "ptm_ratio", "bodies" with "anchorpoint" and
// "fixtures" (polygons and circles).
class ShapeCache {
public:
    bool load(std::string_view path);
    bool addFixtures(b2Body* body, std::string_view shape) const;  // false: no such shape
    Point anchorPoint(std::string_view shape) const;
    void clear() { shapes_.clear(); }

private:
    struct Shape {
        Point anchor;
        std::vector<b2FixtureDef> fixtures;
        std::vector<std::shared_ptr<b2Shape>> outlines;  // what the fixtures point to
    };
    std::map<std::string, Shape, std::less<>> shapes_;
};
ShapeCache& shapes();

// Draws the outlines of a world's bodies.
class BodiesLayer : public Node {
public:
    static BodiesLayer* create(b2World* world);

protected:
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    b2World* world_ = nullptr;
};

}  // namespace engine
