#include "kit/Filling.h"

#include "controls/interactive/SpriteFillUtils.h"

namespace WhApp::Controls {

bool fillRegion(Image* image, Sprite* shownBy, Point world, Color4 color) {
    const Point at = shownBy->toLocal(world);
    const Size size = shownBy->contentSize();
    const float pixelsPerPoint = float(image->width()) / size.width;
    SpriteFillUtils filler(image);
    filler.fillMode = SpriteFillUtils::FreeFill;
    const bool wasWhite = filler.floodFillWithCoordinates(
        {int(at.x * pixelsPerPoint), int((size.height - at.y) * pixelsPerPoint)}, color);
    shownBy->setTexture(Texture::fromImage(image));
    shownBy->setContentSize(size);
    return wasWhite;
}

}  // namespace WhApp::Controls
