/*
 * Moves a banner in and out over the page. init parks the container above the visible area,
 * addObject fills it and notes the content's height, and show slides it down by just that height.
 * The timer or the close button then calls hide, which slides it back and disposes of the box.
 * Show and hide each send an event named after the caller's id.
 */
#include "controls/dialogs/MessageBox.h"

#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/interactive/TouchableSprite.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

namespace {
Label* createMessage(std::string_view text) {
    Label* label = WhLabel::createTextLabel(text, 18);
    label->setColor(Color3::White);
    return label;
}
}  // namespace

MessageBox* MessageBox::create(std::string_view showId, std::string_view hideId, MessageBoxType type) {
    return make<MessageBox>(showId, hideId, type);
}

// The content must be in before show, which takes the length of its slide from the content's
// height.
MessageBox* MessageBox::create(Node* content, std::string_view showId, std::string_view hideId, MessageBoxType type) {
    MessageBox* box = create(showId, hideId, type);
    if (!box) return nullptr;
    box->addObject(content);
    loadMessageBoxToUI(box);
    box->show();
    return box;
}

MessageBox* MessageBox::showMessageBox(std::string_view text, std::string_view showId, std::string_view hideId,
                                       MessageBoxType type) {
    return create(createMessage(text), showId, hideId, type);
}

MessageBox* MessageBox::showMessageBoxWithExternalObject(Node* content, std::string_view showId,
                                                         std::string_view hideId, MessageBoxType type) {
    return create(content, showId, hideId, type);
}

void MessageBox::loadMessageBoxToUI(MessageBox* box) {
    if (box && stage().scene()) stage().scene()->add(box, Topmost);
}

// The id fills the {0}: "rate" gives "message_box_on_show_event_id_rate". Listeners have to use
// the same full name.
MessageBox::MessageBox(std::string_view showId, std::string_view hideId, MessageBoxType type)
    : showEvent_(Utilities::format(message_box_on_show_event_id_format, showId)),
      hideEvent_(Utilities::format(message_box_on_hide_event_id_format, hideId)),
      type_(type) {}

bool MessageBox::init() {
    if (!initWithColor({0, 0, 0, 0})) return false;
    createMessageBoxContainer();
    return true;
}

void MessageBox::createMessageBoxContainer() {
    Sprite* background = Utilities::createSprite(message_box_background);
    backgroundSize_ = background->contentSize();
    container_ = div::create(backgroundSize_);
    container_->addChildInCenter(background);
    container_->setPosition(restPosition());
    // A tap on the box isn't for the page below.
    container_->onTouch({.began = [this](const Touch& touch) { return container_->containsWorldPoint(touch.location); },
                         .swallow = true});
    add(container_);
}

// In a visible area 480 by 320 from the origin, a background 80 high has its centre at (240, 360),
// so its lower edge just touches the top at 320.
Point MessageBox::restPosition() const {
    Size visible = Utilities::getVisibleSize();
    return Utilities::getVisibleOrigin() + Point{visible.width / 2, visible.height + backgroundSize_.height / 2};
}

void MessageBox::addMessage(std::string_view text) {
    addObject(createMessage(text));
}

// The height is replaced, not added up, so the last content decides how far the box slides;
// fractions are cut off. The content stands at the container's foot, the part that comes into
// view. Null is ignored.
void MessageBox::addObject(Node* content) {
    if (!content) return;
    contentHeight_ = int(content->contentSize().height);
    container_->addChildToBottom(content);
}

void MessageBox::show() {
    container_->run(moveTo(0.5f, restPosition() - Point{0, float(contentHeight_)}));
    // The 5 seconds start together with the slide, so the banner rests for about 4.5 of them.
    if (type_ == MessageBoxType::HidesItself)
        once(float(getMessageBoxDurationInSeconds()), "MessageBoxScheduler", [this] { hide(); });
    else
        addCloseButton();
    // Sent as the slide starts, not when it has ended.
    events().send(showEvent_);
}

void MessageBox::hide() {
    // The timer, the button and other callers may all ask; only the first gets through, so the
    // slide and the event happen once.
    if (std::exchange(isHiding_, true)) return;
    // dispose follows after 0.5 + 1.3 = 1.8 seconds. It hangs on this action of container_, so the
    // container's own actions mustn't be stopped below.
    container_->run(sequence(moveTo(0.5f, restPosition()), wait(1.3f), call([this] { dispose(); })));
    // Nothing on it can be tapped while it slides away, and no earlier tap counts any more.
    for (const auto& node : DomUtils::getChildenRecursive(container_)) {
        node->stopActions();
        node->removeListeners();
    }
    events().send(hideEvent_);
}

// Sits 20 from the right on the container's lower edge, which is in view after the slide. As the
// container's child it moves along and loses its listeners in hide.
void MessageBox::addCloseButton() {
    auto* button = TouchableSprite::create([this](TouchableSprite*, Press) { hide(); }, true, SpriteTouchEffect::Jelly);
    button->setTexture(message_box_close_button);
    button->setPosition(backgroundSize_.width - 20, 0);
    container_->add(button);
}

// remove comes last, because the box may not outlive it.
void MessageBox::dispose() {
    removeChildren();
    remove();
}

}  // namespace WhApp::Controls
