/*
 * Finds an emoji for a word and draws emoji and lettering into a canvas's box. The annotations are
 * read once, on first need, and turned into a map from words to their best emoji; emojiFor splits
 * its text with wordsOf, the same function that split the annotations, so both sides compare
 * alike. Drawn emoji are kept as surfaces and only scaled afterwards, while text is laid out anew
 * each time. Work with Pango happens under a TypesettingTurn, which readAnnotations, glyphOf and
 * drawText take for the helpers they call.
 */
#include "desktop/Glyphs.h"

#include "common/Utilities.h"
#include "engine/typesetting.h"

#include <pango/pangocairo.h>
#include <tinyxml2.h>

#include <algorithm>
#include <map>
#include <memory>

namespace desktop {
namespace {

using WhApp::Common::Utilities;

// Where this can't be loaded, the list of emoji is empty, and no word finds one.
constexpr const char* Annotations = "/usr/share/unicode/cldr/common/annotations/en.xml";

// What children's things are called, where the annotations say it otherwise.
const std::map<std::string, std::string, std::less<>> Nicknames{
    {"aeroplane", "airplane"},
    {"ball", "soccer ball"},
    {"barn", "house"},
    {"bee", "honeybee"},
    {"bug", "lady beetle"},
    {"bunny", "rabbit"},
    {"candy", "lollipop"},
    {"car", "automobile"},
    {"chef", "cook"},
    {"chick", "front-facing baby chick"},
    {"cream", "soft ice cream"},
    {"cup", "cup with straw"},
    {"dinosaur", "sauropod"},
    {"doctor", "health worker"},
    {"drums", "drum"},
    {"duckling", "hatching chick"},
    {"flame", "fire"},
    {"flower", "sunflower"},
    {"granny", "old woman"},
    {"grandpa", "old man"},
    {"jam", "honey pot"},
    {"joker", "clown"},
    {"juice", "beverage box"},
    {"king", "prince"},
    {"kitten", "cat face"},
    {"ladybug", "lady beetle"},
    {"lorry", "delivery truck"},
    {"milk", "glass of milk"},
    {"monster", "alien monster"},
    {"noodles", "steaming bowl"},
    {"nurse", "woman health worker"},
    {"piano", "musical keyboard"},
    {"piglet", "pig face"},
    {"plane", "airplane"},
    {"police", "police officer"},
    {"puppy", "dog face"},
    {"queen", "princess"},
    {"reindeer", "deer"},
    {"spaceship", "rocket"},
    {"sun", "sun with face"},
    {"teddy", "teddy bear"},
    {"train", "locomotive"},
    {"tree", "deciduous tree"},
    {"truck", "delivery truck"},
    {"ufo", "flying saucer"},
    {"van", "minibus"},
    {"virus", "microbe"},
    {"yacht", "sailboat"},
    {"zoo", "lion"},
};

// Filled in two steps, since the annotations give an emoji's keywords and its name in separate
// entries. The name stays empty until the second has been read.
struct Emoji {
    std::string text;
    std::vector<std::string> name;                   // "red", "apple"
    std::vector<std::vector<std::string>> keywords;  // {"apple"}, {"fruit"}, {"red"}
};

// The annotations name letters and signs too; a picture is what the emoji font has.
bool hasPicture(const char* text) {
    static PangoFont* font = [] {
        PangoFontMap* fonts = pango_cairo_font_map_get_default();
        PangoContext* context = pango_font_map_create_context(fonts);
        PangoFontDescription* description = pango_font_description_from_string("Noto Color Emoji 20");
        PangoFont* found = pango_font_map_load_font(fonts, context, description);
        pango_font_description_free(description);
        g_object_unref(context);
        return found;
    }();
    // Lead bytes from 0xE2 on begin at U+2000. This keeps out digits and other plain characters,
    // which an emoji font may hold as well. Only the first character of a sequence is looked up.
    return static_cast<unsigned char>(text[0]) >= 0xE2 && font && pango_font_has_char(font, g_utf8_get_char(text));
}

std::vector<Emoji> readAnnotations() {
    std::vector<Emoji> all;
    tinyxml2::XMLDocument document;
    const engine::TypesettingTurn turn;
    if (document.LoadFile(Annotations) != tinyxml2::XML_SUCCESS) return all;
    auto* list = document.RootElement()->FirstChildElement("annotations");
    for (auto* entry = list ? list->FirstChildElement("annotation") : nullptr; entry;
         entry = entry->NextSiblingElement("annotation")) {
        const char *text = entry->Attribute("cp"), *words = entry->GetText();
        if (!text || !words || !hasPicture(text)) continue;
        // An entry with a type carries the name and belongs to the keywords just before it, so it
        // is matched with the last emoji added. The order of the entries in the file matters here.
        if (entry->Attribute("type")) {
            if (!all.empty() && all.back().text == text) all.back().name = wordsOf(words);
            // Signs with writing on them say nothing to a child.
            const std::string_view name = words;
            if ((name.find("arrow") != name.npos && name != "bow and arrow") || name.find("button") != name.npos)
                all.pop_back();
        } else {
            Emoji emoji{text, {}, {}};
            // The keywords come as one text, "apple | fruit | red"; each may be a phrase and is
            // therefore split into words itself.
            for (const auto& keyword : Utilities::convertStringToListString(words, "|"))
                emoji.keywords.push_back(wordsOf(keyword));
            all.push_back(std::move(emoji));
        }
    }
    return all;
}

std::string singular(std::string word) {
    // At least two letters must remain before the ending. So "berries" becomes "berry", but
    // "ties", with only one, falls through to the last rule and becomes "tie".
    auto ends = [&](std::string_view tail) { return word.size() > tail.size() + 1 && word.ends_with(tail); };
    if (ends("ies")) return word.substr(0, word.size() - 3) + "y";
    if (ends("ves")) return word.substr(0, word.size() - 3) + "f";
    if (ends("shes") || ends("ches") || ends("xes") || ends("oes") || ends("sses"))
        return word.substr(0, word.size() - 2);
    if (ends("s") && !ends("ss") && !ends("us") && !ends("is")) word.pop_back();
    return word;
}

// How plainly an emoji says these words; 0: not at all.
int fit(const Emoji& emoji, const std::vector<std::string>& words) {
    // The whole name beats every keyword, whose best is below 80.
    if (emoji.name == words) return 100;
    bool keyword = std::find(emoji.keywords.begin(), emoji.keywords.end(), words) != emoji.keywords.end();
    if (!keyword) return 0;
    // "red apple" is an apple, "apple" as a keyword of something else is only near it.
    bool head = emoji.name.size() >= words.size() && std::equal(words.rbegin(), words.rend(), emoji.name.rbegin());
    // With "apple" as a keyword, "red apple" gets 60 + 20 - 2 = 78 for "apple", and something else
    // with a name of three words gets 57. Short names win as the plainer ones. The deduction ends
    // at 10, so a keyword never falls to 0.
    return 60 + (head ? 20 : 0) - std::min<int>(10, int(emoji.name.size()));
}

const std::vector<Emoji>& allEmoji() {
    static const auto& all = *new std::vector(readAnnotations());  // other threads paint to the very end
    return all;
}

// Points into the list of allEmoji, which is neither changed nor destroyed once it is read.
struct Meaning {
    const Emoji* emoji;
    int fit;
};

// For each word or phrase the emoji that says it most plainly.
std::map<std::vector<std::string>, Meaning> findMeanings() {
    std::map<std::vector<std::string>, Meaning> meanings;
    for (const Emoji& emoji : allEmoji()) {
        auto offer = [&](const std::vector<std::string>& words) {
            const Meaning meaning{&emoji, fit(emoji, words)};
            auto [best, isNew] = meanings.try_emplace(words, meaning);
            // Only a better fit replaces the one before; among equals the emoji that comes first
            // in the annotations stays.
            if (meaning.fit > best->second.fit) best->second = meaning;
        };
        offer(emoji.name);
        std::ranges::for_each(emoji.keywords, offer);
    }
    return meanings;
}

std::string search(const std::vector<std::string>& words) {
    static const auto& meanings = *new std::map(findMeanings());
    auto found = meanings.find(words);
    return found == meanings.end() ? std::string() : found->second.emoji->text;
}

using Layout = std::unique_ptr<PangoLayout, void (*)(void*)>;

// The size is absolute, in the canvas's units rather than in points, so it doesn't depend on a
// resolution. The layout keeps its own copy of the description, which can be freed at once.
Layout layoutOf(cairo_t* cr, const std::string& text, const char* font, double size) {
    Layout layout(pango_cairo_create_layout(cr), g_object_unref);
    PangoFontDescription* description = pango_font_description_from_string(font);
    pango_font_description_set_absolute_size(description, size * PANGO_SCALE);
    pango_layout_set_font_description(layout.get(), description);
    pango_font_description_free(description);
    pango_layout_set_text(layout.get(), text.c_str(), int(text.size()));
    return layout;
}

// An emoji at the font's own size, cut to what is visible of it.
struct Glyph {
    cairo_surface_t* surface = nullptr;
    double left = 0, top = 0, width = 1, height = 1;
};

// Draws each emoji once and measures it by its pixels. The answered reference stays good after the
// turn has ended, because a map doesn't move its entries when others are added and none is ever
// removed.
const Glyph& glyphOf(const std::string& emoji) {
    static auto& known = *new std::map<std::string, Glyph>;  // other threads paint to the very end
    const engine::TypesettingTurn turn;
    auto [entry, isNew] = known.try_emplace(emoji);
    Glyph& glyph = entry->second;
    if (!isNew) return glyph;
    constexpr int Side = 160;
    glyph.surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, Side, Side);
    cairo_t* cr = cairo_create(glyph.surface);
    Layout layout = layoutOf(cr, emoji, "Noto Color Emoji", 109);
    cairo_move_to(cr, 8, 8);
    pango_cairo_show_layout(cr, layout.get());
    cairo_destroy(cr);
    // Cairo may still hold back drawing; the pixels can be read only after this.
    cairo_surface_flush(glyph.surface);
    const unsigned char* pixels = cairo_image_surface_get_data(glyph.surface);
    int stride = cairo_image_surface_get_stride(glyph.surface);
    int left = Side, top = Side, right = -1, bottom = -1;
    for (int y = 0; y < Side; ++y)
        for (int x = 0; x < Side; ++x)
            if (pixels[y * stride + x * 4 + 3] > 8) {
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = std::max(bottom, y);
            }
    // Both edges belong to the picture, hence the 1: from 20 to 139 are 120 pixels. Where nothing
    // is visible, the glyph keeps its width and height of 1, so that nobody divides by 0.
    if (right >= left) glyph = {glyph.surface, double(left), double(top), right - left + 1.0, bottom - top + 1.0};
    return glyph;
}

// In a text of many colours.
Ink inkOfLetter(const std::string& text, std::size_t at) {
    // Counts characters, not bytes, by leaving out UTF-8's continuation bytes. In "é2" the 2
    // stands at byte 2 but has one character before it, and gets Ink::any(3).
    const auto before =
        std::count_if(text.begin(), text.begin() + std::ptrdiff_t(at), [](char byte) { return (byte & 0xC0) != 0x80; });
    return Ink::any(std::uint32_t(before * 3));
}

}  // namespace

