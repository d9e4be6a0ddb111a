/*
 * Runs a quiz whose pieces are sprites with attribute records, from building it to the score
 * board. load() gets the records, shows them, and then works out what is to be solved and which
 * sprites belong together. A gesture leaves wasTouched marks on sprites, and when the finger
 * lifts, FinishAttributeProcessing() judges each marked one as tapped, dropped in a hole, drawn on
 * or joined. solutionSet holds what is still open and shrinks with each success, while
 * solutionSprites keeps the solved ones too. When the set is empty the quiz finishes, at once or
 * when the last piece has arrived in its hole.
 */
#include "quiz/framework/AttributeBasedQuizLayer.h"

#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "realworld/RealWorldSceneStore.h"
#include "services/ResourceLoader.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

constexpr std::string_view WrongSound = "negative_ding_3";

// A sprite without a record counts as decorative, so whoever gets false here may read the record
// without a null check.
bool isDecorative(const Node* sprite) {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
    return !record || record->isDecorative;
}

// Zero or negative when the box reaches the top of the visible screen or passes it.
float gapAbove(const Rect& box) {
    return Utilities::getVisibleOrigin().y + Utilities::getVisibleSize().height - box.maxY();
}

// The canvas ends below the screen's top edge. What is left of the screen goes on in the colours of the
// background's top row.
void goOnAbove(Sprite* background) {
    const float gap = background ? gapAbove(background->worldBox()) : 0;
    if (gap <= 0 || !background->texture()) return;
    const Size size = background->contentSize();
    Sprite* above = Sprite::create(background->texture(), Rect(0, 0, size.width, 1));
    above->setFlippedX(background->isFlippedX());
    above->setContentSize(size.width, gap);
    // The position is that of the strip's middle, in the background's own coordinates: with a
    // height of 768 and a gap of 40 it sits at 788 and covers 768 to 808.
    above->setPosition(size.width / 2, size.height + gap / 2);
    background->add(above, -1);
}

}  // namespace

AttributeBasedQuizLayer::AttributeBasedQuizLayer()
    : resourceLoader(ResourceLoader::getInstance()),
      sceneStore(RealWorldSceneStore::getInstance()),
      objectStore(RealWorldObjectMetaInfoStore::getInstance()) {
    // While a constructor runs there is no subclass part yet, so a subclass's version could not be
    // reached from here.
    AttributeBasedQuizLayer::registerTouchHandlers();
}

bool AttributeBasedQuizLayer::load(AvailableQuizTypeSetSchema* play) {
    QuizBaseLayer::load(play);
    quizSchema = getData();
    requireContent(quizSchema != nullptr, "it has nothing to show");
    createBackground(*quizSchema);
    loadView(quizSchema);
    // Has to follow loadView(), because it goes through quizSprites and referenceSprites and can
    // only link sprites that exist by then.
    prepareAttributeBasedDataStructures();
    everyStep("tickQuizSprites", [this](float seconds) { tick(seconds); });
    registerQuizForHints(quizSchema->hintsEnabled);
    beginPlay(*quizSchema);
    return true;
}

void AttributeBasedQuizLayer::tick(float seconds) {
    // Goes over the list itself and not a copy, so a sprite's tick must not add sprites to it or
    // take any out.
    for (AttributeQuizBaseSprite* sprite : quizSprites) sprite->tick(seconds);
}

void AttributeBasedQuizLayer::cleanUp() {
    for (QuizSprites* list : {&quizSprites, &referenceSprites, &solutionSet, &solutionSprites}) list->clear();
    quizSchema = nullptr;
    removeTouchEventListener();
}

