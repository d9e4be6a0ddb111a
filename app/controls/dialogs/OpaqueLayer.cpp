/*
 * Dims the page to about three fifths with black at an opacity of 100 in 255.
 */
#include "controls/dialogs/OpaqueLayer.h"

namespace WhApp::Controls {

bool OpaqueLayer::init() {
    if (!initWithColor({0, 0, 0, 100})) return false;
    setZ(Topmost);
    setAnchorCounts(true);
    setPosition(stage().center());
    return true;
}

}  // namespace WhApp::Controls
