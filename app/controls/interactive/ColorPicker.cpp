/*
 * Offers the app's colours by name, by palette index and at random, and builds boards of swatches
 * to choose from. A board entry becomes a menu item whose tag is its colour code, and the builders
 * differ in how they layer and tint its pictures. A tap leads to `colorMenuCallback`, which works
 * out the colour from that tag and the item's own code, stores it in `color_`, moves the sparkle
 * and sends an event. The order of the palette ties these parts together, since tags, indexes and
 * sounds depend on it.
 */
#include "controls/interactive/ColorPicker.h"

#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

namespace {

struct NamedColor {
    std::string_view name, code;
};
// Searched from the top in both directions, so if two names shared a code, the first would be the
// one reported for it.
constexpr NamedColor namedColors[] = {
    {"green", ColorPicker::GREEN},     {"limegreen", ColorPicker::LIMEGREEN},
    {"olive", ColorPicker::OLIVE},     {"yellow", ColorPicker::YELLOW},
    {"gold", ColorPicker::GOLD},       {"orange", ColorPicker::ORANGE},
    {"crimson", ColorPicker::CRIMSON}, {"red", ColorPicker::RED},
    {"brown", ColorPicker::BROWN},     {"indigo", ColorPicker::INDIGO},
    {"purple", ColorPicker::PURPLE},   {"magenta", ColorPicker::MAGENTA},
    {"blue", ColorPicker::BLUE},       {"turquoise", ColorPicker::TURQUOISE},
    {"black", ColorPicker::BLACK},     {"grey", ColorPicker::GREY},
    {"white", ColorPicker::WHITE},     {"emarald", ColorPicker::EMARALD},
    {"cyan", ColorPicker::CYAN},       {"pink", ColorPicker::PINK},
    {"mauve", ColorPicker::MAUVE},     {"steel", ColorPicker::STEEL},
    {"violet", ColorPicker::VIOLET},
};

// By a swatch's tag. The fixed strip shows the first fifteen; the last one stands for "no colour".
struct Swatch {
    std::string_view code, audioId;
};
// The position of an entry is the number used as colour code, tag and index, so moving one changes
// what existing numbers mean. Black, at 14, is the last on the fixed strip; brown, at 15, is left
// off it.
constexpr Swatch palette[] = {
    {ColorPicker::GREEN, "color_green"},     {ColorPicker::EMARALD, "color_emerald"},
    {ColorPicker::BLUE, "color_blue"},       {ColorPicker::CYAN, "color_cyan"},
    {ColorPicker::RED, "color_red"},         {ColorPicker::CRIMSON, "color_crimson"},
    {ColorPicker::MAGENTA, "color_magenta"}, {ColorPicker::PINK, "color_pink"},
    {ColorPicker::ORANGE, "color_orange"},   {ColorPicker::YELLOW, "color_yellow"},
    {ColorPicker::MAUVE, "color_mauve"},     {ColorPicker::OLIVE, "color_olive"},
    {ColorPicker::STEEL, "color_steel"},     {ColorPicker::PURPLE, "color_purple"},
    {ColorPicker::BLACK, "color_black"},     {ColorPicker::BROWN, "color_brown"},
    {ColorPicker::NOCOLOR, "no_color"},
};
constexpr int stripLength = 15;
constexpr int noColorTag = int(std::size(palette)) - 1;
// With seventeen entries "no colour" is 16 and textures start at 18. The constants follow the
// table's length, so an added entry shifts them.
constexpr int firstTextureTag = noColorTag + 2;
constexpr std::string_view pressedTint = "c6c6c6";

const Swatch* swatchOf(int tag) {
    return tag >= 0 && tag <= noColorTag ? &palette[tag] : nullptr;
}

// What a swatch is painted with; empty leaves its picture as it is.
std::string codeOf(const ColorBoardSchema& color) {
    // A colour of its own wins over the palette. A code outside the palette, such as a texture's,
    // gives an empty string.
    if (!color.colorValue.empty()) return color.colorValue;
    auto* swatch = swatchOf(color.colorCode);
    return swatch ? std::string(swatch->code) : "";
}

void tint(Node* node, std::string_view code) {
    if (!code.empty()) node->setColor(Utilities::parseHexColor(code));
}

// One of the layers that a drawn crayon is made of.
Sprite* addLayer(Node* base, std::string_view path) {
    Sprite* layer = Utilities::createSprite(path);
    // With the anchor in its lower left corner, a layer at the default position lines up with the
    // corner of the base.
    layer->setAnchor(0, 0);
    base->add(layer);
    return layer;
}

template <class List>
std::vector<std::string> copyOf(const List& list) {
    return {list.begin(), list.end()};
}

}  // namespace

