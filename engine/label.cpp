/*
 * Turns text into a texture with Pango and Cairo and draws it as a quad. Setters that can change
 * the measures lay the text out at once and set the content size; those that change only its look
 * set `density_` to 0, which marks the picture as stale. Painting waits until `draw`, which knows
 * scale and tint. Measuring and painting build their layout with the same function, so their line
 * breaks agree. Both hold a `TypesettingTurn`, because threads share the fonts, the context and
 * the cache of names.
 */
#include "engine/label.h"

#include "engine/files.h"
#include "engine/renderer.h"
#include "engine/system.h"
#include "engine/typesetting.h"

#include <pango/pangocairo.h>
#include <pango/pangofc-fontmap.h>

#include <unordered_map>
#include <utility>

namespace engine {

namespace {

template <class T, auto Free>
struct Freed {
    void operator()(T* object) const { Free(object); }
};
using TextLayout = std::unique_ptr<PangoLayout, Freed<void, g_object_unref>>;
using Font = std::unique_ptr<PangoFontDescription, Freed<PangoFontDescription, pango_font_description_free>>;
using Surface = std::unique_ptr<cairo_surface_t, Freed<cairo_surface_t, cairo_surface_destroy>>;
using Brush = std::unique_ptr<cairo_t, Freed<cairo_t, cairo_destroy>>;

// Pango counts in 1/1024: a width of 100 goes in as 102400.
constexpr float Unit = PANGO_SCALE;  // to the point

bool has(const std::string& text, std::string_view part) {
    return text.find(part) != std::string::npos;
}

// What the font engine calls the font in this file, after making the file known to it.
Font fontOfFile(const std::string& path) {
    // The system's fonts may change while the app runs. Looking for that would drop the app's own.
    FcConfigSetRescanInterval(nullptr, 0);
    std::string file = files().openable(path);
    if (file.empty() || !FcConfigAppFontAddFile(nullptr, reinterpret_cast<const FcChar8*>(file.c_str()))) {
        log("no font: " + path);
        return nullptr;
    }
    // Pango caches what it knows of the fonts and has to be told of the new one.
    pango_fc_font_map_config_changed(PANGO_FC_FONT_MAP(pango_cairo_font_map_get_default()));
    const FcFontSet* added = FcConfigGetFonts(nullptr, FcSetApplication);
    // The font just added stands last in the set, which belongs to fontconfig. The size is left
    // out, as `layoutOf` sets it.
    return Font(pango_fc_font_description_from_pattern(added->fonts[added->nfont - 1], FALSE));
}

// A family that isn't installed is replaced by the system's own of the same kind.
Font fontOfFamily(const std::string& family) {
    Font font(pango_font_description_new());
    // "Example Mono" becomes "Example Mono,monospace", a list in order of preference. Mono is
    // tested first, so a name with both words counts as monospace.
    const char* kind = has(family, "Mono") ? "monospace" : has(family, "Serif") ? "serif" : "sans-serif";
    pango_font_description_set_family(font.get(), family.empty() ? kind : (family + "," + kind).c_str());
    return font;
}

// The cache has no lock of its own, so the caller must hold the turn. The font returned still
// belongs to the cache. A file that can't be loaded is remembered by its replacement, so it is
// tried and logged once.
const PangoFontDescription* fontNamed(const std::string& name) {
    static auto& known = *new std::unordered_map<std::string, Font>;
    Font& font = known[name];
    if (font) return font.get();
    std::string lower(name);
    std::transform(lower.begin(), lower.end(), lower.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    if (!lower.ends_with(".ttf"))
        font = fontOfFamily(name);
    else if (!(font = fontOfFile(name))) {
        font = fontOfFamily("");
        // "Title-Bold.ttf" is thus at least replaced by a bold font.
        if (has(lower, "bold")) pango_font_description_set_weight(font.get(), PANGO_WEIGHT_BOLD);
    }
    return font.get();
}

// Measures in points, free of any pixel grid, so that text keeps its size and breaks on every screen.
PangoContext* context() {
    static PangoContext* context = [] {
        PangoContext* made = pango_font_map_create_context(pango_cairo_font_map_get_default());
        cairo_font_options_t* options = cairo_font_options_create();
        cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
        pango_cairo_context_set_font_options(made, options);
        cairo_font_options_destroy(options);
        pango_context_set_round_glyph_positions(made, FALSE);
        return made;
    }();
    return context;
}

TextLayout layoutOf(const std::string& text, const std::string& fontName, float size, float width, Align align) {
    // A copy, since the size is set on it and the cached font serves all sizes.
    Font font(pango_font_description_copy(fontNamed(fontName)));
    pango_font_description_set_absolute_size(font.get(), double(size * Unit));
    TextLayout layout(pango_layout_new(context()));
    pango_layout_set_font_description(layout.get(), font.get());
    pango_layout_set_text(layout.get(), text.data(), int(text.size()));
    pango_layout_set_alignment(layout.get(), align == Align::Left     ? PANGO_ALIGN_LEFT
                                             : align == Align::Center ? PANGO_ALIGN_CENTER
                                                                      : PANGO_ALIGN_RIGHT);
    // Without a width only the text's own line ends break it. With one, a word too long for a line
    // is split.
    if (width > 0) {
        pango_layout_set_width(layout.get(), int(width * Unit));
        pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD_CHAR);
    }
    return layout;
}

void setSource(cairo_t* brush, Color4 c) {
    cairo_set_source_rgba(brush, c.r / 255., c.g / 255., c.b / 255., c.a / 255.);
}

}  // namespace

// Has to come before any use of Pango here. The mutex isn't recursive, so a thread may hold only
// one turn at a time.
TypesettingTurn::TypesettingTurn() {
    static auto& mutex = *new std::mutex;  // other threads paint to the very end
    turn_ = std::unique_lock(mutex);
    // A thread's own fonts would be given back as it ends, which is nobody's turn. So all share these.
    static PangoFontMap* fonts = pango_cairo_font_map_new();
    static thread_local bool knowsFonts = false;
    if (!std::exchange(knowsFonts, true)) pango_cairo_font_map_set_default(PANGO_CAIRO_FONT_MAP(fonts));
}

Label* Label::create(std::string_view text, std::string_view font, float size, Size box, Align align, AlignV alignV) {
    return makeWith(new (std::nothrow) Label,
                    [&](Label& label) { return label.initWithText(text, font, size, box, align, alignV); });
}

Label::Label() {
    Node::setAnchor({0.5f, 0.5f});
}
Label::~Label() = default;

bool Label::initWithText(std::string_view text, std::string_view font, float size, Size box, Align align,
                         AlignV alignV) {
    text_ = text;
    font_ = font;
    size_ = size;
    box_ = box;
    align_ = align;
    alignV_ = alignV;
    layOut();
    return Node::init();
}

void Label::setText(std::string_view text) {
    if (text_ == text) return;
    text_ = text;
    layOut();
}

void Label::setFont(std::string_view font, float size) {
    font_ = font;
    size_ = size;
    layOut();
}

// Colours don't alter the measures, so painting anew is enough: 0 is less than any positive
// density that `draw` wants.
void Label::setTextColor(Color4 color) {
    textColor_ = color;
    density_ = 0;
}

void Label::setOutline(Color4 color, float width) {
    outline_ = color;
    outlineWidth_ = width;
    density_ = 0;
}

void Label::setBox(Size box) {
    box_ = box;
    layOut();
}

void Label::setAlign(Align align, AlignV alignV) {
    align_ = align;
    alignV_ = alignV;
    density_ = 0;
}

// Each side of the box that is set wins over the measured one: a box of 200 by 0 and a logical
// height of 40960 units give a content of 200 by 40.
void Label::layOut() {
    density_ = 0;
    Size size;
    if (!text_.empty() && size_ > 0) {
        const TypesettingTurn turn;
        PangoRectangle logical;
        pango_layout_get_extents(layoutOf(text_, font_, size_, box_.width, align_).get(), nullptr, &logical);
        size = Size{float(logical.width), float(logical.height)} / Unit;
    }
    setContentSize(box_.width > 0 ? box_.width : size.width, box_.height > 0 ? box_.height : size.height);
}

void Label::paint(Color4 ink, float density) {
    // Comes first, so that each early return leaves nothing to draw.
    texture_ = nullptr;
    if (text_.empty() || size_ <= 0) return;
    const TypesettingTurn turn;
    TextLayout layout = layoutOf(text_, font_, size_, box_.width, align_);
    PangoRectangle inked, logical;
    pango_layout_get_extents(layout.get(), &inked, &logical);
    if (inked.width <= 0 || inked.height <= 0) return;

    // Where the text's top lies below the top of the content.
    float spare = contentSize().height - float(logical.height) / Unit;
    // Text 40 high in a content of 60 spares 20: centred it starts 10 below the top, at the bottom
    // 20.
    float drop = alignV_ == AlignV::Top ? 0 : alignV_ == AlignV::Center ? spare / 2 : spare;
    // One pixel more than the outline, for soft edges. With density 2, outline 1 and ink 100 wide,
    // the margin is 1.5 and the picture 103 * 2 = 206 pixels wide.
    float margin = outlineWidth_ + 1 / density;
    float left = float(inked.x) / Unit - margin, top = float(inked.y) / Unit - margin;
    int width = int(std::ceil((float(inked.width) / Unit + 2 * margin) * density));
    int height = int(std::ceil((float(inked.height) / Unit + 2 * margin) * density));

    Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
    if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) return log("text too large to paint: " + text_);
    Brush brush(cairo_create(surface.get()));
    cairo_scale(brush.get(), density, density);
    // Puts the ink's corner, margin included, at pixel 0. From here on everything is drawn in
    // points.
    cairo_translate(brush.get(), -left, -top);
    if (outlineWidth_ > 0) {
        pango_cairo_layout_path(brush.get(), layout.get());
        setSource(brush.get(), outline_);
        // The line runs along the letters' edges with half of it inside, where the ink is painted
        // over it. Hence the double width.
        cairo_set_line_width(brush.get(), 2 * outlineWidth_);
        cairo_set_line_join(brush.get(), CAIRO_LINE_JOIN_ROUND);
        cairo_stroke(brush.get());
        cairo_move_to(brush.get(), 0, 0);
    }
    setSource(brush.get(), ink);
    pango_cairo_show_layout(brush.get(), layout.get());
    cairo_surface_flush(surface.get());

