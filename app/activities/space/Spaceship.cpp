/*
 * Moves the ship between its lanes and gives the obstacles their pictures. The ship's lane is kept
 * in currentSlot_, from which both its resting place and its next step are worked out. An obstacle
 * can change its kind again and again, and isCollectable follows the kind drawn.
 */
#include "activities/space/Spaceship.h"

#include "activities/space/SpaceActivityBase.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr float LaneWidth = 100, AboveEdge = 20;
constexpr int BlinkTag = 2019, MeteoroidTag = 4096;
constexpr int LastMeteoroidFrame = 22;

constexpr std::string_view Meteoroid = "SpaceActivity/obstacles/meteoroid/soloar_meteoroid_{0}.png",
                           Ufo = "SpaceActivity/obstacles/extraterrestrial_object_ufo.png";
constexpr std::string_view Kinds[] = {Meteoroid, Ufo, SpaceActivityAssetStore::Star};

}  // namespace

// Slot 1 is the middle of the screen: at a width of 568 the slots 0, 1 and 2 lie at 184, 284 and
// 384.
float Spaceship::xOfSlot(int slot) {
    return onScreen(0.5f, 0).x + LaneWidth * float(slot - 1);
}

Spaceship::Spaceship()
    : ToggleSprite("SpaceActivity/spaceship/spaceship_fly_gameplay.png",
                   "SpaceActivity/spaceship/spaceship_fly_gameplay_2.png", 0.2f) {}

void Spaceship::reposition() {
    run(moveTo(4, {xOfSlot(currentSlot_), contentSize().height / 2 + AboveEdge}));
}

void Spaceship::changeSlot(int step) {
    const int slot = currentSlot_ + step;
    // A step of 1 from slot 2 gives 3 and is dropped here, before the sound and the move.
    if (slot < 0 || slot >= MaxSlotsForMovement) return;
    playSound("common/chrome/effects/effect_whoosh.mp3");
    currentSlot_ = slot;
    run(moveBy(0.1f, {LaneWidth * float(step), 0}));
}

void Spaceship::startBlinking() {
    run(forever(sequence(fadeOut(0.1f), fadeIn(0.1f))), BlinkTag);
}

void Spaceship::stopBlinking() {
    stopActions(BlinkTag);
    // The blinking can end in the middle of a fade, which would leave the ship half transparent.
    setOpacity(255);
}

ObstacleObject::ObstacleObject() {
    setTexture(Ufo);
}

void ObstacleObject::changeKind() {
    const std::string_view kind = anyOf(Kinds);
    isCollectable = kind == SpaceActivityAssetStore::Star;
    // The film of an earlier meteoroid would go on replacing the new picture.
    stopActions(MeteoroidTag);
    setTexture(filled(kind, 0));
    if (kind == Meteoroid) run(forever(film(Meteoroid, 0, LastMeteoroidFrame, 0.05f)), MeteoroidTag);
}

}  // namespace WhApp::ActivityCommon
