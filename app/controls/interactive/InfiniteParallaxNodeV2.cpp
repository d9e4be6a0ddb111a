/*
 * Lays pictures side by side and moves them left in a closed loop. `initialize` keeps the pictures
 * and sizes the node, then `addNodesToParallax` places them and sums up `totalWidth_`. `scroll`
 * relies on that sum, so the layout has to be redone when a picture's width changes.
 */
#include "controls/interactive/InfiniteParallaxNodeV2.h"

namespace WhApp::Controls {

InfiniteParallaxNodeV2* InfiniteParallaxNodeV2::create(const std::vector<Node*>& nodes, float speed) {
    auto* strip = make<InfiniteParallaxNodeV2>();
    if (!strip) return nullptr;
    strip->speed_ = speed;
    strip->initialize(nodes);
    return strip;
}

InfiniteParallaxNodeV2* InfiniteParallaxNodeV2::create(const std::vector<std::string>& imagePaths, float speed) {
    std::vector<Node*> nodes;
    for (auto& path : imagePaths) nodes.push_back(Sprite::create(path));
    return create(nodes, speed);
}

bool InfiniteParallaxNodeV2::initialize(const std::vector<Node*>& nodes) {
    Size size;
    for (Node* node : nodes) {
        if (!node) continue;  // a picture that is missing
        pictures_.emplace_back(node);
        size.width += node->contentSize().width;
        size.height = std::max(size.height, node->contentSize().height);
    }
    setAnchor(0, 0);
    setContentSize(size);
    addNodesToParallax();
    return true;
}

// Widths of 300 and 200 put the pictures at 0 and 300, make `totalWidth_` 500 and return 200.
float InfiniteParallaxNodeV2::addNodesToParallax() {
    float width = 0;
    totalWidth_ = 0;
    for (auto& picture : pictures_) {
        picture->setAnchor(0, 0);
        picture->setPosition(totalWidth_, 0);
        if (!picture->parent()) add(picture);
        width = picture->boundingBox().width;
        totalWidth_ += width;
    }
    return width;
}

void InfiniteParallaxNodeV2::startScrolling() {
    everyStep(ScrollKey, [this] { scroll(); });
}

void InfiniteParallaxNodeV2::stopScrolling() {
    unschedule(ScrollKey);
}

// With widths of 300 and 200 and a speed of 5, pictures at -298 and 2 go to -303 and -3. The first
// now ends at -3, out of the row, so it moves on to 197, just where the second ends.
void InfiniteParallaxNodeV2::scroll() {
    for (auto& picture : pictures_) {
        float width = picture->boundingBox().width, x = picture->position().x - speed_;
        // By exactly the row's width, or gaps open between the pictures.
        picture->setPosition(x + width > 0 ? x : x + totalWidth_, picture->position().y);
    }
}

}  // namespace WhApp::Controls
