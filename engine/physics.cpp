/*
 * Connects Box2D bodies with nodes and property lists. Stepping the world runs the simulation and
 * then copies each body's place and angle to its node. The shape cache must be loaded before its
 * fixtures can be added to a body; it turns the file's points into metres once and keeps the
 * outlines for reuse. The layer reads the static polygons back from the world and draws them in
 * points.
 */
#include "engine/physics.h"

#include "engine/system.h"
#include "engine/value.h"

#include <cstdio>

namespace engine {
namespace {

// A missing key gives a shared null value. A found one is a reference into the map, which must
// outlive it.
const Value& member(const ValueMap& map, std::string_view key) {
    static const Value none;
    const auto found = map.find(key);
    return found == map.end() ? none : found->second;
}

float number(const ValueMap& map, std::string_view key, float otherwise) {
    const Value& value = member(map, key);
    return value.isNull() ? otherwise : value.asFloat();
}

Point point(const Value& value, Point otherwise = {}) {
    Point p;
    // Both numbers must be read, or the fallback is used whole; the closing brace isn't checked.
    const bool read = std::sscanf(value.asString().c_str(), " {%f ,%f", &p.x, &p.y) == 2;
    return read ? p : otherwise;
}

// Null when these corners make no outline that Box2D takes.
std::shared_ptr<b2Shape> polygon(const ValueList& corners, float pointsPerMeter) {
    // `Set` asserts on counts outside this range, and `places` has room for no more.
    if (corners.size() < 3 || corners.size() > std::size_t(b2_maxPolygonVertices)) return nullptr;
    b2Vec2 places[b2_maxPolygonVertices];
    float area = 0;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Point p = point(corners[i]) / pointsPerMeter;
        places[i] = {p.x, p.y};
        // Adds up a fan of triangles from the first corner: a square of one metre gives 0.5 + 0.5.
        // Clockwise corners give a negative sum, hence the absolute value below.
        if (i >= 2) area += b2Cross(places[i - 1] - places[0], places[i] - places[0]) / 2;
    }
    // Corners on one line enclose nothing, and `Set` would assert on them.
    if (std::abs(area) < b2_linearSlop * b2_linearSlop) return nullptr;
    auto shape = std::make_shared<b2PolygonShape>();
    shape->Set(places, int(corners.size()));
    return shape;
}

// Unusable outlines stay in the list as null so that `load` can report them. An unknown type gives
// an empty list.
std::vector<std::shared_ptr<b2Shape>> outlines(const ValueMap& fixture, float pointsPerMeter) {
    std::vector<std::shared_ptr<b2Shape>> made;
    const std::string type = member(fixture, "fixture_type").asString();
    if (type == "POLYGON") {
        for (const Value& corners : member(fixture, "polygons").asList())
            made.push_back(polygon(corners.asList(), pointsPerMeter));
    } else if (type == "CIRCLE") {
        const ValueMap& circle = member(fixture, "circle").asMap();
        auto shape = std::make_shared<b2CircleShape>();
        const Point center = point(member(circle, "position")) / pointsPerMeter;
        shape->m_p = {center.x, center.y};
        shape->m_radius = number(circle, "radius", 0) / pointsPerMeter;
        made.push_back(shape->m_radius > 0 ? shape : nullptr);
    }
    return made;
}

// Missing numbers keep Box2D's defaults. The shape stays unset until `addFixtures`.
b2FixtureDef definition(const ValueMap& fixture) {
    b2FixtureDef d;
    d.density = number(fixture, "density", d.density);
    d.friction = number(fixture, "friction", d.friction);
    d.restitution = number(fixture, "restitution", d.restitution);
    d.isSensor = member(fixture, "isSensor").asBool();
    // A float holds every 16-bit number exactly, so the bits survive the detour.
    d.filter.categoryBits = uint16(number(fixture, "filter_categoryBits", d.filter.categoryBits));
    d.filter.maskBits = uint16(number(fixture, "filter_maskBits", d.filter.maskBits));
    d.filter.groupIndex = int16(number(fixture, "filter_groupIndex", d.filter.groupIndex));
    d.userData.pointer = uintptr_t(member(fixture, "userdataCbValue").asInt());
    return d;
}

}  // namespace

