// Captions on pictures and rectangles, words in letter pictures, letter boxes and number cards.
#include "common/Fonts.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "sprites/SpriteParts.h"

namespace WhApp::Common {

using SpriteParts::describe;

// `color` tints the picture here; the builder keeps the caption white.
std::string PotpourriSprite::createSpriteWithTextUrl(Text text, Text id, Text color, int fontSize) {
    return describe("potsprite://spriteWithText/?",
                    {{"text", text}, {"id", id}, {"color", color}, {"fontSize", fontSize}});
}

// `color` fills the rectangle and `fontColor` the text. The reader keeps the low eight bits of
// `bgOpacity`, so both 0 and 256 leave just the text to be seen.
std::string PotpourriSprite::createSpriteWithTextOnlyUrl(Text text, Text color, int bgOpacity, int size,
                                                         Text fontColor) {
    return describe(
        "potsprite://spriteWithTextOnly/?",
        {{"text", text}, {"color", color}, {"size", size}, {"bgOpacity", bgOpacity}, {"fontColor", fontColor}});
}

// A `fontSize` of 0 asks the builder to derive the size from the picture's height.
std::string PotpourriSprite::createTextSpriteUri(Text imageId, Text innerText, Text color, int fontSize) {
    return describe("potsprite://textonly",
                    {{"imageId", imageId}, {"innerText", innerText}, {"color", color}, {"fontSize", fontSize}});
}

std::string PotpourriSprite::createLabelInsideSpriteUri(Text imageId, Text text, Text textColor, int fontSize) {
    return describe("potsprite://labelInsideSprite",
                    {{"imageId", imageId}, {"text", text}, {"textColor", textColor}, {"fontSize", fontSize}});
}

// `alphabetSetId` is the start of an object id: the builder adds "_" and the letter to it.
std::string PotpourriSprite::createLabelFromAlphabetSetUri(Text text, Text alphabetSetId) {
    return describe("potsprite://labelFromAlphabetSet", {{"text", text}, {"alphabetSetId", alphabetSetId}});
}

// `selector` is set on each letter box, not on the word as a whole, so all boxes of a word share
// it.
std::string PotpourriSprite::createWordSpellingUri(Text text, Text letterBoxId, Text selector) {
    return describe("potsprite://wordSpellingSprite",
                    {{"text", text}, {"letterBoxId", letterBoxId}, {"selector", selector}});
}

std::string PotpourriSprite::createNumberNamesOptionSpriteUri(Text number, Text text, Text color) {
    return describe("potsprite://numberNamesOption", {{"number", number}, {"text", text}, {"color", color}});
}

}  // namespace WhApp::Common