// A potpourri picture comes first, then a plain image, then a gradient, which needs both colours.
// With none of these no background is added.
void AttributeBasedQuizLayer::createBackground(const AttributeQuizSchema& quiz) {
    const std::string& image = quiz.backgroundImage;
    if (PotpourriSprite::isPotpourriSprite(image)) {
        PotpourriSprite* picture = PotpourriSprite::create(image);
        picture->setPosition(canvas().center());
        // If the child is missing or no Sprite the cast gives null, which goOnAbove() accepts.
        goOnAbove(dynamic_cast<Sprite*>(picture->child(PotpourriSprite::TagId)));
        backgroundNode = picture;
    } else if (!image.empty()) {
        Sprite* picture = DomUtils::createBackgroundNode(canvasOrigin, canvasSize.height, canvasSize.width, image);
        picture->setFlippedX(quiz.flipBackground);
        picture->setColorCascades(true);
        picture->setOpacityCascades(true);
        goOnAbove(picture);
        backgroundNode = picture;
        texturesToPurge.push_back(image);
    } else if (!quiz.backgroundTopColor.empty() && !quiz.backgroundBottomColor.empty()) {
        backgroundNode = DomUtils::createBackgroundNode(canvasOrigin, canvasSize.height, canvasSize.width,
                                                        quiz.backgroundTopColor, quiz.backgroundBottomColor);
        const float gap = gapAbove(canvas());
        Sprite* above = DomUtils::createRectangle(gap, canvasSize.width, quiz.backgroundTopColor);
        // Counted from the middle of the background: with a canvas height of 768 and a gap of 40
        // the strip's middle is at 404, so its lower edge meets the canvas top at 384.
        above->setPosition(0, (canvasSize.height + gap) / 2);
        backgroundNode->add(above);
    }
    if (backgroundNode) add(backgroundNode, 1);
}

// --- what is to be solved, and which sprites belong together

void AttributeBasedQuizLayer::addToSolutions(AttributeQuizBaseSprite* sprite) {
    solutionSprites.push_back(sprite);
    solutionSet.push_back(sprite);
    // A new solution can come after the quiz was complete, for instance with a next round of
    // pieces. Then the flag is taken back, as finishQuiz() would otherwise return at once.
    if (std::exchange(isComplete, false)) enableTouches();  // the play goes on
}

AttributeQuizBaseSprite* AttributeBasedQuizLayer::addToPlay(AttributeSpriteSchema* record) {
    AttributeQuizBaseSprite* sprite = createSpriteFromAttributeSpriteSchemaObject(record);
    add(sprite);
    // prepareAttributeBasedDataStructures() runs once, during load, so a piece that joins later
    // has to enter the solution set here.
    if (record->isSolution) addToSolutions(sprite);
    return sprite;
}

void AttributeBasedQuizLayer::removeFromPlay(AttributeQuizBaseSprite* sprite) {
    // The lists hold counted references. This one keeps the sprite alive until remove() below,
    // even if they held the last ones. Emptying the solution set this way does not finish the quiz
    // by itself.
    const Ref<AttributeQuizBaseSprite> leaving = sprite;
    for (QuizSprites* list : {&quizSprites, &referenceSprites, &solutionSet, &solutionSprites})
        std::erase(*list, leaving);
    leaving->remove();
}

void AttributeBasedQuizLayer::prepareAttributeBasedDataStructures() {
    for (AttributeQuizBaseSprite* sprite : quizSprites) {
        const AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
        if (!record) continue;
        const bool isScratched = record->attributes.contains(ScratchKey);
        const bool isToSolve = isScratched || record->isSolution || !record->pathPoints.empty();
        // Sprites from addToPlay() may be in the set already; a second entry would make the same
        // sprite count as two in the list.
        if (isToSolve && !isInSolutionSet(sprite)) addToSolutions(sprite);
    }
    for (AttributeQuizBaseSprite* target : referenceSprites) {
        AttributeSpriteSchema* targetRecord = AttributeSpriteSchema::of(target);
        if (!targetRecord) continue;
        if (targetRecord->isSolution) {
            addToSolutions(target);
            quizSprites.push_back(target);
        }
        const std::vector<std::string> keys = target->hashKeys;
        for (AttributeQuizBaseSprite* sprite : quizSprites) {
            AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
            if (!record) continue;
            for (const std::string& key : keys) {
                // Who lacks the key gets an empty one: a quiz with holes judges all its sprites by the rules for holes.
                const auto [targetValue, isNewToTarget] = targetRecord->attributes.try_emplace(key);
                const auto [value, isNew] = record->attributes.try_emplace(key);
                // An entry that was only just put in is no match, or two sprites that both lack
                // the key would be linked by their empty values. If both came with "4" for the
                // key, they belong together.
                if (isNewToTarget || isNew || targetValue->second != value->second) continue;
                // The first matching target becomes the sprite's targetNode, and later ones are
                // only added as peers. The target's own targetNode is overwritten each time, so
                // with three fitting pieces it points to the last.
                if (!isInSolutionSet(sprite)) {
                    sprite->targetNode = target;
                    target->targetNode = sprite;
                    sprite->hashKeys = keys;
                    addToSolutions(sprite);
                }
                sprite->peerSprites.push_back(target);
                linkedSprites_.insert(linkedSprites_.end(), {target, sprite});
            }
        }
    }
    populatePeerSpritesData();
}

