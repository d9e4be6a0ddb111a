/*
 * Draws shapes with Cairo and hands them out as pixels. Path methods such as rounded and polygon
 * add to the context's current path, and fill or paint then uses it up, so a path comes first and
 * its stroke right after. Sizes are in points, which the constructor's scale turns into whole
 * pixels. The methods that read or rewrite pixels go round Cairo to the surface's memory, where
 * colours are already multiplied by their alpha, and therefore flush the surface first.
 */
#include "desktop/Canvas.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <climits>
#include <cmath>
#include <cstdio>
#include <cstring>

namespace desktop {
namespace {

struct NamedInk {
    std::string_view name;
    std::uint32_t rgb;
};
// The lively colours come first: `any` picks among them.
constexpr int Lively = 10;
// `any` takes its colours by position and `named` by word, so a new colour among the first ten
// means raising Lively or pushing another one out. Two spellings may share a value, as grey and
// gray do.
constexpr std::array Palette{
    NamedInk{"coral", 0xF77F6E},  NamedInk{"orange", 0xFBA045}, NamedInk{"yellow", 0xFFD24A},
    NamedInk{"lime", 0xA6D354},   NamedInk{"green", 0x63BF5B},  NamedInk{"teal", 0x35B8A6},
    NamedInk{"sky", 0x62C4EE},    NamedInk{"blue", 0x4A8FE3},   NamedInk{"purple", 0x9A7BDF},
    NamedInk{"pink", 0xF98DB9},   NamedInk{"red", 0xE84C4C},    NamedInk{"brown", 0xA8714B},
    NamedInk{"sand", 0xF3D9A4},   NamedInk{"cream", 0xFFF5DE},  NamedInk{"white", 0xFFFFFF},
    NamedInk{"grey", 0xB9B9C3},   NamedInk{"gray", 0xB9B9C3},   NamedInk{"silver", 0xD7DBE3},
    NamedInk{"gold", 0xF5B931},   NamedInk{"black", 0x4A3B3F},  NamedInk{"night", 0x2F3A72},
    NamedInk{"violet", 0x9A7BDF}, NamedInk{"indigo", 0x5A62C9}, NamedInk{"magenta", 0xD95CB0},
    NamedInk{"cyan", 0x62D3E0},   NamedInk{"peach", 0xFFC9A3},  NamedInk{"mint", 0xA9E5C5},
};

Ink fromRgb(std::uint32_t rgb) {
    return {(rgb >> 16 & 255) / 255.0, (rgb >> 8 & 255) / 255.0, (rgb & 255) / 255.0};
}

// Cairo may hold back drawing, so the flush must come before the memory is read, and the mark
// afterwards tells it that pixels may have changed. The visitor gets the pixel itself and can
// overwrite it.
template <class F>
void forEachPixel(cairo_surface_t* surface, F visit) {
    cairo_surface_flush(surface);
    std::uint8_t* rows = cairo_image_surface_get_data(surface);
    const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
    for (int y = 0; y < height; ++y) {
        // A row can be longer in memory than its pixels need, so the stride, not the width, leads
        // to the next one.
        auto* row = reinterpret_cast<std::uint32_t*>(rows + std::size_t(y) * cairo_image_surface_get_stride(surface));
        for (int x = 0; x < width; ++x) visit(row[x], x, y);
    }
    cairo_surface_mark_dirty(surface);
}

}  // namespace

// The palette is tried first, letter for letter. Hex digits go without "#", and all six must be
// read: "12345g" stops at the g and gives nothing.
std::optional<Ink> Ink::named(std::string_view name) {
    for (const auto& ink : Palette)
        if (ink.name == name) return fromRgb(ink.rgb);
    std::uint32_t rgb = 0;
    const auto* end = name.data() + name.size();
    if (name.size() == 6 && std::from_chars(name.data(), end, rgb, 16).ptr == end) return fromRgb(rgb);
    return std::nullopt;
}

// A share of 0.96 gives 244.8, rounded to 245 or "f5". The mask holds each part to two digits, so
// the text with its closing zero fits the eight bytes.
std::string Ink::hex() const {
    char text[8];
    auto byte = [](double share) { return unsigned(std::lround(share * 255)) & 255; };
    std::snprintf(text, sizeof text, "#%02x%02x%02x", byte(r), byte(g), byte(b));
    return text;
}

// The number may be of any size, as the remainder picks: 23 gives 3, which is lime.
Ink Ink::any(std::uint32_t number) {
    return fromRgb(Palette[number % Lively].rgb);
}

// A side never falls to 0 pixels: 0.3 points at one pixel per point round to 0 and become 1.
int Canvas::pixelsOf(double points, double pixelsPerPoint) {
    return std::max(1, int(std::lround(points * pixelsPerPoint)));
}

Canvas::Canvas(double width, double height, double pixelsPerPoint) : width(width), height(height) {
    const int w = pixelsOf(width, pixelsPerPoint), h = pixelsOf(height, pixelsPerPoint);
    surface_ = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, w, h);
    cr = cairo_create(surface_);
    // The scale follows the rounded pixels, so that the box fills the surface to its edge: 10.3
    // points at 2 become 21 pixels, and the scale is 21 / 10.3, not 2. Neither side may be 0
    // points.
    cairo_scale(cr, w / width, h / height);
    cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(cr, CAIRO_LINE_CAP_ROUND);
}