std::vector<std::string> wordsOf(std::string_view text) {
    std::vector<std::string> words;
    std::string word;
    auto finish = [&] {
        if (!word.empty()) words.push_back(std::move(word));
        word.clear();
    };
    bool wasLower = false;
    for (char c : text) {
        bool upper = c >= 'A' && c <= 'Z', lower = c >= 'a' && c <= 'z';
        // A capital begins a new word only after a small letter: "redApple" gives "red" and
        // "apple", while "UFO" stays one word. Any byte that isn't an ASCII letter ends the word
        // too.
        if (!(upper || lower) || (upper && wasLower)) finish();
        if (upper || lower) word += char(upper ? c + 32 : c);
        wasLower = lower;
    }
    finish();
    return words;
}

std::string emojiFor(std::string_view text) {
    std::vector<std::string> words = wordsOf(text);
    // Both candidates are copied before the loop starts, so overwriting the last word inside
    // doesn't spoil the second.
    if (words.empty()) return {};
    // As it stands, or else one of many.
    for (const std::string& last : {words.back(), singular(words.back())}) {
        words.back() = last;
        // Nicknames hold for a word that stands alone; in "police car" neither is replaced. If
        // "puppies" finds nothing, "puppy" is tried and looked up as "dog face". A nickname is
        // used even where the annotations know the word.
        auto nickname = words.size() == 1 ? Nicknames.find(last) : Nicknames.end();
        std::string found = search(nickname == Nicknames.end() ? words : wordsOf(nickname->second));
        if (!found.empty()) return found;
    }
    return {};
}