// A record can name the picture of its counterpart under PeerUri. Each quiz sprite whose record
// has that imageUri is linked, so one piece may get several holes.
void AttributeBasedQuizLayer::populatePeerSpritesData() {
    for (AttributeQuizBaseSprite* sprite : quizSprites) {
        AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
        if (!record) continue;
        const auto uri = record->attributes.find(PeerUri);
        if (uri == record->attributes.end()) continue;
        for (AttributeQuizBaseSprite* peer : quizSprites) {
            AttributeSpriteSchema* peerRecord = AttributeSpriteSchema::of(peer);
            if (!peerRecord || peerRecord->imageUri != uri->second) continue;
            linkPeers(sprite, peer);
        }
    }
}

// Both sprites must have a record. The links go into the records' peerSprites, the list that
// removePeersFromSolutionSet() reads, and not into the sprites' own list of that name.
void AttributeBasedQuizLayer::linkPeers(AttributeQuizBaseSprite* piece, AttributeQuizBaseSprite* hole) {
    AttributeSpriteSchema::of(piece)->peerSprites.push_back(hole);
    AttributeSpriteSchema::of(hole)->peerSprites.push_back(piece);
    linkedSprites_.insert(linkedSprites_.end(), {piece, hole});
}

bool AttributeBasedQuizLayer::isInSolutionSet(const Node* sprite) const {
    return std::ranges::find(solutionSet, sprite, &Ref<AttributeQuizBaseSprite>::get) != solutionSet.end();
}

// Closes a solution without counting an attempt, unlike onSolutionSpriteClicked(). For null or a
// sprite that is not open it changes nothing and returns false, so it can be called again for the
// same one.
bool AttributeBasedQuizLayer::removeSpriteFromSolutionSet(AttributeQuizBaseSprite* sprite) {
    if (!sprite || !isInSolutionSet(sprite)) return false;
    sprite->isDone = true;
    if (!isDecorative(sprite)) sprite->isTouchable = false;
    std::erase(solutionSet, sprite);
    return true;
}

// Closes all open peers in the sprite's record except the one to keep. The result is true even if
// there was nothing to close.
bool AttributeBasedQuizLayer::removePeersFromSolutionSet(AttributeQuizBaseSprite* sprite,
                                                         AttributeQuizBaseSprite* keep) {
    if (const AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite)) {
        for (AttributeQuizBaseSprite* peer : record->peerSprites) {
            if (peer != keep) removeSpriteFromSolutionSet(peer);
        }
    }
    return true;
}

// --- gestures

void AttributeBasedQuizLayer::registerTouchHandlers() {
    onTouches({.began = [this](const Touches& touches) { onTouchesBeganCustom(touches); },
               .moved = [this](const Touches& touches) { onTouchesMovedCustom(touches); },
               .ended = [this](const Touches& touches) { onTouchesEndedCustom(touches); },
               .cancelled = [this](const Touches& touches) { onTouchesCancelledCustom(touches); },
               .takes = false});
}

// The other hand may rest on the screen, whether it came first or later: a finger that has begun to draw goes on, and
// one that only lies there gives way to the next one on a piece.
bool AttributeBasedQuizLayer::isLineKept(const Touch& newFinger) const {
    constexpr float Begun = 10;
    if (!lineNode || !events().isDown(lineFinger_)) return false;
    // lineStart is in the layer's coordinates and lineEnd in the world's, hence toLocal(). From
    // (100, 100) to (106, 108) is exactly 10 and not yet begun, so a new finger on a matching
    // piece takes over; at (109, 112) it is 15 and the line stays.
    return lineStart.distanceTo(toLocal(lineEnd)) > Begun || std::ranges::none_of(quizSprites, [&](const auto& piece) {
               return piece->isMatchingSprite && piece->containsWorldPoint(newFinger.location);
           });
}

