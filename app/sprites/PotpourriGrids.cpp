// Boards of boxes, grid lines, counters and repeated pictures.
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "sprites/SpriteParts.h"

namespace WhApp::Common {

using SpriteParts::describe;

// createCountSprite applies numberItemScale to the digits only, and names no fallback for it, so
// an address put together by other means should carry the key too.
std::string PotpourriSprite::createCountSpriteUri(Text bgid, Text numid, Text numcolor, float numberItemScale) {
    return describe("potsprite://countsprite",
                    {{"bgid", bgid}, {"numid", numid}, {"numcolor", numcolor}, {"numberItemScale", numberItemScale}});
}

std::string PotpourriSprite::createReplicatedSpriteUri(Text imageRWOId, Text orientation, int nInstances,
                                                       float spacing) {
    return describe(
        "potsprite://replicatesprite",
        {{"imageRWOId", imageRWOId}, {"orientation", orientation}, {"spacing", spacing}, {"nInstances", nInstances}});
}

std::string PotpourriSprite::createTensAndOnesBeadSpriteUri(Text outerImageRWOId, Text innerImageRWOId,
                                                            Text innerSpriteColor) {
    return describe("potsprite://tensAndOnesBeadSprite", {{"outerImageRWOId", outerImageRWOId},
                                                          {"innerImageRWOId", innerImageRWOId},
                                                          {"innerSpriteColor", innerSpriteColor}});
}

// createGridSprite places its boxes by this same method, so a caller can work out from the address
// alone where the boxes of a board lie. The margin is three quarters of the padding on each side:
// w 400 and padding 20 give a margin of 15 and leave 370 for the columns.
GridSchema PotpourriSprite::getGridLocations(const Url& url) {
    using SpriteParts::number;
    auto width = float(number(url, "w")), height = float(number(url, "h"));
    float margin = 0.75f * float(number(url, "padding"));
    // This overload takes the height before the width, as createRectangle does; swapping them
    // would go unnoticed on square boards only.
    return LayoutHelper::getLocationsInGrid({margin, margin}, height - 2 * margin, width - 2 * margin,
                                            LayoutGrid::Regular, number(url, "nrow"), number(url, "ncolumn"));
}

}  // namespace WhApp::Common

namespace WhApp::Common::SpriteParts {

namespace {

Node* createGridSprite(const Url& url) {
    constexpr float gap = 5;  // between boxes
    // The board and its boxes have separate opacities: bgopacity is for the board, opacity for the
    // boxes.
    Sprite* board = DomUtils::createRectangle(float(number(url, "h")), float(number(url, "w")), text(url, "bgcolor"),
                                              solidUnlessGiven(url, "bgopacity"));
    GridSchema grid = PotpourriSprite::getGridLocations(url);
    // Each box is smaller than its cell by the gap, half of it on either side: cells 50 wide hold
    // boxes 45 wide.
    for (Point cell : grid.cells)
        put(board,
            DomUtils::createRectangle(grid.cellSize.height - gap, grid.cellSize.width - gap, text(url, "boxcolor"),
                                      solidUnlessGiven(url, "opacity")),
            cell);
    return onOrigin(board);
}

// Lines along the left edge of every column and the bottom edge of every row.
Node* createBorderGridSprite(const Url& url) {
    // A segment reaches this far to both sides of its line, so the lines are 4 units thick.
    constexpr float lineRadius = 2;
    int width = number(url, "w"), height = number(url, "h");
    int columns = number(url, "ncolumn"), rows = number(url, "nrow");
    Color4F color = Utilities::parseHexColor4F(text(url, "bgcolor"));
    Sprite* box = emptyBox({float(width), float(height)});
    DrawNode* lines = DrawNode::create();
    // The step is divided in whole numbers and drops the remainder: w 100 with 3 columns gives
    // lines at 0, 33 and 66. The division stands inside the loop, so a count of 0 draws nothing
    // and never divides.
    for (int column = 0; column < columns; ++column) {
        auto x = float(width / columns * column);
        lines->drawSegment({x, 0}, {x, float(height)}, lineRadius, color);
    }
    for (int row = 0; row < rows; ++row) {
        auto y = float(height / rows * row);
        lines->drawSegment({0, y}, {float(width), y}, lineRadius, color);
    }
    box->add(lines);
    return onOrigin(box);
}

Node* createCountSprite(const Url& url) {
    Sprite* background = objectImage(text(url, "bgid"));
    // The background gives the div its size and must exist, while the digits are optional.
    if (!background) return nullptr;
    DomUtils::setSelector(background, "counter_background_sprite");
    div* box = div::create(background->contentSize());
    box->addChildInCenter(background);
    if (Sprite* digits = objectImage(text(url, "numid"))) {
        tint(digits, text(url, "numcolor"));
        digits->setScale(decimal(url, "numberItemScale"));
        box->addChildInCenter(digits);
    }
    return onOrigin(box);
}

// One above the other, half a gap from either end.
Node* createReplicatedSprite(const Url& url) {
    // A missing count means one picture and a negative one counts as 0, which gives an empty box
    // of no height.
    int count = std::max(number(url, "nInstances", 1), 0);
    float spacing = decimal(url, "spacing");
    std::string id = text(url, "imageRWOId");
    // This picture is only measured and never put in the column. The loop makes a new one for each
    // place, since a node can have just one parent.
    Sprite* first = objectImage(id);
    if (!first) return nullptr;
    auto [width, height] = first->contentSize();
    Sprite* column = emptyBox({width, (spacing + height) * float(count)});
    // Picture 0 is the lowest. With height 40, spacing 10 and a count of 3 the column is 150 high
    // and the middles lie at 25, 75 and 125, which leaves 5 units free at either end.
    for (int i = 0; i < count; ++i) put(column, objectImage(id), {width / 2, (spacing + height) * (float(i) + 0.5f)});
    return onOrigin(column);
}

// The bead itself is the parent of the inner picture, with no box around them, so scaling the bead
// later scales both.
Node* createTensAndOnesBeadSprite(const Url& url) {
    Sprite* bead = objectImage(text(url, "outerImageRWOId"));
    Sprite* inner = objectImage(text(url, "innerImageRWOId"));
    tintIfGiven(inner, text(url, "innerSpriteColor"));
    putInCentre(bead, inner);
    return onOrigin(bead);
}

}  // namespace

// A new builder needs a row here, under the name its address uses and not the method's own: the
// row says replicatesprite, the method Replicated. The array is static so that the span outlives
// the call.
std::span<const Kind> gridKinds() {
    static constexpr Kind kinds[] = {{"gridsprite", createGridSprite},
                                     {"bordergrid", createBorderGridSprite},
                                     {"countsprite", createCountSprite},
                                     {"replicatesprite", createReplicatedSprite},
                                     {"tensAndOnesBeadSprite", createTensAndOnesBeadSprite}};
    return kinds;
}

}  // namespace WhApp::Common::SpriteParts
