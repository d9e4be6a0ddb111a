/*
 * Takes an activity from its start to the replay and next buttons, guided by the settings its game
 * hands in. On first entry it sets up the home button, `contentNode` and the music, and then calls
 * `loadView`. A screen's pictures and timed steps live on `contentNode`, which is emptied for the
 * next screen, while narration clips are scheduled on the layer and have to be tracked to be
 * stopped. Content that can't be played ends in `giveUp`, which clears the screen and leads the
 * child back. Start, completion, replay and next pass through `report`, where the settings decide
 * which events go out.
 */
#include "activities/kit/ActivityLayer.h"

#include "activities/kit/LeadBack.h"
#include "common/AppManager.h"
#include "controls/interactive/TouchableSprite.h"
#include "platform/Instrumentation.h"
#include "services/ResourceLoader.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view NextPicture = "common/chrome/buttons/next_button_4.png";

std::string givenOr(std::string_view given, std::string otherwise) {
    return given.empty() ? otherwise : std::string(given);
}

// The button itself is invisible and only takes the touch: so what is seen can pulse and turn without moving it.
Sprite* createPulsingButton(std::string_view picture, std::string_view selector, std::function<void()> clicked,
                            bool spins = false) {
    auto* button =
        TouchableSprite::create([clicked](TouchableSprite*, Press) { clicked(); }, true, SpriteTouchEffect::Button);
    button->setTexture(picture);
    // Without this the button's zero opacity would pass on to the picture inside it. The button
    // still carries the texture, which gives it a size to touch.
    button->setOpacityCascades(false);
    button->setOpacity(0);
    DomUtils::setSelector(button, selector);
    Sprite* shown = addPictureInCenter(button, picture);
    if (spins) shown->run(forever(rotateBy(1, -180)));
    DomUtils::pulseEffect(shown);
    return button;
}

}  // namespace

ActivityLayer::ActivityLayer(const ActivitySettings& settings, const Url& uri)
    : activitySettings(settings), uri(uri), visibleSize(Utilities::getVisibleSize()) {
    setActivityName(settings.name);
    if (settings.hasAds) {
        setAdId(givenOr(settings.adId, filled("WHAdId_{0}_Top", settings.name)));
        setInterstitialAdId(givenOr(settings.interstitialAdId, filled("WHAdId_{0}_Interstitial", settings.name)));
    }
    if (settings.usesAssetPack) assetPackRoot = assetPackRootOf(uri.getUri());
    if (!settings.startEvent.empty()) recordEvent(EventType::ActivityStart, std::string(settings.startEvent));
}

bool ActivityLayer::init() {
    // A second `init` sends no second start event. In the constructor the call would miss a
    // subclass's own `report`, as virtual calls don't reach it from there.
    if (!std::exchange(hasStarted_, true)) report(Moment::Start);
    return initWithColor(activitySettings.color);
}

void ActivityLayer::onFirstEnter() {
    enterPage();
    contentNode = addScreenNode(this, activitySettings.contentZ);
    if (const std::string music{activitySettings.music.sound}; !music.empty()) {
        const std::string file = AudioManager::isFile(music) ? music : ResourceLoader::getInstance()->getAudio(music);
        AudioManager::getInstance()->playBackgroundMusicFromFile(file, activitySettings.music.volume, true);
    }
    loadView();
}

void ActivityLayer::enterPage() {
    BaseActivityLayer::onFirstEnter();
}

void ActivityLayer::leave() {
    // If the game has already called this itself, the call does nothing, so completion isn't
    // reported twice.
    if (activitySettings.isEndless) completeActivity();
    if (activitySettings.leavingEvent) reportEvent(*activitySettings.leavingEvent);
    AudioManager::getInstance()->stopAllBackgroundAudio();
    BaseActivityLayer::leave();
}

// --- the screen

void ActivityLayer::clearScreen() {
    events().dropFingers();
    // Narration clips are scheduled on the layer, so emptying `contentNode` alone wouldn't end
    // them. The replay button hangs on the layer too, and stays.
    stopNarration();
    contentNode->stopActions();
    contentNode->unscheduleAll();
    contentNode->removeChildren();
}

Sprite* ActivityLayer::loadBackground(std::string_view path) {
    return backgroundSprite = addPictureInCenter(contentNode, path, 1, "bgSprite");
}

Sprite* ActivityLayer::newScreen(std::string_view background) {
    clearScreen();
    return loadBackground(background);
}

Sprite* ActivityLayer::sprite(std::string_view selector) const {
    return findSprite(contentNode, selector);
}

Node* ActivityLayer::node(std::string_view selector) const {
    return DomUtils::querySelector(contentNode, selector);
}

// --- scene files

bool ActivityLayer::loadScene(const std::string& path, const std::vector<std::string_view>& neededObjects) {
    // The path is kept for the message of `sceneHas`. `sceneData` changes only once all needed
    // objects are found, so after a failure it still holds what it held before.
    SceneDescriptionSchema* scene = loadSceneJson(sceneJsonPath = path);
    if (!scene) {
        giveUp({});  // the log has told
        return false;
    }
    for (std::string_view id : neededObjects) {
        if (scene->find(id)) continue;
        giveUp(filled("{0} has no object \"{1}\"", path, id));
        return false;
    }
    sceneData = scene;
    return true;
}

