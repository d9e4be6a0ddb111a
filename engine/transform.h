// An affine map of the plane: x' = a x + c y + tx, y' = b x + d y + ty.
#pragma once

#include "engine/geometry.h"

namespace engine {

struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    constexpr Point operator()(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // This map after `first`.
    constexpr Transform operator*(const Transform& first) const {
        return {a * first.a + c * first.b, b * first.a + d * first.b,        a * first.c + c * first.d,
                b * first.c + d * first.d, a * first.tx + c * first.ty + tx, b * first.tx + d * first.ty + ty};
    }
    bool isInvertible() const { return std::abs(a * d - b * c) > 1e-12f; }
    Transform inverse() const {
        float det = a * d - b * c;
        return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }
    Rect box(Size size) const {
        Point p[] = {(*this)({0, 0}), (*this)({size.width, 0}), (*this)({0, size.height}),
                     (*this)({size.width, size.height})};
        auto [x0, x1] = std::minmax({p[0].x, p[1].x, p[2].x, p[3].x});
        auto [y0, y1] = std::minmax({p[0].y, p[1].y, p[2].y, p[3].y});
        return {x0, y0, x1 - x0, y1 - y0};
    }
};

}  // namespace engine
