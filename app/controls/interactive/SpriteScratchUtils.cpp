#include "controls/interactive/SpriteScratchUtils.h"

#include <optional>

namespace WhApp::Common {

bool SpriteScratchUtils::isOpaque(int x, int y) const {
    constexpr int FaintestVisible = 10;
    return picture_->contains(x, y) && picture_->pixel(x, y)[3] >= FaintestVisible;
}

void SpriteScratchUtils::transformToShadow(Color4 color) {
    for (int y = 0; y < picture_->height(); ++y) {
        for (int x = 0; x < picture_->width(); ++x) {
            std::uint8_t* pixel = picture_->pixel(x, y);
            if (pixel[3] == 0) continue;
            pixel[0] = color.r;
            pixel[1] = color.g;
            pixel[2] = color.b;
        }
    }
}

// How far the line goes on in one direction, this pixel included.
int SpriteScratchUtils::crawlSegmentWidth(int x, int y, int dx, int dy) const {
    constexpr int Longest = 10;
    auto isTrace = [this](int px, int py) {
        if (!picture_->contains(px, py)) return false;
        const std::uint8_t* pixel = picture_->pixel(px, py);
        auto isLightGrey = [](std::uint8_t part) { return part >= 191 && part <= 209; };
        return pixel[3] != 0 && std::all_of(pixel, pixel + 3, isLightGrey);
    };
    int length = 0;
    while (length < Longest && isTrace(x + dx * length, y + dy * length)) ++length;
    return length;
}

TraceGrid SpriteScratchUtils::generateTracePath() const {
    TraceGrid grid{.columns = picture_->width() / TraceGrid::CellSize,
                   .rows = picture_->height() / TraceGrid::CellSize};
    grid.cells.resize(std::size_t(grid.columns) * grid.rows);
    for (int y = 0; y < grid.rows * TraceGrid::CellSize; y += 2) {
        for (int x = 0; x < grid.columns * TraceGrid::CellSize; x += 2) {
            const int left = crawlSegmentWidth(x, y, -1, 0);
            if (left == 0) continue;
            const int right = crawlSegmentWidth(x, y, 1, 0);
            const int up = crawlSegmentWidth(x, y, 0, -1);
            const int down = crawlSegmentWidth(x, y, 0, 1);
            TraceGrid::Cell& cell = *grid.at(x / TraceGrid::CellSize, y / TraceGrid::CellSize);
            cell.hasPath = true;
            cell.pixel = {x + (right - left) / 2, y + (down - up) / 2};
        }
    }
    return grid;
}

// Steps from pixel to pixel, always to the neighbour that lies most at the edge. In a dead end it goes
// back and takes another way; where it meets its own beginning it is done.
std::vector<Coordinate> SpriteScratchUtils::generateBoundaryPath() const {
    constexpr Coordinate Around[] = {{-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}};
    constexpr int NotOnPath = -1, DeadEnd = -2;
    const int width = picture_->width(), height = picture_->height();

    std::vector<int> places(std::size_t(width) * height, NotOnPath);  // of each pixel on the path
    auto placeOf = [&](Coordinate c) -> int& { return places[std::size_t(c.y) * width + c.x]; };
    auto bareNeighbours = [&](Coordinate c) {
        return int(std::ranges::count_if(Around, [&](Coordinate d) { return !isOpaque(c.x + d.x, c.y + d.y); }));
    };

    std::vector<Coordinate> path;
    auto append = [&](Coordinate c) {
        placeOf(c) = int(path.size());
        path.push_back(c);
    };
    int start = 0;
    while (start < width && !isOpaque(start, height / 2)) ++start;
    if (start < width) append({start, height / 2});

    while (!path.empty()) {
        const Coordinate here = path.back();
        std::optional<Coordinate> next;
        int best = 0;
        bool mayStepBack = false, isClosed = false;
        for (const Coordinate d : Around) {
            const Coordinate c{here.x + d.x, here.y + d.y};
            if (!isOpaque(c.x, c.y)) continue;
            const bool isAtPictureEdge = c.x == 0 || c.y == 0 || c.x == width - 1 || c.y == height - 1;
            const int score = isAtPictureEdge ? 0 : bareNeighbours(c);
            if (isAtPictureEdge ? best > 0 : score <= best) continue;
            const int place = placeOf(c);
            if (place == NotOnPath) {
                next = c;
                best = score;
            } else if (place != DeadEnd && !isClosed) {
                // One of the last points is no more than a narrow spot; any other is the path's beginning.
                const int length = int(path.size());
                mayStepBack = place >= length - std::min(length / 2, 100);
                isClosed = !mayStepBack;
            }
        }
        if (next) {
            append(*next);
        } else if (mayStepBack) {
            placeOf(here) = DeadEnd;
            path.pop_back();
        } else {
            break;
        }
    }
    return path;
}

}  // namespace WhApp::Common
