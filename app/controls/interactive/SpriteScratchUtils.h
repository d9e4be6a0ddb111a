// Works on the pixels of a picture: turns it grey or into a shadow, scratches its colours back, and finds
// paths in it: the grey line that a child traces, and the outline of what is drawn.
#pragma once

#include "controls/interactive/SpriteFillUtils.h"

namespace WhApp::Common {

// The traced line, in cells of 20 x 20 pixels.
struct TraceGrid {
    static constexpr int CellSize = 20;

    struct Cell {
        Coordinate pixel;      // on the middle of the line
        bool hasPath = false;  // the line runs through this cell
        bool isTraced = false;
    };
    int columns = 0;
    int rows = 0;
    std::vector<Cell> cells;  // row by row from the top

    Cell* at(int column, int row) {  // null outside
        const bool isInside = column >= 0 && row >= 0 && column < columns && row < rows;
        return isInside ? &cells[std::size_t(row) * columns + column] : nullptr;
    }
    std::vector<Coordinate> points() const;  // of the cells that the line runs through
};

class SpriteScratchUtils {
public:
    explicit SpriteScratchUtils(Image* picture) : picture_(picture) {}

    using Stroke = std::vector<Coordinate>;

    // --- colours; both leave out what is transparent
    int transformToGrayScale();  // answers how many pixels it changed
    void transformToShadow(Color4 color);

    // --- scratching: a disc of the source's colours comes back. The source is as large as the picture.
    void scratch(Coordinate center, const Image* source);
    void scratch(const Stroke& stroke, const Image* source);  // along its last bend
    // A curve round each corner between the stroke's last `count` points.
    static Stroke getSmoothPoints(const Stroke& stroke, int count = 3);
    static std::vector<Point> getSmoothedScratchPoints(const Stroke& stroke);  // where to stamp next: its end

    // --- paths
    TraceGrid generateTracePath();       // follows the light grey line, and fills `traceMarks`
    std::vector<Coordinate> traceMarks;  // every pixel found on the middle of that line, row by row
    std::vector<Point> getSmoothedTracePoints(const Stroke& stroke);  // those marks, once there is a stroke
    std::vector<Coordinate> generateBoundaryPath() const;          // in walking order, from the middle row's left end
    std::optional<Coordinate> detectTrace(Coordinate near) const;  // a dark pixel close by

private:
    bool isOpaque(int x, int y) const;
    int crawlSegmentWidth(int x, int y, int dx, int dy) const;
    std::vector<Coordinate> discAround(Coordinate center, int radius) const;

    Image* picture_;
};

}  // namespace WhApp::Common
