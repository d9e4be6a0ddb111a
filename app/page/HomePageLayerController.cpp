#include "page/HomePageLayerController.h"

#include "common/AppManager.h"
#include "common/PlatformServices.h"
#include "controls/ui/ClusterControl.h"
#include "page/HomeTilesViewBlock.h"
#include "services/ConfigurationBase.h"
#include "services/DataController.h"

namespace WhApp::Page {

HomePageLayerController::HomePageLayerController(std::string pageId) {
    std::shared_ptr<const PageDataSchema> page;
    // Ids come from URIs and end up in a path.
    bool isName = !pageId.empty() && pageId.find('/') == pageId.npos && pageId.find("..") == pageId.npos;
    if (isName) {
        const Query query = Query::withServerCopy("json/pages/" + pageId + ".json", "panel");
        log("App JSON path: " + (query.serverPath.empty() ? query.localPath : query.serverPath));
        // A newer copy from the server is kept for the next time.
        page = DataController::getInstance()->Request(query, parsePageDataJson);
    }
    if (!page) log("no page file for \"" + pageId + "\"; the home page has no tiles");
    view_ = make<HomePageLayerView>();
    render(page);
    root_->add(make<HomePageLayerPanelView>()->render(page ? page->panel : nullptr));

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
    add(make<HomeTilesViewBlock>()->render(list));
    return this;
}

}  // namespace WhApp::Page
