// Colour balls, jigsaw pieces and clocks.
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/DomUtils.h"
#include "sprites/SpriteParts.h"

namespace WhApp::Common {

using SpriteParts::describe;

// A bgColor of "no_color" leaves the ball untinted. With an empty title no label is made and
// titleFontSize is not read.
std::string PotpourriSprite::createColorballSpriteUri(Text bgId, Text title, Text foregroundId, Text bgColor,
                                                      int titleFontSize) {
    return describe("potsprite://colorballSprite", {{"bgId", bgId},
                                                    {"title", title},
                                                    {"foregroundId", foregroundId},
                                                    {"bgColor", bgColor},
                                                    {"titleFontSize", titleFontSize}});
}

// The four overloads differ only in how many strings stand before nRows, so a dropped argument
// still compiles and picks another one: five strings give a label, four a picture, three a tint
// alone and two none of these. The builder also reads jigsawBox and borderId, which no overload
// writes; they have to be added to the address.
std::string PotpourriSprite::createJigsawSpriteUri(Text bgId, Text maskId, Text label, Text color, Text bgcolor,
                                                   int nRows, int nCols, int rowIndex, int colIndex) {
    return describe(createJigsawSpriteUri(bgId, maskId, nRows, nCols, rowIndex, colIndex),
                    {{"label", label}, {"color", color}, {"bgcolor", bgcolor}});
}

std::string PotpourriSprite::createJigsawSpriteUri(Text bgId, Text maskId, Text imgId, Text bgcolor, int nRows,
                                                   int nCols, int rowIndex, int colIndex) {
    // Only two strings stand before the numbers, so this calls the shortest overload, and describe
    // adds the further keys to the address it returns.
    return describe(createJigsawSpriteUri(bgId, maskId, nRows, nCols, rowIndex, colIndex),
                    {{"imgId", imgId}, {"bgcolor", bgcolor}});
}

// Writes its full list of keys instead of extending the shortest overload, so a key added to that
// one must be added here as well.
std::string PotpourriSprite::createJigsawSpriteUri(Text bgId, Text maskId, Text bgcolor, int nRows, int nCols,
                                                   int rowIndex, int colIndex) {
    return describe("potsprite://jigsawsprite", {{"bgId", bgId},
                                                 {"maskId", maskId},
                                                 {"bgcolor", bgcolor},
                                                 {"nRows", nRows},
                                                 {"nCols", nCols},
                                                 {"rowIndex", rowIndex},
                                                 {"colIndex", colIndex}});
}

std::string PotpourriSprite::createJigsawSpriteUri(Text bgId, Text maskId, int nRows, int nCols, int rowIndex,
                                                   int colIndex) {
    return describe("potsprite://jigsawsprite", {{"bgId", bgId},
                                                 {"maskId", maskId},
                                                 {"nRows", nRows},
                                                 {"nCols", nCols},
                                                 {"rowIndex", rowIndex},
                                                 {"colIndex", colIndex}});
}

std::string PotpourriSprite::createTickTockClockUri(int hours, int minutes) {
    return describe("potsprite://ticktockclock", {{"hours", hours}, {"minutes", minutes}});
}

}  // namespace WhApp::Common

