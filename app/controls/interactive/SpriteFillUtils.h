// Paints the region of one colour under a tapped pixel of a picture, span by span. Made for one tap.
#pragma once

#include "common/WhApp.h"
#include "schema/FloodFillCoordSchema.h"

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
    // A transparent pixel that can mark a target in a picture: fills flow round it.
    static constexpr int dirtyPixelPlaceholderVal = 0x6666;

    explicit SpriteFillUtils(Image* picture, std::vector<FloodFillCoordSchema> targets = {})
        : targets(std::move(targets)), picture_(picture) {}

    int fillMode = NothingFits;
    bool seedRejected = false;  // the tap hit an outline, or nothing at all
    // Carried for the caller, who judges a fill against its targets.
    std::vector<FloodFillCoordSchema> targets;
    bool targetHit = false;
    Color4 targetColor;

    // The tap, with its sound. True when it coloured a white region; one that had a colour already changes
    // it and answers false.
    bool floodFillWithCoordinates(Coordinate point, Color4 color);
    // Only the painting. Two colours of `ColorPicker` stand for a texture. False when there is no region.
    bool floodFill(Coordinate point, Color4 color);
    Color4 getColor(Coordinate point) const;
    bool isWhite(Coordinate point) const {
        return picture_->contains(point.x, point.y) && getColor(point) == Color4{255, 255, 255, 255};
    }
    static Coordinate eastOf(Coordinate point) { return {point.x + 1, point.y}; }
    static Coordinate westOf(Coordinate point) { return {point.x - 1, point.y}; }

private:
    struct FillQueueElement {
        Coordinate point;
        int parentRow = -1;  // whose scan found it
    };
    struct HorizontalSegment {
        Coordinate left, right;
    };
    using Pending = std::vector<FillQueueElement>;
    using Spans = std::map<int, HorizontalSegment>;  // the last one painted on each row

    // Paints along a row while the region lasts, and answers the last pixel that it painted.
    Coordinate GreedyPaintHorizontalDirection(Coordinate from, int step);
    std::uint32_t texelAt(Coordinate point) const;
    // Both look for more of the region in the row above (-1) or below (1) a span.
    void processVerticalParallelLineOfCurrentPointToQueue(const FillQueueElement& element, HorizontalSegment span,
                                                          Pending& pending, const Spans& spans, int dir) const;
    void pushRelativeHorizotalOfCurrentXInQueueNonGreedy(HorizontalSegment span, Pending& pending, int dir) const;

    Image* picture_;
    Ref<Image> texture_;  // null for a plain colour
    std::uint32_t seedPixel_ = 0, fillPixel_ = 0;
};

}  // namespace WhApp::Common
