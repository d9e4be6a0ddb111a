// Shows one to nine copies of a small picture in a container, in patterns like those of dice, so that a
// child can count them at a glance.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

struct EmbeddedSpriteRatio {
    using Ratio = Point;  // an item's place from the container's centre, in halves of its size
};

class EmbeddedSpriteContainer {
public:
    static EmbeddedSpriteRatio::Ratio createRatio(float x, float y) { return {x, y}; }
    // Appends the items' places in a container of this size, counted from its lower-left corner.
    static void calculatePositions(std::vector<Point>& positions, Size size, int count);
    // The same for a container, in its own space.
    static void populatePositions(std::vector<Point>& positions, const Sprite* container, int count);
    static void populateContainer(Sprite* container, std::string_view imagePath, int count);
    // The places in the space of the container's parent, for items that fly in or out.
    static void getAbsolutePositionsForInnerItem(std::vector<Point>& positions, const Sprite* container, int count);
    static float getInnerItemScale(int count);
    // 1, 0.9 ... 0.1 and round again, for the whole process.
    static float getNextScale();
};

}  // namespace WhApp::Controls
