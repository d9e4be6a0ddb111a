/*
 * Builds a dressing page and turns touches into what the queen wears. loadView reads the page's
 * file and sets up the queen, then lets the subclass build its furniture before loadOption fills
 * it. A touched colour or arrow changes the state and calls loadOption again; a touched option
 * changes the queen at once and is handed on for later pages. Picked colours outlast the layer,
 * while the current tool and optionIndex start anew with it.
 */
#include "activities/queen/QueenDressingLayer.h"

#include "common/EndsWithApp.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr float TableReach = 30;  // beyond the middle of the screen
constexpr float StripDrop = 50;

auto& chosenColors = endsWithApp(std::map<std::pair<QueenPage, std::string>, std::string>());  // by page and tool

}  // namespace

// currentToolId is taken from the parameter, not from dressing_, which is declared later and so is
// initialised later.
QueenDressingLayer::QueenDressingLayer(const DressingSettings& dressing)
    : QueenPageLayer(dressing.page), currentToolId(dressing.toolId), dressing_(dressing) {}

void QueenDressingLayer::loadView() {
    getPageData(dressing_.file);
    loadBg(asset(dressing_.background));
    creteQueenLayout(dressing_.page == QueenPage::Dress ? Figure::Small : Figure::Large);
    // She starts in the middle of the footer. With a width of 300 and a gap of 50 she moves 200 to
    // the right, so her left edge stands 50 beyond the middle, clear of the table's 30.
    displace(queenDiv, {queenDiv->contentSize().width / 2 + dressing_.queenGap, 0});
    creteTableLayout();
    loadOption();
    playAudioWithDelay(std::string(dressing_.audioId));
}

// --- the page's file

const ToolSchema& QueenDressingLayer::tool(const std::string& id) const {
    // The result is a reference, so a missing tool needs an empty object that outlives the call.
    static const ToolSchema none;
    const auto found = pageData->tools.find(id);
    return found == pageData->tools.end() ? none : found->second;
}

const std::string& QueenDressingLayer::activeColor() const {
    const auto chosen = chosenColors.find({dressing_.page, currentToolId});
    return chosen == chosenColors.end() ? tool(currentToolId).activeColor : chosen->second;
}

// The colour is that of the current tool, even when toolId names another: with "jewel" current and
// "gold" active, "hair" looks up "hair_gold". This keeps the things on one page in one colour.
const std::vector<OptionSchema>& QueenDressingLayer::optionsOf(const std::string& toolId) const {
    static const std::vector<OptionSchema> none;
    const auto& groups = tool(toolId).options;
    const auto group = groups.find(filled("{0}_{1}", toolId, activeColor()));
    return group == groups.end() ? none : group->second.options;
}

// Null when the group has fewer options than optionIndex asks for, so callers show nothing there.
const OptionSchema* QueenDressingLayer::shownOptionOf(const std::string& toolId) const {
    const std::vector<OptionSchema>& options = optionsOf(toolId);
    return optionIndex < options.size() ? &options[optionIndex] : nullptr;
}

// --- furniture

div* QueenDressingLayer::addTable(float shareOfMirror) {
    const Size mirror = sizeOf(asset("screen4/mirror.png"));
    const Size size{shareOfMirror * mirror.width, mirror.height};
    div* table = div::create(size);
    // The right edge ends TableReach beyond the middle: on a screen 1000 wide, a table 400 wide is
    // centred at 330 and spans 130 to 530.
    table->setPosition(visibleSize.width / 2 + TableReach - size.width / 2, size.height / 2);
    footerDiv->add(table);
    return table;
}

std::vector<Node*> QueenDressingLayer::createSwatches() {
    std::vector<Node*> swatches;
    for (const ColorSchema& color : tool(currentToolId).colors) {
        Sprite* picture = Utilities::createSprite(color.imageUri);
        swatches.push_back(createButton(picture, [this, name = color.color] { onColorSelection(name); }));
        DomUtils::setSelector(swatches.back(), "swatch");
    }
    return swatches;
}

div* QueenDressingLayer::addSwatchStrip(div* table) {
    div* strip = div::create({table->contentSize().width, StripHeight});
    table->addChildToTop(strip);
    displace(strip, {0, -StripDrop});
    return strip;
}

void QueenDressingLayer::addArrows(div* row, std::string_view back, std::string_view next, Point inset,
                                   const std::string& toolId) {
    // In a row 400 wide, a back arrow 40 wide with an inset of 20 is centred at 40, and the next
    // arrow mirrors it at 360. An empty toolId is resolved at the touch, so the arrows follow a
    // change of tool.
    const Point left = shareOf(row, 0, 0.5f) + inset + Point{sizeOf(asset(back)).width / 2, 0};
    const Point right{row->contentSize().width - left.x, left.y};
    addButton(row, asset(back), left, 0, "backArrow", [this, toolId] { onOptionChange(false, toolId); });
    addButton(row, asset(next), right, 0, "nextArrow", [this, toolId] { onOptionChange(true, toolId); });
}

div* QueenDressingLayer::createOption(Node* shown, const OptionSchema& option) {
    div* button = createButton(shown, [this, option] { onOptionSelection(option); });
    DomUtils::setSelector(button, "option");
    return button;
}

// --- touches

void QueenDressingLayer::onColorSelection(const std::string& color) {
    chosenColors[{dressing_.page, currentToolId}] = color;
    loadOption();
}

void QueenDressingLayer::onOptionChange(bool isForward, const std::string& toolId) {
    const std::size_t count = optionsOf(toolId.empty() ? currentToolId : toolId).size();
    if (count == 0) return;
    // Going back adds count - 1 because the index is unsigned: from 0 of 4, (0 + 3) % 4 gives 3.
    // The return above keeps the remainder from dividing by zero.
    optionIndex = (optionIndex + (isForward ? 1 : count - 1)) % count;
    loadOption();
}

// An option's `x` and `y` are meant for the figure of its own page. Make-up stays where the part is.
void QueenDressingLayer::onOptionSelection(const OptionSchema& option) {
    const bool isSmall = dressing_.page == QueenPage::Dress;
    // The part is found by the objectId that creteQueenLayout gave it as its selector. Without
    // such a part the choice is still handed on.
    if (Sprite* part = findSprite(queenDiv, option.pairId)) {
        part->setTexture(isSmall ? option.simageUri : option.imageUri);
        if (dressing_.page != QueenPage::MakeUp) part->setPosition(option.x, option.y);
    }
    // On the dress page x and y already belong to the small figure, so they also go out as sx and
    // sy, which creteQueenLayout reads for that figure.
    handOn({.key = option.pairId,
            .imageUri = option.imageUri,
            .simageUri = option.simageUri,
            .points = option.points,
            .x = option.x,
            .y = option.y,
            .sx = isSmall ? option.x : option.sx,
            .sy = isSmall ? option.y : option.sy});
}

}  // namespace WhApp::ActivityCommon