    // Pixels come as native 32-bit words with alpha on top.
    std::vector<std::uint8_t> rgba(std::size_t(width) * height * 4);
    const std::uint8_t* rows = cairo_image_surface_get_data(surface.get());
    int stride = cairo_image_surface_get_stride(surface.get());
    std::uint8_t* to = rgba.data();
    for (int y = 0; y < height; ++y) {
        const auto* row = reinterpret_cast<const std::uint32_t*>(rows + std::size_t(y) * stride);
        for (int x = 0; x < width; ++x, to += 4) {
            // 0x80402010 becomes the bytes 40, 20, 10, 80 (hex), whatever the machine's byte
            // order.
            to[0] = std::uint8_t(row[x] >> 16);
            to[1] = std::uint8_t(row[x] >> 8);
            to[2] = std::uint8_t(row[x]);
            to[3] = std::uint8_t(row[x] >> 24);
        }
    }
    // Taken from the rounded pixel counts, so that one pixel is exactly 1 / density wide.
    Size size{float(width) / density, float(height) / density};
    texture_ = Texture::fromPremultiplied(width, height, std::move(rgba), size);
    // Pango counts down from the top, the content up from the bottom: with height 60, drop 10, top
    // 3 and a picture 30 high, y is 17.
    place_ = {{left, contentSize().height - drop - top - size.height}, size};
}

