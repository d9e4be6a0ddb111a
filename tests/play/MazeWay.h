// Finds the way through a maze, for the stories of all games that have one.
#pragma once

#include "kit/Maze.h"

namespace WhApp {

// The middles of the cells that are one step away.
inline std::vector<Point> neighboursOf(const Maze& maze, Point here) {
    const MatrixMeta cell = maze.getMatrixMetaFromCanvasCoordinates(here);
    const std::pair<bool, Point> sides[] = {{cell.passageLeft, {-1, 0}},
                                            {cell.passageRight, {1, 0}},
                                            {cell.passageBelow, {0, -1}},
                                            {cell.passageAbove, {0, 1}}};
    std::vector<Point> neighbours;
    for (const auto& [isOpen, direction] : sides)
        if (isOpen) neighbours.push_back(here + direction * float(maze.cellSize()));
    return neighbours;
}

// Goes on from the way's last cell; false when that leads nowhere.
inline bool findsExit(const Maze& maze, std::vector<Point>& way) {
    if (maze.isInExit(way.back())) return true;
    for (Point next : neighboursOf(maze, way.back())) {
        if (std::ranges::count(way, next) > 0) continue;
        way.push_back(next);
        if (findsExit(maze, way)) return true;
        way.pop_back();
    }
    return false;
}

}  // namespace WhApp
