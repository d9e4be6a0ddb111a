/*
 * Turns the strokes of a character in an SVG file into a picture to trace and into a list of
 * points to trace along. Both begin with readCharacter(), which turns the path into lines of
 * points and applies the words after its name. drawStrokes() paints the thick lines from the path
 * as written and uses the points only to place guides. modelOfStrokes() spaces the points evenly,
 * trims the last stroke where it meets earlier paint, and writes them as JSON with y pointing up.
 */
#include "desktop/Strokes.h"

#include "desktop/SvgFile.h"
#include "engine/geometry.h"

#include <numbers>
#include <sstream>

namespace desktop {
namespace {

using engine::Point;
using Stroke = std::vector<Point>;  // a dot has one point

// --- reading a path

constexpr int CurveSteps = 60;

// Adds a cubic Bézier curve as 60 short lines. The start is in the stroke already, so steps begin
// at 1, and the last one lands exactly on the end. The start is copied because a growing vector
// would leave a reference dangling.
void addCurve(Stroke& stroke, Point control1, Point control2, Point to) {
    const Point from = stroke.back();
    for (int step = 1; step <= CurveSteps; ++step) {
        const float t = float(step) / CurveSteps, u = 1 - t;
        stroke.push_back(from * (u * u * u) + control1 * (3 * u * u * t) + control2 * (3 * u * t * t) +
                         to * (t * t * t));
    }
}

// Worked out on a circle of radius 1, to which the upright ellipse is squeezed.
void addArc(Stroke& stroke, Point radii, bool isLarge, bool isClockwise, Point to) {
    constexpr float Turn = 2 * std::numbers::pi_v<float>;
    auto squeezed = [radii](Point point) { return Point{point.x / radii.x, point.y / radii.y}; };
    const Point start = squeezed(stroke.back()), half = (squeezed(to) - start) / 2;
    // How far the center lies from the middle of the chord, as a multiple of half the chord. From
    // (0, 0) to (10, 0) with radii of 10, half is 0.5 long, so this is the root of 3 and the
    // center lies 0.866 aside. Radii too short to reach give a negative number, which becomes 0:
    // the center is then the middle, and the circle grows to fit.
    const float aside = std::sqrt(std::max(1 / (half.length() * half.length()) - 1, 0.f));
    const Point center = start + half + Point{-half.y, half.x} * (isLarge == isClockwise ? -aside : aside);
    const float first = (start - center).angle();
    float sweep = (squeezed(to) - center).angle() - first;
    // The difference of two angles may go the wrong way round, and a full turn puts it right. In
    // the example, with the large clockwise arc, it goes from 120 to 60 degrees: -60 becomes 300.
    // For the small counterclockwise arc -60 stays.
    if (isClockwise != (sweep > 0)) sweep += isClockwise ? Turn : -Turn;
    for (int step = 1; step <= CurveSteps; ++step) {
        const float angle = first + sweep * float(step) / CurveSteps;
        // The distance to the start is used in place of 1, because the circle is larger when the
        // radii were too short.
        const Point point = center + Point{std::cos(angle), std::sin(angle)} * (start - center).length();
        stroke.push_back({point.x * radii.x, point.y * radii.y});
    }
}

// Reads a small part of the SVG path language: capital letters only, numbers parted by spaces and
// not commas, and a letter before each set of numbers, since whatever follows a set is read as the
// next command.
std::vector<Stroke> readPath(const SvgFile& file, const tinyxml2::XMLElement& path) {
    std::istringstream text(attributeOf(path, "d"));
    auto number = [&] {
        float value = 0;
        if (!(text >> value)) file.fail(path, "a number is missing in its strokes");
        return value;
    };
    // Braces make C++ read x before y; as arguments of a function the order would be open.
    auto point = [&] { return Point{number(), number()}; };
    std::vector<Stroke> strokes;
    for (char command; text >> command;) {
        if (command == 'M') strokes.emplace_back();
        // A path that doesn't begin with M has no stroke to add to, so reading stops and the check
        // at the end reports it.
        if (strokes.empty()) break;
        Stroke& stroke = strokes.back();
        if (command == 'M' || command == 'L') {
            stroke.push_back(point());
        } else if (command == 'H') {
            stroke.push_back({number(), stroke.back().y});
        } else if (command == 'V') {
            stroke.push_back({stroke.back().x, number()});
        } else if (command == 'C') {
            // The control points get names first, because the order in which arguments are worked
            // out isn't fixed.
            const Point control1 = point(), control2 = point();
            addCurve(stroke, control1, control2, point());
        } else if (command == 'A') {
            const Point radii = point();
            const float rotation = number(), isLarge = number(), isClockwise = number();
            const Point to = point();
            if (rotation != 0 || radii.x <= 0 || radii.y <= 0 || to == stroke.back())
                file.fail(path, "an arc of a stroke is upright, has two radii, and ends elsewhere");
            addArc(stroke, radii, isLarge != 0, isClockwise != 0, to);
        } else {
            file.fail(path, "strokes are written with M, L, H, V, C and A only");
        }
    }
    if (strokes.empty()) file.fail(path, "it has no strokes");
    return strokes;
}

// The same line in points that lie about so far apart. Its ends and its corners stay.
Stroke evenlySpaced(const Stroke& line, float spacing) {
    // A bend of more than about 37 degrees counts as a corner.
    constexpr float CornerCosine = 0.8f;
    Stroke spaced{line.front()};
    float walked = 0;  // since the last point
    for (std::size_t i = 1; i < line.size(); ++i) {
        const Point way = line[i] - line[i - 1];
        const float length = way.length();
        // The way left over from the last piece counts here. With spacing 3 and straight pieces of
        // 4 and 5, the first gives a point at 3 and leaves 1, so the second gives points 2 and 5
        // along it: 3, 6 and 9 in all.
        float next = spacing - walked;
        for (; next <= length; next += spacing) spaced.push_back(line[i - 1] + way * (next / length));
        walked = length - (next - spacing);
        // After the last piece the line is taken to turn straight back, which makes its end a
        // corner, so it is kept.
        const Point onward = i + 1 < line.size() ? line[i + 1] - line[i] : -way;
        if (way.x * onward.x + way.y * onward.y < CornerCosine * length * onward.length()) {
            // A point less than half a spacing before the corner is dropped in favour of the
            // corner, but the first point of the line stays.
            if (walked < spacing / 2 && spaced.size() > 1) spaced.pop_back();
            spaced.push_back(line[i]);
            walked = 0;
        }
    }
    return spaced;
}

struct Character {
    std::vector<Stroke> strokes;
    std::string path;  // as it was written
    engine::Size box;
    float penWidth = 0;
    std::vector<float> lines;  // how far down the writing lines lie
    bool hasGreyLine = false;  // in place of the guides
};

// An order is a file, # and an id, then optional words: "bare" drops the writing lines, "trail"
// puts a grey line in place of the guides, and "pen=12" overrides the width in the file. Other
// words are faults.
Character readCharacter(SvgDrawings& drawings, const std::string& orderWithWords) {
    std::istringstream words(orderWithWords);
    std::string order;
    words >> order;
    const std::size_t hash = std::min(order.find('#'), order.size());
    const SvgFile& file = drawings.file(order.substr(0, hash));
    const tinyxml2::XMLElement &root = file.find(""), &path = file.find(order.substr(std::min(hash + 1, order.size())));
    Character character{readPath(file, path), attributeOf(path, "d")};
    float origin = 0;
    // The first two numbers are read and dropped: coordinates are used as if the box began at 0 0.
    std::istringstream(attributeOf(root, "viewBox")) >> origin >> origin >> character.box.width >> character.box.height;
    character.penWidth = root.FloatAttribute("stroke-width");
    if (character.box.height <= 0 || character.penWidth <= 0) file.fail(root, "it needs a viewBox and a stroke-width");
    // The writing lines belong to the element around the path, so characters in one group can
    // share them.
    std::istringstream lines(attributeOf(*path.Parent()->ToElement(), "data-lines"));
    for (float y; lines >> y;) character.lines.push_back(y);
    for (std::string word; words >> word;) {
        constexpr std::string_view Pen = "pen=";
        if (word == "bare")
            character.lines.clear();
        else if (word == "trail")
            character.hasGreyLine = true;
        else if (!word.starts_with(Pen) || !(std::istringstream(word.substr(Pen.size())) >> character.penWidth))
            file.fail(path, "strokes don't know the word " + word);
    }
    return character;
}

// --- the picture

constexpr const char *Outline = "#4a5486", *WritingLine = "#9fcdea", *Guide = "#97a3cf", *Go = "#35b36a";
constexpr const char* Later = "#7c88c4";     // "the green dot" is only where the character begins
constexpr const char* Start = "#4dff6e";     // bright enough for a board that tints the character grey
constexpr const char* GreyLine = "#c8c8c8";  // the grey that a quiz sprite looks for

void drawWritingLines(std::ostream& svg, const Character& character) {
    for (std::size_t i = 0; i < character.lines.size(); ++i) {
        // The second line of the list is dashed, the others are solid.
        svg << "<path d='M1 " << character.lines[i] << " H" << character.box.width - 1 << "' stroke='" << WritingLine
            << "' stroke-width='1.6'" << (i == 1 ? " stroke-dasharray='5 6'" : "") << "/>";
    }
}

// Begins a group whose origin lies on a point of the stroke, and whose x axis points along it.
void turnAlong(std::ostream& svg, const Stroke& stroke, std::size_t i) {
    // There must be a point after i, and the caller has to close the group.
    const float degrees = (stroke[i + 1] - stroke[i]).angle() * 180 / std::numbers::pi_v<float>;
    svg << "<g transform='translate(" << stroke[i].x << ' ' << stroke[i].y << ") rotate(" << degrees << ")'>";
}

// A numbered spot where each stroke begins, and from there dots and arrows. Paint will cover the earlier strokes,
// so each mark keeps clear of them: a start that they hide moves on along its stroke.
void drawGuides(std::ostream& svg, const Character& character) {
    // Works in three rounds: it settles all starts, then places the marks, then draws the numbered
    // spots on top. The marks have to wait for the first round because they keep clear of the
    // starts of later strokes too.
    constexpr float StartRadius = 10;
    constexpr std::size_t MarksApart = 10, ArrowEvery = 4;  // points of a stroke; marks
    Stroke written, starts;
    auto isClear = [](Point point, const Stroke& others, float room) {
        return std::ranges::none_of(others, [&](Point other) { return other.distanceTo(point) < room; });
    };
    std::vector<std::pair<Stroke, std::size_t>> strokes;  // each with the index of its start
    for (const Stroke& line : character.strokes) {
        const Stroke stroke = evenlySpaced(line, 1);
        std::size_t start = 0;
        // With a pen of 20 a start has to be 19 away from earlier strokes. If no point is that far
        // off, the search ends at the last one.
        while (start + 1 < stroke.size() && !isClear(stroke[start], written, character.penWidth / 2 + StartRadius - 1))
            ++start;
        starts.push_back(stroke[start]);
        strokes.emplace_back(stroke, start);
        // Added only after the start is chosen, or the stroke would hide its own start.
        written.insert(written.end(), stroke.begin(), stroke.end());
    }

    Stroke marks;
    for (const auto& [stroke, start] : strokes) {
        std::size_t count = 0;
        for (std::size_t i = start; i + 1 < stroke.size(); i += MarksApart) {
            // Marks stay 16 from the middle of any start, so the first candidate, which is the
            // start itself, drops out. They also stay 8 from each other, so a stroke that runs
            // back over itself isn't marked twice.
            if (!isClear(stroke[i], starts, StartRadius + 6) || !isClear(stroke[i], marks, MarksApart - 2)) continue;
            marks.push_back(stroke[i]);
            turnAlong(svg, stroke, i);
            // Only marks that are drawn count, so the first, the fifth and the ninth of a stroke
            // are arrows, even if candidates between them were skipped.
            if (count++ % ArrowEvery == 0)
                svg << "<path d='M-2.5 -5 L2.5 0 L-2.5 5' stroke='" << Go << "' stroke-width='3'/></g>";
            else
                svg << "<circle r='1.8' fill='" << Guide << "'/></g>";
        }
    }
    // The text is set 5 lower than the middle because SVG places it by its baseline.
    for (std::size_t i = 0; i < starts.size(); ++i) {
        svg << "<circle cx='" << starts[i].x << "' cy='" << starts[i].y << "' r='" << StartRadius << "' fill='"
            << (i == 0 ? Start : Later) << "' stroke='" << (i == 0 ? Outline : "none")
            << "' stroke-width='1.5'/><text x='" << starts[i].x << "' y='" << starts[i].y + 5 << "' fill='"
            << (i == 0 ? Outline : "#fff") << "' font-family='Quicksand' "
            << "font-weight='bold' font-size='15' text-anchor='middle'>" << i + 1 << "</text>";
    }
}

}  // namespace

PlainSvg drawStrokes(SvgDrawings& drawings, const std::string& order) {
    constexpr float OutlineWidth = 2.6f, GreyLineWidth = 3;
    const Character character = readCharacter(drawings, order);
    std::ostringstream svg;
    svg << "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 " << character.box.width << ' ' << character.box.height
        << "' fill='none' stroke-linecap='round' stroke-linejoin='round'>";
    drawWritingLines(svg, character);
    auto drawPath = [&](const char* color, float width) {
        svg << "<path d='" << character.path << "' stroke='" << color << "' stroke-width='" << width << "'/>";
    };
    // Later paths cover earlier ones. With a pen of 20 the outline is 25.2 wide and the white 19,
    // which leaves a rim of 3.1 on each side.
    drawPath(Outline, character.penWidth + 2 * OutlineWidth);
    drawPath("#fff", character.penWidth - 1);  // paint as wide as the pen leaves no white rim
    if (character.hasGreyLine)
        drawPath(GreyLine, GreyLineWidth);
    else
        drawGuides(svg, character);
    svg << "</svg>";
    return {svg.str(), character.box.width, character.box.height};
}

// --- the model

std::string pictureOfModel(std::string_view path) {
    // "json/tracing_data/abc/a.json" becomes "common/tracing/abc/a.png", with or without the
    // leading "json/". Any other path gives an empty text.
    constexpr std::string_view Folder = "tracing_data/", Ending = ".json";
    if (path.starts_with("json/")) path.remove_prefix(std::string_view("json/").size());
    if (!path.starts_with(Folder) || !path.ends_with(Ending)) return {};
    path.remove_prefix(Folder.size());
    path.remove_suffix(Ending.size());
    return "common/tracing/" + std::string(path) + ".png";
}

// Where the last stroke runs into paint that is there already, as a crossbar into a leg, a child stops at its edge.
void endAtPaint(Stroke& model, float spacing, float penWidth) {
    const auto isPainted = [&] {
        // The last two pen widths of the line are left out, or the stroke's own tail would count
        // as paint. With a pen of 20 and spacing 3 that is 14 points. Once no more points than
        // that remain there is nothing to compare with, so the model never runs empty.
        const auto nearby = std::min(std::ptrdiff_t(2 * penWidth / spacing) + 1, std::ssize(model));
        return std::any_of(model.begin(), model.end() - nearby,
                           [&](Point earlier) { return earlier.distanceTo(model.back()) < penWidth / 4; });
    };
    while (isPainted()) model.pop_back();
}

std::optional<std::string> modelOfStrokes(SvgDrawings& drawings, const PictureRow& row) {
    constexpr std::string_view Kind = "strokes ";
    constexpr float Spacing = 3;
    // The quizzes let off the last twelve points. With the end repeated, that is a short way, and never a dot.
    constexpr std::size_t LetOff = 12;
    // Only a row with strokes as its single layer has a model.
    if (row.layers.size() != 1 || !row.layers[0].draw.starts_with(Kind)) return std::nullopt;
    const Character character = readCharacter(drawings, row.layers[0].draw.substr(Kind.size()));
    const engine::Size box = character.box;
    // A row may ask for another size, by its longer side.
    const float scale = row.width > 0 ? float(std::max(row.width, row.height)) / std::max(box.width, box.height) : 1;

    // Declared outside the loop, because the last stroke is still needed after it.
    Stroke model, stroke;
    for (const Stroke& line : character.strokes) {
        // Divided by the scale, so that the points lie 3 apart after scaling: at scale 2 they are
        // taken every 1.5.
        stroke = evenlySpaced(line, Spacing / scale);
        model.insert(model.end(), stroke.begin(), stroke.end());
    }
    // A final dot is left alone, as it has no way along which it could be shortened.
    if (stroke.size() > 1) endAtPaint(model, Spacing / scale, character.penWidth);
    // After a line its end is repeated 6 times, so the last twelve points hold 6 real ones, about
    // 15 units of the way. A dot is repeated 11 times, which makes twelve points in all.
    model.insert(model.end(), stroke.size() == 1 ? LetOff - 1 : LetOff / 2, model.back());

    std::ostringstream json;
    const char* separator = R"({"points":[)";
    for (Point point : model) {
        // The first round writes the opening of the JSON in place of a comma. SVG counts y
        // downwards and the model upwards: in a box 100 high at scale 2, a y of 30 becomes 140.
        json << std::exchange(separator, ",") << R"({"x": )" << point.x * scale << R"(, "y": )"
             << (box.height - point.y) * scale << '}';
    }
    return json.str() + "]}";
}

}  // namespace desktop
