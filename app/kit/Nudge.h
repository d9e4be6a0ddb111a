// For screens that are laid out by the sizes of their pictures.
#pragma once

#include "kit/Pictures.h"

namespace WhApp::Controls {

// Moves it by shares of its own size: (0, 0.5) stands it on the point where its middle was.
inline void nudge(Node* picture, float x, float y) {
    picture->setPosition(picture->position() + shareOf(picture, x, y));
}

}  // namespace WhApp::Controls
