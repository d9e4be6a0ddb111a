// A page on which the queen is dressed. She stands on the right; on the left the child picks a colour and taps one of
// its options, which she wears at once.
#pragma once

#include "activities/queen/QueenPageLayer.h"

namespace WhApp::ActivityCommon {

struct DressingSettings {
    QueenPage page;
    std::string_view file, background, audioId;
    std::string_view toolId;  // whose colour rules the page at first
    float queenGap = 50;      // between the middle of the screen and her
};

class QueenDressingLayer : public QueenPageLayer {
protected:
    static constexpr float StripHeight = 60, SwatchGap = 10;

    explicit QueenDressingLayer(const DressingSettings& dressing);

    virtual void creteTableLayout() = 0;  // the furniture, with the swatches
    virtual void loadOption() = 0;        // what it offers now
    virtual void onColorSelection(const std::string& color);

    // --- the page's file; what it lacks is empty
    const ToolSchema& tool(const std::string& id) const;
    const std::vector<OptionSchema>& optionsOf(const std::string& toolId) const;  // in the current tool's colour
    const OptionSchema* shownOptionOf(const std::string& toolId) const;

    // --- furniture
    div* addTable(float shareOfMirror);   // as high as the mirror, and this much of its width
    std::vector<Node*> createSwatches();  // of the current tool
    static div* addSwatchStrip(div* table);
    // They go round the options of this tool, or else the current one. `inset` counts from the middle of the row's
    // ends.
    void addArrows(div* row, std::string_view back, std::string_view next, Point inset, const std::string& toolId = {});
    div* createOption(Node* shown, const OptionSchema& option);

    std::string currentToolId;
    std::size_t optionIndex = 0;

private:
    void loadView() override;
    const std::string& activeColor() const;
    void onOptionChange(bool isForward, const std::string& toolId);
    void onOptionSelection(const OptionSchema& option);

    const DressingSettings dressing_;
};

}  // namespace WhApp::ActivityCommon
