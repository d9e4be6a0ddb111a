// The app's one source of drawing colour: the active colour, the named colours and the colour boards on
// which a child picks one. A tap on a swatch makes its colour active, says its name, moves a sparkle onto
// it and sends `ColorChangedEvent`.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"
#include "schema/ColorBoardSchema.h"

#include <array>

namespace WhApp::Controls {

class ColorPicker : public Singleton<ColorPicker> {
public:
    // --- named colours, six hex digits each. Those of the first block have a name in `getColorCode`.
    static constexpr std::string_view GREEN = "008000", LIMEGREEN = "32CD32", OLIVE = "B3EE3A", YELLOW = "FFFF00",
                                      GOLD = "FFD700", ORANGE = "FF8000", CRIMSON = "DC143C", RED = "FF0000",
                                      BROWN = "A52A2A", INDIGO = "4B0082", PURPLE = "800080", MAGENTA = "FF00FF",
                                      BLUE = "0000FF", TURQUOISE = "00F5FF", BLACK = "000000", GREY = "696969",
                                      WHITE = "FFFFFF", EMARALD = "008A00", CYAN = "1BA1E2", PINK = "F472D0",
                                      MAUVE = "76608A", STEEL = "647687", VIOLET = "663399";
    static constexpr std::string_view PUNCH_PINK = "EA79F4", SKY_BLUE = "55C3F6", SEPIA = "F88648",
                                      FLESH_RED = "FB6951", DEAD_BLUE = "7069FF", BLACK_CURRANT = "AC69FF",
                                      WINDOW_GREEN = "69FFA9", EXTRA_LIGHT_SAP_GREEN = "A5FF69",
                                      WASHED_YELLOW = "ECFF69", LEAF_GREEN = "73FF7D", BABY_BUTT = "FF738A";
    static constexpr std::string_view SET3_1 = "27A3AD", SET3_2 = "DDB319", SET3_3 = "A8D529", SET3_4 = "0EB550",
                                      SET3_5 = "9ADEFF", SET3_6 = "F281DA", SET3_7 = "E96B24", SET3_8 = "DDB319",
                                      SET3_9 = "A1F0F7", SET3_10 = "FFF98E", SET3_11 = "E3FF94", SET3_12 = "AFFFCC",
                                      SET3_13 = "ABF7FF", SET3_14 = "FFD2FB", SET3_15 = "FFBD96";
    static constexpr std::string_view NOCOLOR = "ncolor";  // a mark, not a code; shown black

    static constexpr std::array colorList = {GREEN, LIMEGREEN, GOLD,    INDIGO, TURQUOISE, EMARALD, BLUE,  CYAN,
                                             RED,   CRIMSON,   MAGENTA, PINK,   ORANGE,    YELLOW,  MAUVE, OLIVE,
                                             STEEL, WHITE,     BLACK,   BROWN,  VIOLET,    PURPLE,  GREY};
    static constexpr std::array uiSafeColorList = {GREEN,  BLUE,   RED,   MAGENTA, PINK,
                                                   ORANGE, YELLOW, WHITE, BROWN,   VIOLET};
    static constexpr std::array uiSafeDarkColorList = {GREEN, BLUE, RED, MAGENTA, PINK, ORANGE, BROWN, VIOLET};
    static constexpr std::array uiSafeLightColorV1List = {SET3_1, SET3_2, SET3_3, SET3_4, SET3_5, SET3_6, SET3_7};
    static constexpr std::array uiSafeLightColorV2List = {SET3_9, SET3_10, SET3_11, SET3_12, SET3_13, SET3_14, SET3_15};

    static constexpr std::string_view ColorChangedEvent = "menuItemColorChanged";
    static constexpr int colorMenuItemSparkelsTag = 51;  // of the sparkle on the active swatch
    static constexpr std::string_view activeColorMenuItemSelector = "ColorPickerActiveColorMenuItemSelector";

    // Under this key crayons carry the `Point` where they belong, so that they can be put back.
    static constexpr std::string_view DefaultPositionsKey = "DefaultPositions";

    // --- reserved values of the active colour
    static constexpr Color4 NoColor{255, 255, 240, 255};  // nothing chosen yet
    static constexpr Color4 GoldTexture{0, 0, 1, 255};    // fill with a texture, not with a colour
    static constexpr Color4 BlueTexture{0, 0, 2, 255};
    static constexpr int GoldTextureTag = 100;  // of the swatch that chooses it
    static constexpr int BlueTextureTag = 101;

    // --- active colour
    Color4 getColor() const { return color_; }
    void setColor(Color4 color) { color_ = color; }
    void resetColor() { color_ = NoColor; }
    bool noColorSelected() const { return color_ == NoColor; }
    Node* getPreviouslyActiveItem() const { return previouslyActiveItem_; }
    void setPreviouslyActiveItem(Node* item) { previouslyActiveItem_ = item; }

    // --- names and codes
    static std::string getColorCode(std::string_view name);     // "red" or "color_red"; black for any other
    static std::string getColorName(std::string_view code);     // "color_red"; empty for an unnamed colour
    static std::string getColorIndexFromColor4B(Color4 color);  // "0" to "14" in the strip, or empty
    static std::string getColor4BFromColorIndex(int index);     // the strip's code; black outside it

    // --- random picks
    static Color3 getRandColor();
    static std::string getRandColorStr();
    static Color3 getRandColorExcept(Color3 color);
    static Color3 getRandUISafeColor();
    static std::string getRandUISafeColorStr();
    static Color3 getRandUISafeDarkColor();
    static std::string getRandUISafeDarkColorStr();
    // Those of the list that can be told apart, in a random order. Light colours lie closer together than others.
    static std::vector<std::string> getDistinctColors(std::vector<std::string> colors, float leastDistance = 100);

    // --- lists, in their fixed order
    static std::vector<std::string> getRandUISafeColorList();  // without white and yellow
    static std::vector<std::string> getRandUISafeDarkColorList();
    static std::vector<std::string> getRandUISafeLightColorV1List();
    static std::vector<std::string> getRandUISafeLightColorV2List();

    // --- boards: a new node that holds a menu with a swatch for each record. The menu stands at the
    // window's centre, or on the node's origin.
    using Colors = std::vector<ColorBoardSchema>;
    Node* getColorBoard(const Colors& colors);
    Node* getColorBoardWithCustomMenu(const Colors& colors, Point = {});  // the origin
    Node* getCrayonsColorBoard(const Colors& colors);
    Node* getPencilColorBoard(const Colors& colors);
    Node* getDollsCrayonSet(const Colors& colors);
    Node* getNode();  // the fixed strip of fifteen
    std::vector<MenuItem*> getMenuItemsFromColorBoard(const Colors& colors);
    std::vector<MenuItem*> getMenuItemsForCrayonColorBoard(const Colors& colors);
    std::vector<MenuItem*> getMenuItemsFromPencilColorBoard(const Colors& colors);
    std::vector<MenuItem*> getDollsCrayonMenuItems(const Colors& colors);

    // What a tap on a swatch does.
    void colorMenuCallback(Node* swatch, std::string_view code);

private:
    friend class Singleton<ColorPicker>;
    ColorPicker() = default;

    MenuItem* swatch(const ColorBoardSchema& color, Node* normal, Node* selected, std::string_view code);
    MenuItem* crayon(const ColorBoardSchema& color, Node* picture, std::string_view code);
    static Node* board(const std::vector<MenuItem*>& items, std::optional<Point> menuPosition = {});

    Color4 color_ = NoColor;
    Ref<Node> previouslyActiveItem_;
};

}  // namespace WhApp::Controls
