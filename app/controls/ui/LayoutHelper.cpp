/*
 * Works out cell centres within a rectangle and returns them with the cell size and the bounds.
 * Grids go through one function that knows the layouts; centres, sides and corners of a plain
 * rectangle go through pointsOf. The neighbour functions do no geometry: they step through the
 * list of cells by index, so they depend on its row-by-row order and on the stored number of
 * columns.
 */
#include "controls/ui/LayoutHelper.h"

#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

namespace {

// Treats the whole rectangle as one cell size. Rows and columns stay 0, so getTop and getBottom on
// such a grid return the cell they were given.
GridSchema pointsOf(Point origin, float height, float width, std::vector<Point> points) {
    GridSchema grid;
    grid.cellSize = {width, height};
    grid.cells = std::move(points);
    grid.bounds = {origin.x, origin.y, width, height};
    return grid;
}

}  // namespace

GridSchema LayoutHelper::getLocationsInGrid(Point origin, float height, float width, LayoutGrid kind, int rows,
                                            int columns) {
    GridSchema grid;
    // Also keeps the divisions below from dividing by zero. It applies to every layout, even those
    // that otherwise pay no heed to the two numbers.
    if (rows < 1 || columns < 1) return grid;
    grid.rows = rows;
    grid.columns = columns;
    grid.bounds = {origin.x, origin.y, width, height};
    switch (kind) {
        case LayoutGrid::Regular:
        case LayoutGrid::ColumnStaggered:
        case LayoutGrid::RowStaggered: {
            bool raisesColumns = kind == LayoutGrid::ColumnStaggered, shiftsRows = kind == LayoutGrid::RowStaggered;
            // The extra half cell makes room for the raised columns: 3 rows in a height of 350 are
            // 100 high, and the top raised cell, centred at 300, ends exactly at 350.
            float cellHeight = height / (float(rows) + (raisesColumns ? 0.5f : 0));
            float cellWidth = width / (float(columns) + (shiftsRows ? 0.5f : 0));
            grid.cellSize = {cellWidth, cellHeight};
            for (int row = 0; row < rows; ++row)
                for (int column = 0; column < columns; ++column) {
                    // In a staggered grid the odd rows start a whole cell in, not half a cell:
                    // with cells 100 wide, row 0 begins at 50 and row 1 at 100.
                    float right = float(column) + (shiftsRows && row % 2 ? 1 : 0.5f);
                    float up = float(row) + (raisesColumns && column % 2 ? 1 : 0.5f);
                    grid.cells.push_back(origin + Point{cellWidth * right, cellHeight * up});
                }
            break;
        }
        case LayoutGrid::FourAndCentre:
            // Replaces the whole grid, so rows and columns become 2 whatever was asked for. The
            // centre is added as the fifth cell, after the two full rows.
            grid = getLocationsInGrid(origin, height, width, LayoutGrid::Regular, 2, 2);
            grid.cells.push_back(grid.bounds.center());
            break;
        case LayoutGrid::Diamond:
            // The outer cells touch the edges, as 0.125 and 0.215 are half a cell. In 800 by 600 a
            // cell is 200 by 258, the left centre (100, 300) and the top one (400, 471).
            grid.cellSize = {0.25f * width, 0.43f * height};
            grid.cells = {{0.125f * width, 0.5f * height},
                          {0.5f * width, height - 0.215f * height},
                          {width - 0.125f * width, 0.5f * height},
                          {0.5f * width, 0.215f * height}};
            break;
    }
    return grid;
}

GridSchema LayoutHelper::getLocationsInGrid(Rect area, LayoutGrid kind, int rows, int columns) {
    return getLocationsInGrid(area.origin(), area.height, area.width, kind, rows, columns);
}

GridSchema LayoutHelper::getLocationsInGridForNumberOfItems(Rect area, int items) {
    struct Shape {
        int rows, columns;
    };
    static constexpr Shape shapes[] = {{0, 0}, {1, 1}, {2, 1}, {2, 2}, {2, 2}, {3, 2}, {3, 2}, {3, 3}, {3, 3}, {3, 3}};
    // The number of items is the index: 5 gives 3 rows of 2, with one cell to spare, and anything
    // above 9 gives 3 by 3. For 0 the shape has no rows, which yields a grid without cells.
    Shape shape = shapes[std::clamp(items, 0, 9)];
    return getLocationsInGrid(area, LayoutGrid::Regular, shape.rows, shape.columns);
}

namespace {

// The index is tested before the iterator moves, because moving it outside the vector is
// undefined. In a 3 by 3 grid a step of 3 from cell 7 would reach 10, so cell 7 is returned. The
// cell must point into this very grid's vector, not into a copy's.
LayoutHelper::Cell stepped(const GridSchema& grid, LayoutHelper::Cell cell, int step) {
    auto index = cell - grid.cells.begin() + step;
    return index >= 0 && index < std::ptrdiff_t(grid.cells.size()) ? cell + step : cell;
}

}  // namespace

LayoutHelper::Cell LayoutHelper::getTop(const GridSchema& grid, Cell cell) {
    return stepped(grid, cell, grid.columns);
}
LayoutHelper::Cell LayoutHelper::getBottom(const GridSchema& grid, Cell cell) {
    return stepped(grid, cell, -grid.columns);
}
LayoutHelper::Cell LayoutHelper::getLeft(const GridSchema& grid, Cell cell) {
    return stepped(grid, cell, -1);
}
LayoutHelper::Cell LayoutHelper::getRight(const GridSchema& grid, Cell cell) {
    return stepped(grid, cell, 1);
}

GridSchema LayoutHelper::getRectangleCenter(Point origin, float height, float width) {
    return pointsOf(origin, height, width, {origin + Size{width, height}.center()});
}

GridSchema LayoutHelper::getRectangleSideCenters(Point origin, float height, float width) {
    auto [x, y] = origin;
    return pointsOf(
        origin, height, width,
        {{x, y + height / 2}, {x + width / 2, y + height}, {x + width, y + height / 2}, {x + width / 2, y}});
}

GridSchema LayoutHelper::getRectangleVertices(Point origin, float height, float width) {
    return getRectangleCorners(origin, height, width, {});
}

GridSchema LayoutHelper::getRectangleCorners(Point origin, float height, float width, Size item) {
    // Centres are moved in by half the item: one of 40 by 20 in a rectangle of 400 by 300 at the
    // origin runs from 20 to 380 across and from 10 to 290 up.
    float left = origin.x + item.width / 2, right = origin.x + width - item.width / 2;
    float bottom = origin.y + item.height / 2, top = origin.y + height - item.height / 2;
    return pointsOf(origin, height, width, {{left, bottom}, {left, top}, {right, top}, {right, bottom}});
}

void LayoutHelper::showLayoutDebugGrid(Node* layer, const GridSchema& grid, std::string_view hexColor) {
    auto mark = [layer](Point center, Size size, std::string_view color, int opacity, int z) {
        Sprite* box = DomUtils::createRectangle(size.height, size.width, color, opacity);
        box->setPosition(center);
        layer->add(box, z);
    };
    for (Point center : grid.cells) {
        mark(center, {7, 7}, "FFFFFF", 200, 20010);
        mark(center, {10.5f, 10.5f}, "FFFF00", 255, 20009);
        // Five points less than the cell leave a gap between neighbours, so that each can be told
        // apart.
        mark(center, grid.cellSize - Size{5, 5}, hexColor, 150, 20007);
    }
    mark(grid.bounds.center(), grid.bounds.size(), hexColor, 100, 20005);
}

}  // namespace WhApp::Controls
