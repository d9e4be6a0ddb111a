#include "controls/ui/div.h"

#include "common/AudioManager.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

div* div::create(Size size) {
    div* box = make<div>();
    if (box) box->setContentSize(size);
    return box;
}

div::div() {
    setAnchor(0.5f, 0.5f);
}

// --- paddings and placement

void div::setPadding(float top, float right, float bottom, float left) {
    paddingTop_ = top;
    paddingRight_ = right;
    paddingBottom_ = bottom;
    paddingLeft_ = left;
}

void div::setItemMargin(float x, float y) {
    itemMarginX_ = x;
    itemMarginY_ = y;
}

void div::reset() {
    leftOffset_ = rightOffset_ = topOffset_ = bottomOffset_ = 0;
    setPadding(0);
    setItemMargin(0, 0);
    background_ = nullptr;
}

Point div::getCenter() const {
    return contentSize().center() + Point{paddingLeft_ - paddingRight_, paddingBottom_ - paddingTop_};
}

// Puts the child's centre there. Pictures that are missing simply leave no child.
void div::put(Node* child, Point position) {
    if (!child) return;
    child->setAnchor(0.5f, 0.5f);
    // A coloured layer shows its box. Menus and the layers of buttons show what stands around their corner.
    if (dynamic_cast<ColorLayer*>(child)) child->setAnchorCounts(true);
    child->setPosition(position);
    add(child);
}

namespace {
Size sizeOf(const Node* child) {
    return child ? child->contentSize() : Size{};
}
Size shownSizeOf(const Node* child) {
    return child ? child->boundingBox().size() : Size{};
}
}  // namespace

void div::addChildToLeft(Node* child, int lowered) {
    float width = shownSizeOf(child).width;
    put(child, {leftOffset_ + paddingLeft_ + width / 2, getCenter().y - float(lowered)});
    leftOffset_ += width + itemMarginX_;
}

void div::addChildToLeftBottom(Node* child) {
    auto [width, height] = shownSizeOf(child);
    put(child, {leftOffset_ + paddingLeft_ + width / 2, height / 2 + paddingBottom_ - paddingTop_});
    leftOffset_ += width + itemMarginX_;
}

void div::stackRight(Node* child, float y) {
    float width = sizeOf(child).width;
    put(child, {contentSize().width - rightOffset_ - paddingRight_ - width / 2, y});
    rightOffset_ += width + itemMarginX_;
}

void div::addChildToRight(Node* child, int lowered) {
    stackRight(child, getCenter().y - float(lowered));
}
void div::addChildToRightBottom(Node* child) {
    stackRight(child, sizeOf(child).height / 2 + paddingBottom_ - paddingTop_);
}
void div::addChildToBottonRight(Node* child) {
    stackRight(child, sizeOf(child).height / 2);
}
void div::addChildToTopRight(Node* child) {
    stackRight(child, contentSize().height - paddingTop_ - sizeOf(child).height / 2);
}

void div::stackTop(Node* child, float x) {
    float height = sizeOf(child).height;
    put(child, {x, contentSize().height - topOffset_ - paddingTop_ - height / 2});
    topOffset_ += height + itemMarginY_;
}

void div::addChildToTop(Node* child) {
    stackTop(child, getCenter().x);
}
void div::addChildToTopLeft(Node* child) {
    stackTop(child, sizeOf(child).width / 2);
}
void div::addChildToTopLeftBack(Node* child) {
    stackTop(child, sizeOf(child).width / 2 + 10);
}

void div::stackBottom(Node* child, float x) {
    float height = sizeOf(child).height;
    put(child, {x, bottomOffset_ + paddingBottom_ + height / 2});
    bottomOffset_ += height + itemMarginY_;
}

void div::addChildToBottom(Node* child) {
    stackBottom(child, getCenter().x);
}
void div::addChildToBottomLeft(Node* child) {
    stackBottom(child, sizeOf(child).width / 2);
}

