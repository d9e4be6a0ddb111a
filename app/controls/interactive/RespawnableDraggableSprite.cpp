/*
 * Handles a tray item's drag from press to drop. A drop goes to detectOverlapping(), which looks
 * for a target of the right name under the finger. On a match it locks this item, has respawn()
 * place it and put a new one into the tray, and then sends the event. The drop handler learns of
 * the match only through `isDraggable`, which the match clears.
 */
#include "controls/interactive/RespawnableDraggableSprite.h"

#include "common/AudioManager.h"
#include "controls/interactive/CommonDraggableSprite.h"
#include "controls/interactive/PixelHitTest.h"
#include "controls/interactive/Touches.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

RespawnableDraggableSprite* RespawnableDraggableSprite::create() {
    return make<RespawnableDraggableSprite>();
}

RespawnableDraggableSprite::RespawnableDraggableSprite() {
    auto pickUp = [this](const Touch&) {
        isDragging = true;
        setZ(DraggedZOrder);
        // Without a home from the owner, the place of the first press becomes it. `missed`
        // dereferences it unchecked, so it has to be set by then.
        if (!homePosition) homePosition = position();
    };
    auto letGo = [this] {
        isDragging = false;
        if (restingZOrder > 0) setZ(restingZOrder);
    };
    auto drop = [this](const Touch& touch) {
        detectOverlapping(this, touch);
        if (!isDraggable) setScale(restScale);
        // True tells of a match. An override of detectOverlapping() has to clear `isDraggable` for
        // its match to count here.
        return !isDraggable;
    };
    onDrag(this, {.allowed = [this] { return touchEnabled; },
                  .follows = [this] { return isDraggable; },
                  .began = pickUp,
                  .released = letGo,
                  .dropped = drop,
                  .missed = [this] { setPosition(*homePosition); },
                  .goesHome = false});
}

void RespawnableDraggableSprite::leave() {
    targets.clear();  // one of them may hold this sprite
    BaseSprite::leave();
}

bool RespawnableDraggableSprite::isTouchInsideNode(const Touch& touch, const SpriteReferenceSchema& target) {
    constexpr int leastAlpha = 50;
    return target.sprite && target.sprite->containsWorldPoint(touch.location) &&
           isOpaqueAt(Image::fromFile(target.imagePath), *target.sprite, target.sprite->toLocal(touch.location),
                      leastAlpha);
}

void RespawnableDraggableSprite::detectOverlapping(Node* sprite, const Touch& touch) {
    // The loop holds a reference into the list while a match runs other code, and leave() clears
    // `targets`; the copy outlasts that.
    const auto snapshot = targets;
    for (const auto& target : snapshot) {
        if (!target.sprite || !target.sprite->parent() || target.sprite->name() != pegKey) continue;
        // The finger has to be on a pixel of the target with an alpha of at least 50, but only
        // within this sprite's rectangle.
        if (!isTouchInsideNode(touch, target) || !isTouchInsideNode(touch)) continue;
        AudioManager::getInstance()->playAudioFromId("effect_puzzle_piece_drop");
        logDetail("shadow matched");
        touchEnabled = isDraggable = false;
        respawn(target.sprite);
        animateRespawnableDraggableSprite(sprite);
        events().send(PegMatchedEvent, this);
        return;
    }
}

void RespawnableDraggableSprite::animateRespawnableDraggableSprite(Node*) {}

void RespawnableDraggableSprite::respawn(Node* target) {
    constexpr int zOnTarget = 20000;
    // Taken before the move, since the fresh item belongs in the tray whatever this one's parent
    // is afterwards.
    Ref<Node> tray = parent();
    if (!tray || !target) return;
    // An item dropped while still growing, say at 0.4 on its way to 1, passes on 1. Only an item
    // that wasn't respawned itself falls back on its present scale.
    const float scale = grownScale_.value_or(this->scale());
    stopActions();  // it may still be growing
    moveOver(target, zOnTarget);

    RespawnableDraggableSprite* fresh = create();
    if (!fresh) return;
    fresh->initWithFile(imagePath);
    fresh->isDraggable = true;
    fresh->imagePath = imagePath;
    fresh->pegKey = pegKey;
    // The fresh item looks for the same targets, so one target can be matched again and again.
    fresh->targets = targets;
    fresh->restScale = restScale;
    fresh->restingZOrder = restingZOrder;
    fresh->homePosition = homePosition;
    if (homePosition) fresh->setPosition(*homePosition);
    DomUtils::setSelector(fresh, DomUtils::getSelector(this));
    fresh->grownScale_ = scale;
    fresh->setScale(0);
    tray->add(fresh, restingZOrder);
    fresh->run(scaleTo(1.5f, scale));
}

}  // namespace WhApp::Controls