Canvas::~Canvas() {
    cairo_destroy(cr);
    cairo_surface_destroy(surface_);
}

void Canvas::rounded(double x, double y, double w, double h, double radius) {
    // A larger radius would make the arcs overlap. A box of 10 x 40 with radius 8 gets 5, and its
    // short ends become half circles.
    double r = std::min({radius, w / 2, h / 2});
    cairo_new_sub_path(cr);
    cairo_arc(cr, x + w - r, y + r, r, -M_PI / 2, 0);
    cairo_arc(cr, x + w - r, y + h - r, r, 0, M_PI / 2);
    cairo_arc(cr, x + r, y + h - r, r, M_PI / 2, M_PI);
    cairo_arc(cr, x + r, y + r, r, M_PI, M_PI * 1.5);
    cairo_close_path(cr);
}

void Canvas::ellipse(double cx, double cy, double rx, double ry) {
    cairo_save(cr);
    cairo_translate(cr, cx, cy);
    // A scale of 0 can't be inverted and would put the whole context into an error state, hence
    // the 0.01. The restore below comes before any stroke, so the outline keeps an even width; the
    // path survives it.
    cairo_scale(cr, std::max(rx, 0.01), std::max(ry, 0.01));
    cairo_new_sub_path(cr);
    cairo_arc(cr, 0, 0, 1, 0, 2 * M_PI);
    cairo_close_path(cr);
    cairo_restore(cr);
}

void Canvas::polygon(const std::vector<std::pair<double, double>>& corners, double softness) {
    // Half of the outline lies outside the path, so the corners move in to keep it within the box.
    double inset = line();
    auto at = [&](std::size_t i) {
        auto [x, y] = corners[i % corners.size()];
        return std::pair{inset + x * (width - 2 * inset), inset + y * (height - 2 * inset)};
    };
    auto between = [](auto a, auto b, double share) {
        return std::pair{a.first + (b.first - a.first) * share, a.second + (b.second - a.second) * share};
    };
    cairo_new_sub_path(cr);
    for (std::size_t i = 0; i < corners.size(); ++i) {
        // Each turn handles corner i + 1, from a point shortly before it to one shortly after; the
        // remainder in `at` closes the ring. With softness 0.12, an edge of 100 bends over its
        // last 12 and the next one over its first 12%.
        auto corner = at(i + 1), from = between(corner, at(i), softness), to = between(corner, at(i + 2), softness);
        cairo_line_to(cr, from.first, from.second);
        auto a = between(from, corner, 0.67), b = between(to, corner, 0.67);
        cairo_curve_to(cr, a.first, a.second, b.first, b.second, to.first, to.second);
    }
    cairo_close_path(cr);
}

double Canvas::line() const {
    return std::clamp(std::min(width, height) * 0.035, 0.25, 2.5);
}

void Canvas::set(Ink color, double alpha) {
    cairo_set_source_rgba(cr, color.r, color.g, color.b, alpha);
}

void Canvas::fill(Ink color, double alpha) {
    set(color, alpha);
    cairo_fill(cr);
}

void Canvas::gradient(double top, double bottom, Ink upper, Ink lower, double alpha) {
    cairo_pattern_t* blend = cairo_pattern_create_linear(0, top, 0, bottom);
    cairo_pattern_add_color_stop_rgba(blend, 0, upper.r, upper.g, upper.b, alpha);
    cairo_pattern_add_color_stop_rgba(blend, 1, lower.r, lower.g, lower.b, alpha);
    cairo_set_source(cr, blend);
    // The context holds its own reference to the pattern, so this gives up just the one from its
    // creation.
    cairo_pattern_destroy(blend);
}

