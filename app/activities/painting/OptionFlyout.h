// A small board with a list of colours, brushes or backgrounds. A choice is sent as an event and leaves it open; a
// touch beside it closes it, and goes on to whatever lies there.
#pragma once

#include "common/WhApp.h"

namespace WhApp::ActivityCommon {

// The events, and what they point to while they are delivered.
inline constexpr std::string_view CrayonClicked = "crayonClicked";                      // `CrayonOptionData`
inline constexpr std::string_view BrushOptionClicked = "brushOptionClicked";            // `BrushOptionData`
inline constexpr std::string_view BackgroundOptionClicked = "backgroundOptionClicked";  // a colour's code

struct CrayonOptionData {
    std::string kind, colorCode;
};

struct BrushOptionData {
    static constexpr int Brushes = 10;
    static BrushOptionData of(int brush);  // from 1; the last draws a line, the others a trail of shapes

    std::string front, back;
    float stampOmitInterval = 0;
};

inline constexpr std::string_view asset_color_container = "activities/glow_paint/boards/brush_board_1.png",
                                  asset_brush_container = "activities/glow_paint/boards/brush_board_2.png",
                                  asset_background_container = "activities/glow_paint/boards/brush_board_3.png";

class OptionFlyout : public Node {
public:
    struct Item {
        std::string picture, tint;
        std::function<void()> chosen;
    };
    struct Options {
        std::string_view board, selector;  // "{0}" is an item's number
        // Brushes are shown larger, in a list that bounces, and the chosen one takes the painting colour instead of
        // stepping out of the line.
        bool areBrushes = false;
        std::vector<Item> items;
    };
    static Options ColorOptionFlyout();
    static Options BrushOptionFlyout();
    static Options BackgroundOptionFlyout();

    OptionFlyout();
    void showFlyout(const Options& options, Point topLeft);  // in place of an open one
    void hideFlyout();

private:
    Node* createItem(const Options& options, int index);
    void mark(Node* button, bool isBrush);

    Sprite* board_ = nullptr;  // null while it is closed
    Node* marked_ = nullptr;
};

}  // namespace WhApp::ActivityCommon
