// Buttons that act for as long as a finger holds them, such as arrows that steer.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// `held` is the button that acts. Several may share it: then the one that was pressed last does, for a thumb may come
// down before the other has lifted. A finger that slides off lets go.
void onHold(Node* button, const Node*& held, std::function<void()> pressed, std::function<void()> released = {});

}  // namespace WhApp::Controls
