// What letting go of a sprite means: it fell into its hole, took a step along its path, was joined to its
// partner, or flies home.
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

namespace {

// Judges a sprite at the moment it is let go. `processHoleSprites` tries the roles that the
// record's attributes give it, and each role either accepts the drop, locks the sprite and sets it
// moving, or calls the hooks for a wrong answer. Lines between partners are judged apart from
// that, by `processMatchingPair`. Accepted drops end in the callback from
// `getOnHoleMoveActionCallback`, which decides between carrying on and ending the quiz. That
// decision rests on `solutionSet` and on the flags in `arrivals_`, so the order in which sprites
// leave the set and callbacks are made matters throughout.
bool has(const AttributeSpriteSchema* record, const char* key) {
    return record->attributes.contains(key);
}

// The percentage of overlap that a record asks for.
float neededOverlap(const AttributeSpriteSchema* record, const char* key, int otherwise) {
    // The text goes through `atoi`, so "25" gives 25, and text that doesn't begin with a number
    // gives 0.
    const auto own = record->attributes.find(key);
    return float(own == record->attributes.end() ? otherwise : std::atoi(own->second.c_str()));
}

void takeOutOfHand(AttributeQuizBaseSprite* sprite) {
    sprite->isTouchable = false;  // a tap would be judged as a drop on a hole that is taken
    sprite->isDraggable = false;
    sprite->floatsUp = false;
    sprite->pressActions.clear();
    sprite->releaseActions.clear();
    sprite->stopActions(Utilities::HintZoomTag);  // it would bring back the size outside the hole
}

// The peg changes places with the tile that lay in its cell.
void swapWithTile(const Node* layer, AttributeQuizBaseSprite* peg) {
    // Gives a pointer into the sprite's own list, not a copy, so that the swap at the end changes
    // both homes. Null for a node that is no quiz sprite or has no home.
    auto homeOf = [](Node* node) -> Point* {
        AttributeQuizBaseSprite* sprite = AttributeQuizBaseSprite::of(node);
        return sprite && !sprite->homePositions.empty() ? &sprite->homePositions.front() : nullptr;
    };
    const Point* cell = nullptr;
    for (Node* mask : DomUtils::querySelectorAll(layer, "masks")) {
        if (mask->boundingBox().contains(peg->position())) cell = homeOf(mask);
    }
    Node* tile = nullptr;
    for (Node* candidate : DomUtils::querySelectorAll(layer, "tiles")) {
        const Point* home = homeOf(candidate);
        // The points are compared exactly, so a tile is found only if its home has the very same
        // coordinates as that of the mask.
        if (cell && home && *home == *cell) tile = candidate;
    }
    if (!tile || !homeOf(peg)) return;
    // The tile must get its goal before the swap. With the peg at home in A and the tile in B, the
    // tile jumps to A, and then the peg's home becomes B and the tile's A. The other way round it
    // would jump to B, where it already lies.
    tile->run(jumpTo(0.5f, *homeOf(peg), 0, 1));
    std::swap(*homeOf(peg), *homeOf(tile));
}

}  // namespace

// True for pegs as well as for holes, since both carry the key. A sprite without a record is
// neither.
bool AttributeBasedQuizLayer::isHoleSprite(const AttributeQuizBaseSprite* sprite) const {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
    return record && (has(record, DarkHoleKey) || has(record, PegHoleKey) || has(record, VmPegHoleKey) ||
                      has(record, SequenceHoleKey));
}

bool AttributeBasedQuizLayer::IsDropedOnHole(const AttributeQuizBaseSprite* sprite) const {
    return sprite->targetNode && DomUtils::distance(sprite, sprite->targetNode) < 20;
}

// Any touch of any reference sprite counts, even of the right hole, so ask only after a fit has
// been ruled out.
bool AttributeBasedQuizLayer::isDropedOverWrongHole(const AttributeQuizBaseSprite* sprite) const {
    return std::ranges::any_of(
        referenceSprites, [sprite](const auto& hole) { return DomUtils::spriteOverlapPercentage(sprite, hole) > 0; });
}