namespace WhApp::Common::SpriteParts {

namespace {

Node* createColorballSprite(const Url& url) {
    Sprite* ball = objectImage(text(url, "bgId"));
    if (!ball) return nullptr;
    auto [width, height] = ball->contentSize();
    DomUtils::setSelector(ball, "bundle_background");
    // Only "no_color" skips the tint; an empty bgColor is still handed to it.
    if (std::string color = text(url, "bgColor"); color != "no_color") tint(ball, color);
    if (std::string title = text(url, "title"); !title.empty()) {
        Label* label = WhLabel::createTextLabel(title, float(number(url, "titleFontSize")));
        label->setColor(Color3::Black);
        DomUtils::setSelector(label, "bundle_label_text");
        // A little to the right of the middle and above it: on a ball 200 by 200 the label goes to
        // 105, 110.
        put(ball, label, {0.525f * width, 0.55f * height});
    }
    Sprite* foreground = objectImage(text(url, "foregroundId"));
    DomUtils::setSelector(foreground, "bundle_foreground");
    putInCentre(ball, foreground);
    // With its anchor in the lower left corner the ball extends up and to the right from its
    // position. The label and foreground are placed in the ball's own space, so this does not
    // shift them.
    ball->setAnchor(0, 0);
    return ball;
}

// --- a piece of a jigsaw puzzle; row 0 is the bottom row

Size objectSize(std::string_view id) {
    auto* found = object(id);
    return found ? Utilities::getSpriteDimensions(found->imageUri) : Size{};
}

// Finds the corner of the wanted cell in the whole picture, cuts the piece there through the mask,
// then adds the optional label, image and border. Positions on the piece are worked out from the
// mask's size.
Node* createJigsawSprite(const Url& url) {
    int rows = number(url, "nRows"), columns = number(url, "nCols");
    int row = number(url, "rowIndex"), column = number(url, "colIndex");
    std::string maskId = text(url, "maskId");
    Sprite* picture = objectImage(text(url, "bgId"));
    Sprite* mask = objectImage(maskId);
    // The counts are divisors just below, so anything under 1 is refused here, and the cut needs
    // both pictures.
    if (!picture || !mask || rows < 1 || columns < 1) return nullptr;
    auto [width, height] = mask->contentSize();

    // The lower left corner of the cell, in the picture's units: a picture 600 by 400 in 2 rows
    // and 3 columns has its cell at row 1, column 2 start at 400, 200.
    Point corner{picture->contentSize().width / float(columns) * float(column),
                 picture->contentSize().height / float(rows) * float(row)};
    // The tabs of these two pieces reach over the cell's lower or left edge.
    if (Size cell = objectSize(text(url, "jigsawBox")); cell != Size{} && row == 1) {
        // The mask is larger than the plain cell by the length of its tab. With a mask 250 high
        // and a cell 200 high the corner moves down by 50, so that the cut takes in the tab.
        if (column == 0) corner.y -= height - cell.height;
        if (column == 1) corner.x -= width - cell.width;
    }
    // Negated because the picture is shifted and the mask stays: a corner at 400, 200 becomes a
    // shift of -400, -200, which brings that cell under the mask.
    Sprite* piece = cutOut(picture, -corner, mask);
    if (!piece) return nullptr;
    tintIfGiven(piece, text(url, "bgcolor"));

    // The local string hides the helper of the same name, even in its own initialiser, so the
    // helper has to be called by its qualified name inside this block.
    if (std::string text = SpriteParts::text(url, "label"); !text.empty()) {
        Label* label = WhLabel::createBoldTextLabel(text, 32);
        tint(label, SpriteParts::text(url, "color"));
        put(piece, label, {width / 2 + 12, height / 2 + 5});
    }
    if (Sprite* image = objectImage(text(url, "imgId"))) {
        // The 0.4 is taken off the factor, not multiplied: 1.5 becomes 1.1 and 0.5 becomes 0.1. A
        // factor below 0.4 turns negative, which is why the result passes through visibleScale
        // first.
        image->setScale(visibleScale(Utilities::getScaleF(image->contentSize(), {width, height}) - 0.4f));
        put(piece, image, {width / 2 - 12, height / 2});
    }
    // borderId works only as a switch and its value is not used. The picture's id comes from the
    // mask: a mask "piece_1" asks for "piece_1_border".
    Sprite* border = text(url, "borderId").empty() ? nullptr : objectImage(maskId + "_border");
    if (!border) return onOrigin(piece);
    // With a border the piece becomes its child, and the border is the node the caller gets.
    putInCentre(border, piece);
    return onOrigin(border);
}

// --- a clock; its hands point to twelve and turn about their lower end

Node* createTickTockClock(const Url& url) {
    constexpr int frameTag = 100;
    auto* flower = object("quizchrome_set1_watch_orange_flower");
    if (!flower) return nullptr;
    auto hours = float(number(url, "hours")), minutes = float(number(url, "minutes"));
    Sprite* clock = emptyBox({flower->w, flower->h});
    Sprite* frame = objectImage(flower->objectId);
    if (frame) frame->setTag(frameTag);
    // The parts go in from back to front, so the hands, added last, lie over the face.
    putInCentre(clock, frame);
    putInCentre(clock, objectImage("quizchrome_set1_watch"));
    putInCentre(clock, objectImage("quizchrome_set1_watch_circle"));
    // Anchored at the middle of its lower end and put in the clock's centre, a hand turns about
    // that centre; with a middle anchor it would spin about itself. The hand is returned, or null
    // without a picture, so that the caller can give it a selector.
    auto addHand = [clock](std::string_view id, float degrees) {
        Sprite* hand = objectImage(id);
        if (!hand) return hand;
        hand->setAnchor(0.5f, 0);
        hand->setRotation(degrees);
        putInCentre(clock, hand);
        return hand;
    };
    DomUtils::setSelector(addHand("quizchrome_set1_watch_second_hand", 0), "TickTockClockSecondHand");
    // The hour hand moves 30 degrees an hour and half a degree a minute. At 3:30 it stands at 90 +
    // 15 = 105 degrees and the minute hand at 180. Hours above 12 simply go round again: 15 gives
    // 450, the same place as 90.
    addHand("quizchrome_set1_watch_hour_hand", hours * 30 + minutes * 0.5f);
    addHand("quizchrome_set1_watch_minute_hand", minutes * 6);
    return onOrigin(clock);
}

}  // namespace

std::span<const Kind> pieceKinds() {
    static constexpr Kind kinds[] = {{"colorballSprite", createColorballSprite},
                                     {"jigsawsprite", createJigsawSprite},
                                     {"ticktockclock", createTickTockClock}};
    return kinds;
}

}  // namespace WhApp::Common::SpriteParts
