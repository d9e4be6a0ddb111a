// Ready-made quiz props: a log, a potted flower, bars, a number line, pans, a balance and picture slices.
#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "sprites/SpriteParts.h"

namespace WhApp::Common::SpriteParts {

namespace {

Node* createWoodenLogSprite(const Url& url) {
    Sprite* wood = Sprite::create("common/chrome/quiz/wood_log.png");
    if (!wood) return nullptr;
    Size size = wood->contentSize(), box{float(number(url, "w")), float(number(url, "h"))};
    // A box of 1 or less in either direction leaves the log at its natural size. Scaling does not
    // change the content size, so the thing and the flag are still placed in the log's unscaled
    // units and grow or shrink with it.
    if (box.width > 1 && box.height > 1) wood->setScale(Utilities::getScaleF(size, box));
    if (Sprite* thing = objectImage(text(url, "id"))) {
        thing->setScale(0.7f);
        thing->setOpacity(180);
        putInCentre(wood, thing);
    }
    // The flag's middle goes over the log's right edge, and its foot overlaps the top by 5: on a
    // log 100 high a flag 40 high is placed at 115 and reaches down to 95.
    if (text(url, "flag") == "true")
        if (Sprite* flag = Sprite::create("common/chrome/quiz/flag.png"))
            put(wood, flag, {size.width, size.height + flag->contentSize().height / 2 - 5});
    return onOrigin(wood);
}

// The flower stands on the pot's upper left corner.
Node* createFlowerPlantSprite(const Url& url) {
    Sprite* pot = Sprite::create("common/chrome/quiz/flower_base_0.png");
    if (!pot) return nullptr;
    auto [width, height] = pot->contentSize();
    // Half as large again as the pot, to leave room for the flower. A pot 100 by 80 gives a box
    // 150 by 120; the pot then spans x from 50 to 150, and the flower's middle lies at 50, 80.
    Sprite* plant = emptyBox({1.5f * width, 1.5f * height});
    put(plant, pot, {width, height / 2});
    Sprite* flower = Sprite::create("common/chrome/quiz/flower_1.png");
    tint(flower, ColorPicker::getColorCode(text(url, "color")));
    put(plant, flower, {width / 2, height});
    return onOrigin(plant);
}

constexpr float barHeight = 4;

// Takes the width first, while createRectangle wants the height first, so the two are swapped in
// the call.
Sprite* blackBar(float width, float height) {
    return DomUtils::createRectangle(height, width, ColorPicker::BLACK);
}

// What it draws is a plain bar as thick as the number line, without a head.
Node* createArrowSprite(const Url& url) {
    return onOrigin(blackBar(float(number(url, "length")), barHeight));
}

// A tick for each number of the set that gives the ticks' lengths, as far as there are places.
Node* createNumberLine(const Url& url) {
    auto length = float(number(url, "length"));
    Sprite* line = blackBar(length, barHeight);
    auto grid = LayoutHelper::getLocationsInGrid({0, 0}, barHeight, length, LayoutGrid::Regular, 1, number(url, "n"));
    // Without the set the line stays bare. Each tick is shorter than its number's entry by the
    // thickness of the line: an entry 30 high gives a tick of 26.
    if (auto* numbers = RealWorldObjectMetaInfoStore::getInstance()->getSet("number_set4"))
        for (std::size_t i = 0; i < std::min(numbers->objectList.size(), grid.cells.size()); ++i)
            put(line, blackBar(2, numbers->objectList[i]->h - barHeight), grid.cells[i]);
    return onOrigin(line);
}

// Dark outlines that show where the real pans go.
Node* createPanStripSprite(const Url& url) {
    Size size{decimal(url, "w"), decimal(url, "h")};
    Sprite* strip = emptyBox(size);
    auto grid = LayoutHelper::getLocationsInGrid({{0, 0}, size}, LayoutGrid::Regular, 1, number(url, "n"));
    for (Point place : grid.cells) {
        Sprite* pan = Sprite::create("common/chrome/quiz/top_bar_pan.png");
        // A pan that cannot be loaded leaves only its own place empty.
        if (!pan) continue;
        pan->setColor(Color3::Black);
        pan->setOpacity(75);
        // Two units come off the cell's width before the fit, so that pans as wide as their cells
        // stay apart: a cell 80 wide offers 78.
        pan->setScale(
            visibleScale(Utilities::getScaleF(pan->contentSize(), {grid.cellSize.width - 2, grid.cellSize.height})));
        put(strip, pan, place);
    }
    return onOrigin(strip);
}

Node* createBalanceSprite(const Url& url) {
    Sprite* balance = Sprite::create("common/chrome/quiz/weighing_machine.png");
    if (!balance) return nullptr;
    // Unlike the log, the balance is scaled by w and h whatever they are, so the address has to
    // carry both.
    balance->setScale(Utilities::getScaleF(balance->contentSize(), {float(number(url, "w")), float(number(url, "h"))}));
    return onOrigin(balance);
}

// One cell of a picture that is cut into rows and columns; the cells count from the lower left.
Node* createSpriteSlice(const Url& url) {
    auto* whole = object(text(url, "id"));
    std::string color = text(url, "color");
    // The id may name an entry whose picture is itself a potsprite address. Then the id and colour
    // inside that address replace the outer ones, with the colour turned from a name into a code.
    // Only one such level is opened.
    if (whole && PotpourriSprite::isPotpourriSprite(whole->imageUri)) {
        Url described(whole->imageUri);
        color = ColorPicker::getColorCode(text(described, "color"));
        whole = object(text(described, "id"));
    }
    Sprite* slice = whole ? Sprite::create(whole->imageUri) : nullptr;
    if (!slice) return nullptr;

    Size size = slice->contentSize();
    auto grid = LayoutHelper::getLocationsInGrid({{0, 0}, size}, LayoutGrid::Regular, number(url, "nrows"),
                                                 number(url, "ncols"));
    // A negative idx becomes a huge unsigned number, so the one test below catches it along with
    // an idx that is too large.
    auto index = std::size_t(number(url, "idx"));
    if (index >= grid.cells.size()) return nullptr;
    auto [width, height] = grid.cellSize;
    Point centre = grid.cells[index];
    // Texture rectangles count y from the top, the grid from the bottom, so y is turned over. In a
    // picture 100 high with 2 rows the lower cell has its centre at 25 and a height of 50, which
    // gives 100 - 25 - 25 = 50, the lower half.
    slice->setTextureRect({centre.x - width / 2, size.height - centre.y - height / 2, width, height});
    slice->setOpacity(opacity(url, "opacity"));
    tintIfGiven(slice, color);
    // The border is on by default; any value other than "true" leaves it out.
    if (text(url, "border", "true") == "true") DomUtils::wrapNodeWithRectangle(slice, "e6e6e6", 60, 0, 0.5f);
    return onOrigin(slice);
}

}  // namespace

// The names are matched with those in the addresses, so renaming one breaks the addresses that
// already use it. The span points into the static array and needs no owner.
std::span<const Kind> propKinds() {
    static constexpr Kind kinds[] = {
        {"woodenlogsprite", createWoodenLogSprite}, {"flowerplantsprite", createFlowerPlantSprite},
        {"arrowsprite", createArrowSprite},         {"numberline", createNumberLine},
        {"panstrip", createPanStripSprite},         {"balancesprite", createBalanceSprite},
        {"spriteslice", createSpriteSlice}};
    return kinds;
}

}  // namespace WhApp::Common::SpriteParts
