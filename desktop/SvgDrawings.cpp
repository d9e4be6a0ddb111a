/*
 * Turns a drawing's order into plain SVG text, and paints such text on a cairo canvas through
 * librsvg. An order first goes to composeSvg; a part then has its box narrowed to its ink, and
 * measuring that ink may itself call drawSvg. Parsed files, part boxes and the index of things are
 * kept once made, so later changes on disk go unseen. Slips and librsvg's errors come out as
 * PictureFault.
 */
#include "desktop/SvgDrawings.h"

#include "common/Utilities.h"
#include "desktop/Glyphs.h"
#include "desktop/PictureFault.h"
#include "desktop/SvgFile.h"
#include "engine/typesetting.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <optional>

namespace desktop {
namespace {

using tinyxml2::XMLElement;
using Handle = std::unique_ptr<RsvgHandle, void (*)(void*)>;

[[noreturn]] void failWith(GError* error) {
    std::string why = error ? error->message : "librsvg can't draw it";
    g_clear_error(&error);
    throw PictureFault(why);
}

Handle load(const std::string& text) {
    GError* error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error);
    if (!handle) failWith(error);
    return {handle, g_object_unref};
}

// Held while librsvg is at work on that document. Only lettering needs the fonts.
std::optional<engine::TypesettingTurn> turnFor(const std::string& document) {
    if (document.find("<text") == std::string::npos) return {};
    return engine::TypesettingTurn();
}

// The group's id is what inkOf measures by. CDATA lets the style sheet hold signs such as > and &
// unescaped.
std::string documentOf(const ComposedSvg& svg, const std::string& style) {
    return "<svg xmlns='http://www.w3.org/2000/svg' viewBox='" +
           numbersAsText({svg.box.x, svg.box.y, svg.box.width, svg.box.height}) + "' preserveAspectRatio='" + svg.fit +
           "'><style><![CDATA[" + style + "]]></style><g id='all'>" + svg.body + "</g></svg>";
}

// A document in pixels that shows another one at that size and place.
std::string placed(const std::string& document, double width, double height, const cairo_matrix_t& place) {
    // Cairo's xx, yx, xy, yy, x0, y0 are SVG's a to f in that order. A canvas mirrored at a width
    // of 100 gives matrix(-1 0 0 1 100 0), so x = 10 lands at 90. The inner svg gives the document
    // the canvas's size to fit into.
    return "<svg xmlns='http://www.w3.org/2000/svg'><g transform='matrix(" +
           numbersAsText({place.xx, place.yx, place.xy, place.yy, place.x0, place.y0}) + ")'><svg width='" +
           numbersAsText({width}) + "' height='" + numbersAsText({height}) + "'>" + document + "</svg></g></svg>";
}

// What is painted of it, in whole points.
Box inkOf(const ComposedSvg& svg, const std::string& style) {
    RsvgRectangle viewport{svg.box.x, svg.box.y, svg.box.width, svg.box.height}, ink{};
    GError* error = nullptr;
    const std::string document = documentOf(svg, style);
    auto turn = turnFor(document);
    if (!rsvg_handle_get_geometry_for_layer(load(document).get(), "#all", &viewport, &ink, nullptr, &error))
        failWith(error);
    // drawSvg below takes a turn of its own for the same lettering, so this one is given up first.
    turn.reset();
    if (ink.width <= 0 || ink.height <= 0) throw PictureFault("nothing of that part is shown");
    // Rounded outwards, so that no ink is lost: ink from 2.3 to 6.8 gives left 2 and width 7 - 2 =
    // 5.
    double left = std::floor(ink.x), top = std::floor(ink.y);
    Box box{left, top, std::ceil(ink.x + ink.width) - left, std::ceil(ink.y + ink.height) - top};
    // An edge at exactly 0 may be real or may come from the counted origin: ink from 12 to 30
    // would then be given as 0 to 30.
    bool endsAtOrigin = left == 0 || top == 0 || left + box.width == 0 || top + box.height == 0;
    if (!endsAtOrigin) return box;

    // librsvg counts the origin into a path that has no area; then the pixels tell.
    ComposedSvg cropped = svg;
    cropped.box = box;
    // At scale 1 a pixel is a point, so what is seen only has to be moved by left and top. When no
    // pixel shows, the rounded box stands.
    Canvas canvas(box.width, box.height, 1);
    drawSvg(canvas, {documentOf(cropped, style), box.width, box.height});
    Box seen = canvas.visiblePixels();
    return seen.width > 0 ? Box{left + seen.x, top + seen.y, seen.width, seen.height} : box;
}

template <class F>
void forEachElement(const XMLElement& element, const F& visit) {
    visit(element);
    for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
        forEachElement(*child, visit);
}

std::set<std::string> wordsIn(const XMLElement& drawing) {
    std::set<std::string> words;
    forEachElement(drawing, [&](const XMLElement& element) {
        for (auto& word : split(attributeOf(element, "when") + " " + attributeOf(element, "unless")))
            words.insert(std::move(word));
    });
    return words;
}

}  // namespace

