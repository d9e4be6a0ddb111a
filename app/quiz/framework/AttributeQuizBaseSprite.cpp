/*
 * Turns fingers and ticks into the movements of a quiz sprite. A press marks it as held and raises
 * it, moves drag it, and the lift lets it go; a finger that vanishes ends in abandon(), which also
 * sends a draggable sprite home. Between touches tick() lets it drift. Scales, velocities and
 * paths come from the attached record, and most effects do nothing without one. Being held and
 * being suspended from floating are the two states that keep these movements apart.
 */
#include "quiz/framework/AttributeQuizBaseSprite.h"

#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/interactive/SpriteScratchUtils.h"
#include "controls/ui/DomUtils.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

// Just below Topmost, where the layer adds its sparkles, so these stay visible over a held sprite.
constexpr int HeldZ = Node::Topmost - 100;
constexpr float TouchActionSeconds = 0.1f;
// Kinds from here on repeat the factors of kinds 0 to 8 at a constant speed. getVel() also uses it
// as the modulus, so it must equal the length of the table there.
constexpr SpriteVelocity FirstConstVelocity = 9;

// Aims at a scale counted from the record and not from the present one, so repeated presses don't
// add up: with a record scale of 0.5 a press always leads to 0.6.
void scaleWith(AttributeQuizBaseSprite* sprite, float difference) {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
    if (record) sprite->run(scaleTo(TouchActionSeconds, record->scale + difference));
}

}  // namespace

// Drawn once, so that sprites with the same kind of velocity drift at speeds of their own.
AttributeQuizBaseSprite::AttributeQuizBaseSprite() : speedFactor_(Utilities::jsrandom()) {}
AttributeQuizBaseSprite::~AttributeQuizBaseSprite() = default;

AttributeQuizBaseSprite* AttributeQuizBaseSprite::create() {
    return make<AttributeQuizBaseSprite>();
}

AttributeQuizBaseSprite* AttributeQuizBaseSprite::create(std::string_view imageUri) {
    AttributeQuizBaseSprite* sprite = create();
    if (sprite) sprite->initWithFile(imageUri);
    return sprite;
}

// A described picture becomes a child, and the sprite takes over its size, so that touches and
// layout can treat it like any other. The size must be set before the child is centred in it.
bool AttributeQuizBaseSprite::initWithFile(std::string_view imageUri) {
    forgetPicture(imageUri);
    if (!PotpourriSprite::isPotpourriSprite(imageUri)) return Sprite::initWithFile(imageUri);

    PotpourriSprite* picture = PotpourriSprite::create();
    const bool isBuilt = picture->initWithFile(imageUri);
    setContentSize(picture->contentSize());
    picture->setPosition(contentSize().center());
    DomUtils::setSelector(picture, "potSprite");
    add(picture);
    described_ = picture;
    return isBuilt;
}

bool AttributeQuizBaseSprite::initWithFile(std::string_view file, Rect cut) {
    forgetPicture(file);
    return Sprite::initWithFile(file, cut);
}

// With all that was drawn over the earlier one.
void AttributeQuizBaseSprite::forgetPicture(std::string_view newPicture) {
    // The nodes have to leave the sprite before the references to them are dropped, or they would
    // stay on it as children.
    if (described_) described_->remove();
    if (canvas_) canvas_->remove();
    described_ = nullptr;
    canvas_ = nullptr;
    brush_ = nullptr;
    image_ = originalImage_ = nullptr;
    filePath = newPicture;
}

// --- fingers

void AttributeQuizBaseSprite::onTouchesBegan(const Touches& touches) {
    if (!isTouchable) return;
    const Point location = touches.front().location;
    scaleNormalAction(this);
    QuizBaseSprite::onTouchesBegan(touches);
    isHeld_ = true;
    if (isFillable) return;  // the lift fills it, and that is all
    if (bringToFrontOnTouch) {
        // When a second finger comes down the sprite is already at HeldZ; noting that as its
        // resting order would leave it in front for good.
        if (z() != HeldZ) restingZOrder = z();
        setZ(HeldZ);
    }
    // Keeps the sprite from jumping to the finger. Held at (110, 95) while it stands at (100,
    // 100), the offset is (10, -5), and a finger at (210, 195) puts it at (200, 200).
    touchOffset_ = parent()->toLocal(location) - position();
    for (int action : pressActions) executeAction(this, action);
    if (isMatchingSprite) wasTouched = true;
    if (hasEmitter) processEmitter(location);
}

void AttributeQuizBaseSprite::onTouchesMoved(const Touches& touches) {
    if (!isTouchable) return;
    const Touch& touch = touches.front();
    // A finger that came down beside it draws too.
    if (isScratchable) scratchIt(touch);
    if (isTraceable) traceIt(touch);
    wasTouched |= isScratchable || isTraceable;
    if (!isHeld_) return;
    QuizBaseSprite::onTouchesMoved(touches);
    // The growth from the press ends as soon as the finger moves.
    scaleNormalAction(this);
    if (isDraggable && touchActive && !isFillable) setPosition(parent()->toLocal(touch.location) - touchOffset_);
    if (hasEmitter) processEmitter(touch.location);
}

