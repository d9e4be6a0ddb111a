/*
 * Looks up a pattern and an item scale by count in one table, so places and scale fit each other
 * as long as both are asked for with the same count. calculatePositions turns the pattern's
 * fractions into points; the other position functions feed it a container's content size or
 * bounding box and, for the parent's space, shift the result. Points are appended, so a caller
 * that reuses a vector must clear it first.
 */
#include "controls/ui/EmbeddedSpriteContainer.h"

namespace WhApp::Controls {

namespace {

struct Pattern {
    float itemScale;
    std::vector<EmbeddedSpriteRatio::Ratio> places;
};

const Pattern& patternOf(int count) {
    static const Pattern patterns[] = {
        {1, {{0, 0}}},
        {1, {{-0.5f, 0}, {0.5f, 0}}},
        {0.7f, {{0, 0.5f}, {-0.5f, -0.5f}, {0.5f, -0.5f}}},
        {0.7f, {{-0.5f, 0.5f}, {0.5f, 0.5f}, {-0.5f, -0.5f}, {0.5f, -0.5f}}},
        {0.6f, {{-0.5f, 0.5f}, {0.5f, 0.5f}, {-0.5f, -0.5f}, {0.5f, -0.5f}, {0, 0}}},
        {0.6f, {{0, 0.5f}, {0, -0.5f}, {-0.66f, 0.5f}, {-0.66f, -0.5f}, {0.66f, 0.5f}, {0.66f, -0.5f}}},
        {0.5f, {{0, 0}, {0.66f, 0}, {-0.66f, 0}, {-0.4f, 0.5f}, {-0.4f, -0.5f}, {0.4f, 0.5f}, {0.4f, -0.5f}}},
        {0.5f,
         {{0, 0.3f},
          {0, -0.3f},
          {-0.66f, 0},
          {-0.66f, 0.5f},
          {-0.66f, -0.5f},
          {0.66f, 0},
          {0.66f, 0.5f},
          {0.66f, -0.5f}}},
        {0.5f,
         {{0, 0},
          {0, 0.5f},
          {0, -0.5f},
          {-0.66f, 0},
          {-0.66f, 0.5f},
          {-0.66f, -0.5f},
          {0.66f, 0},
          {0.66f, 0.5f},
          {0.66f, -0.5f}}},
    };
    // Row n - 1 serves n items. Counts are clamped, so 12 gets the nine-item row and 0 the
    // one-item row.
    return patterns[std::clamp(count, 1, int(std::size(patterns))) - 1];
}

}  // namespace

void EmbeddedSpriteContainer::calculatePositions(std::vector<Point>& positions, Size size, int count) {
    if (count < 1) return;
    auto [x, y] = size.center();
    // Half the size is both the centre and the unit: in 200 by 100, the place {-0.5, 0.5} gives
    // 100 - 50 and 50 + 25, so (50, 75).
    for (Point place : patternOf(count).places) positions.push_back({x + place.x * x, y + place.y * y});
}

void EmbeddedSpriteContainer::populatePositions(std::vector<Point>& positions, const Sprite* container, int count) {
    calculatePositions(positions, container->contentSize(), count);
}

void EmbeddedSpriteContainer::populateContainer(Sprite* container, std::string_view imagePath, int count) {
    std::vector<Point> positions;
    populatePositions(positions, container, count);
    for (Point position : positions) {
        Sprite* item = Sprite::create(imagePath);
        if (!item) return;
        item->setScale(getInnerItemScale(count));
        item->setPosition(position);
        container->add(item);
    }
}

void EmbeddedSpriteContainer::getAbsolutePositionsForInnerItem(std::vector<Point>& positions, const Sprite* container,
                                                               int count) {
    Size box = container->boundingBox().size();
    std::vector<Point> inside;
    calculatePositions(inside, box, count);
    // Takes the container's position for the middle of its box.
    for (Point position : inside) positions.push_back(container->position() - box.center() + position);
}

float EmbeddedSpriteContainer::getInnerItemScale(int count) {
    return patternOf(count).itemScale;
}

float EmbeddedSpriteContainer::getNextScale() {
    static int tenths = 0;
    // Counts in whole tenths so that rounding errors don't add up; both 0, the start, and 1 lead
    // to 10.
    tenths = tenths <= 1 ? 10 : tenths - 1;
    return float(tenths) / 10;
}

}  // namespace WhApp::Controls
