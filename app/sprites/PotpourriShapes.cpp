// Catalogue pictures as they are, tinted, turned or cut; rectangles, discs and masked pictures.
#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "realworld/RealWorldSceneStore.h"
#include "sprites/SpriteParts.h"

namespace WhApp::Common {

using SpriteParts::describe;

// scale and rotate come in as strings and go into the address as they are. createSpriteOp reads
// them back as numbers, and takes the scale as 1 when the key is missing.
std::string PotpourriSprite::createSpriteOpUri(Text id, Text color, Text scale, Text rotate) {
    return describe("potsprite://spriteop", {{"id", id}, {"color", color}, {"scale", scale}, {"rotate", rotate}});
}

std::string PotpourriSprite::createParamSpriteUri(Text id) {
    return describe("potsprite://paramsprite", {{"id", id}});
}

// The builder reads h and w back as whole numbers, although the size given here may hold
// fractions.
std::string PotpourriSprite::createRectangleSpriteUri(Size size, Text color, int opacity, Text id) {
    return describe("potsprite://rectangle",
                    {{"h", size.height}, {"w", size.width}, {"color", color}, {"opacity", opacity}, {"id", id}});
}

// The rectangle is the part of the picture to keep: cutOf turns the four keys back into a Rect,
// and its w and h also decide where the piece is placed.
std::string PotpourriSprite::createRectangleMaskSpriteUri(Text id, Rect rect, Text color) {
    return describe(
        "potsprite://rectmasksprite",
        {{"id", id}, {"color", color}, {"x", rect.x}, {"y", rect.y}, {"h", rect.height}, {"w", rect.width}});
}

std::string PotpourriSprite::createMaskSpriteUri(Text bgid, Text maskid, Point position, Text color) {
    return describe("potsprite://masksprite",
                    {{"bgid", bgid}, {"maskid", maskid}, {"color", color}, {"x", position.x}, {"y", position.y}});
}

std::string PotpourriSprite::createJigsaw3LetterRectangleMaskSpriteUri(Text id, Rect rect, float scaleF, Text color) {
    return describe("potsprite://J3lrectmasksprite", {{"id", id},
                                                      {"color", color},
                                                      {"x", rect.x},
                                                      {"y", rect.y},
                                                      {"h", rect.height},
                                                      {"w", rect.width},
                                                      {"scaleF", scaleF}});
}

}  // namespace WhApp::Common

