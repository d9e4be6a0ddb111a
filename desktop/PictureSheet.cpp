/*
 * Draws the pictures that a `--pictures` command asks for and lays them out on contact sheets,
 * written as PNG files. showPictures takes the options out of the arguments, Sheet::add turns the
 * rest into items, keepOnly thins these out, and write makes cells of them for writeSheets to
 * place. That order matters, as the zoom depends on how many items are left. A picture that can't
 * be drawn becomes a cell of red text and makes the exit status 1, while a fault in the arguments
 * or in writing a file ends the run.
 */
#include "desktop/PictureSheet.h"

#include "desktop/Drawings.h"
#include "desktop/EmojiList.h"
#include "desktop/Glyphs.h"
#include "desktop/PictureFault.h"
#include "engine/typesetting.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>

namespace desktop {
namespace {

namespace fs = std::filesystem;

// In pixels. A sheet that grows higher goes on in a further file.
constexpr double SheetWidth = 1600, SheetHeight = 1500, Gap = 10, LabelHeight = 46, NarrowestCell = 124;
// Limits how many frames of a film a .json argument puts on the sheet.
constexpr int MostFrames = 8;
// A tenth of the size is enough to learn a picture's measures, or whether it can be drawn at all.
constexpr double RoughScale = 0.1;

// One picture still to be drawn. `isRow` tells a path that came from the rows from a bare drawing,
// as cellOf shortens the label of the former.
struct Item {
    std::string name;
    PictureAnswer answer;
    bool isRow = false;
};

// The defaults serve a picture that failed: no canvas, a width of 248 for the fault's text, and
// height 0, so that the text starts at the very top of the cell. `x` and `y` stay 0 until
// writeSheets places it.
struct Cell {
    std::string label;
    std::unique_ptr<Canvas> canvas;  // none when it can't be drawn
    double x = 0, y = 0, width = NarrowestCell * 2, height = 0;
};

// Rounds to one decimal, and "%g" drops a zero at the end: 12.26 gives "12.3", 12.04 gives "12".
std::string points(double number) {
    char text[32];
    std::snprintf(text, sizeof text, "%g", std::round(number * 10) / 10);
    return text;
}

// Gives just the size when the picture fills its whole area, else also where it stands. A place of
// 40x30 at x 10, y 20 in a whole of 100x80 gives "40x30 at 30,45 of 100x80": 45 is 80 - 20 - 15,
// as y is turned to count from below.
std::string measuresOf(const Picture& picture) {
    const Box& place = picture.place;
    std::string text = points(place.width) + "x" + points(place.height);
    if (place.width == picture.wholeWidth && place.height == picture.wholeHeight) return text;
    // As a game would place it: its middle, from the lower left corner.
    return text + " at " + points(place.x + place.width / 2) + "," +
           points(picture.wholeHeight - place.y - place.height / 2) + " of " + points(picture.wholeWidth) + "x" +
           points(picture.wholeHeight);
}

// Draws cells that have their places already; `height` is where the lowest of them ends, label and
// gap included.
void writeSheet(const std::vector<Cell>& cells, double height, const std::string& file) {
    Canvas sheet(SheetWidth, height, 1);
    sheet.set({1, 1, 1});
    cairo_paint(sheet.cr);
    // Stays in scope to the end of the function, so it spans all the Pango work below.
    const engine::TypesettingTurn turn;
    PangoLayout* label = pango_cairo_create_layout(sheet.cr);
    PangoFontDescription* font = pango_font_description_from_string("Noto Sans 11px");
    pango_layout_set_font_description(label, font);
    // Paths are long and have no spaces, so a line may also break inside a word.
    pango_layout_set_wrap(label, PANGO_WRAP_WORD_CHAR);
    for (const Cell& cell : cells) {
        if (cell.canvas) {  // on grey, which shows its bounds and what is white
            // Takes the width of the surface and not of the cell, which may be wider to give the
            // label room.
            cairo_rectangle(sheet.cr, cell.x, cell.y, cairo_image_surface_get_width(cell.canvas->surface()),
                            cell.height);
            sheet.fill({0.78, 0.85, 0.84});
            cairo_set_source_surface(sheet.cr, cell.canvas->surface(), cell.x, cell.y);
            cairo_paint(sheet.cr);
        }
        sheet.set(cell.canvas ? Ink{} : Ink{0.8, 0, 0});
        // Pango counts in its own units, PANGO_SCALE to a pixel here.
        pango_layout_set_width(label, int(cell.width) * PANGO_SCALE);
        pango_layout_set_text(label, cell.label.c_str(), -1);
        cairo_move_to(sheet.cr, cell.x, cell.y + cell.height);
        pango_cairo_show_layout(sheet.cr, label);
    }
    // Freed before the file is written, so that the throw below leaks neither of them.
    pango_font_description_free(font);
    g_object_unref(label);
    if (cairo_surface_write_to_png(sheet.surface(), file.c_str()) != CAIRO_STATUS_SUCCESS)
        throw PictureFault(file + " can't be written");
    std::printf("%s\n", file.c_str());
}

// Fills rows from left to right and starts a new one when a cell would pass the right edge. With
// cells 300 wide, x goes 10, 320, 630, 940, 1250; the sixth would end at 1860 and so wraps.
void writeSheets(std::vector<Cell> cells, const fs::path& file) {
    std::vector<Cell> sheet;
    int number = 1;
    double x = Gap, y = Gap, bottom = Gap;
    // Writes what has gathered and starts afresh. For "pictures.png" the files are "pictures.png",
    // "pictures-2.png" and so on. It leaves `x` alone, which the loop has set back before it calls
    // this.
    auto finish = [&] {
        std::string name = file.stem().string() + (number == 1 ? "" : "-" + std::to_string(number)) + ".png";
        writeSheet(sheet, bottom, file.parent_path() / name);
        ++number;
        sheet.clear();
        y = bottom = Gap;
    };
    for (Cell& cell : cells) {
        if (x + cell.width > SheetWidth) {
            x = Gap;
            y = bottom;
            // Tested when a row begins, by its first cell. A taller one later in the row makes the
            // sheet higher instead, as `bottom` follows the tallest and becomes the sheet's
            // height.
            if (y + cell.height > SheetHeight) finish();
        }
        cell.x = x;
        cell.y = y;
        x += cell.width + Gap;
        bottom = std::max(bottom, y + cell.height + LabelHeight + Gap);
        sheet.push_back(std::move(cell));
    }
    // The last sheet holds at least one cell if there were any, as the loop adds a cell after each
    // finish. Sheet::write doesn't call this with none.
    finish();
}

// Gathers items from the arguments, then draws them all at once.
class Sheet {
public:
    Sheet() { rows_.read(content_ / "pictures"); }

