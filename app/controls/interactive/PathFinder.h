// Finds every way between two cells of a small grid that goes from side to side and never runs alongside
// itself, so that stepping stones laid along it can be followed in one way only.
#pragma once

#include <optional>
#include <vector>

namespace WhApp::Common {

struct MatrixElement {
    int column = 0;
    int row = 0;
    constexpr bool operator==(const MatrixElement&) const = default;
};

class PathFinder {
public:
    using Path = std::vector<MatrixElement>;    // from the start to the end, both included
    using Cell = std::optional<MatrixElement>;  // none: outside the grid
    static constexpr int AnyLength = -1;

    PathFinder(int columns, int rows) : columns(columns), rows(rows) {}

    const int columns;
    const int rows;

    // Those of `minimum` to `maximum` cells, in the order of trying right, bottom, left and top at each step.
    std::vector<Path> getPath(int startColumn, int startRow, int endColumn, int endRow, int minimum = AnyLength,
                              int maximum = AnyLength) const;

    bool isValidIndex(MatrixElement cell) const;
    Cell getAt(MatrixElement cell) const { return isValidIndex(cell) ? Cell(cell) : std::nullopt; }
    Cell getRight(MatrixElement cell) const { return getAt({cell.column + 1, cell.row}); }
    Cell getBottom(MatrixElement cell) const { return getAt({cell.column, cell.row + 1}); }
    Cell getLeft(MatrixElement cell) const { return getAt({cell.column - 1, cell.row}); }
    Cell getTop(MatrixElement cell) const { return getAt({cell.column, cell.row - 1}); }
    bool hasRight(MatrixElement cell) const { return getRight(cell).has_value(); }
    bool hasBottom(MatrixElement cell) const { return getBottom(cell).has_value(); }
    bool hasLeft(MatrixElement cell) const { return getLeft(cell).has_value(); }
    bool hasTop(MatrixElement cell) const { return getTop(cell).has_value(); }
    static bool isRestrictedPath(const std::vector<Cell>& cells, const Path& path);  // one of them is on the path

private:
    void getPathImpl(MatrixElement cell, MatrixElement end, Path path, std::vector<Path>& paths) const;
};

}  // namespace WhApp::Common