void ActivityLayer::showScene(const Placed& placed) {
    clearScreen();
    // Needs an earlier `loadScene` that gave true, as `sceneData` is used unchecked.
    if (!sceneData->bgImageSrc.empty()) loadBackground(assetPackRoot + sceneData->bgImageSrc);
    placeObjects(placed);
}

void ActivityLayer::placeObjects(const Placed& placed) {
    for (SceneObjectDataSchema& object : sceneData->objects) {
        Sprite* picture = placeObject(object, contentNode, activitySettings.sceneKeys);
        if (placed) placed(picture, object);
    }
}

void ActivityLayer::narrate() {
    // Kept because `stopNarration` finds the scheduled clips by their `audioId`.
    narration_.insert(narration_.end(), sceneData->narationAudios.begin(), sceneData->narationAudios.end());
    scheduleNarationAudios(sceneData->narationAudios);
}

void ActivityLayer::prompt(float seconds, const std::string& sound, std::function<void()> then) {
    stopNarration();
    prompt_ = play(sequence(wait(seconds), say(sound), then ? call(std::move(then)) : Action()));
}

void ActivityLayer::stopNarration() {
    prompt_.stop();
    for (const NarationAudioSchema& clip : std::exchange(narration_, {})) unschedule(clip.audioId);
}

void ActivityLayer::giveUp(const std::string& why) {
    stopActions();
    unscheduleAll();
    clearScreen();
    // An empty reason is passed on as it is, for a failure that has already been logged.
    leadBack(this, why.empty() ? why : activityName + " can't be played: " + why);
}

bool ActivityLayer::sceneHas(const std::vector<std::string_view>& selectors) {
    // The search ends at the first missing selector, so the log names just that one. An empty list
    // gives true.
    const auto lacking = std::ranges::find_if(selectors, [this](std::string_view name) { return !node(name); });
    if (lacking != selectors.end()) giveUp(filled("{0} has no \"{1}\"", sceneJsonPath, *lacking));
    return lacking == selectors.end();
}

// --- the end

void ActivityLayer::completeActivity() {
    // The flag is set before the report, so an override of `report` that comes back here can't
    // start the ending again.
    if (std::exchange(isComplete_, true)) return;
    report(Moment::Complete);
    if (!activitySettings.isEndless) showReplayButton();
}

void ActivityLayer::showReplayButton() {
    addReplayButton(activitySettings.replay, visibleSize.center());
}

Node* ActivityLayer::addReplayButton(ActivitySettings::ReplayButton look, Point at) {
    if (replayButton_) replayButton_->remove();
    Sprite* replay = createPulsingButton(
        look.picture, "replayButton", [this] { replayActivity(); }, look.spins);
    replayButton_ = replay;
    // An empty URI means that there is no next page, and the replay button then stands alone.
    // Otherwise the next button is centred in a cell as large as the replay button, so both take
    // equal room, and the row becomes what `replayButton_` holds and a later call removes.
    const std::string next = look.hasNext ? AppManager::get()->getNextPageUri(activityName) : "";
    if (!next.empty()) {
        Sprite* onwards = createPulsingButton(NextPicture, "nextButton", [this, next] { navigateNext(next); });
        div* cell = div::create(replay->contentSize());
        cell->addChildInCenter(onwards);
        replayButton_ = createRow({replay, cell}, 10);
    }
    replayButton_->setPosition(at);
    add(replayButton_, Topmost);
    return replayButton_;
}

void ActivityLayer::replayActivity() {
    // Reported first, while the page is still the current one.
    report(Moment::Replay);
    Navigator::reloadCurrentPage();
}

void ActivityLayer::navigateNext(const std::string& next) {
    if (next.empty()) return;
    report(Moment::Next);
    Navigator::navigateToUri(next, true);
}

// --- reports

void ActivityLayer::report(Moment moment) {
    // The rows follow the order of `Moment`, whose value is the index: `Complete` is 1 and gives
    // `ActivityComplete` and `GameComplete`. A new moment needs its row at the same place.
    const std::pair<EventType, EventType> events[] = {{EventType::ActivityStart, EventType::GameStart},
                                                      {EventType::ActivityComplete, EventType::GameComplete},
                                                      {EventType::ActivityReplay, EventType::GameReplay},
                                                      {EventType::ActivitySkip, EventType::GameSkipNext}};
    if (activitySettings.reports == Reports::None) return;
    const auto [ofActivity, ofGame] = events[int(moment)];
    reportEvent(ofActivity);
    if (activitySettings.reports == Reports::ActivityAndGame) reportEvent(ofGame);
    if (activitySettings.reports == Reports::ActivityByName && moment == Moment::Start)
        recordEvent(ofActivity, activityName);
}

void ActivityLayer::reportEvent(EventType event, EventParameters more) const {
    // `emplace` leaves a "pageName" that the caller has already put in.
    more.emplace("pageName", givenOr(activitySettings.pageName, activityName));
    Instrumentation::getInstance()->logFBAEvent(event, more);
}

void ActivityLayer::recordEvent(EventType event, const std::string& name) {
    Instrumentation::getInstance()->logEventWithName(event, name);
}

}  // namespace WhApp::ActivityCommon
