/*
 * Builds lists of options and shows one at a time on a board. Static methods make the `Options`,
 * in which each item carries its picture, its tint and a function that sends its event;
 * `showFlyout` turns them into buttons in a list. A click sends the event and then marks the
 * button. `board_` and `marked_` point to children of the open flyout, so they are cleared
 * whenever the children are removed.
 */
#include "activities/painting/OptionFlyout.h"

#include "controls/dialogs/WhButton.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view BrushPicture = "activities/glow_paint/brush/{0}_brush_{1}.png";
constexpr float SecondsBetweenShapes = 0.1f;
constexpr std::size_t BackgroundColors = 5;
constexpr float BoardDrop = 5, ListShare = 0.9f, ItemMargin = 12, ButtonShare = 0.62f, BrushScale = 1.5f;
constexpr Point StepOut{5, 0};

// The function owns a copy of the payload, and listeners get a pointer to that copy. `Payload` is
// deduced from the argument, so a background's code must come in as a `std::string`, the type that
// its listener casts to.
template <class Payload>
std::function<void()> sends(std::string_view event, Payload payload) {
    return [event, payload]() mutable { events().send(event, &payload); };
}

}  // namespace

BrushOptionData BrushOptionData::of(int brush) {
    return {filled(BrushPicture, "front", brush), filled(BrushPicture, "back", brush),
            brush == Brushes ? 0 : SecondsBetweenShapes};
}

// --- the three lists

OptionFlyout::Options OptionFlyout::ColorOptionFlyout() {
    Options options{.board = asset_color_container, .selector = "crayon_{0}"};
    for (const std::string& code : ColorPicker::getRandUISafeColorList()) {
        options.items.push_back(
            {"common/chrome/quiz/swatch_1.png", code, sends(CrayonClicked, CrayonOptionData{"crayon", code})});
    }
    return options;
}

OptionFlyout::Options OptionFlyout::BrushOptionFlyout() {
    Options options{.board = asset_brush_container, .selector = "brush_{0}", .areBrushes = true};
    for (int number = 1; number <= BrushOptionData::Brushes; ++number) {
        const BrushOptionData brush = BrushOptionData::of(number);
        options.items.push_back({brush.back, std::string(ColorPicker::BLACK), sends(BrushOptionClicked, brush)});
    }
    return options;
}

OptionFlyout::Options OptionFlyout::BackgroundOptionFlyout() {
    std::vector<std::string> codes = ColorPicker::getRandUISafeColorList();
    codes.emplace(codes.begin(), ColorPicker::BLACK);
    // Keeps black, which the canvas starts with, and the first four of the random colours.
    codes.resize(BackgroundColors);
    Options options{.board = asset_background_container, .selector = "background_{0}"};
    for (const std::string& code : codes)
        options.items.push_back({"common/chrome/quiz/colorbg.png", code, sends(BackgroundOptionClicked, code)});
    return options;
}

// --- the board

OptionFlyout::OptionFlyout() {
    // While the flyout is closed `board_` is null, so the touch isn't claimed and hiding again
    // changes nothing.
    const auto isOnBoard = [this](const Touch& touch) {
        if (board_ && board_->containsWorldPoint(touch.location)) return true;
        hideFlyout();
        return false;
    };
    onTouch({.began = isOnBoard, .swallow = true});
}

void OptionFlyout::showFlyout(const Options& options, Point topLeft) {
    hideFlyout();
    const Size size = sizeOf(options.board);
    // The picture is placed by its centre: a board of 200 by 300 with its top left at (40, 600)
    // goes to (140, 445). `board_` must be set before the items are made, as `createItem` reads
    // its width.
    board_ = addPicture(this, options.board, topLeft + Point{size.width / 2, -size.height / 2 - BoardDrop});

    ListView* listView = ListView::create();
    listView->setContentSize(size.width, ListShare * size.height);
    listView->setPosition(0, (1 - ListShare) * size.height / 2);
    listView->setBounce(options.areBrushes);
    listView->setItemMargin(ItemMargin);
    for (int index = 0; index < int(options.items.size()); ++index) listView->append(createItem(options, index));
    board_->add(listView);
}

void OptionFlyout::hideFlyout() {
    removeChildren();
    board_ = nullptr;
    marked_ = nullptr;
}

Node* OptionFlyout::createItem(const Options& options, int index) {
    const Item& item = options.items[std::size_t(index)];
    // Made with an empty handler first, because the real one needs the pointer to the button.
    WhButton* button = WhButton::createButton("button", item.picture, WhButton::Clicked{});
    button->onClick(WhButton::Clicked([this, button, chosen = item.chosen, isBrush = options.areBrushes] {
        chosen();
        mark(button, isBrush);
    }));
    DomUtils::setSelector(button, filled(options.selector, index));
    button->setColorCascades(true);
    button->setColor(Utilities::parseHexColor(item.tint));
    button->setScale(options.areBrushes ? BrushScale : 1);

    Layout* cell = Layout::create();
    // The bounding box includes the scale, so this has to follow `setScale`: a brush button 40
    // high needs a cell of 60.
    cell->setContentSize(button->boundingBox().size());
    button->setPosition(ButtonShare * board_->contentSize().width, cell->contentSize().height / 2);
    cell->add(button);
    return cell;
}

void OptionFlyout::mark(Node* button, bool isBrush) {
    // On a second click on the marked button `before` is that same button: it is reset, then
    // marked again, and so stays marked.
    Node* before = std::exchange(marked_, button);
    if (isBrush) {
        if (before) before->setColor(Utilities::parseHexColor(ColorPicker::BLACK));
        button->setColor(Utilities::color4bToColor3b(ColorPicker::getInstance()->getColor()));
    } else {
        if (before) displace(before, -StepOut);
        displace(button, StepOut);
    }
}

}  // namespace WhApp::ActivityCommon