    // Tells by the ending or the form what an argument is. The endings come first, then the three
    // list words, then anything with a space as a drawing; a single word that is left is looked up
    // among the emoji.
    void add(const std::string& what) {
        const fs::path file(what);
        if (file.extension() == ".json") {
            std::vector<std::string> paths = rows_.paths(nameIn("pictures", file), MostFrames);
            // Thrown on and not shown as a cell, so one wrong file name ends the run before
            // anything is drawn.
            if (paths.empty()) throw PictureFault("There are no rows in " + what);
            for (const std::string& path : paths) addPath(withExamples(path, rows_, painter_));
        } else if (file.extension() == ".svg") {
            // Without an argument, replace_extension takes the ending off: "dog.svg" becomes
            // "dog", the name by which the drawings are asked for their orders.
            std::string name = fs::path(nameIn("drawings", file)).replace_extension();
            for (const std::string& order : painter_.drawings().ordersOf(name)) addDrawing("svg " + order);
        } else if (file.extension() == ".png" || file.extension() == ".jpg") {
            addPath(what);
        } else if (what == "shapes" || what == "scenes" || what == "signs") {
            // The list's word without its last letter is the first word of the order: "shapes"
            // gives "shape star".
            for (const auto& drawing : what == "shapes" ? shapes() : what == "signs" ? signs() : sceneries())
                addDrawing(what.substr(0, what.size() - 1) + " " + std::string(drawing.name));
        } else if (what.find(' ') != std::string::npos) {
            addDrawing(what);
        } else {
            std::vector<std::string> names = emojiAbout(what);
            // A word that is itself the name of an emoji goes first, unless the search has found
            // it already.
            if (!emojiFor(what).empty() && !std::ranges::count(names, what)) names.insert(names.begin(), what);
            std::string list;
            for (const std::string& name : names) {
                addDrawing("emoji " + name);
                list += (list.empty() ? "" : ", ") + name + " " + emojiFor(name);
            }
            std::printf("%s: %s\n", what.c_str(), names.empty() ? "no emoji" : list.c_str());
        }
    }