void AttributeBasedQuizLayer::onTouchesBeganCustom(const Touches& touches) {
    // Returns before the marks are cleared, so that a second hand does not wipe out what the
    // drawing finger has touched.
    if (isLineKept(touches.front())) return;
    StartAttributeProcessing();
    QuizBaseLayer::onTouchesBeganCustom(touches);
    if (!isLineDrawMode) return;
    removeLine();
    lineNode = DrawNode::create();
    lineFinger_ = touches.front().id;
    lineEnd = touches.front().location;
    lineStart = toLocal(lineEnd);
    add(lineNode, Topmost);
}

void AttributeBasedQuizLayer::onTouchesMovedCustom(const Touches& touches) {
    QuizBaseLayer::onTouchesMovedCustom(touches);
    if (!lineNode || touches.front().id != lineFinger_) return;
    // The line is drawn anew from its start on each move; without clearing, all earlier positions
    // would stay visible as a fan.
    lineNode->clear();
    lineNode->setLineWidth(10);
    lineEnd = touches.front().location;
    lineNode->drawLine(lineStart, toLocal(lineEnd), lineColor);
}

void AttributeBasedQuizLayer::onTouchesEndedCustom(const Touches& touches) {
    QuizBaseLayer::onTouchesEndedCustom(touches);
    // While a line is being drawn, only the lifting of its own finger is judged. Without a line,
    // any lifted finger is.
    if (lineNode && touches.front().id != lineFinger_) return;
    lineEnd = touches.front().location;
    FinishAttributeProcessing();
    removeLine();
}

void AttributeBasedQuizLayer::onTouchesCancelledCustom(const Touches& touches) {
    QuizBaseLayer::onTouchesCancelledCustom(touches);
    // A cancelled gesture is not judged. Marks it may have left are cleared when the next one
    // begins.
    removeLine();
}

void AttributeBasedQuizLayer::removeLine() {
    if (lineNode) lineNode->remove();
    lineNode = nullptr;
}

void AttributeBasedQuizLayer::StartAttributeProcessing() {
    for (AttributeQuizBaseSprite* sprite : quizSprites) sprite->wasTouched = false;
}

void AttributeBasedQuizLayer::FinishAttributeProcessing() {
    if (isProcessingSprite) {
        for (AttributeQuizBaseSprite* sprite : quizSprites) {
            // The exchange stands first so that it clears the mark of each sprite, whether or not
            // it belongs in a hole. Pieces for holes go back without counting as right or wrong.
            if (std::exchange(sprite->wasTouched, false) && isHoleSprite(sprite)) sprite->returnUnjudged();
        }
        return;
    }
    // Sprites can lie over each other: who taps a right one does nothing wrong.
    const bool isRightTap = std::ranges::any_of(quizSprites, [this](const AttributeQuizBaseSprite* sprite) {
        // Found out before the loop below, because solving takes sprites out of the set that
        // isSolvedByTouch() looks in. Pieces for holes are left out, as processHoleSprites()
        // judges those.
        return sprite->wasTouched && !isHoleSprite(sprite) && isSolvedByTouch(sprite);
    });
    bool wasAnyTouched = false;
    bool wasLastAccepted = false;  // by a hole; the quiz ends when it is there
    // A copy: games change the list meanwhile.
    for (AttributeQuizBaseSprite* sprite : QuizSprites(quizSprites)) {
        // The mark is cleared even when the quiz is complete, which can happen halfway through
        // this loop; the remaining sprites are then no longer judged.
        if (!std::exchange(sprite->wasTouched, false) || isComplete) continue;
        wasAnyTouched = true;
        const bool isHole = isHoleSprite(sprite);
        if (isHole && !processHoleSprites(sprite)) continue;
        wasLastAccepted = isHole;
        // A touch is wrong only if nothing right lay under the same tap and the sprite is neither
        // a piece for a hole, nor still open, nor done. An open one that gets here needs drawing
        // or joining, so a mere touch of it is no mistake.
        if (isSolvedByTouch(sprite)) {
            solve(sprite, isHole);
        } else if (!isRightTap && !isHole && !isInSolutionSet(sprite) && !sprite->isDone) {
            onNonSolutionSpriteClicked(sprite);
        }
        // Comes before the check for a failed fill: at 100 percent it switches isFillable off, and
        // a finished picture is not counted as a wrong attempt.
        judgeDrawing(sprite);
        if (sprite->isMatchingSprite) {
            processMatchingPair(sprite);
        } else if (sprite->isFillable && !sprite->isSuccessfulFill()) {
            wrongAttempt();
        }
    }
    if (suppressAutoComplete || !wasAnyTouched || !solutionSet.empty()) return;
    // A piece accepted by a hole is still moving. Its arrival ends the quiz, through
    // endSpriteMoveActionWithQuizCompleteCallback(), so finishing here would cut the move short.
    if (wasLastAccepted || isAnyOnItsWay()) return;
    finishQuiz();
}

