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

MenuItem* createButton(std::string_view textId, float x, std::function<void()> chosen) {
    const std::string title = ResourceLoader::getInstance()->getLocString(textId);
    // About as wide as the text, by its length.
    const float width = stage().designSize().width / 960 * ButtonFontSize * float(title.size());
    const Size size{std::floor(std::max(width, LeastButtonWidth)), ButtonHeight};
    MenuItem* item = MenuItem::create(FlyoutButton::create(title, ButtonFontSize, size, Color3::Black, ButtonColor),
                                      FlyoutButton::create(title, ButtonFontSize, size, Color3::Black, PressedColor),
                                      [chosen = std::move(chosen)](MenuItem*) { chosen(); });
    item->setAnchor(0, 0);
    item->setPosition(x, 0);
    return item;
}

}  // namespace

Flyout::Flyout(std::string_view name, std::string_view title, std::string_view message, std::function<void()> accept,
               std::function<void()> reject)
    : name_(name), title_(title), message_(message), accept_(std::move(accept)), reject_(std::move(reject)) {}

bool Flyout::init() {
    if (!OpaqueLayer::init()) return false;
    // Nothing reaches the page below. A tap beside the band closes; the buttons hear theirs first.
    onTouch({.began =
                 [this](const Touch& touch) {
                     if (!band_->containsWorldPoint(touch.location)) hide();
                     return true;
                 },
             .swallow = true});
    backKey_ = BackKey(this, [this] { hide(); });

    band_ = ColorLayer::create({255, 255, 255, 255}, {stage().windowSize().width, BandHeight});
    band_->setAnchorCounts(true);
    band_->setPosition(contentSize().center());
    add(band_);

    Label* title = WhLabel::createBoldTextLabel(title_, 10);
    addText(title, BandHeight - title->contentSize().height - 10);
    addText(WhLabel::createTextLabel(message_, 9), BandHeight / 2);
    band_->add(createMenu());
    return true;
}

void Flyout::addText(Label* label, float y) {
    label->setAnchor(0, 0);
    label->setPosition(LeftEdge, y);
    label->setColor(Color3::Black);
    band_->add(label);
}

Menu* Flyout::createMenu() {
    MenuItem* accept = createButton("message_ok", 0, [this] { onAccept(); });
    const float width = accept->contentSize().width;
    MenuItem* reject = createButton("message_cancel", width + ButtonGap, [this] { onReject(); });
    return arrangeMenu({accept, reject}, {width + ButtonGap + reject->contentSize().width, ButtonHeight});
}

Menu* Flyout::arrangeMenu(const std::vector<MenuItem*>& items, Size size) {
    Menu* menu = Menu::create(items);
    menu->setAnchorCounts(true);
    menu->setAnchor(0, 0);
    menu->setContentSize(size);
    menu->setPosition(LeftEdge, 20);
    return menu;
}

void Flyout::show() {
    if (!stage().scene() || parent()) return;
    report(EventType::showFlyout, name_);
    stage().scene()->add(this);
}

void Flyout::hide() {
    report(EventType::hideFlyout, name_);
    remove();
}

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
