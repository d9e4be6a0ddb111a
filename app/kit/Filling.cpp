#include "kit/Filling.h"

#include "controls/interactive/SpriteFillUtils.h"

namespace WhApp::Controls {

bool fillRegion(Image* image, const Node* shownBy, Point world, Color4 color) {
    const Point at = shownBy->toLocal(world);
    const auto [width, height] = shownBy->contentSize();
    const float pixelsPerPoint = float(image->width()) / width;
    SpriteFillUtils filler(image);
    filler.fillMode = SpriteFillUtils::FreeFill;
    return filler.floodFillWithCoordinates({int(at.x * pixelsPerPoint), int((height - at.y) * pixelsPerPoint)}, color);
}

}  // namespace WhApp::Controls
