// Layouts that are told in shares of the canvas.
//
//     const GridSchema topRow = gridOver(partOf(canvas(), 0, 0.75f, 1, 0.25f), 1, 5);
#pragma once

#include "controls/ui/LayoutHelper.h"

namespace WhApp::Quiz {

// Place and size are shares of the whole, from its lower left corner.
inline Rect partOf(Rect whole, float x, float y, float width, float height) {
    return {whole.x + x * whole.width, whole.y + y * whole.height, width * whole.width, height * whole.height};
}

inline Point pointOf(Rect whole, float x, float y) {
    return {whole.x + x * whole.width, whole.y + y * whole.height};
}

inline GridSchema gridOver(Rect area, int rows, int columns) {
    return LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, rows, columns);
}

}  // namespace WhApp::Quiz
