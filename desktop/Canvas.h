// A picture being drawn: a Cairo surface counted in points from the top left, and the few strokes that
// give all drawings one look: soft light from above, and an outline in a darker tone of the same colour.
#pragma once

#include <cairo.h>

#include <cstdint>
#include <optional>
#include <random>
#include <string>
#include <string_view>
#include <vector>

namespace desktop {

struct Ink {
    double r = 0, g = 0, b = 0;
    Ink mix(Ink other, double share) const {
        return {r + (other.r - r) * share, g + (other.g - g) * share, b + (other.b - b) * share};
    }
    Ink lighter(double share) const { return mix({1, 1, 1}, share); }
    Ink darker(double share) const { return mix({0.24, 0.14, 0.16}, share); }  // towards a warm dark brown
    // A word of the palette ("coral") or six hex digits.
    static std::optional<Ink> named(std::string_view name);
    std::string hex() const;               // "#f57d6b"
    static Ink any(std::uint32_t number);  // one of the lively colours
};

struct Box {
    double x = 0, y = 0, width = 0, height = 0;
};

class Canvas {
public:
    Canvas(double width, double height, double pixelsPerPoint);
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;
    static int pixelsOf(double points, double pixelsPerPoint);  // of a side

    cairo_t* cr;
    double width, height;  // of the box that is being drawn
    Ink ink{0.96, 0.49, 0.42};
    std::minstd_rand chance;
    bool lineArt = false;   // things are painted white, with a black outline
    bool skipsSvg = false;  // when only the rest of a row is tried out

    // Draws in a part of the box, which is the whole box meanwhile.
    template <class F>
    void within(double x, double y, double w, double h, F draw) {
        const double whole[] = {width, height};
        cairo_save(cr);
        cairo_translate(cr, x, y);
        width = w;
        height = h;
        draw();
        width = whole[0];
        height = whole[1];
        cairo_restore(cr);
    }

    double random(double low, double high) { return low + (high - low) * (chance() % 4096) / 4096.0; }

    // --- paths
    void rounded(double x, double y, double w, double h, double radius);
    void ellipse(double cx, double cy, double rx, double ry);
    void ellipse() { ellipse(width / 2, height / 2, width / 2 - line(), height / 2 - line()); }
    // Corners are rounded; points count from 0 to 1 in the box.
    void polygon(const std::vector<std::pair<double, double>>& corners, double softness = 0.12);

    // --- strokes
    double line() const;  // the outline's width for this box
    void set(Ink color, double alpha = 1);
    void fill(Ink color, double alpha = 1);  // flat, no outline
    void paint() { paint(ink); }
    void paint(Ink color);  // lit from above, with an outline
    void shine(double cx, double cy, double rx, double ry, double alpha = 0.45);
    void gradient(double top, double bottom, Ink upper, Ink lower, double alpha = 1);  // as the source

    // What is drawn keeps only its light and shade, in this colour.
    template <class F>
    void tinted(Ink color, F draw) {
        cairo_push_group(cr);
        draw();
        tintGroup(color);
    }

    // Leaves of the group being drawn only pure black, pure white and nothing: a flood fill compares exact colours.
    void makeBlackAndWhite();

    Box visiblePixels() const;
    cairo_surface_t* surface() const { return surface_; }
    // Straight-alpha pixels, top row first.
    std::vector<std::uint8_t> pixels(int& width, int& height) const;

private:
    void tintGroup(Ink color);

    cairo_surface_t* surface_;
};

}  // namespace desktop
