// Cuts a rectangle of the screen into cells and tells their centres, where games then place things.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

enum class LayoutGrid {
    Regular = 6,
    ColumnStaggered = 7,  // every other column half a cell higher
    RowStaggered = 8,     // every other row half a cell to the right
    FourAndCentre = 9,
    Diamond = 10,  // left, top, right, bottom; counted from the rectangle's own corner
};

struct GridSchema {
    Size cellSize;
    std::vector<Point> cells;  // centres, row by row from the bottom, each row from the left
    int rows = 0;
    int columns = 0;
    Rect bounds;
};

class LayoutHelper {
public:
    using Cell = std::vector<Point>::const_iterator;

    // The forms with an origin take the height before the width.
    static GridSchema getLocationsInGrid(Point origin, float height, float width, LayoutGrid kind, int rows,
                                         int columns);
    static GridSchema getLocationsInGrid(Rect area, LayoutGrid kind, int rows, int columns);
    // A regular grid with room for up to nine items.
    static GridSchema getLocationsInGridForNumberOfItems(Rect area, int items);

    // The neighbouring cell, or the same one at the grid's end. Left and right go on in the next row.
    static Cell getTop(const GridSchema& grid, Cell cell);
    static Cell getBottom(const GridSchema& grid, Cell cell);
    static Cell getLeft(const GridSchema& grid, Cell cell);
    static Cell getRight(const GridSchema& grid, Cell cell);

    static GridSchema getRectangleCenter(Point origin, float height, float width);
    static GridSchema getRectangleSideCenters(Point origin, float height, float width);  // left, top, right, bottom
    static GridSchema getRectangleVertices(Point origin, float height, float width);     // lower left, then clockwise
    static GridSchema getRectangleCorners(Point origin, float height, float width, Size item);  // tucked in, same order

    // Marks the cells on a layer, for finding faults.
    static void showLayoutDebugGrid(Node* layer, const GridSchema& grid, std::string_view hexColor);
};

}  // namespace WhApp::Controls