std::string emojiName(const std::string& emoji) {
    // Compares the exact text of the emoji; one that isn't in the annotations has an empty name.
    auto found = std::ranges::find(allEmoji(), emoji, &Emoji::text);
    return found == allEmoji().end() ? "" : Utilities::convertStringListToString(found->name, " ");
}

double emojiAspect(const std::string& emoji) {
    const Glyph& glyph = glyphOf(emoji);
    return glyph.width / glyph.height;
}

void drawEmoji(Canvas& canvas, const std::string& emoji) {
    const Glyph& glyph = glyphOf(emoji);
    // The smaller scale lets both sides fit. A glyph of 120 by 100 in a box of 60 by 60 is halved
    // to 60 by 50 and moved down by 5.
    double scale = std::min(canvas.width / glyph.width, canvas.height / glyph.height);
    cairo_save(canvas.cr);
    cairo_translate(canvas.cr, (canvas.width - glyph.width * scale) / 2, (canvas.height - glyph.height * scale) / 2);
    cairo_scale(canvas.cr, scale, scale);
    cairo_set_source_surface(canvas.cr, glyph.surface, -glyph.left, -glyph.top);
    // The filter belongs to the source, so it must be set after the source is.
    cairo_pattern_set_filter(cairo_get_source(canvas.cr), CAIRO_FILTER_GOOD);
    cairo_rectangle(canvas.cr, 0, 0, glyph.width, glyph.height);
    cairo_fill(canvas.cr);
    cairo_restore(canvas.cr);
}

