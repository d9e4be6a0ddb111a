/*
 * Each thing builds its picture in init, takes touches through initializeCustom, and ends in
 * resolve, which sends its record to the manager. Waste needs a single tap, rock has to be rubbed
 * until little of it is left.
 */
#include "activities/whale/ObstacleSprites.h"

#include "kit/kit.h"

namespace WhApp::ActivityCommon {

namespace {
constexpr float CrumblesBelowPercent = 20;
}

BaseObstacleSprite::BaseObstacleSprite(const WhaleActivityObjectDataSchema& data) : data(data) {}

bool BaseObstacleSprite::init() {
    loadView();
    // What can be cleared but doesn't block the way listens from the start; a blocker waits for
    // the manager to call this.
    if (data.isObstacle && !data.pathBlocker) initializeCustom();
    DomUtils::setSelector(this, data.objectId);
    return true;
}

void BaseObstacleSprite::loadView() {
    setTexture(data.imgSrc);
    setScale(data.scale);
}

void BaseObstacleSprite::resolve() {
    // The listeners go first, so that a second touch can't report the same obstacle again.
    removeListeners();
    events().send(WhaleActivityConstants::ObstacleResolvedEvent, &data);
}

// --- waste

void ObstacleSpriteMatch::initializeCustom() {
    auto pushAway = [this] {
        playSound("whale_activity_push_waste");
        run(fadeOut(1));
        resolve();
    };
    onTap(this, pushAway, {.when = Tap::ReleasedAnywhere, .swallow = false});
}

// --- rock

void ObstacleSpriteScratch::loadView() {
    scratchCanvas = ScratchCover::create(data.imgSrc);
    setContentSize(scratchCanvas->contentSize());
    scratchCanvas->setPosition(contentSize().center());
    add(scratchCanvas);
}

void ObstacleSpriteScratch::initializeCustom() {
    auto crumbleIfThin = [this](const Touch&) {
        // Checked when the finger lifts. With 80 percent clear, 20 are left and the rock stays;
        // with 81 it crumbles.
        if (calculateScratchPercentage() >= CrumblesBelowPercent) return;
        scratchCanvas->remove();
        resolve();
    };
    onTouch({.began = [this](const Touch& touch) { return containsWorldPoint(touch.location); },
             .moved = [this](const Touch& touch) { scratchCanvas->rub(touch.previousLocation, touch.location); },
             .ended = crumbleIfThin,
             .swallow = false});
}

float ObstacleSpriteScratch::calculateScratchPercentage() const {
    return 100 - scratchCanvas->percentClear();
}

}  // namespace WhApp::ActivityCommon
