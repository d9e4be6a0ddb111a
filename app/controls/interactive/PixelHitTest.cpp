/*
 * Maps a point of a node to a pixel of its picture and compares that pixel's alpha with a
 * threshold.
 */
#include "controls/interactive/PixelHitTest.h"

namespace WhApp::Controls {

bool isOpaqueAt(const Image* image, const Node& node, Point point, int leastAlpha) {
    auto [width, height] = node.contentSize();
    if (!image || width <= 0 || height <= 0) return true;
    int column = int(point.x / width * float(image->width()));
    int row = int((1 - point.y / height) * float(image->height()));
    column = std::clamp(column, 0, image->width() - 1);
    // Rows count from the top, so the bottom edge, y = 0, gives a row one past the last.
    row = std::clamp(row, 0, image->height() - 1);
    return image->pixel(column, row)[3] >= leastAlpha;
}

}  // namespace WhApp::Controls
