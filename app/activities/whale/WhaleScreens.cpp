/*
 * Builds the pages of the whale game from scene files. A page's loadView calls showSea, which must
 * succeed before anything else uses the scene or the scroll view, and then fills the sea; the two
 * game pages do so through startGameplay, which hands the obstacles to a manager. The manager's
 * closing event, or a timer on the welcome page, leads to handleGameplayCompleteEvent, where each
 * page decides what follows.
 */
#include "activities/whale/WhaleScreens.h"

#include "activities/kit/DimmedReplay.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view WasteScreen = "screen2_gameplay", MountainScreen = "screen1_gameplay";
constexpr float WelcomeSeconds = 6, UsualSeaWidth = 1000;

ActivityBaseLayer* createScreen(const Url& uri) {
    const std::string screenId = uri.getParam("screenId");
    if (screenId == "welcome_screen") return make<WhaleActivityWelcomeScreen>(uri);
    if (screenId == WasteScreen) return make<WhaleActivityScreen2Gameplay>(uri);
    if (screenId == MountainScreen) return make<WhaleActivityScreen1Gameplay>(uri);
    // An unknown or absent "screenId" gives no screen.
    return nullptr;
}
// The name must match the one in openScreen's URI, or the pages couldn't find each other.
const ActivityRow row{"WhaleActivityLayer", createScreen};

// Gives each obstacle class a plain function of the same type, which Gameplay can hold as a
// pointer.
template <class Obstacle>
BaseObstacleSprite* createWithData(const WhaleActivityObjectDataSchema& object) {
    return make<Obstacle>(object);
}

}  // namespace

// --- every screen

WhaleActivityBaseLayer::WhaleActivityBaseLayer(std::string_view name, const Url& uri)
    : ActivityLayer({.name = name, .reports = Reports::Activity}, uri) {
    on(WhaleActivityConstants::ScreenGameplayCompleteEvent, [this](void*) { handleGameplayCompleteEvent(); });
}

bool WhaleActivityBaseLayer::showSea(std::string_view sceneName) {
    if (!loadScene(filled("json/activities/whale_activity/{0}.json", sceneName))) return false;
    AudioManager::getInstance()->playBackgroundMusicFromId(sceneData->bgAudioId, 1);
    loadBackground(sceneData->bgImageSrc)->setZ(BaseZIndex);
    scrollView = ScrollView::create();
    scrollView->setDirection(Direction::Horizontal);
    scrollView->setContentSize(visibleSize);
    // As wide as the screen, so there is nothing to scroll until startGameplay widens it.
    scrollView->setInnerSize(visibleSize);
    // The child can't drag the sea; the manager scrolls it.
    scrollView->setTouchEnabled(false);
    contentNode->add(scrollView, ScrollViewZIndexOffset);
    return true;
}

void WhaleActivityBaseLayer::putIntoSea(Sprite* picture, const WhaleActivityObjectDataSchema& object, Node* parent,
                                        int zOffset) {
    picture->setPosition(shifted(object.position()));
    parent->add(picture, int(object.zIndex + float(zOffset)));
    for (const AnimationSchema& animation : object.animations) runAnimation(picture, animation);
}

// The order matters: the manager needs its parent to find the whale, and everything must be in the
// sea before the first turn starts, as that turn already moves the whale.
void WhaleActivityBaseLayer::startGameplay(const Gameplay& gameplay) {
    scrollView->setInnerSize({sceneData->json.getItemFloatValue("containerSize", UsualSeaWidth), visibleSize.height});
    auto* gamePlayManager = make<GamePlayManager>(scrollView);
    contentNode->add(gamePlayManager);
    for (const SceneObjectDataSchema& each : sceneData->objects) {
        const WhaleActivityObjectDataSchema object(each);
        // A thing of another type becomes scenery, even if its record says that it blocks the way.
        const bool canBeCleared = object.obstacleType == gameplay.obstacleType;
        BaseObstacleSprite* thing = canBeCleared ? gameplay.createObstacle(object) : make<BaseObstacleSprite>(object);
        if (canBeCleared) gamePlayManager->appendObstacle(thing);
        if (object.placement == "layer")
            putIntoSea(thing, object, contentNode, gameplay.layerZ);
        else
            putIntoSea(thing, object, scrollView->container());
    }
    // Without a blocker no obstacle would be cleared, the closing event would never come, and the
    // child would be stuck on this page.
    if (!gamePlayManager->hasObstacles()) return giveUp(sceneJsonPath + " has nothing in the whale's way");
    playSound(gameplay.instruction);
    gamePlayManager->loadNextElement();
}

void WhaleActivityBaseLayer::openScreen(std::string_view screenId) {
    navigateToUri(filled("appprotocol://page?id=ActivityPage&name=WhaleActivityLayer&screenId={0}", screenId));
}

// --- the welcome

void WhaleActivityWelcomeScreen::loadView() {
    if (!showSea("gameplay_screen_welcome")) return;
    for (const SceneObjectDataSchema& object : sceneData->objects)
        putIntoSea(Utilities::createSprite(object.imgSrc), WhaleActivityObjectDataSchema(object),
                   scrollView->container());
    // There is no manager here to send the closing event, so the timer calls its handler directly.
    after(WelcomeSeconds, [this] { handleGameplayCompleteEvent(); });
}

void WhaleActivityWelcomeScreen::handleGameplayCompleteEvent() {
    openScreen(WasteScreen);
}

// --- the waste

void WhaleActivityScreen2Gameplay::loadView() {
    if (!showSea("gameplay_screen_2")) return;
    // Things that don't scroll get the scroll view's own 1010 added: one with a z of 5 lands at
    // 1015, in front of the sea.
    startGameplay({"caption_touch_the_waste_item_to_remove_it", "match", createWithData<ObstacleSpriteMatch>,
                   ScrollViewZIndexOffset});
}

void WhaleActivityScreen2Gameplay::handleGameplayCompleteEvent() {
    report(Moment::Complete);
    openScreen(MountainScreen);
}

// --- the mountains, and the end

void WhaleActivityScreen1Gameplay::loadView() {
    if (!showSea("gameplay_screen_1")) return;
    // With 1000 added instead, a thing with a z of 5 lands at 1005, behind the scroll view at
    // 1010.
    startGameplay(
        {"caption_scratch_away_mountain_to_help_whale", "scratch", createWithData<ObstacleSpriteScratch>, BaseZIndex});
}

// The last page opens no other; it says the letter and completes the activity.
void WhaleActivityScreen1Gameplay::handleGameplayCompleteEvent() {
    play(sayLetter("w", "animal_whale"));
    completeActivity();
}

void WhaleActivityScreen1Gameplay::showReplayButton() {
    addDimmedReplay(contentNode, [this] { replayActivity(); });
}

// A replay skips the welcome and begins with the waste, so the report names that page and not this
// one.
void WhaleActivityScreen1Gameplay::replayActivity() {
    openScreen(WasteScreen);
    reportEvent(EventType::ActivityReplay, {{"pageName", std::string(WhaleActivityScreen2Gameplay::Name)}});
}

}  // namespace WhApp::ActivityCommon
