/*
 * Alternates between a start screen and the scenes listed in one file. `showStartScreen` leads to
 * `startFile`, which loads the file, and `showNextScene` then works through its list, moved on by
 * `praise` after each right tap. When the list is used up, it goes back to the start screen for
 * the next file, or completes the activity if the chain has ended. What introduces a file is
 * stored in the file before it; only the first introduction comes from the constructor.
 */
#include "activities/lessons/SizeComparisionActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings sizes{
    .activity = {.name = "SizeComparisionActivityLayer", .folder = "activities/size_comparision_activity/"},
    .firstFile = "big_and_small.json",
    .resumes = true};
const GameRow<SizeComparisionActivityLayer> row{sizes.activity.name};

constexpr int RightRole = 1;
constexpr std::size_t MostExtraCharacters = 3;
constexpr std::string_view MainCharacter = "main_character";
constexpr int StartScreenZ = 10;
constexpr Point SceneOffset{0, -4};
constexpr float SecondsUntilPraise = 0.8f, PraiseSeconds = 1.5f;

}  // namespace

SizeComparisionActivityLayer::SizeComparisionActivityLayer(const Url& uri)
    : SizeComparisionActivityLayer(sizes, {"start_screen.png", "identify_big_small.mp3", 5}, uri) {}

// The opening holds names in the lesson's folder, which `asset` turns into paths here. Later start
// screens come from the files and are used as they stand.
SizeComparisionActivityLayer::SizeComparisionActivityLayer(const SceneChainSettings& lesson, const Opening& opening,
                                                           const Url& uri)
    : SceneChainActivityLayer(lesson, uri),
      startScreenImage(asset(opening.picture)),
      startAudio(asset(opening.sound)),
      startDelay(opening.seconds) {}

void SizeComparisionActivityLayer::loadView() {
    // A resumed file is started without an introduction: the members still hold the opening of the
    // first file, which would not fit it.
    if (hasResumed)
        startFile();
    else
        showStartScreen();
}

void SizeComparisionActivityLayer::showStartScreen() {
    // Without a picture the last scene stays on the screen while the sound plays.
    if (!startScreenImage.empty()) {
        clearScreen();
        addPictureInCenter(contentNode, startScreenImage, StartScreenZ);
    }
    speak(startAudio);
    after(startDelay, [this] { startFile(); });
}

void SizeComparisionActivityLayer::startFile() {
    if (!loadJson()) return;
    // All of this must be set before `showNextScene`. If the list is empty, that goes on to the
    // next start screen at once and would otherwise repeat the old one.
    sceneIndex = 0;
    startScreenImage = sceneFile->nextStartScreen;
    startAudio = sceneFile->nextStartAudio;
    startDelay = sceneFile->nextDelayTime;
    showNextScene();
}

void SizeComparisionActivityLayer::showNextScene() {
    // With three scenes the index is 3 after the last one, and the next call leaves the file here.
    if (sceneIndex == sceneFile->sceneList.size())
        return currentJsonPath.empty() ? completeActivity() : showStartScreen();

    const SceneChainSchema::ListedScene& scene = sceneFile->sceneList[sceneIndex++];
    clearScreen();
    // Emptied before the objects are placed, because `applyRole` refills it and its size decides
    // both the numbering and the limit. The old pointers belong to the cleared screen.
    extraCharacters.clear();
    placeSceneObjects(scene.myScene, SceneOffset);
    if (!sceneHas({MainCharacter})) return;
    praiseAudio = scene.onAppreciate;
    speak(scene.onWhichTap);
    startScene();
}

void SizeComparisionActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    if (object.answer == RightRole) {
        DomUtils::setSelector(picture, MainCharacter);
    } else if (isExtraCharacter(object)) {
        // The size before the push is the number, so the wrong answers become "extra_character0"
        // to "extra_character2". A fourth gets neither a selector nor a tap.
        DomUtils::setSelector(picture, filled("extra_character{0}", extraCharacters.size()));
        extraCharacters.push_back(picture);
    }
}

// Tells wrong answers from scenery, for objects that aren't the right one. A derived lesson can
// replace the rule, and with it the limit of three.
bool SizeComparisionActivityLayer::isExtraCharacter(const SceneChainObjectSchema& object) const {
    const bool isScenery = object.objectId == "background" || object.objectId == "character";
    return !isScenery && extraCharacters.size() < MostExtraCharacters;
}

void SizeComparisionActivityLayer::startScene() {
    // Once only: a second tap would start a second script, and its `showNextScene` would skip a
    // scene. The wrong ones just click, as often as they are tapped.
    onTapOnce(node(MainCharacter), [this] { praise(); });
    for (Node* extra : extraCharacters) onTap(extra, [this] { playAlone(clip("select_sound")); });
}

void SizeComparisionActivityLayer::praise() {
    playAlone(clip("select_sound"));
    play(script({{SecondsUntilPraise, say(praiseAudio)}, {PraiseSeconds, [this] { showNextScene(); }}}));
}

}  // namespace WhApp::ActivityCommon
