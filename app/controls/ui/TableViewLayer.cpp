/*
 * Builds the tiles of a list and puts them into something that scrolls. The table layer makes one
 * cell for each tile up front and then serves as the table's own source of cells, answering its
 * questions for number, size and node out of cells_. The scroll view instead places the tiles
 * itself, from left to right, and sums up their widths.
 */
#include "controls/ui/TableViewLayer.h"

#include "common/Utilities.h"
#include "controls/ui/CssClassFactory.h"
#include "controls/ui/ViewBlocks.h"

namespace WhApp::Controls {

namespace {

constexpr float LeftEdge = 46;  // before the first tile of a row

CssClass layoutOf(const ListViewData& data) {
    const auto layout = data.styles.find("layout");
    return layout == data.styles.end() ? CssClass{} : CssClassFactory::GetCssClass(layout->second);
}

}  // namespace

bool TableViewLayer::init() {
    return initWithColor({255, 255, 255, 0});
}

TableView* TableViewLayer::render(const ListViewData& data) {
    const CssClass layout = layoutOf(data);
    setContentSize(layout.size());
    setPosition(layout.offset());
    cells_.clear();
    for (Node* tile : loadComponents(data.components)) {
        const bool beginsRow = cells_.empty() && scrollDirection == Direction::Horizontal;
        // Numbered before the cell is stored, so the tile of cell 0 gets 5000 and that of cell 3
        // gets 5003. tableCellSizeForIndex finds the tile again by this tag.
        tile->setTag(FirstTileTag + int(cells_.size()));
        addByCorner(cells_.emplace_back(Node::create()), tile, {beginsRow ? LeftEdge : 0, 0});
    }
    // The cells have to be complete by now, as the table asks this layer for them.
    TableView* table = TableView::create(this, layout.size(), scrollDirection);
    table->setBounce(true);
    table->setSwallowTouches(false);  // the tiles listen for themselves
    add(table, 0, TableTag);
    table->reload();
    return table;
}

int TableViewLayer::numberOfCellsInTableView(TableView*) {
    return int(cells_.size());
}

Size TableViewLayer::tableCellSizeForIndex(TableView* table, int index) {
    const Node* tile = cells_[std::size_t(index)]->child(FirstTileTag + index);
    const Size size = tile->contentSize();
    const auto style = CssClassFactory::GetCssClass(tile);
    // Without a class, or in a vertical table, the bare tile is the cell. Otherwise a tile 200
    // wide in the middle of the row, with a right margin of 10, takes 210.
    if (!style || scrollDirection != Direction::Horizontal) return size;
    int margins = style->marginRight;
    if (index == 0)
        margins += style->marginLeft;
    else if (index == numberOfCellsInTableView(table) - 1)
        margins += style->marginRight;
    return {size.width + float(margins), size.height + float(style->marginTop + style->marginBottom)};
}

Node* TableViewLayer::tableCellAtIndex(TableView*, int index) {
    return cells_[std::size_t(index)];
}

ScrollView* ScrollviewLayer::render(const ListViewData& data) {
    constexpr float Height = 238, Gap = 30;
    setPosition(layoutOf(data).offset());
    ScrollView* view = ScrollView::create();
    view->setDirection(Direction::Horizontal);
    view->setBounce(true);
    view->setSwallowTouches(false);
    view->setContentSize(Utilities::getVisibleSize().width, Height);
    float x = LeftEdge;
    for (Node* tile : loadComponents(data.components)) {
        addByCorner(view->container(), tile, {x, 0});
        // A first tile 200 wide puts the next one at 46 + 200 + 30 = 276. The last x becomes the
        // inner width, so the gap stays free after the last tile too.
        x = std::trunc(x + tile->contentSize().width + Gap);
    }
    view->setInnerSize({x, Height});
    add(view, 0, TableViewLayer::TableTag);
    return view;
}

}  // namespace WhApp::Controls
