// sheet FOLDER SCREENS...
// The second half of tools/sheet: lays the screens that the player's album has collected out on pages.
#include <pango/pangocairo.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace {

// Pixels. A row holds three wide screens, or four of 4:3.
constexpr int PageWidth = 1800, MostPageHeight = 1900, ScreenHeight = 320, Gap = 16;

using Picture = std::shared_ptr<cairo_surface_t>;

// width() is that of the shrunk picture, not of the file, and needs the picture to be set; read()
// does that last.
struct Screen {
    std::string story, caption, file;
    std::vector<std::string> words;
    Picture picture;
    int width() const { return cairo_image_surface_get_width(picture.get()); }
};

Picture newPicture(int width, int height) {
    // The pointer's deleter gives the surface back to cairo with the last copy of the Picture.
    return {cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height), cairo_surface_destroy};
}

Picture shrunk(const std::string& file) {
    const Picture whole(cairo_image_surface_create_from_png(file.c_str()), cairo_surface_destroy);
    // Brings all to one height: 1136 by 640 becomes 568 by 320. For a file that it can't read,
    // cairo gives a surface of height 0, and the 1 keeps the scale finite.
    const double scale = double(ScreenHeight) / std::max(cairo_image_surface_get_height(whole.get()), 1);
    Picture small = newPicture(int(cairo_image_surface_get_width(whole.get()) * scale), ScreenHeight);
    cairo_t* cr = cairo_create(small.get());
    cairo_scale(cr, scale, scale);
    cairo_set_source_surface(cr, whole.get(), 0, 0);
    cairo_paint(cr);
    cairo_destroy(cr);
    return small;
}

bool lookAlike(const Screen& a, const Screen& b) {
    constexpr int Noticeable = 40, MostChanged = 300;  // of a colour's 255; such values, of about half a million
    // Screens of different shapes never count as alike, and the loop below relies on equal sizes
    // to stay within both pictures.
    if (a.width() != b.width()) return false;
    const unsigned char *first = cairo_image_surface_get_data(a.picture.get()),
                        *second = cairo_image_surface_get_data(b.picture.get());
    int changed = 0;
    // RGB24 takes four bytes a pixel, and rows follow each other without gaps, so one index runs
    // through the whole picture. It stops at the 301st noticeable change, as the answer is certain
    // by then.
    for (int i = 0; i < a.width() * ScreenHeight * 4 && changed <= MostChanged; ++i)
        changed += std::abs(first[i] - second[i]) > Noticeable;
    return changed <= MostChanged;
}

std::vector<Screen> read(const std::string& folder) {
    std::vector<Screen> screens;
    std::ifstream index(folder + "/screens.txt");
    std::string story;
    // A line is a kind, a tab and the rest. For a screen, the rest is the file's name, a tab and
    // the caption; what was said goes to the screen before it, and is dropped if there is none
    // yet.
    for (std::string kind, rest; std::getline(index, kind, '\t') && std::getline(index, rest);) {
        const std::size_t tab = rest.find('\t');
        if (kind == "story") story = rest;
        if (kind == "screen") screens.push_back({story, rest.substr(tab + 1), folder + "/" + rest.substr(0, tab)});
        if (kind == "said" && !screens.empty()) screens.back().words.push_back(rest);
    }
    for (Screen& screen : screens) screen.picture = shrunk(screen.file);
    return screens;
}

// Numbers the screens, and writes all that was said. A screen that was there already gives its words to that one.
std::vector<Screen> withoutRepeats(std::vector<Screen> all, const std::string& folder) {
    std::vector<Screen> shown;
    std::ofstream text(folder + "/words.txt");
    std::string story;
    for (Screen& screen : all) {
        // The border is a width of 480: a 4:3 screen shrinks to about 426, one of 1136 by 640 to
        // 568.
        const std::string heading = screen.story + (screen.width() < ScreenHeight * 1.5 ? ", 4:3" : ", wide");
        if (std::exchange(story, heading) != heading) text << heading << "\n";
        auto same = std::ranges::find_if(shown, [&](const Screen& other) { return lookAlike(screen, other); });
        // For a new screen, same is the end, which gives the next free number: with 4 shown it
        // becomes 5, while a repeat of the second gets 2.
        const std::string number = std::to_string(same - shown.begin() + 1);
        text << "  screen " << number << ", " << screen.caption << "\n";
        for (const std::string& words : screen.words) text << "      " << words << "\n";
        if (same == shown.end()) {
            // Moves the full-size picture out before main() removes the folder it came from. The
            // folder "screens" must exist already and be on the same file system, or this throws.
            std::filesystem::rename(screen.file, folder + "/screens/" + number + ".png");
            screen.caption = number + ".  " + screen.caption;
            shown.push_back(std::move(screen));
            continue;
        }
        // The sheet shows a repeated clip once per screen; words.txt has listed each of them
        // above.
        for (const std::string& words : screen.words)
            if (std::ranges::count(same->words, words) == 0) same->words.push_back(words);
    }
    return shown;
}

