/*
 * Takes a loose part from waiting, through being held, to being settled on a shadow. onDrag drives
 * it: pickUp grows the part, detectOverlapping looks for a match after each move, and flyHome
 * answers a miss. A match settles the part in the middle of the drag and clears isDraggable, which
 * flyHome checks. The flight and the changes of size share MotionTag, by which the next state
 * stops what the last one began.
 */
#include "activities/kit/DraggableSprite.h"

#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "kit/kit.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr int HeldZ = Node::Topmost - 100;
constexpr int MotionTag = 3579;  // of the flight home, and of all that changes its size
constexpr float GrowSeconds = 0.5f, PulseScale = 1.2f;
constexpr float SnapPercent = 50;

std::string dropSoundOf(const PartsList& part) {
    if (part.isTyre()) return "effect_tyre_fitting";
    return part.dropAudioFile.empty() ? "effect_puzzle_piece_drop" : part.dropAudioFile;
}

Action idleAnimation(const PartsList& part, std::string_view kind) {
    const Point bounce{part.bounceX, part.bounceY};
    if (kind == "frameAnimation" && !part.frames.empty())
        return forever(animate({part.frames.begin(), part.frames.end()}, part.frameInterval));
    if (kind == "rotate") return forever(rotateBy(0.1f, part.rotationAngle));
    if (kind == "blink") return forever(sequence(fadeOut(0.6f), fadeIn(0.6f)));
    // Goes out and back by the same amount, so the part doesn't drift: with a bounce of (0, 10) it
    // sinks 10 points and rises 10 again, once a second.
    if (kind == "bouncing") return forever(sequence(moveBy(0.5f, -bounce), moveBy(0.5f, bounce)));
    return {};
}

}  // namespace

// partData is declared before restingScale_ and so is filled first; the scale must be read from
// it, as `part` has been moved from by then.
DraggableSprite::DraggableSprite(PartsList part) : partData(std::move(part)), restingScale_(partData.scale) {
    setTexture(partData.imageUri);
    onDrag(this, {.allowed = [this] { return isDraggable; },
                  .began = [this](const Touch&) { pickUp(); },
                  .moved = [this](const Touch&) { detectOverlapping(); },
                  .missed = [this] { flyHome(); },
                  .goesHome = false,
                  .heldZ = HeldZ});
}

void DraggableSprite::waitAt(Point home) {
    setPosition(homePosition_ = home);
}

void DraggableSprite::shrinkToFit(Size room) {
    // The part never waits larger than its record's scale: with a scale of 1, a fit of 0.6 gives
    // 0.6 and a fit of 1.4 gives 1.
    restingScale_ = std::min(partData.scale, Utilities::getScaleF(contentSize(), room));
    run(scaleTo(GrowSeconds, restingScale_), MotionTag);
}

std::vector<Sprite*> DraggableSprite::freeShadows() const {
    std::vector<Sprite*> shadows = shadowSprites;
    // Only the copy is thinned out; shadowSprites keeps the shadows of the other parts.
    std::erase_if(shadows, [this](Sprite* shadow) { return shadow->name() != partData.imageUri; });
    return shadows;
}

void DraggableSprite::pulse() {
    if (!isTouched_) run(sequence(scaleTo(1, PulseScale * restingScale_), scaleTo(1, restingScale_)), MotionTag);
}

void DraggableSprite::animateDraggableSprite() {
    for (const std::string& kind : partData.animationType) run(idleAnimation(partData, kind));
}

// --- the drag

void DraggableSprite::pickUp() {
    isTouched_ = true;
    stopActions(MotionTag);
    run(scaleTo(GrowSeconds, partData.scale), MotionTag);
}

void DraggableSprite::flyHome() {
    isTouched_ = false;
    // A part that has settled during this drag must stay in its place.
    if (!isDraggable) return;
    stopActions(MotionTag);
    run(together(moveTo(flightSeconds, homePosition_), scaleTo(GrowSeconds, restingScale_)), MotionTag);
}

void DraggableSprite::detectOverlapping() {
    for (Sprite* shadow : freeShadows()) {
        if (!covers(shadow)) continue;
        playSound(dropSoundOf(partData));
        logDetail("shadow matched");
        settleOn(shadow);
        // Sent last, when the part is already in place, and the loop ends here so that one part
        // can't take two shadows.
        return events().send(PegMatchedEvent);
    }
}

// As large as it will be in its place: a quick hand is there before it has grown.
bool DraggableSprite::covers(const Sprite* shadow) const {
    const Rect seen = worldBox();
    // Seen 80 wide at scale 0.8, with a record's scale of 1, the part counts as 100 wide, round
    // the same middle.
    const Size grown = seen.size() * (partData.scale / scale());
    return DomUtils::rectSrcOverlapPercentage(shadow->worldBox(), {seen.center() - grown.center(), grown}) >
           SnapPercent;
}

void DraggableSprite::settleOn(Sprite* shadow) {
    isDraggable = false;
    removeListeners();
    // Growth that is still running would overwrite the scale set next.
    stopActions(MotionTag);
    setScale(partData.scale);
    setZ(shadow->z());
    // The place is copied as it stands, so part and shadow need parents with the same coordinates.
    setPosition(shadow->position());
    // freeShadows goes by the name; without its picture's name this shadow is no longer offered to
    // a like part.
    shadow->setName("");
    shadow->setOpacity(0);
}

}  // namespace WhApp::ActivityCommon
