// Tiles made of a few pictures: letter cards, frames, things in bubbles, matching tiles and silhouettes.
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "sprites/SpriteParts.h"

namespace WhApp::Common {

using SpriteParts::describe;

// The keys written here are the ones the builder createSpriteInsideBubble reads back out of the
// address, so a key renamed on one side must be renamed on the other. No bubbleUri is written, so
// for these addresses the builder takes the bubble from the catalogue by bubbleObjId.
std::string PotpourriSprite::createSpriteInsideBubble(Text bubbleObjId, Text spriteObjId, Text spriteColor) {
    return describe("potsprite://spriteInsideBubble",
                    {{"bubbleObjId", bubbleObjId}, {"spriteObjId", spriteObjId}, {"spriteColor", spriteColor}});
}

// ShadowCoreElement is not among the keys, so an address made here shows the inner picture itself.
// The builder draws its shadow instead only when that key is added with the value "true".
std::string PotpourriSprite::createSpriteInsideSpriteUri(Text ObjectIdOut, Text ObjectIdIn) {
    return describe("potsprite://spriteInsideSprite", {{"ObjectIdOut", ObjectIdOut}, {"ObjectIdIn", ObjectIdIn}});
}

// boxColor goes to the tile and imgColor to the picture on it, while boxScale is applied to the
// finished tile as a whole.
std::string PotpourriSprite::createMatchSpriteUri(Text imgId, Text boxColor, Text imgColor, float boxScale) {
    return describe("potsprite://matchSprite",
                    {{"imgId", imgId}, {"boxColor", boxColor}, {"boxScale", boxScale}, {"imgColor", imgColor}});
}

std::string PotpourriSprite::createMatchLabelUri(Text text, Text boxColor, float boxScale) {
    return describe("potsprite://matchLabel", {{"text", text}, {"boxColor", boxColor}, {"boxScale", boxScale}});
}

std::string PotpourriSprite::createBorderedShadowSpriteUri(Text objectId, Text shadowColor) {
    return describe("potsprite://borderedShadowSprite", {{"objectId", objectId}, {"shadowColor", shadowColor}});
}

}  // namespace WhApp::Common

