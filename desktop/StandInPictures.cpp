#include "desktop/StandInPictures.h"

#include "desktop/Drawings.h"
#include "desktop/Glyphs.h"
#include "desktop/MadeFile.h"
#include "engine/system.h"

#include <algorithm>
#include <cmath>

namespace desktop {
namespace {

// Raise it when the drawings themselves change: pictures that were kept are then drawn anew.
constexpr int Edition = 4;

// "shape star yellow" → kind "shape", what "star", and the colour at the end.
struct Order {
    std::string kind, what;
    std::optional<Ink> ink;
};

Order parse(const std::string& draw) {
    Order order;
    auto space = draw.find(' ');
    order.kind = draw.substr(0, space);
    order.what = space == std::string::npos ? "" : draw.substr(space + 1);
    if (order.kind == "text" || order.kind == "capital" || order.kind == "letter" || order.kind == "title") {
        // Words are taken as they are; a colour stands in brackets before them: "text (red) Stop".
        if (auto end = order.what.find(") "); order.what.starts_with('(') && end != std::string::npos) {
            order.ink = Ink::named(order.what.substr(1, end - 1));
            if (order.ink) order.what.erase(0, end + 2);
        }
        if (order.kind == "capital") std::ranges::transform(order.what, order.what.begin(), ::toupper);
        return order;
    }
    if (order.kind == "emoji") {  // "blue car" is a car in blue, but a "blue heart" is an emoji itself
        space = order.what.find(' ');
        if (space != std::string::npos && emojiFor(order.what).empty()) {
            order.ink = Ink::named(order.what.substr(0, space));
            if (order.ink) order.what.erase(0, space + 1);
        }
        return order;
    }
    space = order.what.rfind(' ');
    if (space != std::string::npos) {
        order.ink = Ink::named(order.what.substr(space + 1));
        if (order.ink) order.what.erase(space);
    }
    return order;
}

struct Natural {
    double width, height;
};

Natural naturalSize(const std::string& draw) {
    Order order = parse(draw);
    const NamedDrawing* drawing = nullptr;
    if (order.kind == "scene") drawing = &sceneries().front();
    if (order.kind == "shape") drawing = findDrawing(shapes(), order.what);
    if (drawing) return {drawing->width, drawing->height};
    if (order.kind == "button" || order.kind == "sign") return {44, 44};
    if (order.kind == "tile") return {100, 100};
    if (order.kind == "emoji") {
        std::string emoji = emojiFor(order.what);
        double aspect = emoji.empty() ? 1 : emojiAspect(emoji);
        return {80 * std::min(1.0, aspect), 80 / std::max(1.0, aspect)};
    }
    double letters = std::max<double>(1, std::ranges::count_if(order.what, [](char c) { return (c & 0xC0) != 0x80; }));
    if (order.kind == "title") return {letters * 24, 44};
    return {letters == 1 ? 56.0 : letters * 14, letters == 1 ? 60.0 : 26.0};
}

// Draws in the middle of the box.
template <class F>
void inset(Canvas& canvas, double share, F draw) {
    double width = canvas.width, height = canvas.height;
    canvas.within(width * (1 - share) / 2, height * (1 - share) / 2, width * share, height * share, draw);
}

void drawOrder(Canvas& canvas, const Order& order, std::uint32_t seed) {
    canvas.ink = order.ink.value_or(Ink::any(seed));
    auto thing = [&](Ink signInk) {  // what is on a button or a tile
        if (auto* sign = findDrawing(signs(), order.what)) {
            canvas.ink = signInk;
            sign->draw(canvas);
        } else if (std::string emoji = emojiFor(order.what); !emoji.empty()) {
            drawEmoji(canvas, emoji);
        } else if (auto* shape = findDrawing(shapes(), order.what)) {
            shape->draw(canvas);
        } else if (!order.what.empty()) {
            canvas.ink = signInk;
            drawText(canvas, order.what, Lettering::Plain);
        }
    };
    if (order.kind == "scene") {
        auto* scenery = findDrawing(sceneries(), order.what);
        (scenery ? scenery : &sceneries().front())->draw(canvas);
    } else if (order.kind == "shape") {
        auto* shape = findDrawing(shapes(), order.what);
        (shape ? shape : findDrawing(shapes(), "friendly"))->draw(canvas);
    } else if (order.kind == "sign") {
        canvas.ink = order.ink.value_or(Ink{1, 1, 1});
        if (auto* sign = findDrawing(signs(), order.what)) sign->draw(canvas);
    } else if (order.kind == "button") {
        findDrawing(shapes(), "button")->draw(canvas);
        inset(canvas, 0.56, [&] { thing({1, 1, 1}); });
    } else if (order.kind == "tile") {
        findDrawing(shapes(), "panel")->draw(canvas);
        inset(canvas, 0.7, [&] { thing(canvas.ink); });
    } else if (order.kind == "emoji") {
        std::string emoji = emojiFor(order.what);
        if (emoji.empty()) return findDrawing(shapes(), "friendly")->draw(canvas);
        drawEmoji(canvas, emoji, order.ink);
    } else if (order.kind == "title") {
        drawText(canvas, order.what, Lettering::Colourful);
    } else if (order.kind == "letter") {
        drawText(canvas, order.what, Lettering::Outlined);
    } else {
        canvas.ink = order.ink.value_or(*Ink::named("black"));
        drawText(canvas, order.what, Lettering::Plain);
    }
}

// How a numbered picture differs from its neighbours. All frames keep inside the same picture. `phase`
// begins again after the last frame, `progress` has come to 1 there.
void move(Canvas& canvas, const std::string& kind, double phase, double progress) {
    if (kind.empty()) return;
    if (kind == "rise") {  // out of a hole, whose near rim is the lower edge
        double width = canvas.width, height = canvas.height;
        cairo_move_to(canvas.cr, 0, 0);
        cairo_line_to(canvas.cr, width, 0);
        cairo_line_to(canvas.cr, width, 0.86 * height);
        cairo_curve_to(canvas.cr, 0.75 * width, 1.05 * height, 0.25 * width, 1.05 * height, 0, 0.86 * height);
        cairo_clip(canvas.cr);
        cairo_translate(canvas.cr, 0, canvas.height * (1 - progress));
        return;
    }
    constexpr double Room = 0.86;  // so that nothing is cut off while it turns or hops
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
        return;
    cairo_translate(canvas.cr, canvas.width / 2, canvas.height * (0.5 - rise));
    cairo_rotate(canvas.cr, turn * M_PI / 180);
    cairo_scale(canvas.cr, x, y);
    cairo_translate(canvas.cr, -canvas.width / 2, -canvas.height / 2);
}

std::uint32_t hashOf(std::string_view text) {
    std::uint32_t hash = 2166136261;
    for (char c : text) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619;
    return hash;
}

}  // namespace

bool canDraw(const std::string& drawing) {
    Order order = parse(drawing);
    if (order.kind == "scene") return findDrawing(sceneries(), order.what);
    if (order.kind == "shape") return findDrawing(shapes(), order.what);
    if (order.kind == "sign") return findDrawing(signs(), order.what);
    if (order.kind == "emoji") return !emojiFor(order.what).empty();
    constexpr std::string_view WithAnything[] = {"button", "tile", "text", "capital", "letter", "title"};
    return std::ranges::find(WithAnything, order.kind) != std::end(WithAnything);
}

std::unique_ptr<Canvas> drawPicture(const PictureAnswer& answer, std::string_view path, double scale) {
    const PictureRow& row = answer.row;
    Natural natural = row.layers.empty() ? Natural{row.width, row.height} : naturalSize(row.layers.front().draw);
    double width = row.width, height = row.height;
    if (height <= 0) {  // one number is the longer side
        double grow = width > 0 ? width / std::max(natural.width, natural.height) : 1;
        width = natural.width * grow;
        height = natural.height * grow;
    }
    auto canvas = std::make_unique<Canvas>(std::clamp(width, 1.0, 4000.0), std::clamp(height, 1.0, 4000.0), scale);
    // Frames of one thing share their colours and their chance.
    std::string family(path.substr(0, path.find_last_not_of("0123456789", path.rfind('.') - 1) + 1));
    std::uint32_t seed = hashOf(family);
    canvas->chance.seed(seed);
    cairo_t* cr = canvas->cr;
    int frame = answer.frame % row.frames;
    double progress = row.frames > 1 ? double(frame) / (row.frames - 1) : 1;
    double fading = row.move == "fade" ? 1 - progress : 1;
    move(*canvas, row.move, double(frame) / row.frames, progress);
    for (const auto& layer : row.layers) {
        cairo_save(cr);
        cairo_translate(cr, layer.x * canvas->width, layer.y * canvas->height);
        cairo_rotate(cr, layer.turn * M_PI / 180);
        if (layer.flip) cairo_scale(cr, -1, 1);
        double width = canvas->width * layer.width, height = canvas->height * layer.height;
        canvas->within(-width / 2, -height / 2, width, height, [&] {
            double opacity = layer.opacity * fading;
            if (opacity < 1) cairo_push_group(cr);
            drawOrder(*canvas, parse(layer.draw), seed);
            if (opacity < 1) {
                cairo_pop_group_to_source(cr);
                cairo_paint_with_alpha(cr, opacity);
            }
        });
        cairo_restore(cr);
    }
    return canvas;
}

StandInPictures::StandInPictures(const std::string& rows, std::string cache) : cache_(std::move(cache)) {
    rows_.read(rows);
}

std::optional<std::string> StandInPictures::find(std::string_view path, double scale) {
    std::scoped_lock lock(mutex_);
    PictureAnswer answer = rows_.find(path);
    if (answer.row.absent) return std::nullopt;
    if (answer.guessed && guessed_.emplace(path).second) {
        std::string drawn;
        for (const auto& layer : answer.row.layers) drawn += " " + layer.draw;
        engine::log("pictures: guessed " + std::string(path) + ":" + drawn);
    }
    std::string recipe = std::to_string(Edition) + "|" + std::string(path) + "|" + std::to_string(scale) + "|" +
                         answer.row.move + "|" + std::to_string(answer.row.frames) + "|" +
                         std::to_string(answer.row.width) + "x" + std::to_string(answer.row.height);
    for (const auto& l : answer.row.layers) {
        recipe += "|" + l.draw;
        for (double value : {l.x, l.y, l.width, l.height, l.turn, l.opacity, double(l.flip)})
            recipe += " " + std::to_string(value);
    }
    return madeFile(cache_, recipe, ".qoi", [&] {
        auto canvas = drawPicture(answer, path, scale);
        int width = 0, height = 0;
        auto pixels = canvas->pixels(width, height);
        return packPicture(pixels, width, height);
    });
}

}  // namespace desktop
