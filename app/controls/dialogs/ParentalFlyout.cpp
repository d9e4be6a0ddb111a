/*
 * Asks a small sum before letting a grown-up go on. The constructor draws two digits and an
 * operation; Flyout's init then calls createMenu, which puts a row of five tiles in place of the
 * usual buttons: the sum, an equals sign and three numbers. The right number leads to onAccept,
 * the other tiles to onReject, and both close the flyout. The question stays the same for the
 * flyout's life.
 */
#include "controls/dialogs/ParentalFlyout.h"

#include "common/Utilities.h"
#include "controls/dialogs/FlyoutButton.h"
#include "controls/interactive/ColorPicker.h"
#include "services/ResourceLoader.h"

namespace WhApp::Controls {

namespace {

constexpr float TileHeight = 30, TileGap = 10, TileWidth = 60;
constexpr float MenuWidth = 5 * TileWidth + 4 * TileGap;

std::string text(std::string_view id) {
    return ResourceLoader::getInstance()->getLocString(id);
}

// The code here counts on the upper end being left out: 1 to 9 in this case.
int digit() {
    return Utilities::getRandomNumberWithinRange(1, 10);
}

// The right number and two greater ones, in any order.
std::vector<int> choicesFor(int answer) {
    std::vector<int> choices;
    // At least 1 is added, so neither wrong number can equal the answer. For 12, the numbers 3 and
    // 7 give 15 and 19.
    for (int more : Utilities::getNRandomNumbersV1(2, 1, 10)) choices.push_back(answer + more);
    // Places 0 to 2 are valid with two numbers in the list, 2 being its end. Place 1 makes 15, 12,
    // 19.
    choices.insert(choices.begin() + Utilities::getRandomNumberWithinRange(0, 3), answer);
    return choices;
}

}  // namespace

// The number is cast straight to an Operation, so the enum's values must match this range. Any
// other value would give the answer 0 and an empty sign.
InAppPurchaseQuestion::InAppPurchaseQuestion(int a, int b)
    : InAppPurchaseQuestion(a, b, Operation(Utilities::getRandomNumberWithinRange(1, 4))) {}

// The greater number goes first, so a subtraction can't fall below zero: 3 and 8 become 8 - 3 = 5.
InAppPurchaseQuestion::InAppPurchaseQuestion(int a, int b, Operation operation)
    : first_(std::max(a, b)), second_(std::min(a, b)), operation_(operation) {}

int InAppPurchaseQuestion::getAnswer() const {
    switch (operation_) {
        case Operation::Add:
            return first_ + second_;
        case Operation::Subtract:
            return first_ - second_;
        case Operation::Multiply:
            return first_ * second_;
    }
    return 0;
}

std::string_view InAppPurchaseQuestion::operationTostring() const {
    switch (operation_) {
        case Operation::Add:
            return "+";
        case Operation::Subtract:
            return "-";
        case Operation::Multiply:
            return "*";
    }
    return "";
}

std::string InAppPurchaseQuestion::inWords() const {
    return Utilities::format("{0} {1} {2}", Utilities::itos(first_), operationTostring(), Utilities::itos(second_));
}

// question_ is set after the base class is built, which is early enough, since the menu that reads
// it is made in init.
ParentalFlyout::ParentalFlyout(std::function<void()> accept, std::function<void()> reject)
    : Flyout("Parental", text("flyout_parental_title"), text("flyout_parental_msg"), std::move(accept),
             std::move(reject)),
      question_(digit(), digit()) {}

Menu* ParentalFlyout::createMenu() {
    // The sum and the equals sign are menu items as well, and a tap on them counts as a wrong
    // answer.
    const auto wrong = [this] { onReject(); };
    std::vector<MenuItem*> tiles = {createMenuButton(question_.inWords(), {80, TileHeight}, wrong),
                                    createMenuButton("=", {30, TileHeight}, wrong)};
    for (int number : choicesFor(question_.getAnswer()))
        tiles.push_back(createMenuButton(Utilities::itos(number), {TileWidth, TileHeight}, [this, number] {
            number == question_.getAnswer() ? onAccept() : onReject();
        }));
    // The tiles start at 0, 90, 130, 200 and 270. At -8 in a menu that stands at 20 they reach
    // from 12 to 42 on the band, just below the message at 50.
    float x = 0;
    for (MenuItem* tile : tiles) {
        tile->setPosition(x, -8);
        x += tile->contentSize().width + TileGap;
    }
    return arrangeMenu(tiles, {MenuWidth, TileHeight});
}

// The equals sign is black on white like the band, so it doesn't look like a button until pressed.
// The pressed face has smaller text, 18 instead of 20, which makes the tile seem to give way.
MenuItem* ParentalFlyout::createMenuButton(const std::string& text, Size size, std::function<void()> chosen) {
    const bool isSign = text == "=";
    const float fontSize = isSign ? 25 : 20;
    const Color3 color = isSign ? Color3::Black : Color3::White;
    const Color3 background = isSign ? Color3::White : Utilities::parseHexColor(ColorPicker::CYAN);
    const Color3 pressed = Utilities::parseHexColor(ColorPicker::BLUE);
    MenuItem* tile = MenuItem::create(FlyoutButton::create(text, fontSize, size, color, background),
                                      FlyoutButton::create(text, fontSize * 0.9f, size, color, pressed),
                                      [chosen = std::move(chosen)](MenuItem*) { chosen(); });
    tile->setAnchor(0, 0);
    return tile;
}

}  // namespace WhApp::Controls
