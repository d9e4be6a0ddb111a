#include "controls/interactive/CommonDraggableSprite.h"

#include "common/AudioManager.h"
#include "controls/interactive/PixelHitTest.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

CommonDraggableSprite* CommonDraggableSprite::create() {
    return make<CommonDraggableSprite>();
}

CommonDraggableSprite::CommonDraggableSprite() {
    registerTouchHandlers();
}

void CommonDraggableSprite::leave() {
    targets.clear();  // one of them may hold this sprite
    BaseSprite::leave();
}

bool CommonDraggableSprite::isTouchInsideNode(const Touch& touch) {
    if (!containsWorldPoint(touch.location)) return false;
    if (alphaImagePath_ != imagePath) {
        alphaImagePath_ = imagePath;
        alphaImage_ = Image::fromFile(imagePath);
    }
    return isOpaqueAt(alphaImage_, *this, toLocal(touch.location), alphaThreshold);
}

// The one finger that holds the sprite; others neither move nor release it.
const Touch* CommonDraggableSprite::holder(const Touches& touches) const {
    auto found = std::ranges::find(touches, finger_, &Touch::id);
    return isDragging && found != touches.end() ? &*found : nullptr;
}

void CommonDraggableSprite::onTouchesBegan(const Touches& touches) {
    if (holder(touches)) settle();  // the release of this finger was never heard
    if (!touchEnabled || isDragging || !parent()) return;
    auto grip = std::ranges::find_if(touches, [this](const Touch& touch) { return isTouchInsideNode(touch); });
    if (grip == touches.end()) return;
    isDragging = true;
    finger_ = grip->id;
    setZ(DraggedZOrder);
    homePosition = position();
    touchOffset = parent()->toLocal(grip->location) - position();
    BaseSprite::onTouchesBegan(touches);
}

void CommonDraggableSprite::onTouchesMoved(const Touches& touches) {
    const Touch* touch = holder(touches);
    if (!touch || !touchEnabled) return;
    if (isDraggable && touchActive && parent()) setPosition(parent()->toLocal(touch->location) - touchOffset);
    BaseSprite::onTouchesMoved(touches);
}

void CommonDraggableSprite::onTouchesEnded(const Touches& touches) {
    if (!holder(touches)) return;
    if (restingZOrder > 0) setZ(restingZOrder);  // first: who hears of the drop may give it another
    if (touchEnabled) detectOverlapping(this);
    BaseSprite::onTouchesEnded(touches);
    isDragging = false;
    if (isDraggable) setPosition(homePosition);
}

void CommonDraggableSprite::onTouchesCancelled(const Touches& touches) {
    if (!holder(touches)) return;
    BaseSprite::onTouchesCancelled(touches);
    touchActive = false;
    settle();
}

void CommonDraggableSprite::settle() {
    isDragging = false;
    if (restingZOrder > 0) setZ(restingZOrder);
    if (isDraggable) setPosition(homePosition);
}

void CommonDraggableSprite::detectOverlapping(Node* sprite) {
    const auto snapshot = targets;
    for (const auto& target : snapshot) {
        if (!target || !target->parent()) continue;
        float overlap = useMeanOverlap ? DomUtils::spriteOverlapPercentage(target, sprite)
                                       : DomUtils::spriteSrcOverlapPercentage(target, sprite);
        bool isOver = overlap > overlapThreshold;
        if (target->name() != pegKey) {
            if (isOver) events().send(WrongPegMatchedEvent, this);
            continue;
        }
        logDetail("shadow matched " + std::to_string(overlap));
        if (!isOver) {
            events().send(LowOverlapEvent, this);
            continue;
        }
        AudioManager::getInstance()->playAudioFromId("effect_puzzle_piece_drop");
        touchEnabled = isDraggable = false;
        if (sprite->parent()) sprite->setPosition(sprite->parent()->toLocal(target->worldPosition()));
        animateCommonDraggableSprite(sprite);
        events().send(PegMatchedEvent, this);
        return;
    }
}

void CommonDraggableSprite::animateCommonDraggableSprite(Node*) {}

}  // namespace WhApp::Controls
