#include "controls/ui/ViewBlock.h"

#include "common/BigFactory.h"

namespace WhApp::Controls {

Node* ViewBlock::render(const ViewData&) {
    return this;
}

Node* ClusterViewBlock::render(const ViewData& data) {
    auto cluster = std::dynamic_pointer_cast<const ClusterDataSchema>(data);
    if (!cluster) return this;
    Size size;
    for (const auto& entry : cluster->viewBlocks) {
        auto* block = dynamic_cast<ViewBlock*>(BigFactory::getInstance()->createNode("VaveZoz." + entry.type, ""));
        Node* node = block ? block->render(entry.data) : nullptr;
        if (!node) {
            log("no view block for " + entry.type);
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
