/*
 * Gives the ladybug pages their common steps: choosing and opening the scene file, drawing number
 * boards, and finishing. `openScene` comes first in a game, since `sceneData` feeds both the
 * background and the way out. A game ends in `onActivityComplete`, directly or through
 * `completeWithStars`, which stores the stars before the next page can read them.
 */
#include "activities/ladybug/LadyBugLayer.h"

#include "common/AppManager.h"
#include "common/Navigator.h"
#include "storage/DataStore.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view DigitPicture = "common/numbers/number_set29/number_set29_large/number_set29_large_{0}.png";
constexpr std::array BugColors{"ce3b2d", "fbac00", "004efb", "8300fb", "ea00fb"};
constexpr float SecondsToNextPage = 1;

}  // namespace

LadyBugLayer::LadyBugLayer(const ActivitySettings& settings, const Url& uri, std::string_view usualScene)
    : ActivityLayer(settings, uri) {
    const std::string scene = uri.getParam("scene");
    // The URI's text becomes part of a path, so only a plain name is taken from it. In the first
    // series "coconut_game_scene" gives "json/activities/ladybug/coconut_game_scene.json".
    sceneJsonPath = filled("json/{0}{1}.json", settings.folder, Utilities::isPlainName(scene) ? scene : usualScene);
}

bool LadyBugLayer::openScene() {
    if (!loadScene(sceneJsonPath)) return false;
    addScenery();
    narrate();
    return true;
}

void LadyBugLayer::addScenery() {
    backgroundSprite = addPictureInCenter(contentNode, sceneData->bgImageSrc, 0, "background");
}

// --- the end

void LadyBugLayer::completeWithStars(std::string_view scoreKey, int stars) {
    for (std::string_view key : {scoreKey, LastStarsKey})
        AppManager::userSettings()->setKey(key, std::to_string(stars));
    // Named with its class, because a game may override `onActivityComplete` to call this method,
    // and a virtual call would then go round without end.
    LadyBugLayer::onActivityComplete();
}

void LadyBugLayer::onActivityComplete() {
    if (std::exchange(isFinished, true)) return;
    after(SecondsToNextPage, [this] {
        if (sceneData->nextSceneUri.empty())
            Navigator::navigateBack();
        else
            navigateToUri(sceneData->nextSceneUri);
    });
}

// --- what several games show

GridSchema LadyBugLayer::rowIn(Rect area, int columns) {
    return LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, 1, columns);
}

void LadyBugLayer::tintByChance(Sprite* whiteBug) {
    whiteBug->setColor(Utilities::parseHexColor(anyOf(BugColors)));
}

void LadyBugLayer::addDigit(Node* board, const GridSchema& row, int column, std::string_view selector) {
    Sprite* digit = addPicture(board, filled(DigitPicture, 0), row.cells[column], 0, selector);
    // Fitted and coloured once, with the picture of 0: `showDigit` later changes just the texture.
    scaleToFit(digit, row.cellSize);
    digit->setColor(Utilities::parseHexColor(DigitColor));
}

void LadyBugLayer::showDigit(std::string_view selector, int value) {
    // A picture holds one digit, so `value` has to be 0 to 9, and callers split their numbers
    // first.
    sprite(selector)->setTexture(filled(DigitPicture, value));
}

}  // namespace WhApp::ActivityCommon