namespace WhApp::Common::SpriteParts {

namespace {

// Shown where the parameter "text" is absent or empty, so that a label is never made from an empty
// caption by the builders that use it.
constexpr std::string_view noText = "no text";

// --- a catalogue picture with a caption in its middle

Node* captioned(Sprite* image, Label* label, std::string_view hexColor) {
    // The picture becomes the root and the label its child. Builders check the picture for null
    // before they come here, because `fontSize` already reads its height.
    tint(label, hexColor);
    putInCentre(image, label);
    return onOrigin(image);
}

std::string capitalizedText(const Url& url) {
    std::string caption = text(url, "text");
    if (caption.empty()) return std::string(noText);
    Utilities::capitalize(caption);
    return caption;
}

// A share of the picture's height, in whole points.
float fontSize(const Sprite* image, float share) {
    // Rounded down: a picture 90 high with a share of 0.35 gives 31.5 and so 31.
    return std::trunc(image->contentSize().height * share);
}

Node* createSpriteWithText(const Url& url) {
    Sprite* image = objectImage(text(url, "id"));
    if (!image) return nullptr;
    // Without a "color" the picture keeps its own colours; the caption is white either way and
    // half as high as the picture.
    tintIfGiven(image, text(url, "color"));
    return captioned(image, WhLabel::createBoldTextLabel(capitalizedText(url), fontSize(image, 0.5f)), "ffffff");
}

Node* createSpriteWithColoredText(const Url& url) {
    Sprite* image = objectImage(text(url, "id"));
    if (!image) return nullptr;
    // In this kind the picture can be faded, fully solid by default, and "color" belongs to the
    // caption instead of the picture.
    image->setOpacity(opacity(url, "objOpacity"));
    Label* label = WhLabel::createLabel(capitalizedText(url), Fonts::PoppinsSemiBold, fontSize(image, 1 / 2.5f));
    return captioned(image, label, text(url, "color"));
}

Node* createTextSprite(const Url& url) {
    Sprite* image = objectImage(text(url, "imageId"));
    if (!image) return nullptr;
    // 0 stands for "not given": an absent size, or one that doesn't start with digits, also ends
    // up as 35 percent of the picture's height.
    int size = number(url, "fontSize");
    Label* label =
        WhLabel::createQuizTextLabel(text(url, "innerText"), size != 0 ? float(size) : fontSize(image, 0.35f));
    return captioned(image, label, text(url, "color"));
}

Node* createLabelInsideSprite(const Url& url) {
    Sprite* image = objectImage(text(url, "imageId"));
    if (!image) return nullptr;
    Label* label = WhLabel::createLabel(text(url, "text"), Fonts::PoppinsSemiBold, float(number(url, "fontSize")));
    return captioned(image, label, text(url, "textColor"));
}

// --- a caption on a plain rectangle, which can't be seen unless it is given an opacity

Node* onRectangle(const Url& url, Label* (*createLabel)(std::string_view, float)) {
    // Added to the width in total. The label is centred, so 10 points stay free on either side: a
    // label of 100 by 30 gets a rectangle of 120 by 30.
    constexpr float padding = 20;
    Label* label = createLabel(text(url, "text", noText), float(number(url, "size", 24)));
    tint(label, text(url, "fontColor", "000000"));
    DomUtils::setSelector(label, "pLabel");
    auto [width, height] = label->contentSize();
    // `createRectangle` takes the height before the width. The rectangle has to be made after the
    // label, whose measured size it is built from.
    Sprite* rectangle =
        DomUtils::createRectangle(height, width + padding, text(url, "color"), opacity(url, "bgOpacity", 0));
    putInCentre(rectangle, label);
    // Puts the lower-left corner, not the middle, on the rectangle's position, so no `onOrigin` is
    // needed here. Whoever wants to place it by its middle must set the anchor back, as
    // `createNumberNamesOptionSprite` does.
    rectangle->setAnchor(0, 0);
    return rectangle;
}

Node* createSpriteWithTextOnly(const Url& url) {
    return onRectangle(url, WhLabel::createQuizTextLabel);
}

Node* createSpriteWithBoldTextOnly(const Url& url) {
    return onRectangle(url, WhLabel::createQuizTextBoldLabel);
}

// --- words in pictures, one for each byte

// Its middle lies on the origin: who shows such a word places it by that.
Node* createLabelFromAlphabetSet(const Url& url) {
    // The "{0}" stays in the id as a place for the letter: "alphabet_set1" becomes
    // "alphabet_set1_{0}" and then "alphabet_set1_a".
    std::string letterId = text(url, "alphabetSetId") + "_{0}";
    // The object for "a" gives the height of the whole word, whatever letters it has. Without that
    // object the height is 0 and the letters' middles lie on the lower edge.
    auto* first = object(Utilities::format(letterId, "a"));
    float height = first ? first->h : 0;
    Sprite* word = emptyBox({0, height});
    DomUtils::setSelector(word, "labelParent");
    for (char character : text(url, "text")) {
        std::string name = Utilities::charTostring(character);
        Sprite* letter = objectImage(Utilities::format(letterId, name));
        // A character without a picture is left out and takes up no room, and the next letter
        // moves up to its place.
        if (!letter) continue;
        DomUtils::setSelector(letter, "alphabet_" + name);
        float end = word->contentSize().width, width = letter->contentSize().width;
        // Each letter adds 1.2 of its width to the word and has its middle at 0.8 of it. Two
        // letters 40 wide stand at 32 and 48 + 32 = 80, which leaves 8 points between them, and
        // the word ends up 96 wide. `end` must be read before the word grows.
        put(word, letter, {end + 0.8f * width, height / 2});
        word->setContentSize(end + 1.2f * width, height);
    }
    return word;
}

Node* createWordSpellingSprite(const Url& url) {
    std::string word = text(url, "text"), boxId = text(url, "letterBoxId");
    auto* boxObject = object(boxId);
    // Without the box object there is no size to lay out by, so nothing is built. A letter without
    // a picture is milder: its box stays in the row, empty.
    if (!boxObject) return nullptr;
    auto [width, height] = Utilities::getSpriteDimensions(boxObject->imageUri);
    // Two points are added for each box: four boxes 50 wide give a background of 208, white and
    // partly see-through at opacity 100 of 255. The row is made 15 wider than that, 223, and so
    // reaches past the background's right edge.
    Sprite* background = DomUtils::createRectangle(height, (width + 2) * float(word.size()), "ffffff", 100);
    div* row = div::create({background->contentSize().width + 15, height});
    row->setItemMargin(5, 0);
    for (char character : word) {
        Sprite* box = objectImage(boxId);
        if (!box) continue;
        DomUtils::setSelector(box, text(url, "selector"));
        // Keeps the character with its box, so that it can be found from the box even when the
        // letter's picture is missing.
        DomUtils::setData(box, "AssociatedLetter", std::make_shared<std::string>(1, character));
        // The letters are taken from "alphabet_set1" whatever box was asked for; `letterBoxId`
        // changes only the frame around them.
        if (Sprite* letter = objectImage("alphabet_set1_" + Utilities::charTostring(character))) {
            letter->setColor(Color3::Black);
            letter->setScale(0.7f);
            putInCentre(box, letter);
        }
        row->addChildToLeft(box);
    }
    putOnOrigin(background, row);
    return onOrigin(background);
}

// --- a number in flowers, in bunches of five, above its name

Node* createNumberNamesOptionSprite(const Url& url) {
    constexpr int bunch = 5;
    // A negative number must become 0 here, because the conversion to `std::size_t` below would
    // turn it into a huge count of bunches.
    int count = std::max(number(url, "number"), 0);
    Sprite* card = objectImage(count <= 10 ? "quizchrome_set1_rectangle_1" : "quizchrome_set1_rectangle_2");
    if (!card) return nullptr;
    auto [width, height] = card->contentSize();

    // Full bunches first, then the rest: 13 gives 5, 5, 3 and 10 gives 5, 5. For 0 the list is
    // empty and the card shows only its caption.
    std::vector<int> bunches(std::size_t(count / bunch), bunch);
    if (count % bunch) bunches.push_back(count % bunch);
    // The upper three quarters of the card, 10 points in from each side. On a card of 300 by 200
    // that is 280 by 130 with its corner at (10, 60), which ends 10 below the top.
    Rect flowers{10, 0.25f * height + 10, width - 20, 0.75f * height - 20};
    auto grid = LayoutHelper::getLocationsInGrid(flowers, LayoutGrid::Regular, 1, int(bunches.size()));
    for (std::size_t i = 0; i < bunches.size(); ++i)
        put(card, objectImage("quizchrome_set1_flowers_" + Utilities::itos(bunches[i])), grid.cells[i]);

    // Built from the same description, so the caption reads "text" and the other caption
    // parameters for itself, with size 24 and black as defaults.
    Node* caption = createSpriteWithBoldTextOnly(url);
    // The rectangle comes anchored at its corner; without this the caption would start at the
    // card's middle and run off to the right.
    caption->setAnchor(0.5f, 0.5f);
    // Ten points above the middle of the lowest quarter: 35 on a card 200 high.
    put(card, caption, {width / 2, 0.125f * height + 10});
    return onOrigin(card);
}

}  // namespace

std::span<const Kind> textKinds() {
    // Each name must equal the host written by the matching `create...` method above, as `build`
    // compares them exactly. "textonly" and "spriteWithTextOnly" are different kinds. The table is
    // static, so the span stays valid after the return.
    static constexpr Kind kinds[] = {{"spriteWithText", createSpriteWithText},
                                     {"spriteWithColoredText", createSpriteWithColoredText},
                                     {"spriteWithTextOnly", createSpriteWithTextOnly},
                                     {"textonly", createTextSprite},
                                     {"numberNamesOption", createNumberNamesOptionSprite},
                                     {"labelInsideSprite", createLabelInsideSprite},
                                     {"labelFromAlphabetSet", createLabelFromAlphabetSet},
                                     {"wordSpellingSprite", createWordSpellingSprite}};
    return kinds;
}

}  // namespace WhApp::Common::SpriteParts