namespace WhApp::Common::SpriteParts {

namespace {

// --- catalogue pictures

Node* createScene(const Url& url) {
    return onOrigin(RealWorldSceneStore::getInstance()->getSceneSprite(text(url, "id")));
}

// The id is only the end of a catalogue id: "plus" asks for "symbols_math_set3_plus".
Node* createSymbolMathButton(const Url& url) {
    Sprite* button = Sprite::create("common/chrome/quiz/math_symbols_background_set0_1.png");
    putInCentre(button, objectImage("symbols_math_set3_" + text(url, "id")));
    return onOrigin(button);
}

// Without a colour name the colorcode is used as it stands, and a name other than "rand" is looked
// up. For "rand" a single draw is made, and a draw that matches except is replaced by yellow
// instead of being repeated. except is a name, so it is turned into a code before the two are
// compared.
std::string chosenColor(const Url& url) {
    std::string name = text(url, "color"), except = text(url, "except");
    if (name.empty()) return text(url, "colorcode");
    if (name != "rand") return ColorPicker::getColorCode(name);
    std::string code = ColorPicker::getRandColorStr();
    bool isExcepted = !except.empty() && code == ColorPicker::getColorCode(except);
    return isExcepted ? std::string(ColorPicker::YELLOW) : code;
}

Node* createColorSprite(const Url& url) {
    Sprite* image = objectImage(text(url, "id"));
    if (!image) return nullptr;
    tint(image, chosenColor(url));
    image->setOpacity(opacity(url, "opacity"));
    return onOrigin(image);
}

Node* createSpriteOp(const Url& url) {
    Sprite* image = objectImage(text(url, "id"));
    if (!image) return nullptr;
    image->setScale(decimal(url, "scale", 1));
    // Taken after the scale but before the turn, so the box is that of the upright picture: 100 by
    // 60 at scale 2 gives a box of 200 by 120 and a position of 100, 60. Moving this below the
    // rotation would place turned pictures elsewhere.
    image->setPosition(image->boundingBox().size().center());
    // White leaves the picture's own colours as they are.
    tint(image, text(url, "color", "FFFFFF"));
    image->setRotation(float(number(url, "rotate")));
    return image;
}

Node* createParamSprite(const Url& url) {
    return onOrigin(objectImage(text(url, "id")));
}

// --- shapes; white and black ones would get lost on most backgrounds

std::string shapeColor(const Url& url) {
    std::string code = text(url, "color");
    bool getsLost = code.empty() || code == ColorPicker::WHITE || code == ColorPicker::BLACK;
    return getsLost ? std::string(ColorPicker::CYAN) : code;
}

Node* createRectangleSprite(const Url& url) {
    int height = number(url, "h"), width = number(url, "w");
    int shown = solidUnlessGiven(url, "opacity");
    Sprite* box = Sprite::create();
    box->setContentSize(float(width), float(height));
    box->setOpacity(shown);
    Sprite* fill = DomUtils::createRectangle(float(height), float(width), shapeColor(url), shown);
    // The tag lets other code find the coloured part among the box's children and change it alone.
    fill->setTag(PotpourriSprite::Tag_InnerRectange);
    // The halves are whole numbers: in a box 101 wide the fill is placed at x = 50, not 50.5.
    put(box, fill, {float(width / 2), float(height / 2)});
    putInCentre(box, objectImage(text(url, "id")));
    return onOrigin(box);
}

Node* createCircleSprite(const Url& url) {
    // The smaller side decides, so the disc fits in the given size: 200 by 120 gives a disc 120
    // across.
    float diameter = std::min(decimal(url, "h"), decimal(url, "w"));
    Sprite* box = emptyBox({diameter, diameter});
    DrawNode* disc = DrawNode::create();
    disc->drawDot(box->contentSize().center(), diameter / 2, Utilities::parseHexColor4F(shapeColor(url)));
    box->add(disc);
    if (Sprite* image = objectImage(text(url, "id"))) {
        // The picture gets three quarters of the diameter and is never enlarged. A disc 200 across
        // offers it 150; a picture for which the factor would be 1.5 stays at 1.
        Size inner = Size{diameter, diameter} * 0.75f;
        image->setScale(std::min(Utilities::getScaleF(image->contentSize(), inner), 1.f));
        putInCentre(box, image);
    }
    return onOrigin(box);
}

// --- cut pictures

Rect cutOf(const Url& url) {
    return {float(number(url, "x")), float(number(url, "y")), float(number(url, "w")), float(number(url, "h"))};
}

Node* createRectangleMaskSprite(const Url& url) {
    Sprite* piece = objectImage(text(url, "id"), cutOf(url));
    // Places the piece's middle by the size in the address, halved in whole numbers, so its lower
    // left corner comes to lie near the origin.
    if (piece) piece->setPosition(float(number(url, "w") / 2), float(number(url, "h") / 2));
    return piece;
}

Node* createMaskSprite(const Url& url) {
    constexpr float margin = 2;  // around the mask
    Sprite* piece = cutOut(objectImage(text(url, "bgid")), {-margin, -margin}, objectImage(text(url, "maskid")));
    if (!piece) return nullptr;
    // One picture with its margin, so that a game can tint it anew.
    auto [width, height] = piece->contentSize();
    // The canvas has the margin on all sides: a piece 100 by 80 gets one of 104 by 84, with its
    // middle at 52, 42. The piece has to be moved there before it is stamped, or it would be drawn
    // at its old place.
    RenderTarget* canvas = RenderTarget::create(int(width + 2 * margin), int(height + 2 * margin));
    piece->setPosition(width / 2 + margin, height / 2 + margin);
    canvas->stamp(piece);
    Sprite* whole = Sprite::create(canvas->texture());
    // A picture drawn into a render target comes out upside down as a texture, so it is flipped
    // back.
    whole->setFlippedY(true);
    tint(whole, text(url, "color", "ffffff"));
    return onOrigin(whole);
}

Node* createJigsaw3LetterRectangleMaskSprite(const Url& url) {
    Sprite* mask = Sprite::create("common/chrome/quiz/mask_tile.png");
    Sprite* frame = Sprite::create("common/chrome/quiz/jigsaw_tile.png");
    if (!mask || !frame) return nullptr;
    // The width is a divisor below, so a cut with no width is left out and the tile shows only its
    // mask and frame.
    if (Sprite* piece = objectImage(text(url, "id"), cutOf(url)); piece && piece->contentSize().width > 0) {
        // The 0.15 comes off the factor, which keeps the piece a little narrower than the mask: a
        // mask 120 wide and a piece 100 wide give 1.2 - 0.15 = 1.05, so the piece shows 105 wide.
        piece->setScale(visibleScale(mask->contentSize().width / piece->contentSize().width - 0.15f));
        putInCentre(mask, piece);
    }
    // The piece hangs in the mask and the mask in the frame, so the caller gets the frame and
    // moves all three with it.
    putInCentre(frame, mask);
    return onOrigin(frame);
}

}  // namespace

// One row for each builder above, under the name its address carries. Letter case counts when the
// names are kept in step, as in J3lrectmasksprite. The array is static, since the returned span
// does not own it.
std::span<const Kind> shapeKinds() {
    static constexpr Kind kinds[] = {{"scene", createScene},
                                     {"symbol_math_button", createSymbolMathButton},
                                     {"colorsprite", createColorSprite},
                                     {"spriteop", createSpriteOp},
                                     {"paramsprite", createParamSprite},
                                     {"rectangle", createRectangleSprite},
                                     {"circlesprite", createCircleSprite},
                                     {"rectmasksprite", createRectangleMaskSprite},
                                     {"masksprite", createMaskSprite},
                                     {"J3lrectmasksprite", createJigsaw3LetterRectangleMaskSprite}};
    return kinds;
}

}  // namespace WhApp::Common::SpriteParts
