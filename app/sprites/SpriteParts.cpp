/*
 * Supplies the builders with their common tools: writing and reading parameters, fetching
 * catalogue pictures, masking one picture with another and placing nodes. Reading goes through the
 * `PotpourriSprite` readers, so the escaping done in `describe` is undone in `text`. The lookups
 * answer null for an unknown id and the placing functions pass over null, which lets a builder
 * hand the result of one straight to the other.
 */
#include "sprites/SpriteParts.h"

#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Common::SpriteParts {

Param::Param(std::string_view name, int value) : name(name), value(Utilities::itos(value)) {}
Param::Param(std::string_view name, float value) : name(name), value(Utilities::ftos(value)) {}

std::string describe(std::string_view base, std::initializer_list<Param> params) {
    std::string uri(base);
    for (const Param& param : params) {
        uri += uri.find('?') == std::string::npos ? '?' : '&';
        uri += std::string(param.name) + "=" + PotpourriSprite::escaped(param.value);
    }
    return uri;
}

std::string text(const Url& url, std::string_view name, std::string_view otherwise) {
    return PotpourriSprite::readStringParam(url, name, otherwise);
}
int number(const Url& url, std::string_view name, int otherwise) {
    return PotpourriSprite::readIntParam(url, name, otherwise);
}
float decimal(const Url& url, std::string_view name, float otherwise) {
    return PotpourriSprite::readFloatParam(url, name, otherwise);
}
int opacity(const Url& url, std::string_view name, int otherwise) {
    // Wraps instead of clamping: 256 becomes 0, 300 becomes 44 and -1 becomes 255.
    return number(url, name, otherwise) & 255;
}
int solidUnlessGiven(const Url& url, std::string_view name) {
    int shown = opacity(url, name);
    return shown == 0 ? 255 : shown;
}

const RealWorldObjectSchema* object(std::string_view id) {
    return id.empty() ? nullptr : RealWorldObjectMetaInfoStore::getInstance()->getObject(id);
}

Sprite* objectImage(std::string_view id) {
    auto* found = object(id);
    return found ? Sprite::create(found->imageUri) : nullptr;
}

Sprite* objectImage(std::string_view id, Rect cut) {
    auto* found = object(id);
    return found ? Sprite::create(found->imageUri, cut) : nullptr;
}

Sprite* letterImage(const Url& url) {
    return Sprite::create(
        Utilities::format("common/alphabets/alphabet_set1/alphabet_set1_{0}.png", text(url, "alphabet")));
}

Sprite* emptyBox(Size size) {
    Sprite* box = Sprite::create();
    box->setContentSize(size);
    box->setOpacityCascades(true);
    return box;
}

Sprite* cutOut(Sprite* picture, Point corner, Sprite* mask) {
    if (!picture || !mask) return nullptr;
    auto [width, height] = mask->contentSize();
    picture->setAnchor(0, 0);
    picture->setPosition(corner);
    mask->setAnchor(0, 0);
    mask->setPosition(0, 0);
    // Multiplies what is already on the canvas by the mask's alpha and adds nothing of the mask's
    // own colour. The picture must therefore be stamped first.
    mask->setBlend({BlendFactor::Zero, BlendFactor::SourceAlpha});
    constexpr float slack = 0.01f;  // a size worked out from pixels can lie just below its whole number
    // Without the slack a width of 99.999 would be cut to 99 and the piece would lose a column of
    // pixels.
    RenderTarget* canvas = RenderTarget::create(int(width + slack), int(height + slack));
    canvas->stamp(picture);
    canvas->stamp(mask);
    Sprite* piece = Sprite::create(canvas->texture());
    // The canvas's texture is stored upside down, so the piece is turned over to stand upright.
    piece->setFlippedY(true);
    return piece;
}

Sprite* drawnBalloon(int number, Color3 color) {
    std::string n = Utilities::itos(number);
    Sprite* outline = Sprite::create(Utilities::format("common/scenes/scene174/balloon_{0}_outline.png", n));
    if (!outline) return nullptr;
    Sprite* fill = Sprite::create(Utilities::format("common/scenes/scene174/balloon_{0}.png", n));
    if (fill) fill->setColor(color);
    // At -1 the fill is drawn behind its parent, the outline. If the fill is missing, the outline
    // is shown alone.
    putInCentre(outline, fill, -1);
    DomUtils::setSelector(outline, "balloon_" + n);
    return onOrigin(outline);
}

int anyBalloon() {
    return Utilities::getRandomNumberWithinRange(1, 7);
}

void tint(Node* node, std::string_view hexColor) {
    if (node) node->setColor(Utilities::parseHexColor(hexColor));
}

void tintIfGiven(Node* node, std::string_view hexColor) {
    if (!hexColor.empty()) tint(node, hexColor);
}

void put(Node* parent, Node* child, Point position, int z) {
    if (!parent || !child) return;
    child->setPosition(position);
    parent->add(child, z);
}

void putInCentre(Node* parent, Node* child, int z) {
    if (parent) put(parent, child, parent->contentSize().center(), z);
}

void putOnOrigin(Node* parent, Node* child, int z) {
    // Half the child's own size as position, for nodes anchored in their middle: a child of 80 by
    // 40 goes to (40, 20).
    if (child) put(parent, child, child->contentSize().center(), z);
}

}  // namespace WhApp::Common::SpriteParts
