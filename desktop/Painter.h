// Draws what a row says: its layers, their movement and its cut.
#pragma once

#include "desktop/Canvas.h"
#include "desktop/PictureRow.h"
#include "desktop/SvgDrawings.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace desktop {

struct Picture {
    std::unique_ptr<Canvas> canvas;
    double wholeWidth = 0, wholeHeight = 0;  // before it was cut
    Box place;                               // in the whole
};

// A picture that is measured and checked, but not painted yet.
struct Sketch {
    Box place;                                   // in the whole
    std::function<Picture(double scale)> paint;  // on any thread; it needs the painter no more
};

// All of these throw a PictureFault when the row can't be drawn.
class Painter {
public:
    explicit Painter(std::string drawings) : drawings_(std::move(drawings)) {}

    Sketch sketch(const PictureAnswer& answer, std::string_view path);
    // `scale`: pixels for each point.
    Picture draw(const PictureAnswer& answer, std::string_view path, double scale);
    // A text that changes whenever the picture would: with its row, and with every drawing that it uses.
    std::string recipe(const PictureAnswer& answer, std::string_view path);

    // The names of the emoji that it shows, for want of a drawing.
    std::vector<std::string> emojiOf(const PictureAnswer& answer);

    SvgDrawings& drawings() { return drawings_; }

private:
    SvgDrawings drawings_;
};

}  // namespace desktop
