// What the strip under a game suggests by itself: the games that follow it on its shelf, then on the next shelves.
// So a game is suggested from the day on which it has a tile.
#include "common/AppManager.h"
#include "common/EndsWithApp.h"
#include "common/Navigator.h"
#include "common/Url.h"
#include "controls/dialogs/SuggestionListView.h"
#include "page/TilePages.h"

#include <ranges>
#include <set>

namespace WhApp::Page {

namespace {

constexpr std::size_t MostSuggestions = 8;
std::string& latestTile = endsWithApp(std::string());  // of the games that had a strip

// In the order in which a child comes past them. Pages may lead to each other in a circle.
void collectGames(const std::string& pageId, std::set<std::string>& visited, std::vector<TilePages::Tile>& games) {
    if (!visited.insert(pageId).second) return;
    for (const TilePages::Tile& tile : TilePages::tilesOf(pageId)) {
        const std::string below = TilePages::pageIdOf(tile->clicktarget);
        if (below.empty())
            games.push_back(tile);
        else
            collectGames(below, visited, games);
    }
}

SuggestionListView::Items neighboursOf(std::string_view game) {
    std::set<std::string> visited;
    std::vector<TilePages::Tile> games;
    collectGames(AppManager::appName(), visited, games);
    // A game may go by another name than its tile, or be opened by the page of another game.
    std::vector<std::string> names{std::string(game)};
    for (const std::string& uri : Navigator::navStack() | std::views::reverse)
        for (const char* key : {"name", "id"}) names.push_back(Url::getParam(uri, key));
    names.push_back(latestTile);
    for (const std::string& name : names) {
        const auto own = std::ranges::find(games, name, [](const TilePages::Tile& tile) { return tile->name; });
        if (own == games.end()) continue;
        std::ranges::rotate(games, own);
        latestTile = name;
        break;
    }

    SuggestionListView::Items items;
    std::set<std::string> named{latestTile};  // one tile of a game that has several
    for (const TilePages::Tile& tile : games)
        if (items.size() < MostSuggestions && named.insert(tile->name).second)
            items.push_back({tile->name, tile->image, tile->clicktarget});
    return items;
}

const auto installed = SuggestionListView::defaultSuggestions = neighboursOf;

}  // namespace

}  // namespace WhApp::Page