    // Compares the item's full name, not its short label. An empty text is found in every name, so
    // without `--only` all items stay.
    void keepOnly(const std::string& text) {
        std::erase_if(items_, [&](const Item& item) { return item.name.find(text) == std::string::npos; });
    }

    // False when something has a slip.
    bool write(const fs::path& file) {
        std::vector<Cell> cells;
        for (const Item& item : items_) cells.push_back(cellOf(item));
        // Must come before the cells are moved away in the next line.
        bool isWhole = std::ranges::all_of(cells, [](const Cell& cell) { return cell.canvas != nullptr; });
        if (!cells.empty()) writeSheets(std::move(cells), file);
        // Having nothing to show counts as a failure too, as does a slip in any row file, even one
        // that no item uses.
        return isWhole && !items_.empty() && rows_.slips().empty();
    }

private:
    // A file is named by its path, or as it is called in its folder of the content.
    std::string nameIn(const char* folder, const fs::path& file) const {
        // A path that exists, as seen from the working folder, is made relative to the content's
        // folder; anything else is taken to be such a name already.
        return fs::exists(file) ? fs::relative(file, content_ / folder) : file;
    }

    // A path that the rows answer only by a guess gets a fault, and one whose row says it is
    // absent makes no item.
    void addPath(const std::string& path) {
        PictureAnswer answer = rows_.find(path);
        if (answer.guessed) answer.fault = "it has no row";
        if (!answer.row.absent) items_.push_back({path, std::move(answer), true});
    }

    // One that moves is shown in a few frames.
    void addDrawing(const std::string& drawing) {
        constexpr int Frames = 4;
        std::string before;
        for (int index = 0; index < Frames; ++index) {
            PictureAnswer answer{.row = {.layers = {{drawing}}}, .frame = {index, Frames}};
            std::string recipe;
            try {
                recipe = painter_.recipe(answer, "");
            } catch (const PictureFault&) {  // its cell will tell
            }
            // Frames whose recipe equals that of the frame before are left out, so a still drawing
            // appears once. One with a fault has an empty recipe each time and also gives a single
            // item.
            if (index == 0 || recipe != before) items_.push_back({drawing, answer});
            before = recipe;
        }
    }

    // Draws twice: roughly to learn the size, then at the scale that suits it. With up to 8 items
    // the limits are 780 by 510, so a picture of 676x320 gets the scale 780 / 676, about 1.15, and
    // a cell of 780 by 369. No picture can thus be wider than a sheet.
    Cell cellOf(const Item& item) {
        // The fewer there are, the larger they are shown.
        const double zoom = items_.size() <= 8 ? 3 : items_.size() <= 40 ? 2 : 1.4;
        const double widest = 260 * zoom, highest = 170 * zoom;
        try {
            Box size = painter_.draw(item.answer, item.name, RoughScale).place;
            double scale = std::min({zoom, widest / size.width, highest / size.height});
            Picture picture = painter_.draw(item.answer, item.name, scale);
            std::string measures = measuresOf(picture);
            // Those that are cut also have their measures printed, where they can be copied from.
            if (!item.answer.row.cut.empty()) std::printf("%s: %s\n", item.name.c_str(), measures.c_str());
            fs::path path(item.name);
            // A row's path is cut down to its folder and name:
            // "activities/popping_balls/ball_up/ball_u_1.png" becomes "ball_up/ball_u_1".
            std::string name = item.isRow ? (path.parent_path().filename() / path.stem()).string() : item.name;
            return {.label = name + "\n" + measures,
                    .canvas = std::move(picture.canvas),
                    .width = std::max(NarrowestCell, std::round(size.width * scale)),
                    .height = std::round(size.height * scale)};
        } catch (const PictureFault& fault) {
            std::printf("Missing content: picture %s can't be drawn: %s\n", item.name.c_str(), fault.what());
            return {.label = item.name + ": " + fault.what()};
        }
    }

