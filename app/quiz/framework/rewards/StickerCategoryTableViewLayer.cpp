/*
 * Shows the child's sticker sets as cards in a table that scrolls sideways, under a black bar with
 * the home button. The sets are fetched once when the layer is shown and kept in stickerSets_,
 * from which the table asks for the number, the size and the content of its cells. A card is built
 * from the outside in: frame, tinted panel, then a grid of tiles with the title above it. Inside
 * the frame the sizes are those of the unscaled picture, and the frame's scale fits the whole card
 * to the screen.
 */
#include "quiz/framework/rewards/StickerCategoryTableViewLayer.h"

#include "common/AppConstants.h"
#include "common/BaseScene.h"
#include "common/ProtocolHandler.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "platform/Instrumentation.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/session/QuizManager.h"

namespace WhApp::Quiz {

namespace {

constexpr std::string_view cardFrame = "common/chrome/stickerboard/outerBox.png";
constexpr float barHeight = 60;
constexpr int columns = 7, rows = 5;
constexpr int lockTag = 10004;

float cardsHeight() {
    return Utilities::getVisibleSize().height - barHeight;
}

// Ties these names to a function that makes a new scene with the layer in it. The string it
// receives isn't used.
const PageRow row{{"VaveZoz.StickerCategoryTableViewLayer", "StickerBoard", "stickerboard"}, [](const std::string&) {
                      BaseScene* scene = BaseScene::create();
                      make<StickerCategoryTableViewLayer>()->show(scene);
                      return scene;
                  }};

}  // namespace

// Fills the layer completely before it joins the parent. SceneTag lets others find it there.
void StickerCategoryTableViewLayer::show(Node* parent) {
    Instrumentation::getInstance()->logEvent(EventType::showStickerboard);
    initWithColor({0, 0, 0, 100});
    const Size visible = Utilities::getVisibleSize();
    Sprite* background = Utilities::createSprite("common/scenes/scene107/rws107_background.png");
    background->setScale(1.25f);
    background->setPosition(visible.width / 2, background->contentSize().height / 2);
    add(background, 0);

    div* bar = div::create({visible.width, barHeight});
    bar->setColor(Color3::Black);
    bar->setItemMargin(10, 2);
    bar->setPadding(0, 10, 0, 10);
    bar->setPosition(visible.width / 2, visible.height - barHeight / 2);
    bar->addChildToLeft(
        WhButton::createButtonWithLayer("play", AssetStore::Image_Common_Button_Home, ProtocolHandler::GoHome));
    add(bar, 0);

    render(QuizManager::getInstance()->getStickersData());
    parent->add(this, 1, SceneTag);
}

// Static, so it has no layer to take down: it just reports the closing.
void StickerCategoryTableViewLayer::hide() {
    Instrumentation::getInstance()->logEvent(EventType::hideStickerboard);
}

void StickerCategoryTableViewLayer::render(StickerDataSchema stickerSets) {
    // Has to be stored before the table loads, because the callbacks below read their sets from
    // here.
    stickerSets_ = std::move(stickerSets);
    // Below the bar, so that the home button stays free.
    TableView* table =
        TableView::create(this, {Utilities::getVisibleSize().width, cardsHeight()}, Direction::Horizontal);
    table->setBounce(true);
    add(table);
    table->reload();
}

int StickerCategoryTableViewLayer::numberOfCellsInTableView(TableView*) {
    return int(stickerSets_.size());
}

// Keeps the proportions of the frame picture. With 300 left under the bar the height is 270, and a
// frame of 500 by 450 gives a width of 500 * 270 / 450 = 300.
Size StickerCategoryTableViewLayer::tableCellSizeForIndex(TableView*, int) {
    const Size frame = Utilities::getSpriteDimensions(cardFrame);
    const float height = cardsHeight() - 30;
    return {frame.width * height / frame.height, height};
}

Node* StickerCategoryTableViewLayer::tableCellAtIndex(TableView* table, int index) {
    constexpr std::string_view tints[] = {ColorPicker::CYAN, ColorPicker::PINK};
    Node* cell = Node::create();
    Sprite* frame = Utilities::createSprite(cardFrame);
    const Size size = frame->contentSize();
    // Ten less than the cell's height, which also leaves a gap between neighbours: in the example
    // above the frame is 260 high and about 289 wide in a cell of 300.
    frame->setScale((cardsHeight() - 40) / size.height);
    frame->setPosition(tableCellSizeForIndex(table, index).width / 2, cardsHeight() / 2);
    frame->setColor({50, 50, 50});
    cell->add(frame, 0);

    Sprite* panel = Utilities::createSprite("common/chrome/stickerboard/innerBox.png");
    panel->setPosition(size.center());
    // Even cards are cyan and odd ones pink, by index, so a card keeps its colour when its cell is
    // built again.
    panel->setColor(Utilities::parseHexColor(tints[index % 2]));
    frame->add(panel, 1);
    Node* content = populateStickers(stickerSets_[std::size_t(index)], size.height);
    content->setPosition(size.center());
    frame->add(content, 2);
    return cell;
}

// Lays the tiles out in 7 columns and 5 rows, room for 35, from the upper left. For a height of
// 450 a cell is 455 / 7 = 65, the content 455 wide and the lowest row at (450 - 325) / 2 - 9.5 =
// 53.
Node* StickerCategoryTableViewLayer::populateStickers(const StickerSetSchema& set, float height) {
    const float cell = std::floor((height + 5) / columns);
    Node* content = Node::create();
    content->setAnchor(0.5f, 0.5f);
    content->setContentSize(columns * cell, height);
    const float bottom = (height - rows * cell) / 2 - 9.5f;

    int place = 0;
    for (Sprite* tile : getStickers(set)) {
        tile->setAnchor(0, 0);
        // A picture without a height would mean a division by zero, so it keeps its scale.
        if (tile->contentSize().height > 0) tile->setScale(cell / tile->contentSize().height);
        const int column = place % columns, row = place / columns;
        // The y axis points up, so the rows are counted from the top by turning them round. In the
        // example, tile 9 is in column 2 of row 1, at x 130 and y 53 + 3 * 65 = 248.
        tile->setPosition(float(column) * cell, bottom + float(rows - 1 - row) * cell);
        content->add(tile);
        ++place;
    }

    Label* title = WhLabel::createTitleLabel(set.category, 22);
    title->setColor(Utilities::parseHexColor("e6e6e6"));
    title->setAnchor(0, 0);
    // Centred by hand, as the label is anchored at its lower left corner. It stands right on top
    // of the highest row, at 378 in the example.
    title->setPosition((columns * cell - title->contentSize().width) / 2, bottom + rows * cell);
    content->add(title, 2);
    return content;
}

std::vector<Sprite*> StickerCategoryTableViewLayer::getStickers(const StickerSetSchema& set) {
    std::vector<Sprite*> tiles;
    // This order decides the places: the earned stickers fill the grid first and the locked ones
    // follow.
    for (const auto* stickers : {&set.earnedstickers, &set.stickers})
        for (const StickerSchema& sticker : *stickers) tiles.push_back(createTile(sticker));
    return tiles;
}

Sprite* StickerCategoryTableViewLayer::createTile(const StickerSchema& sticker) {
    Sprite* tile = Utilities::createSprite(sticker.bg);
    // The sticker's own flag chooses between picture and lock, not the list it came from.
    Sprite* picture =
        Utilities::createSprite(sticker.isearned ? sticker.sticker : "common/chrome/stickerboard/lockedStickers.png");
    picture->setPosition(tile->contentSize().center());
    // Only the lock gets a tag, by which it can be told from an earned picture.
    sticker.isearned ? tile->add(picture, 1) : tile->add(picture, 2, lockTag);
    // A copy, so the data on the tile stays valid when stickerSets_ is replaced.
    DomUtils::setData(tile, "StickerSchema", std::make_shared<StickerSchema>(sticker));
    return tile;
}

}  // namespace WhApp::Quiz
