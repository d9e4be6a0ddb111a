/*
 * Turns the text of each layer into an order, works out how large the whole picture is and which
 * box is cut from it, and paints the layers one over another. The drawings are composed while the
 * text is parsed, so what comes later needs the answer and the orders but not the store of
 * drawings. A sketch first runs everything on a tiny canvas, so that faults come out early, and
 * hands back a closure that paints at a chosen scale. The canvas carries the ink and the chance
 * from step to step, both seeded from the path.
 */
#include "desktop/Painter.h"

#include "desktop/Cuts.h"
#include "desktop/Drawings.h"
#include "desktop/Glyphs.h"
#include "desktop/PictureFault.h"
#include "desktop/Strokes.h"

#include <algorithm>
#include <cmath>

namespace desktop {
namespace {

// Raise it when the code draws differently: pictures that were kept are then drawn anew.
constexpr int Edition = 10;
// The bound in points for each side of the whole picture. A cut box may reach beyond the picture,
// so it is held to twice this.
constexpr double LongestSide = 4000;

// "shape star yellow" → kind "shape", what "star", and the colour at the end.
struct Order {
    // The text after the kind, less a colour that was recognised. Without an ink, the drawing step
    // picks one from the seed or takes a fixed one, depending on the kind.
    std::string kind, what;
    std::optional<Ink> ink;
    std::optional<Ink> silhouette;
    bool outline = false;
    PlainSvg svg;  // of a drawing, also of one in an emoji's place, on a tile or a button
};

// The text is left untouched when the prefix doesn't match, so callers can try one prefix after
// another.
bool takePrefix(std::string& text, std::string_view prefix) {
    if (!text.starts_with(prefix)) return false;
    text.erase(0, prefix.size());
    return true;
}

// The first blank parts the kind from the rest; a single word is a kind with nothing after it.
// What can't be understood is kept as it is, and the fault is raised when it is drawn.
Order parsePlain(const std::string& draw) {
    Order order;
    auto space = draw.find(' ');
    order.kind = draw.substr(0, space);
    order.what = space == std::string::npos ? "" : draw.substr(space + 1);
    if (order.kind == "text" || order.kind == "line" || order.kind == "capital" || order.kind == "letter" ||
        order.kind == "title") {
        // Words are taken as they are; a colour stands in brackets before them: "text (red) Stop".
        if (auto end = order.what.find(") "); order.what.starts_with('(') && end != std::string::npos) {
            // In "(red) Stop" the bracket ends at 4, so the name is the 3 letters from 1, and
            // erasing 6 leaves "Stop". Brackets that name no colour stay in the words.
            order.ink = Ink::named(order.what.substr(1, end - 1));
            if (order.ink) order.what.erase(0, end + 2);
        }
        if (order.kind == "capital") std::ranges::transform(order.what, order.what.begin(), ::toupper);
        return order;
    }
    // These keep their last word even when it is a colour: an emoji's colour stands first and is
    // sought in findThing, and a drawing's text goes whole to compose.
    if (order.kind == "svg" || order.kind == "emoji") return order;
    space = order.what.rfind(' ');
    if (space != std::string::npos) {
        // The last word goes only if it names a colour. A lone word has no blank before it, so
        // "shape orange" asks for a shape called "orange".
        order.ink = Ink::named(order.what.substr(space + 1));
        if (order.ink) order.what.erase(space);
    }
    return order;
}

// Our drawing of a thing wins over the emoji. "blue car" is a car in blue, but a "blue heart" can be an emoji itself.
void findThing(Order& order, SvgDrawings& drawings, Frame frame) {
    // The full name is tried before a colour is split off, so a drawing whose own name begins with
    // a colour is found first.
    std::string thing = drawings.thingFor(order.what);
    const auto space = order.what.find(' ');
    if (thing.empty() && order.kind == "emoji" && space != std::string::npos) {
        const std::optional<Ink> ink = Ink::named(order.what.substr(0, space));
        if (ink) thing = drawings.thingFor(order.what.substr(space + 1));
        // The colour is split off when the rest has a drawing, or when the whole name is no emoji.
        // With no drawing of a heart, "blue heart" therefore stays whole if there is such an
        // emoji.
        if (ink && (!thing.empty() || emojiFor(order.what).empty())) {
            order.ink = ink;
            order.what.erase(0, space + 1);
        }
    }
    if (thing.empty()) return;
    // A drawing with a main colour gets the ink as part of its name. The ink is then cleared, or
    // drawOrder would tint the whole drawing as well.
    if (order.kind == "emoji" && order.ink && drawings.hasMainColor(thing)) {
        thing += " " + order.ink->hex();
        order.ink.reset();
    }
    order.svg = drawings.compose(thing, frame, order.outline);
}

// The prefixes are taken in this order: "silhouette", its colour if there is one, then "outline".
// Written the other way round, "silhouette" would be read as the kind.
Order parse(std::string draw, SvgDrawings& drawings, Frame frame) {
    std::optional<Ink> silhouette;
    if (takePrefix(draw, "silhouette ")) {
        std::string color = draw.substr(0, draw.find(' '));
        // "silhouette red emoji car" gives red and leaves "emoji car"; "silhouette emoji car"
        // gives black and loses nothing more.
        silhouette = Ink::named(Ink::named(color) && takePrefix(draw, color + " ") ? color : "black");
    }
    bool outline = takePrefix(draw, "outline ");
    Order order = parsePlain(draw);
    // parsePlain makes a new order, so the prefixes are put in afterwards. The outline must be
    // there before findThing, which passes it on to compose.
    order.silhouette = silhouette;
    order.outline = outline;
    // Strokes become a drawing here, and everything after this treats them as "svg".
    if (order.kind == "strokes") {
        order.svg = drawStrokes(drawings, order.what);
        order.kind = "svg";
        return order;
    }
    bool isFramed = order.kind == "tile" || order.kind == "button";
    // On a tile or a button, "svg " names a drawing outright. Otherwise a sign of that name goes
    // first, and a drawing is looked for only when there is none.
    if (order.kind == "svg" || (isFramed && takePrefix(order.what, "svg ")))
        order.svg = drawings.compose(order.what, frame, outline);
    else if (order.kind == "emoji" || (isFramed && !findDrawing(signs(), order.what)))
        findThing(order, drawings, frame);
    return order;
}

struct Natural {
    double width, height;
};

// Used for the first layer alone, when the row gives no full size. A name that isn't found still
// gets some size here; the trial drawing in sketch reports it.
Natural naturalSize(const Order& order) {
    if (order.kind == "svg") return {order.svg.width, order.svg.height};
    const NamedDrawing* drawing = nullptr;
    // Every scenery takes the size of the first one, whatever its name.
    if (order.kind == "scene") drawing = &sceneries().front();
    if (order.kind == "shape") drawing = findDrawing(shapes(), order.what);
    if (drawing) return {drawing->width, drawing->height};
    if (order.kind == "button" || order.kind == "sign") return {44, 44};
    if (order.kind == "tile") return {100, 100};
    if (order.kind == "emoji") {
        const bool isOurs = !order.svg.text.empty();
        const std::string emoji = isOurs ? "" : emojiFor(order.what);
        double aspect = isOurs ? order.svg.width / order.svg.height : emoji.empty() ? 1 : emojiAspect(emoji);
        // The longer side is 80: an aspect of 2 gives 80 by 40, and 0.5 gives 40 by 80.
        return {80 * std::min(1.0, aspect), 80 / std::max(1.0, aspect)};
    }
    // Bytes that continue a UTF-8 character are left out, so an accented letter in two bytes
    // counts once. "Stop" as text is 4 letters, 56 by 26; no letters count as one.
    double letters = std::max<double>(1, std::ranges::count_if(order.what, [](char c) { return (c & 0xC0) != 0x80; }));
    if (order.kind == "title") return {letters * 24, 44};
    return {letters == 1 ? 56.0 : letters * 14, letters == 1 ? 60.0 : 26.0};
}

// Draws in the middle of the box.
template <class F>
void inset(Canvas& canvas, double share, F draw) {
    // On a canvas 100 wide, a share of 0.56 leaves 22 on either side of a box 56 wide.
    double width = canvas.width, height = canvas.height;
    canvas.within(width * (1 - share) / 2, height * (1 - share) / 2, width * share, height * share, draw);
}

[[noreturn]] void failFor(const Order& order) {
    throw PictureFault("there is no " + order.kind + " \"" + order.what + "\"");
}

void drawNamed(Canvas& canvas, const std::vector<NamedDrawing>& drawings, const Order& order) {
    const NamedDrawing* drawing = findDrawing(drawings, order.what);
    if (!drawing) failFor(order);
    drawing->draw(canvas);
}

// What is on a button or a tile.
void drawFramed(Canvas& canvas, const Order& order, Ink signInk) {
    // The order of these tries is the rule for what a name means: a composed drawing, a sign, an
    // emoji, a shape, and at last the words themselves. emojiOf repeats the start of it and must
    // change along with it.
    if (!order.svg.text.empty()) return drawSvg(canvas, order.svg);
    if (auto* sign = findDrawing(signs(), order.what)) {
        canvas.ink = signInk;
        return sign->draw(canvas);
    }
    if (std::string emoji = emojiFor(order.what); !emoji.empty()) return drawEmoji(canvas, emoji);
    if (auto* shape = findDrawing(shapes(), order.what)) return shape->draw(canvas);
    // A word in small letters was meant as a thing's name.
    if (order.what.size() > 2 && std::islower(static_cast<unsigned char>(order.what[0]))) failFor(order);
    // What gets here is written out, such as "A", "12" or the two letters of "ok".
    canvas.ink = signInk;
    drawText(canvas, order.what, Lettering::Plain);
}

void drawOrder(Canvas& canvas, const Order& order, std::uint32_t seed) {
    // The ink for kinds that don't choose their own. The same seed gives the same colour, so a
    // thing without a named colour keeps it through all its frames.
    canvas.ink = order.outline ? Ink{1, 1, 1} : order.ink.value_or(Ink::any(seed));
    if (order.kind == "svg") {
        drawSvg(canvas, order.svg);
    } else if (order.kind == "scene") {
        drawNamed(canvas, sceneries(), order);
    } else if (order.kind == "shape") {
        drawNamed(canvas, shapes(), order);
    } else if (order.kind == "sign") {
        canvas.ink = order.ink.value_or(Ink{1, 1, 1});
        drawNamed(canvas, signs(), order);
    } else if (order.kind == "button") {
        // The shapes must include "button", and "panel" for tiles, because both are used without a
        // test for null.
        findDrawing(shapes(), "button")->draw(canvas);
        inset(canvas, 0.56, [&] { drawFramed(canvas, order, {1, 1, 1}); });
    } else if (order.kind == "tile") {
        findDrawing(shapes(), "panel")->draw(canvas);
        // The sign takes whatever ink the canvas holds once the panel is drawn, where a button's
        // sign is white.
        inset(canvas, 0.7, [&] { drawFramed(canvas, order, canvas.ink); });
    } else if (order.kind == "emoji") {
        const bool isOurs = !order.svg.text.empty();
        const std::string emoji = isOurs ? "" : emojiFor(order.what);
        if (emoji.empty() && !isOurs) failFor(order);
        // An emoji can't be turned into lines, so an outline needs one of our drawings.
        if (order.outline && !isOurs) throw PictureFault("there is no drawing of " + order.what + " to colour in");
        auto draw = [&] { isOurs ? drawSvg(canvas, order.svg) : drawEmoji(canvas, emoji); };
        order.ink ? canvas.tinted(*order.ink, draw) : draw();
    } else if (order.kind == "title") {
        drawText(canvas, order.what, Lettering::Colourful);
    } else if (order.kind == "letter") {
        drawText(canvas, order.what, order.silhouette ? Lettering::Shadow : Lettering::Outlined);
    } else if (order.kind == "text" || order.kind == "line" || order.kind == "capital") {
        canvas.ink = order.ink.value_or(*Ink::named("black"));
        drawText(canvas, order.what, order.kind == "line" ? Lettering::Line : Lettering::Plain);
    } else {
        throw PictureFault("a drawing can't begin with \"" + order.kind + "\"");
    }
}

// As a silhouette, an outline or a see-through layer asks, it is first drawn by itself.
void drawStyled(Canvas& canvas, const Order& order, double opacity, bool inside, std::uint32_t seed) {
    // A plain layer is drawn straight on the canvas. The others go through a group, so that what
    // follows touches this layer's pixels alone, and opacity fades the layer as one piece instead
    // of letting its overlapping parts show through.
    canvas.lineArt = order.outline;
    if (!order.silhouette && !order.outline && !inside && opacity >= 1) return drawOrder(canvas, order, seed);
    cairo_t* cr = canvas.cr;
    cairo_push_group(cr);
    drawOrder(canvas, order, seed);
    if (order.outline) canvas.makeBlackAndWhite();
    if (order.silhouette) {
        // IN puts the colour only where the layer has pixels and keeps their transparency, so soft
        // edges stay soft.
        cairo_set_operator(cr, CAIRO_OPERATOR_IN);
        canvas.set(*order.silhouette);
        cairo_paint(cr);
    }
    cairo_pop_group_to_source(cr);
    // ATOP shows the layer only where something was painted before it. The operator stays set
    // until drawLayers restores the state after this layer.
    if (inside) cairo_set_operator(cr, CAIRO_OPERATOR_ATOP);
    cairo_paint_with_alpha(cr, opacity);
}

// Orders and layers are matched by index, so there must be one order for each layer, as ordersOf
// makes them. Seeding the chance at each call makes the trial, the measuring and the painting come
// out alike.
void drawLayers(Canvas& canvas, const PictureAnswer& answer, const std::vector<Order>& orders, std::uint32_t seed) {
    cairo_t* cr = canvas.cr;
    const Frame frame = answer.frame;
    canvas.chance.seed(seed);
    cairo_save(cr);
    // The row's movement is applied before the loop and so carries all layers; its fading is
    // multiplied into the opacity of each.
    double fading = applyMove(canvas, answer.row.move, frame);
    for (std::size_t i = 0; i < orders.size(); ++i) {
        const PictureLayer& layer = answer.row.layers[i];
        cairo_save(cr);
        // Places are shares of the canvas. From 0.2 to 0.8 at half the progress is 0.5, which is
        // 100 on a canvas 200 wide.
        cairo_translate(cr, std::lerp(layer.x, layer.toX, frame.progress()) * canvas.width,
                        std::lerp(layer.y, layer.toY, frame.progress()) * canvas.height);
        cairo_rotate(cr, layer.turn * M_PI / 180);
        if (layer.flip) cairo_scale(cr, -1, 1);
        double width = canvas.width * layer.width, height = canvas.height * layer.height;
        // The box lies around the origin, which was moved to the layer's place, so turning and
        // flipping happen about the layer's middle.
        canvas.within(-width / 2, -height / 2, width, height, [&] {
            double opacity = fading * layer.opacity * applyMove(canvas, layer.move, frame, layer.pivotX, layer.pivotY);
            drawStyled(canvas, orders[i], opacity, layer.inside, seed);
        });
        cairo_restore(cr);
    }
    cairo_restore(cr);
}

// Frames of one thing share their colours and their chance.
std::uint32_t seedOf(std::string_view path) {
    // The ending and the digits before it are left out: "fish/swim12.png" and "fish/swim13.png"
    // both hash "fish/swim".
    std::uint32_t hash = 2166136261;
    for (char c : path.substr(0, path.find_last_not_of("0123456789", path.rfind('.') - 1) + 1))
        hash = (hash ^ static_cast<unsigned char>(c)) * 16777619;
    return hash;
}

// A fault that was kept in the answer is thrown here, which is how sketch, recipe and emojiOf all
// come to report it. The result has at least one order, and sketch relies on that when it takes
// the front.
std::vector<Order> ordersOf(const PictureAnswer& answer, SvgDrawings& drawings) {
    if (!answer.fault.empty()) throw PictureFault(answer.fault);
    std::vector<Order> orders;
    for (const auto& layer : answer.row.layers) orders.push_back(parse(layer.draw, drawings, answer.frame));
    if (orders.empty()) throw PictureFault("its row has nothing to \"draw\"");
    return orders;
}

}  // namespace

Sketch Painter::sketch(const PictureAnswer& answer, std::string_view path) {
    const PictureRow& row = answer.row;
    const std::vector<Order> orders = ordersOf(answer, drawings_);
    double width = row.width, height = row.height;
    // This also covers a row without a size, which gets the natural one. A natural 80 by 40 with
    // the number 200 grows 2.5 times, to 200 by 100.
    if (height <= 0) {  // one number is the longer side
        Natural natural = naturalSize(orders.front());
        double grow = width > 0 ? width / std::max(natural.width, natural.height) : 1;
        width = natural.width * grow;
        height = natural.height * grow;
    }
    width = std::clamp(width, 1.0, LongestSide);
    height = std::clamp(height, 1.0, LongestSide);

    const bool isTight = row.cut == "tight";
    // "tight" is no box that Cut could read. It gets an empty text, and its box is filled in below
    // from what is seen.
    Cut cut(isTight ? "" : row.cut, width, height, answer.frame);
    if (isTight) {
        if (row.frames > 1) throw PictureFault("frames cut tight would differ in size: give the cut as a box");
        Canvas whole(width, height, 1);  // the same on every screen
        drawLayers(whole, answer, orders, seedOf(path));
        cut.box = whole.visiblePixels();
        if (cut.box.width <= 0) throw PictureFault("nothing is shown that could be cut out");
    }
    if (std::max(cut.box.width, cut.box.height) > 2 * LongestSide) throw PictureFault("its cut is too large");

    // A single pixel brings out the row's slips. Those of its drawings came out when they were composed.
    const std::uint32_t seed = seedOf(path);
    // The canvas has one pixel, but the layers are laid out at full size within it, so each order
    // runs through its checks. Faults thus come out here and not later in paint, perhaps on
    // another thread.
    Canvas trial(1, 1, 1);
    trial.skipsSvg = true;
    trial.within(0, 0, width, height, [&] { drawLayers(trial, answer, orders, seed); });

    // Everything is captured by copy, the answer too, so the closure can outlive this call and its
    // arguments.
    const auto paint = [=](double scale) -> Picture {
        auto canvas = std::make_unique<Canvas>(cut.box.width, cut.box.height, scale);
        // Shifting by the box's corner brings the cut to the canvas's origin: with a box at x 30,
        // the whole starts 30 to the left of it.
        canvas->within(-cut.box.x, -cut.box.y, width, height, [&] {
            drawLayers(*canvas, answer, orders, seed);
            cut.apply(*canvas, !orders.front().outline && !orders.front().silhouette);
        });
        return {std::move(canvas), width, height, cut.box};
    };
    return {cut.box, paint};
}

Picture Painter::draw(const PictureAnswer& answer, std::string_view path, double scale) {
    return sketch(answer, path).paint(scale);
}

// The path belongs in it because the seed comes from the path. The composed text of each drawing
// is added, since the row alone doesn't show when a drawing has changed.
std::string Painter::recipe(const PictureAnswer& answer, std::string_view path) {
    std::string recipe = std::to_string(Edition) + "|" + std::string(path) + "|" + answer.text;
    for (const Order& order : ordersOf(answer, drawings_)) recipe += "|" + order.svg.text;
    return recipe;
}

std::vector<std::string> Painter::emojiOf(const PictureAnswer& answer) {
    std::vector<std::string> names;
    for (const Order& order : ordersOf(answer, drawings_)) {
        const bool isFramed = order.kind == "tile" || order.kind == "button";
        // What has a composed drawing shows no emoji, and only these three kinds can show one.
        if (!order.svg.text.empty() || (order.kind != "emoji" && !isFramed)) continue;
        if (isFramed && findDrawing(signs(), order.what)) continue;
        if (std::string name = emojiName(emojiFor(order.what)); !name.empty()) names.push_back(name);
    }
    return names;
}

}  // namespace desktop
