/*
 * Turns an order, a drawing's name followed by words, colours and part choices, into the body of
 * one SVG picture. The walk goes down the XML tree: drawing() sets colours, element() handles one
 * tag's attributes, then children(), use() or shape() makes the text, calling element() again for
 * what lies below. What is inherited travels in a Scope passed by value, so a change reaches the
 * elements below but not the siblings. What belongs to the picture as a whole, such as
 * definitions, part names and the lists of asked and known names, gathers in the Composer, and
 * compose() can read it only once the walk is over.
 */
#include "desktop/PictureFault.h"
#include "desktop/SvgFile.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <utility>

namespace desktop {
namespace {

using tinyxml2::XMLElement;
using Attributes = std::map<std::string, std::string>;
using Names = std::set<std::string>;

// The depth counts both <use> and url(#id) references, since either can lead back to itself.
// Without this bound such a loop would recurse until the stack ran out.
constexpr int DeepestUse = 20;
constexpr double UsualLine = 2;

const Names Shapes{"path", "rect", "circle", "ellipse", "line", "polyline", "polygon", "text", "tspan"};
// These are written as a plain <g>. They are walked even when they aren't chosen, because a chosen
// part may lie inside.
const Names Groups{"g", "switch", "use"};
// Drawn only where something names them.
const Names Definitions{"defs", "symbol", "clipPath", "mask", "pattern", "linearGradient", "radialGradient", "filter"};

// Reading also removes, so that attributes of this program's own, like "pivot" or "mirror", don't
// reach the SVG. A missing attribute and an empty one look the same to the caller.
std::string take(Attributes& attributes, const std::string& name) {
    auto entry = attributes.extract(name);
    return entry ? entry.mapped() : "";
}

// The apostrophe must go because tag() puts values between apostrophes; a double quote may stay.
// "&" becomes "&#38;".
std::string escaped(std::string_view text) {
    std::string result;
    for (char c : text) {
        if (c == '<' || c == '&' || c == '\'')
            result += "&#" + std::to_string(int(c)) + ";";
        else
            result += c;
    }
    return result;
}

// The content goes in as it is, so text must be escaped beforehand. The map keeps attributes
// sorted, so equal elements give equal text, which define() needs to find duplicates.
std::string tag(const std::string& name, const Attributes& attributes, const std::string& content) {
    std::string text = "<" + name;
    for (const auto& [key, value] : attributes) text += " " + key + "='" + escaped(value) + "'";
    return text + ">" + content + "</" + name + ">";
}

std::string transformed(const std::string& transform, const std::string& content) {
    return tag("g", {{"transform", transform}}, content);
}

bool sharesAny(const Names& names, const std::string& list) {
    return std::ranges::any_of(split(list), [&](const std::string& name) { return names.contains(name); });
}

// What an element has from those around it.
struct Scope {
    // The file in which a bare "#leg" is looked up.
    const SvgFile* file = nullptr;
    const XMLElement* element = nullptr;
    Names words;
    // By the name that the drawing uses, such as "main" or "hair". They come before the general
    // colour names.
    std::map<std::string, Ink> colors;
    std::string fill = "black", stroke;  // as written; no stroke: the house's outline
    double line = UsualLine;
    bool hasGivenLine = false;  // by the <use> that shows this drawing
    bool isChosen = true;       // false outside the parts that were asked for
    // A definition is drawn whole: line art, "without=" and the list of parts pass it by. isInPart
    // keeps parts inside a noted part off that list.
    bool isDefinition = false, isInPart = false;
    int depth = 0;
    std::string part;  // the only one that a <use> shows of this drawing

    [[noreturn]] void fail(const std::string& why) const { file->fail(*element, why); }

    // Empty text gives an empty list. The whole word has to be read, so "5px" fails, and so does
    // "+5", as from_chars takes no plus sign. It does read "inf" and "nan", hence the separate
    // test.
    std::vector<double> numbers(const std::string& text) const {
        std::vector<double> all;
        for (const std::string& word : split(text, " ,\t\n")) {
            const char* end = word.data() + word.size();
            if (std::from_chars(word.data(), end, all.emplace_back()).ptr != end || !std::isfinite(all.back()))
                fail("\"" + word + "\" is no number");
        }
        return all;
    }

