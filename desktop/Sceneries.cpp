/*
 * Paints whole backgrounds from cairo paths, gradients and the common shapes, with some chance in
 * their places, sizes and colours. A scenery calls helpers from back to front, sky first and near
 * things last, and what comes later covers the feet and edges of what came before, so the order of
 * calls is part of the picture. Helpers take most places as shares of the canvas, with y growing
 * downwards. sceneries() at the end lists them by name with their size.
 */
#include "desktop/Drawings.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace desktop {
namespace {

// The result is used without a test, so the name must be one that Ink::named knows.
Ink ink(std::string_view name) {
    return *Ink::named(name);
}

// Draws a shape of the common set into a part of the scenery.
void place(Canvas& c, std::string_view shape, double x, double y, double w, double h, Ink color) {
    Ink before = std::exchange(c.ink, color);
    c.within(x, y, w, h, [&] { findDrawing(shapes(), shape)->draw(c); });
    c.ink = before;
}

// `until` is the share of the height at which the gradient arrives at `bottom`; the rectangle
// itself covers the whole canvas.
void backdrop(Canvas& c, Ink top, Ink bottom, double until = 1) {
    cairo_rectangle(c.cr, 0, 0, c.width, c.height);
    c.gradient(0, c.height * until, top, bottom);
    cairo_fill(c.cr);
}

// Narrow screens show only the middle 427 points of a scenery, so what matters stands there.
constexpr double SunLeft = 0.27, SunRight = 0.73;

void sun(Canvas& c, double x, double y, double r) {
    constexpr double Glow = 2.1;
    // On a canvas 320 high, openSky asks for y 64 and radius 32; the glow needs 2.1 * 32 + 3, so
    // the sun moves down to 70.2.
    y = std::max(y, Glow * r + 3);  // or the glow would be cut off
    // Three faint discs lie on each other, so the glow grows stronger towards the sun.
    for (double halo : {Glow, 1.6, 1.25}) {
        c.ellipse(x, y, r * halo, r * halo);
        c.fill({1, 0.95, 0.7}, 0.2);
    }
    c.ellipse(x, y, r, r);
    c.gradient(y - r, y + r, {1, 0.9, 0.45}, {1, 0.78, 0.27});
    cairo_fill(c.cr);
}

// Beside the sun, not over it.
void clouds(Canvas& c, int count, double lowest, double sun = -1) {
    for (int i = 0; i < count; ++i) {
        double w = c.random(70, 120), x = c.width * (i + c.random(0.1, 0.7)) / count - w / 4;
        double y = c.height * c.random(0.03, lowest), apart = x + w / 2 - c.width * sun;
        // Moves a cloud that is too near to the side on which it already is. If it is 100 wide
        // with its middle 20 right of the sun, it moves 75 to the right, which makes the distance
        // 95 = 50 + 45.
        if (std::abs(apart) < w / 2 + 45) x += apart < 0 ? -w / 2 - 45 - apart : w / 2 + 45 - apart;
        place(c, "cloud", std::clamp(x, 4., c.width - w - 4), y, w, w * 0.5, {1, 1, 1});
    }
}

// Rolling land from one side to the other; `top` is the mean height of its crest.
void land(Canvas& c, double top, double swing, Ink color) {
    // Adds a random part to the two hills that there are at least.
    int hills = 2 + int(c.random(0, 2));
    double y = c.height * (top + c.random(-swing, swing)), step = c.width / hills;
    cairo_move_to(c.cr, 0, c.height);
    cairo_line_to(c.cr, 0, y);
    for (int i = 0; i < hills; ++i) {
        double next = c.height * (top + c.random(-swing, swing));
        // The first control point lies above the start and the second equally far below the end.
        // So the crest arrives at a joint with the same slope as it leaves, and the hills join
        // without a kink.
        cairo_curve_to(c.cr, step * (i + 0.4), y - c.height * swing, step * (i + 0.6), next + c.height * swing,
                       step * (i + 1), next);
        y = next;
    }
    // Closed along the lower edge, so the land covers all that was painted below its crest.
    cairo_line_to(c.cr, c.width, c.height);
    cairo_close_path(c.cr);
    c.gradient(c.height * (top - swing), c.height, color.lighter(0.2), color.darker(0.06));
    cairo_fill(c.cr);
}

void flowers(Canvas& c, double top, int count) {
    for (int i = 0; i < count; ++i) {
        // `depth` sets both size and place: 0 is a flower of 5 points at `top`, 1 is one of 11
        // points at 0.97 of the height. Lower ones look nearer that way.
        double depth = c.random(0, 1), size = 5 + depth * 6;
        place(c, "flower", c.random(0, c.width), c.height * (top + (0.97 - top) * depth), size, size,
              Ink::any(std::uint32_t(c.random(0, 10))).lighter(0.25));
    }
}

// `foot` is the share of the height where the trunks end and `size` the mean height as such a
// share. Like the clouds, each tree has its own slice of the width.
void trees(Canvas& c, int count, double foot, double size, Ink color) {
    for (int i = 0; i < count; ++i) {
        double h = c.height * size * c.random(0.85, 1.15), w = h * 0.78;
        place(c, "tree", c.width * (i + c.random(0.2, 0.8)) / count - w / 2, c.height * foot - h, w, h, color);
    }
}

void sky(Canvas& c) {
    backdrop(c, {0.45, 0.78, 0.96}, {0.87, 0.96, 1}, 0.75);
}

// Draws no sky, which the caller must have painted before. The trees come between the second and
// third land, so the nearest hill can cover them.
void hills(Canvas& c) {
    land(c, 0.56, 0.07, {0.66, 0.86, 0.6});
    land(c, 0.66, 0.05, {0.55, 0.8, 0.44});
    trees(c, 4, 0.72, 0.24, ink("green"));
    land(c, 0.78, 0.04, {0.47, 0.75, 0.34});
    flowers(c, 0.84, 22);
}

void meadow(Canvas& c) {
    sky(c);
    // The same SunLeft goes to sun and clouds, which is what keeps the two apart.
    sun(c, c.width * SunLeft, c.height * 0.2, c.height * 0.085);
    clouds(c, 4, 0.18, SunLeft);
    hills(c);
}

// A meadow under a sky that is clear at the top, for a title and buttons.
void garden(Canvas& c) {
    sky(c);
    sun(c, c.width * 0.17, c.height * 0.27, c.height * 0.065);
    // Has fixed places and so doesn't need the push of `clouds`: at 676 by 320 the sun's glow ends
    // at about 159, and the first cloud starts at 183.
    for (double x : {0.27, 0.46, 0.63, 0.84}) {
        double w = c.random(66, 90);
        place(c, "cloud", c.width * x, c.height * c.random(0.17, 0.22), w, w / 2, {1, 1, 1});
    }
    hills(c);
}

// Wide open grass, for games that stand things on the ground.
void lawn(Canvas& c) {
    sky(c);
    sun(c, c.width * SunLeft, c.height * 0.16, c.height * 0.075);
    clouds(c, 4, 0.1, SunLeft);
    // The trees end at 0.43 of the height, below the crest of the land that follows, which hides
    // their feet.
    trees(c, 9, 0.43, 0.2, ink("green").mix({0.8, 0.95, 0.85}, 0.35));
    land(c, 0.4, 0.02, {0.62, 0.84, 0.5});
    for (int i = 0; i < 5; ++i) {
        // The upper edges of the ellipses lie at 0.46, 0.54, 0.66, 0.82 and 1.02 of the height.
        // The growing steps make the ground seem to come nearer.
        double y = c.height * (0.46 + 0.04 * i * (i + 3) / 2);
        c.ellipse(c.width / 2, y + c.height * 0.5, c.width * 0.9, c.height * 0.5);
        c.fill({1, 1, 0.85}, i % 2 ? 0 : 0.09);
    }
    flowers(c, 0.5, 26);
}

void openSky(Canvas& c) {
    sky(c);
    sun(c, c.width * SunRight, c.height * 0.2, c.height * 0.1);
    // Two passes with their own slices make the sky fuller and less regular than one with nine
    // clouds.
    clouds(c, 5, 0.62, SunRight);
    clouds(c, 4, 0.75, SunRight);
}

void farm(Canvas& c) {
    sky(c);
    sun(c, c.width * SunLeft, c.height * 0.18, c.height * 0.085);
    clouds(c, 4, 0.18, SunLeft);
    land(c, 0.58, 0.05, {0.75, 0.86, 0.5});
    // `h` is the height of the whole barn, and all its parts are shares of it. The roof reaches
    // down to 0.42 of it while the walls start at 0.35, so no gap shows, and it juts out by 0.1 on
    // both sides.
    double h = c.height * 0.3, x = c.width * 0.68, y = c.height * 0.36;
    place(c, "square", x, y + h * 0.35, h * 1.1, h * 0.65, ink("coral"));
    place(c, "trapezium", x - h * 0.1, y, h * 1.3, h * 0.42, ink("brown"));
    place(c, "square", x + h * 0.38, y + h * 0.55, h * 0.34, h * 0.45, ink("cream"));
    land(c, 0.7, 0.03, {0.55, 0.79, 0.42});
    place(c, "fence", 0, c.height * 0.64, c.width * 0.56, c.height * 0.14, ink("sand"));
    land(c, 0.82, 0.03, {0.47, 0.73, 0.34});
    flowers(c, 0.86, 14);
}

void forest(Canvas& c) {
    backdrop(c, {0.62, 0.88, 0.84}, {0.93, 0.98, 0.85}, 0.7);
    // The farther row of trees is mixed with more of a pale colour than the nearer one, 0.55
    // against 0.2, and looks hazy. Each land drawn after a row covers ground around its feet.
    trees(c, 9, 0.72, 0.48, ink("green").mix({0.8, 0.95, 0.85}, 0.55));
    land(c, 0.68, 0.03, {0.6, 0.82, 0.5});
    trees(c, 7, 0.8, 0.62, ink("green").mix({0.7, 0.9, 0.7}, 0.2));
    land(c, 0.79, 0.03, {0.45, 0.72, 0.38});
    place(c, "grass", 0, c.height * 0.9, c.width, c.height * 0.1, ink("green"));
}

void sea(Canvas& c) {
    sky(c);
    sun(c, c.width * SunLeft, c.height * 0.18, c.height * 0.09);
    clouds(c, 4, 0.2, SunLeft);
    for (int i = 0; i < 4; ++i) {
        double y = c.height * (0.5 + i * 0.12);
        // The sheets of water start lower and get darker towards the viewer. Each is shifted 7
        // further left so that the waves don't line up; the 40 extra points still leave 9 beyond
        // the right edge for the last.
        place(c, "water", -10 - i * 7, y, c.width + 40, c.height - y, Ink{0.3, 0.69, 0.88}.darker(i * 0.05));
    }
}

void beach(Canvas& c) {
    sky(c);
    sun(c, c.width * SunRight, c.height * 0.17, c.height * 0.09);
    clouds(c, 3, 0.16, SunRight);
    // Reaches down to 0.86 of the height, well below the crest of the sand, which then forms the
    // shore.
    place(c, "water", -10, c.height * 0.46, c.width + 30, c.height * 0.4, {0.33, 0.74, 0.88});
    land(c, 0.7, 0.03, {0.98, 0.87, 0.62});
    for (int i = 0; i < 40; ++i) {
        c.ellipse(c.random(0, c.width), c.height * c.random(0.78, 0.99), 1.2, 0.8);
        c.fill({0.85, 0.7, 0.45}, 0.7);
    }
}

void underwater(Canvas& c) {
    backdrop(c, {0.42, 0.82, 0.92}, {0.12, 0.42, 0.7});
    for (int i = 0; i < 5; ++i) {
        double x = c.width * (i + c.random(0, 0.6)) / 5, w = c.random(18, 46);
        cairo_move_to(c.cr, x, 0);
        cairo_line_to(c.cr, x + w, 0);
        // Shafts of light slant to the left and widen: one that is 20 wide at the top is 68 wide
        // at the bottom.
        cairo_line_to(c.cr, x + w * 2.4 - 60, c.height);
        cairo_line_to(c.cr, x - 80, c.height);
        cairo_close_path(c.cr);
        c.gradient(0, c.height * 0.9, {1, 1, 1}, {1, 1, 1}, 0.07);
        cairo_fill(c.cr);
    }
    land(c, 0.84, 0.04, {0.9, 0.8, 0.58});
    for (int i = 0; i < 12; ++i) {
        double x = c.random(12, c.width - 18), h = c.height * c.random(0.12, 0.3), foot = c.height * 0.97;
        cairo_move_to(c.cr, x, foot);
        cairo_curve_to(c.cr, x + 14, foot - h * 0.3, x - 14, foot - h * 0.7, x + 4, foot - h);
        // Every third plant is coral, so 4 of the 12; the others lie somewhere between green and
        // teal.
        c.set(i % 3 ? ink("green").mix(ink("teal"), c.random(0, 1)) : ink("coral"));
        cairo_set_line_width(c.cr, c.random(5, 9));
        cairo_stroke(c.cr);
    }
    for (int i = 0; i < 16; ++i) {
        double r = c.random(4, 14);
        place(c, "bubble", c.random(0, c.width), c.random(0, c.height * 0.8), r, r, {0.8, 0.95, 1});
    }
}

void stars(Canvas& c, int count, double lowest) {
    for (int i = 0; i < count; ++i) {
        double size = c.random(1, 2.2), x = c.random(0, c.width), y = c.random(0, c.height * lowest);
        // One star in seven, starting with the first, gets a sparkle under its dot: 9 of the 60 in
        // night.
        if (i % 7 == 0) place(c, "sparkle", x, y, size * 5, size * 5, {1, 0.95, 0.75});
        c.ellipse(x, y, size, size);
        c.fill({1, 0.98, 0.88}, 0.85);
    }
}

void night(Canvas& c) {
    backdrop(c, {0.13, 0.16, 0.4}, {0.45, 0.45, 0.75}, 0.8);
    stars(c, 60, 0.6);
    place(c, "moon", c.width * 0.7, c.height * 0.08, c.height * 0.19, c.height * 0.19, {1, 0.93, 0.66});
    // The hills get darker towards the front, with the trees between the two.
    land(c, 0.64, 0.06, {0.27, 0.33, 0.58});
    trees(c, 5, 0.78, 0.25, {0.22, 0.38, 0.52});
    land(c, 0.77, 0.04, {0.2, 0.29, 0.48});
}

void space(Canvas& c) {
    backdrop(c, {0.09, 0.08, 0.27}, {0.29, 0.18, 0.47});
    // Wide and very faint patches, painted before the stars so that these stay bright.
    for (int i = 0; i < 6; ++i) {
        c.ellipse(c.random(0, c.width), c.random(0, c.height), c.random(60, 150), c.random(25, 60));
        c.fill(Ink::any(std::uint32_t(c.random(5, 10))), 0.07);
    }
    stars(c, 110, 1);
    for (int i = 0; i < 3; ++i) {
        double size = c.height * c.random(0.09, 0.2);
        // Each planet keeps to its own third. At 676 by 320 it starts at most 135 into a third of
        // 225 and is at most 64 wide, so no two overlap.
        place(c, "circle", c.width * (i + c.random(0.15, 0.6)) / 3, c.height * c.random(0.08, 0.7), size, size,
              Ink::any(std::uint32_t(c.random(0, 10))).mix({0.2, 0.15, 0.4}, 0.25));
    }
}

void snow(Canvas& c) {
    backdrop(c, {0.55, 0.77, 0.93}, {0.93, 0.97, 1}, 0.7);
    clouds(c, 3, 0.15);
    land(c, 0.55, 0.07, {0.8, 0.9, 0.98});
    for (int i = 0; i < 7; ++i) {
        double h = c.height * c.random(0.2, 0.32), x = c.width * (i + c.random(0.1, 0.8)) / 7, y = c.height * 0.75 - h;
        // A fir is three triangles, each lower and wider than the one before: widths of 0.28, 0.43
        // and 0.58 of its height, ending at 0.48, 0.73 and 0.98 of it. The left edge moves by half
        // of the added width, which keeps them on one middle line.
        for (double part : {0.0, 0.25, 0.5}) {
            place(c, "triangle", x - h * (0.14 + part * 0.3), y + h * part, h * (0.28 + part * 0.6), h * 0.48,
                  Ink{0.36, 0.66, 0.6}.lighter(0.1));
        }
    }
    land(c, 0.74, 0.04, {0.93, 0.97, 1});
    // The flakes come last and fall before everything else.
    for (int i = 0; i < 70; ++i) {
        double r = c.random(1, 3);
        c.ellipse(c.random(0, c.width), c.random(0, c.height), r, r);
        c.fill({1, 1, 1}, 0.85);
    }
}

void desert(Canvas& c) {
    backdrop(c, {0.99, 0.82, 0.56}, {1, 0.94, 0.78}, 0.65);
    sun(c, c.width * SunRight, c.height * 0.22, c.height * 0.1);
    land(c, 0.6, 0.07, {0.96, 0.78, 0.5});
    land(c, 0.75, 0.05, {0.93, 0.71, 0.42});
}

void town(Canvas& c) {
    sky(c);
    clouds(c, 4, 0.14);
    // Starts at or left of the edge, so the row of houses may begin with one that is cut off, and
    // goes on until the right edge is passed.
    for (double x = c.random(-30, 0); x < c.width;) {
        double w = c.random(52, 84), h = c.height * c.random(0.26, 0.46), top = c.height * 0.72 - h;
        Ink wall = Ink::any(std::uint32_t(c.random(0, 10))).lighter(0.45);
        // The 4 extra points go down behind the pavement, which starts at 0.71 of the height.
        place(c, "square", x, top, w, h + 4, wall);
        // The roof is 4 wider than the wall on both sides and overlaps its top by 4.
        place(c, "trapezium", x - 4, top - 18, w + 8, 22, wall.darker(0.35));
        // Window rows stand 26 apart and stop above the street. At 320 high, the tallest house has
        // its first at about 97 and gets 4 rows, the lowest gets 2.
        for (double y = top + 14; y < c.height * 0.6; y += 26)
            for (double column : {0.2, 0.6}) place(c, "square", x + w * column, y, w * 0.2, 14, {0.99, 0.95, 0.75});
        x += w + c.random(2, 16);
    }
    cairo_rectangle(c.cr, 0, c.height * 0.71, c.width, c.height);
    c.fill({0.83, 0.82, 0.8});
    place(c, "road", 0, c.height * 0.77, c.width, c.height * 0.23, {});
}

void road(Canvas& c) {
    sky(c);
    sun(c, c.width * SunLeft, c.height * 0.17, c.height * 0.08);
    clouds(c, 4, 0.16, SunLeft);
    land(c, 0.55, 0.07, {0.68, 0.86, 0.6});
    trees(c, 6, 0.7, 0.24, ink("green"));
    land(c, 0.67, 0.02, {0.52, 0.78, 0.4});
    place(c, "road", 0, c.height * 0.73, c.width, c.height * 0.22, {});
    // Grass in front of the road, which ends at 0.95 of the height.
    cairo_rectangle(c.cr, 0, c.height * 0.95, c.width, c.height * 0.05);
    c.fill({0.47, 0.74, 0.35});
}

// The empty room that room and kitchen furnish: wall down to 0.72 of the height, then floor.
// Stripes 22 wide repeat every 44.
void roomWith(Canvas& c, Ink wall, Ink floor) {
    backdrop(c, wall.lighter(0.35), wall.lighter(0.1), 0.72);
    for (double x = 0; x < c.width; x += 44) {
        cairo_rectangle(c.cr, x, 0, 22, c.height * 0.72);
        c.fill({1, 1, 1}, 0.13);
    }
    cairo_rectangle(c.cr, 0, c.height * 0.72, c.width, c.height * 0.28);
    c.gradient(c.height * 0.72, c.height, floor.lighter(0.12), floor.darker(0.12));
    cairo_fill(c.cr);
    // The skirting board runs from 0.70 to 0.73 and is painted last, so it covers the seam between
    // wall and floor.
    cairo_rectangle(c.cr, 0, c.height * 0.7, c.width, c.height * 0.03);
    c.fill({1, 1, 1}, 0.9);
}

// `x`, `y`, `w` and `h` are those of the glass; the white frame adds 6 on all sides.
void window(Canvas& c, double x, double y, double w, double h) {
    place(c, "square", x - 6, y - 6, w + 12, h + 12, {1, 1, 1});
    cairo_rectangle(c.cr, x, y, w, h);
    c.gradient(y, y + h, {0.55, 0.82, 0.97}, {0.88, 0.97, 1});
    cairo_fill(c.cr);
    place(c, "cloud", x + w * 0.15, y + h * 0.2, w * 0.5, h * 0.3, {1, 1, 1});
    // The two bars are painted after the cloud, which would otherwise lie over them.
    cairo_rectangle(c.cr, x + w / 2 - 2, y, 4, h);
    cairo_rectangle(c.cr, x, y + h / 2 - 2, w, 4);
    c.fill({1, 1, 1});
}

void room(Canvas& c) {
    roomWith(c, Ink::any(std::uint32_t(c.random(0, 10))).lighter(0.4), {0.85, 0.65, 0.46});
    window(c, c.width * 0.7, c.height * 0.14, c.height * 0.36, c.height * 0.34);
    // A rug in the middle of the floor, slightly see-through.
    c.ellipse(c.width / 2, c.height * 0.9, c.width * 0.26, c.height * 0.07);
    c.fill({1, 0.93, 0.8}, 0.8);
}

void kitchen(Canvas& c) {
    roomWith(c, {0.72, 0.88, 0.86}, {0.93, 0.84, 0.7});
    window(c, c.width * 0.42, c.height * 0.1, c.height * 0.38, c.height * 0.28);
    // The worktop goes 6 beyond both sides, so its ends don't show.
    place(c, "wood", -6, c.height * 0.6, c.width + 12, c.height * 0.09, {0.88, 0.66, 0.45});
    // Six cupboard doors with 8 between them. They reach to 1.02 of the height, which puts their
    // lower edge out of sight.
    for (double x = 0; x < c.width; x += c.width / 6)
        place(c, "card", x + 4, c.height * 0.7, c.width / 6 - 8, c.height * 0.32, {0.97, 0.93, 0.84});
}

// Nothing but colour and a few soft shapes, for screens that bring their own things.
void plain(Canvas& c) {
    // Takes its colour from the canvas's ink, so the caller chooses it; the other sceneries, party
    // aside, bring their own colours.
    backdrop(c, c.ink.lighter(0.45), c.ink.lighter(0.12));
    for (int i = 0; i < 14; ++i) {
        double r = c.random(10, 60);
        c.ellipse(c.random(0, c.width), c.random(0, c.height), r, r);
        c.fill({1, 1, 1}, 0.1);
    }
}

void party(Canvas& c) {
    plain(c);
    for (int i = 0; i < 70; ++i) {
        // Saved and restored for each scrap of confetti, or the moves and turns would add up.
        // Moving before turning makes it turn where it lies.
        cairo_save(c.cr);
        cairo_translate(c.cr, c.random(0, c.width), c.random(0, c.height));
        cairo_rotate(c.cr, c.random(0, 3));
        c.rounded(0, 0, 9, 5, 2);
        c.fill(Ink::any(std::uint32_t(c.random(0, 10))), 0.85);
        cairo_restore(c.cr);
    }
}

}  // namespace

const std::vector<NamedDrawing>& sceneries() {
    // Wide enough for every screen that is 320 points high.
    constexpr double W = 676, H = 320;
    // Built at the first call and never freed, so the list can still be used while the program's
    // other static objects are being destroyed.
    static const auto& all = *new std::vector<NamedDrawing>{
        {"meadow", meadow, W, H}, {"garden", garden, W, H},   {"lawn", lawn, W, H},
        {"sky", openSky, W, H},   {"farm", farm, W, H},       {"forest", forest, W, H},
        {"sea", sea, W, H},       {"beach", beach, W, H},     {"underwater", underwater, W, H},
        {"night", night, W, H},   {"space", space, W, H},     {"snow", snow, W, H},
        {"desert", desert, W, H}, {"town", town, W, H},       {"road", road, W, H},
        {"room", room, W, H},     {"kitchen", kitchen, W, H}, {"plain", plain, W, H},
        {"party", party, W, H},
    };
    return all;
}

}  // namespace desktop