void AttributeQuizBaseSprite::onTouchesEnded(const Touches& touches) {
    // A sprite that stopped being touchable during a drag comes through here too, and goes home
    // unjudged.
    if (!isTouchable || !isHeld_) return abandon();
    QuizBaseSprite::onTouchesEnded(touches);
    wasTouched = true;
    if (!touchActive) letGo();  // else another finger is still on it
    if (isFillable) floodFill(touches.front().location);
    AudioManager::getInstance()->playSound(releaseAudioId);
    // A line that ends where it began joins nothing.
    if (isMatchingSprite) wasTouched = false;
}

void AttributeQuizBaseSprite::onTouchesCancelled(const Touches& touches) {
    QuizBaseSprite::onTouchesCancelled(touches);
    abandon();
}

// The finger is gone without a word.
void AttributeQuizBaseSprite::abandon() {
    // Must be read before letGo() clears it. A sprite that wasn't held is not sent anywhere.
    const bool wasHeld = isHeld_;
    letGo();
    if (wasHeld) returnUnjudged();
}

// Back in its place and size, whatever became of the finger.
void AttributeQuizBaseSprite::letGo() {
    if (isHeld_) {
        if (bringToFrontOnTouch && restingZOrder >= 1) setZ(restingZOrder);
        for (int action : releaseActions) executeAction(this, action);
    }
    stopEmitter();
    isHeld_ = false;
}

void AttributeQuizBaseSprite::executeAction(AttributeQuizBaseSprite* sprite, int action) {
    switch (action) {
        case Press:
            mouseDownAction(sprite);
            break;
        case Fade:
            DomUtils::fadeTo(sprite, 0, 120);
            break;
        case Shrink:
            scaleDownAction(sprite);
            break;
        case LetGo:
        case GrowBack:
            scaleNormalAction(sprite);
            break;
        default:
            break;
    }
}

// A dropScale of -1 means none. Otherwise it wins over the normal scale, which spriteMoveAction()
// restores on the way home.
void AttributeQuizBaseSprite::scaleNormalAction(AttributeQuizBaseSprite* sprite) {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
    if (!record) return;
    sprite->run(scaleTo(TouchActionSeconds, record->dropScale == -1 ? record->scale : record->dropScale));
}

void AttributeQuizBaseSprite::scaleUpAction(AttributeQuizBaseSprite* sprite) {
    scaleWith(sprite, 0.1f);
}
void AttributeQuizBaseSprite::scaleDownAction(AttributeQuizBaseSprite* sprite) {
    scaleWith(sprite, -0.1f);
}

void AttributeQuizBaseSprite::mouseDownAction(AttributeQuizBaseSprite* sprite) {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
    if (record) AudioManager::getInstance()->playAudioFromId(record->touchDownAudioId);
    scaleUpAction(sprite);
}

void AttributeQuizBaseSprite::mouseUp1Action(AttributeQuizBaseSprite* sprite) {
    sprite->run(scaleTo(TouchActionSeconds, 0.7f));
}

// --- into the hole and home

void AttributeQuizBaseSprite::returnUnjudged() {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    if (!record || !isDraggable) return;
    const std::size_t step = std::size_t(record->filledCount);
    // On a path, home is the next step to be filled: with two filled it is pathPoints[2], the
    // third point. After the last step the earlier home stays.
    if (step < record->pathPoints.size()) homePositions = {record->pathPoints[step]};
    spriteMoveAction();
}

void AttributeQuizBaseSprite::spriteMoveAction() {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    if (!record || homePositions.empty()) return;
    // Turning back to the record's rotation also undoes the tilt that shakeIt() left.
    run(together(moveTo(0.25f, homePositions.front()), scaleTo(0.1f, record->scale),
                 rotateTo(0.1f, float(record->rotation))));
}

void AttributeQuizBaseSprite::spriteFinalMoveAction() {
    constexpr float Seconds = 0.25f;
    if (finalZOrder >= 1) setZ(finalZOrder);
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    // The hole's position counts in its own parent's space, so it fits a sprite that shares that
    // parent.
    Point target = targetNode ? targetNode->position() : Point{};
    const bool isOnPath = record && !record->pathPoints.empty();
    if (isOnPath) {
        // A path that is filled to the end leaves the sprite where it is, whatever the target
        // positions say.
        if (std::size_t(record->filledCount) >= record->pathPoints.size()) return;
        target = record->pathPoints[std::size_t(record->filledCount)];
    }
    // The record's target position outranks both path and hole. (0, 0) counts as not set.
    if (record && !record->targetPositions.empty() && record->targetPositions.front() != Point{}) {
        target = record->targetPositions.front();
    }
    run(isOnPath ? jumpTo(Seconds, target, 20, 1) : moveTo(Seconds, target));
}

// --- moving by itself

void AttributeQuizBaseSprite::tick(float) {
    if (touchActive) {
        if (wiggleWhileMoving) shakeIt();
        return;
    }
    if (isHeld_) abandon();  // the finger lifted elsewhere
    if (isTouchable) floatIt();
    if (isScratchable) getImageData();  // so that the first scratch doesn't have to wait for it
}

