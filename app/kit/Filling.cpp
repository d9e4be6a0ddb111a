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

float whiteShare(const Image* image) {
    const int pixels = image->width() * image->height();
    int white = 0;
    for (const std::uint8_t* p = image->data(); p < image->data() + 4 * pixels; p += 4)
        white += std::min({p[0], p[1], p[2], p[3]}) == 255;
    return float(white) / float(pixels);
}

void onFill(Node* picture, std::function<void(Point world)> fill) {
    constexpr int Nobody = -1;
    const auto last = std::make_shared<int>(Nobody);
    const auto press = [=](const Touch& touch) {
        const bool isHit = picture->containsWorldPoint(touch.location);
        if (isHit) *last = touch.id;
        return isHit;
    };
    const auto forget = [=](const Touch& touch) {
        if (*last == touch.id) *last = Nobody;
    };
    const auto lift = [=](const Touch& touch) {
        if (*last == Nobody) return;
        forget(touch);
        fill(touch.location);
    };
    picture->onTouch({.began = press, .ended = lift, .cancelled = forget, .swallow = true});
}

}  // namespace WhApp::Controls
