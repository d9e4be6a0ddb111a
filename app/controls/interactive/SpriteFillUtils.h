// Paints the region of one colour under a tapped pixel of a picture. Made for one tap.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

struct Coordinate {  // a pixel, counted from the top left
    int x = 0;
    int y = 0;
    constexpr bool operator==(const Coordinate&) const = default;
};

class SpriteFillUtils {
public:
    static constexpr int NothingFits = 10001;  // every tap is refused, with a sound
    static constexpr int FreeFill = 10004;

    explicit SpriteFillUtils(Image* picture) : picture_(picture) {}

    int fillMode = NothingFits;
    bool seedRejected = false;  // the tap hit an outline, or nothing at all

    // The tap, with its sound. True when it coloured a white region; one that had a colour already changes
    // it and answers false.
    bool floodFillWithCoordinates(Coordinate point, Color4 color);
    // Only the painting. Two colours of `ColorPicker` stand for a texture. False when there is no region.
    bool floodFill(Coordinate point, Color4 color);
    Color4 getColor(Coordinate point) const;
    bool isWhite(Coordinate point) const {
        return picture_->contains(point.x, point.y) && getColor(point) == Color4{255, 255, 255, 255};
    }

private:
    std::vector<Coordinate> regionAt(Coordinate seed) const;  // the pixels joined by their sides

    Image* picture_;
};

}  // namespace WhApp::Common
