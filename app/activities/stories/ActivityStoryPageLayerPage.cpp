// Building a page: its pictures, what a tap on them does, their animations, and its sounds.
#include "activities/stories/ActivityStoryPageLayer.h"

#include "common/AppManager.h"
#include "common/Navigator.h"
#include "platform/DeviceInfoBase.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr float PageWidth = 676;  // on narrower screens the page shrinks as a whole
// SecondsBetweenChecks is the step at which an "autoProceed" page looks whether it may go on.
constexpr float MusicVolume = 0.6f, SecondsBetweenChecks = 0.5f, CloudSpeed = 20;
// This lies above objects with the default zIndex of 1; an object that must take its own taps on a
// page with the tap area needs a higher zIndex.
constexpr int TapAreaZ = 2;

Action filmOf(const ActivityStoryfAnimationSchema& animation) {
    return animate({animation.frames.begin(), animation.frames.end()}, animation.frameInterval);
}

// repeatForever wins over nRepeat, and an nRepeat of 0 or less still plays one round.
Action repeated(const ActivityStoryfAnimationSchema& animation, Action unit) {
    return repeat(animation.repeatForever ? Endless : std::max(animation.nRepeat, 1), std::move(unit));
}

// The whole screen, in the space of a node that may be shrunk.
Rect screenIn(const Node* node) {
    const Size screen = Utilities::getVisibleSize();
    // Both corners are converted, so the size comes out in the node's units: at scale 0.5 a screen
    // 338 wide measures 676 here.
    const Point low = node->toLocal({}), high = node->toLocal({screen.width, screen.height});
    return {low, Size{high.x - low.x, high.y - low.y}};
}

}  // namespace

// The next page is loaded before the present one is touched, so on failure the child keeps a
// working page and the caller gets false.
bool ActivityStoryPageLayer::openPage() {
    const std::string path = Utilities::format(story_.jsonUriFormat, Utilities::itos(pageNumber_));
    auto next = loadSceneJson(path);
    if (!next) {
        log((files().exists(path) ? "the story page can't be read: " : "path not found: ") + path);
        return false;
    }
    // The old nodes and their tap handlers hold pointers into the old record, so they are cleared
    // while it still exists; the assignment below destroys it. clearPage also looks at page_ to
    // see whether there was an earlier page.
    clearPage();
    page_ = std::move(next);
    loadBackground(page_->background);
    renderStoryScene(*page_);
    // A page answers just the events that its file lists. Without ClickFrameEvent, for instance,
    // taps still change the tapped picture, but this page hides and reveals no others.
    for (const std::string& event : page_->customEventListeners) addCustomEventListenersToScene(event);
    return true;
}

void ActivityStoryPageLayer::clearPage() {
    // Parts and stages are numbered from 1. giveRole raises partCount_ and renderStoryScene sets
    // animStageCount_ for the new page.
    currentPart_ = partCount_ = currentAnimStage_ = animStageCount_ = 1;
    clickFrameAnimFinished_ = false;
    // These lists hold names, not nodes, and a name may occur again on the next page, so they must
    // not be carried over.
    for (auto* names : {&clickFrameHideNodes_, &partNodes_, &animStageNodes_, &stageFollowerNodes_}) names->clear();
    // The map is emptied as well as its listeners removed, since addCustomEventListenersToScene
    // skips an event that it still finds there.
    for (const auto& [event, listener] : std::exchange(pageEventListeners_, {})) listener->remove();
    unschedule(AutoProceedKey);
    clearScreen();
    if (page_) AudioManager::getInstance()->stopAllSoundEffects();  // its voice and its loop; the music goes on
}

// This also fits the whole page to the screen, and does so for a page without a background too.
void ActivityStoryPageLayer::loadBackground(const std::string& image) {
    const Size screen = Utilities::getVisibleSize();
    if (image != packLocation) {
        backgroundSprite = Utilities::createSprite(image);
        backgroundSprite->setPosition(screen.center());
        contentNode->add(backgroundSprite, 0);
    }
    // Scaling about the middle leaves half of the unused width on each side: a screen 338 wide
    // gives scale 0.5 and a margin of 169 * 0.5 = 84.5.
    const float scale = screen.width / PageWidth;
    const Point margin = screen.center() * (1 - scale);
    const std::string system = AppManager::get()->getDeviceInfo()->getOsName();
    contentNode->setScale(scale);
    // The page is centred vertically on the two named systems and set at y 0 on the others.
    contentNode->setPosition(margin.x, system == "win32" || system == "iOS" ? margin.y : 0);
}