    // Numbers after the first are checked but have no effect.
    double number(const std::string& text, double otherwise) const {
        std::vector<double> all = numbers(text);
        return all.empty() ? otherwise : all.front();
    }

    Box viewBox() const {
        std::vector<double> box = numbers(attributeOf(*element, "viewBox"));
        // use() divides by the width and height, so neither may be zero.
        if (box.size() != 4 || box[2] <= 0 || box[3] <= 0) fail("a drawing needs a viewBox of four numbers");
        return {box[0], box[1], box[2], box[3]};
    }

    // "coral", "main-dark", "#f80".
    std::optional<Ink> findColor(std::string name) const {
        // The last dash is split off first and the rest looked up again, so tones add up:
        // "coral-dark-pale" is coral made darker, then lighter. A name with a dash is thus always
        // read as a colour and a tone, and an unknown tone gives nothing.
        if (auto dash = name.rfind('-'); dash != std::string::npos) {
            std::optional<Ink> ink = findColor(name.substr(0, dash));
            std::string tone = name.substr(dash + 1);
            if (ink && tone == "pale") return ink->lighter(0.7);
            if (ink && tone == "light") return ink->lighter(0.35);
            if (ink && tone == "dark") return ink->darker(0.18);
            if (ink && tone == "deep") return ink->darker(0.42);
            return std::nullopt;
        }
        if (auto own = colors.find(name); own != colors.end()) return own->second;
        if (name.starts_with('#')) name.erase(0, 1);
        // Short hex doubles its digits, "f80" to "ff8800", but a three-letter name that Ink knows
        // is left alone.
        if (name.size() == 3 && !Ink::named(name)) name = {name[0], name[0], name[1], name[1], name[2], name[2]};
        return Ink::named(name);
    }

    Ink color(const std::string& name) const {
        std::optional<Ink> ink = findColor(name);
        if (!ink) fail("there is no colour \"" + name + "\"");
        return *ink;
    }
};

// Serves one picture. The choices, definitions and names it gathers are never reset.
class Composer {
public:
    Composer(SvgDrawings& drawings, Frame frame, bool lineArt)
        : drawings_(drawings), frame_(frame), lineArt_(lineArt) {}

    ComposedSvg compose(const std::string& order) {
        std::vector<std::string> words = split(order);
        if (words.empty()) throw PictureFault("\"svg\" needs a drawing's name");
        // The empty scope has no file yet, so target() has to fetch one.
        Scope scope = target(words.front(), {});
        words.erase(words.begin());
        ComposedSvg svg;
        svg.isPart = !isDrawing(*scope.element);
        // A part isn't drawn by itself. Its id is chosen, then the walk starts at the drawing
        // around it, so that the part keeps the transforms, paints and colours of the groups it
        // stands in. The climb ends at a symbol or, at the latest, at the file's root.
        if (svg.isPart) only_.insert(attributeOf(*scope.element, "id"));
        while (!isDrawing(*scope.element)) scope.element = scope.element->Parent()->ToElement();
        // These must go before give(), which would take "only=leg" for a colour named "only".
        std::erase_if(words, [this](const std::string& word) { return choosesParts(word); });
        // With no "only=" and no part in the name, everything is chosen from the start. Otherwise
        // shapes stay hidden until element() meets a chosen id.
        scope.isChosen = only_.empty();
        // Put in directly and not by way of give(), so a drawing that has no such word raises no
        // complaint.
        if (lineArt_) scope.words.insert("outline");
        // The giver is a copy, so colours are looked up as they were before the order changed any,
        // whatever the order of the words.
        give(words, Scope(scope), scope);
        svg.box = scope.viewBox();
        svg.fit = attributeOf(*scope.element, "preserveAspectRatio");
        if (svg.fit.empty()) svg.fit = "xMidYMid";
        svg.body = drawing(scope);
        svg.parts = parts_;
        // Definitions come last because drawing() fills them as it goes. SVG allows a reference to
        // something further down.
        svg.body += tag("defs", {}, definitions_);
        // This has to wait for the end of the walk, since files reached through <use> and the
        // "colors" lists add to the known names on the way.
        for (const std::string& name : asked_)
            if (!known_.contains(name)) throw PictureFault(scope.file->name + ".svg knows no " + name);
        return svg;
    }

private:
    static bool isDrawing(const XMLElement& element) {
        return element.Parent()->ToDocument() || std::string_view(element.Name()) == "symbol";
    }

