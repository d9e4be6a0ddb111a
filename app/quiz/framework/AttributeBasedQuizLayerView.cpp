// From records to the screen, and the effects that games play on it.
#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/LayoutHelper.h"
#include "kit/Script.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

constexpr int SpriteZ = 100;  // the lowest z of a quiz sprite
// Strips cover a resting quiz sprite as long as its record's zIndex is below 4900, because SpriteZ
// is added to that index.
constexpr int StripZ = 5000;

// Reads the record and not the sprite, since applyRecord() calls it before isTouchable is copied
// over. A motion effect without a case of its own still swings a sprite that is touchable, has
// touch actions and is no reference.
void startMotion(AttributeQuizBaseSprite* sprite, const AttributeSpriteSchema& record) {
    switch (record.motionEffect) {
        case AttributeSpriteSchema::Still:
            return;
        case AttributeSpriteSchema::BoxMotion:
            return DomUtils::boxMotion(sprite);
        case AttributeSpriteSchema::HintTilt:
            Utilities::showHintTilt(sprite);
            return;
        case AttributeSpriteSchema::HintZoom:
            Utilities::showHintZoom(sprite, 3);
            return;
        case AttributeSpriteSchema::Swing:
            return DomUtils::pendulamEffect(sprite);
        default:
            if (record.hasTouchActions && record.isTouchable && !record.isReference) DomUtils::pendulamEffect(sprite);
    }
}

void showPicture(AttributeQuizBaseSprite* sprite, const AttributeSpriteSchema& record) {
    if (!record.isShadowSprite) {
        sprite->initWithFile(record.imageUri);
    } else if (PotpourriSprite::isPotpourriSprite(record.imageUri)) {
        PotpourriSprite* picture = PotpourriSprite::create(record.imageUri);
        // The sprite has no texture of its own here, so it must be given a size by hand:
        // applyRecord() reads it for fitting and for placing the label.
        const Size size = picture->boundingBox().size();
        sprite->setContentSize(size);
        picture->setPosition(size.width, size.height);
        sprite->add(picture);
    } else if (Sprite* shadow = Utilities::createSpriteShadow(record.imageUri, record.shadowColor, 0.4f)) {
        sprite->initWithTexture(shadow->texture());
    }
}

}  // namespace

void AttributeBasedQuizLayer::loadView(AttributeQuizSchema* quiz) {
    listView(quiz);
}

// The picture has to come first, because applyRecord() measures the sprite. The result is already
// in one of the layer's lists but has no parent and no hashKeys yet; the caller sees to both.
AttributeQuizBaseSprite* AttributeBasedQuizLayer::createSpriteFromAttributeSpriteSchemaObject(
    AttributeSpriteSchema* record) {
    AttributeQuizBaseSprite* sprite = AttributeQuizBaseSprite::create();
    showPicture(sprite, *record);
    applyRecord(sprite, record);
    return sprite;
}

// For a sprite that was made elsewhere and already has its picture. It isn't added to the layer
// here, and without a loaded quiz its hashKeys stay as they were.
void AttributeBasedQuizLayer::takeIntoPlay(AttributeQuizBaseSprite* sprite, AttributeSpriteSchema* record) {
    applyRecord(sprite, record);
    if (quizSchema) sprite->hashKeys = quizSchema->hashKeys;
}

