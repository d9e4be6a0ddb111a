/*
 * Runs a modal question from its building to its closing. init makes the band, then the texts and
 * the menu that stand on it; show puts the whole on the running scene. A button leads to onAccept
 * or onReject, which report the answer, call the caller's function and end in hide. A subclass
 * changes the buttons by overriding createMenu and still calls the same two methods.
 */
#include "controls/dialogs/Flyout.h"

#include "common/AppManager.h"
#include "controls/dialogs/FlyoutButton.h"
#include "controls/dialogs/WhLabel.h"
#include "platform/Instrumentation.h"
#include "services/ResourceLoader.h"

namespace WhApp::Controls {

namespace {

constexpr float BandHeight = 100, LeftEdge = 50;
constexpr float ButtonFontSize = 9, LeastButtonWidth = 45, ButtonHeight = 15, ButtonGap = 10;
constexpr Color3 ButtonColor{238, 238, 238}, PressedColor{197, 197, 197};

void report(EventType event, const std::string& flyout) {
    AppManager::get()->getInstMgr()->logEventWithName(event, flyout);
}

std::string text(std::string_view id) {
    return ResourceLoader::getInstance()->getLocString(id);
}

}  // namespace

// Only stores its arguments. The nodes wait for init, because a virtual createMenu called from
// here wouldn't reach a subclass's version.
Flyout::Flyout(std::string_view name, std::string_view title, std::string_view message, std::function<void()> accept,
               std::function<void()> reject)
    : name_(name), title_(title), message_(message), accept_(std::move(accept)), reject_(std::move(reject)) {}

bool Flyout::init() {
    if (!OpaqueLayer::init()) return false;
    // Nothing reaches the page below. A tap beside the band closes; the buttons hear theirs first.
    onTouch({.began =
                 [this](const Touch& touch) {
                     // band_ is read when a touch comes, so it may be set after this listener.
                     // Returning true claims the touch wherever it falls, which lets swallow keep
                     // it from the page.
                     if (!band_->containsWorldPoint(touch.location)) hide();
                     return true;
                 },
             .swallow = true});
    backKey_ = BackKey(this, [this] { hide(); });

    band_ = ColorLayer::create({255, 255, 255, 255}, {stage().windowSize().width, BandHeight});
    band_->setAnchorCounts(true);
    band_->setPosition(contentSize().center());
    add(band_);

    setTitle(title_);
    setMsg(message_);
    band_->add(createMenu());
    return true;
}

void Flyout::setTitle(std::string_view title) {
    title_ = title;
    Label* label = WhLabel::createBoldTextLabel(title_, 10);
    // Measured from the label's lower edge: a label 12 high stands at 100 - 12 - 10 = 78 and ends
    // 10 below the band's top.
    showText(titleLabel_, label, BandHeight - label->contentSize().height - 10);
}

void Flyout::setMsg(std::string_view message) {
    message_ = message;
    showText(messageLabel_, WhLabel::createTextLabel(message_, 9), BandHeight / 2);
}

// `shown` is the member itself, empty on the first call. The label goes onto band_, so the setters
// need init to have made the band.
void Flyout::showText(Ref<Label>& shown, Label* label, float y) {
    if (shown) shown->remove();
    shown = label;
    label->setAnchor(0, 0);
    label->setPosition(LeftEdge, y);
    label->setColor(Color3::Black);
    band_->add(label);
}

MenuItem* Flyout::createButton(std::string_view title, float x, float fontSize, Color3 pressed,
                               std::function<void()> chosen) {
    // An estimate from the title's length, not a measurement. With a design width of 480 and font
    // size 9, 12 letters give 0.5 * 9 * 12 = 54, while 2 give 9 and are raised to 45.
    const float width = stage().designSize().width / 960 * fontSize * float(title.size());
    const Size size{std::floor(std::max(width, LeastButtonWidth)), ButtonHeight};
    MenuItem* item = MenuItem::create(FlyoutButton::create(title, fontSize, size, Color3::Black, ButtonColor),
                                      FlyoutButton::create(title, fontSize, size, Color3::Black, pressed),
                                      [chosen = std::move(chosen)](MenuItem*) { chosen(); });
    item->setAnchor(0, 0);
    item->setPosition(x, 0);
    return item;
}

// With two buttons of the least width, the second starts at 45 + 10 = 55 and the menu is 100 wide.
Menu* Flyout::createMenu() {
    MenuItem* accept = createButton(text("message_ok"), 0, ButtonFontSize, PressedColor, [this] { onAccept(); });
    const float width = accept->contentSize().width;
    MenuItem* reject =
        createButton(text("message_cancel"), width + ButtonGap, ButtonFontSize, PressedColor, [this] { onReject(); });
    return arrangeMenu({accept, reject}, {width + ButtonGap + reject->contentSize().width, ButtonHeight});
}

// Leaves the items where their makers put them; only the menu is placed. Its lower edge at 20
// keeps buttons 15 high below the message, which starts at 50.
Menu* Flyout::arrangeMenu(const std::vector<MenuItem*>& items, Size size) {
    Menu* menu = Menu::create(items);
    menu->setAnchorCounts(true);
    menu->setAnchor(0, 0);
    menu->setContentSize(size);
    menu->setPosition(LeftEdge, 20);
    return menu;
}

// Without a running scene, or when it already has a parent, nothing is added or reported.
void Flyout::show() {
    if (!stage().scene() || parent()) return;
    report(EventType::showFlyout, name_);
    stage().scene()->add(this);
}

// Reported for an answer too, after acceptFlyout or rejectFlyout. A hideFlyout alone means it was
// closed without one.
void Flyout::hide() {
    report(EventType::hideFlyout, name_);
    remove();
}

// hide comes last, since removal can end the flyout's life and accept_ belongs to it. The callback
// therefore runs while the flyout is still up. The test matters because calling an empty
// std::function throws.
void Flyout::onAccept() {
    report(EventType::acceptFlyout, name_);
    if (accept_) accept_();
    hide();
}

void Flyout::onReject() {
    report(EventType::rejectFlyout, name_);
    if (reject_) reject_();
    hide();
}

}  // namespace WhApp::Controls
