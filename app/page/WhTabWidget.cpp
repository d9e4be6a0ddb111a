/*
 * Builds a row of tab buttons over a scroll view and exchanges the scroll view's content when a
 * button is tapped. populate() makes everything from the items set before it, then opens the first
 * tab by the same method that the taps use. pictures_ and mainTabItems_ share their indices, which
 * is how the open tab's button gets its other picture. A tab without a content callback runs its
 * URI, if it has one, and leaves the open tab as it is.
 */
#include "page/WhTabWidget.h"

#include "common/ProtocolHandler.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

WhTabWidget* WhTabWidget::create(int width, int height) {
    auto* widget = make<WhTabWidget>();
    if (widget) widget->setContentSize(float(width), float(height));
    return widget;
}

void WhTabWidget::populate() {
    div* mainContainer = div::create(contentSize());
    tabContainer_ = populateTabItems();
    // Keeps the buttons above the frame, which is added later and moved up by 3 to reach under
    // them.
    tabContainer_->setZ(2);
    mainContainer->addChildToTop(tabContainer_);

    // The frame reaches a little under the buttons.
    div* frame = div::create({contentSize().width, contentSize().height - tabContainer_->contentSize().height});
    frame->setColor(Color3::White);
    div* contentHolder = div::create({frame->contentSize().width - 6, frame->contentSize().height - 3});
    frame->addChildToBottom(contentHolder);
    contentHolder->setPosition(contentHolder->position() + Point{0, 0.5f});
    mainContainer->addChildToTop(frame);
    frame->setPosition(frame->position() + Point{0, 3});
    addChildInCenter(mainContainer);
    mainContainer->setPosition(mainContainer->position() - Point{0, 6});

    scrollView_ = ScrollView::create();
    scrollView_->setContentSize(contentHolder->contentSize());
    contentHolder->add(scrollView_);
    // Comes last because it needs the scroll view and the buttons' pictures. If the first item has
    // no callback, its URI runs right here.
    populateTabContentsAtIndex(0);
}

div* WhTabWidget::populateTabItems() {
    std::vector<div*> buttons;
    for (int i = 0; i < int(mainTabItems_.size()); ++i) buttons.push_back(createMainTabItem(i));
    // As high as the first button, whatever the others are.
    div* bar = div::create({contentSize().width, buttons.empty() ? 0 : buttons.front()->contentSize().height});
    for (div* button : buttons) {
        // The sum loses its fraction at each button: two buttons of 50.6 give 50, then 100, not
        // 101.
        widthOfTabItems_ = int(button->boundingBox().width + float(widthOfTabItems_));
        bar->addChildToLeft(button);
    }
    return bar;
}

div* WhTabWidget::createMainTabItem(int index) {
    Sprite* picture = Utilities::createSprite(mainTabItems_[std::size_t(index)].imgSrc);
    DomUtils::setSelector(picture, tabItemSpriteSelector);
    pictures_.push_back(picture);
    div* button = div::create(picture->contentSize());
    DomUtils::setSelector(button, tabItemSelector);
    button->addChildInCenter(picture);
    button->setDivTouchEffect(DivTouchEffect::None);
    button->onClick([this, index] { populateTabContentsAtIndex(index); });
    return button;
}

void WhTabWidget::setTabActiveAtIndex(int index) {
    for (std::size_t i = 0; i < pictures_.size(); ++i) {
        const WhTabItemSchema& item = mainTabItems_[i];
        const bool isActive = int(i) == index && !item.activeImgSrc.empty();
        pictures_[i]->setTexture(isActive ? item.activeImgSrc : item.imgSrc);
    }
}

void WhTabWidget::clearContentHolder() {
    scrollView_->container()->removeChildren();
    scrollView_->setInnerSize({});
}

Size WhTabWidget::getTabItemSize() const {
    // Measured from the picture's file, so it can be asked before populate().
    return mainTabItems_.empty() ? Size{} : Utilities::getSpriteDimensions(mainTabItems_.front().imgSrc);
}

void WhTabWidget::populateTabContentsAtIndex(int index) {
    if (index == activeTabIndex_ || index < 0 || index >= int(mainTabItems_.size())) return;
    const WhTabItemSchema& item = mainTabItems_[std::size_t(index)];
    if (!item.contentCallback) {
        if (!item.target.empty()) ProtocolHandler::getInstance()->execute(item.target);
        return;
    }
    // From here on a second tap on this tab does nothing, and the callback already sees the new
    // index.
    activeTabIndex_ = index;
    clearContentHolder();
    setTabActiveAtIndex(index);
    Node* content = item.contentCallback();
    const Size size = content->boundingBox().size();
    scrollView_->setInnerSize(size);
    scrollView_->jumpToPercent(0);
    content->setAnchor(0, 0);
    // Puts the content at the top of the inner area: in one 300 high, content of 200 stands at y
    // 100.
    content->setPosition(0, scrollView_->innerSize().height - size.height);
    scrollView_->put(content);
}

}  // namespace WhApp::Controls