// Meant to run once for a sprite: a second run would list it twice, add a second label and double
// its press and release actions. createSpriteFromAttributeSpriteSchemaObject() has already run it,
// so its result must not go through takeIntoPlay() as well.
void AttributeBasedQuizLayer::applyRecord(AttributeQuizBaseSprite* sprite, AttributeSpriteSchema* record) {
    sprite->setOpacityCascades(true);
    const Size size = sprite->contentSize();
    if (size.height > canvasSize.width / 3 || size.width > canvasSize.height / 2) {
        // Several records may share a picture, which is noted once.
        if (std::ranges::count(texturesToPurge, record->imageUri) == 0) texturesToPurge.push_back(record->imageUri);
    }
    (record->isReference ? referenceSprites : quizSprites).push_back(sprite);

    if (!record->text.empty()) {
        Label* label = WhLabel::createTextLabel(record->text, float(record->textFontSize));
        label->setColor(Color3::White);
        label->setPosition(size.center());
        sprite->add(label);
    }
    // A -1 on either side of fitSize means no fitting, and an empty sprite has no size to fit. The
    // result goes into the record too, because the touch and homing effects scale back to
    // record->scale later.
    if (record->fitSize.width != -1 && record->fitSize.height != -1 && size.width > 0 && size.height > 0) {
        record->scale = Utilities::getScaleF(size, record->fitSize);
    }
    sprite->setScale(record->scale);
    if (record->hasTouchActions) {
        sprite->pressActions.push_back(AttributeQuizBaseSprite::Press);
        sprite->releaseActions.push_back(AttributeQuizBaseSprite::LetGo);
    }
    startMotion(sprite, *record);
    if (record->showBorder) DomUtils::wrapNodeWithRectangle(sprite, ColorPicker::STEEL, 255);

    sprite->setTag(record->tag);
    sprite->setPosition(std::trunc(record->position.x), std::trunc(record->position.y));
    sprite->setZ(record->zIndex + SpriteZ);
    sprite->restingZOrder = record->zIndex + SpriteZ;
    // A finalZIndex of 3 becomes 103; 0 or less becomes -1, which makes spriteFinalMoveAction()
    // leave the z order alone.
    sprite->finalZOrder = record->finalZIndex >= 1 ? record->finalZIndex + SpriteZ : -1;
    sprite->recordName = record->spriteName;
    sprite->isTouchable = record->isTouchable;
    sprite->wiggleWhileMoving = record->wiggleWhileMoving;
    sprite->keepsActions = record->gameFlagE;
    sprite->isDraggable = record->isDraggable;
    sprite->floatsUp = record->floatsUp;
    // The sprite works on its own list: floatIt() and returnUnjudged() change it, and the record
    // keeps the places it came with.
    sprite->homePositions = record->homePositions;
    sprite->isScratchable = record->isScratchable;
    sprite->greyOverlayImage = record->overlayImage;
    sprite->bringToFrontOnTouch = record->bringToFrontOnTouch;
    sprite->isMatchingSprite = record->isMatchingSprite;
    sprite->releaseAudioId = record->touchAudioId;
    sprite->hasEmitter = record->hasEmitter;
    sprite->emitterImage = record->emitterTexture;
    sprite->floatSuspended = record->isMotionPaused;
    sprite->exitsAtTop = record->respawnAtBottom;
    sprite->exitMargin = record->topMargin;
    sprite->setOpacity(record->opacity);

    for (const auto& [name, value] : record->attributes) DomUtils::setAttribute(sprite, name, value);
    // The touch effects and the ways home look the record up through the sprite and do nothing
    // without it.
    record->attachTo(sprite);
    if (!record->selector.empty()) DomUtils::setSelector(sprite, record->selector);
    if (record->color != AttributeSpriteSchema::NoTint) sprite->setColor(record->color);
    if (record->isScratchable) sprite->transformToGreyScale();
    sprite->setFlippedX(record->flipX);
    sprite->setFlippedY(record->flipY);
    sprite->setRotation(float(record->rotation));
}

// Places sprites where their records say. Children go one level deep, are positioned within their
// parent, and also land in the layer's lists, so code that walks quizSprites meets them beside
// their parents.
void AttributeBasedQuizLayer::absolutePositionView(AttributeQuizSchema* quiz) {
    for (AttributeSpriteSchema* record : quiz->sprites) {
        AttributeQuizBaseSprite* sprite = createSpriteFromAttributeSpriteSchemaObject(record);
        for (AttributeSpriteSchema* childRecord : record->children) {
            AttributeQuizBaseSprite* child = createSpriteFromAttributeSpriteSchemaObject(childRecord);
            child->hashKeys = quiz->hashKeys;
            // Overrides what the child's record said about dragging.
            child->isDraggable = true;
            sprite->add(child);
        }
        sprite->hashKeys = quiz->hashKeys;
        add(sprite);
    }
}

