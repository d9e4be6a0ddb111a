/*
 * Turns style names into measures and remembers on a node which style it uses. `attach` has to
 * come first; `addClass` then writes the name into the attached properties, and the node overload
 * of `GetCssClass` reads it back and looks it up by name. Results are not cached, so a lookup
 * follows the visible size of that moment.
 */
#include "controls/ui/CssClassFactory.h"

#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

namespace {

const std::string ClassName = "className";

CssClass square(float side) {
    return {.height = int(side), .width = int(side)};
}

}  // namespace

void UINodeData::attach(Node* node, IUIComponentData component) {
    // `DomUtils::setData` keeps the first value of a key, so a second `attach` leaves the earlier
    // data in place.
    DomUtils::setData(node, Key, std::make_shared<UINodeData>(std::move(component)));
}

UINodeData* UINodeData::of(const Node* node) {
    return DomUtils::getData<UINodeData>(node, Key);
}

// The visible area begins at (0, 0) on every screen, so only its size counts.
CssClass CssClassFactory::GetCssClass(std::string_view name) {
    const Size screen = Utilities::getVisibleSize();
    const int height = int(screen.height), width = int(screen.width);
    constexpr int Full = 256, Small = 84, SmallWidth = 139;  // a column holds one full tile or three small ones
    // A screen 1280 wide leaves 1200 for three tiles, so `Jiv.ChartTile` becomes 400 wide and 412
    // high.
    const float chartTile = (screen.width - 80) / 3;

    if (name == "PanelView") return {.height = height, .width = width, .offsetY = 28};
    if (name == "VerticalPanelView" || name == "CountItemsLayout") return {.height = height, .width = width};
    if (name == "Tov.ListView") return {.height = 258, .width = width, .offsetY = 27};
    if (name == "Tov.HomeTile") return {.height = Full, .width = 384, .marginRight = 25, .marginLeft = 46};
    if (name == "Tov.GameTile") return {.height = 127, .width = 191, .marginRight = 10};
    if (name == "Jiv.BigTile") return {.height = Full, .width = 192};
    if (name == "Jiv.SmallTile") return {.height = Small, .width = SmallWidth, .marginRight = 10};
    if (name == "Jiv.MoreTile") return {.height = 46, .width = SmallWidth};
    if (name == "Jiv.ChartTile") return {.height = int(chartTile + 12), .width = int(chartTile)};
    if (name == "Jiv.NumberBigTile" || name == "Jiv.AlphabetBigTile") return square(Full);
    if (name == "Jiv.NumberChartTile") return square((screen.width - 90) / 5);
    if (name == "Jiv.AlphabetChartTile") return square(chartTile);
    return {};
}

std::optional<CssClass> CssClassFactory::GetCssClass(const Node* node) {
    const UINodeData* data = UINodeData::of(node);
    // Empty means that no class was named; an unknown name gives a `CssClass` of zeros instead.
    if (!data || !data->properties.contains(ClassName)) return std::nullopt;
    return GetCssClass(data->properties.at(ClassName));
}

void CssClassFactory::addClass(Node* node, std::string_view name) {
    if (UINodeData* data = UINodeData::of(node)) data->properties[ClassName] = name;
}

}  // namespace WhApp::Controls
