// A row of picture buttons above a framed, scrolling area. A tab's content is made anew each time it is
// opened, and lives only while it is open.
#pragma once

#include "controls/ui/div.h"

namespace WhApp::Controls {

struct WhTabItemSchema {
    std::string imgSrc;
    std::string activeImgSrc;  // while the tab is open; empty: the same
    std::function<Node*()> contentCallback;
    std::string target;  // the action URI of a button without content
};

//     auto* tabs = WhTabWidget::create(357, 320);
//     tabs->setMainTabItems(std::move(items));
//     tabs->populate();
class WhTabWidget : public div {
public:
    static constexpr std::string_view tabItemSelector = "WhTabWidgetItem";
    static constexpr std::string_view tabItemSpriteSelector = "tabItemSprite";  // the picture in a button

    static WhTabWidget* create(int width, int height);
    void setMainTabItems(std::vector<WhTabItemSchema> items) { mainTabItems_ = std::move(items); }
    void populate();  // once; opens the first tab

    // Shows the tab, or runs its URI. Nothing for the tab that is open, and for one that doesn't exist.
    void populateTabContentsAtIndex(int index);
    void clearContentHolder();
    Size getTabItemSize() const;                               // of the first button
    int getActiveTabIndex() const { return activeTabIndex_; }  // -1 before a tab was opened
    Size getScrollViewSize() const { return scrollView_->contentSize(); }
    ScrollView* getScrollView() const { return scrollView_; }
    div* getTabContainer() const { return tabContainer_; }  // the row of buttons, which may get more
    int getWidthOfTabItems() const { return widthOfTabItems_; }

private:
    div* populateTabItems();
    div* createMainTabItem(int index);
    void setTabActiveAtIndex(int index);

    std::vector<WhTabItemSchema> mainTabItems_;
    std::vector<Sprite*> pictures_;  // of the buttons
    div* tabContainer_ = nullptr;
    ScrollView* scrollView_ = nullptr;
    int activeTabIndex_ = -1;
    int widthOfTabItems_ = 0;
};

}  // namespace WhApp::Controls
