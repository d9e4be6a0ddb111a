/*
 * Arranges the tiles of a list in the ways a page can ask for: in columns, as a chart in rows
 * below a header, in a scrolling table, or just where the tiles already are. Each view casts its
 * record to the kind it needs, has loadComponents build the tiles through TemplateFactory, and
 * then places them. A record of another kind counts as an empty list.
 */
#include "controls/ui/ViewBlocks.h"

#include "common/AppProfiler.h"
#include "common/Utilities.h"
#include "controls/ui/CssClassFactory.h"
#include "controls/ui/TableViewLayer.h"
#include "controls/ui/TemplateFactory.h"

namespace WhApp::Controls {

namespace {

constexpr Color4 White{255, 255, 255, 255};

template <class Record>
std::vector<Node*> nodesOf(const ViewData& data) {
    const auto list = std::dynamic_pointer_cast<const Record>(data);
    return list ? loadComponents(list->components) : std::vector<Node*>();
}

Node* createTable(const ViewData& data, Direction direction) {
    auto* table = make<TableViewLayer>();
    // Has to be set before render, which creates the table with this direction.
    table->scrollDirection = direction;
    if (const auto list = std::dynamic_pointer_cast<const ListViewData>(data)) table->render(*list);
    return table;
}

}  // namespace

std::vector<Node*> loadComponents(const std::vector<IUIComponentData>& components) {
    std::vector<Node*> nodes;
    // Components that cannot be drawn are dropped, so the result may be shorter than the list and
    // its indexes need not match.
    for (const auto& component : components)
        if (Node* node = TemplateFactory::Load(component)) nodes.push_back(node);
    return nodes;
}

void addByCorner(Node* parent, Node* child, Point corner) {
    const Rect box = child->boundingBox();
    // Works for any anchor and scale, because it moves the child by the distance between its box
    // and the corner. A child at x = 50 whose box begins at 30 goes to 120 for a corner at 100,
    // and its box then begins at 100.
    child->setPosition(child->position() + corner - Point{box.x, box.y});
    parent->add(child);
}

Node* GridViewBlock::render(const ViewData& data) {
    constexpr float Gap = 2;
    initWithColor(White);
    const float height = CssClassFactory::GetCssClass("Tov.ListView").size().height;
    AppProfiler::getInstance()->markS("GridViewBlock::render:loop");
    float x = 0, y = height, columnWidth = 0;
    for (Node* node : nodesOf<ListViewData>(data)) {
        const Size size = node->contentSize();
        const auto beginColumn = [&] {
            // The width is set back to zero as it is added, so the next column starts measuring
            // afresh.
            x += std::exchange(columnWidth, 0);
            y = height;
        };
        // With a height of 100, tiles of 60 by 40 get y = 58 and 16; the third no longer fits and
        // starts a column at x = 62. A tile higher than a whole column stays at the top of an
        // empty one, as a new column would not help.
        if (y < height && size.height > y) beginColumn();  // it would hang out below
        y -= size.height + Gap;
        addByCorner(this, node, {x, y});
        columnWidth = std::max(columnWidth, std::trunc(size.width + Gap));
        if (y <= Gap) beginColumn();
    }
    AppProfiler::getInstance()->markE("GridViewBlock::render:loop");
    // The column still open has not been added to x yet.
    setContentSize(x + columnWidth, height);
    return this;
}

Node* ChartViewBlock::render(const ViewData& data) {
    constexpr float Gap = 5, LeftEdge = 35, Margins = 40, Foot = 20;
    initWithColor(White);
    const float width = Utilities::getVisibleSize().width;
    AppProfiler::getInstance()->markI("ChartViewBlock::render");
    AppProfiler::getInstance()->markS("ChartViewBlock::render:loop");
    std::vector<Node*> tiles = nodesOf<ListViewData>(data);
    AppProfiler::getInstance()->markE("ChartViewBlock::render:loop");
    if (tiles.size() < 2) log("a chart needs a header and a tile at least");
    if (tiles.empty()) {
        setContentSize(0, 0);
        return this;
    }
    Node* header = tiles.front();
    tiles.erase(tiles.begin());

    const Size tile = tiles.empty() ? Size{} : tiles.front()->contentSize();
    // On a screen 480 wide, tiles of 100 give 440 / 100, so 4 in a row. The inner limit avoids a
    // division by zero, the outer one keeps at least one tile in a row.
    const auto perRow = std::size_t(std::max((width - Margins) / std::max(tile.width, 1.f), 1.f));
    // Rounded up: 9 tiles at 4 in a row need 3 rows.
    const std::size_t rows = (tiles.size() + perRow - 1) / perRow;
    // The first tile stands for all in this height. With tiles 60 high, 3 rows give 65 * 3 + 20 =
    // 215, where the header begins; a header alone is left at 20.
    const float top = (tile.height + Gap) * float(rows) + Foot;
    addByCorner(this, header, {0, top});
    Point corner{LeftEdge, top};  // the upper left one of the next tile
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        const Size size = tiles[i]->contentSize();
        // Tiles of a row hang from the same upper line, while addByCorner wants the lower corner.
        addByCorner(this, tiles[i], corner - Point{0, size.height});
        corner.x += size.width + Gap;
        if ((i + 1) % perRow == 0) corner = {LeftEdge, corner.y - std::trunc(size.height + Gap)};
    }
    setContentSize(std::trunc(width), top + header->contentSize().height);
    return this;
}

Node* ListViewBlock::render(const ViewData& data) {
    return createTable(data, Direction::Horizontal);
}

Node* VerticalListViewBlock::render(const ViewData& data) {
    return createTable(data, Direction::Vertical);
}

Node* FluidListViewBlock::render(const ViewData& data) {
    // The nodes are added without being moved, and this view does not set its size by them.
    for (Node* node : nodesOf<ListViewData>(data)) add(node);
    return this;
}

Node* AbsolutePositionViewBlock::render(const ViewData& data) {
    initWithColor(White, CssClassFactory::GetCssClass("CountItemsLayout").size());
    // Added as they are, so that each tile keeps the place its record gave it.
    for (Node* node : nodesOf<AbsolutePositionViewBlockSchema>(data)) add(node);
    return this;
}

}  // namespace WhApp::Controls
