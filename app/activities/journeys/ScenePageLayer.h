// A page that is built from a scene file: background, objects, narration, a row of tiles, and the way to the next
// page, which it asks of its manager by an event. The snail's garden and the vacuum cleaner are made of these.
#pragma once

#include "activities/framework/ActivityBaseLayer.h"
#include "activities/journeys/ScenePageSchema.h"
#include "activities/kit/LeadBack.h"
#include "activities/kit/MultiPageActivityManager.h"

namespace WhApp::ActivityCommon {

inline constexpr std::string_view SelectionScene = "selection_scene";

struct ScenePageSettings {
    ManagerSettings manager;
    std::string_view pageJsonPath;  // "{0}" is the scene
    std::string_view selectionUri;
    std::string_view nextPageEvent;  // with the page's record
    std::string_view tileEvent;      // with the tile's
    std::string_view topBarColor;
    std::string_view replayHint;  // an audio id
};

class ScenePageLayer : public ActivityBaseLayer {
public:
    void onFirstEnter() override;
    void leave() override;
    void addHomeButton() override {}  // the manager has it

protected:
    using Object = ScenePageSchema::Object;
    using Tile = ScenePageSchema::Tile;

    ScenePageLayer(const ScenePageSettings& settings, const std::string& uri);

    virtual void setUpScene() = 0;  // background and objects are there
    virtual void applyAction(Node* node, const Object& object, const std::string& action) = 0;
    virtual void applyTouchActions(Node*, Object&) {}
    virtual void prepareUri(std::string&) const {}  // before the manager hears of it

    // False when one of them is missing: the page is given up then.
    bool needs(const std::vector<std::string>& selectors);
    Node* node(std::string_view selector) const { return DomUtils::querySelector(this, selector); }
    // The tiles that aren't done, from the left, as far as the cells go. They have to outlive the page.
    void loadTiles(std::vector<Tile>& tiles, Rect row, int cells);
    void showReplayButton();
    void navigateToNextPage();
    using ActivityBaseLayer::navigateToNextPage;

    const ScenePageSettings& settings;
    std::string sceneName, pageJsonPath;
    ScenePageSchema pageData;

private:
    void LoadView();
    void renderSceneData();
    Node* createObject(Object& object);
    void scheduleNarationAudios();
    void onTileSelection(Tile& tile);
};

// Shows the page that `pageUri` names, and the next whenever a page or a tile asks.
class ScenePageManager : public MultiPageActivityManager {
protected:
    ScenePageManager(const ScenePageSettings& settings, const std::string& uri)
        : MultiPageActivityManager(settings.manager, uri), pages(settings) {}

    void loadFirstPage() override;
    virtual void loadActivityLayer() = 0;
    virtual void onTileClick(ScenePageSchema::Tile& tile) { turnTo(tile.nextSceneUri); }

private:
    void turnTo(const std::string& uri);

    const ScenePageSettings& pages;
};

}  // namespace WhApp::ActivityCommon
