// The queen's make-up. On a mirror the child picks a tool, one of its colours, and then the option that is shown.
#include "activities/queen/QueenDressingLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr DressingSettings MakeUp{.page = QueenPage::MakeUp,
                                  .file = "queen_makeup_page.json",
                                  .background = "screen4/bg.png",
                                  .audioId = "queen_choose_makeup",
                                  .toolId = "blush"};

// HolderShare leaves room for the arrows: in a row 400 wide the holder takes 240, with 80 on
// either side.
constexpr float ToolGap = 20, ToolsHeight = 40, ToolsRaise = 15, OptionDrop = 30, HolderShare = 0.6f;
constexpr Point ArrowInset{20, 0};
constexpr int HighlightZ = -1;

// The one dressing page on which the current tool changes. A new tool replaces both the option and
// the swatches, a new colour just the option.
class QueenMakeUpPageLayer : public QueenDressingLayer {
public:
    QueenMakeUpPageLayer() : QueenDressingLayer(MakeUp) {}

private:
    // The strip has to exist before loadOptionColors empties and fills it. The option holder is
    // made here too, because loadView calls loadOption right afterwards.
    void creteTableLayout() override {
        div* mirrorDiv = addTable(1);
        addPictureInCenter(mirrorDiv, asset("screen4/mirror.png"));
        loadTools(mirrorDiv);
        loadToolOptions(mirrorDiv);
        swatchStrip = addSwatchStrip(mirrorDiv);
        loadOptionColors();
    }

    void loadTools(div* mirrorDiv) {
        std::vector<Node*> icons;
        // The tools come from a map, so the icons stand in the order of their ids, not in that of
        // the file.
        for (const auto& [id, tool] : pageData->tools) {
            // The button is made without a handler, since the handler needs the pointer to the
            // button itself in order to highlight it.
            div* icon = createButton(Utilities::createSprite(tool.toolUri), {});
            icon->onClick([this, icon, toolId = id] { onToolSelection(icon, toolId); });
            if (id == currentToolId) highlight(icon);
            icons.push_back(icon);
        }
        div* toolsDiv = div::create({mirrorDiv->contentSize().width, ToolsHeight});
        toolsDiv->addChildInCenter(createRow(icons, ToolGap));
        mirrorDiv->addChildToBottom(toolsDiv);
        displace(toolsDiv, {0, ToolsRaise});
    }

    void highlight(div* icon) {
        // One mark is kept for all the icons: the old one goes before the new one is added. At
        // first there is none.
        if (selection) selection->remove();
        selection = addPictureInCenter(icon, asset("screen4/selection.png"), HighlightZ, "selectionToolBg");
    }

    void loadToolOptions(div* mirrorDiv) {
        const float width = mirrorDiv->contentSize().width;
        div* optionRowDiv = div::create({width, StripHeight});
        mirrorDiv->addChildInCenter(optionRowDiv);
        displace(optionRowDiv, {0, -OptionDrop});
        // No tool is named, so the arrows go round the options of whichever tool is current when
        // they are touched.
        addArrows(optionRowDiv, "screen4/back_1.png", "screen4/next_1.png", ArrowInset);
        optionRowDiv->addChildInCenter(optionHolderDiv = div::create({HolderShare * width, StripHeight}));
    }

    // The first and the fourth lie lower and further in, as the mirror's arch does.
    void loadOptionColors() {
        const std::vector<Node*> swatches = createSwatches();
        // The strip may still hold the swatches of the tool before.
        swatchStrip->removeChildren();
        swatchStrip->addChildInCenter(createRow(swatches, SwatchGap));
        // The shifts start from the places in the row, so they follow its creation. A first swatch
        // 40 high moves 10 to the right and 30 down, the fourth 10 to the left and 30 down. With
        // three swatches or fewer there is no fourth to move.
        for (const auto& [index, inwards] : {std::pair{0u, SwatchGap}, {3u, -SwatchGap}})
            if (index < swatches.size())
                displace(swatches[index], {inwards, -swatches[index]->contentSize().height / 2 - SwatchGap});
    }

    void loadOption() override {
        optionHolderDiv->removeChildren();
        if (const OptionSchema* option = shownOptionOf(currentToolId))
            optionHolderDiv->addChildInCenter(createOption(Utilities::createSprite(option->imageUri), *option));
    }

    void onToolSelection(div* icon, const std::string& toolId) {
        highlight(icon);
        // The tool and the index are set before the two loads, which read them. The old index
        // could lie past the end of the new tool's options.
        currentToolId = toolId;
        optionIndex = 0;
        loadOption();
        loadOptionColors();
    }

    void onColorSelection(const std::string& color) override {
        // Reset first, as the base method loads the option at once: index 4 of a colour with five
        // options would show nothing in one with three.
        optionIndex = 0;
        QueenDressingLayer::onColorSelection(color);
    }

    div *optionHolderDiv = nullptr, *swatchStrip = nullptr;
    Sprite* selection = nullptr;
};

// Built during static initialisation under the page's name in QueenPages. Its create function
// makes the layer and passes it the choices so far.
const QueenPageRow<QueenMakeUpPageLayer> row{MakeUp.page};

}  // namespace

}  // namespace WhApp::ActivityCommon