// What is drawn on or joined takes more than that.
bool AttributeBasedQuizLayer::isSolvedByTouch(const AttributeQuizBaseSprite* sprite) const {
    const bool isDrawnOn = sprite->isScratchable || sprite->isTraceable || sprite->isFillable;
    // The record is required because solve() reads it without a check.
    return isInSolutionSet(sprite) && AttributeSpriteSchema::of(sprite) && !sprite->isMatchingSprite && !isDrawnOn;
}

void AttributeBasedQuizLayer::solve(AttributeQuizBaseSprite* sprite, bool isInHole) {
    // Held by a counted reference, since it is read again after handlers that a game can override
    // and that may remove the sprite.
    const Ref<AttributeSpriteSchema> record = AttributeSpriteSchema::of(sprite);
    if (!isInHole) onSolutionSpriteClicked(sprite);  // in a hole it counts when it has arrived
    std::erase(solutionSet, sprite);
    quizSpecificHandler();
    AttributeQuizBaseSprite* target = sprite->targetNode;
    // With this key one tap solves the pair: the target is counted as a right attempt of its own,
    // provided it is still open.
    if (record->attributes.contains(TargetTooKey) && isInSolutionSet(target)) {
        onSolutionSpriteClicked(target);
        std::erase(solutionSet, target);
    }
}

// Traced, scratched free or filled far enough?
void AttributeBasedQuizLayer::judgeDrawing(AttributeQuizBaseSprite* sprite) {
    // Percentages. Tracing at 95 is not enough and 96 is, while a fill has to be complete.
    constexpr unsigned Traced = 96, Scratched = 81, Filled = 100;
    if (sprite->isTraceable && sprite->getTracePercentage() >= Traced) {
        // Switched off first, so that the sprite is not judged again and the search below finds
        // only others still to be traced. The hidden items appear after the last of them.
        sprite->isTraceable = false;
        addSparkleParticles(sprite);
        removeSpriteFromSolutionSet(sprite);
        if (std::ranges::none_of(quizSprites, [](auto& other) { return other->isTraceable; })) {
            ShowHiddenItemsOnCompletion();
        }
    }
    // isScratchable stays on, so it is the look into the solution set that keeps further
    // scratching from counting twice.
    if (sprite->isScratchable && sprite->getScratchPercentage() >= Scratched && isInSolutionSet(sprite)) {
        std::erase(solutionSet, sprite);
        onSolutionSpriteClicked(sprite);
    }
    if (sprite->isFillable && sprite->hasEmitter) {
        addSparkleEffectToNode(sprite);
        onFillableSpriteFilled(sprite);
    }
    if (sprite->isFillable && sprite->getFillPercentage() == Filled) {
        sprite->isFillable = false;
        addSparkleEffectToNode(sprite);
        removeSpriteFromSolutionSet(sprite);
    }
}

// --- right and wrong

void AttributeBasedQuizLayer::onSolutionSpriteClicked(Node* node) {
    correctAttempt();
    cacheLastRightAttemptTimeStamp();
    if (AttributeQuizBaseSprite* sprite = AttributeQuizBaseSprite::of(node)) {
        sprite->isDone = true;
        // Decorative sprites stay touchable, so they can go on reacting to taps.
        if (!isDecorative(sprite)) sprite->isTouchable = false;
    }
}

void AttributeBasedQuizLayer::onNonSolutionSpriteClicked(Node* sprite) {
    if (isDecorative(sprite)) return;
    wrongAttempt();
    AudioManager::getInstance()->playAudioFromId(std::string(WrongSound));
}

void AttributeBasedQuizLayer::onDropOverWrongHole(Node* sprite) {
    // A piece with a touch sound of its own gets no wrong sound on top. No attempt is counted
    // here.
    if (isDecorative(sprite) || !AttributeSpriteSchema::of(sprite)->touchAudioId.empty()) return;
    AudioManager::getInstance()->playAudioFromId(std::string(WrongSound));
}