// The scene is taken by reference because the nodes built from it keep pointers to its objects. It
// has to live as long as they do, which page_ sees to.
void ActivityStoryPageLayer::renderStoryScene(ActivityStorySceneSchema& scene) {
    animStageCount_ = scene.maxAnimStage;
    for (ASObjectsList& object : scene.objectsList) addObject(object);

    AudioManager* sound = AudioManager::getInstance();
    preloadAudioEffects(scene.preloadAudioEffectsSet);
    // An id goes before a file when both are given. With neither, the music of the page before
    // plays on, as clearPage stops sound effects only.
    if (!scene.backgroundAudio.empty())
        sound->playBackgroundMusicFromId(scene.backgroundAudio, MusicVolume);
    else if (!scene.backgroundAudioUri.empty())
        sound->playBackgroundMusicFromFile(scene.backgroundAudioUri, MusicVolume, false);
    if (!scene.backgroundAudio2.empty()) loopedSound_ = loopSound(scene.backgroundAudio2);
    playAudioFromUri(scene.pageNarrationAudioUri);

    resetTimer();
    scheduleTimer();
    // The rules don't exclude each other, and an unknown one is ignored. With "autoProceed" the
    // page moves on at the first check after its time is up, so up to half a second later.
    for (const std::string& rule : scene.pageClickEventsType) {
        if (rule == "autoProceed") every(SecondsBetweenChecks, AutoProceedKey, [this] { proceedToNextPart(); });
        if (rule == "ClickAfterThresholdTime") addTapArea();
    }
}

void ActivityStoryPageLayer::addTapArea() {
    // The area becomes a child of the scaled contentNode, so the screen is measured in that node's
    // units. loadBackground must have set the scale by now.
    const Rect screen = screenIn(contentNode);
    div* area = div::create(screen.size());
    area->setPosition(screen.center());
    area->setDivTouchEffect(DivTouchEffect::Button);
    area->setDivTouchSfxId("");
    area->onClick([this] { moveToNextPageOnTimer(); });
    contentNode->add(area, TapAreaZ);
}

// --- objects

void ActivityStoryPageLayer::addObject(ASObjectsList& object) {
    // An object without a picture still gets an empty sprite, so its animations, sounds and roles
    // work as for the others.
    Sprite* sprite = object.imgSrc == packLocation ? Sprite::create() : Utilities::createSprite(object.imgSrc);
    DomUtils::setSelector(sprite, object.objectId);
    // The node holds a pointer to the page's record, not a copy.
    DomUtils::setData(sprite, ObjectData, &object);
    sprite->setScale(object.scale);
    sprite->setFlippedX(object.flippedX);
    sprite->setFlippedY(object.flippedY);
    sprite->setRotation(object.rotation);

    Node* node = sprite;
    if (object.hasClickAction) {
        // The area measures the picture as it is seen: 100 by 80 at scale 0.5 gives 50 by 40. The
        // sprite inside keeps its own scale.
        div* area = div::create(sprite->contentSize() * object.scale);
        DomUtils::setSelector(area, "div_" + object.objectId);
        area->addChildInCenter(sprite);
        // The object's opacity is set below on the outer node, and the picture inside has to
        // follow it.
        area->setOpacityCascades(true);
        area->setDivTouchEffect(DivTouchEffect::Button);
        setClickAction(area, sprite, object);
        node = area;
    }
    node->setPosition(object.x, object.y);
    node->setOpacity(object.opacity);
    contentNode->add(node, object.zIndex);
    // Animations act on the picture itself, while position, opacity and roles go to the outer
    // node. For a tappable object that is the area around the picture.
    runAnimations(sprite, object.animations);
    for (const std::string& role : object.customEventListeners) giveRole(role, node, object);
}

void ActivityStoryPageLayer::setClickAction(div* area, Sprite* sprite, ASObjectsList& object) {
    const std::string& action = object.clickActionType;
    if (action == "playAudio") {
        area->setDivTouchSfxId("");
        area->onClick([this, area, &object] {
            // An object that waits for its part of the page may stand there with opacity 0, and
            // stays silent until it is shown.
            if (area->opacity() == 0) return;
            object.audioName.empty() ? playAudioFromUri(object.audioUri) : playAudioFromId(object.audioName);
        });
    } else if (action == "throwEvent") {
        // These two take a stage, and would misread anything else.
        const bool takesStage = object.onClickEvent == StageClickEvent || object.onClickEvent == StageChangedEvent;
        // The handler shares ownership of the data, so the pointer it sends stays valid for later
        // taps. For the two stage events it sends null, on which their handlers return at once.
        const auto data = takesStage ? nullptr : std::make_shared<StoryClickEventData>(object.objectId);
        area->onClick([this, event = object.onClickEvent, data] { dispatchCustomEvent(event, data.get()); });
    } else if (action == "navigateToUri") {
        area->onClick([area, uri = object.navigationUri] {
            area->stopActions();
            // A second tap while the screen changes would start the navigation again.
            area->pauseClickProcessing();
            Navigator::navigateToUri(uri);
        });
    } else if (action == "anim_stage") {
        // The handler receives the area and finds the picture in it by this tag.
        sprite->setTag(ClickedSpriteTag);
        // This points into the page's record, so the taps are counted there.
        DomUtils::setData(sprite, "clickAnimData", &object.stage);
        area->onClick([this, area] { animStageElementClick(area); });
    } else if (action == "clickFrameAnim") {
        sprite->setTag(ClickedSpriteTag);
        DomUtils::setData(sprite, "animData", &object);
        // A fresh counter starting at 0 keeps these taps apart from the object's own stage.
        // giveRole uses the same key on the outer node, where it does hold that stage.
        DomUtils::setData(sprite, "clickFrameAnimData", std::make_shared<Stage>());
        area->onClick([this, area] { playClickFrameAnim(area); });
    } else if (!action.empty()) {
        log("there is no story click action \"" + action + "\"");
    }
}

