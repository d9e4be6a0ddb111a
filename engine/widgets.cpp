/*
 * Builds the pressable and laid-out parts of a scene on top of touch listeners. A widget's
 * listener follows one finger from the touch that lands on it to its release, and updates the
 * pressed state before it tells the handler. Subclasses such as buttons and texts keep child nodes
 * for what they show and take their size from these, while layouts place their widgets anew in
 * each step. Menus have a listener of their own and look up the item under the finger. Listeners
 * that were taken out of service are attached again when their node enters the scene.
 */
#include "engine/widgets.h"

#include "engine/stage.h"

namespace engine {

// --- what can be pressed

Widget::Widget() {
    setAnchor(0.5f, 0.5f);
}

// Goes through `onPress`, which holds a single handler, so the later of the two calls replaces the
// earlier one.
void Widget::onClick(std::function<void()> handler) {
    onPress([handler = std::move(handler)](Widget*, Press press) {
        if (press == Press::Ended) handler();
    });
    setTouchEnabled(true);
}

// Disabling leaves the listener in place, and it then refuses new touches. A finger already down
// is still followed, but its release reports `Press::Cancelled` even when it is inside.
void Widget::setTouchEnabled(bool enabled) {
    touchEnabled_ = enabled;
    if (enabled) listen();
}

void Widget::onEnter() {
    if (touchEnabled_) listen();
    Node::onEnter();
}

// Makes sure of one working listener and may be called repeatedly: it does nothing while the
// listener is in service, attaches an existing one again, and creates one only the first time.
void Widget::listen() {
    if (listener_ && listener_->isInService()) return;
    if (listener_) {  // was taken away, with any finger that it held
        listener_->attachTo(this);
        // The release of that finger will not be heard any more, so the pressed look is undone
        // here. The handler gets no report of it.
        if (std::exchange(finger_, NoFinger) != NoFinger) pressedStateChanged(false);
        return;
    }
    // Shared by the ended and cancelled cases. The finger is cleared before anything is told, so
    // `isPressed()` is already false in `pressedStateChanged` and in the handler. A finger that a
    // later one displaced no longer matches and ends without a report.
    auto released = [this](const Touch& touch, bool inside) {
        if (touch.id != finger_) return;
        finger_ = NoFinger;
        pressedStateChanged(false);
        report(inside && touchEnabled_ ? Press::Ended : Press::Cancelled);
    };
    listener_ = onTouch({.began =
                             [this](const Touch& touch) {
                                 if (!touchEnabled_ || !containsWorldPoint(touch.location)) return false;
                                 touchStart_ = touch.location;
                                 finger_ = touch.id;  // the latest counts: one before it may be a resting hand
                                 pressedStateChanged(true);
                                 report(Press::Began);
                                 return true;
                             },
                         .moved =
                             [this](const Touch& touch) {
                                 if (touch.id == finger_) report(Press::Moved);
                             },
                         .ended = [=, this](const Touch& t) { released(t, containsWorldPoint(t.location)); },
                         .cancelled = [=](const Touch& t) { released(t, false); },
                         .swallow = swallow_});
}

// The value is kept as well as passed on, because a listener created later takes it from
// `swallow_`.
void Widget::setSwallowTouches(bool swallow) {
    swallow_ = swallow;
    if (listener_) listener_->setSwallow(swallow);
}

void Widget::pressedStateChanged(bool) {}

void Widget::report(Press press) {
    auto handler = handler_;  // it may set another
    if (handler) handler(this, press);
}

// --- buttons, pictures, texts

namespace {
void center(Node* child, const Node* parent) {
    if (child) child->setPosition(parent->contentSize().center());
}
}  // namespace

Button* Button::create(std::string_view normal, std::string_view pressed, std::string_view disabled) {
    Button* button = make<Button>();
    if (button) button->setPictures(normal, pressed, disabled);
    return button;
}

Button::Button() : picture_(Sprite::create()) {
    add(picture_);
    setTouchEnabled(true);
}

// The picture must be shown before its size is read, as the button takes its size from it. Without
// a normal picture the button keeps the size it had. Both children are centred again for the new
// size.
void Button::setPictures(std::string_view normal, std::string_view pressed, std::string_view disabled) {
    normal_ = normal;
    pressedPicture_ = pressed;
    disabled_ = disabled;
    showPicture();
    if (!normal_.empty()) setContentSize(picture_->contentSize());
    center(picture_, this);
    center(title_, this);
}

// Disabled goes before pressed, and a missing picture for either state falls back to the normal
// one. With no normal picture either, the sprite is left as it is.
void Button::showPicture() {
    const std::string& wanted = !enabled_ ? disabled_ : isPressed() ? pressedPicture_ : normal_;
    const std::string& path = wanted.empty() ? normal_ : wanted;
    if (!path.empty()) picture_->setTexture(path);
}

// Replaces an earlier title. A size of 0 or less becomes 14.
void Button::setTitle(std::string_view text, std::string_view font, float size, Color3 color) {
    if (title_) title_->remove();
    title_ = Label::create(text, font, size > 0 ? size : 14);
    title_->setColor(color);
    center(title_, this);
    add(title_);
}

void Button::setEnabled(bool enabled) {
    enabled_ = enabled;
    setTouchEnabled(enabled);
    showPicture();
}

// Only a button without a pressed picture grows, to 1.1 times its size, so a picture 100 wide is
// shown 110 wide. The children are scaled rather than the button, which keeps its content size.
void Button::pressedStateChanged(bool pressed) {
    showPicture();
    constexpr float PressedScale = 1.1f;
    float scale = pressed && pressedPicture_.empty() ? PressedScale : 1;
    picture_->setScale(scale);
    if (title_) title_->setScale(scale);
}

ImageView* ImageView::create(std::string_view path) {
    ImageView* view = make<ImageView>();
    if (view && !path.empty()) view->setTexture(path);
    return view;
}

ImageView::ImageView() : picture_(Sprite::create()) {
    add(picture_);
}

void ImageView::setTexture(std::string_view path) {
    picture_->setTexture(path);
    setContentSize(picture_->contentSize());
    center(picture_, this);
}

Text* Text::create(std::string_view text, std::string_view font, float size) {
    Text* widget = make<Text>();
    if (widget) {
        widget->label_->setFont(font, size);
        widget->setText(text);
    }
    return widget;
}

Text::Text() : label_(make<Label>()) {
    add(label_);
}

// The widget takes on the label's new size, so the label has to be centred again after each
// change.
void Text::setText(std::string_view text) {
    label_->setText(text);
    setContentSize(label_->contentSize());
    center(label_, this);
}

LoadingBar* LoadingBar::create(std::string_view path, float percent) {
    LoadingBar* bar = make<LoadingBar>();
    if (!bar) return nullptr;
    bar->picture_->setTexture(path);
    bar->setContentSize(bar->picture_->contentSize());
    // Comes after the content size, which `setPercent` takes as the full width.
    bar->setPercent(percent);
    return bar;
}

LoadingBar::LoadingBar() : picture_(Sprite::create()) {
    // With its lower-left corner fixed, the picture loses width only on the right when it is
    // cropped.
    picture_->setAnchor(0, 0);
    add(picture_);
}

// Crops the picture instead of squeezing it: at 25 percent, a bar 200 wide shows the left 50 of
// its texture. Values out of range are clamped, and without a texture only the number is kept.
void LoadingBar::setPercent(float percent) {
    percent_ = std::clamp(percent, 0.f, 100.f);
    if (picture_->texture())
        picture_->setTextureRect({0, 0, contentSize().width * percent_ / 100, contentSize().height});
}

// --- layouts

Layout* Layout::create(Kind kind) {
    return make<Layout>(kind);
}

Layout::Layout(Kind kind) : kind_(kind) {
    // Replaces the centre anchor that the `Widget` constructor has set.
    setAnchor(0, 0);
}

void Layout::setBackgroundColor(Color3 color, int opacity) {
    setBackground(Sprite::solid(contentSize(), color));
    background_->setOpacity(opacity);
}

void Layout::setBackgroundPicture(std::string_view path) {
    setBackground(Sprite::create());
    background_->setTexture(path);
    background_->setContentSize(contentSize());
}

void Layout::setBackground(Sprite* background) {
    if (background_) background_->remove();
    background_ = background;
    background_->setAnchor(0, 0);
    // The lowest possible z keeps the background behind the other children.
    add(background_, INT_MIN);
}

void Layout::setContentSize(const Size& size) {
    Widget::setContentSize(size);
    if (background_) background_->setContentSize(size);
}

void Layout::onEnter() {
    arrange();
    wantUpdates();
    Widget::onEnter();
}

void Layout::update(float) {
    arrange();
}

// The absolute value keeps a mirrored node's size positive: a width of 50 at a scale of -2 counts
// as 100.
Size Layout::shownSize(const Node* node) {
    return {node->contentSize().width * std::abs(node->scaleX()),
            node->contentSize().height * std::abs(node->scaleY())};
}

// For a corner at (0, 60), a size of 100 x 40 and an anchor of (0.5, 0.5), the position becomes
// (50, 80). A node whose anchor doesn't count is put at the corner itself.
void Layout::putCorner(Node* node, Point corner, Size size) {
    Point anchor = node->anchorCounts() ? node->anchor() : Point{};
    node->setPosition(corner + Point{size.width * anchor.x, size.height * anchor.y});
}

// Works downwards from the top edge, lowering y by each widget's height before placing it. In a
// layout 200 high, widgets of 50 and 30 get their lower edges at 150 and 120. Hidden widgets take
// up their room too, while the background is a sprite and is passed over.
void Layout::arrange() {
    if (kind_ == Kind::Absolute) return;
    float y = contentSize().height;
    for (const auto& child : children()) {
        if (!dynamic_cast<Widget*>(child.get())) continue;
        const Size size = shownSize(child);
        putCorner(child, {0, y -= size.height}, size);
    }
}

// --- menus

MenuItem* MenuItem::create(Node* normal, Node* selected, std::function<void(MenuItem*)> chosen) {
    // Answers null without a normal face. Without a selected one, the normal face serves as both.
    MenuItem* item = make<MenuItem>();
    if (!item || !normal) return nullptr;
    item->normal_ = normal;
    item->selected_ = selected ? selected : normal;
    item->chosen_ = std::move(chosen);
    item->setContentSize(normal->contentSize());
    for (Node* face : {normal, item->selected_.get()}) {
        // Skips the second round when both faces are the same node, and leaves a face that already
        // has a parent where it is.
        if (face->parent()) continue;
        center(face, item);
        item->add(face);
    }
    item->showSelected(false);
    return item;
}

MenuItem::MenuItem() {
    setAnchor(0.5f, 0.5f);
}

void MenuItem::showSelected(bool selected) {
    // With one face for both states, hiding either would hide the whole item.
    if (normal_ == selected_) return;
    normal_->setVisible(!selected);
    selected_->setVisible(selected);
}

void MenuItem::choose() {
    // The copy lets the handler run to its end even if the item goes away meanwhile.
    auto chosen = chosen_;
    if (chosen) chosen(this);
}

Menu* Menu::create(const std::vector<MenuItem*>& items) {
    Menu* menu = make<Menu>();
    if (menu)
        for (MenuItem* item : items) menu->add(item);
    return menu;
}

Menu::Menu() {
    setPosition(stage().center());
    // Forgets the pressed item before choosing it, so that the handler finds the menu ready for
    // another press. The local reference keeps the item alive until the handler is back, even if
    // that clears the menu.
    auto released = [this](const Touch& touch, bool chooses) {
        if (touch.id != finger_) return;
        Ref<MenuItem> item = std::exchange(pressed_, nullptr);
        if (!item) return;
        item->showSelected(false);
        if (chooses && item->containsWorldPoint(touch.location)) item->choose();
    };
    listener_ = onTouch({.began =
                             [this](const Touch& touch) {
                                 MenuItem* item = itemAt(touch.location);
                                 // Refusing the touch leaves it to other listeners.
                                 if (!item) return false;
                                 if (pressed_) pressed_->showSelected(false);  // the latest finger counts
                                 finger_ = touch.id;
                                 pressed_ = item;
                                 item->showSelected(true);
                                 return true;
                             },
                         .moved =
                             [this](const Touch& touch) {
                                 // Sliding off the item takes the highlight away and sliding back
                                 // restores it, as only the place of release decides.
                                 if (pressed_ && touch.id == finger_)
                                     pressed_->showSelected(pressed_->containsWorldPoint(touch.location));
                             },
                         .ended = [=](const Touch& touch) { released(touch, true); },
                         .cancelled = [=](const Touch& touch) { released(touch, false); },
                         .swallow = true});
}

void Menu::onEnter() {
    if (!listener_->isInService()) {  // the menu had been taken off for good
        listener_->attachTo(this);
        // That press can't be finished any more, so its highlight is removed without choosing the
        // item.
        if (Ref<MenuItem> item = std::exchange(pressed_, nullptr)) item->showSelected(false);
    }
    Layer::onEnter();
}

// Searches from the last child to the first, so that the later one wins where items overlap. Only
// direct children that are visible and enabled count.
MenuItem* Menu::itemAt(Point world) const {
    if (!enabled_ || !isVisible()) return nullptr;
    auto items = children();
    for (auto it = items.rbegin(); it != items.rend(); ++it) {
        auto* item = dynamic_cast<MenuItem*>(it->get());
        if (item && item->isEnabled() && item->isVisible() && item->containsWorldPoint(world)) return item;
    }
    return nullptr;
}

// --- parallax

ParallaxNode* ParallaxNode::create() {
    return make<ParallaxNode>();
}

void ParallaxNode::addLayer(Node* child, int z, Point ratio, Point offset) {
    strips_.push_back({child, ratio, offset});
    add(child, z);
    // Puts the new child in its place at once instead of at the next move.
    setPosition(position());
}

// Children move along with this node, so its position is subtracted again. At x = 100, with a
// ratio of 0.5 and an offset of 10, the child is set to 50 + 10 - 100 = -40 and, if the node isn't
// scaled or turned, lies 60 from the parent's origin.
void ParallaxNode::setPosition(Point position) {
    Node::setPosition(position);
    for (const Strip& strip : strips_)
        strip.node->setPosition(Point{position.x * strip.ratio.x, position.y * strip.ratio.y} + strip.offset -
                                position);
}

}  // namespace engine