// Up to four pictures side by side, each in a quarter of the canvas; the row as a whole is centred, and
// all stand on the base line of the last one.
void AttributeBasedQuizLayer::listView(AttributeQuizSchema* quiz) {
    const float step = canvasSize.width / 4;
    float rowWidth = 0, lastHeight = 0;
    std::vector<Node*> row;
    for (std::size_t i = 0; i < quiz->sprites.size(); ++i) {
        AttributeSpriteSchema* record = quiz->sprites[i];
        AttributeQuizBaseSprite* sprite = AttributeQuizBaseSprite::create(record->imageUri);
        // Puts the lower left corner of each picture at the start of its quarter. On a canvas 1024
        // wide these starts are 0, 256, 512 and 768.
        sprite->setPosition(canvasOrigin + Point{step * float(i), 0} + sprite->contentSize().center());
        row.push_back(sprite);
        lastHeight = sprite->contentSize().height;
        rowWidth = step * float(i) + sprite->contentSize().width;
        sprite->setScale(record->scale);
        // The list replaces the usual press action with a silent shrink by 0.1; GrowBack undoes it
        // on release.
        sprite->pressActions = {AttributeQuizBaseSprite::Shrink};
        sprite->releaseActions = {AttributeQuizBaseSprite::GrowBack};
        sprite->wiggleWhileMoving = record->wiggleWhileMoving;
        sprite->keepsActions = record->gameFlagE;
        sprite->isDraggable = record->isDraggable;
        sprite->floatsUp = record->floatsUp;
        record->attachTo(sprite);
        quizSprites.push_back(sprite);
        add(sprite, SpriteZ);
    }
    // The row reaches from the first quarter's start to the right edge of the last picture. Two
    // pictures 200 wide on a canvas of 1024 give 256 + 200 = 456, so all move right by (1024 -
    // 456) / 2 = 284. Sizes are taken before scaling.
    const Point toMiddle{(canvasSize.width - rowWidth) / 2, (canvasSize.height - lastHeight) / 2};
    for (Node* sprite : row) sprite->setPosition(sprite->position() + toMiddle);
}

// The largest scale at which the sprite fills no more than seven eighths of the room either way.
// For 400 by 300 and a sprite of 700 by 200 the shares are 350 / 700 = 0.5 and 262 / 200 = 1.31,
// so 0.5 wins. A size below 1 counts as 1, which avoids dividing by zero.
float AttributeBasedQuizLayer::calcScale(const Node* sprite, float width, float height) {
    auto share = [](float room, float needed) { return float(int(room) * 7 / 8) / std::max(std::trunc(needed), 1.f); };
    return std::min(share(width, sprite->contentSize().width), share(height, sprite->contentSize().height));
}

// Gives the part of an item that shows in the window, in the item's own space, and whether that is
// at least 70 percent. With the window at 100 and an item 200 wide at 60, 40 are cut off and 160
// remain, which passes the limit of 140. An item wholly to the right gets a negative width and
// fails.
bool AttributeBasedQuizLayer::boundingRect(Rect& visible, float windowX, float itemX, Size window, Size item) {
    constexpr float Enough = 0.7f;
    const float cut = std::max(windowX - itemX, 0.f);
    const float width = std::trunc(cut > 0 ? item.width - cut : std::min(windowX + window.width - itemX, item.width));
    const float height = std::trunc(item.height);
    visible = {cut, item.height - height, width, height};
    return width >= Enough * item.width && height >= Enough * item.height;
}

// --- strips along the canvas

Sprite* AttributeBasedQuizLayer::addStrip(Rect area, std::string_view color, int opacity) {
    // The height goes before the width here, the other way round than in the Rect.
    Sprite* strip = DomUtils::createRectangle(area.height, area.width, color, opacity);
    strip->setPosition(area.center());
    add(strip, StripZ);
    return strip;
}

Sprite* AttributeBasedQuizLayer::addHorizontalStripAtTop(std::string_view color, int opacity) {
    return addStrip({canvas().minX(), canvas().maxY() - topStripHeight, canvasSize.width, topStripHeight}, color,
                    opacity);
}

Sprite* AttributeBasedQuizLayer::addVerticalStripAtRight(std::string_view color, int opacity) {
    return addStrip({canvas().maxX() - sideStripWidth, canvas().minY(), sideStripWidth, canvasSize.height}, color,
                    opacity);
}

Sprite* AttributeBasedQuizLayer::addVerticalStripAtLeft(std::string_view color, int opacity) {
    return addStrip({canvas().minX(), canvas().minY(), sideStripWidth, canvasSize.height}, color, opacity);
}