// --- animations

void ActivityStoryPageLayer::runAnimations(Node* node, const std::vector<StoryAnimation>& animations) {
    for (const StoryAnimation& animation : animations) runAnimation(node, animation);
}

void ActivityStoryPageLayer::runAnimation(Node* node, const StoryAnimation& animation) {
    using Runner = void (ActivityStoryPageLayer::*)(Node*, const StoryAnimation&);
    static const std::map<std::string_view, Runner> runners = {
        {"hide", &ActivityStoryPageLayer::runHideAnimation},
        {"show", &ActivityStoryPageLayer::runShowAnimation},
        {"playAudio", &ActivityStoryPageLayer::runPlayAudioAnimation},
        {"frame", &ActivityStoryPageLayer::runFrameAnimation},
        {"rotation", &ActivityStoryPageLayer::runRotationAnimation},
        {"cloudsFloating", &ActivityStoryPageLayer::runCloudsFloatingAnim},
        {"moveToPointWithFrame", &ActivityStoryPageLayer::runMoveToPointWithFrameAnimation},
    };
    const auto found = runners.find(animation.animationType);
    // Kinds such as "clickFrame" and "stageTextureSeq" are looked up later by the tap and stage
    // handlers.
    if (found == runners.end()) return;  // the other kinds wait for taps
    // The animation is captured by value, so the delayed start doesn't depend on the caller's
    // reference.
    afterDelay(animation.delay, node,
               [this, runner = found->second, node, animation] { (this->*runner)(node, animation); });
}

void ActivityStoryPageLayer::runHideAnimation(Node* node, const StoryAnimation&) {
    // Stopping comes first, so that a film or move under way ends too. The node stays on the page
    // at opacity 0 and a "show" can bring it back.
    node->stopActions();
    node->run(fadeOut(0));
}

void ActivityStoryPageLayer::runShowAnimation(Node* node, const StoryAnimation&) {
    node->run(fadeIn(0));
}

// Waits for the delay a second time; the pages' files count on that.
void ActivityStoryPageLayer::runPlayAudioAnimation(Node* node, const StoryAnimation& animation) {
    // With a delay of 2 the sound thus starts about 4 seconds after the page is built: 2 in
    // runAnimation and 2 here.
    std::vector<Action> steps{wait(animation.delay), say(animation.audioId)};
    if (const std::string& event = animation.dispatchEventOnFinish; !event.empty()) {
        steps.push_back(wait(animation.delayDispatchEventOnFinish));
        steps.push_back(call([this, event] { dispatchCustomEvent(event); }));
    }
    node->run(sequence(std::move(steps)));
}

void ActivityStoryPageLayer::runFrameAnimation(Node* node, const StoryAnimation& animation) {
    // This ends a rotation or move that is already running on the picture, so one that should go
    // along with the film has to start after it.
    node->stopActions();
    // The repeatDelay belongs to the round, so it comes before the first film as well as between
    // films.
    node->run(repeated(animation, sequence(wait(animation.repeatDelay), filmOf(animation))));
}

void ActivityStoryPageLayer::runRotationAnimation(Node* node, const StoryAnimation& animation) {
    // One round is one second, which makes nRepeat a number of seconds: at a speed of 90, four
    // rounds make one full turn.
    node->run(repeated(animation, rotateBy(1, animation.rotationSpeed)));
}

void ActivityStoryPageLayer::runCloudsFloatingAnim(Node* node, const StoryAnimation&) {
    // The node moves in its parent's space, so the screen's edges are taken in the parent's units.
    const Rect sky = screenIn(node->parent());
    driftAcross(node, sky.minX(), sky.maxX(), CloudSpeed, Endless);
}

void ActivityStoryPageLayer::runMoveToPointWithFrameAnimation(Node* node, const StoryAnimation& animation) {
    node->stopActions();
    // The film isn't tied to the length of the move. Three frames of 0.2 seconds last 0.6, so a
    // move of 2 seconds needs an nRepeat of 4, or repeatForever, to stay animated to its end. The
    // target was already shifted by parseAnimation.
    node->run(together(moveTo(animation.duration, {animation.finalPosX, animation.finalPosY}),
                       repeated(animation, filmOf(animation))));
}

}  // namespace WhApp::ActivityCommon
