/*
 * Fills a region of one exact colour with a plain colour or a tiled texture. A tap is checked
 * first, then floodFill() takes a starting pixel from a stack, paints its whole horizontal span
 * and pushes one pixel for each run of the old colour directly above and below. Painted pixels no
 * longer match the old colour, and that alone marks them as done. Diagonal neighbours don't
 * connect.
 */
#include "controls/interactive/SpriteFillUtils.h"

#include "common/AudioManager.h"
#include "controls/interactive/ColorPicker.h"

#include <bit>
#include <cstring>

namespace WhApp::Common {

namespace {

// Whole pixels are compared and written as one word.
constexpr int PixelBytes = sizeof(std::uint32_t);

// A copy by memcpy needs no alignment of the row and breaks no aliasing rule.
std::uint32_t wordAt(const std::uint8_t* row, int x) {
    std::uint32_t word;
    std::memcpy(&word, row + x * PixelBytes, PixelBytes);
    return word;
}

std::string texturePathOf(Color4 color) {
    if (color == ColorPicker::GoldTexture) return "playground/fill_the_colors_objects/texture_gold.png";
    if (color == ColorPicker::BlueTexture) return "playground/fill_the_colors_objects/texture_blue.png";
    return {};
}

}  // namespace

Color4 SpriteFillUtils::getColor(Coordinate point) const {
    const std::uint8_t* pixel = picture_->pixel(point.x, point.y);
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

bool SpriteFillUtils::floodFillWithCoordinates(Coordinate point, Color4 color) {
    // A tap outside the picture leaves `seedRejected` and `targetHit` as they were.
    if (!picture_->contains(point.x, point.y)) return false;
    targetHit = false;
    const Color4 seed = getColor(point);
    // Has to be read before the fill, which paints over this pixel.
    const bool wasWhite = isWhite(point);
    seedRejected = seed.a != 255 || seed.rgb() == Color3::Black;
    if (seedRejected) return false;
    // This is the default mode, so nothing is painted until the owner sets another.
    if (fillMode == NothingFits) {
        AudioManager::getInstance()->playAudioFromId("voice_a_aa");
        return false;
    }
    floodFill(point, color);
    AudioManager::getInstance()->playAudioFromId("effect_water_drop");
    // floodFill() answers true even when its texture can't be read, so that case is sorted out
    // here.
    const bool lackedTexture = !texturePathOf(color).empty() && !texture_;
    return wasWhite && !lackedTexture;
}

bool SpriteFillUtils::floodFill(Coordinate point, Color4 color) {
    const Color4 seed = getColor(point);
    const bool isOutline = seed.r <= 2 && seed.g <= 2 && seed.b <= 2;
    if (seed.a == 0 || isOutline) return false;
    // Pixels painted in their own colour would go on matching `seedPixel_`, and the loop could
    // find them without end.
    if (color == seed) return true;
    // Both words keep the colour's bytes in memory order, as wordAt() does, so they can be
    // compared on a machine of either byte order.
    seedPixel_ = std::bit_cast<std::uint32_t>(seed);
    fillPixel_ = std::bit_cast<std::uint32_t>(color);
    const std::string texturePath = texturePathOf(color);
    texture_ = texturePath.empty() ? nullptr : Image::fromFile(texturePath);
    if (!texturePath.empty() && !texture_) {
        log("nothing to fill with: " + texturePath + " can't be read");
        return true;
    }

    Pending pending{{point}};
    Spans spans;
    while (!pending.empty()) {
        const FillQueueElement element = pending.back();
        pending.pop_back();
        if (getColor(element.point) != seed) continue;  // another span has reached it meanwhile
        // The walk west paints the starting pixel, so the walk east begins one further on. If that
        // paints nothing, it steps back and answers the starting pixel, and the span still has a
        // valid right end.
        const HorizontalSegment span{GreedyPaintHorizontalDirection(element.point, -1),
                                     GreedyPaintHorizontalDirection(eastOf(element.point), 1)};
        spans[element.point.y] = span;
        for (int dir : {-1, 1}) processVerticalParallelLineOfCurrentPointToQueue(element, span, pending, spans, dir);
    }
    return true;
}

Coordinate SpriteFillUtils::GreedyPaintHorizontalDirection(Coordinate from, int step) {
    std::uint8_t* row = picture_->pixel(0, from.y);
    const int edge = step < 0 ? -1 : picture_->width();
    int x = from.x;
    for (; x != edge && wordAt(row, x) == seedPixel_; x += step) {
        const std::uint32_t paint = texture_ ? texelAt({x, from.y}) : fillPixel_;
        std::memcpy(row + x * PixelBytes, &paint, PixelBytes);
    }
    // The loop stops one pixel too far: from 5 going west with 5 and 4 painted, x is 3 and the
    // answer is 4.
    return {x - step, from.y};
}

// The texture is tiled. A texel of the region's own colour is changed by a hair, or the fill would find it
// again for ever.
std::uint32_t SpriteFillUtils::texelAt(Coordinate point) const {
    const std::uint8_t* texel = texture_->pixel(point.x % texture_->width(), point.y % texture_->height());
    // The texture's own alpha is dropped, so the fill is opaque throughout.
    Color4 color{texel[0], texel[1], texel[2], 255};
    if (std::bit_cast<std::uint32_t>(color) == seedPixel_) color.b ^= 1;
    return std::bit_cast<std::uint32_t>(color);
}

void SpriteFillUtils::processVerticalParallelLineOfCurrentPointToQueue(const FillQueueElement& element,
                                                                       HorizontalSegment span, Pending& pending,
                                                                       const Spans& spans, int dir) const {
    // The row that this span came from holds nothing new when its own span had the same ends.
    const auto parent = element.point.y + dir == element.parentRow ? spans.find(element.parentRow) : spans.end();
    // A difference of one hides nothing. If the other row's span is 10 to 20 and this one 9 to 21,
    // then 9 and 21 over there are the very pixels that ended that span.
    const bool isKnown = parent != spans.end() && std::abs(parent->second.left.x - span.left.x) <= 1 &&
                         std::abs(parent->second.right.x - span.right.x) <= 1;
    if (!isKnown) pushRelativeHorizotalOfCurrentXInQueueNonGreedy(span, pending, dir);
}

void SpriteFillUtils::pushRelativeHorizotalOfCurrentXInQueueNonGreedy(HorizontalSegment span, Pending& pending,
                                                                      int dir) const {
    const int y = span.left.y + dir;
    if (y < 0 || y >= picture_->height()) return;
    const std::uint8_t* row = picture_->pixel(0, y);
    bool isInRun = false;
    for (int x = span.left.x; x <= span.right.x; ++x) {
        const bool belongs = wordAt(row, x) == seedPixel_;
        // One pixel stands for a whole run: under a span from 2 to 10, runs at 3 to 5 and 8 to 9
        // push 3 and 8. A run that reaches beyond the span is followed to its ends when it is
        // painted.
        if (belongs && !isInRun) pending.push_back({{x, y}, span.left.y});
        isInRun = belongs;
    }
}

}  // namespace WhApp::Common
