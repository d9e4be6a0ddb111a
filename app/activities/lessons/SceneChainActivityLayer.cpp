/*
 * Walks along a chain of scene files, where `currentJsonPath` is the file to come and `sceneFile`
 * the one in play. `loadView` reads a file through `loadJson`, clears the screen, places the
 * objects and hands over to `startScene`; a lesson calls it again to go on. `loadJson` stores the
 * place before each file when the lesson resumes, and `resume` later finds it by walking the chain
 * from its start. The rest are helpers for dropping, choosing and blinking.
 */
#include "activities/lessons/SceneChainActivityLayer.h"

#include "common/AppManager.h"
#include "storage/DataStore.h"

#include <set>

namespace WhApp::ActivityCommon {

namespace {

constexpr float ThinkingSeconds = 0.75f;
constexpr std::string_view Praises[] = {"phenomenal", "amazing", "awesome_work"};

}  // namespace

SceneChainActivityLayer::SceneChainActivityLayer(const SceneChainSettings& chain, const Url& uri)
    : ActivityLayer(chain.activity, uri), chain_(chain) {
    if (!chain.firstFile.empty()) currentJsonPath = asset(chain.firstFile);
}

void SceneChainActivityLayer::enterPage() {
    ActivityLayer::enterPage();
    if (chain_.resumes) resume();
}

// --- the child's place in the chain

// What is stored is only looked for along the chain, never opened: it may stem from a version with other scenes.
void SceneChainActivityLayer::resume() {
    // Counts the files before the stored one. In a chain a, b, c, d with c stored, `passed` ends
    // as a and b, so the place is 2 and loading c makes `sceneCounter` 3.
    const DataStore* store = AppManager::userSettings();
    const std::string stored = store->getKey(runningJsonKey());
    if (stored.empty()) return;

    std::set<std::string> passed;
    std::string path = currentJsonPath;
    // The set also ends the walk if the files lead round in a circle without meeting the stored
    // path.
    while (!passed.contains(path)) {
        const auto file = SceneChainSchema::load(path);
        // This comes before the comparison, so a stored last file isn't resumed and the chain
        // starts from its beginning.
        if (!file || file->nextJsonPath.empty()) return;
        if (path == stored) break;
        passed.insert(std::exchange(path, file->nextJsonPath));
    }
    const int place = int(passed.size());
    // A missing counter reads as -1, which matches no place. The stored counter must equal the
    // number of files passed, or the chain starts from its beginning.
    if (path != stored || (chain_.counterKey && store->getIntKey(*chain_.counterKey, -1) != place)) return;
    currentJsonPath = stored;
    sceneCounter = place;
    hasResumed = true;
}

void SceneChainActivityLayer::storePlace() const {
    if (!chain_.resumes) return;
    DataStore* store = AppManager::userSettings();
    store->setKey(runningJsonKey(), currentJsonPath);
    if (chain_.counterKey) store->setKey(*chain_.counterKey, std::to_string(sceneCounter));
}

// --- scenes

void SceneChainActivityLayer::loadView() {
    if (chain_.beginsSilent) AudioManager::getInstance()->stopAllSoundEffects();
    // The last file leaves an empty path behind, so the call after its scene ends the lesson.
    if (currentJsonPath.empty()) return completeActivity();
    if (!loadJson()) return;
    clearScreen();
    if (!sceneFile->bgImageSrc.empty()) loadBackground(sceneFile->bgImageSrc);
    placeSceneObjects(sceneFile->myScene);
    placeSceneObjects(sceneFile->objects);
    startScene();
}

bool SceneChainActivityLayer::loadJson() {
    // Stored before the path and the counter move on, so both describe the file about to be read.
    // `resume` relies on this when it compares the counter with its count.
    storePlace();
    auto file = SceneChainSchema::load(currentJsonPath);
    if (!file) {
        giveUp(currentJsonPath + " can't be read");
        return false;
    }
    sceneFile = std::move(file);
    // Reads the successor from `sceneFile`, as `file` is null after the move. A failed load
    // returns earlier and leaves the path and the counter as they were.
    sceneJsonPath = std::exchange(currentJsonPath, sceneFile->nextJsonPath);
    ++sceneCounter;
    return true;
}

Action SceneChainActivityLayer::nextScene() {
    return call([this] { loadView(); });
}

void SceneChainActivityLayer::placeSceneObjects(const SceneChainObjects& objects, Point offset) {
    const auto place = [this, offset](const SceneChainObjectSchema& object) {
        // A share of 0.5 on a screen 800 wide gives 400; without a share, x goes through
        // `shifted`. The offset is added in either case.
        const float x = object.xShare ? *object.xShare * visibleSize.width : shifted({object.x, 0}).x;
        const Point at = Point{x, object.y} + offset;
        Sprite* picture = addPicture(contentNode, object.imgSrc, at, int(object.zOrder));
        picture->setScale(object.scaleX, object.scaleY);
        picture->setRotation(object.rotation);
        picture->setOpacity(int(object.opacity));
        return picture;
    };
    for (const SceneChainObjectSchema& object : objects) {
        // Children are added to `contentNode` like their parent, so their positions are not
        // relative to it. They have their selectors by the time the parent's `applyRole` runs,
        // which can therefore look them up.
        for (const SceneChainObjectSchema& child : object.objects) {
            Sprite* picture = place(child);
            DomUtils::setSelector(picture, child.objectId);
            picture->setVisible(false);
        }
        applyRole(place(object), object);
    }
}

void SceneChainActivityLayer::onDropInto(Node* piece, Node* place, std::function<void()> arrived, Drag drag) {
    // The piece is gone when `arrived` runs, so that callback must not use it.
    auto vanish = [piece, arrived = std::move(arrived)] {
        piece->remove();
        arrived();
    };
    onDragTo(piece, place, vanish, std::move(drag));
}

void SceneChainActivityLayer::offerOptions(const std::vector<std::string_view>& options, std::string_view right,
                                           const Action& afterwards) {
    // The callback outlives this call and so copies the list and the action. The option names are
    // views, whose text must last as long as the scene.
    for (std::string_view option : options)
        onTap(node(option), [=, this] { choose(option == right, options, afterwards); });
}

void SceneChainActivityLayer::choose(bool isRight, std::vector<std::string_view> options, Action afterwards) {
    contentNode->stopActions();  // a "try again" that is still to come no longer holds
    playAlone(clip("select_sound"));
    if (!isRight) {
        play(script({{ThinkingSeconds, say(clip("try_again"))}}));
        return;
    }
    // With no option left to tap, `afterwards` can't be started a second time. After a wrong
    // choice the listeners stay, so that the child can try again.
    for (std::string_view option : options) node(option)->removeListeners();
    // The praise changes from scene to scene: scene 1 takes "amazing", scene 2 "awesome_work",
    // scene 3 "phenomenal", and then it starts over.
    play(script({{ThinkingSeconds, say(clip(Praises[sceneCounter % std::ssize(Praises)]))}, {0, afterwards}}));
}

void SceneChainActivityLayer::blink(std::string_view eyes, float secondsPerFrame, int times) {
    const std::string open = asset("eyes_open.png"), closed = asset("eyes_closed.png");
    if (Node* blinking = node(eyes)) blinking->run(animate({open, closed, open}, secondsPerFrame, times));
}

}  // namespace WhApp::ActivityCommon
