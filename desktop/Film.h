// Numbered pictures are the frames of a film.
#pragma once

#include "desktop/Canvas.h"

#include <string>

namespace desktop {

struct Frame {
    int index = 0, count = 1;
    // For what goes round: 1 is reached only when the film begins again.
    double phase() const { return double(index) / count; }
    // For what comes to an end: 1 in the last frame.
    double progress() const { return count > 1 ? double(index) / (count - 1) : 0; }
};

// Makes what is drawn next into the canvas's box "walk", "spin" and so on, about a pivot given in shares of the
// box. It keeps inside the box. Answers how opaque it is in this frame.
double applyMove(Canvas& canvas, const std::string& kind, Frame frame, double pivotX = 0.5, double pivotY = 0.5);

}  // namespace desktop
