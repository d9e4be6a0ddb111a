/*
 * Takes its size from its picture on first entering, and when hidden stays in place, marked by a
 * selector and sunk below neighbours of higher z.
 */
#include "controls/dialogs/LoadingNode.h"

#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

LoadingNode* LoadingNode::create(std::string_view imagePath) {
    return make<LoadingNode>(imagePath);
}

void LoadingNode::onFirstEnter() {
    Sprite* picture = Utilities::createSprite(imagePath_);
    setContentSize(picture->contentSize());
    addChildInCenter(picture);
}

void LoadingNode::hide() {
    DomUtils::setSelector(this, DoneSelector);
    setZ(-1);
}

}  // namespace WhApp::Controls
