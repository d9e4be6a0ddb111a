/*
 * Loads a page's description by its id and puts two views on the controller's root: a plain
 * coloured backdrop and the home screen with the page's clusters.
 */
#include "page/HomePageLayerController.h"

#include "common/AppManager.h"
#include "common/PlatformServices.h"
#include "controls/ui/Models.h"
#include "controls/ui/PageViews.h"
#include "page/TilePages.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Page {

HomePageLayerController::HomePageLayerController(std::string pageId) {
    const Query query = TilePages::queryFor(pageId);
    logDetail("App JSON path: " + (query.serverPath.empty() ? query.localPath : query.serverPath));
    const auto page = TilePages::load(pageId);
    view_ = make<HomePageLayerView>();
    render(page);
    std::optional<Shelf> shelf;
    // A page below home gets a shelf with its own title and background. If its description is
    // missing the shelf is still there, only empty, so the header keeps its back button.
    if (TilePages::isBelowHome(pageId)) shelf = page ? Shelf{page->title, page->bgImage} : Shelf{};
    root_->add(make<HomePageLayerPanelView>(shelf)->render(page ? page->panel : nullptr));

    auto* services = PlatformServices::getInstance();
    services->currentPageRoot = root_;
    // `pageId` is moved from here, so each use of it must come before.
    services->currentPageKey = std::move(pageId);
}

HomePageLayerController::~HomePageLayerController() {
    auto* services = PlatformServices::getInstance();
    // Another page may have registered its root in the meantime, and that one must stay.
    if (services->currentPageRoot.get() == root_.get()) services->currentPageRoot = nullptr;
}

std::unique_ptr<PageDataSchema> HomePageLayerController::parsePageDataJson(const JsonDictionary& json) {
    auto page = std::make_unique<PageDataSchema>(PageModelBase::parsePage(json));
    return page->panel->clusters.empty() ? nullptr : std::move(page);
}

Node* HomePageLayerView::render(const ViewData&) {
    initWithColor(config()->getHomePageLayerColor());
    return this;
}

Node* HomePageLayerPanelView::render(const ViewData& data) {
    add(make<HomeTilesViewBlock>(shelf_)->render(listOfClusters(data, "HomePageLayerPanelView")));
    return this;
}

}  // namespace WhApp::Page