void AttributeBasedQuizLayer::showLayoutDebugGrid(const GridSchema& grid, std::string_view hexColor) {
    LayoutHelper::showLayoutDebugGrid(this, grid, hexColor);
}

// --- effects and sounds

void AttributeBasedQuizLayer::addSparkleParticles(Node* node) {
    // Goes through world space because the node may hang under another parent. The sparkle belongs
    // to the layer, so it neither moves nor scales with the node.
    const Point center = toLocal(node->worldBox().center());
    add(DomUtils::createSparkleAtPosition(center.x, center.y), Topmost);
}

void AttributeBasedQuizLayer::addSparkleEffectToNode(Node* node) {
    addSparkleEffectToNodeTweakVolume(node, 1);
}

// The volume merely picks one of two sounds: 0.4 plays the quiet one, 0.5 and above the normal
// one. The node is made fully opaque, so a faded one shows again.
void AttributeBasedQuizLayer::addSparkleEffectToNodeTweakVolume(Node* node, float volume) {
    AudioManager::getInstance()->playAudioFromId(volume < 0.5f ? "effect_sparkle_low_volume" : "effect_sparkle");
    node->setOpacity(255);
    addSparkleParticles(node);
}

void AttributeBasedQuizLayer::sparkleAndSay(Node* node, const std::string& sound) {
    // Holds a reference to the node, so that it outlives the wait even if it is removed from its
    // parent meanwhile.
    auto sparkle = [this, node = Ref(node)] { addSparkleEffectToNode(node); };
    sparkle();
    run(sequence(call(sparkle), wait(0.8f), say(sound)));
}

void AttributeBasedQuizLayer::addCorrectSolutionDecorationToNode(Node* node) {
    DrawNode* dot = DrawNode::create();
    // The radius is 0.6 of the height, so on a node 100 high the pale dot reaches 10 beyond the
    // top and bottom.
    dot->drawDot(node->contentSize().center(), node->contentSize().height * 0.6f, Color4(0, 0, 255, 25));
    node->add(dot);
}

// Common end of the popup effects: the node fades out almost at once and the picture takes its
// place for a tenth of a second. The clean-up is handed the node and not the picture, so it
// concerns its other children too.
void AttributeBasedQuizLayer::burst(Node* node, const std::string& sound, Sprite* picture) {
    playSolutionAudio(sound);
    DomUtils::fadeTo(node, 0.001f, 0);
    picture->setAnchor(0, 0);
    picture->setPosition(0, 0);
    node->add(picture);
    node->run(sequence(wait(0.1f), callWithNode(removeNodeChildren)));
}

void AttributeBasedQuizLayer::addPopupDecorationWithMaskToNode(Node* node, const std::string& sound,
                                                               const std::string& maskImage) {
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(node);
    PotpourriSprite* whole = PotpourriSprite::create();
    if (record) whole->initWithFile(record->imageUri);
    Sprite* mask = Utilities::createSprite(maskImage);
    // Null when the node has no record or its picture has no such child; then the mask itself is
    // shown. The sprite built here serves as a source and never joins the scene.
    auto* picture = dynamic_cast<Sprite*>(whole->child(PotpourriSprite::TagId));
    burst(
        node, sound,
        picture ? AttributeQuizBaseSprite::maskedSpriteWithSprite(picture, mask, node->contentSize().center()) : mask);
}

void AttributeBasedQuizLayer::addPopupDecorationWithoutMaskToNode(Node* node, const std::string& sound,
                                                                  const std::string& image) {
    addColorPopupDecorationWithoutMaskToNode(node, sound, image, ColorPicker::WHITE);
}

void AttributeBasedQuizLayer::addColorPopupDecorationWithoutMaskToNode(Node* node, const std::string& sound,
                                                                       const std::string& image,
                                                                       std::string_view color) {
    Sprite* picture = Utilities::createSprite(image);
    picture->setContentSize(node->contentSize());
    picture->setColor(Utilities::parseHexColor(color));
    burst(node, sound, picture);
}

void AttributeBasedQuizLayer::playSolutionAudio(const std::string& file) {
    AudioManager::getInstance()->playEffect(file);
}

}  // namespace WhApp::Quiz