void div::addChildToTopRightCorner(Node* child) {
    put(child, {contentSize().width, contentSize().height});
}
void div::addChildInCenter(Node* child) {
    put(child, getCenter());
}
void div::setBackground(Node* child) {
    put(child, contentSize().center());
}

// --- look

void div::setColor(const Color3& color) {
    if (!background_ || background_->parent() != this) {
        background_ = ColorLayer::create(Color4(color), contentSize());
        if (background_) add(background_, -2);
    }
    if (background_) background_->setColor(color);
    Node::setColor(color);
}

void div::setOpacity(int opacity) {
    if (background_) background_->setOpacity(opacity);
    Node::setOpacity(opacity);
}

void div::setImageSrc(std::string_view normal, std::string_view pressed) {
    normalImage_ = normal;
    pressedImage_ = pressed;
}

void div::showImage(std::string_view path) {
    removeChildren();
    reset();
    addChildToTop(Sprite::create(path));
}

// --- listening

void div::onClick(std::function<void()> clicked) {
    if (clicked) {
        clicked_ = std::move(clicked);
        listen(effect_);
    } else if (listener_) {
        stopListening();
        clicked_ = nullptr;
    }
}

void div::onPegMatched(std::function<void()> matched) {
    if (matched) {
        pegMatched_ = std::move(matched);
        if (effect_ == DivTouchEffect::DraggableDiv) listen(effect_);
    } else if (pegMatched_) {
        stopListening();
        pegMatched_ = nullptr;
    }
}

void div::allowDrop(Node* peg, std::function<void()> dropped) {
    effect_ = DivTouchEffect::DraggableDiv;
    isDraggable = true;
    pegNode = peg;
    onPegMatched([this, dropped = std::move(dropped)] {
        lock();
        dropped();
    });
}

void div::lock() {
    pauseClickProcessing();  // first, so that one which a finger still holds goes home
    isDraggable = false;
}

void div::onClickOnce(std::function<void()> clicked) {
    onClick([this, clicked = std::move(clicked)] {
        pauseClickProcessing();
        clicked();
    });
}

void div::pauseClickProcessing() {
    stopListening();
}

void div::resumeClickProcessing() {
    if (!listener_) listen(effect_);
}

void div::enableTouchBehavior() {
    listen({.began = [this](const Touch& touch) { return containsWorldPoint(touch.location); },
            .ended = [this](const Touch&) { clickHandler(); },
            .cancelled = {}});
}

void div::clickHandler() {
    if (auto clicked = clicked_) clicked();  // a copy: the callback may set another one
}

void div::listen(DivTouchEffect effect) {
    if (effect < DivTouchEffect::Button || effect > DivTouchEffect::DraggableDiv) return stopListening();
    OneTouch handlers = press_.touches();
    handlers.moved = [this, slide = std::move(handlers.moved)](const Touch& touch) {
        if (press_.counts(touch)) follow(touch);
        slide(touch);
    };
    handlers.cancelled = [this](const Touch& touch) {
        if (press_.counts(touch)) letGo();
    };
    listen(std::move(handlers));
    listenedEffect_ = effect;
    press_.takesEveryFinger = effect == DivTouchEffect::None;
    press_.forget();
}

void div::listen(OneTouch handlers) {
    stopListening();
    handlers.swallow = swallowTouches;
    listener_ = onTouch(std::move(handlers));
}

void div::stopListening() {
    letGo();
    if (listener_) listener_->remove();
    listener_ = nullptr;
}

void div::onEnter() {
    Node::onEnter();
    letGo();  // of a finger that was lost while the node was off stage
}

void div::leave() {
    pegNode = nullptr;
    Node::leave();
}

// --- pressing