    // "tools#comb", "dog" or, in the same file, "#leg".
    Scope target(const std::string& name, Scope scope) {
        // "tools#comb" has its mark at 5: file "tools", id "comb". "dog" has none, so the mark is
        // its length and the id is empty. "#leg" has it at 0 and stays in the scope's file.
        auto mark = std::min(name.find('#'), name.size());
        if (mark > 0 || !scope.file) scope.file = &drawings_.file(name.substr(0, mark));
        scope.element = &scope.file->find(name.substr(std::min(mark + 1, name.size())));
        if (metFiles_.insert(scope.file).second) {
            for (const auto& word : scope.file->words) known_.insert("word \"" + word + "\"");
            for (const auto& [id, element] : scope.file->ids) known_.insert("part \"" + id + "\"");
        }
        return scope;
    }

    // True means that the word is used up and must not be given to the drawing. "without=hat,tail"
    // hides two parts, and both are noted as asked for.
    bool choosesParts(const std::string& word) {
        Names* parts = word.starts_with("only=") ? &only_ : word.starts_with("without=") ? &without_ : nullptr;
        if (!parts) return false;
        for (const std::string& id : split(word.substr(word.find('=') + 1), ",")) {
            parts->insert(id);
            asked_.insert("part \"" + id + "\"");
        }
        return true;
    }

    // Hands words and colours ("sad", "blue", "hair=gold") to a drawing.
    void give(const std::vector<std::string>& words, const Scope& giver, Scope& taker) {
        for (const std::string& word : words) {
            auto equals = word.find('=');
            bool isNamed = equals != std::string::npos;
            // A word that the drawing's file knows wins over a colour of the same name. Otherwise
            // a colour becomes "main". What is neither is kept as a word, and compose() rejects it
            // unless another file in the picture knows it.
            if (isNamed || (!taker.file->words.contains(word) && giver.findColor(word))) {
                std::string name = isNamed ? word.substr(0, equals) : "main";
                // The colour is looked up with the giver, so "hair=main" in a <use> means the main
                // colour of the drawing around it.
                taker.colors[name] = giver.color(isNamed ? word.substr(equals + 1) : word);
                asked_.insert("colour \"" + name + "\"");
            } else {
                taker.words.insert(word);
                asked_.insert("word \"" + word + "\"");
            }
        }
    }

    // A whole file or a symbol, with the usual colours for those that it wasn't given.
    std::string drawing(Scope scope) {
        // The nearest wins, because emplace leaves existing entries alone: first colours that were
        // given, then the symbol's, then the file's. Entries can build on earlier ones: with
        // "main=coral hair=main-dark" and blue given as main, hair comes out dark blue.
        for (const XMLElement* owner : {scope.element, &scope.file->find("")}) {
            for (const std::string& entry : split(attributeOf(*owner, "colors"))) {
                std::vector<std::string> pair = split(entry, "=");
                if (pair.size() != 2) scope.fail("colours are written as name=colour");
                scope.colors.emplace(pair[0], scope.color(pair[1]));
                known_.insert("colour \"" + pair[0] + "\"");
            }
        }
        // A drawing shown by a <use> takes no fill or outline from the place where it stands, so
        // it looks the same everywhere. A line width is the exception, if the <use> gave one.
        scope.fill = "black";
        scope.stroke.clear();
        if (!scope.hasGivenLine) scope.line = UsualLine;
        return element(scope, "g");
    }

    std::string children(Scope scope) {
        // Held apart, because scope.element is set to each child in turn below.
        const XMLElement& parent = *scope.element;
        std::string_view kind = parent.Name();
        std::string content;
        for (auto* node = parent.FirstChild(); node; node = node->NextSibling()) {
            // The parser has already decoded entities, so the text needs escaping again.
            if (node->ToText()) content += escaped(node->Value());
            scope.element = node->ToElement();
            if (!scope.element) continue;
            std::string name = scope.element->Name();
            // A <move> is read by its parent's movesOf(), and definitions are written when paint()
            // or use() names them.
            if (name == "move" || Definitions.contains(name) || !isShown(scope)) continue;
            if (!scope.isDefinition && !Shapes.contains(name) && !Groups.contains(name))
                scope.fail("<" + name + "> can't stand in a drawing");
            content += element(scope, Groups.contains(name) ? "g" : name);
            // The first child that is shown ends a <switch>. Children with "when" therefore come
            // first, and one without it can stand last as the usual case.
            if (kind == "switch") break;
        }
        return content;
    }

