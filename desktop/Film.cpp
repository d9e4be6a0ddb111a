/*
 * Turns a named move and a frame into a change of the cairo context, which then shifts, turns or
 * scales what is drawn next. The change isn't undone here, so the caller must save and restore the
 * context around both. Only "fade" works through the answered opacity instead.
 */
#include "desktop/Film.h"

#include "desktop/PictureFault.h"

#include <algorithm>
#include <cmath>

namespace desktop {

double applyMove(Canvas& canvas, const std::string& kind, Frame frame, double pivotX, double pivotY) {
    const double width = canvas.width, height = canvas.height, phase = frame.phase(), progress = frame.progress();
    if (kind.empty()) return 1;
    if (kind == "fade") return 1 - progress;
    if (kind == "rise") {  // out of a hole, whose near rim is the lower edge
        // Clipped before the shift, so that the hole stays put while the picture comes up through
        // it; at progress 0.5 it still stands half the height too low.
        cairo_move_to(canvas.cr, 0, 0);
        cairo_line_to(canvas.cr, width, 0);
        cairo_line_to(canvas.cr, width, 0.86 * height);
        cairo_curve_to(canvas.cr, 0.75 * width, 1.05 * height, 0.25 * width, 1.05 * height, 0, 0.86 * height);
        cairo_clip(canvas.cr);
        cairo_translate(canvas.cr, 0, height * (1 - progress));
        return 1;
    }
    constexpr double Room = 0.86;  // so that nothing is cut off while it turns or hops
    // Both are back at 0 when the film begins again, so it loops without a jump. At phase 0.25 the
    // wave is 1, and "walk" leans by 5 degrees.
    double wave = std::sin(phase * 2 * M_PI), hop = std::abs(std::sin(phase * M_PI));
    double turn = 0, x = Room, y = Room, rise = 0;
    if (kind == "walk")
        turn = wave * 5, rise = hop * 0.05;
    else if (kind == "swing")
        turn = wave * 12;
    else if (kind == "spin")
        turn = phase * 360;
    else if (kind == "hop")
        rise = hop * 0.1 - 0.04, y *= 1 + hop * 0.06, x *= 1 - hop * 0.04;
    else if (kind == "fly")
        rise = wave * 0.05, y *= 1 - 0.12 * hop;
    else if (kind == "squash")
        x *= 1 + wave * 0.06, y *= 1 - wave * 0.06;
    else if (kind == "grow")
        x = y = 0.3 + 0.7 * progress;
    else if (kind == "shrink")
        x = y = std::max(0.02, 1 - progress);
    else
        throw PictureFault("there is no move \"" + kind + "\"");
    // Takes effect from the last call to the first: pivot to the origin, scale, turn, back to the
    // pivot and up by the rise.
    cairo_translate(canvas.cr, width * pivotX, height * (pivotY - rise));
    cairo_rotate(canvas.cr, turn * M_PI / 180);
    // Cairo fails on a scale of 0, hence the 0.02 at which "shrink" stops.
    cairo_scale(canvas.cr, x, y);
    cairo_translate(canvas.cr, -width * pivotX, -height * pivotY);
    return 1;
}

}  // namespace desktop
