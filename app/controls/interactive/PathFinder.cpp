/*
 * Searches the grid depth first and collects each path that reaches the end cell. `getPath` checks
 * both cells, lets `getPathImpl` recurse over the neighbours and, given a maximum, drops paths of
 * unwanted length afterwards. A step never enters a cell of its own path, so the recursion ends.
 */
#include "controls/interactive/PathFinder.h"

#include <algorithm>

namespace WhApp::Common {

bool PathFinder::isValidIndex(MatrixElement cell) const {
    return cell.column >= 0 && cell.column < columns && cell.row >= 0 && cell.row < rows;
}

// An empty cell equals none of the path's, so the grid's edge restricts nothing.
bool PathFinder::isRestrictedPath(const std::vector<Cell>& cells, const Path& path) {
    return std::ranges::find_first_of(cells, path) != cells.end();
}

std::vector<PathFinder::Path> PathFinder::getPath(int startColumn, int startRow, int endColumn, int endRow, int minimum,
                                                  int maximum) const {
    const MatrixElement start{startColumn, startRow}, end{endColumn, endRow};
    std::vector<Path> paths;
    if (isValidIndex(start) && isValidIndex(end)) getPathImpl(start, end, {}, paths);
    if (maximum != AnyLength) {
        std::erase_if(paths,
                      [&](const Path& path) { return std::ssize(path) < minimum || std::ssize(path) > maximum; });
    }
    return paths;
}

// `path` is a copy, so each branch grows its own and nothing has to be undone.
void PathFinder::getPathImpl(MatrixElement cell, MatrixElement end, Path path, std::vector<Path>& paths) const {
    path.push_back(cell);
    if (cell == end) return paths.push_back(std::move(path));
    for (const Cell& next : {getRight(cell), getBottom(cell), getLeft(cell), getTop(cell)}) {
        if (!next) continue;
        // A step right from (1, 1) tests (2, 1) and, across the direction, (2, 0) and (2, 2).
        const bool isSideways = next->row == cell.row;
        const Cell oneSide = isSideways ? getTop(*next) : getLeft(*next);
        const Cell otherSide = isSideways ? getBottom(*next) : getRight(*next);
        if (!isRestrictedPath({next, oneSide, otherSide}, path)) getPathImpl(*next, end, path, paths);
    }
}

}  // namespace WhApp::Common