    // One shared word is enough for either list, and "unless" beats "when". An empty "when" fits
    // nothing, which is why its presence is tested apart from its text.
    static bool fitsWords(const XMLElement& element, const Names& words) {
        if (element.Attribute("when") && !sharesAny(words, element.Attribute("when"))) return false;
        return !sharesAny(words, attributeOf(element, "unless"));
    }

    static std::vector<const XMLElement*> movesOf(const Scope& scope) {
        std::vector<const XMLElement*> moves;
        for (auto* move = scope.element->FirstChildElement("move"); move; move = move->NextSiblingElement("move"))
            if (fitsWords(*move, scope.words)) moves.push_back(move);
        return moves;
    }

    bool isShown(const Scope& scope) const {
        for (const XMLElement* move : movesOf(scope)) {
            // The steps share the film evenly. With "1 0" and 10 frames, frame 4 gives 4 * 2 / 10
            // = 0 and is shown, frame 5 gives 1 and is hidden. The index must stay below the
            // count.
            std::vector<double> steps = scope.numbers(attributeOf(*move, "show"));
            if (!steps.empty() && steps[frame_.index * steps.size() / frame_.count] == 0) return false;
        }
        return fitsWords(*scope.element, scope.words);
    }

    // The values are spread over the film. One that ends as it began goes round.
    double valueNow(const std::vector<double>& values, bool isAngle) const {
        // The values must not be empty. "0 10 0" ends where it began, so it follows phase(): at
        // 0.25 the place is 0.25 * 2 = 0.5, halfway from 0 to 10, which gives 5. A turn from 0 to
        // 360 also counts as going round. A single value stays constant, and the min() below keeps
        // the last place inside the list.
        double way = values.back() - values.front();
        bool goesRound = (isAngle ? std::fmod(way, 360) : way) == 0;
        double place = (goesRound ? frame_.phase() : frame_.progress()) * double(values.size() - 1);
        auto before = std::size_t(place);
        return std::lerp(values[before], values[std::min(before + 1, values.size() - 1)], place - double(before));
    }

    void move(const Scope& scope, Attributes& attributes) const {
        std::vector<double> pivot = scope.numbers(take(attributes, "pivot"));
        // Missing coordinates become 0.
        pivot.resize(2);
        for (const XMLElement* move : movesOf(scope)) {
            std::map<std::string, double> pose{{"x", 0}, {"y", 0}, {"turn", 0}, {"scale", 1}, {"wide", 1}, {"tall", 1}};
            for (auto* track = move->FirstAttribute(); track; track = track->Next()) {
                std::string name = track->Name();
                if (name == "when" || name == "unless" || name == "show") continue;
                if (name == "pivot") scope.fail("the pivot belongs on the element that moves");
                std::vector<double> values = scope.numbers(track->Value());
                if (values.empty()) scope.fail("\"" + name + "\" has no values");
                double value = valueNow(values, name == "turn");
                // Any other name replaces the element's own attribute, so a <move> can change "r"
                // or "stroke-width" over the film. That is why element() calls this before it
                // reads those attributes.
                if (pose.contains(name))
                    pose[name] = value;
                else
                    attributes[name] = numbersAsText({value});
            }
            // SVG passes over a transform that flattens a thing, and would show it whole.
            auto side = [&](const char* name) {
                // A factor of 0 becomes 0.001, while the sign is kept so that a mirrored thing
                // stays mirrored.
                double factor = pose["scale"] * pose[name];
                return std::copysign(std::max(std::abs(factor), 0.001), factor);
            };
            // SVG applies the rightmost step first: pivot to the origin, scale, turn, then back
            // with the shift added. With pivot 10 10 and scale 2, the point 12 10 goes to 2 0, 4 0
            // and 14 10. Being added at the end, a move acts inside the element's own transform,
            // and a second move inside the first.
            attributes["transform"] += " translate(" + numbersAsText({pivot[0] + pose["x"], pivot[1] + pose["y"]}) +
                                       ") rotate(" + numbersAsText({pose["turn"]}) + ") scale(" +
                                       numbersAsText({side("wide"), side("tall")}) + ") translate(" +
                                       numbersAsText({-pivot[0], -pivot[1]}) + ")";
        }
    }