void AttributeBasedQuizLayer::endSpriteMoveActionToHole(Node* sprite) {
    logDetail("endSpriteMoveActionToHole:s");
    // solve() left the attempt uncounted for a piece in a hole; it is made up for here, on
    // arrival.
    onSolutionSpriteClicked(sprite);
    addSparkleEffectToNode(sprite);
    if (sparklesTwice) addSparkleEffectToNode(sprite);
    logDetail("endSpriteMoveActionToHole:e");
}

void AttributeBasedQuizLayer::endSpriteMoveActionToHoleCallback(Node* sprite) {
    logDetail("endSpriteMoveActionToHoleCallback:s");
    endSpriteMoveActionToHole(sprite);
    logDetail("endSpriteMoveActionToHoleCallback:e");
}

void AttributeBasedQuizLayer::endSpriteMoveActionWithQuizCompleteCallback(Node* sprite) {
    logDetail("endSpriteMoveActionWithQuizCompleteCallback:s");
    endSpriteMoveActionToHole(sprite);
    finishQuiz();
    logDetail("endSpriteMoveActionWithQuizCompleteCallback:e");
}

// --- the end

void AttributeBasedQuizLayer::finishQuiz() {
    // Several paths lead here, the last tap as well as the last arrival, and the end may run only
    // once.
    if (isComplete) return;
    endPlay();
    logDetail("FinishAttributeProcessing:onQuizProcessingComplete");
    onQuizProcessingComplete();
}

// For a subclass that plays a closing scene first: play ends right away, and the returned action
// brings the score board when its turn comes. It names this class's version on purpose, because a
// call to the override could start the closing scene again.
Action AttributeBasedQuizLayer::completion() {
    endPlay();
    return call([this] { AttributeBasedQuizLayer::onQuizProcessingComplete(); });
}

void AttributeBasedQuizLayer::onQuizProcessingComplete() {
    ShowScoreBoardOnCompletion();
}

void AttributeBasedQuizLayer::ShowScoreBoardOnCompletion() {
    run(sequence(wait(0.2f), call([this] { complete(); })));
}

void AttributeBasedQuizLayer::ShowHiddenItemsOnCompletion() {
    if (!quizSchema) return;
    for (const AttributeSpriteSchema* record : quizSchema->sprites) {
        if (!record->showOnCompletion) continue;
        AttributeQuizBaseSprite* item = AttributeQuizBaseSprite::create(record->imageUri);
        item->recordName = record->imageUri;
        item->setPosition(std::trunc(record->position.x), std::trunc(record->position.y));
        item->setScale(record->scale);
        // Untouchable and done, as these items are only shown and are not to be solved.
        item->isTouchable = false;
        item->isDone = true;
        item->setOpacity(0);
        item->run(fadeIn(2));
        add(item, 2000);
        addSparkleParticles(item);
    }
}

// --- hints

void AttributeBasedQuizLayer::registerQuizForHints(bool enable) {
    if (!enable) return;
    // The wait counts from the start of play, so the first hint does not come before the child has
    // had time to try.
    cacheLastRightAttemptTimeStamp();
    every(1, "showHint", [this] { showHint(); });
}

void AttributeBasedQuizLayer::showHint() {
    constexpr std::int64_t Patience = 9000;  // milliseconds
    // Checked once a second, so a hint comes about 9 to 10 seconds after the last right attempt or
    // the last hint.
    if (playedTicks() - lastRightAttemptTicks < Patience) return;
    // Some quizzes keep their next pieces waiting beside the screen.
    const Rect screen(Utilities::getVisibleOrigin(), Utilities::getVisibleSize());
    // A copy, because the next step drops sprites that are out of sight but still have to be
    // solved.
    QuizSprites inSight = solutionSet;
    std::erase_if(inSight, [&screen](const auto& waiting) { return !screen.contains(waiting->worldPosition()); });
    if (inSight.empty()) return;
    AttributeQuizBaseSprite* sprite = anyOf(inSight);
    if (sprite->targetNode) Utilities::showHintZoom(sprite->targetNode, 3);
    Utilities::showHintZoom(sprite, 3);
    // Restarts the wait; otherwise a hint would follow every second until the next right attempt.
    cacheLastRightAttemptTimeStamp();
}

}  // namespace WhApp::Quiz