void followBody(const b2Body* body) {
    if (Node* node = nodeOf(body)) {
        node->setPosition(toPoints(body->GetPosition()));
        // Box2D turns counter-clockwise in radians, nodes clockwise in degrees: a quarter turn to
        // the left becomes -90.
        node->setRotation(-body->GetAngle() * 180 / b2_pi);
    }
}

void stepWorld(b2World& world, float seconds) {
    world.Step(seconds, 10, 10);
    // Only after the step, so nodes show where the bodies ended up.
    for (const b2Body* body = world.GetBodyList(); body; body = body->GetNext()) followBody(body);
}

bool ShapeCache::load(std::string_view path) {
    const ValueMap file = readPropertyList(path);
    const ValueMap& bodies = member(file, "bodies").asMap();
    if (bodies.empty()) log("No shapes can be read from " + std::string(path));
    // At a ratio of 64, an outline 64 points wide becomes one metre, thus 32 points on screen.
    // Zero or less falls back to the default below.
    const float ratio = number(member(file, "metadata").asMap(), "ptm_ratio", PointsPerMeter);
    for (const auto& [name, body] : bodies) {
        Shape shape;
        shape.anchor = point(member(body.asMap(), "anchorpoint"), shape.anchor);
        for (const Value& fixture : member(body.asMap(), "fixtures").asList()) {
            for (const std::shared_ptr<b2Shape>& outline :
                 outlines(fixture.asMap(), ratio > 0 ? ratio : PointsPerMeter)) {
                // One bad outline is logged and left out; the rest of the shape stays usable.
                if (outline)
                    shape.fixtures.push_back({definition(fixture.asMap()), outline});
                else
                    log("The shape " + name + " has an outline that can't be used");
            }
        }
        // A name loaded before is replaced.
        shapes_[name] = std::move(shape);
    }
    return !bodies.empty();
}

bool ShapeCache::addFixtures(b2Body* body, std::string_view shape) const {
    const auto found = shapes_.find(shape);
    if (found == shapes_.end()) return false;
    // Works on a copy, as the cached definition is const here. Box2D clones the shape in
    // `CreateFixture`, so many bodies can use one outline. The world must not be in the middle of
    // a step.
    for (Fixture fixture : found->second.fixtures) {
        fixture.definition.shape = fixture.outline.get();
        body->CreateFixture(&fixture.definition);
    }
    return true;
}

Point ShapeCache::anchorPoint(std::string_view shape) const {
    const auto found = shapes_.find(shape);
    return found == shapes_.end() ? Shape().anchor : found->second.anchor;
}

ShapeCache& shapes() {
    static ShapeCache instance;
    return instance;
}

// Only the pointer is kept, so the world must outlive the layer's drawing.
BodiesLayer* BodiesLayer::create(b2World* world) {
    return make<BodiesLayer>(world);
}

void BodiesLayer::draw(Renderer& renderer, const Transform& toWorld) {
    constexpr Color4F wood{0.93f, 0.76f, 0.53f, 1}, rim{0.78f, 0.58f, 0.37f, 1};
    std::vector<std::vector<Point>> walls;
    for (const b2Body* body = world_->GetBodyList(); body; body = body->GetNext()) {
        if (body->GetType() != b2_staticBody) continue;
        for (const b2Fixture* fixture = body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
            // Circles, edges and chains are passed over.
            const auto* shape = dynamic_cast<const b2PolygonShape*>(fixture->GetShape());
            if (!shape) continue;
            std::vector<Point>& corners = walls.emplace_back();
            for (int i = 0; i < shape->m_count; ++i)
                corners.push_back(toPoints(body->GetWorldPoint(shape->m_vertices[i])));
        }
    }
    // The outlines are rebuilt at every draw, so walls added, moved or destroyed since the last
    // one show correctly.
    clear();
    for (const auto& corners : walls) drawPolygon(corners, rim, 3, rim);  // first, so that joined walls have one rim
    for (const auto& corners : walls) drawPolygon(corners, wood, 0, wood);
    DrawNode::draw(renderer, toWorld);
}

}  // namespace engine
