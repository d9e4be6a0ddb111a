/*
 * Spreads touches down a tree of sprites and keeps track of which finger holds which sprite. The
 * handlers call `childTouchDispatcher`, which calls the handlers of the children, and so on down.
 * `touchActive` and `finger_` together make up the hold: the dispatcher writes the finger first,
 * then the began handler sets the flag. An override that leaves the flag unset leaves the sprite
 * unheld.
 */
#include "common/BaseSprite.h"

namespace WhApp::Common {

BaseSprite* BaseSprite::create(std::string_view file) {
    return makeWith(new (std::nothrow) BaseSprite, [file](BaseSprite& sprite) { return sprite.initWithFile(file); });
}

void BaseSprite::registerTouchHandlers() {
    onTouches({.began = [this](const Touches& touches) { onTouchesBegan(touches); },
               .moved = [this](const Touches& touches) { onTouchesMoved(touches); },
               .ended = [this](const Touches& touches) { onTouchesEnded(touches); },
               .cancelled = [this](const Touches& touches) { onTouchesCancelled(touches); }});
}

void BaseSprite::onTouchesBegan(const Touches& touches) {
    touchActive = true;
    childTouchDispatcher(this, touches, TouchPhase::Began);
}

void BaseSprite::onTouchesMoved(const Touches& touches) {
    childTouchDispatcher(this, touches, TouchPhase::Moved);
}

void BaseSprite::onTouchesEnded(const Touches& touches) {
    // Where every finger is taken, an earlier one may lift while a later one holds the sprite, and
    // the hold must survive that.
    if (isHeldBy(touches.front())) touchActive = false;
    childTouchDispatcher(this, touches, TouchPhase::Ended);
}

void BaseSprite::onTouchesCancelled(const Touches& touches) {
    touchActive = false;
    childTouchDispatcher(this, touches, TouchPhase::Cancelled);
}

bool BaseSprite::isPixelTransparentAtLocation(Point world) const {
    if (!containsWorldPoint(world)) return true;
    const Rect cut = textureRect();
    const Image* image = texture() ? texture()->toImage() : nullptr;
    if (!image) return cut == Rect{};  // otherwise a solid rectangle
    const Point own = toLocal(world);
    const float across = own.x / contentSize().width, up = own.y / contentSize().height;
    const float pixelsPerPoint = float(image->width()) / texture()->size().width;
    // A cut that starts at x 100 and is 50 wide, touched at a fifth of its width with two pixels
    // to a point, gives column (100 + 10) * 2 = 220, or (100 + 40) * 2 = 280 when flipped.
    const int column = int((cut.minX() + cut.width * (isFlippedX() ? 1 - across : across)) * pixelsPerPoint);
    // Image rows count from the top and node heights from the bottom, hence `1 - up` for a picture
    // that isn't flipped.
    const int row = int((cut.minY() + cut.height * (isFlippedY() ? up : 1 - up)) * pixelsPerPoint);
    // Only an alpha of 0 is transparent, so the faintest edge counts as solid. A touch on the far
    // edge can land one past the image, so the bounds are asked first.
    return !image->contains(column, row) || image->pixel(column, row)[3] == 0;
}

bool BaseSprite::isHeldBy(const Touch& touch) const {
    // With -1 no parent has handed this sprite a finger yet, and whichever touch it hears counts
    // as its own.
    return touchActive && (finger_ == -1 || finger_ == touch.id);
}

void BaseSprite::childTouchDispatcher(Node* parent, const Touches& touches, TouchPhase phase) {
    const Touch& finger = touches.front();
    const Point point = parent->toLocal(finger.location);
    for (const Ref<Node>& child : parent->children()) {
        auto* sprite = dynamic_cast<BaseSprite*>(child.get());
        if (!sprite) continue;
        // Read before the handlers run, since they may clear `touchActive` and the cases below
        // need the state from before.
        const bool isHeld = sprite->isHeldBy(finger);
        const bool isUnderFinger = sprite->boundingBox().contains(point);
        const bool isFree = isHeld || !sprite->touchActive || sprite->takesEveryFinger();  // of other fingers' hold
        switch (phase) {
            case TouchPhase::Began:
                // A finger that lifted unheard, while the page took no touches, holds nothing.
                if (!isUnderFinger || (!isFree && events().isDown(sprite->finger_))) break;
                sprite->finger_ = finger.id;
                sprite->onTouchesBegan(touches);
                if (sprite->touchActive) events().take(sprite->finger_);
                break;
            case TouchPhase::Moved:
                if (isHeld || (isUnderFinger && isFree)) sprite->onTouchesMoved(touches);
                break;
            case TouchPhase::Ended:
                if (isUnderFinger && isFree) sprite->onTouchesEnded(touches);
                // Still needed after the handler: it may have been skipped, or overridden without
                // a call to the base one.
                if (isHeld) sprite->touchActive = false;
                break;
            case TouchPhase::Cancelled:
                if (isUnderFinger && isFree) sprite->onTouchesCancelled(touches);
                if (isHeld) sprite->touchActive = false;
                break;
        }
    }
}

}  // namespace WhApp::Common