    // The name is the tag to write, which differs from the source's for <use> and <switch>. The
    // steps build on each other: moves change attributes, shading is judged by the moved opacity,
    // and paints are settled before anything below is drawn.
    std::string element(Scope scope, const std::string& name) {
        Attributes attributes;
        for (auto* attribute = scope.element->FirstAttribute(); attribute; attribute = attribute->Next())
            attributes[attribute->Name()] = attribute->Value();
        // These steer the composing and are read straight from the source element where they are
        // needed.
        for (const char* done : {"when", "unless", "colors", "viewBox", "xmlns"}) attributes.erase(done);
        // Colours inside a style would escape the lookup by name and the line art.
        if (attributes.contains("style")) scope.fail("write attributes in place of a style");
        std::string id = take(attributes, "id");
        if (!scope.isDefinition && without_.contains(id)) return "";
        // Once true it holds for everything below, as the children get a copy of this scope.
        scope.isChosen |= only_.contains(id) || (!id.empty() && id == scope.part);
        notePart(scope, id);
        move(scope, attributes);
        if (lineArt_ && !scope.isDefinition && isShading(scope, attributes)) return "";

        // Paints are handed down as names and not written on the group, because shape() needs the
        // colour itself to work out its gradient and outline.
        if (attributes.contains("fill")) scope.fill = take(attributes, "fill");
        if (attributes.contains("stroke")) scope.stroke = take(attributes, "stroke");
        const double ownLine = scope.number(take(attributes, "stroke-width"), scope.line);
        // A width from a <use> replaces that of the drawing's outermost element alone. The flag is
        // cleared here, so elements further in can still set their own.
        if (!std::exchange(scope.hasGivenLine, false)) scope.line = ownLine;
        // Covers such attributes as "stop-color" and "clip-path", whose values also have to be
        // looked up or given new ids.
        for (auto& [key, value] : attributes)
            if (key.ends_with("-color") || value.starts_with("url(")) value = paint(scope, value);
        std::string mirror = take(attributes, "mirror"), text;
        if (std::string_view(scope.element->Name()) == "use")
            text = use(scope, attributes);
        else if (!Shapes.contains(name))
            text = tag(name, attributes, children(scope));
        else if (scope.isChosen)
            text = shape(scope, name, attributes);
        // The element is kept and a mirrored copy added, with the axis in the parent's
        // coordinates. For a mirror at 50 the matrix shifts by 100, so x = 20 lands on 80. The
        // text holds no ids, so writing it twice causes no clash.
        if (mirror.empty()) return text;
        return text + transformed("matrix(-1 0 0 1 " + numbersAsText({2 * scope.number(mirror, 0), 0}) + ")", text);
    }

    void notePart(Scope& scope, const std::string& id) {
        // Parts are listed in drawing order, each once, and also when "only=" leaves them undrawn.
        // The drawing itself is no part.
        if (id.empty() || scope.isDefinition || isDrawing(*scope.element)) return;
        if (!std::exchange(scope.isInPart, true) && std::ranges::count(parts_, id) == 0) parts_.push_back(id);
    }

    // What can be seen through has no place in a picture to colour.
    static bool isShading(const Scope& scope, Attributes& attributes) {
        // Taking the opacity also drops a plain "1" from line art.
        return sharesAny({"shine", "shade", "blush"}, attributeOf(*scope.element, "class")) ||
               scope.number(take(attributes, "opacity"), 1) < 1;
    }