namespace {
bool refusesWhileBusy(DivTouchEffect effect) {
    return effect != DivTouchEffect::Jelly && effect != DivTouchEffect::None && effect != DivTouchEffect::DraggableDiv;
}
bool soundsWhenPressed(DivTouchEffect effect) {
    return effect != DivTouchEffect::Key && effect != DivTouchEffect::PianoButton &&
           effect != DivTouchEffect::ScrollingDiv;
}
// Keeps the scale of its first press as the scale at rest.
bool keepsScale(DivTouchEffect effect) {
    return effect == DivTouchEffect::Jelly || effect == DivTouchEffect::None;
}
constexpr float scrollingDistance = 10;
}  // namespace

bool div::bend() {
    if (listenedEffect_ == DivTouchEffect::TouchBegin) {
        clickHandler();
        return false;
    }
    if (refusesWhileBusy(listenedEffect_) && actionCount() > 0) return false;
    press_.capture(keepsScale(listenedEffect_));
    scrolled_ = false;
    dragStart_ = position();
    if (soundsWhenPressed(listenedEffect_)) playTouchSound();
    switch (listenedEffect_) {
        case DivTouchEffect::Jelly:
            run(press_.wobbleIn());
            break;
        case DivTouchEffect::ReverseButton:
            run(scaleTo(0.3f, 1.3f));
            break;
        case DivTouchEffect::Key:
            showImage(pressedImage_);
            break;
        case DivTouchEffect::None:
            break;
        default:
            run(press_.shrink());
    }
    return true;
}

void div::straighten() {
    if (listenedEffect_ != DivTouchEffect::None && listenedEffect_ != DivTouchEffect::DraggableDiv) stopActions();
    switch (listenedEffect_) {
        case DivTouchEffect::Jelly:
            run(press_.wobbleOut());
            break;
        case DivTouchEffect::ReverseButton:
            run(scaleTo(0.3f, 1));
            break;
        case DivTouchEffect::Key:
            showImage(normalImage_);
            break;
        case DivTouchEffect::None:
            break;
        default:
            run(press_.grow());
    }
}

void div::follow(const Touch& touch) {
    if (touch.location.distanceTo(touch.startLocation) > scrollingDistance) scrolled_ = true;
    if (listenedEffect_ == DivTouchEffect::DraggableDiv && isDraggable && dragStart_)
        setPosition(*dragStart_ + parent()->toLocal(touch.location) - parent()->toLocal(touch.startLocation));
}

void div::lifted(const Touch& touch) {
    // A div that takes presses while it moves is also where the finger has followed it to.
    bool isInside =
        press_.boxContains(touch) || (!refusesWhileBusy(listenedEffect_) && containsWorldPoint(touch.location));
    switch (listenedEffect_) {
        case DivTouchEffect::DraggableDiv:
            if (dragStart_) drop();
            return;
        case DivTouchEffect::ScrollingDiv:
            if (!isInside || scrolled_ || !clicked_) return;
            playTouchSound();
            return clickAfter(PressFeedback::ClickDelay);
        case DivTouchEffect::ReverseButton:
            if (isInside) clickAfter(transitionDelay_);
            return;
        default:
            if (isInside) clickAfter(PressFeedback::ClickDelay);
    }
}

void div::letGo() {
    press_.letGo();
    if (dragStart_ && listenedEffect_ == DivTouchEffect::DraggableDiv && isDraggable) setPosition(*dragStart_);
    dragStart_.reset();
}

void div::clickAfter(float seconds) {
    if (clicked_) run(sequence(wait(seconds), call([this] { clickHandler(); })));
}

void div::playTouchSound() {
    AudioManager::getInstance()->playAudioFromId(touchSoundId_);
}

void div::drop() {
    const Point home = *std::exchange(dragStart_, std::nullopt);
    if (pegNode) {
        float covered = DomUtils::spriteSrcOverlapPercentage(pegNode, this);
        logDetail("shadow matched " + std::to_string(covered));
        if (auto matched = pegMatched_; matched && covered >= pegMatchThreshold) matched();
    }
    if (isDraggable) setPosition(home);
}

}  // namespace WhApp::Controls