void AttributeQuizBaseSprite::shakeIt() {
    // Starting from 0 it goes to -10, then to 10 and back, one side a tick.
    setRotation(rotation() < 0 ? 10 : -10);
}

bool AttributeQuizBaseSprite::hasVelocity() {
    return hasVelocityY() || hasVelocityX();
}

bool AttributeQuizBaseSprite::hasVelocityX() const {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    return record && record->velocityX != NoVelocity;
}

// More than a question: with floatsUp it writes velocity kind 1 into the record, so it has to run
// before getVelY() reads it. floatIt() keeps that order.
bool AttributeQuizBaseSprite::hasVelocityY() {
    AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    if (record && floatsUp) record->velocityY = 1;
    return record && record->velocityY != NoVelocity;
}

bool AttributeQuizBaseSprite::isConstVelocity(SpriteVelocity kind) {
    return kind >= FirstConstVelocity && kind < NoVelocity;
}

// Kind 11, if below NoVelocity, is constant and gives (0.2 + 0.3 * 0.5) * 2 = 0.7 points a step,
// as 11 % 9 = 2. Kinds 6 to 8 have negative factors and move down or left. Anything out of range
// yields 0 and never reaches the table.
float AttributeQuizBaseSprite::getVel(bool horizontal) {
    constexpr float Factors[] = {0.5f, 1, 2, 4, 6, 8, -0.5f, -1, -2};
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    const SpriteVelocity kind = !record ? NoVelocity : horizontal ? record->velocityX : record->velocityY;
    if (kind < 0 || kind >= NoVelocity) return 0;
    if (isConstVelocity(kind)) speedFactor_ = 0.5f;  // from now on also along the other axis
    return (0.2f + 0.3f * speedFactor_) * Factors[kind % FirstConstVelocity];
}

void AttributeQuizBaseSprite::floatIt() {
    if (floatSuspended || !hasVelocity()) return;
    // Measured at the first step and then kept, so that shrinking or growing doesn't shift the
    // limits.
    if (floatBounds_.height == 0) floatBounds_ = boundingBox();
    const Rect screen(Utilities::getVisibleOrigin(), Utilities::getVisibleSize());
    const Point half = floatBounds_.size().center();
    Point next = position();
    if (hasVelocityY()) {
        // With a screen top of 768 and a height of 100, a sprite normally goes on to 818, where it
        // is out of sight. One that exits at the top with a margin of 20 turns at 698, still in
        // full view.
        const float top = std::trunc(exitsAtTop ? screen.maxY() - half.y - exitMargin : screen.maxY() + half.y);
        next.y += getVelY();
        if (exitsAtTop && next.y >= top) {
            flyOff();
            return;
        }
        next.y = Utilities::overflowF(next.y, std::trunc(screen.minY() - half.y), top);
    }
    if (hasVelocityX()) {
        next.x = Utilities::overflowF(next.x + getVelX(), std::trunc(screen.minX() - half.x),
                                      std::trunc(screen.maxX() + half.x));
    }
    setPosition(next);
    // A single home drifts along, so that a dropped sprite returns to where it was floating.
    if (homePositions.size() == 1) homePositions.front() = next;
}

// Shrinks away to the upper right and comes up again from below the screen.
void AttributeQuizBaseSprite::flyOff() {
    // Without this the next tick would find it at the top again and start a second flight.
    floatSuspended = true;
    savedScale_ = scale();
    run(sequence(together(scaleTo(1, 0), moveTo(1, position() + Point{50, 75})),
                 call([this, leftAt = position()] { changeTransitionState(leftAt); })));
}

void AttributeQuizBaseSprite::changeTransitionState(Point leftAt) {
    setPosition(leftAt.x, std::trunc(Utilities::getVisibleOrigin().y - floatBounds_.height / 2));
    setScale(savedScale_);
    floatSuspended = false;
}

// --- particles under the finger

Particles* AttributeQuizBaseSprite::getEmitter() {
    if (!hasEmitter) return nullptr;
    stopEmitter();
    if (emitterImage.empty()) emitterImage = "common/chrome/app/star_sparkle.png";
    emitter_ = Particles::flower();
    emitter_->setTexture(emitterImage);
    emitter_->settings.life = {0.5f, 0};
    emitter_->setPosition(-10000, -10000);  // out of sight until a finger leads it
    add(emitter_, 10);
    return emitter_;
}

void AttributeQuizBaseSprite::processEmitter(Point location) {
    // Starts a trail when none is running, so a finger that slid off and came back gets a new one.
    if (!emitter_ && !getEmitter()) return;
    if (containsWorldPoint(location))
        emitter_->setPosition(toLocal(location));
    else
        stopEmitter();
}

// Those that fly already finish their way.
void AttributeQuizBaseSprite::stopEmitter() {
    if (emitter_) emitter_->settings.duration = 0.1f;
    // The old particles stay children of the sprite; it merely stops leading them.
    emitter_ = nullptr;
}

}  // namespace WhApp::Quiz
