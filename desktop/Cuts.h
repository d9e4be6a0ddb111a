// The piece of a picture that a row's "cut" asks for.
#pragma once

#include "desktop/Canvas.h"
#include "desktop/Film.h"

#include <string>

namespace desktop {

class Cut {
public:
    // "X Y WIDTH HEIGHT" in points, "grid 3x2" or "jigsaw 3x2"; nothing: the whole. The piece is that of the frame,
    // in reading order, unless its column and row follow. Throws a PictureFault.
    Cut(const std::string& cut, double wholeWidth, double wholeHeight, Frame frame);

    // Where the piece lies in the whole. A jigsaw piece has room for a knob on every side.
    Box box;

    // On a canvas that counts as the whole does, after the picture is drawn: takes away what isn't of the piece.
    void apply(Canvas& canvas, bool withRim) const;

private:
    void trace(Canvas& canvas) const;

    bool isJigsaw_ = false;
    int columns_ = 1, rows_ = 1, column_ = 0, row_ = 0;
    Box cell_;
};

}  // namespace desktop