const XMLElement& SvgFile::find(const std::string& id) const {
    if (id.empty()) return *document.RootElement();
    auto found = ids.find(id);
    if (found == ids.end()) throw PictureFault(name + ".svg has no id \"" + id + "\"");
    return *found->second;
}

void SvgFile::fail(const XMLElement& element, const std::string& why) const {
    throw PictureFault(name + ".svg, line " + std::to_string(element.GetLineNum()) + ": " + why);
}

SvgDrawings::SvgDrawings(std::string folder) : folder_(std::move(folder)) {
    std::ifstream style(folder_ + "/house.css");
    houseStyle_.assign(std::istreambuf_iterator<char>(style), {});
}

SvgDrawings::~SvgDrawings() = default;

// The reference stays good as long as this object, since files are never dropped and each lies
// behind its own pointer. A file that fails is not kept, so asking again reads it again.
const SvgFile& SvgDrawings::file(const std::string& name) {
    if (auto known = files_.find(name); known != files_.end()) return *known->second;
    auto file = std::make_unique<SvgFile>();
    file->name = name;
    // A blank can bring part of a picture's path into the name.
    bool isPlain = name.find("..") == std::string::npos;
    auto result =
        isPlain ? file->document.LoadFile((folder_ + "/" + name + ".svg").c_str()) : tinyxml2::XML_ERROR_FILE_NOT_FOUND;
    if (result == tinyxml2::XML_ERROR_FILE_NOT_FOUND) throw PictureFault("there is no drawing " + name + ".svg");
    if (result != tinyxml2::XML_SUCCESS || !file->document.RootElement())
        throw PictureFault(name + ".svg, line " + std::to_string(file->document.ErrorLineNum()) + ": not well formed");
    forEachElement(*file->document.RootElement(), [&](const XMLElement& element) {
        // The pointers lead into file->document and live as long as it does. Where an id occurs
        // twice, emplace keeps the first.
        if (const char* id = element.Attribute("id")) file->ids.emplace(id, &element);
    });
    file->words = wordsIn(*file->document.RootElement());
    return *(files_[name] = std::move(file));
}

PlainSvg SvgDrawings::compose(const std::string& order, Frame frame, bool lineArt) {
    ComposedSvg svg = composeSvg(*this, order, frame, lineArt);
    // All frames of a part have the box of the first.
    if (svg.isPart) {
        // Measured at the default frame and without line art, so the box doesn't depend on which
        // frame is asked for first. The right side runs before the entry is made, so a fault in
        // inkOf leaves no empty box behind.
        if (!partBoxes_.contains(order)) partBoxes_[order] = inkOf(composeSvg(*this, order, {}, false), houseStyle_);
        svg.box = partBoxes_[order];
    }
    return {documentOf(svg, houseStyle_), svg.box.width, svg.box.height};
}