// --- names and codes

std::string ColorPicker::getColorCode(std::string_view name) {
    constexpr std::string_view prefix = "color_";
    // Accepts "color_red" as well as "red", so a result of `getColorName` can be passed back in.
    // Unknown names give black.
    if (name.starts_with(prefix)) name.remove_prefix(prefix.size());
    auto found = std::ranges::find(namedColors, name, &NamedColor::name);
    return std::string(found == std::end(namedColors) ? BLACK : found->code);
}

std::string ColorPicker::getColorName(std::string_view code) {
    // Codes are compared as text, so the spelling must match the constants exactly; an unknown one
    // gives an empty string.
    auto found = std::ranges::find(namedColors, code, &NamedColor::code);
    return found == std::end(namedColors) ? "" : "color_" + std::string(found->name);
}

// Searches the fixed strip, not the whole palette: blue gives "2", while brown gives an empty
// string although it has an entry.
std::string ColorPicker::getColorIndexFromColor4B(Color4 color) {
    std::string code = Utilities::color4bToHex(color);
    for (int index = 0; index < stripLength; ++index)
        if (palette[index].code == code) return Utilities::itos(index);
    return "";
}

std::string ColorPicker::getColor4BFromColorIndex(int index) {
    // An index outside the strip falls back to black, which is also the answer for 14.
    return std::string(index >= 0 && index < stripLength ? palette[index].code : BLACK);
}

// --- random picks and lists

Color3 ColorPicker::getRandColor() {
    return Utilities::parseHexColor(anyOf(colorList));
}
std::string ColorPicker::getRandColorStr() {
    return std::string(anyOf(colorList));
}
Color3 ColorPicker::getRandColorExcept(Color3 color) {
    // Draws again until the colour differs, so the list must hold at least two different colours
    // or this would not end.
    Color3 other = getRandColor();
    while (other == color) other = getRandColor();
    return other;
}
Color3 ColorPicker::getRandUISafeColor() {
    return Utilities::parseHexColor(anyOf(uiSafeColorList));
}
std::string ColorPicker::getRandUISafeColorStr() {
    return std::string(anyOf(uiSafeColorList));
}
Color3 ColorPicker::getRandUISafeDarkColor() {
    return Utilities::parseHexColor(anyOf(uiSafeDarkColorList));
}
std::string ColorPicker::getRandUISafeDarkColorStr() {
    return std::string(anyOf(uiSafeDarkColorList));
}

std::vector<std::string> ColorPicker::getDistinctColors(std::vector<std::string> colors, float leastDistance) {
    // Earlier colours push out later ones, so shuffling first makes it a matter of chance which of
    // two similar colours survives.
    std::ranges::shuffle(colors, rng());
    for (auto kept = colors.begin(); kept != colors.end(); ++kept) {
        // Colours are compared by straight distance in RGB. With a least distance of 100, a red of
        // 200 falls to one of 255, being 55 away. With 0 even duplicates stay, since the test is
        // for strictly less.
        auto looksAlike = [leastDistance, a = Utilities::parseHexColor(*kept)](const std::string& code) {
            const Color3 b = Utilities::parseHexColor(code);
            return std::hypot(a.r - b.r, a.g - b.g, a.b - b.b) < leastDistance;
        };
        // Erases behind `kept`, which therefore stays valid, while the loop asks for the end anew.
        // Afterwards the remaining colours all keep the least distance from this one.
        colors.erase(std::remove_if(kept + 1, colors.end(), looksAlike), colors.end());
    }
    return colors;
}

