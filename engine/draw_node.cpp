/*
 * Turns dots, lines, rectangles and polygons into coloured quads, which are kept in the node's own
 * coordinates until cleared. Shapes begin as a ring of points; soft edges come from moved copies
 * of the ring, with a band between them that fades to transparent. Colours are premultiplied when
 * a shape is added, while position, tint and opacity are applied at each draw.
 */
#include "engine/draw_node.h"

#include "engine/renderer.h"

#include <numbers>

namespace engine {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
// Edges fade over this many points to both sides, about a pixel in all.
constexpr float Softness = 0.2f;
constexpr Color4 Clear{};

// The ring with its corners moved outwards, so that every edge shifts by `distance`. Counter-clockwise rings only.
std::vector<Point> widened(const std::vector<Point>& ring, float distance) {
    std::vector<Point> wide(ring.size());
    // The edge's direction turned to the right, which is outside on a counter-clockwise ring: a
    // bottom edge going (1, 0) gives (0, -1). Two equal points give no direction instead of a
    // division by zero.
    auto outward = [](Point from, Point to) {
        Point way = to - from;
        float length = way.length();
        return length > 0 ? Point{way.y, -way.x} / length : Point{};
    };
    for (std::size_t i = 0, n = ring.size(); i < n; ++i) {
        Point before = outward(ring[(i + n - 1) % n], ring[i]), after = outward(ring[i], ring[(i + 1) % n]);
        Point both = before + after;
        // At a square's corner (0, -1) and (-1, 0) add up to (-1, -1), whose squared length 2
        // gives 1, so both edges shift by the whole distance. On a straight line the sum is twice
        // as long as one normal and the factor is 0.5. It is at most 4.
        float grow =
            2 / std::max(both.x * both.x + both.y * both.y, 0.5f);  // a sharp corner isn't drawn out without end
        wide[i] = ring[i] + both * (grow * distance);
    }
    return wide;
}

std::vector<Point> counterClockwise(std::vector<Point> ring) {
    float area = 0;
    for (std::size_t i = 0, n = ring.size(); i < n; ++i) {
        Point a = ring[i], b = ring[(i + 1) % n];
        // Adds up to twice the signed area: the unit square gives 2 counter-clockwise and -2
        // clockwise.
        area += a.x * b.y - b.x * a.y;
    }
    if (area < 0) std::reverse(ring.begin(), ring.end());
    return ring;
}

// How finely arcs are drawn. The ends of lines get by with less, and trails have thousands of them.
constexpr float Round = 1.5f, LineEnd = 0.9f;

void addArc(std::vector<Point>& ring, Point center, float radius, float fromAngle, float turn, float fineness) {
    // A full circle of radius 4 at 1.5 takes 2π · 1.5 · 2 = 18.8, so 19 steps. Both ends are
    // added, which makes one point more than there are steps.
    int steps = std::clamp(int(std::ceil(turn * fineness * std::sqrt(radius))), 4, 96);
    for (int i = 0; i <= steps; ++i) {
        float angle = fromAngle + turn * float(i) / float(steps);
        ring.push_back(center + Point{std::cos(angle), std::sin(angle)} * radius);
    }
}

std::vector<Point> circle(Point center, float radius) {
    std::vector<Point> ring;
    addArc(ring, center, radius, 0, 2 * Pi, Round);
    // The last point of a full turn falls on the first, and would make an edge without length.
    ring.pop_back();
    return ring;
}

std::vector<Point> box(Point corner, Point opposite) {
    // Sorting the sides makes the ring counter-clockwise whichever two opposite corners are given.
    auto [left, right] = std::minmax(corner.x, opposite.x);
    auto [bottom, top] = std::minmax(corner.y, opposite.y);
    return {{left, bottom}, {right, bottom}, {right, top}, {left, top}};
}

}  // namespace

DrawNode* DrawNode::create(float lineWidth) {
    return make<DrawNode>(lineWidth);
}
DrawNode::DrawNode(float lineWidth) : lineWidth_(lineWidth) {}
DrawNode::~DrawNode() = default;

void DrawNode::fill(const Ring& ring, Color4 color) {
    // Each quad joins two triangles that share the ring's first point, so the ring should be
    // convex. With five points the quads are 1, 2, 0, 3 and 3, 4, 0, 4; the second half of the
    // last one is empty.
    for (std::size_t i = 1; i + 1 < ring.size(); i += 2)
        for (Point at : {ring[i], ring[i + 1], ring[0], ring[std::min(i + 2, ring.size() - 1)]})
            corners_.push_back({at, color});
}