void Label::draw(Renderer& renderer, const Transform& toWorld) {
    int opacity = shownOpacity();
    if (opacity <= 0) return;
    // The tint goes into the picture, since emoji keep their own colours.
    Color3 tint = shownColor();
    // The longer of the two transformed axes, so rotation doesn't matter. It is then rounded up to
    // a power of two with some leeway: 1.05 gives 1, 1.5 gives 2, 3 gives 4, and 8 is the most.
    float grown = std::max(std::hypot(toWorld.a, toWorld.b), std::hypot(toWorld.c, toWorld.d));
    // Sharp also when enlarged, but not painted anew for every step of a growing text.
    float wanted = renderer.density() * std::clamp(std::exp2(std::ceil(std::log2(grown) - 0.1f)), 1.f, 8.f);
    // A finer picture is kept when the label shrinks.
    if (density_ < wanted || !(tint_ == tint)) {
        auto part = [](int a, int b) { return (a * b + 127) / 255; };
        // Noted before painting, so that a text which yields no picture isn't tried again in each
        // frame.
        density_ = wanted;
        tint_ = tint;
        paint({part(textColor_.r, tint.r), part(textColor_.g, tint.g), part(textColor_.b, tint.b), textColor_.a},
              wanted);
    }
    // Opacity is applied only here, so a fade needs no new painting.
    if (texture_)
        renderer.quad({texture_, {}, nullptr}, toWorld, place_, {0, 0, 1, 1}, premultiplied({255, 255, 255, opacity}));
}

}  // namespace engine
