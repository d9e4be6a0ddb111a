/*
 * Stateless geometry: a hit test that accepts null, a signed angle and a quadratic curve.
 */
#include "controls/interactive/PointHelpers.h"

#include <numbers>

namespace WhApp::Controls {

bool nodeContainsThePoint(const Node* node, Point world) {
    return node && node->containsWorldPoint(world);
}

float computeSignedAngle(Point a, Point b) {
    if (a == Point{} || b == Point{}) return 0;
    float cross = a.x * b.y - a.y * b.x, dot = a.x * b.x + a.y * b.y;
    float degrees = std::atan2(std::abs(cross), dot) * 180 / std::numbers::pi_v<float>;
    // From (1, 0) to (0, 1) the cross product is 1, so this counterclockwise quarter turn gives
    // -90.
    return cross > 0 ? -degrees : degrees;
}

Point getBezierPoint(float t, Point from, Point control, Point to) {
    return from * ((1 - t) * (1 - t)) + control * (2 * t * (1 - t)) + to * (t * t);
}

}  // namespace WhApp::Controls
