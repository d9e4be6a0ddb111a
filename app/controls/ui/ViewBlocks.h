// The ways in which a list of components is laid out. A component that no template draws is left out.
#pragma once

#include "controls/ui/ViewBlock.h"

namespace WhApp::Controls {

// Columns from the left, each filled from the top.
class GridViewBlock : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

// The first component is the header, above rows of equal tiles.
class ChartViewBlock : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

// These two answer a new `TableViewLayer`, which scrolls sideways or up and down.
class ListViewBlock : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

class VerticalListViewBlock : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

// Only holds the nodes, without placing them.
class FluidListViewBlock : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

// A white page on which each node stands where its record says.
class AbsolutePositionViewBlock : public ViewBlock {
public:
    Node* render(const ViewData& data) override;
};

// The nodes of the components that can be drawn, in their order.
std::vector<Node*> loadComponents(const std::vector<IUIComponentData>& components);
// Places a node by its lower-left corner, wherever its anchor is.
void addByCorner(Node* parent, Node* child, Point corner);

}  // namespace WhApp::Controls
