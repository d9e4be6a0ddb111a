// Points and angles for gestures and drawing.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// Whether a point of the world lies on the node's content rectangle, edges included.
bool nodeContainsThePoint(const Node* node, Point world);
// The turn from `a` to `b` in degrees, clockwise positive; 0 when one of them has no direction.
float computeSignedAngle(Point a, Point b);
// On the curve that leaves `from` (t = 0) towards `control` and ends in `to` (t = 1).
Point getBezierPoint(float t, Point from, Point control, Point to);

}  // namespace WhApp::Controls