namespace WhApp::Common::SpriteParts {

namespace {

// --- a letter on a card or a sticker, in a new colour each time

Sprite* letter(const Url& url) {
    Sprite* image = letterImage(url);
    if (image) image->setScale(1.2f);
    return image;
}

// Nests three layers: the letter sits in the inner card, and the inner card on the outer one. The
// random colour is set on the inner card here, while createStickerAlphabet sets it on the letter.
Node* createCardAlphabet(const Url& url) {
    Sprite* card = Sprite::create("common/chrome/quiz/card.png");
    Sprite* inner = Sprite::create("common/chrome/quiz/inner_card.png");
    if (!card || !inner) return nullptr;
    inner->setColor(ColorPicker::getRandUISafeDarkColor());
    putInCentre(inner, letter(url));
    // Ten units above the middle: on a card 200 high the inner card is placed at y = 110.
    put(card, inner, card->contentSize().center() + Point{0, 10});
    return onOrigin(card);
}

Node* createStickerAlphabet(const Url& url) {
    Sprite* sticker = Sprite::create("common/chrome/quiz/paper_sticker.png");
    Sprite* image = letter(url);
    if (image) image->setColor(ColorPicker::getRandUISafeDarkColor());
    putInCentre(sticker, image);
    return onOrigin(sticker);
}

// --- one picture inside another

Node* createSpriteWithFrame(const Url& url) {
    Sprite* frame = Sprite::create(text(url, "frame"));
    Sprite* picture = Sprite::create(text(url, "image"));
    // Four fifths of the picture's own size, not of the frame's: a picture 200 wide shows 160 wide
    // in any frame.
    if (picture) picture->setScale(0.8f);
    putInCentre(frame, picture);
    return onOrigin(frame);
}

// As large as the outer picture; both can be found by their selectors.
Node* nested(Sprite* outer, std::string_view outerSelector, Sprite* inner, std::string_view innerSelector) {
    // The outer picture gives the box its size, so without it there is nothing to build.
    if (!outer) return nullptr;
    // Outer and inner become siblings in a plain box, so a later scale or turn of one, found by
    // its selector, leaves the other as it is.
    Sprite* box = emptyBox(outer->contentSize());
    DomUtils::setSelector(outer, outerSelector);
    DomUtils::setSelector(inner, innerSelector);
    putInCentre(box, outer, 20);
    putInCentre(box, inner, 100);
    return onOrigin(box);
}

Node* createSpriteInsideBubble(const Url& url) {
    // A bubbleUri wins over bubbleObjId and is loaded directly as a picture path, not looked up by
    // id.
    std::string path = text(url, "bubbleUri");
    Sprite* bubble = path.empty() ? objectImage(text(url, "bubbleObjId")) : Sprite::create(path);
    Sprite* inner = objectImage(text(url, "spriteObjId"));
    // 200 of 255 is about 78 percent, so a little of the bubble shows through.
    if (inner) inner->setOpacity(200);
    tintIfGiven(inner, text(url, "spriteColor"));
    return nested(bubble, "bubble", inner, "objectInsideBubble");
}

Node* createSpriteInsideSprite(const Url& url) {
    auto* inner = object(text(url, "ObjectIdIn"));
    bool isShadow = text(url, "ShadowCoreElement") == "true";
    // inner is tested first because both other branches read its imageUri. The shadow is asked for
    // in black at 100 of 255, about 39 percent.
    Sprite* image = !inner     ? nullptr
                    : isShadow ? Utilities::createSpriteShadow(inner->imageUri, {0, 0, 0, 100}, 0.4f)
                               : Sprite::create(inner->imageUri);
    return nested(objectImage(text(url, "ObjectIdOut")), "objectOut", image, "objectIn");
}

// --- tiles to draw lines between: a shadow, a coloured tile, what is on it, and a border

Node* matchTile(const Url& url, Size size, Sprite* shadow, Node* content, Point contentPlace) {
    // Both kinds of match tile are put together here; the callers only choose the size, the
    // content and its place.
    Sprite* box = emptyBox(size);
    Sprite* color = Sprite::create("common/chrome/quiz/matchQuiz/color.png");
    tint(color, text(url, "boxColor"));
    // Children added later are drawn over earlier ones, so the order shadow, colour, content,
    // border matters. With the border added sooner, the content could cover its edge.
    putInCentre(box, shadow);
    putInCentre(box, color);
    put(box, content, contentPlace);
    putInCentre(box, Sprite::create("common/chrome/quiz/matchQuiz/border.png"));
    // Scaling the box scales all its layers together. Without a boxScale in the address the tile
    // keeps its natural size.
    onOrigin(box)->setScale(decimal(url, "boxScale", 1));
    return box;
}

Sprite* tileShadow() {
    return Sprite::create("common/chrome/quiz/matchQuiz/shadow.png");
}

Node* createMatchSprite(const Url& url) {
    Sprite* shadow = tileShadow();
    if (!shadow) return nullptr;
    // The box is smaller than the shadow picture, which therefore reaches past it: a shadow 200
    // wide gives a box 160 wide, with 20 over on either side. The picture is scaled against this
    // smaller size.
    Size size = shadow->contentSize() * 0.8f;
    Sprite* image = objectImage(text(url, "imgId"));
    if (image) image->setScale(Utilities::getScaleF(image->contentSize(), size));
    tintIfGiven(image, text(url, "imgColor"));
    return matchTile(url, size, shadow, image, size.center());
}

Node* createMatchLabel(const Url& url) {
    Sprite* shadow = tileShadow();
    if (!shadow) return nullptr;
    // The full shadow size, unlike in createMatchSprite, so from the same shadow picture this box
    // comes out 1.25 times as large.
    Size size = shadow->contentSize();
    Label* label = WhLabel::createBoldTextLabel(text(url, "text"), 20);
    label->setColor(Color3::Black);
    // Lifts the label by a fifth of its own height: a label 30 high is placed 6 units above the
    // middle.
    return matchTile(url, size, shadow, label, size.center() + Point{0, label->contentSize().height / 5});
}

// Its middle lies on the origin, by which quizzes place their shadows.
Node* createBorderedShadowSprite(const Url& url) {
    auto* shown = object(text(url, "objectId"));
    if (!shown) return nullptr;
    Color4 color = Utilities::parseHexColor4B(text(url, "shadowColor"));
    return Utilities::createBorderedShadowSprite(shown->imageUri, color);
}

}  // namespace

std::span<const Kind> compositeKinds() {
    static constexpr Kind kinds[] = {{"card_alphabet", createCardAlphabet},
                                     {"sticker_alphabet", createStickerAlphabet},
                                     {"spriteWithFrame", createSpriteWithFrame},
                                     {"spriteInsideBubble", createSpriteInsideBubble},
                                     {"spriteInsideSprite", createSpriteInsideSprite},
                                     {"matchSprite", createMatchSprite},
                                     {"matchLabel", createMatchLabel},
                                     {"borderedShadowSprite", createBorderedShadowSprite}};
    return kinds;
}

}  // namespace WhApp::Common::SpriteParts
