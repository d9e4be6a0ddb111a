/*
 * Draws a cluster by making a view block for each entry's type, letting it render the entry's data
 * and adding the node it answers, which need not be the block itself.
 */
#include "controls/ui/ViewBlock.h"

#include "common/BigFactory.h"
#include "controls/ui/Models.h"
#include "controls/ui/ViewBlocks.h"

namespace WhApp::Controls {

namespace {

ViewBlock* createBlock(const std::string& type) {
    if (type == "ChartViewBlock") return make<ChartViewBlock>();
    if (type == "GridViewBlock") return make<GridViewBlock>();
    // The cast gives null for a node that is not a view block, and the caller then skips the
    // entry.
    return dynamic_cast<ViewBlock*>(BigFactory::getInstance()->createNode("VaveZoz." + type, ""));
}

}  // namespace

Node* ViewBlock::render(const ViewData&) {
    return this;
}

Node* ClusterViewBlock::render(const ViewData& data) {
    auto cluster = std::dynamic_pointer_cast<const ClusterDataSchema>(data);
    Size size;
    // A record of another kind leaves the view with no size.
    setContentSize(size);
    if (!cluster) return this;
    for (const auto& entry : cluster->viewBlocks) {
        ViewBlock* block = createBlock(ModelBase::blockTypeOf(entry.type));
        Node* node = block ? block->render(entry.data) : nullptr;
        if (!node) {
            log("no view block for " + entry.type);
            // One unknown entry does not keep the others from being drawn.
            continue;
        }
        add(node);
        size.width = std::trunc(size.width + node->contentSize().width);
        size.height = std::trunc(size.height + node->contentSize().height);
    }
    setContentSize(size);
    return this;
}

}  // namespace WhApp::Controls