// Answers the text's height.
int write(cairo_t* cr, const std::string& text, const char* font, int x, int y, int width, int mostLines) {
    PangoLayout* layout = pango_cairo_create_layout(cr);
    PangoFontDescription* description = pango_font_description_from_string(font);
    pango_layout_set_font_description(layout, description);
    pango_font_description_free(description);
    pango_layout_set_width(layout, width * PANGO_SCALE);
    // Pango takes a negative height as a number of lines, not as a size.
    pango_layout_set_height(layout, -mostLines);
    pango_layout_set_ellipsize(layout, mostLines == 1 ? PANGO_ELLIPSIZE_MIDDLE : PANGO_ELLIPSIZE_END);
    pango_layout_set_text(layout, text.c_str(), -1);
    cairo_move_to(cr, x, y);
    pango_cairo_show_layout(cr, layout);
    int height = 0;
    pango_layout_get_pixel_size(layout, nullptr, &height);
    g_object_unref(layout);
    // An empty layout is still as high as one line, so nothing written must be answered as 0.
    return text.empty() ? 0 : height;
}

// Answers where it ends below.
int draw(cairo_t* cr, const Screen& screen, bool beginsStory, int x, int y) {
    constexpr int Heading = 22, MostLines = 6;
    cairo_set_source_rgb(cr, 0.1, 0.25, 0.6);
    if (beginsStory) write(cr, screen.story, "Sans Bold 14px", x, y, screen.width(), 1);
    // The heading's room is kept even where none is written, so that the pictures of a row stand
    // level.
    y += Heading;
    cairo_set_source_surface(cr, screen.picture.get(), x, y);
    cairo_paint(cr);
    y += ScreenHeight + 2;
    cairo_set_source_rgb(cr, 0.35, 0.35, 0.35);
    y += write(cr, screen.caption, "Sans 15px", x, y, screen.width(), 1);
    std::string words;
    for (const std::string& clip : screen.words) words += "“" + clip + "”  ";
    cairo_set_source_rgb(cr, 0, 0, 0);
    return y + write(cr, words, "Sans 17px", x, y, screen.width(), MostLines);
}

// Draws as many as fit, and answers the first that is left.
std::size_t writePage(const std::vector<Screen>& screens, std::size_t next, const std::string& file) {
    // A row's greatest height, with room for the heading, the caption and six lines of words. A
    // row begins only if this much is left, so at 1400 or above; the first always fits.
    constexpr int HighestRow = ScreenHeight + 180;
    const Picture page = newPicture(PageWidth, MostPageHeight);
    cairo_t* cr = cairo_create(page.get());
    cairo_set_source_rgb(cr, 0.93, 0.93, 0.93);
    cairo_paint(cr);
    int bottom = 0;
    for (const std::size_t first = next; next < screens.size() && bottom + HighestRow <= MostPageHeight;) {
        const int top = bottom + Gap / 2;
        // Wide screens of 568 start at 16, 600 and 1184; a fourth would pass the edge. The first
        // of a row is taken whatever its width, or one wider than the page would keep the loops
        // from ending.
        for (int x = Gap; next < screens.size() && (x == Gap || x + screens[next].width() <= PageWidth); ++next) {
            // The first on a page names its story again, and being asked first, it also keeps next
            // - 1 from going below 0.
            const bool beginsStory = next == first || screens[next].story != screens[next - 1].story;
            // The next row starts below the longest text of this one.
            bottom = std::max(bottom, draw(cr, screens[next], beginsStory, x, top));
            x += screens[next].width() + Gap;
        }
    }
    cairo_destroy(cr);
    // Only the part that was drawn on is written, so a page with few rows makes a low picture.
    const Picture used(cairo_surface_create_for_rectangle(page.get(), 0, 0, PageWidth, bottom + Gap / 2),
                       cairo_surface_destroy);
    if (cairo_surface_write_to_png(used.get(), file.c_str()) != CAIRO_STATUS_SUCCESS) {
        std::fprintf(stderr, "Can't write %s\n", file.c_str());
        std::exit(1);
    }
    return next;
}

}  // namespace

// Reads all the collected folders, drops the repeats, then fills page after page and prints the
// paths of what it wrote. Ends with 2 for missing arguments, and with 1 if there are no screens,
// in which case the collected folders stay.
int main(int count, char** arguments) {
    if (count < 3) return std::fputs("sheet FOLDER SCREENS...\n", stderr), 2;
    const std::string folder = arguments[1];
    std::vector<Screen> all;
    for (int i = 2; i < count; ++i) std::ranges::move(read(arguments[i]), std::back_inserter(all));
    if (all.empty()) return std::fputs("No story of that name has shown a screen.\n", stderr), 1;
    const std::vector<Screen> screens = withoutRepeats(std::move(all), folder);
    // Must come after withoutRepeats(), which has moved the shown files away; the files of repeats
    // go with their folders. The pages need only the shrunk pictures in memory.
    for (int i = 2; i < count; ++i) std::filesystem::remove_all(arguments[i]);
    // writePage() answers where to go on, and draws at least one screen, so this ends. The pages
    // are sheet.png, sheet-2.png and so on.
    for (std::size_t page = 1, next = 0; next < screens.size(); ++page) {
        const std::string file = folder + (page == 1 ? "/sheet" : "/sheet-" + std::to_string(page)) + ".png";
        next = writePage(screens, next, file);
        std::puts(file.c_str());
    }
    std::printf("%s/words.txt\n", folder.c_str());
}