// The limit itself is enough: without an attribute of its own a peg fits at 60 percent, but not at
// 59. The peg must have a record.
bool AttributeBasedQuizLayer::isInHole(const AttributeQuizBaseSprite* peg, const AttributeQuizBaseSprite* hole) const {
    return DomUtils::spriteOverlapPercentage(peg, hole) >=
           neededOverlap(AttributeSpriteSchema::of(peg), PegHoleOverlapKey, 60);
}

bool AttributeBasedQuizLayer::processHoleSprites(AttributeQuizBaseSprite* sprite) {
    // The reference keeps the record alive while the steps below call the game's hooks, as it is
    // read again after them.
    const Ref<AttributeSpriteSchema> record = AttributeSpriteSchema::of(sprite);
    // A record may have several roles; the first that fails ends the judging, and with none of
    // them the result is true.
    if (has(record, DarkHoleKey) && !processDarkHole(sprite)) return false;
    if ((has(record, PegHoleKey) || has(record, VmPegHoleKey)) && !processPegHole(sprite)) return false;
    return !has(record, SequenceHoleKey) || processSequentialHoles(sprite);
}

bool AttributeBasedQuizLayer::processPegHole(AttributeQuizBaseSprite* sprite) {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
    // Starts from the hole that is already the target, and only a larger overlap replaces it. With
    // 30 percent on the target and peers at 30 and 45, the one at 45 wins; a tie changes nothing.
    float best = sprite->targetNode ? DomUtils::spriteOverlapPercentage(sprite, sprite->targetNode) : 0;
    for (AttributeQuizBaseSprite* hole : sprite->peerSprites) {
        const float overlap = DomUtils::spriteOverlapPercentage(sprite, hole);
        if (overlap <= best) continue;
        best = overlap;
        sprite->targetNode = hole;
    }
    AttributeQuizBaseSprite* hole = sprite->targetNode;
    if (!hole || hole->isDone || !isInHole(sprite, hole)) {
        // Under the finger a piece grows over its neighbours, so one that was only touched is on no hole.
        constexpr float Trembling = 10;
        // A peg let go 8 units from home returns without a word; at 11 units, touching some hole,
        // it counts as a wrong answer. A peg without a home has always left.
        const bool hasLeft =
            sprite->homePositions.empty() || sprite->position().distanceTo(sprite->homePositions.front()) > Trembling;
        if (hasLeft && isDropedOverWrongHole(sprite)) {
            onDropOverWrongHole(sprite);
            onNonSolutionSpriteClicked(sprite);
        }
        sprite->spriteMoveAction();
        return false;
    }
    takeOutOfHand(sprite);
    // Set at the drop and not at the arrival, so a second peg is refused while this one is still
    // on its way.
    hole->isDone = true;
    // A `settledRotation` of -1 stands for "none given", and the peg then turns to its usual
    // rotation.
    sprite->run(rotateTo(0.2f, float(record->settledRotation == -1 ? record->rotation : record->settledRotation)));
    sprite->spriteFinalMoveAction();
    // `isLastSolution` is worked out now, while the sprite can still be in `solutionSet`, and not
    // when the callback comes. The wait runs on the layer, so stopping the sprite's own actions
    // doesn't cancel it.
    run(sequence(wait(0.1f), getOnHoleMoveActionCallback(sprite, isLastSolution(sprite))));
    if (has(record, SwapHoleKey)) swapWithTile(this, sprite);
    return true;
}

