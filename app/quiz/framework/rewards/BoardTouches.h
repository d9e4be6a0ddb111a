// Touches of a board that lies over a page.
#pragma once

#include "common/BaseLayer.h"

namespace WhApp::Quiz {

// Hands one finger at a time to the board's touch handlers, and keeps every finger from the page beneath.
// The newest finger counts: children hold a tablet with a thumb on the screen. What lies on the board is
// served first.
Listener* listenOnBoard(BaseLayer* board);

}  // namespace WhApp::Quiz
