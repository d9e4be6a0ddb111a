// A maze of square cells with exactly one way between any two of them, so it can always be solved. It is entered
// in the top left cell and left in the bottom right one. Columns count from the left, rows from the bottom.
#pragma once

#include "common/WhApp.h"

#include <set>

namespace WhApp::Controls {

// One cell, and the sides on which it is open.
struct MatrixMeta {
    int column = 0, row = 0;
    Point centre;
    bool passageLeft = false, passageRight = false, passageBelow = false, passageAbove = false;
};

class Maze {
public:
    struct Wall {
        Point from, to;
    };

    // A new one by chance, in the middle of an area that begins at (0, 0), and a little lower for the banner's sake.
    // An odd cell size is rounded down.
    Maze(int rows, int columns, int cellSize, Size area);

    int cellSize() const { return cellSize_; }
    Rect box() const { return {origin_, Size(float(columns_ * cellSize_), float(rows_ * cellSize_))}; }
    Point start() const { return cornerAt(0.5f, float(rows_) - 0.5f); }
    bool isInExit(Point point) const;
    MatrixMeta getMatrixMetaFromCanvasCoordinates(Point point) const;  // outside: of the nearest cell

    std::vector<Wall> walls() const;       // the border is open at both corners
    std::vector<Point> junctions() const;  // where three or four walls end

    // The way of a walker who is led towards a finger, from his place on: along the middle of the corridors and
    // never through a wall. He stays where he is when the finger is more than a cell away.
    std::vector<Point> wayTowards(Point walker, Point finger) const;

private:
    void carve();
    Point cornerAt(float column, float row) const { return origin_ + Point{column, row} * float(cellSize_); }
    int get1DFrom2DMatrixCoordinates(int column, int row) const { return row * columns_ + column; }
    bool isSpanningEdge(int a, int b) const { return passages_.contains(std::minmax(a, b)); }

    int rows_, columns_, cellSize_;
    Point origin_;
    std::set<std::pair<int, int>> passages_;  // the lower cell first
};

// A finger leads the walker. The maze counts in the coordinates of his parent.
struct Lead {
    std::function<void(bool isHeld)> held;                      // none: he looks as always
    std::function<void(const std::vector<Point>& way)> walked;  // he stands at its end
    std::function<void()> arrived;                              // let go in the exit
    std::function<bool()> allowed;                              // none: always
};
void leadThrough(const Maze& maze, Node* walker, Lead lead);

}  // namespace WhApp::Controls