bool AttributeBasedQuizLayer::processDarkHole(AttributeQuizBaseSprite* sprite) {
    AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
    const float needed = neededOverlap(record, PegHoleOverlapKey, 50);
    AttributeQuizBaseSprite* hole = nullptr;
    // Takes the first hole with a free cell, not the best covered one. Here the limit must be
    // exceeded: exactly 50 percent is a miss.
    for (AttributeQuizBaseSprite* peer : record->peerSprites) {
        if (AttributeSpriteSchema::of(peer)->targetPositions.empty()) continue;
        if (DomUtils::spriteSrcOverlapPercentage(sprite, peer) <= needed) continue;
        hole = peer;
        break;
    }
    if (!hole) {
        // There is no allowance for small movements as in `processPegHole`: each miss counts as
        // wrong. The zoom has to stop first, or it would work against the `scaleTo` below.
        sprite->stopActions(Utilities::HintZoomTag);
        sprite->stopActions(Utilities::HintTiltTag);
        onDropOverWrongHole(sprite);
        onNonSolutionSpriteClicked(sprite);
        sprite->spriteMoveAction();
        sprite->run(scaleTo(0.2f, record->scale));
        return false;
    }
    takeOutOfHand(sprite);
    sprite->homePositions.clear();

    // Cuts each hole to as many cells as it has pieces, so that it can become full. Five cells and
    // three pieces leave three cells, and the third piece closes the hole. This must come before a
    // cell is taken: otherwise 5 goes to 4, then 3 to 2, then 2 to 1, and the hole stays open.
    for (AttributeQuizBaseSprite* peer : record->peerSprites) {
        AttributeSpriteSchema* peerRecord = AttributeSpriteSchema::of(peer);
        std::vector<Point>& cells = peerRecord->targetPositions;
        // A hole that doesn't know its pieces keeps all its cells.
        if (!peerRecord->peerSprites.empty()) cells.resize(std::min(cells.size(), peerRecord->peerSprites.size()));
    }
    std::vector<Point>& cells = AttributeSpriteSchema::of(hole)->targetPositions;
    // Cells are used up from the back. The point is copied because `pop_back` ends the life of the
    // original.
    const Point cell = cells.back();
    cells.pop_back();
    // Has to come before `isLastSolution` below: closing takes the hole and the leftover pieces
    // out of `solutionSet`, and only then can this piece be the last one in it.
    if (cells.empty()) closeDarkHole(hole, sprite);

    Action settle = record->dropScale == -1 ? Action() : scaleTo(0.4f, record->dropScale);
    sprite->run(sequence(moveTo(0.4f, cell), settle, getOnHoleMoveActionCallback(sprite, isLastSolution(sprite))));
    return true;
}

// The hole is full. Pieces that would also have fitted are left over, unless another hole waits for them.
void AttributeBasedQuizLayer::closeDarkHole(AttributeQuizBaseSprite* hole, AttributeQuizBaseSprite* lastPiece) {
    const std::vector<AttributeQuizBaseSprite*> pieces = AttributeSpriteSchema::of(hole)->peerSprites;
    // Say holes A and B both take pieces 1 to 4, with two cells each. When A is full, B is still
    // to be solved, so the other pieces stay. When B closes, A has left the set and nothing is
    // held back.
    const bool areNeededElsewhere = std::ranges::any_of(pieces, [&](const AttributeQuizBaseSprite* piece) {
        return std::ranges::any_of(AttributeSpriteSchema::of(piece)->peerSprites,
                                   [&](auto* other) { return other != hole && isInSolutionSet(other); });
    });
    if (!areNeededElsewhere) {
        for (AttributeQuizBaseSprite* piece : pieces) {
            removePeersFromSolutionSet(piece, lastPiece);
            // The last piece stays in the set, so that `processDarkHole` can still recognise it as
            // the last solution.
            if (piece != lastPiece) removeSpriteFromSolutionSet(piece);
        }
    }
    removeSpriteFromSolutionSet(hole);
}

