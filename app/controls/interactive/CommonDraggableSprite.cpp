/*
 * Judges where a dragged picture was let go. The constructor hands `onDrag` small functions that
 * read the sprite's flags anew at each call, so the owner can change them between touches. A drop
 * goes to `detectOverlapping`, which measures the sprite against its targets and sends the outcome
 * as events. A match clears `touchEnabled` and `isDraggable`; through these flags it ends the
 * dragging and leaves the sprite on its peg.
 */
#include "controls/interactive/CommonDraggableSprite.h"

#include "common/AudioManager.h"
#include "controls/interactive/PixelHitTest.h"
#include "controls/interactive/Touches.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

CommonDraggableSprite* CommonDraggableSprite::create() {
    return make<CommonDraggableSprite>();
}

CommonDraggableSprite::CommonDraggableSprite() {
    auto pickUp = [this](const Touch&) {
        isDragging = true;
        homePosition = position();
        setZ(DraggedZOrder);
    };
    auto letGo = [this] {
        isDragging = false;
        if (restingZOrder > 0) setZ(restingZOrder);  // first: who hears of the drop may give it another
    };
    auto drop = [this](const Touch&) {
        if (touchEnabled) detectOverlapping(this);
        return false;  // its owner may let it be moved again
    };
    auto goHome = [this] {
        if (isDraggable) setPosition(homePosition);
    };
    onDrag(this, {.allowed = [this] { return touchEnabled; },
                  .grips = [this](const Touch& touch) { return isTouchInsideNode(touch); },
                  .follows = [this] { return touchEnabled && isDraggable; },
                  .began = pickUp,
                  .released = letGo,
                  .dropped = drop,
                  .missed = goHome,
                  .goesHome = false});
}

void CommonDraggableSprite::leave() {
    targets.clear();  // one of them may hold this sprite
    BaseSprite::leave();
}

bool CommonDraggableSprite::isTouchInsideNode(const Touch& touch) {
    if (!containsWorldPoint(touch.location)) return false;
    // Reads the picture again only when `imagePath` differs from the one last read.
    if (alphaImagePath_ != imagePath) {
        alphaImagePath_ = imagePath;
        alphaImage_ = Image::fromFile(imagePath);
    }
    return isOpaqueAt(alphaImage_, *this, toLocal(touch.location), alphaThreshold);
}

void CommonDraggableSprite::detectOverlapping(Node* sprite) {
    // Who hears an event may change `targets`; the copy keeps the loop valid and its nodes alive.
    const auto snapshot = targets;
    for (const auto& target : snapshot) {
        if (!target || !target->parent()) continue;
        float overlap = useMeanOverlap ? DomUtils::spriteOverlapPercentage(target, sprite)
                                       : DomUtils::spriteSrcOverlapPercentage(target, sprite);
        // Exactly 20 percent against a threshold of 20 is still a miss.
        bool isOver = overlap > overlapThreshold;
        if (target->name() != pegKey) {
            // The search goes on: one drop may report several wrong pegs and still match a later
            // target.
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
        // Target and sprite may have different parents, so the place is carried over in world
        // coordinates.
        if (sprite->parent()) sprite->setPosition(sprite->parent()->toLocal(target->worldPosition()));
        animateCommonDraggableSprite(sprite);
        events().send(PegMatchedEvent, this);
        return;
    }
}

void CommonDraggableSprite::animateCommonDraggableSprite(Node*) {}

}  // namespace WhApp::Controls
