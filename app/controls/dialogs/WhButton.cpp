/*
 * Builds image buttons and decides what a tap on them does. The factories end in `build`, which
 * stores name, action URI and sound in a record on the button and connects its click behaviour to
 * `handleTouchEnded`. That method first flips a toggle button, then calls one handler or, if there
 * is none, runs the record's action. The layer variants wrap the finished button, and a tag set
 * along with the handler lets `getButtonCore` find it again.
 */
#include "controls/dialogs/WhButton.h"

#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

namespace {

// Gives a button its handler, and the tag by which `getButtonCore` finds it.
template <class Handler>
WhButton* withHandler(WhButton* button, Handler clicked) {
    // Passes a failed creation on as null, so callers can nest the factories without testing in
    // between.
    if (!button) return nullptr;
    button->setTag(WhButton::CoreTag);
    button->onClick(std::move(clicked));
    return button;
}

}  // namespace

WhButton* WhButton::create(std::string_view name) {
    auto* button = make<WhButton>();
    if (button) button->setName(name);
    return button;
}

WhButton* WhButton::build(CustomUserData data, std::string_view image) {
    // Reads the name while the record is still whole; further down the record is moved into shared
    // data on the button.
    WhButton* button = create(data.name);
    if (!button) return nullptr;
    button->setTouchEnabled(true);
    button->setPictures(image, image);
    DomUtils::setData(button, CustomUserData::Key, std::make_shared<CustomUserData>(std::move(data)));
    button->clickBehavior_ = Ref<ClickBehavior>::adopt(new ClickBehavior(button));
    // The button owns this behaviour, so the closure holds a plain pointer; a counted one would
    // make the two keep each other alive.
    button->clickBehavior_->onClick([button](Node* sender) { button->handleTouchEnded(sender); });
    return button;
}

WhButton* WhButton::createButton(std::string_view name, std::string_view image, std::string_view uri, Rect) {
    return build({std::string(name), std::string(uri), {}, {}}, image);
}

WhButton* WhButton::createButton(std::string_view name, std::string_view image, Clicked clicked) {
    return withHandler(createButton(name, image, ""), std::move(clicked));
}

WhButton* WhButton::createCustomButton(std::string_view name, std::string_view image, std::string_view uri,
                                       DataClicked clicked) {
    return withHandler(createButton(name, image, uri), std::move(clicked));
}

WhButton* WhButton::createButton(std::string_view name, std::string_view sound, std::string_view title,
                                 std::string_view image, std::string_view uri) {
    WhButton* button = build({std::string(name), std::string(uri), std::string(sound), {}}, image);
    if (button && !title.empty()) button->setTitle(title);
    return button;
}

WhButton* WhButton::createToggleButton(std::string_view name, std::string_view normal, std::string_view pressed,
                                       std::string_view uri, bool isPressed) {
    // The first picture is chosen here, because `setPressed` below records the state without
    // touching the picture. Both must be given the same `isPressed`.
    WhButton* button = createButton(name, isPressed ? pressed : normal, uri);
    if (!button) return nullptr;
    button->setToggleButton(true);
    button->setNormalUrl(normal);
    button->setPressedUrl(pressed);
    button->setPressed(isPressed);
    return button;
}

// --- in a layer

namespace {

Layer* layerOf(WhButton* button, std::optional<Size> size = {}) {
    if (!button) return nullptr;
    Layer* layer = Layer::create();
    // Without a size the layer takes the button's content size; with one it takes that size.
    layer->setContentSize(size ? *size : button->contentSize());
    layer->add(button);
    return layer;
}

void fit(WhButton* button, Size size) {
    if (button) button->setScale(Utilities::getScaleF(button->contentSize(), size));
}

}  // namespace

Layer* WhButton::createButtonWithLayer(std::string_view name, std::string_view image, SenderClicked clicked) {
    return layerOf(withHandler(createButton(name, image, ""), std::move(clicked)));
}

Layer* WhButton::createButtonWithLayer(std::string_view name, std::string_view image, SenderClicked clicked,
                                       Size size) {
    WhButton* button = createButton(name, image, "");
    if (!button) return nullptr;
    button->onClick(std::move(clicked));
    fit(button, size);
    return layerOf(button, size);
}

Layer* WhButton::createButtonWithLayer(std::string_view name, std::string_view image, std::string_view uri) {
    return layerOf(createButton(name, image, uri));
}

Layer* WhButton::createButtonWithLayer(std::string_view name, std::string_view image, std::string_view uri, Size size) {
    WhButton* button = createButton(name, image, uri);
    // Both helpers accept null, so a button that could not be made ends as a null layer.
    fit(button, size);
    return layerOf(button, size);
}

Layer* WhButton::createButtonWithSoundEffect(std::string_view name, std::string_view sound, std::string_view title,
                                             std::string_view image, SenderClicked clicked, Size size) {
    return layerOf(withHandler(createButton(name, sound, title, image, ""), std::move(clicked)), size);
}

WhButton* WhButton::getButtonCore(const Node* layer) {
    // The cast also gives null if the child with this tag is some other kind of node.
    return layer ? dynamic_cast<WhButton*>(layer->child(CoreTag)) : nullptr;
}

// --- pressing

void WhButton::pressedStateChanged(bool pressed) {
    // Silence hangs on these two names, so renaming such a button would make it sound.
    bool isSilent = name() == "suggestionThumb" || name() == "homeTile";
    if (pressed && !isSilent) AudioManager::getInstance()->playAudioFromId("button_pressed");
}

void WhButton::toggleState() {
    // Plain buttons leave here, as their two toggle pictures are empty.
    if (!isToggleButton_) return;
    toggledOn_ = !toggledOn_;
    setPictures(toggledOn_ ? pressedUrl_ : normalUrl_);
}

void WhButton::handleTouchEnded(Node* sender) {
    // Flips before the handler or the action runs, so the new picture is already set when they do.
    toggleState();
    auto* data = CustomUserData::of(sender);
    // Copies: a handler may set another one, or the page may go.
    if (auto clicked = clicked_) return clicked();
    // This handler gets the URI from the record and has to act on it itself, because the action
    // below is not run once a handler is found. Without a record the URI is empty.
    if (auto clicked = dataClicked_) return clicked(data ? data->uri : "", sender->parent());
    if (auto clicked = senderClicked_) return clicked(this);
    if (data) ClickBehavior::runAction(*data);
}

}  // namespace WhApp::Controls
