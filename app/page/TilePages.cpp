/*
 * Finds the tiles of a page in two steps: the page's JSON names a cluster, and the cluster's first
 * view block holds the tiles. pageIdOf tells whether a URI opens such a page, and leadsToAGame
 * follows tiles from page to page until one leads elsewhere, which counts as a game. No page is
 * kept here between calls; the DataController is asked each time.
 */
#include "page/TilePages.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/ui/Models.h"
#include "page/HomePageLayerController.h"

#include <set>

namespace WhApp::Page::TilePages {

namespace {

auto listOf(const PageDataSchema& page) {
    return DataController::getInstance()->Request(
        Query::withServerCopy(page.panel->clusters.front()->requestUri, "viewBlocks"), ModelBase::parseClusterToShow);
}

// Pages may lead to each other in a circle: each is asked once.
bool leadsToAGame(const std::string& uri, std::set<std::string>& asked) {
    const std::string pageId = pageIdOf(uri);
    if (pageId.empty()) return true;
    // False is right for a page met before: a game found there would already have ended the
    // search, and a page still being walked has its other tiles tried anyway.
    if (!asked.insert(pageId).second) return false;
    return std::ranges::any_of(tilesOf(pageId),
                               [&](const Tile& tile) { return leadsToAGame(tile->clicktarget, asked); });
}

}  // namespace

std::shared_ptr<const PageDataSchema> load(const std::string& pageId) {
    std::shared_ptr<const PageDataSchema> page;
    if (Utilities::isPlainName(pageId)) {
        // A newer copy from the server is kept for the next time, and waits there until its list has come too.
        Query query = queryFor(pageId);
        const auto read = [&] {
            return DataController::getInstance()->Request(query, HomePageLayerController::parsePageDataJson);
        };
        page = read();
        // Without its list the page is read once more, with no server path and with noCache set.
        // That second answer stands, even if it is null.
        if (page && !listOf(*page)) {
            query.serverPath.clear();
            query.noCache = true;
            page = read();
        }
    }
    if (!page) log("no page file for \"" + pageId + "\"; the page has no tiles");
    return page;
}

Query queryFor(const std::string& pageId) {
    return Query::withServerCopy("json/pages/" + pageId + ".json", "panel");
}

bool isBelowHome(const std::string& pageId) {
    return pageId.starts_with(AppManager::appName() + "_");
}

std::string pageIdOf(const std::string& uri) {
    const std::string first = Utilities::getArgMap(uri)["id"];
    // In an app named Tallycove, "id=Tallycove_letters&id=HomePage" gives "Tallycove_letters". The
    // bare app name lacks the underscore and gives an empty string.
    return Url::getParam(uri, "id") == PageName::HomePage && isBelowHome(first) ? first : "";
}

Tile tileOf(const IUIComponentData& component) {
    auto tile = std::dynamic_pointer_cast<const SmallTileTemplateV2Schema>(component.templateData);
    // The cast alone is not enough, as promotions use the same schema under another type.
    return tile && tile->type == "smallTileTemplateV2" ? tile : nullptr;
}

std::vector<Tile> tilesOf(const std::string& pageId) {
    const auto page = load(pageId);
    if (!page) return {};
    const auto cluster = listOf(*page);
    if (!cluster) return {};
    std::vector<Tile> tiles;
    const auto take = [&](const std::vector<IUIComponentData>& components) {
        for (const auto& component : components)
            if (Tile tile = tileOf(component)) tiles.push_back(tile);
    };
    const ListViewData& list = *cluster->viewBlocks.front().data;
    take(list.components);
    for (const auto& group : list.skillGroups) take(group.components);
    return tiles;
}

bool leadsToAGame(const SmallTileTemplateV2Schema& tile) {
    std::set<std::string> asked;
    return leadsToAGame(tile.clicktarget, asked);
}

}  // namespace WhApp::Page::TilePages
