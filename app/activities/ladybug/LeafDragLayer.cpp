/*
 * Places the pegs and holes that a subclass has put into the two lists, and lets each peg be
 * dragged. A drop looks for a hole with the peg's selector, shrinks the peg there and counts down
 * to the end. Both lists must be full before renderPairs, which takes the count from them.
 */
#include "activities/ladybug/LeafDragLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr int HoleZ = 2, PegZ = 3;

}  // namespace

void LeafDragLayer::renderPairs(const std::vector<Point>& holePlaces, const std::vector<Point>& pegPlaces) {
    for (std::size_t i = 0; Sprite * hole : holeSprites) {
        hole->setPosition(holePlaces[i++]);
        contentNode->add(hole, HoleZ, "hole");
    }
    for (std::size_t i = 0; Sprite * peg : pegSprites) {
        peg->setPosition(pegPlaces[i++]);
        contentNode->add(peg, PegZ, "peg");
        enableTouchBehavior(peg);
    }
    pegsLeft = pegSprites.size();
}

void LeafDragLayer::enableTouchBehavior(Sprite* peg) {
    onDrag(peg, {.dropped = [this, peg](const Touch&) { return drop(peg); },
                 .missed = [] { playSound("effect_card_flip"); },
                 .homeSeconds = 0.5f,
                 .swallow = false});
}

bool LeafDragLayer::drop(Sprite* peg) {
    const Sprite* hole = findMatch(peg);
    if (!hole) return false;
    // The peg shrinks to nothing but stays in pegSprites, so the list's size doesn't tell how many
    // are left; pegsLeft does.
    peg->run(sequence(moveTo(0.2f, hole->position()), wait(0.1f), scaleTo(0.2f, 0)));
    playSound("effect_drop");
    if (--pegsLeft == 0) onActivityComplete();
    return true;
}

// Holes are tried in list order. A peg that overlaps a wrong hole 0 and its own hole 1 causes one
// onWrongDrop and still lands, while a wrong hole 2 isn't reached.
Sprite* LeafDragLayer::findMatch(const Sprite* peg) {
    for (Sprite* hole : holeSprites) {
        if (!overlaps(peg, hole)) continue;
        if (DomUtils::getSelector(hole) == DomUtils::getSelector(peg)) return hole;
        onWrongDrop();
    }
    return nullptr;
}

}  // namespace WhApp::ActivityCommon