    // Stands before `painter_`, whose initializer reads it; members are set up in the order they
    // are declared.
    const fs::path content_ = CONTENT_FOLDER;
    PictureRows rows_;
    Painter painter_{content_ / "drawings"};
    std::vector<Item> items_;
};

// Each way of filling the free blanks, until one is accepted.
template <class F>
std::optional<std::string> firstExample(const std::string& path, const F& accepts) {
    // Fills the first blank, in all the places where it stands, and calls itself for the next.
    // "ball_{0}.png" is tried as "ball_1.png", "ball_0.png", "ball_dog.png" and so on. Three
    // characters are a whole blank, since the free ones have a single digit.
    auto open = path.find('{');
    if (open == std::string::npos) return accepts(path) ? std::optional(path) : std::nullopt;
    const std::string blank = path.substr(open, 3);
    for (std::string_view example : {"1", "0", "dog", "star", "square", "red", "home", "meadow"}) {
        std::string filled = path;
        for (auto at = open; at != std::string::npos; at = filled.find(blank))
            filled.replace(at, blank.size(), example);
        if (auto found = firstExample(filled, accepts)) return found;
    }
    return std::nullopt;
}

}  // namespace

std::string withExamples(const std::string& path, const PictureRows& rows, Painter& painter) {
    // Looked up with its blanks still in it, "{0}" stands for itself. So a "{" is left in the
    // row's drawings just where they depend on the blank, and other paths can stay as they are.
    const PictureAnswer open = rows.find(path);
    auto hasBlank = [](const PictureLayer& layer) { return layer.draw.find('{') != std::string::npos; };
    if (!std::ranges::any_of(open.row.layers, hasBlank) && open.row.cut.find('{') == std::string::npos) return path;
    auto canBeDrawn = [&](const std::string& example) {
        try {
            PictureAnswer answer = rows.find(example);
            // A filled path may be answered by a more exact row, which would then be shown in
            // place of this one; hence the comparison of patterns.
            return answer.pattern == open.pattern && painter.draw(answer, example, RoughScale).canvas;
        } catch (const PictureFault&) {
            return false;
        }
    };
    // If no example works the path keeps its blanks.
    return firstExample(path, canBeDrawn).value_or(path);
}

int showPictures(std::vector<std::string> arguments) {
    if (arguments == std::vector<std::string>{"--emoji"}) return listEmoji(CONTENT_FOLDER);
    // Takes an option and its value out of the arguments, so that what remains is what to show.
    // Gives an empty text when the option isn't there.
    auto option = [&](const char* name) {
        auto found = std::ranges::find(arguments, name);
        if (arguments.end() - found < 2) return std::string();
        std::string value = found[1];
        arguments.erase(found, found + 2);
        return value;
    };
    const std::string shot = option("--shot"), only = option("--only");
    try {
        if (arguments.empty()) throw PictureFault("--pictures takes a file, a drawing or a word");
        Sheet sheet;
        for (const std::string& what : arguments) sheet.add(what);
        sheet.keepOnly(only);
        // Beside the program, so that each checkout has its own.
        fs::path usual = fs::read_symlink("/proc/self/exe").replace_filename("pictures.png");
        return sheet.write(shot.empty() ? usual : fs::path(shot)) ? 0 : 1;
    } catch (const PictureFault& fault) {
        std::fprintf(stderr, "%s\n", fault.what());
        return 1;
    }
}

}  // namespace desktop
