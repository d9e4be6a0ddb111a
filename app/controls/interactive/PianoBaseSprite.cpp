/*
 * Passes each phase of a touch from a sprite to the piano sprites directly on it, through one
 * dispatcher that takes the handler as a member pointer. The handlers are virtual, so a subclass's
 * override runs in place of the base version, which would go down another level. A separate test
 * draws the sprite to learn whether it shows anything at a point.
 */
#include "controls/interactive/PianoBaseSprite.h"

namespace WhApp::Common {

PianoBaseSprite* PianoBaseSprite::create(std::string_view file) {
    return makeWith(new (std::nothrow) PianoBaseSprite,
                    [file](PianoBaseSprite& sprite) { return sprite.initWithFile(file); });
}

void PianoBaseSprite::registerTouchHandlers() {
    // A cancelled touch ends like a lifted one, so that `touchActive` doesn't stay set.
    const auto ended = [this](const Touches& touches) { onTouchesEnded(touches); };
    onTouches({.began = [this](const Touches& touches) { onTouchesBegan(touches); },
               .moved = [this](const Touches& touches) { onTouchesMoved(touches); },
               .ended = ended,
               .cancelled = ended});
}

void PianoBaseSprite::onTouchesBegan(const Touches& touches) {
    touchActive = true;
    childTouchDispatcher(this, touches, &PianoBaseSprite::onTouchesBegan);
}

void PianoBaseSprite::onTouchesMoved(const Touches& touches) {
    childTouchDispatcher(this, touches, &PianoBaseSprite::onTouchesMoved);
}

void PianoBaseSprite::onTouchesEnded(const Touches& touches) {
    touchActive = false;
    childTouchDispatcher(this, touches, &PianoBaseSprite::onTouchesEnded);
}

void PianoBaseSprite::childTouchDispatcher(Node* parent, const Touches& touches, TouchOperation operation) {
    if (touches.empty()) return;
    for (const Ref<Node>& child : parent->children()) {
        if (auto* sprite = dynamic_cast<PianoBaseSprite*>(child.get())) (sprite->*operation)(touches);
    }
}

bool PianoBaseSprite::isPixelTransparentAtLocation(Point world) {
    if (!containsWorldPoint(world)) return true;
    // A canvas of one point, over which the sprite is laid so that the place in question falls on it.
    const Point home = position();
    // A sprite at (100, 50) asked about (110, 60) in its parent's space moves to (-9.5, -9.5),
    // which brings that place to (0.5, 0.5), the middle of the one pixel.
    setPosition(home - (parent() ? parent()->toLocal(world) : world) + Point(0.5f, 0.5f));
    RenderTarget* canvas = RenderTarget::create(1, 1);
    canvas->stamp(this);
    setPosition(home);
    return canvas->pixel(0, 0).a == 0;
}

}  // namespace WhApp::Common