std::vector<std::string> emojiAbout(const std::string& word) {
    // Compares whole lower-case words: "app" doesn't find "apple", nor does "Apple".
    auto hasWord = [&](const std::vector<std::string>& words) { return std::ranges::count(words, word) > 0; };
    std::vector<std::string> names;
    for (const Emoji& emoji : allEmoji())
        if (hasWord(emoji.name) || std::ranges::any_of(emoji.keywords, hasWord))
            names.push_back(Utilities::convertStringListToString(emoji.name, " "));
    return names;
}

namespace {

// Clears the holes in the letters of the path. A font draws them in the other direction than what runs round the
// letters.
void clearHoles(cairo_t* cr) {
    // Flattened, so that curves too are made of straight lines, as the sum of areas below needs.
    const std::unique_ptr<cairo_path_t, decltype(&cairo_path_destroy)> path(cairo_copy_path_flat(cr),
                                                                            cairo_path_destroy);
    // One closed line of the path: where its parts begin and end in the data, and about twice its
    // area, with a sign that tells the direction it runs in.
    struct Ring {
        int first, end;
        double area;
    };
    std::vector<Ring> rings;
    double x = 0, y = 0;
    for (int i = 0; i < path->num_data; i += path->data[i].header.length) {
        const cairo_path_data_t* part = &path->data[i];
        if (part->header.type == CAIRO_PATH_MOVE_TO) rings.push_back({i, i, 0});
        rings.back().end = i + part->header.length;
        // This part is a header without a point, so nothing after it may be read.
        if (part->header.type == CAIRO_PATH_CLOSE_PATH) continue;
        if (part->header.type == CAIRO_PATH_LINE_TO) rings.back().area += x * part[1].point.y - part[1].point.x * y;
        x = part[1].point.x, y = part[1].point.y;
    }
    const auto size = [](const Ring& ring) { return std::abs(ring.area); };
    // A hole is smaller than the letter round it, so the largest ring must be an outline, and its
    // sign is that of all outlines.
    const auto largest = std::ranges::max_element(rings, {}, size);
    cairo_new_path(cr);
    for (const Ring& ring : rings) {
        cairo_path_t hole{CAIRO_STATUS_SUCCESS, &path->data[ring.first], ring.end - ring.first};
        // The product is negative when the two run in opposite directions. Rings without an area,
        // such as the bare move that cairo adds after closing a line, give 0 and are left out.
        if (ring.area * largest->area < 0) cairo_append_path(cr, &hole);
    }
    cairo_save(cr);
    // Takes away whatever the canvas already has there, not only the rim.
    cairo_set_operator(cr, CAIRO_OPERATOR_CLEAR);
    cairo_fill(cr);
    cairo_restore(cr);
}

}  // namespace