void Canvas::paint(Ink color) {
    double left, top, right, bottom;
    // The light runs over the height of the path, not of the box, so a small shape gets the full
    // range too. The fill must preserve the path for the outline.
    cairo_path_extents(cr, &left, &top, &right, &bottom);
    gradient(top, bottom, color.lighter(0.22), color.darker(0.08));
    cairo_fill_preserve(cr);
    set(lineArt ? Ink{} : color.darker(0.38));
    cairo_set_line_width(cr, line());
    cairo_stroke(cr);
}

void Canvas::shine(double cx, double cy, double rx, double ry, double alpha) {
    ellipse(cx, cy, rx, ry);
    fill({1, 1, 1}, alpha);
}

void Canvas::tintGroup(Ink color) {
    cairo_pattern_t* thing = cairo_pop_group(cr);
    cairo_push_group(cr);
    cairo_set_source(cr, thing);
    cairo_paint(cr);
    // This operator takes hue and saturation from the colour and lightness from what lies beneath.
    // It also colours the empty parts of the group, so the mask below cuts the result back to the
    // thing's own alpha.
    cairo_set_operator(cr, CAIRO_OPERATOR_HSL_COLOR);
    set(color);
    cairo_paint(cr);
    cairo_pop_group_to_source(cr);
    cairo_mask(cr, thing);
    cairo_pattern_destroy(thing);
}

void Canvas::makeBlackAndWhite() {
    forEachPixel(cairo_get_group_target(cr), [](std::uint32_t& pixel, int, int) {
        std::uint32_t alpha = pixel >> 24, green = pixel >> 8 & 255;
        // In doubt it is a line, so that thin ones stay closed.
        bool isLine = green * 10 < alpha * 7;
        pixel = alpha < 96 ? 0 : isLine ? 0xFF000000 : 0xFFFFFFFF;
    });
}

Box Canvas::visiblePixels() const {
    // These start beyond any pixel, so the first visible one replaces them all. If `right` is
    // still -1 at the end, nothing was drawn and the box is empty. Both ends count: columns 3 to 7
    // are 5 wide.
    int left = INT_MAX, top = INT_MAX, right = -1, bottom = -1;
    forEachPixel(surface_, [&](std::uint32_t pixel, int x, int y) {
        if (pixel == 0) return;
        left = std::min(left, x);
        right = std::max(right, x);
        top = std::min(top, y);
        bottom = std::max(bottom, y);
    });
    return right < 0 ? Box{} : Box{double(left), double(top), right - left + 1.0, bottom - top + 1.0};
}

std::vector<std::uint8_t> Canvas::pixels(int& width, int& height) const {
    cairo_surface_flush(surface_);
    width = cairo_image_surface_get_width(surface_);
    height = cairo_image_surface_get_height(surface_);
    std::vector<std::uint8_t> result(std::size_t(width) * height * 4);
    const std::uint8_t* rows = cairo_image_surface_get_data(surface_);
    int stride = cairo_image_surface_get_stride(surface_);
    std::uint8_t* to = result.data();
    for (int y = 0; y < height; ++y) {
        const auto* from = reinterpret_cast<const std::uint32_t*>(rows + std::size_t(y) * stride);
        for (int x = 0; x < width; ++x, to += 4) {
            std::uint32_t pixel = from[x], alpha = pixel >> 24;
            std::uint32_t r = pixel >> 16 & 255, g = pixel >> 8 & 255, b = pixel & 255;
            if (alpha != 0 && alpha != 255) {  // most are one or the other
                // Takes the alpha out again, rounded to the nearest: 64 at alpha 128 gives (16320
                // + 64) / 128 = 128. An alpha of 0 would divide by zero.
                r = (r * 255 + alpha / 2) / alpha;
                g = (g * 255 + alpha / 2) / alpha;
                b = (b * 255 + alpha / 2) / alpha;
            }
            // On a little-endian machine the bytes then lie in memory as red, green, blue, alpha.
            std::uint32_t rgba = r | g << 8 | b << 16 | alpha << 24;
            std::memcpy(to, &rgba, 4);
        }
    }
    return result;
}

}  // namespace desktop
