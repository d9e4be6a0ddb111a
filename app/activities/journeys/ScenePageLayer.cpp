/*
 * Loads the record of one scene, builds the screen from it and passes control on by events. The
 * layer draws background and objects, then lets the derived class set up the rest, and then starts
 * narration and the page timer. When a tile is tapped or the page is over, it sends a pointer to
 * its record; the manager reads the address there and loads the page it names. Handlers hold
 * references into the page's record, so its lists mustn't grow or be replaced once the screen is
 * built.
 */
#include "activities/journeys/ScenePageLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr const char* ReplayButton = "common/chrome/buttons/replay_button.png";
constexpr float ReplayHintAfter = 6, ReplayByItselfAfter = 8;

}  // namespace

// A scene that the game doesn't have is its selection.
ScenePageLayer::ScenePageLayer(const ScenePageSettings& settings, const std::string& uri)
    : settings(settings), sceneName(Url::getParam(uri, "scene")) {
    // The scene name comes from the page address and becomes part of a path, so it has to be a
    // plain name before the file is looked for.
    if (!Utilities::isPlainName(sceneName) || !files().exists(filled(settings.pageJsonPath, sceneName)))
        sceneName = SelectionScene;
    pageJsonPath = filled(settings.pageJsonPath, sceneName);
}

void ScenePageLayer::onFirstEnter() {
    ActivityBaseLayer::onFirstEnter();
    auto page = ScenePageSchema::getPageData(pageJsonPath);
    // Nothing has been drawn or scheduled yet, so a page without usable data ends here.
    if (!page) return leadBack(this, pageJsonPath + " describes no page");
    pageData = std::move(*page);
    LoadView();
    add(Utilities::getTopBarForAdsSafety(settings.topBarColor), Topmost);
    scheduleNarationAudios();
    // A screen time of 0 sets no timer; the page then stays until something else turns it.
    if (pageData.screenTime > 0) once(pageData.screenTime, "navigateToNextPage", [this] { navigateToNextPage(); });
}

void ScenePageLayer::leave() {
    AudioManager::getInstance()->stopAllSoundEffects();
    ActivityBaseLayer::leave();
}

// --- the screen

void ScenePageLayer::LoadView() {
    addPicture(this, assetPackRoot + pageData.bgImageSrc, Utilities::getWinCenter(), 0, "background");
    renderSceneData();
    setUpScene();
}

void ScenePageLayer::renderSceneData() {
    for (Object& object : pageData.objects) {
        Node* shown = createObject(object);
        shown->setPosition(shifted(object.position));
        shown->setScale(object.scale);
        DomUtils::setSelector(shown, object.objectId);
        add(shown, object.zIndex);
        // The actions come last, when the node has its place, its selector and its parent.
        for (const std::string& action : object.actions) applyAction(shown, object, action);
    }
}

Node* ScenePageLayer::createObject(Object& object) {
    Sprite* sprite = Utilities::createSprite(assetPackRoot + object.imgSrc);
    // An object without touch or wrapper is a bare sprite. The others get a box of the sprite's
    // size, and the box then carries the object's id.
    if (!object.hasTouch && !object.hasWrapper) {
        sprite->setOpacity(object.opacity);
        return sprite;
    }
    div* box = div::create(sprite->contentSize());
    box->addChildInCenter(sprite);
    if (!object.hasTouch) {
        box->setOpacity(object.opacity);
        return box;
    }
    // On a touchable object the opacity goes to the sprite and not to the box. The sprite has its
    // own selector: for "door" the box is "door" and the picture "doorSp".
    sprite->setOpacity(object.opacity);
    DomUtils::setSelector(sprite, object.objectId + "Sp");
    box->setDivTouchEffect(DivTouchEffect::Button);
    box->onClick([this, box, &object] { applyTouchActions(box, object); });
    return box;
}

bool ScenePageLayer::needs(const std::vector<std::string>& selectors) {
    // The search stops at the first selector without a node, and only that one is named in the
    // log.
    const auto missing = std::ranges::find_if(selectors, [this](const auto& selector) { return !node(selector); });
    if (missing != selectors.end()) leadBack(this, filled("{0} has no object {1}", pageJsonPath, *missing));
    return missing == selectors.end();
}

void ScenePageLayer::scheduleNarationAudios() {
    for (const auto& [startTime, audioId] : pageData.narationAudios)
        once(startTime, audioId, [this, id = audioId] { playAudioFromId(id); });
}

void ScenePageLayer::loadTiles(std::vector<Tile>& tiles, Rect row, int cells) {
    const std::vector<Point> places = LayoutHelper::getLocationsInGrid(row, LayoutGrid::Regular, 1, cells).cells;
    auto place = places.begin();
    for (Tile& tile : tiles)
        if (!tile.isDone && place != places.end())
            addButton(this, assetPackRoot + tile.imgSrc, *place++, tile.zIndex, "tile",
                      [this, &tile] { onTileSelection(tile); });
}

// --- the next page

void ScenePageLayer::onTileSelection(Tile& tile) {
    // The address is changed in place, so it has to be ready before the event hands out the tile.
    prepareUri(tile.nextSceneUri);
    events().send(settings.tileEvent, &tile);
}

void ScenePageLayer::showReplayButton() {
    // This replaces the address from the file, so the button and the timer both lead to the
    // selection.
    pageData.nextSceneUri = settings.selectionUri;
    addCornerButton(this, ReplayButton, Topmost, "replay", [this] { navigateToNextPage(); });
    run(timeline({{ReplayHintAfter, say(std::string(settings.replayHint))},
                  {ReplayByItselfAfter, [this] { navigateToNextPage(); }}}));
}

void ScenePageLayer::navigateToNextPage() {
    prepareUri(pageData.nextSceneUri);
    events().send(settings.nextPageEvent, &pageData);
}

// --- the manager

void ScenePageManager::loadFirstPage() {
    // The events carry untyped pointers, so these casts must match what the layer sends: its page
    // record here, a tile in the next line.
    on(pages.nextPageEvent, [this](void* page) { turnTo(static_cast<ScenePageSchema*>(page)->nextSceneUri); });
    on(pages.tileEvent, [this](void* tile) { onTileClick(*static_cast<ScenePageSchema::Tile*>(tile)); });
    loadActivityLayer();
    addNavigationMenu([] { Navigator::navigateToHome(); });
}

void ScenePageManager::turnTo(const std::string& uri) {
    // The address may lie in the record of the page that is being left, so it is copied before the
    // next page is loaded.
    pageUri = uri;
    loadActivityLayer();
}

}  // namespace WhApp::ActivityCommon
