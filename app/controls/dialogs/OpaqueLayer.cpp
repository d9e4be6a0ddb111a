#include "controls/dialogs/OpaqueLayer.h"

namespace WhApp::Controls {

bool OpaqueLayer::init() {
    if (!ColorLayer::initWithColor({255, 255, 255, 0})) return false;
    setColor(Color3::Black);
    setOpacity(100);
    setZ(Topmost);
    setAnchorCounts(true);
    setPosition(stage().center());
    return true;
}

}  // namespace WhApp::Controls