std::vector<std::string> ColorPicker::getRandUISafeColorList() {
    auto colors = copyOf(uiSafeColorList);
    // Taken out of the copy alone; `getRandUISafeColor` still draws from the full list.
    std::erase_if(colors, [](const std::string& code) { return code == WHITE || code == YELLOW; });
    return colors;
}
std::vector<std::string> ColorPicker::getRandUISafeDarkColorList() {
    return copyOf(uiSafeDarkColorList);
}
std::vector<std::string> ColorPicker::getRandUISafeLightColorV1List() {
    return copyOf(uiSafeLightColorV1List);
}
std::vector<std::string> ColorPicker::getRandUISafeLightColorV2List() {
    return copyOf(uiSafeLightColorV2List);
}

// --- swatches

MenuItem* ColorPicker::swatch(const ColorBoardSchema& color, Node* normal, Node* selected, std::string_view code) {
    // The code is copied into a string, as the view may be gone by the time of a tap. The closure
    // also holds `this`, so the picker has to outlive its items.
    auto chosen = [this, code = std::string(code)](MenuItem* item) { colorMenuCallback(item, code); };
    MenuItem* item = MenuItem::create(normal, selected, chosen);
    // The callback reads this tag to find the palette entry, the sound or the texture.
    item->setTag(color.colorCode);
    DomUtils::setSelector(item, "menuItem");
    item->setPosition(float(color.x), float(color.y));
    item->setScale(float(color.scale));
    item->setRotation(float(color.rotation));
    return item;
}

MenuItem* ColorPicker::crayon(const ColorBoardSchema& color, Node* picture, std::string_view code) {
    MenuItem* item = swatch(color, picture, picture, code);
    // Keeps a copy of the starting position, so it still holds when the item is moved later. It
    // has to follow `swatch`, which sets that position.
    DomUtils::setData(item, DefaultPositionsKey, std::make_shared<Point>(item->position()));
    return item;
}

std::vector<MenuItem*> ColorPicker::getMenuItemsFromColorBoard(const Colors& colors) {
    std::vector<MenuItem*> items;
    for (auto& color : colors) {
        Sprite* normal = Utilities::createSprite(color.src_img);
        // Codes above the palette stand for textures and keep their picture. The switch is text,
        // and nothing but "false" turns tinting off.
        if (color.colorCode <= noColorTag && color.tintEnabled != "false") tint(normal, codeOf(color));
        Sprite* selected = Utilities::createSprite(color.src_img);
        tint(selected, pressedTint);
        // Passes the board's own value even if it is empty; the callback then looks up the palette
        // by tag.
        items.push_back(swatch(color, normal, selected, color.colorValue));
    }
    return items;
}

std::vector<MenuItem*> ColorPicker::getMenuItemsForCrayonColorBoard(const Colors& colors) {
    std::vector<MenuItem*> items;
    for (auto& color : colors) {
        Sprite* base = Utilities::createSprite(Utilities::format(color.src_img, "0"));
        // Tints the base before the two layers go on top, and those keep their own colours.
        tint(base, codeOf(color));
        addLayer(base, Utilities::format(color.src_img, "1"));
        addLayer(base, Utilities::format(color.src_img, "2"));
        items.push_back(crayon(color, base, color.colorValue));
    }
    return items;
}

std::vector<MenuItem*> ColorPicker::getMenuItemsFromPencilColorBoard(const Colors& colors) {
    std::vector<MenuItem*> items;
    for (auto& color : colors) {
        Sprite* base = Utilities::createSprite(Utilities::format(color.src_img, "1"));
        // Here the upper picture takes the colour and the base stays as drawn, the reverse of the
        // crayons.
        tint(addLayer(base, Utilities::format(color.src_img, "2")), codeOf(color));
        items.push_back(crayon(color, base, color.colorValue));
    }
    return items;
}

std::vector<MenuItem*> ColorPicker::getDollsCrayonMenuItems(const Colors& colors) {
    std::vector<MenuItem*> items;
    for (auto& color : colors) {
        Sprite* body = Utilities::createSprite("common/layouts/crayon/set_1/color_candidate.png");
        tint(body, codeOf(color));
        addLayer(body, "common/layouts/crayon/set_1/doll.png");
        // Passes the resolved code, so the callback has less to look up than for the other
        // crayons.
        items.push_back(crayon(color, body, codeOf(color)));
    }
    return items;
}

