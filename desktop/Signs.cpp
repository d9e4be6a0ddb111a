/*
 * Draws small pictograms with cairo and lists them by name for the rest of the program. Most of
 * the drawing functions open a Pen, which maps a 100 × 100 grid onto the canvas, then chain its
 * calls and mix in shapes from the Canvas itself. What they share is cairo's state: path, colour
 * and line width, so a shape takes whatever is set at the moment it is stroked or filled.
 * Crossed-out signs draw the plain sign first and lay a red slash over it.
 */
#include "desktop/Drawings.h"

#include <cmath>

namespace desktop {
namespace {

// Signs are drawn on a grid of 100 × 100 with one fat pen.
struct Pen {
    // The width is set in grid units, because cairo measures a line through the scale in force
    // when it strokes: on a canvas 44 wide, 13 comes out about 5.7 wide.
    explicit Pen(Canvas& canvas) : c(canvas) {
        cairo_save(c.cr);
        cairo_scale(c.cr, c.width / 100, c.height / 100);
        c.set(c.ink);
        cairo_set_line_width(c.cr, 13);
    }
    // This brings back scale, colour and line width, but cairo keeps the path outside the saved
    // state, so a sign has to stroke or fill its path before the Pen goes. In a one-line chain the
    // temporary Pen lives until the end of the statement, after the stroke.
    ~Pen() { cairo_restore(c.cr); }
    Pen& from(double x, double y) {
        cairo_move_to(c.cr, x, y);
        return *this;
    }
    Pen& to(double x, double y) {
        cairo_line_to(c.cr, x, y);
        return *this;
    }
    // Takes degrees. 0 points right and angles grow clockwise on screen, since y runs down. If
    // there is a current point, cairo joins it to the start of the arc with a straight line.
    Pen& arc(double x, double y, double r, double start, double end) {
        cairo_arc(c.cr, x, y, r, start * M_PI / 180, end * M_PI / 180);
        return *this;
    }
    // Forgets the current point, so that a following arc begins on its own without a line leading
    // to it.
    Pen& part() {
        cairo_new_sub_path(c.cr);
        return *this;
    }
    void stroke() { cairo_stroke(c.cr); }
    void fill() {  // with round corners
        cairo_close_path(c.cr);
        // The path is kept for the stroke that follows. That stroke reaches half a line width
        // beyond the path, so at width 13 the shape grows by 6.5 on each side.
        cairo_fill_preserve(c.cr);
        cairo_stroke(c.cr);
    }
    Canvas& c;
};

void home(Canvas& c) {
    Pen pen(c);
    pen.from(50, 18).to(84, 48).to(16, 48).fill();
    pen.from(29, 50).to(71, 50).to(71, 80).to(29, 80).fill();
    // The door comes last because it has to lie over the walls, and its colour would otherwise
    // tint them too.
    c.set(c.ink.mix({0.35, 0.3, 0.4}, 0.45));
    c.rounded(43, 58, 14, 28, 5);
    cairo_fill(c.cr);
}
void play(Canvas& c) {
    Pen(c).from(36, 22).to(80, 50).to(36, 78).fill();
}
void next(Canvas& c) {
    Pen pen(c);
    pen.from(18, 50).to(80, 50).stroke();
    pen.from(56, 24).to(82, 50).to(56, 76).stroke();
}
void back(Canvas& c) {
    Pen pen(c);
    pen.from(82, 50).to(20, 50).stroke();
    pen.from(44, 24).to(18, 50).to(44, 76).stroke();
}
void up(Canvas& c) {
    Pen(c).from(20, 62).to(50, 32).to(80, 62).stroke();
}
void down(Canvas& c) {
    Pen(c).from(20, 38).to(50, 68).to(80, 38).stroke();
}
void close(Canvas& c) {
    Pen pen(c);
    pen.from(26, 26).to(74, 74).from(74, 26).to(26, 74).stroke();
}
void yes(Canvas& c) {
    Pen(c).from(20, 54).to(42, 74).to(80, 28).stroke();
}
void again(Canvas& c) {
    Pen pen(c);
    // The arc runs clockwise from the right and stops just past the top, near (50, 24), where the
    // arrowhead is then put.
    pen.part().arc(48, 52, 28, 0, 275).stroke();
    cairo_set_line_width(c.cr, 8);
    pen.from(52, 10).to(70, 24).to(52, 38).fill();
}
void pause(Canvas& c) {
    Pen(c).from(36, 26).to(36, 74).from(64, 26).to(64, 74).stroke();
}
void plus(Canvas& c) {
    Pen(c).from(50, 20).to(50, 80).from(20, 50).to(80, 50).stroke();
}
void minus(Canvas& c) {
    Pen(c).from(20, 50).to(80, 50).stroke();
}
void question(Canvas& c) {
    Pen pen(c);
    // From the left at (31, 36) over the top to 40 degrees below the right side, then a line down
    // to the middle.
    pen.part().arc(50, 36, 19, 180, 400).to(50, 62).stroke();
    // A line of no length: with round caps cairo makes it a dot as wide as the pen.
    pen.from(50, 84).to(50, 84).stroke();
}
void speaker(Canvas& c) {
    Pen(c).from(18, 42).to(30, 42).to(48, 26).to(48, 74).to(30, 58).to(18, 58).fill();
}
void sound(Canvas& c) {
    // The speaker's Pen is gone before the next one opens. Called inside an open Pen, it would be
    // scaled twice.
    speaker(c);
    Pen pen(c);
    cairo_set_line_width(c.cr, 9);
    pen.part().arc(52, 50, 18, -50, 50).stroke();
    pen.part().arc(52, 50, 34, -50, 50).stroke();
}
void off(Canvas& c) {
    Pen pen(c);
    c.set(*Ink::named("red"));
    pen.from(18, 82).to(82, 18).stroke();
}
void soundOff(Canvas& c) {
    speaker(c);
    off(c);
}
void music(Canvas& c) {
    Pen pen(c);
    cairo_set_line_width(c.cr, 10);
    pen.from(38, 72).to(38, 26).to(76, 20).to(76, 64).stroke();
    c.ellipse(29, 74, 14, 11);
    c.ellipse(67, 66, 14, 11);
    c.set(c.ink);
    cairo_fill(c.cr);
}
void musicOff(Canvas& c) {
    music(c);
    off(c);
}
void gear(Canvas& c) {
    Pen pen(c);
    cairo_set_line_width(c.cr, 16);
    pen.part().arc(50, 50, 21, 0, 360).stroke();
    // The ring covers radii 13 to 29, so teeth that start at 28 grow out of it without a gap. They
    // are gathered as one path and stroked together after the loop.
    for (int i = 0; i < 8; ++i) {
        double a = i * M_PI / 4;
        pen.from(50 + 28 * std::cos(a), 50 + 28 * std::sin(a)).to(50 + 35 * std::cos(a), 50 + 35 * std::sin(a));
    }
    cairo_set_line_width(c.cr, 12);
    pen.stroke();
}
void grownUps(Canvas& c) {  // a large and a small somebody
    Pen pen(c);
    c.ellipse(36, 26, 14, 14);
    c.ellipse(71, 42, 10, 10);
    cairo_fill(c.cr);
    c.rounded(18, 44, 36, 44, 17);
    c.rounded(59, 56, 24, 32, 11);
    cairo_fill(c.cr);
}
void star(Canvas& c) {
    Pen pen(c);
    cairo_set_line_width(c.cr, 8);
    for (int i = 0; i < 10; ++i) {
        // Ten points, 36 degrees apart, starting at the top: even ones lie at radius 36, odd ones
        // at 17. The first line has no current point, which cairo treats as a move.
        double a = -M_PI / 2 + M_PI * i / 5, r = i % 2 ? 17 : 36;
        pen.to(50 + r * std::cos(a), 53 + r * std::sin(a));
    }
    pen.fill();
}
void heart(Canvas& c) {
    Pen pen(c);
    // Cairo itself draws the short line between the two arcs, and closing the path in fill() leads
    // from the tip back to the left one.
    pen.part().arc(34, 38, 12, 150, 350).arc(66, 38, 12, 190, 390).to(50, 76).fill();
}
void bulb(Canvas& c) {
    Pen pen(c);
    c.ellipse(50, 40, 27, 27);
    c.rounded(38, 58, 24, 14, 4);
    cairo_fill(c.cr);
    cairo_set_line_width(c.cr, 7);
    pen.from(41, 81).to(59, 81).stroke();
}
void share(Canvas& c) {
    Pen pen(c);
    cairo_set_line_width(c.cr, 9);
    pen.from(74, 26).to(28, 50).to(74, 74).stroke();
    for (auto [x, y] : {std::pair{74, 26}, {28, 50}, {74, 74}}) c.ellipse(x, y, 13, 13);
    cairo_fill(c.cr);
}
void voice(Canvas& c) {
    Pen pen(c);
    c.rounded(37, 12, 26, 46, 13);
    cairo_fill(c.cr);
    cairo_set_line_width(c.cr, 9);
    pen.part().arc(50, 44, 26, 0, 180).stroke();
    pen.from(50, 72).to(50, 86).from(34, 88).to(66, 88).stroke();
}
void voiceOff(Canvas& c) {
    voice(c);
    off(c);
}
void lock(Canvas& c) {
    Pen pen(c);
    c.rounded(22, 46, 56, 40, 9);
    cairo_fill(c.cr);
    cairo_set_line_width(c.cr, 11);
    pen.part().arc(50, 42, 18, 180, 360).stroke();
}
void more(Canvas& c) {
    Pen pen(c);
    // Squares of side 34 around 28 and 72 cover 11 to 45 and 55 to 89, which leaves a gap of 10.
    for (double x : {28, 72})
        for (double y : {28, 72}) c.rounded(x - 17, y - 17, 34, 34, 9);
    cairo_fill(c.cr);
}

}  // namespace

// The list is built on the first call and deliberately never freed, so references to it stay good
// even while the program shuts down. The speaker and the slash are only building blocks and have
// no entry.
const std::vector<NamedDrawing>& signs() {
    static const auto& all = *new std::vector<NamedDrawing>{
        {"home", home, 44, 44},
        {"play", play, 44, 44},
        {"next", next, 44, 44},
        {"back", back, 44, 44},
        {"up", up, 44, 44},
        {"down", down, 44, 44},
        {"close", close, 44, 44},
        {"yes", yes, 44, 44},
        {"again", again, 44, 44},
        {"pause", pause, 44, 44},
        {"plus", plus, 44, 44},
        {"minus", minus, 44, 44},
        {"question", question, 44, 44},
        {"sound", sound, 44, 44},
        {"sound_off", soundOff, 44, 44},
        {"music", music, 44, 44},
        {"music_off", musicOff, 44, 44},
        {"gear", gear, 44, 44},
        {"parents", grownUps, 44, 44},
        {"star", star, 44, 44},
        {"heart", heart, 44, 44},
        {"bulb", bulb, 44, 44},
        {"share", share, 44, 44},
        {"voice", voice, 44, 44},
        {"voice_off", voiceOff, 44, 44},
        {"lock", lock, 44, 44},
        {"more", more, 44, 44},
    };
    return all;
}

}  // namespace desktop
