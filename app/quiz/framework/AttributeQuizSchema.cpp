/*
 * Creates the records of a quiz, copies them, ties them to nodes and picks them out by role. New
 * records go through newRecord to the autorelease pool, so whoever wants one for longer has to
 * retain it. attachTo holds such a reference for a node, and of reads the record back under the
 * same key. The selections hold references to the quiz's own records, so changing a chosen one
 * changes the quiz.
 */
#include "quiz/framework/AttributeQuizSchema.h"

#include "controls/ui/DomUtils.h"

#include <algorithm>
#include <iterator>

namespace WhApp::Schema {

namespace {

// Lets the null of a failed allocation through, so the create methods answer null too.
template <class T>
T* newRecord(T* record) {
    if (record) record->autorelease();
    return record;
}

// Keeps the order of the quiz's list.
template <class Wanted>
AttributeQuizSchema::Sprites select(const AttributeQuizSchema* quiz, Wanted wanted) {
    AttributeQuizSchema::Sprites chosen;
    std::ranges::copy_if(quiz->sprites, std::back_inserter(chosen), wanted);
    return chosen;
}

}  // namespace

AttributeSpriteSchema* AttributeSpriteSchema::create(const std::string& imageUri, Point position, int zIndex) {
    auto* record = newRecord(new (std::nothrow) AttributeSpriteSchema);
    if (!record) return nullptr;
    record->imageUri = imageUri;
    record->position = position;
    record->zIndex = zIndex;
    return record;
}

AttributeSpriteSchema* AttributeSpriteSchema::of(const Node* sprite) {
    return DomUtils::getData<AttributeSpriteSchema>(sprite, DataKey);
}

void AttributeSpriteSchema::attachTo(Node* sprite) {
    // Has to come before the old entry is cleared: that entry may hold the last reference to this
    // very record.
    retain();
    DomUtils::setData(sprite, DataKey, nullptr);
    // The deleter gives back the reference taken above instead of deleting, as others may still
    // hold the record.
    DomUtils::setData(sprite, DataKey, std::shared_ptr<void>(this, [](void* record) {
                          static_cast<AttributeSpriteSchema*>(record)->release();
                      }));
}

// Copies field by field, so a new field keeps its default in the copy until it is added here. The
// pointers in peerSprites are copied as they are, and both records then name the same sprites.
AttributeSpriteSchema* AttributeSpriteSchema::clone() const {
    AttributeSpriteSchema* copy = create();
    if (!copy) return nullptr;
    copy->spriteName = spriteName;
    copy->touchAudioId = touchAudioId;
    copy->zIndex = zIndex;
    copy->imageUri = imageUri;
    copy->auxText = auxText;
    copy->text = text;
    copy->textFontSize = textFontSize;
    copy->dropScale = dropScale;
    copy->auxText2 = auxText2;
    copy->position = position;
    copy->itemCount = itemCount;
    copy->gameFlagA = gameFlagA;
    copy->gameFlagB = gameFlagB;
    copy->isShadowSprite = isShadowSprite;
    copy->bounds = bounds;
    copy->auxValue = auxValue;
    copy->tag = tag;
    copy->showOnCompletion = showOnCompletion;
    copy->auxText3 = auxText3;
    copy->auxValue2 = auxValue2;
    copy->color = color;
    copy->isReference = isReference;
    copy->isDecorative = isDecorative;
    copy->gameFlagD = gameFlagD;
    copy->isDraggable = isDraggable;
    copy->floatsUp = floatsUp;
    copy->bringToFrontOnTouch = bringToFrontOnTouch;
    copy->isSolution = isSolution;
    copy->fitSize = fitSize;
    copy->scale = scale;
    copy->attributes = attributes;
    copy->homePositions = homePositions;
    copy->pathPoints = pathPoints;
    copy->hasTouchActions = hasTouchActions;
    copy->filledCount = filledCount;
    copy->peerSprites = peerSprites;
    copy->motionEffect = motionEffect;
    copy->gameFlagE = gameFlagE;
    return copy;
}

AttributeQuizSchema* AttributeQuizSchema::create() {
    return newRecord(new (std::nothrow) AttributeQuizSchema);
}

AttributeQuizSchema::Sprites AttributeQuizSchema::getReferenceData(const AttributeQuizSchema* quiz) {
    return select(quiz, [](const auto& sprite) { return sprite->isReference; });
}

// The complement of getReferenceData; decorative sprites are picked by a flag of their own and can
// appear in either.
AttributeQuizSchema::Sprites AttributeQuizSchema::getNonReferenceData(const AttributeQuizSchema* quiz) {
    return select(quiz, [](const auto& sprite) { return !sprite->isReference; });
}

AttributeQuizSchema::Sprites AttributeQuizSchema::getDecorativeData(const AttributeQuizSchema* quiz) {
    return select(quiz, [](const auto& sprite) { return sprite->isDecorative; });
}

}  // namespace WhApp::Schema