bool AttributeBasedQuizLayer::processSequentialHoles(AttributeQuizBaseSprite* sprite) {
    constexpr float StepSize = 25;
    // Either the sprite itself is dragged along its path, or it is a stone that its peer walks over.
    const AttributeSpriteSchema* own = AttributeSpriteSchema::of(sprite);
    const bool isWalker = !own->pathPoints.empty();
    if (!isWalker && own->peerSprites.empty()) return false;
    AttributeQuizBaseSprite* walker = isWalker ? sprite : own->peerSprites.front();
    AttributeSpriteSchema* record = AttributeSpriteSchema::of(walker);
    // `filledCount` is the index of the path point reached so far. With three points, the first
    // good step takes it from 0 to 1 and returns false; the second reaches the end and returns
    // true.
    const std::size_t step = std::size_t(record->filledCount);
    if (step + 1 >= record->pathPoints.size()) return false;
    const Point here = record->pathPoints[step], next = record->pathPoints[step + 1];
    const Point offPath = walker->position() - here;
    // While the walker is still moving towards its point, a tap on a stone is ignored and not
    // counted as wrong.
    if (!isWalker && (std::abs(offPath.x) > 1 || std::abs(offPath.y) > 1)) return false;

    // A square of 25 units around the next point: for (100, 60) it runs from 87.5 to 112.5 across
    // and from 47.5 to 72.5 up.
    const Rect stone(next - Point{StepSize, StepSize} / 2, {StepSize, StepSize});
    // Home moves along with the walker, so after a miss it belongs at the last point reached and
    // not at the start.
    sprite->homePositions = {here};
    if (DomUtils::rectOverlapPercentage(sprite->boundingBox(), stone) <
        neededOverlap(record, SequenceHoleOverlapKey, 30)) {
        onNonSolutionSpriteClicked(sprite);
        if (isWalker) {
            onDropOverWrongHole(sprite);
            walker->spriteMoveAction();
        }
        return false;
    }
    ++record->filledCount;
    const bool hasArrived = step + 2 == record->pathPoints.size();
    if (hasArrived) {
        sprite->isDone = true;
        sprite->pressActions.clear();
        sprite->releaseActions.clear();
        // When a stone was tapped, the solution is the walker and not the touched sprite. It is
        // erased before the hook, which therefore sees the set without it.
        if (isInSolutionSet(walker)) {
            std::erase(solutionSet, walker);
            onSolutionSpriteClicked(walker);
        }
    }
    walker->spriteFinalMoveAction();
    run(sequence(wait(0.5f), getOnHoleMoveActionCallback(sprite, hasArrived)));
    return hasArrived;
}

void AttributeBasedQuizLayer::processMatchingPair(AttributeQuizBaseSprite* sprite) {
    const std::string key = AttributeSpriteSchema::of(sprite)->selector;
    const std::vector<Node*> candidates = DomUtils::querySelectorAll(this, key);
    for (Node* node : candidates) {
        AttributeQuizBaseSprite* partner = AttributeQuizBaseSprite::of(node);
        // The search also finds the sprite itself, and partners joined earlier, which are no
        // longer touchable.
        if (!partner || partner == sprite || !partner->isTouchable || !sprite->isTouchable) continue;
        if (!partner->worldBox().contains(lineEnd)) continue;
        for (AttributeQuizBaseSprite* joined : {sprite, partner}) {
            addSparkleEffectToNode(joined);
            joined->isTouchable = false;
            std::erase(solutionSet, joined);
        }
        lineNode = nullptr;  // it stays on the screen
        onCorrectSpriteMatch(sprite, partner);
        return;
    }
    removeLine();
    // The second sprite is simply the last one found with this key, not one under the finger, and
    // may even be the first sprite itself.
    onWrongSpriteMatch(sprite, candidates.empty() ? nullptr : dynamic_cast<Sprite*>(candidates.back()));
}

// Ask before the sprite is taken out of `solutionSet`; afterwards the answer is false.
bool AttributeBasedQuizLayer::isLastSolution(const AttributeQuizBaseSprite* sprite) const {
    return solutionSet.size() == 1 && isInSolutionSet(sprite);
}

Action AttributeBasedQuizLayer::getOnHoleMoveActionCallback(AttributeQuizBaseSprite* sprite, bool isLast) {
    // Only the callback owns the flag, and the layer just watches it, so the flag vanishes with an
    // action that is thrown away. It is true from the making of the action, before that starts to
    // run.
    const auto isOnItsWay = std::make_shared<bool>(true);
    arrivals_.push_back(isOnItsWay);
    return call([this, sprite = Ref(sprite), isLast, isOnItsWay] {
        *isOnItsWay = false;
        // This sprite's own flag is already cleared, or it would hold up the end itself. If two
        // pieces are flying and the set is empty, the first to land finds the other's flag and
        // carries on; the second ends the quiz.
        const bool isSolved = isLast || (solutionSet.empty() && !isAnyOnItsWay());
        if (!isSolved || suppressAutoComplete)
            endSpriteMoveActionToHoleCallback(sprite);
        else
            endSpriteMoveActionWithQuizCompleteCallback(sprite);
    });
}

// One whose flight was stopped doesn't count.
bool AttributeBasedQuizLayer::isAnyOnItsWay() const {
    return std::ranges::any_of(arrivals_, [](const std::weak_ptr<bool>& arrival) {
        const auto isOnItsWay = arrival.lock();
        return isOnItsWay && *isOnItsWay;
    });
}

}  // namespace WhApp::Quiz