    std::string use(const Scope& scope, Attributes& attributes) {
        if (scope.depth > DeepestUse) scope.fail("a drawing uses itself");
        // The target starts with a copy of this scope, so words and colours reach into it.
        Scope used = target(take(attributes, "href"), scope);
        ++used.depth;
        double x = scope.number(take(attributes, "x"), 0), y = scope.number(take(attributes, "y"), 0);
        double wide = 1, tall = 1;
        const bool isWhole = isDrawing(*used.element);
        if (isWhole) {
            used.colors.erase("main");  // a bear in a blue car stays brown
            Box box = used.viewBox();
            wide = scope.number(take(attributes, "width"), 0) / box.width;
            tall = scope.number(take(attributes, "height"), 0) / box.height;
            // One missing side follows the other, and with neither the size stays as drawn. In a
            // box of 100 by 50, a width of -50 alone gives -0.5 and 0.5: mirrored, but not upside
            // down.
            if (wide == 0) wide = tall == 0 ? 1 : tall;
            if (tall == 0) tall = std::abs(wide);
            used.hasGivenLine = scope.element->Attribute("stroke-width");
            // The placement below will scale the line too, so it is divided first. A width of 3 at
            // scale 0.5 is drawn as 6 and seen as 3.
            if (used.hasGivenLine) used.line = scope.line / tall;
        }
        give(split(take(attributes, "with")), scope, used);
        used.part = take(attributes, "only");
        // Shapes wait until element() meets the wanted id. A <use> that is itself not chosen
        // doesn't become so here.
        used.isChosen &= used.part.empty();
        std::string name = used.element->Name();
        std::string content = isWhole ? drawing(used) : element(used, Groups.contains(name) ? "g" : name);
        if (x != 0 || y != 0 || wide != 1 || tall != 1)
            attributes["transform"] += " matrix(" + numbersAsText({wide, 0, 0, tall, x, y}) + ")";
        return attributes.empty() ? content : tag("g", attributes, content);  // a clip path can hold no group
    }

    // A shape gets the house's look unless it names a stroke: lit from above, and outlined in a darker tone.
    std::string shape(const Scope& scope, const std::string& name, Attributes& attributes) {
        // Empty for "none", "sky to white" and url(#id), which are painted as they are written.
        const std::optional<Ink> ink = scope.findColor(scope.fill);
        const bool isDark = scope.fill == "black";
        const bool isFlat = !scope.stroke.empty() || !ink || isDark;
        std::string fill = isFlat ? paint(scope, scope.fill) : gradient(ink->lighter(0.16), ink->darker(0.04));
        std::string stroke = "none";
        if (!scope.stroke.empty())
            stroke = paint(scope, scope.stroke);
        else if (!isFlat)
            stroke = ink->darker(0.45).hex();
        const bool isLine = sharesAny({"line"}, attributeOf(*scope.element, "class"));
        // A line would vanish without a stroke. "black" is looked up by name, so a drawing's own
        // black counts.
        if (isLine && (scope.stroke.empty() || stroke == "none")) stroke = scope.color("black").hex();
        const bool isBlackAndWhite = lineArt_ && !scope.isDefinition;
        if (isBlackAndWhite) {
            // Black areas such as pupils stay filled and other paints turn white. An area that
            // isn't black gets an outline even if its stroke was "none", or it would be lost on
            // white paper.
            if (fill != "none") fill = isDark ? "#000" : "#fff";
            if (!isDark || stroke != "none") stroke = "#000";
        }
        const std::string content = children(scope);
        // It overwrites the shared attributes on each call, but withCheapOpacity() works on a
        // copy, so a second call still finds the opacity.
        auto painted = [&](const std::string& inside, const std::string& rim, double line) {
            attributes["fill"] = inside;
            attributes["stroke"] = rim;
            attributes["stroke-width"] = numbersAsText({line});
            return tag(name, withCheapOpacity(attributes), content);
        };
        double thick = scope.number(take(attributes, "thick"), 0);
        if (thick <= 0) return painted(fill, stroke, scope.line);
        // A thick line is two strokes, the outline below. A gradient can't lie on a level line.
        std::string below = painted("none", stroke, thick + scope.line);
        return below + painted("none", ink && !isBlackAndWhite ? ink->hex() : fill,
                               stroke == "none" ? thick : std::max(0.0, thick - scope.line));
    }

    // For each element with an opacity librsvg clears and blends a layer as large as the whole picture. A shape with
    // only one paint looks the same when that paint is see-through. Classes have paints of their own.
    static Attributes withCheapOpacity(Attributes attributes) {
        const bool isLine = attributes.contains("class") && attributes["class"] == "line";
        const bool hasOnePaint = isLine || attributes["fill"] == "none" || attributes["stroke"] == "none";
        // An opacity for one paint would have to be multiplied with the general one, so such
        // shapes are left as they are.
        const bool hasOtherOpacity = attributes.contains("fill-opacity") || attributes.contains("stroke-opacity") ||
                                     (attributes.contains("class") && !isLine);
        if (attributes.contains("opacity") && hasOnePaint && !hasOtherOpacity)
            attributes["stroke-opacity"] = attributes["fill-opacity"] = take(attributes, "opacity");
        return attributes;
    }

