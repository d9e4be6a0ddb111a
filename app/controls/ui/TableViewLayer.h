// The scrolling containers of pages that are described by data. The list's style "layout" names the class
// that gives their size and place.
#pragma once

#include "schema/PageSchema.h"

namespace WhApp::Controls {

// A cell for each component; in a horizontal table with the margins of its tile's class.
class TableViewLayer : public ColorLayer, public TableView::Cells {
public:
    static constexpr int TableTag = 2000;
    static constexpr int FirstTileTag = 5000;

    Direction scrollDirection = Direction::Horizontal;  // read by `render`

    bool init() override;
    TableView* render(const ListViewData& data);
    Direction getScrollDirection() const { return scrollDirection; }

    int numberOfCellsInTableView(TableView* table) override;
    Size tableCellSizeForIndex(TableView* table, int index) override;
    Node* tableCellAtIndex(TableView* table, int index) override;

private:
    // A tile has to be built to be measured, so each is kept in its cell, also while that is out of view.
    std::vector<Ref<Node>> cells_;
};

// All tiles in one row.
class ScrollviewLayer : public Layer {
public:
    ScrollView* render(const ListViewData& data);
};

}  // namespace WhApp::Controls
