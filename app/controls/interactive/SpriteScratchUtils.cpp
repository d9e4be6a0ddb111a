/*
 * Works directly on a picture's pixels in three ways. It recolours all that isn't transparent; it
 * copies another picture's colours in along a smoothed finger stroke; and it reads paths out of
 * the picture, either the middles of light grey lines or the outline of an opaque shape. The
 * strokes and the search for dark pixels share one disc of pixels, already cut to the picture, so
 * their loops need no bounds check of their own on it.
 */
#include "controls/interactive/SpriteScratchUtils.h"

#include "controls/interactive/PointHelpers.h"

namespace WhApp::Common {

namespace {

constexpr int FaintestVisible = 10;  // alpha

Point toPoint(Coordinate pixel) {
    return {float(pixel.x), float(pixel.y)};
}

// Gives each pixel that isn't transparent the colour that `change` makes of its own, and counts them.
int recolor(Image* picture, auto change) {
    int count = 0;
    for (int y = 0; y < picture->height(); ++y) {
        for (int x = 0; x < picture->width(); ++x) {
            std::uint8_t* pixel = picture->pixel(x, y);
            if (pixel[3] == 0) continue;
            const Color3 color = change(Color3{pixel[0], pixel[1], pixel[2]});
            pixel[0] = color.r;
            pixel[1] = color.g;
            pixel[2] = color.b;
            ++count;
        }
    }
    return count;
}

}  // namespace

// --- colours

int SpriteScratchUtils::transformToGrayScale() {
    return recolor(picture_, [](Color3 color) {
        // The weights add up to 11/16, so the sum can't overflow and the result is rather dark:
        // white gives 127 + 31 + 15 = 173.
        const auto grey = std::uint8_t(color.g / 2 + color.r / 8 + color.b / 16);
        return Color3{grey, grey, grey};
    });
}

void SpriteScratchUtils::transformToShadow(Color4 color) {
    recolor(picture_, [color](Color3) { return color.rgb(); });
}

// --- scratching

// The picture's pixels that lie nearer than the radius, row by row.
std::vector<Coordinate> SpriteScratchUtils::discAround(Coordinate center, int radius) const {
    std::vector<Coordinate> disc;
    for (int dy = -radius; dy < radius; ++dy) {
        for (int dx = -radius; dx < radius; ++dx) {
            const Coordinate pixel{center.x + dx, center.y + dy};
            // Pixels at exactly the radius are left out, which is why both loops may stop before
            // +radius.
            if (dx * dx + dy * dy < radius * radius && picture_->contains(pixel.x, pixel.y)) disc.push_back(pixel);
        }
    }
    return disc;
}

void SpriteScratchUtils::scratch(Coordinate center, const Image* source) {
    constexpr int Radius = 25;
    for (auto [x, y] : discAround(center, Radius)) {
        // Three bytes only: the picture keeps its own alpha, so scratching never uncovers a
        // transparent pixel.
        if (source->contains(x, y)) std::copy_n(source->pixel(x, y), 3, picture_->pixel(x, y));
    }
}

void SpriteScratchUtils::scratch(const Stroke& stroke, const Image* source) {
    for (Coordinate center : getSmoothPoints(stroke)) scratch(center, source);
}

SpriteScratchUtils::Stroke SpriteScratchUtils::getSmoothPoints(const Stroke& stroke, int count) {
    constexpr int FewestSteps = 2, MostSteps = 128;
    const int size = int(stroke.size());
    if (size < 3) return stroke;
    // Each curve runs from the middle of one stretch to the middle of the next, with the finger's
    // point between them as control. Neighbouring curves thus share an end and a direction, and no
    // corner shows. The shift rounds down for negative sums too.
    auto midway = [](Coordinate a, Coordinate b) { return Coordinate{(a.x + b.x) >> 1, (a.y + b.y) >> 1}; };
    Stroke curve;
    // Only the last `count` points are smoothed. With 10 points and a count of 4, i is 8 and 9,
    // which uses points 6 to 9.
    for (int i = std::max(size - count + 2, 2); i < size; ++i) {
        const Coordinate corner = stroke[i - 1], from = midway(stroke[i - 2], corner), to = midway(corner, stroke[i]);
        // About one point for every two pixels of straight distance: ends 40 apart give 20 steps.
        const int steps = std::clamp(int(toPoint(from).distanceTo(toPoint(to)) / 2), FewestSteps, MostSteps);
        for (int step = 0; step < steps; ++step) {
            const Point point = getBezierPoint(float(step) / float(steps), toPoint(from), toPoint(corner), toPoint(to));
            curve.push_back({int(point.x), int(point.y)});
        }
        // The steps stop short of t = 1, so the exact end is added here. The next curve starts on
        // it, and the point then appears twice.
        curve.push_back(to);
    }
    return curve;
}

std::vector<Point> SpriteScratchUtils::getSmoothedScratchPoints(const Stroke& stroke) {
    if (stroke.empty()) return {};
    return {toPoint(stroke.back())};
}

// --- paths

std::vector<Coordinate> TraceGrid::points() const {
    std::vector<Coordinate> points;
    for (const Cell& cell : cells) {
        if (cell.hasPath) points.push_back(cell.pixel);
    }
    return points;
}

bool SpriteScratchUtils::isOpaque(int x, int y) const {
    return picture_->contains(x, y) && picture_->pixel(x, y)[3] >= FaintestVisible;
}

// How far the line goes on in one direction, this pixel included.
int SpriteScratchUtils::crawlSegmentWidth(int x, int y, int dx, int dy) const {
    constexpr int Longest = 10;
    auto isTrace = [this](int px, int py) {
        if (!picture_->contains(px, py)) return false;
        const std::uint8_t* pixel = picture_->pixel(px, py);
        // All three colour parts have to lie in this range, so a mid-grey or a strongly coloured
        // pixel ends the line.
        auto isLightGrey = [](std::uint8_t part) { return part >= 191 && part <= 209; };
        return pixel[3] != 0 && std::all_of(pixel, pixel + 3, isLightGrey);
    };
    int length = 0;
    while (length < Longest && isTrace(x + dx * length, y + dy * length)) ++length;
    return length;
}

TraceGrid SpriteScratchUtils::generateTracePath() {
    TraceGrid grid{.columns = picture_->width() / TraceGrid::CellSize,
                   .rows = picture_->height() / TraceGrid::CellSize};
    grid.cells.resize(std::size_t(grid.columns) * grid.rows);
    traceMarks.clear();
    for (int y = 0; y < picture_->height(); y += 2) {
        for (int x = 0; x < picture_->width(); x += 2) {
            // The pixel itself counts in each direction, so 0 means that it isn't on a line at
            // all.
            const int left = crawlSegmentWidth(x, y, -1, 0);
            if (left == 0) continue;
            const int right = crawlSegmentWidth(x, y, 1, 0);
            const int up = crawlSegmentWidth(x, y, 0, -1);
            const int down = crawlSegmentWidth(x, y, 0, 1);
            // With 3 to the left and 7 to the right, the line covers x - 2 to x + 6, and its
            // middle is x + 2. As each length stops at 10, the middle of a wider area is only the
            // middle of what was measured.
            const Coordinate middle{x + (right - left) / 2, y + (down - up) / 2};
            traceMarks.push_back(middle);
            // The cell is that of the scanned pixel, not of the middle. A later pixel in the same
            // cell replaces an earlier one. The column and row counts are rounded down, so a
            // leftover strip at the right or bottom has no cell.
            TraceGrid::Cell* cell = grid.at(x / TraceGrid::CellSize, y / TraceGrid::CellSize);
            if (cell) *cell = {.pixel = middle, .hasPath = true};
        }
    }
    // std::unique drops only equal neighbours, so the sort has to come first. Many pixels across
    // one line give the same middle.
    std::ranges::sort(traceMarks, {}, [](Coordinate mark) { return std::pair(mark.y, mark.x); });
    traceMarks.erase(std::unique(traceMarks.begin(), traceMarks.end()), traceMarks.end());
    return grid;
}

std::vector<Point> SpriteScratchUtils::getSmoothedTracePoints(const Stroke& stroke) {
    // Rebuilds `traceMarks` even for an empty stroke, which then gets no points.
    generateTracePath();
    std::vector<Point> points;
    if (!stroke.empty()) std::ranges::transform(traceMarks, std::back_inserter(points), toPoint);
    return points;
}

std::optional<Coordinate> SpriteScratchUtils::detectTrace(Coordinate near) const {
    constexpr int Radius = 6, LightestDark = 49;
    for (Coordinate place : discAround(near, Radius)) {
        const std::uint8_t* pixel = picture_->pixel(place.x, place.y);
        // The largest of red, green and blue decides, so every part has to be dark. The first hit
        // in row order is returned, which needn't be the nearest.
        if (pixel[3] != 0 && *std::max_element(pixel, pixel + 3) <= LightestDark) return place;
    }
    return std::nullopt;
}

// Steps from pixel to pixel, always to the neighbour that lies most at the edge. In a dead end it goes
// back and takes another way; where it meets its own beginning it is done.
std::vector<Coordinate> SpriteScratchUtils::generateBoundaryPath() const {
    constexpr Coordinate Around[] = {{-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}};
    constexpr int NotOnPath = -1, DeadEnd = -2;
    const int width = picture_->width(), height = picture_->height();

    // Holds a pixel's index in `path` or one of the two marks. Only a pixel marked NotOnPath is
    // ever appended, so each is visited at most once and the walk must end.
    std::vector<int> places(std::size_t(width) * height, NotOnPath);  // of each pixel on the path
    auto placeOf = [&](Coordinate c) -> int& { return places[std::size_t(c.y) * width + c.x]; };
    // Places outside the picture count as bare, since isOpaque() is false there.
    auto bareNeighbours = [&](Coordinate c) {
        return int(std::ranges::count_if(Around, [&](Coordinate d) { return !isOpaque(c.x + d.x, c.y + d.y); }));
    };

    std::vector<Coordinate> path;
    auto append = [&](Coordinate c) {
        placeOf(c) = int(path.size());
        path.push_back(c);
    };
    // The walk begins at the first visible pixel from the left at half height. If that row has
    // none, the path stays empty.
    int start = 0;
    while (start < width && picture_->pixel(start, height / 2)[3] <= FaintestVisible) ++start;
    if (start < width) append({start, height / 2});

    while (!path.empty()) {
        const Coordinate here = path.back();
        std::optional<Coordinate> next;
        // Starting from 0 keeps the walk out of the interior, where a pixel without bare
        // neighbours scores 0 and is passed over.
        int best = 0;
        bool mayStepBack = false, isClosed = false;
        for (const Coordinate d : Around) {
            const Coordinate c{here.x + d.x, here.y + d.y};
            if (!isOpaque(c.x, c.y)) continue;
            const bool isAtPictureEdge = c.x == 0 || c.y == 0 || c.x == width - 1 || c.y == height - 1;
            const int score = isAtPictureEdge ? 0 : bareNeighbours(c);
            // A pixel on the picture's border is a last resort: it is taken only while nothing has
            // scored, and as it leaves `best` at 0, any scoring neighbour still replaces it.
            if (isAtPictureEdge ? best > 0 : score <= best) continue;
            const int place = placeOf(c);
            if (place == NotOnPath) {
                next = c;
                best = score;
            } else if (place != DeadEnd && !isClosed) {
                // One of the last points is no more than a narrow spot; any other is the path's beginning.
                const int length = int(path.size());
                // With 300 points on the path, a neighbour at place 200 or later is a recent one
                // and allows a step back; an earlier one closes the outline. With 20 points the
                // limit is 10.
                mayStepBack = place >= length - std::min(length / 2, 100);
                isClosed = !mayStepBack;
            }
        }
        if (next) {
            append(*next);
        } else if (mayStepBack) {
            // The mark outlasts the removal from the path, so the walk can't enter this pixel
            // again and tries another neighbour of the one before.
            placeOf(here) = DeadEnd;
            path.pop_back();
        } else {
            break;
        }
    }
    return path;
}

}  // namespace WhApp::Common