    // A colour, "sky to white" or "url(#id)", as SVG has it.
    std::string paint(const Scope& scope, const std::string& value) {
        if (value == "none") return value;
        if (value.starts_with("url(#") && value.ends_with(')')) {
            if (scope.depth > DeepestUse) scope.fail("a definition uses itself");
            // For "url(#id)" this cuts out "#id" with its mark, which keeps target() in the same
            // file.
            Scope defined = target(value.substr(4, value.size() - 5), scope);
            // Clip paths and masks have to be complete even where the part that uses them wasn't
            // chosen. A stroke of "none" also keeps their shapes flat.
            defined.isDefinition = defined.isChosen = true;
            defined.fill = "black";
            defined.stroke = "none";
            ++defined.depth;
            return define(element(defined, defined.element->Name()));
        }
        std::vector<std::string> words = split(value);
        if (words.size() == 3 && words[1] == "to") return gradient(scope.color(words[0]), scope.color(words[2]));
        return scope.color(value).hex();
    }

    std::string gradient(Ink upper, Ink lower) {
        // Runs from top to bottom of the shape that it fills. The first stop has no offset and so
        // lies at 0.
        return define(tag("linearGradient", {{"x2", "0"}, {"y2", "1"}},
                          tag("stop", {{"stop-color", upper.hex()}}, "") +
                              tag("stop", {{"offset", "1"}, {"stop-color", lower.hex()}}, "")));
    }

    // Ids are given anew, so that those of different files never meet.
    std::string define(std::string text) {
        // Equal definitions share one id, so many shapes in one colour need a single gradient. The
        // number is the count before the new entry, starting with "d0".
        auto [entry, isNew] = definitionIds_.try_emplace(text, "d" + std::to_string(definitionIds_.size()));
        // The id goes right behind the tag's name, so the text must start with an element. The
        // map's key stays without it, or equal texts would no longer match.
        if (isNew) definitions_ += text.insert(text.find_first_of(" >"), " id='" + entry->second + "'");
        return "url(#" + entry->second + ")";
    }

    SvgDrawings& drawings_;
    const Frame frame_;
    const bool lineArt_;
    Names only_, without_;
    std::vector<std::string> parts_;
    // Both hold entries with their kind, like part "leg", so a word and a part of the same name
    // aren't mixed up.
    Names asked_, known_;  // words, parts and colours: a misspelt one would else change nothing, unnoticed
    std::set<const SvgFile*> metFiles_;
    std::string definitions_;
    std::map<std::string, std::string> definitionIds_;
};

}  // namespace

ComposedSvg composeSvg(SvgDrawings& drawings, const std::string& order, Frame frame, bool lineArt) {
    return Composer(drawings, frame, lineArt).compose(order);
}

// Separators in a row count as one, and those at the ends are dropped, so no piece is ever empty
// and blank text gives no pieces.
std::vector<std::string> split(std::string_view text, std::string_view separators) {
    std::vector<std::string> pieces;
    for (auto begin = text.find_first_not_of(separators); begin != std::string_view::npos;) {
        auto end = text.find_first_of(separators, begin);
        pieces.emplace_back(text.substr(begin, end - begin));
        begin = text.find_first_not_of(separators, end);
    }
    return pieces;
}

// Missing and empty give the same result; where the difference matters, ask Attribute() itself.
std::string attributeOf(const XMLElement& element, const char* name) {
    const char* value = element.Attribute(name);
    return value ? value : "";
}

// Rounding to float gives short text: 0.1 + 0.2 is written as 0.3 and not with 17 digits. to_chars
// also ignores the locale, so the decimal sign is always a point.
std::string numbersAsText(std::initializer_list<double> numbers) {
    std::string text;
    for (double number : numbers) {
        char digits[32];
        if (!text.empty()) text += ' ';
        text.append(digits, std::to_chars(digits, std::end(digits), float(number)).ptr);
    }
    return text;
}

}  // namespace desktop
