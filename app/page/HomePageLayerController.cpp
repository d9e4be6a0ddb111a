#include "page/HomePageLayerController.h"

#include "common/AppManager.h"
#include "common/PlatformServices.h"
#include "controls/ui/ClusterControl.h"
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
    if (TilePages::isBelowHome(pageId)) shelf = page ? Shelf{page->title, page->bgImage} : Shelf{};
    root_->add(make<HomePageLayerPanelView>(shelf)->render(page ? page->panel : nullptr));

    auto* services = PlatformServices::getInstance();
    services->currentPageRoot = root_;
    services->currentPageKey = std::move(pageId);
}

HomePageLayerController::~HomePageLayerController() {
    auto* services = PlatformServices::getInstance();
    if (services->currentPageRoot.get() == root_.get()) services->currentPageRoot = nullptr;
}

PageDataSchema HomePageLayerController::parsePageDataJson(const JsonDictionary& json) {
    PageDataSchema page;
    page.id = json.getItemStringValue("id");
    page.title = json.getItemStringValue("title");
    page.bgAudio = json.getItemStringValue("bgAudio");
    page.bgImage = json.getItemStringValue("bgImage");
    auto panel = std::make_shared<PanelDataSchema>();
    for (const auto& item : json.getSubDictionary("panel").getItems("clusters")) {
        auto cluster = std::make_shared<ClusterConfigSchema>();
        cluster->name = item.getItemStringValue("name");
        cluster->title = item.getItemStringValue("title");
        cluster->type = item.getItemStringValue("type");
        cluster->requestUri = item.getItemStringValue("requestUri");
        panel->clusters.push_back(std::move(cluster));
    }
    page.panel = std::move(panel);
    return page;
}

Node* HomePageLayerView::render(const ViewData&) {
    initWithColor(config()->getHomePageLayerColor());
    return this;
}

Node* HomePageLayerPanelView::render(const ViewData& data) {
    auto list = std::make_shared<ListViewData>();
    list->styles["layout"] = "HomePageLayerPanelView";
    if (auto panel = std::dynamic_pointer_cast<const PanelDataSchema>(data))
        for (const auto& cluster : panel->clusters) list->components.push_back({"ClusterWrapperTemplate", cluster});
    add(make<HomeTilesViewBlock>(shelf_)->render(list));
    return this;
}

}  // namespace WhApp::Page