std::vector<std::string> SvgDrawings::ordersOf(const std::string& name) {
    std::vector<std::string> orders;
    forEachElement(file(name).find(""), [&](const XMLElement& element) {
        bool isRoot = element.Parent()->ToDocument();
        if (!element.Attribute("viewBox") || !(isRoot || std::string_view(element.Name()) == "symbol")) return;
        // A symbol red_apple in things/fruit that knows the word cut gives
        // "things/fruit#red_apple" and then "things/fruit#red_apple cut".
        std::string drawing = isRoot ? name : name + "#" + attributeOf(element, "id");
        orders.push_back(drawing);
        for (const std::string& word : wordsIn(element))
            if (word != "outline") orders.push_back(drawing + " " + word);
    });
    return orders;
}

void SvgDrawings::findThings() {
    std::error_code none;
    std::set<std::string> groups;
    for (const auto& entry : std::filesystem::directory_iterator(folder_ + "/things", none))
        groups.insert("things/" + entry.path().stem().string());
    std::map<std::string, std::string> things;
    for (const std::string& group : groups) {
        const XMLElement& root = file(group).find("");
        for (auto* thing = root.FirstChildElement("symbol"); thing; thing = thing->NextSiblingElement("symbol")) {
            const std::string id = attributeOf(*thing, "id");
            if (!things.emplace(id, group + "#" + id).second) file(group).fail(*thing, id + " is drawn twice");
        }
    }
    // Set only at the end: after a fault things_ stays unset, and the next call tries again.
    things_ = std::move(things);
}

// The name itself goes first, then the emoji: words that are no id still find a thing whose id has
// the same emoji. Where several share one, the first id in the map's order wins.
std::string SvgDrawings::thingFor(std::string_view words) {
    if (!things_) findThings();
    const std::string id = WhApp::Common::Utilities::convertStringListToString(wordsOf(words), "_");
    if (auto thing = things_->find(id); thing != things_->end()) return thing->second;
    if (thingsByEmoji_.empty())
        for (const auto& [name, drawing] : *things_) thingsByEmoji_.emplace(emojiFor(name), drawing);
    const std::string emoji = emojiFor(words);
    auto same = thingsByEmoji_.find(emoji);
    // Things without an emoji may lie under the empty key, which must not match words without one.
    return emoji.empty() || same == thingsByEmoji_.end() ? "" : same->second;
}

bool SvgDrawings::hasMainColor(const std::string& drawing) {
    const auto mark = drawing.find('#');
    return attributeOf(file(drawing.substr(0, mark)).find(drawing.substr(mark + 1)), "colors").starts_with("main=");
}

void drawSvg(Canvas& canvas, const PlainSvg& svg) {
    if (canvas.skipsSvg) return;
    cairo_matrix_t place;
    cairo_get_matrix(canvas.cr, &place);
    // librsvg fails at a see-through group, or loses it, on a canvas that is flipped or turned. Such a canvas is set
    // straight, and the drawing flips and turns itself.
    const bool isUpright = place.xx > 0 && place.yy > 0 && place.xy == 0 && place.yx == 0;
    Handle handle = load(isUpright ? svg.text : placed(svg.text, canvas.width, canvas.height, place));
    RsvgRectangle viewport{0, 0, canvas.width, canvas.height};
    GError* error = nullptr;
    cairo_save(canvas.cr);
    // Cairo keeps a clip in device space, so it still bounds the canvas's box after the matrix is
    // reset below.
    cairo_rectangle(canvas.cr, 0, 0, canvas.width, canvas.height);
    cairo_clip(canvas.cr);
    if (!isUpright) {
        cairo_identity_matrix(canvas.cr);
        viewport.width = cairo_image_surface_get_width(canvas.surface());
        viewport.height = cairo_image_surface_get_height(canvas.surface());
    }
    const auto turn = turnFor(svg.text);
    bool drawn = rsvg_handle_render_document(handle.get(), canvas.cr, &viewport, &error);
    // Restored before the fault is thrown, so a failed drawing doesn't leave its clip or matrix
    // behind.
    cairo_restore(canvas.cr);
    if (!drawn) failWith(error);
}

}  // namespace desktop
