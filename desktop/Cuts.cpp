/*
 * Cuts one piece out of a picture, as told by a short text: a rectangle of four numbers, a cell of
 * a grid or a piece of a jigsaw. The constructor reads the text and works out `box`, the part of
 * the whole that the piece takes up, or throws a PictureFault. For a jigsaw, `apply` then clears
 * what lies outside the outline that `trace` draws, knobs included; for the other cuts the box
 * says it all.
 */
#include "desktop/Cuts.h"

#include "desktop/PictureFault.h"

#include <algorithm>
#include <cmath>
#include <sstream>

namespace desktop {
namespace {

// The knob's curve peaks at 0.235 of that side, so it just fits.
constexpr double KnobRoom = 0.25;  // of a cell's shorter side

// From the current point on. `out`: 1 for a knob to the left of the way, -1 for a hollow, 0 for a straight edge.
void edgeTo(cairo_t* cr, double x, double y, int out, double unit) {
    double fromX = 0, fromY = 0;
    cairo_get_current_point(cr, &fromX, &fromY);
    if (out != 0) {
        cairo_save(cr);
        cairo_translate(cr, (fromX + x) / 2, (fromY + y) / 2);
        cairo_rotate(cr, std::atan2(y - fromY, x - fromX));
        // Here x runs along the edge and its middle is 0. The minus turns y, which Cairo counts
        // downwards, so that a knob goes to the left.
        cairo_scale(cr, unit, -out * unit);
        cairo_line_to(cr, -0.14, 0);
        cairo_curve_to(cr, -0.02, 0, -0.12, 0.07, -0.12, 0.13);
        cairo_curve_to(cr, -0.12, 0.27, 0.12, 0.27, 0.12, 0.13);
        cairo_curve_to(cr, 0.12, 0.07, 0.02, 0, 0.14, 0);
        cairo_restore(cr);
    }
    cairo_line_to(cr, x, y);
}

}  // namespace

Cut::Cut(const std::string& cut, double wholeWidth, double wholeHeight, Frame frame)
    : box{0, 0, wholeWidth, wholeHeight} {
    // No text means the whole picture.
    if (cut.empty()) return;
    std::istringstream words(cut);
    isJigsaw_ = cut.starts_with("jigsaw ");
    if (!isJigsaw_ && !cut.starts_with("grid ")) {
        if (!(words >> box.x >> box.y >> box.width >> box.height) || box.width < 1 || box.height < 1)
            throw PictureFault("there is no cut \"" + cut + "\"");
        return;
    }
    std::string kind;
    char by = 0;
    if (!(words >> kind >> columns_ >> by >> rows_) || by != 'x' || columns_ < 1 || rows_ < 1)
        throw PictureFault("a " + kind + " needs its columns and rows, as in \"" + kind + " 3x2\"");
    // After "3x2" the text is at its end, so the frame's index chooses the piece: index 4 in three
    // columns is column 1, row 1. Otherwise column and row must follow, counted from 0.
    if (words.eof()) {
        if (frame.count != std::int64_t(columns_) * rows_)
            throw PictureFault("\"" + cut + "\" needs as many \"frames\" as it has pieces");
        column_ = frame.index % columns_;
        row_ = frame.index / columns_;
    } else if (!(words >> column_ >> row_) || column_ < 0 || column_ >= columns_ || row_ < 0 || row_ >= rows_) {
        throw PictureFault("\"" + cut + "\" has no such piece");
    }
    double width = wholeWidth / columns_, height = wholeHeight / rows_;
    cell_ = {column_ * width, row_ * height, width, height};
    // Pieces get this room on all four sides, even where the edge is straight, so they are equally
    // large. Cells of 100 x 80 give 20 and a box of 140 x 120, which starts at -20 for the first
    // piece.
    double room = isJigsaw_ ? std::ceil(KnobRoom * std::min(width, height)) : 0;
    box = {cell_.x - room, cell_.y - room, width + 2 * room, height + 2 * room};
}

// The way goes clockwise, so left of it is outside. Neighbours have opposite signs, and a knob
// therefore meets a hollow of the same shape; edges of the whole picture get 0.
void Cut::trace(Canvas& canvas) const {
    // Like the squares of a chessboard: one piece has its knobs at the sides, its neighbours above and below.
    const int sideways = (column_ + row_) % 2 == 0 ? 1 : -1;
    const double unit = std::min(cell_.width, cell_.height);
    const double right = cell_.x + cell_.width, bottom = cell_.y + cell_.height;
    cairo_move_to(canvas.cr, cell_.x, cell_.y);
    edgeTo(canvas.cr, right, cell_.y, row_ > 0 ? -sideways : 0, unit);
    edgeTo(canvas.cr, right, bottom, column_ + 1 < columns_ ? sideways : 0, unit);
    edgeTo(canvas.cr, cell_.x, bottom, row_ + 1 < rows_ ? -sideways : 0, unit);
    edgeTo(canvas.cr, cell_.x, cell_.y, column_ > 0 ? sideways : 0, unit);
    cairo_close_path(canvas.cr);
}

void Cut::apply(Canvas& canvas, bool withRim) const {
    if (!isJigsaw_) return;
    trace(canvas);
    if (withRim) {
        // The rim is drawn just where the picture has pixels. Its outer half goes with the next
        // step, which needs the path preserved.
        cairo_set_operator(canvas.cr, CAIRO_OPERATOR_ATOP);
        canvas.set(*Ink::named("black"), 0.4);
        cairo_set_line_width(canvas.cr, 2);
        cairo_stroke_preserve(canvas.cr);
    }
    // Keeps what is inside the path and clears the rest; the fill's alpha matters, not its colour.
    // The operator stays set on return.
    cairo_set_operator(canvas.cr, CAIRO_OPERATOR_DEST_IN);
    canvas.fill({});
}

}  // namespace desktop