// Both rings need the same number of points, as corner i of one is joined to corner i of the
// other; `widened` keeps the number.
void DrawNode::band(const Ring& inner, Color4 innerColor, const Ring& outer, Color4 outerColor) {
    for (std::size_t i = 0, n = inner.size(); i < n; ++i) {
        std::size_t next = (i + 1) % n;
        corners_.push_back({inner[i], innerColor});
        corners_.push_back({inner[next], innerColor});
        corners_.push_back({outer[i], outerColor});
        corners_.push_back({outer[next], outerColor});
    }
}

void DrawNode::smoothFill(const Ring& ring, Color4 color) {
    Ring inner = widened(ring, -Softness);
    fill(inner, color);
    band(inner, color, widened(ring, Softness), Clear);
}

void DrawNode::smoothBand(const Ring& ring, float width, Color4 color) {
    // A width of 2 is solid up to 0.8 on both sides of the ring and fades out at 1.2. With a width
    // of 0.2 the solid part shrinks to nothing and only the fades remain.
    float half = width / 2, soft = std::min(Softness, half);
    Ring inner = widened(ring, soft - half), outer = widened(ring, half - soft);
    band(inner, color, outer, color);
    band(widened(ring, -half - soft), Clear, inner, color);
    band(outer, color, widened(ring, half + soft), Clear);
}

void DrawNode::drawDot(Point center, float radius, Color4F color) {
    // A radius below the softness would turn the inner ring inside out.
    if (radius > 0) smoothFill(circle(center, std::max(radius, Softness)), premultiplied(color.bytes()));
}

void DrawNode::drawPoint(Point center, float size, Color4F color) {
    Point half{size / 2, size / 2};
    drawSolidRect(center - half, center + half, color);
}

void DrawNode::drawSegment(Point from, Point to, float radius, Color4F color) {
    if (radius <= 0) return;
    // Starts a quarter turn to the right of the direction: for a segment going right, the end is
    // drawn from -90 to 90 degrees and the beginning from 90 to 270, one counter-clockwise
    // outline.
    float across = (to - from).angle() - Pi / 2;
    Ring ring;
    addArc(ring, to, std::max(radius, Softness), across, Pi, LineEnd);
    addArc(ring, from, std::max(radius, Softness), across + Pi, Pi, LineEnd);
    smoothFill(ring, premultiplied(color.bytes()));
}

void DrawNode::drawLine(Point from, Point to, Color4F color) {
    Point way = to - from;
    if (way == Point{}) return;
    // The width is at least 0.4, so that the inner ring can shrink to the middle line but not
    // beyond it.
    Point aside = Point{way.y, -way.x} / way.length() * (std::max(lineWidth_, 2 * Softness) / 2);
    smoothFill({from + aside, to + aside, to - aside, from - aside}, premultiplied(color.bytes()));
}

void DrawNode::drawRect(Point corner, Point opposite, Color4F color) {
    smoothBand(box(corner, opposite), lineWidth_, premultiplied(color.bytes()));
}

void DrawNode::drawSolidRect(Point corner, Point opposite, Color4F color) {
    // Without a fade, so the edges lie exactly on the given corners.
    fill(box(corner, opposite), premultiplied(color.bytes()));
}

void DrawNode::drawPolygon(const std::vector<Point>& points, Color4F fill, float borderWidth, Color4F border) {
    if (points.size() < 3) return;
    Ring ring = counterClockwise(points);
    if (Color4 inside = premultiplied(fill.bytes()); inside.a) smoothFill(ring, inside);
    // Comes after the filling and so lies over it, half inside the outline and half outside.
    if (Color4 edge = premultiplied(border.bytes()); edge.a && borderWidth > 0) smoothBand(ring, borderWidth, edge);
}

void DrawNode::clear() {
    corners_.clear();
}

void DrawNode::draw(Renderer& renderer, const Transform& toWorld) {
    int opacity = shownOpacity();
    if (corners_.empty() || opacity <= 0) return;
    Color3 tint = shownColor();
    bool plain = opacity == 255 && tint == Color3::White;
    // Scales by tint and opacity, each out of 255, and rounds by adding half of 255 · 255: 255
    // with tint 255 and opacity 128 gives 128. Alpha passes 255 as its tint, so only opacity
    // changes it.
    auto part = [=](int value, int tinted) { return (value * tinted * opacity + 32512) / 65025; };
    // The corners come in fours from `fill` and `band`, so the division leaves no rest and the
    // loop fills exactly the room asked for.
    Vertex* to = renderer.quads({}, corners_.size() / 4);
    for (const auto& [at, c] : corners_) {
        *to++ = {toWorld(at),
                 {},
                 plain ? c : Color4{part(c.r, tint.r), part(c.g, tint.g), part(c.b, tint.b), part(c.a, 255)}};
    }
}

}  // namespace engine
