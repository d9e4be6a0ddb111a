#include "controls/interactive/RespawnableDraggableSprite.h"

#include "common/AudioManager.h"
#include "controls/interactive/CommonDraggableSprite.h"
#include "controls/interactive/PixelHitTest.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

RespawnableDraggableSprite* RespawnableDraggableSprite::create() {
    return make<RespawnableDraggableSprite>();
}

RespawnableDraggableSprite::RespawnableDraggableSprite() {
    onTouch({.began = [this](const Touch& touch) { return onTouchBegan(touch); },
             .moved = [this](const Touch& touch) { onTouchMoved(touch); },
             .ended = [this](const Touch& touch) { onTouchEnded(touch); },
             .cancelled = [this](const Touch& touch) { onTouchCancelled(touch); }});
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

bool RespawnableDraggableSprite::onTouchBegan(const Touch& touch) {
    bool isHeld = isDragging && finger_ != touch.id;
    if (isHeld || !parent() || !isTouchInsideNode(touch)) return false;
    touchActive = isDragging = true;
    finger_ = touch.id;
    setZ(DraggedZOrder);
    if (!homePosition) homePosition = position();
    touchOffset = parent()->toLocal(touch.location) - position();
    return true;
}

void RespawnableDraggableSprite::onTouchMoved(const Touch& touch) {
    if (touchEnabled && isDragging && isDraggable && parent())
        setPosition(parent()->toLocal(touch.location) - touchOffset);
}

void RespawnableDraggableSprite::onTouchEnded(const Touch& touch) {
    touchActive = false;
    if (restingZOrder > 0) setZ(restingZOrder);
    if (touchEnabled && isDragging) detectOverlapping(this, touch);
    isDragging = false;
    if (!isDraggable)
        setScale(restScale);
    else if (homePosition)
        setPosition(*homePosition);
}

void RespawnableDraggableSprite::onTouchCancelled(const Touch& touch) {
    isDragging = false;  // so it goes home unjudged
    onTouchEnded(touch);
}

void RespawnableDraggableSprite::detectOverlapping(Node* sprite, const Touch& touch) {
    const auto snapshot = targets;
    for (const auto& target : snapshot) {
        if (!target.sprite || !target.sprite->parent() || target.sprite->name() != pegKey) continue;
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
    Ref<Node> tray = parent();
    if (!tray || !target) return;
    const float scale = grownScale_.value_or(this->scale());
    stopActions();  // it may still be growing
    moveOver(target, zOnTarget);

    RespawnableDraggableSprite* fresh = create();
    if (!fresh) return;
    fresh->initWithFile(imagePath);
    fresh->isDraggable = true;
    fresh->imagePath = imagePath;
    fresh->pegKey = pegKey;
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
