#include "quiz/framework/AttributeQuizBaseSprite.h"

#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/interactive/SpriteScratchUtils.h"
#include "controls/ui/DomUtils.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

constexpr int HeldZ = Node::Topmost - 100;
constexpr float TouchActionSeconds = 0.1f;

void scaleWith(AttributeQuizBaseSprite* sprite, float difference) {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(sprite);
    if (record) sprite->run(scaleTo(TouchActionSeconds, record->scale + difference));
}

}  // namespace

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
    touchBegan_ = true;
    if (!isTouchable || isFillable) return;
    const Point location = touches.front().location;
    scaleNormalAction(this);
    QuizBaseSprite::onTouchesBegan(touches);
    isHeld_ = true;
    if (bringToFrontOnTouch) {
        if (z() != HeldZ) restingZOrder = z();
        setZ(HeldZ);
    }
    touchPoints_ = {location};
    touchOffset_ = parent()->toLocal(location) - position();
    for (int action : pressActions) executeAction(this, action);
    if (isMatchingSprite) wasTouched = true;
    if (hasEmitter) processEmitter(location);
}

void AttributeQuizBaseSprite::onTouchesMoved(const Touches& touches) {
    if (!isTouchable || !touchBegan_) return;
    const Point location = touches.front().location;
    QuizBaseSprite::onTouchesMoved(touches);
    scaleNormalAction(this);
    touchPoints_.push_back(location);
    if (isDraggable && touchActive) setPosition(parent()->toLocal(location) - touchOffset_);
    if (isScratchable) {
        wasTouched = true;
        scratchIt();
    }
    if (isTraceable) traceIt();
    if (hasEmitter) processEmitter(location);
}

void AttributeQuizBaseSprite::onTouchesEnded(const Touches& touches) {
    if (!isTouchable || !touchBegan_) return;
    const Point location = touches.front().location;
    QuizBaseSprite::onTouchesEnded(touches);
    wasTouched = true;
    letGo();
    if (isFillable) floodFill(location);
    if (releaseAudioId.find('.') != std::string::npos) {
        AudioManager::getInstance()->playEffect(releaseAudioId);
    } else if (!releaseAudioId.empty()) {
        AudioManager::getInstance()->playAudioFromId(releaseAudioId);
    }
    // A line that ends where it began joins nothing.
    if (isMatchingSprite) wasTouched = false;
}

void AttributeQuizBaseSprite::onTouchesCancelled(const Touches& touches) {
    QuizBaseSprite::onTouchesCancelled(touches);
    letGo();
}

// Back in its place and size, whatever became of the finger.
void AttributeQuizBaseSprite::letGo() {
    if (isHeld_) {
        if (bringToFrontOnTouch && restingZOrder >= 1) setZ(restingZOrder);
        for (int action : releaseActions) executeAction(this, action);
    }
    stopEmitter();
    touchPoints_.clear();
    isHeld_ = touchBegan_ = false;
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

// --- into the hole and home

void AttributeQuizBaseSprite::spriteMoveAction() {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    if (!record || homePositions.empty()) return;
    run(together(moveTo(0.25f, homePositions.front()), scaleTo(0.1f, record->scale),
                 rotateTo(0.1f, float(record->rotation))));
}

void AttributeQuizBaseSprite::spriteFinalMoveAction() {
    constexpr float Seconds = 0.25f;
    if (finalZOrder >= 1) setZ(finalZOrder);
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    Point target = targetNode ? targetNode->position() : Point{};
    const bool isOnPath = record && !record->pathPoints.empty();
    if (isOnPath) {
        if (std::size_t(record->filledCount) >= record->pathPoints.size()) return;
        target = record->pathPoints[std::size_t(record->filledCount)];
    }
    if (record && !record->targetPositions.empty() && record->targetPositions.front() != Point{}) {
        target = record->targetPositions.front();
    }
    run(isOnPath ? jumpTo(Seconds, target, 20, 1) : moveTo(Seconds, target));
}

// --- moving by itself

void AttributeQuizBaseSprite::tick(float) {
    if (touchActive) {
        if (wiggleWhileMoving) setRotation(rotation() < 0 ? 10 : -10);
        return;
    }
    if (isHeld_) letGo();  // the finger lifted elsewhere
    if (isTouchable && hasVelocity()) floatIt();
    if (isScratchable) getImageData();  // so that the first scratch doesn't have to wait for it
}

bool AttributeQuizBaseSprite::hasVelocity() {
    AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    if (!record) return false;
    if (floatsUp) record->velocityY = 1;
    return record->velocityX != NoVelocity || record->velocityY != NoVelocity;
}

float AttributeQuizBaseSprite::getVel(bool horizontal) {
    constexpr float Factors[] = {0.5f, 1, 2, 4, 6, 8, -0.5f, -1, -2};
    constexpr int FirstConstant = 9;
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    const SpriteVelocity kind = !record ? NoVelocity : horizontal ? record->velocityX : record->velocityY;
    if (kind < 0 || kind >= NoVelocity) return 0;
    const float base = kind >= FirstConstant ? 0.35f : 0.2f + 0.3f * speedFactor_;
    return base * Factors[kind % FirstConstant];
}

void AttributeQuizBaseSprite::floatIt() {
    if (floatSuspended) return;
    if (floatBounds_.height == 0) floatBounds_ = boundingBox();
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(this);
    const Rect screen(Utilities::getVisibleOrigin(), Utilities::getVisibleSize());
    const Point half = floatBounds_.size().center();
    Point next = position();
    if (record->velocityY != NoVelocity) {
        const float top = std::trunc(exitsAtTop ? screen.maxY() - half.y - exitMargin : screen.maxY() + half.y);
        next.y += getVel(false);
        if (exitsAtTop && next.y >= top) {
            flyOff();
            return;
        }
        next.y = Utilities::overflowF(next.y, std::trunc(screen.minY() - half.y), top);
    }
    if (record->velocityX != NoVelocity) {
        next.x = Utilities::overflowF(next.x + getVel(true), std::trunc(screen.minX() - half.x),
                                      std::trunc(screen.maxX() + half.x));
    }
    setPosition(next);
    if (homePositions.size() == 1) homePositions.front() = next;
}

// Shrinks away to the upper right and comes up again from below the screen.
void AttributeQuizBaseSprite::flyOff() {
    floatSuspended = true;
    run(sequence(together(scaleTo(1, 0), moveTo(1, position() + Point{50, 75})),
                 call([this, x = position().x, before = scale()] {
                     setPosition(x, std::trunc(Utilities::getVisibleOrigin().y - floatBounds_.height / 2));
                     setScale(before);
                     floatSuspended = false;
                 })));
}

// --- particles under the finger

void AttributeQuizBaseSprite::processEmitter(Point location) {
    if (!emitter_) {
        if (emitterImage.empty()) emitterImage = "common/chrome/app/star_sparkle.png";
        emitter_ = Particles::flower();
        emitter_->setTexture(emitterImage);
        emitter_->settings.life = {0.5f, 0};
        add(emitter_, 10);
    }
    if (containsWorldPoint(location))
        emitter_->setPosition(toLocal(location));
    else
        stopEmitter();
}

// Those that fly already finish their way.
void AttributeQuizBaseSprite::stopEmitter() {
    if (emitter_) emitter_->settings.duration = 0.1f;
    emitter_ = nullptr;
}

}  // namespace WhApp::Quiz
