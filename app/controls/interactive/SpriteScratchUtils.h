// Finds paths in the pixels of a picture: the grey line that a child traces, and the outline of what is
// drawn. Also turns a picture into a shadow.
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
};

class SpriteScratchUtils {
public:
    explicit SpriteScratchUtils(Image* picture) : picture_(picture) {}

    void transformToShadow(Color4 color);                  // what isn't transparent, in one colour
    TraceGrid generateTracePath() const;                   // follows the light grey line
    std::vector<Coordinate> generateBoundaryPath() const;  // in walking order, from the middle row's left end

private:
    bool isOpaque(int x, int y) const;
    int crawlSegmentWidth(int x, int y, int dx, int dy) const;

    Image* picture_;
};

}  // namespace WhApp::Common
