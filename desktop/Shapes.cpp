/*
 * Draws a library of simple pictures by name, from plain shapes to scenery, buttons and faces.
 * Each drawing is a function that reads the size and ink of a Canvas, lays a cairo path in
 * proportion to that size, and then fills or strokes it, so one function serves many sizes. Parts
 * are laid back to front, because whatever is painted later covers what is already there. The
 * functions share the canvas's cairo context, so a path, fill rule or clip left behind would carry
 * over into the next step. A table pairs names with functions and sizes, and a lookup finds an
 * entry by its name.
 */
#include "desktop/Drawings.h"

#include <algorithm>
#include <cmath>

namespace desktop {
namespace {

std::vector<std::pair<double, double>> regular(int corners, double turn = 0) {
    std::vector<std::pair<double, double>> points;
    for (int i = 0; i < corners; ++i) {
        double a = turn - M_PI / 2 + 2 * M_PI * i / corners;
        points.emplace_back(0.5 + std::cos(a) / 2, 0.5 + std::sin(a) / 2);
    }
    return points;
}

void circle(Canvas& c) {
    c.ellipse();
    c.paint();
    c.shine(c.width * 0.34, c.height * 0.28, c.width * 0.13, c.height * 0.09);
}

void card(Canvas& c) {
    double line = c.line();
    // The box is inset by the line width on every side, so that the outline has room inside the
    // canvas. The corner radius follows the shorter side, which keeps the corners in proportion on
    // long cards.
    c.rounded(line, line, c.width - 2 * line, c.height - 2 * line, std::min(c.width, c.height) * 0.18);
    c.paint();
}

void square(Canvas& c) {
    double line = c.line();
    c.rounded(line, line, c.width - 2 * line, c.height - 2 * line, std::min(c.width, c.height) * 0.06);
    c.paint();
}

// A board with a light rim, to put things on.
void panel(Canvas& c) {
    card(c);
    // The rim grows with the board but stays between 1.5 and 7 units: at 240 by 160 the sum is
    // 11.2, which is cut to 7. The inner board then gets a smaller corner radius than the card
    // beneath, 22.4 against 28.8, so the two curves nest.
    double rim = std::clamp(std::min(c.width, c.height) * 0.07, 1.5, 7.0);
    c.rounded(rim, rim, c.width - 2 * rim, c.height - 2 * rim, std::min(c.width, c.height) * 0.14);
    c.fill(c.ink.lighter(0.55));
}

void bar(Canvas& c) {
    double line = c.line();
    // The radius is far larger than any sensible bar, so the round ends depend on rounded limiting
    // it to what fits.
    c.rounded(line, line, c.width - 2 * line, c.height - 2 * line, 1e6);
    c.paint();
    // The gloss strip starts 0.35 of the height in from either end, clear of the round ends. A bar
    // narrower than 0.7 of its height would give a negative width, so the strip is kept at least 1
    // wide.
    c.rounded(c.height * 0.35, c.height * 0.2, std::max(1.0, c.width - c.height * 0.7), c.height * 0.18, 1e6);
    c.fill({1, 1, 1}, 0.35);
}

// Common last step of the straight-edged shapes. Corners are fractions of the canvas, with (0, 0)
// at the top left and (1, 1) at the bottom right, listed in order round the edge.
void polygonOf(Canvas& c, const std::vector<std::pair<double, double>>& corners, double softness = 0.12) {
    c.polygon(corners, softness);
    c.paint();
}

void triangle(Canvas& c) {
    polygonOf(c, {{0.5, 0}, {1, 1}, {0, 1}});
}
void diamond(Canvas& c) {
    polygonOf(c, {{0.5, 0}, {1, 0.5}, {0.5, 1}, {0, 0.5}});
}
void pentagon(Canvas& c) {
    polygonOf(c, regular(5));
}
void hexagon(Canvas& c) {
    polygonOf(c, regular(6));
}
void octagon(Canvas& c) {
    // The turn of half a step, 22.5 degrees, lays the octagon on a flat side: its first and last
    // corners both land at y = 0.038, at x = 0.69 and x = 0.31.
    polygonOf(c, regular(8, M_PI / 8));
}
void trapezium(Canvas& c) {
    polygonOf(c, {{0.22, 0}, {0.78, 0}, {1, 1}, {0, 1}});
}
void parallelogram(Canvas& c) {
    polygonOf(c, {{0.25, 0}, {1, 0}, {0.75, 1}, {0, 1}});
}
void arrow(Canvas& c) {
    polygonOf(c, {{0, 0.3}, {0.55, 0.3}, {0.55, 0}, {1, 0.5}, {0.55, 1}, {0.55, 0.7}, {0, 0.7}});
}
void cross(Canvas& c) {
    polygonOf(c, {{0.33, 0},
                  {0.67, 0},
                  {0.67, 0.33},
                  {1, 0.33},
                  {1, 0.67},
                  {0.67, 0.67},
                  {0.67, 1},
                  {0.33, 1},
                  {0.33, 0.67},
                  {0, 0.67},
                  {0, 0.33},
                  {0.33, 0.33}});
}

// Ten corners 36 degrees apart, alternately far out and close in, make five points. A five-pointed
// star reaches less far down than up, so its centre sits at 0.525 and the radius is stretched by
// 1.04: the top lands at 0.005 and the two lower points near 0.946.
void star(Canvas& c) {
    std::vector<std::pair<double, double>> points;
    for (int i = 0; i < 10; ++i) {
        double a = -M_PI / 2 + M_PI * i / 5, r = i % 2 ? 0.27 : 0.5;
        points.emplace_back(0.5 + std::cos(a) * r * 1.04, 0.525 + std::sin(a) * r * 1.04);
    }
    polygonOf(c, points, 0.22);
    c.shine(c.width * 0.42, c.height * 0.36, c.width * 0.07, c.height * 0.045);
}

// Only lays the path, from the bottom tip up the left side to the notch and down the right; the
// caller has to paint it. The control points above the canvas merely pull the lobes upwards:
// halfway along the upper left curve the height is about 0.064 of h, still inside.
void heartPath(Canvas& c) {
    double w = c.width, h = c.height, l = c.line();
    cairo_new_path(c.cr);
    cairo_move_to(c.cr, w / 2, h - l);
    cairo_curve_to(c.cr, w * 0.3, h * 0.8, l, h * 0.6, l, h * 0.32);
    cairo_curve_to(c.cr, l, h * 0.02, w * 0.4, h * -0.04, w / 2, h * 0.25);
    cairo_curve_to(c.cr, w * 0.6, h * -0.04, w - l, h * 0.02, w - l, h * 0.32);
    cairo_curve_to(c.cr, w - l, h * 0.6, w * 0.7, h * 0.8, w / 2, h - l);
    cairo_close_path(c.cr);
}

void heart(Canvas& c) {
    heartPath(c);
    c.paint();
    c.shine(c.width * 0.27, c.height * 0.25, c.width * 0.09, c.height * 0.07);
}

void balloon(Canvas& c) {
    double w = c.width, h = c.height, l = c.line(), body = h * 0.9;
    // The knot goes first. It starts at 0.86 of the height and the body reaches down to 0.9, so
    // the body covers its upper tip and the two look joined.
    c.polygon({{0.5, 0.86}, {0.6, 0.97}, {0.4, 0.97}}, 0.25);
    c.paint();
    cairo_new_path(c.cr);
    cairo_move_to(c.cr, w / 2, body);
    cairo_curve_to(c.cr, w * 0.25, body * 0.92, l, body * 0.68, l, body * 0.42);
    cairo_curve_to(c.cr, l, body * 0.16, w * 0.22, l, w / 2, l);
    cairo_curve_to(c.cr, w * 0.78, l, w - l, body * 0.16, w - l, body * 0.42);
    cairo_curve_to(c.cr, w - l, body * 0.68, w * 0.75, body * 0.92, w / 2, body);
    cairo_close_path(c.cr);
    c.paint();
    c.shine(w * 0.3, h * 0.24, w * 0.09, h * 0.1, 0.55);
}

void egg(Canvas& c) {
    double w = c.width, h = c.height, l = c.line();
    cairo_new_path(c.cr);
    cairo_move_to(c.cr, w / 2, l);
    // The sides are widest at 0.62 of the height, below the middle, which is what makes this an
    // egg and not an oval.
    cairo_curve_to(c.cr, w * 0.78, l, w - l, h * 0.42, w - l, h * 0.62);
    cairo_curve_to(c.cr, w - l, h * 0.86, w * 0.78, h - l, w / 2, h - l);
    cairo_curve_to(c.cr, w * 0.22, h - l, l, h * 0.86, l, h * 0.62);
    cairo_curve_to(c.cr, l, h * 0.42, w * 0.22, l, w / 2, l);
    cairo_close_path(c.cr);
    c.paint();
    c.shine(w * 0.34, h * 0.38, w * 0.08, h * 0.1);
}

void cloud(Canvas& c) {
    double w = c.width, h = c.height;
    // One outline round all puffs: first every puff a little larger in the outline's tone.
    const double puffs[][3] = {
        {0.22, 0.66, 0.2}, {0.42, 0.4, 0.27}, {0.66, 0.46, 0.23}, {0.81, 0.69, 0.17}, {0.5, 0.72, 0.2}};
    for (bool outline : {true, false}) {
        // Despite its name this is taken off the radii: the outline pass uses the full size and
        // the second pass shrinks every puff by 0.8 of a line. All puffs of a pass share one path
        // and one fill, so only the outer edge of the whole group shows and no seams appear
        // inside.
        double grow = outline ? 0 : c.line() * 0.8;
        // The upright radius is stretched by 1.45 but may not reach below the canvas. For the last
        // puff 0.2 * 1.45 = 0.29 is more than the 0.28 left beneath its centre, so 0.28 is used.
        for (auto [x, y, r] : puffs) c.ellipse(x * w, y * h, r * w - grow, std::min(r * h * 1.45, (1 - y) * h) - grow);
        if (outline) {
            c.fill(c.ink.mix({0.55, 0.72, 0.88}, 0.45));
        } else {
            c.gradient(0, h, c.ink.lighter(0.5), c.ink.mix({0.62, 0.8, 0.95}, 0.25));
            cairo_fill(c.cr);
        }
    }
}

void drop(Canvas& c) {
    double w = c.width, h = c.height, l = c.line();
    cairo_new_path(c.cr);
    cairo_move_to(c.cr, w / 2, l);
    cairo_curve_to(c.cr, w * 0.62, h * 0.3, w - l, h * 0.48, w - l, h * 0.67);
    cairo_curve_to(c.cr, w - l, h * 0.88, w * 0.78, h - l, w / 2, h - l);
    cairo_curve_to(c.cr, w * 0.22, h - l, l, h * 0.88, l, h * 0.67);
    cairo_curve_to(c.cr, l, h * 0.48, w * 0.38, h * 0.3, w / 2, l);
    cairo_close_path(c.cr);
    c.paint();
    c.shine(w * 0.34, h * 0.66, w * 0.07, h * 0.1);
}

void ring(Canvas& c) {
    double band = std::min(c.width, c.height) * 0.16;
    // Both ellipses go into one path, and the even-odd rule leaves the area inside the inner one
    // empty. The band is 0.16 of the shorter side, 9.6 on a canvas of 60 by 60.
    cairo_set_fill_rule(c.cr, CAIRO_FILL_RULE_EVEN_ODD);
    c.ellipse();
    c.ellipse(c.width / 2, c.height / 2, c.width / 2 - band, c.height / 2 - band);
    c.paint();
    // The fill rule stays set on the context, so it must go back to winding; otherwise later
    // drawings with overlapping parts, such as the puffs of a cloud, would get holes where they
    // overlap.
    cairo_set_fill_rule(c.cr, CAIRO_FILL_RULE_WINDING);
}

void bubble(Canvas& c) {
    c.ellipse();
    c.gradient(0, c.height, c.ink.lighter(0.7), c.ink, 0.35);
    // Preserve keeps the path after filling, so the same ellipse can be stroked as the bubble's
    // edge.
    cairo_fill_preserve(c.cr);
    c.set(c.ink.lighter(0.4), 0.9);
    cairo_set_line_width(c.cr, c.line());
    cairo_stroke(c.cr);
    c.shine(c.width * 0.32, c.height * 0.28, c.width * 0.12, c.height * 0.08, 0.85);
    c.shine(c.width * 0.7, c.height * 0.76, c.width * 0.05, c.height * 0.04, 0.6);
}

void moon(Canvas& c) {
    double w = c.width, h = c.height, l = c.line();
    cairo_new_path(c.cr);
    cairo_move_to(c.cr, w * 0.72, l);
    // The outer edge runs from the upper tip down the left side and underneath to the right-hand
    // tip; the last curve comes back inside it and hollows out the crescent. Some control points
    // lie outside the canvas only to bend the curve harder.
    cairo_curve_to(c.cr, w * 0.2, -h * 0.02, -w * 0.08, h * 0.5, w * 0.24, h * 0.84);
    cairo_curve_to(c.cr, w * 0.5, h * 1.08, w * 0.9, h * 0.98, w - l, h * 0.7);
    cairo_curve_to(c.cr, w * 0.5, h * 0.84, w * 0.3, h * 0.34, w * 0.72, l);
    cairo_close_path(c.cr);
    c.paint();
}

void flower(Canvas& c) {
    double w = c.width, h = c.height;
    // Petals are painted one by one, so each keeps its own outline and overlaps the one before.
    // They lie between 0.10 and 0.48 of the size from the middle, and the centre, with radius
    // 0.18, comes last to cover their inner ends.
    for (int i = 0; i < 6; ++i) {
        double a = 2 * M_PI * i / 6;
        c.ellipse(w / 2 + std::cos(a) * w * 0.29, h / 2 + std::sin(a) * h * 0.29, w * 0.19, h * 0.19);
        c.paint();
    }
    c.ellipse(w / 2, h / 2, w * 0.18, h * 0.18);
    c.paint(*Ink::named("yellow"));
}

void leaf(Canvas& c) {
    double w = c.width, h = c.height, l = c.line();
    cairo_new_path(c.cr);
    cairo_move_to(c.cr, l, h - l);
    cairo_curve_to(c.cr, l, h * 0.3, w * 0.4, l, w - l, l);
    cairo_curve_to(c.cr, w - l, h * 0.6, w * 0.7, h - l, l, h - l);
    cairo_close_path(c.cr);
    c.paint();
    // The vein starts no new path, so it relies on paint having left none behind; otherwise the
    // stroke would trace the leaf's edge as well.
    cairo_move_to(c.cr, w * 0.08, h * 0.92);
    cairo_curve_to(c.cr, w * 0.4, h * 0.7, w * 0.6, h * 0.45, w * 0.78, h * 0.22);
    c.set(c.ink.lighter(0.5), 0.8);
    cairo_set_line_width(c.cr, l);
    cairo_stroke(c.cr);
}

void speech(Canvas& c) {
    double w = c.width, h = c.height, l = c.line(), tail = h * 0.16;
    // The tail is painted before the body, which overlaps its root: at a height of 90 the tail
    // starts at 63 and the body ends a line width above 75.6.
    c.polygon({{0.2, 0.7}, {0.42, 0.7}, {0.16, 1}}, 0.1);
    c.paint();
    c.rounded(l, l, w - 2 * l, h - tail - 2 * l, h * 0.35);
    c.paint();
    cairo_rectangle(c.cr, w * 0.22, h - tail - 4 * l, w * 0.17, 2.6 * l);
    c.fill(c.ink.darker(0.08));
}

// A round button: a disc on a light rim, raised by a soft shadow. Signs and emoji go on top.
void button(Canvas& c) {
    // Everything is measured from the shorter side, so the button stays round and centred on an
    // oblong canvas. The shadow sits 0.05 r low and the disc 0.04 r high, both with radius 0.95 r,
    // so together they stay within r of the centre.
    double size = std::min(c.width, c.height), x = c.width / 2, y = c.height / 2, r = size / 2;
    c.ellipse(x, y + r * 0.05, r * 0.95, r * 0.95);
    c.fill(c.ink.darker(0.55), 0.55);
    c.ellipse(x, y - r * 0.04, r * 0.95, r * 0.95);
    c.fill({1, 1, 1});
    c.ellipse(x, y - r * 0.04, r * 0.8, r * 0.8);
    c.gradient(y - r, y + r, c.ink.lighter(0.25), c.ink.darker(0.12));
    cairo_fill(c.cr);
    // The shine reaches above the coloured disc, so it is clipped to it. A clip can only be
    // narrowed, not widened, so the save and restore are needed to free the context for whatever
    // is drawn next.
    cairo_save(c.cr);
    c.ellipse(x, y - r * 0.04, r * 0.8, r * 0.8);
    cairo_clip(c.cr);
    c.shine(x, y - r * 0.62, r * 0.75, r * 0.42, 0.22);
    cairo_restore(c.cr);
}

// A long button for words.
void pill(Canvas& c) {
    double w = c.width, h = c.height, rim = h * 0.08;
    // Shadow and body are both 0.94 of the height; the shadow is set 0.06 lower, so the pair
    // exactly fills the canvas from top to bottom.
    c.rounded(0, h * 0.06, w, h * 0.94, h / 2);
    c.fill(c.ink.darker(0.55), 0.55);
    c.rounded(0, 0, w, h * 0.94, h / 2);
    c.fill({1, 1, 1});
    c.rounded(rim, rim, w - 2 * rim, h * 0.94 - 2 * rim, h / 2);
    c.gradient(0, h, c.ink.lighter(0.25), c.ink.darker(0.12));
    cairo_fill(c.cr);
    c.rounded(h * 0.4, h * 0.16, std::max(1.0, w - h * 0.8), h * 0.16, h);
    c.fill({1, 1, 1}, 0.25);
}

void wood(Canvas& c) {
    double w = c.width, h = c.height, l = c.line();
    c.rounded(l, l, w - 2 * l, h - 2 * l, std::min(w, h) * 0.12);
    c.paint();
    c.set(c.ink.darker(0.25), 0.55);
    cairo_set_line_width(c.cr, l * 0.8);
    // One more grain line is drawn than this count, as the loop includes its end. At a height of
    // 60 the count is 2, giving three lines at 10, 30 and 50; even a very low plank gets two.
    int boards = std::max(1, int(h / 22));
    for (int i = 0; i <= boards; ++i) {
        double y = h * (i + 0.5) / (boards + 1);
        // Random ends keep the grain lines from lining up, while their ranges keep each line
        // running from the left fifth to the right quarter.
        cairo_move_to(c.cr, w * c.random(0.04, 0.2), y);
        cairo_curve_to(c.cr, w * 0.35, y - 2, w * 0.65, y + 2, w * c.random(0.75, 0.96), y);
        cairo_stroke(c.cr);
    }
}

void hole(Canvas& c) {
    c.ellipse();
    c.fill(c.ink.darker(0.45));
    // The dark inside sits slightly low, from 0.16 to 0.96 of the height, so more of the rim shows
    // at the back and the hole seems to have depth.
    c.ellipse(c.width / 2, c.height * 0.56, c.width * 0.43, c.height * 0.4);
    c.gradient(0, c.height, c.ink.darker(0.95), c.ink.darker(0.7));
    cairo_fill(c.cr);
}

void shadow(Canvas& c) {
    // Four faint ellipses, each smaller than the last, add up to a soft edge: the rim has one
    // layer of 0.09, while the middle has all four, about 0.31 together.
    for (int i = 0; i < 4; ++i) {
        c.ellipse(c.width / 2, c.height / 2, c.width * (0.5 - i * 0.06), c.height * (0.5 - i * 0.06));
        c.fill({0.2, 0.12, 0.2}, 0.09);
    }
}

void hill(Canvas& c) {
    cairo_new_path(c.cr);
    cairo_move_to(c.cr, 0, c.height);
    // The control points lie above the canvas, but the curve does not reach them: its crest is at
    // (1 - 0.9 - 0.9 + 1) / 8 = 0.025 of the height.
    cairo_curve_to(c.cr, c.width * 0.25, -c.height * 0.3, c.width * 0.75, -c.height * 0.3, c.width, c.height);
    cairo_close_path(c.cr);
    c.gradient(0, c.height, c.ink.lighter(0.25), c.ink);
    cairo_fill(c.cr);
}

void grass(Canvas& c) {
    int blades = std::max(4, int(c.width / 7));
    for (int i = 0; i < blades; ++i) {
        // Each blade reaches 0.8 of a spacing to either side, so neighbours overlap and leave no
        // gaps at the ground. A width of 676 gives 96 blades about 7 apart, with feet about 11
        // wide.
        double x = c.width * (i + 0.5) / blades, half = c.width / blades * 0.8, top = c.height * c.random(0.02, 0.45);
        cairo_move_to(c.cr, x - half, c.height);
        cairo_curve_to(c.cr, x - half / 2, c.height * 0.6, x, top + c.height * 0.2, x + c.random(-4, 4), top);
        cairo_curve_to(c.cr, x + half / 2, c.height * 0.5, x + half, c.height * 0.7, x + half, c.height);
        // The gradient is set anew for each blade, from its own tip to the ground, so short blades
        // get the full range from light to dark too.
        c.gradient(top, c.height, c.ink.lighter(0.2), c.ink.darker(0.15));
        cairo_fill(c.cr);
    }
}

void fence(Canvas& c) {
    // The wished spacing follows the height but is at most half the width, and there are at least
    // two posts. At 200 by 60 it is 25.2, which gives 7 posts; they are then spread evenly, about
    // 28.6 apart. The rails go first so that the posts stand in front.
    double w = c.width, h = c.height, gap = std::min(h * 0.42, w / 2);
    int posts = std::max(2, int(w / gap));
    c.rounded(0, h * 0.36, w, h * 0.11, 2);
    c.paint();
    c.rounded(0, h * 0.66, w, h * 0.11, 2);
    c.paint();
    for (int i = 0; i < posts; ++i) {
        double x = w * (i + 0.5) / posts, half = w / posts * 0.26;
        cairo_move_to(c.cr, x - half, h);
        cairo_line_to(c.cr, x - half, h * 0.2);
        cairo_line_to(c.cr, x, h * 0.04);
        cairo_line_to(c.cr, x + half, h * 0.2);
        cairo_line_to(c.cr, x + half, h);
        cairo_close_path(c.cr);
        c.paint();
    }
}

void table(Canvas& c) {
    // Thickness is capped, so a big table does not get a clumsy top or legs: at 300 by 90 the top
    // is 21.6 and the legs are 16 instead of 27.
    double w = c.width, h = c.height, top = std::min(h * 0.24, 22.0), leg = std::min(w * 0.09, 16.0);
    for (double x : {w * 0.1, w * 0.9 - leg}) {
        // Legs start at 0.6 of the top's thickness and are painted first, so the table top hides
        // their upper ends.
        c.rounded(x, top * 0.6, leg, h - top * 0.6 - c.line(), leg * 0.3);
        c.paint(c.ink.darker(0.15));
    }
    c.rounded(c.line(), c.line(), w - 2 * c.line(), top, top * 0.35);
    c.paint();
}

void tree(Canvas& c) {
    double w = c.width, h = c.height;
    c.rounded(w * 0.43, h * 0.55, w * 0.14, h * 0.45, w * 0.04);
    c.paint(*Ink::named("brown"));
    const double crowns[][3] = {{0.28, 0.46, 0.25}, {0.72, 0.46, 0.25}, {0.5, 0.28, 0.29}, {0.5, 0.5, 0.27}};
    // All crowns form one path and share one gradient, so the foliage reads as a single mass. Its
    // lowest edge is at 0.5 + 0.27 * 0.92, about 0.75 of the height, where the gradient ends; the
    // trunk starts higher up and is covered there.
    for (auto [x, y, r] : crowns) c.ellipse(x * w, y * h, r * w, r * h * 0.92);
    c.gradient(0, h * 0.75, c.ink.lighter(0.2), c.ink.darker(0.14));
    cairo_fill(c.cr);
    c.shine(w * 0.4, h * 0.2, w * 0.08, h * 0.05, 0.3);
}

void wheel(Canvas& c) {
    c.ellipse();
    c.paint(*Ink::named("black"));
    c.ellipse(c.width / 2, c.height / 2, c.width * 0.28, c.height * 0.28);
    c.paint(*Ink::named("silver"));
    for (int i = 0; i < 5; ++i) {
        double a = 2 * M_PI * i / 5;
        // The five bolts circle the middle at 0.17 of the size and reach 0.215 at most, so they
        // stay on the hub, whose radius is 0.28.
        c.ellipse(c.width * (0.5 + std::cos(a) * 0.17), c.height * (0.5 + std::sin(a) * 0.17), c.width * 0.045,
                  c.height * 0.045);
        c.fill(*Ink::named("grey"));
    }
}

// An open eye and a smile, to go on top of other things.
void eye(Canvas& c) {
    c.ellipse();
    c.paint({1, 1, 1});
    c.ellipse(c.width * 0.54, c.height * 0.54, c.width * 0.25, c.height * 0.28);
    c.fill(*Ink::named("black"));
    c.shine(c.width * 0.46, c.height * 0.42, c.width * 0.1, c.height * 0.1, 1);
}

void smile(Canvas& c) {
    for (double x : {0.24, 0.76}) {
        c.ellipse(c.width * x, c.height * 0.2, c.width * 0.09, c.height * 0.16);
        c.fill(*Ink::named("black"));
        c.shine(c.width * (x - 0.025), c.height * 0.13, c.width * 0.03, c.height * 0.05, 1);
    }
    cairo_move_to(c.cr, c.width * 0.22, c.height * 0.58);
    // The mouth's control points touch the bottom of the canvas, but the curve itself sinks only
    // to about 0.895 of the height, which leaves room for the thick line.
    cairo_curve_to(c.cr, c.width * 0.32, c.height, c.width * 0.68, c.height, c.width * 0.78, c.height * 0.58);
    c.set(*Ink::named("black"));
    cairo_set_line_width(c.cr, std::min(c.width, c.height) * 0.08);
    cairo_stroke(c.cr);
}

// A round little somebody, where nothing better is known.
void friendly(Canvas& c) {
    double w = c.width, h = c.height, l = c.line();
    c.rounded(l, l, w - 2 * l, h - 2 * l, std::min(w, h) * 0.42);
    c.paint();
    // The smile measures itself by the canvas's width and height, so within has to present this
    // inner box as the whole canvas while the callback runs.
    c.within(w * 0.24, h * 0.34, w * 0.52, h * 0.36, [&] { smile(c); });
}

void burst(Canvas& c) {
    // Twelve rays 30 degrees apart, long ones in the ink and short, lighter ones in turn. Each is
    // stroked separately because a cairo stroke uses one colour for the whole path.
    for (int i = 0; i < 12; ++i) {
        double a = 2 * M_PI * i / 12, near = 0.22, far = i % 2 ? 0.4 : 0.48;
        cairo_move_to(c.cr, c.width * (0.5 + std::cos(a) * near), c.height * (0.5 + std::sin(a) * near));
        cairo_line_to(c.cr, c.width * (0.5 + std::cos(a) * far), c.height * (0.5 + std::sin(a) * far));
        c.set(i % 2 ? c.ink.lighter(0.45) : c.ink);
        cairo_set_line_width(c.cr, std::min(c.width, c.height) * 0.06);
        cairo_stroke(c.cr);
    }
}

void sparkle(Canvas& c) {
    double w = c.width, h = c.height;
    cairo_move_to(c.cr, w / 2, 0);
    // The control points lie close to the middle, so the sides bend inwards and leave four sharp
    // tips at the middles of the canvas edges.
    cairo_curve_to(c.cr, w * 0.54, h * 0.38, w * 0.62, h * 0.46, w, h / 2);
    cairo_curve_to(c.cr, w * 0.62, h * 0.54, w * 0.54, h * 0.62, w / 2, h);
    cairo_curve_to(c.cr, w * 0.46, h * 0.62, w * 0.38, h * 0.54, 0, h / 2);
    cairo_curve_to(c.cr, w * 0.38, h * 0.46, w * 0.46, h * 0.38, w / 2, 0);
    c.fill(c.ink.lighter(0.3));
}

void smoke(Canvas& c) {
    const double puffs[][3] = {{0.3, 0.62, 0.26}, {0.62, 0.66, 0.3}, {0.45, 0.32, 0.28}, {0.72, 0.34, 0.2}};
    for (auto [x, y, r] : puffs) {
        c.ellipse(x * c.width, y * c.height, r * c.width, r * c.height);
        // Each puff is filled separately, unlike in the cloud, so the half-clear layers build up
        // and overlaps look denser.
        c.fill(c.ink.lighter(0.35), 0.55);
    }
}

void road(Canvas& c) {
    cairo_rectangle(c.cr, 0, 0, c.width, c.height);
    c.fill({0.45, 0.46, 0.53});
    for (double y : {0.0, c.height * 0.95}) {
        cairo_rectangle(c.cr, 0, y, c.width, c.height * 0.05);
        c.fill({0.92, 0.9, 0.85});
    }
    // The minimum of 12 also keeps the loop going forward: at a height of 0 the step would
    // otherwise be 0 and the loop would never end. At 676 by 90 a dash is 31.5 long, and 11 of
    // them follow each other 63 apart.
    double dash = std::max(12.0, c.height * 0.35);
    for (double x = dash / 2; x < c.width; x += dash * 2) {
        c.rounded(x, c.height * 0.47, dash, c.height * 0.06, 2);
        c.fill({1, 0.95, 0.8});
    }
}

void water(Canvas& c) {
    double w = c.width, h = c.height, wave = std::min(h * 0.3, 10.0);
    int crests = std::max(2, int(w / 36));
    cairo_move_to(c.cr, 0, h);
    cairo_line_to(c.cr, 0, wave);
    for (int i = 0; i < crests; ++i) {
        double x = w * i / crests, step = w / crests;
        // Each wave starts and ends at the same height, with a crest in its first half and a
        // trough in its second. The curve climbs at nearly the same slope on both sides of a join,
        // so the waves run on without visible kinks.
        cairo_curve_to(c.cr, x + step * 0.25, -wave * 0.3, x + step * 0.75, wave * 2.2, x + step, wave);
    }
    cairo_line_to(c.cr, w, h);
    cairo_close_path(c.cr);
    c.gradient(0, h, c.ink.lighter(0.35), c.ink, 0.9);
    cairo_fill(c.cr);
}

// Leaves the canvas untouched, so a thing can have a valid drawing and a size without showing
// anything.
void nothing(Canvas&) {}

}  // namespace

// The table is built on the first call and deliberately kept until the program ends, as nothing
// deletes it, so references and pointers into it stay valid even during shutdown. Some names share
// a function and differ only in size: oval is circle at 90 by 60, rectangle is square at 100 by
// 60.
const std::vector<NamedDrawing>& shapes() {
    static const auto& all = *new std::vector<NamedDrawing>{
        {"circle", circle, 70, 70},
        {"oval", circle, 90, 60},
        {"card", card, 100, 100},
        {"square", square, 70, 70},
        {"rectangle", square, 100, 60},
        {"panel", panel, 240, 160},
        {"bar", bar, 160, 22},
        {"triangle", triangle, 76, 68},
        {"diamond", diamond, 70, 70},
        {"pentagon", pentagon, 70, 70},
        {"hexagon", hexagon, 70, 70},
        {"octagon", octagon, 70, 70},
        {"trapezium", trapezium, 90, 60},
        {"parallelogram", parallelogram, 90, 60},
        {"arrow", arrow, 60, 44},
        {"cross", cross, 44, 44},
        {"star", star, 50, 50},
        {"heart", heart, 50, 46},
        {"balloon", balloon, 62, 78},
        {"egg", egg, 50, 64},
        {"cloud", cloud, 110, 62},
        {"drop", drop, 26, 36},
        {"ring", ring, 60, 60},
        {"bubble", bubble, 50, 50},
        {"moon", moon, 60, 60},
        {"flower", flower, 50, 50},
        {"leaf", leaf, 40, 40},
        {"speech", speech, 160, 90},
        {"button", button, 44, 44},
        {"pill", pill, 120, 40},
        {"wood", wood, 200, 60},
        {"hole", hole, 90, 30},
        {"shadow", shadow, 80, 18},
        {"hill", hill, 300, 90},
        {"grass", grass, 676, 40},
        {"fence", fence, 200, 60},
        {"table", table, 300, 90},
        {"tree", tree, 100, 130},
        {"wheel", wheel, 40, 40},
        {"eye", eye, 20, 20},
        {"smile", smile, 50, 34},
        {"friendly", friendly, 76, 76},
        {"burst", burst, 70, 70},
        {"sparkle", sparkle, 26, 26},
        {"smoke", smoke, 50, 50},
        {"road", road, 676, 90},
        {"water", water, 676, 90},
        {"nothing", nothing, 10, 10},
    };
    return all;
}

// Goes through the list in order and returns the first entry whose name matches exactly, including
// upper and lower case, or null if there is none. The pointer leads into the caller's list, so it
// holds only as long as that list lives and its entries are not moved.
const NamedDrawing* findDrawing(const std::vector<NamedDrawing>& drawings, std::string_view name) {
    for (const auto& drawing : drawings)
        if (drawing.name == name) return &drawing;
    return nullptr;
}

}  // namespace desktop