// --- boards

Node* ColorPicker::board(const std::vector<MenuItem*>& items, std::optional<Point> menuPosition) {
    Node* board = Node::create();
    // An empty node comes first and the menu last; `getNode` relies on the menu being the last
    // child.
    board->add(Node::create());
    Menu* menu = Menu::create(items);
    if (menuPosition) menu->setPosition(*menuPosition);
    board->add(menu);
    return board;
}

Node* ColorPicker::getColorBoard(const Colors& colors) {
    return board(getMenuItemsFromColorBoard(colors));
}
Node* ColorPicker::getColorBoardWithCustomMenu(const Colors& colors, Point) {
    return board(getMenuItemsFromColorBoard(colors), Point());
}
Node* ColorPicker::getCrayonsColorBoard(const Colors& colors) {
    return board(getMenuItemsForCrayonColorBoard(colors));
}
Node* ColorPicker::getPencilColorBoard(const Colors& colors) {
    return board(getMenuItemsFromPencilColorBoard(colors));
}
Node* ColorPicker::getDollsCrayonSet(const Colors& colors) {
    return board(getDollsCrayonMenuItems(colors));
}

Node* ColorPicker::getNode() {
    constexpr std::string_view image = "common/chrome/quiz/colorbg.png";
    Size picture = Utilities::getSpriteDimensions(image);
    Colors colors;
    for (int index = 0; index < stripLength; ++index) {
        ColorBoardSchema color;
        color.colorCode = index;
        color.src_img = image;
        colors.push_back(color);
    }
    auto items = getMenuItemsFromColorBoard(colors);
    // The entries carry no positions, so the items are laid out here from left to right: a picture
    // 40 wide puts them at 0, 40 and so on up to 560, on a strip 600 wide.
    for (std::size_t index = 0; index < items.size(); ++index)
        items[index]->setPosition(picture.width * float(index), 0);
    Node* strip = board(items);
    strip->setContentSize(std::floor(picture.width) * stripLength, std::floor(picture.height));
    strip->children().back()->setContentSize(strip->contentSize());  // its menu
    return strip;
}

// --- a tap

void ColorPicker::colorMenuCallback(Node* swatch, std::string_view code) {
    int tag = swatch->tag();
    // Tested before the range below, so gold wins even if its tag lies within that range.
    if (tag == GoldTextureTag) {
        color_ = GoldTexture;
    } else if (tag >= firstTextureTag) {
        color_ = BlueTexture;
    } else {
        auto* known = swatchOf(tag);
        // A code given with the item has priority. Tag 4 without one takes the palette's red,
        // while "no colour" is left empty on purpose for the next line.
        if (code.empty() && known && tag != noColorTag) code = known->code;
        color_ = Utilities::parseHexColor4B(code);  // white without a code
        // The sound goes by the tag, even when the item brought a different code. Textures make no
        // sound here.
        if (known) AudioManager::getInstance()->playAudioFromId(std::string(known->audioId));
    }

    if (swatch->parent())
        for (auto& item : swatch->parent()->children())
            if (item->child(colorMenuItemSparkelsTag)) {
                // Set when a sparkle is found, so the first tap on a board leaves it unchanged,
                // and a second tap on the same swatch makes that swatch the previous one too.
                previouslyActiveItem_ = item;
                item->removeChild(colorMenuItemSparkelsTag);
            }
    Sprite* sparkle = Utilities::createSprite("common/chrome/app/star_sparkle.png");
    auto [width, height] = swatch->contentSize();
    sparkle->setPosition(0.5f * width, 0.75f * height);
    // A white sparkle would not show on a white swatch.
    if (color_.rgb() == Color3::White) sparkle->setColor(Color3::Black);
    // The tag is how the next tap finds this sparkle and takes it away.
    swatch->add(sparkle, 5000, colorMenuItemSparkelsTag);
    // Sent last, when the colour, the previous item and the sparkle are up to date for whoever
    // listens.
    events().send(ColorChangedEvent);
}

}  // namespace WhApp::Controls