void drawText(Canvas& canvas, const std::string& text, Lettering lettering) {
    constexpr double Size = 100;
    constexpr const char* Font = "Quicksand Bold";
    const engine::TypesettingTurn turn;
    // The font's Q is an O over a loose wave. Children learn an O with a stroke through it.
    std::string shown = text;
    // One byte for one byte, so that an index into the text is also good for what is shown and for
    // its layout.
    std::ranges::replace(shown, 'Q', 'O');
    Layout layout = layoutOf(canvas.cr, shown, Font, Size);
    // Drawn twice, like the letters: first wider by the rim on both sides, then at rim 0 on top in
    // the letter's ink. It counts on the layout starting at the origin of the moved and scaled
    // canvas.
    const auto strokeThroughQ = [&](double rim) {
        PangoRectangle ring, place;
        pango_layout_get_pixel_extents(layoutOf(canvas.cr, "O", Font, Size).get(), &ring, nullptr);
        cairo_set_line_cap(canvas.cr, CAIRO_LINE_CAP_ROUND);
        cairo_set_line_width(canvas.cr, 0.125 * Size + 2 * rim);
        for (std::size_t at = text.find('Q'); at != std::string::npos; at = text.find('Q', at + 1)) {
            pango_layout_index_to_pos(layout.get(), int(at), &place);
            // The place comes in Pango's units and is the letter's cell; the measured O tells
            // where the visible ring lies within it.
            const double x = double(place.x) / PANGO_SCALE + ring.x, y = double(place.y) / PANGO_SCALE + ring.y;
            if (rim == 0 && lettering == Lettering::Colourful) canvas.set(inkOfLetter(text, at));
            cairo_move_to(canvas.cr, x + 0.6 * ring.width, y + 0.62 * ring.height);
            cairo_line_to(canvas.cr, x + 0.87 * ring.width, y + 0.88 * ring.height);
            cairo_stroke(canvas.cr);
        }
    };
    pango_layout_set_alignment(layout.get(), PANGO_ALIGN_CENTER);
    PangoRectangle visible;
    pango_layout_get_pixel_extents(layout.get(), &visible, nullptr);
    // Empty text and mere blanks have nothing to show, and would make the scale below a division
    // by 0.
    if (visible.width <= 0 || visible.height <= 0) return;
    if (lettering == Lettering::Line) {
        // Only the height is taken from "hg"; the width stays the text's own. So "ace" is scaled
        // by the same height as "dog" unless it is too wide for its box.
        PangoRectangle tallest;
        pango_layout_get_pixel_extents(layoutOf(canvas.cr, "hg", Font, Size).get(), &tallest, nullptr);
        visible.y = tallest.y, visible.height = tallest.height;
    }
    const bool hasRim = lettering != Lettering::Plain && lettering != Lettering::Line;
    double rim = hasRim ? Size * (canvas.lineArt ? 0.02 : 0.065) : 0;
    // Leaves room for the rim on each side. Letters of 187 by 87 with a rim of 6.5 need 200 by
    // 100, so in a box of 100 by 100 the scale is 0.5, with 25 free above and below.
    double width = visible.width + 2 * rim, height = visible.height + 2 * rim;
    double scale = std::min(canvas.width / width, canvas.height / height);
    cairo_save(canvas.cr);
    cairo_translate(canvas.cr, (canvas.width - width * scale) / 2, (canvas.height - height * scale) / 2);
    cairo_scale(canvas.cr, scale, scale);
    // Layouts rarely show their first ink at their origin; this brings its corner to just inside
    // the rim.
    cairo_translate(canvas.cr, rim - visible.x, rim - visible.y);
    if (rim > 0) {
        cairo_move_to(canvas.cr, 0, 0);  // not where the layer before has ended
        pango_cairo_layout_path(canvas.cr, layout.get());
        Ink dark = canvas.lineArt ? Ink{} : canvas.ink.darker(0.5);
        canvas.set(lettering == Lettering::Colourful ? Ink{1, 1, 1} : dark);
        // The line runs along the middle of the stroke, so half of it lies inside the letter and
        // is covered later. One rim's width remains outside.
        cairo_set_line_width(canvas.cr, rim * 2);
        cairo_stroke(canvas.cr);
        strokeThroughQ(rim);
    }
    if (lettering == Lettering::Shadow) {
        cairo_move_to(canvas.cr, 0, 0);
        // The stroke has used up the path, so it is laid again. The rim has also grown into the
        // holes, and they are opened before the letters are drawn.
        pango_cairo_layout_path(canvas.cr, layout.get());
        clearHoles(canvas.cr);
    }
    if (lettering == Lettering::Colourful) {
        for (std::size_t i = 0; i < text.size();) {
            // Takes in the continuation bytes, since Pango counts in bytes and a colour must cover
            // whole characters.
            std::size_t end = i + 1;
            while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;
            const Ink ink = inkOfLetter(text, i);
            PangoAttribute* color = pango_attr_foreground_new(
                std::uint16_t(ink.r * 65535), std::uint16_t(ink.g * 65535), std::uint16_t(ink.b * 65535));
            color->start_index = guint(i);
            color->end_index = guint(end);
            PangoAttrList* list = pango_layout_get_attributes(layout.get());
            // The layout only lends its list, so a reference is taken before changing it and given
            // back after the layout has it again. The list owns the colour from the insertion on.
            list = list ? pango_attr_list_ref(list) : pango_attr_list_new();
            pango_attr_list_insert(list, color);
            pango_layout_set_attributes(layout.get(), list);
            pango_attr_list_unref(list);
            i = end;
        }
    }
    // For letters without a colour of their own; in Colourful lettering the attributes go before
    // it.
    canvas.set(canvas.ink);
    cairo_move_to(canvas.cr, 0, 0);
    pango_cairo_show_layout(canvas.cr, layout.get());
    // Last, since the letters would otherwise cover the part of the stroke that lies on the O.
    strokeThroughQ(0);
    cairo_restore(canvas.cr);
}

}  // namespace desktop
