#include "kit/Maze.h"

#include "controls/interactive/Touches.h"

#include <map>
#include <numeric>

namespace WhApp::Controls {

namespace {

constexpr int BelowTheMiddle = 10;

}  // namespace

Maze::Maze(int rows, int columns, int cellSize, Size area)
    : rows_(rows),
      columns_(columns),
      cellSize_(cellSize - cellSize % 2),
      origin_{float(int(area.width) / 2 - cellSize_ * columns / 2),
              float(int(area.height) / 2 - cellSize_ * rows / 2 - BelowTheMiddle)} {
    carve();
}

// Walls fall in a random order, each only if it parts two rooms that aren't joined yet.
void Maze::carve() {
    const int cells = rows_ * columns_;
    std::vector<std::pair<int, int>> candidates;
    for (int cell = 0; cell < cells; ++cell) {
        if (cell + columns_ < cells) candidates.emplace_back(cell, cell + columns_);
        if ((cell + 1) % columns_ != 0) candidates.emplace_back(cell, cell + 1);
    }
    std::ranges::shuffle(candidates, rng());

    std::vector<int> roomOf(cells);
    std::iota(roomOf.begin(), roomOf.end(), 0);
    for (const auto& [a, b] : candidates) {
        const int joined = roomOf[a], kept = roomOf[b];
        if (joined == kept) continue;
        passages_.emplace(a, b);
        std::ranges::replace(roomOf, joined, kept);
    }
}

MatrixMeta Maze::getMatrixMetaFromCanvasCoordinates(Point point) const {
    const int column = std::clamp(int(point.x - origin_.x) / cellSize_, 0, columns_ - 1);
    const int row = std::clamp(int(point.y - origin_.y) / cellSize_, 0, rows_ - 1);
    const int cell = get1DFrom2DMatrixCoordinates(column, row);
    return {.column = column,
            .row = row,
            .centre = cornerAt(float(column) + 0.5f, float(row) + 0.5f),
            .passageLeft = isSpanningEdge(cell, cell - 1),
            .passageRight = isSpanningEdge(cell, cell + 1),
            .passageBelow = isSpanningEdge(cell, cell - columns_),
            .passageAbove = isSpanningEdge(cell, cell + columns_)};
}

bool Maze::isInExit(Point point) const {
    const MatrixMeta cell = getMatrixMetaFromCanvasCoordinates(point);
    return cell.row == 0 && cell.column == columns_ - 1;
}

std::vector<Maze::Wall> Maze::walls() const {
    std::vector<Wall> all;
    auto addWall = [&](int fromColumn, int fromRow, int toColumn, int toRow) {
        all.push_back({cornerAt(float(fromColumn), float(fromRow)), cornerAt(float(toColumn), float(toRow))});
    };
    addWall(0, 0, columns_ - 1, 0);
    addWall(1, rows_, columns_, rows_);
    addWall(0, 0, 0, rows_ - 1);
    addWall(columns_, 1, columns_, rows_);
    for (int column = 0; column < columns_; ++column) {
        for (int row = 0; row < rows_; ++row) {
            const int cell = get1DFrom2DMatrixCoordinates(column, row);
            if (column + 1 < columns_ && !isSpanningEdge(cell, cell + 1)) addWall(column + 1, row, column + 1, row + 1);
            if (row + 1 < rows_ && !isSpanningEdge(cell, cell + columns_))
                addWall(column, row + 1, column + 1, row + 1);
        }
    }
    return all;
}

std::vector<Point> Maze::junctions() const {
    std::map<std::pair<float, float>, int> intersectionPoints;
    for (const Wall& wall : walls()) {
        for (Point end : {wall.from, wall.to}) ++intersectionPoints[{end.x, end.y}];
    }
    std::vector<Point> found;
    for (const auto& [place, count] : intersectionPoints) {
        if (count > 2) found.push_back({place.first, place.second});
    }
    return found;
}

std::vector<Point> Maze::wayTowards(Point walker, Point finger) const {
    const float reach = float(cellSize_);
    if (std::abs(finger.x - walker.x) > reach || std::abs(finger.y - walker.y) > reach) return {walker};

    // Through an open side as far as the middle of the next cell, whose own walls count from then on.
    const MatrixMeta cell = getMatrixMetaFromCanvasCoordinates(walker);
    const Point pull = finger - cell.centre;
    const float x = std::clamp(pull.x, cell.passageLeft ? -reach : 0, cell.passageRight ? reach : 0);
    const float y = std::clamp(pull.y, cell.passageBelow ? -reach : 0, cell.passageAbove ? reach : 0);
    const Point target = cell.centre + (std::abs(x) > std::abs(y) ? Point{x, 0} : Point{0, y});
    if (target.x == walker.x || target.y == walker.y) return {walker, target};
    return {walker, cell.centre, target};
}

void leadThrough(const Maze& maze, Node* walker, Lead lead) {
    const auto walk = [&maze, walker, walked = lead.walked](const Touch& touch) {
        const auto way = maze.wayTowards(walker->position(), walker->parent()->toLocal(touch.location));
        if (way.back() == way.front()) return;
        walker->setPosition(way.back());
        walked(way);
    };
    const auto isOut = [&maze, walker, arrived = lead.arrived](const Touch&) {
        if (!maze.isInExit(walker->position())) return false;
        arrived();
        return true;
    };
    const auto hold = [held = lead.held](bool isHeld) {
        if (held) held(isHeld);
    };
    onDrag(walker, {.allowed = lead.allowed,
                    .follows = [] { return false; },
                    .began = [hold](const Touch&) { hold(true); },
                    .moved = walk,
                    .released = [hold] { hold(false); },
                    .dropped = isOut,
                    .goesHome = false});
}

}  // namespace WhApp::Controls
