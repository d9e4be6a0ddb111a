// The pages that are built from "json/pages/ID.json" alone; that folder's README tells how they are written.
#pragma once

#include "controls/ui/ControllerBase.h"
#include "controls/ui/Models.h"
#include "controls/ui/PageViews.h"

namespace WhApp::Controls {

// Shows the panel that its page hands to `render`.
template <class View>
class PanelControllerOf final : public ControllerBase {
public:
    PanelControllerOf() { initialize(); }
    bool initialize() override {
        view_ = make<View>();
        return true;
    }
};
using PanelController = PanelControllerOf<PanelView>;
using ChartPanelController = PanelControllerOf<VerticalPanelView>;

// Shows the page's file with a view, and on that its panel, if the kind of page has one.
template <class View, class... Panels>
class PageControllerOf final : public ControllerBase {
public:
    explicit PageControllerOf(std::string pageId) : pageId_(std::move(pageId)) { initialize(); }
    bool initialize() override {
        const auto page = PageModelBase().fetchPage(pageId_);
        view_ = make<View>();
        render(page);
        (root_->add(Panels().render(page ? page->panel : nullptr)), ...);
        return true;
    }

private:
    std::string pageId_;
};
using PageController = PageControllerOf<PageView, PanelController>;
using ChartPageController = PageControllerOf<ChartPageView, ChartPanelController>;
using RhymePageController = PageControllerOf<RhymePageView>;
using ColorPageController = PageControllerOf<ColorPageView>;

}  // namespace WhApp::Controls
