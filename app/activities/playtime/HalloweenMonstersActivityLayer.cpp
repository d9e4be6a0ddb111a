/*
 * Leads from a title to a choice of monsters, from there to a jigsaw and back to the choice, for
 * as long as the child plays. Progress is a stored number that loadSecondScene reads again each
 * time into currentSetIndex; that copy decides which buttons respond, which one pulses and whether
 * a finished jigsaw counts as progress. The jigsaw itself is built from a scene file whose object
 * ids pair the pieces with their slots.
 */
#include "activities/playtime/HalloweenMonstersActivityLayer.h"

#include "kit/Turns.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings monsters{.name = "HalloweenMonstersActivityLayer",
                                .folder = "activities/halloween_monsters/",
                                .sceneKeys = {.rotation = true}};
const GameRow<HalloweenMonstersActivityLayer> row{monsters.name};

constexpr std::string_view CurrentSetIndexKey = "HalloweenMonstersActivityLayer_currentMonsterKey";
// Stored progress runs from 0 to 5: 0 to 3 name the monster to do next, 4 means that all are done
// but not yet praised, and 5 that the praise has been given.
constexpr int MonsterCount = 4, Congratulated = MonsterCount + 1;

constexpr float MusicVolume = 0.1f;
constexpr float TitleGrowSeconds = 3, TitleSeconds = 5, AdmiringSeconds = 3;
constexpr float MonsterSpacing = 0.2f;  // a share of the screen
constexpr int PieceZ = 10, ButtonZ = 100, FrontZ = 1000;

}  // namespace

HalloweenMonstersActivityLayer::HalloweenMonstersActivityLayer(const Url& uri) : ActivityLayer(monsters, uri) {}

// --- the progress

int HalloweenMonstersActivityLayer::getCurrentSetIndex() {
    return resumeIndex(CurrentSetIndexKey, Congratulated + 1);
}

void HalloweenMonstersActivityLayer::incrementIndex() {
    // Stops at Congratulated, so the stored number stays within the range that getCurrentSetIndex
    // resumes from.
    storeIndex(CurrentSetIndexKey, std::min(getCurrentSetIndex() + 1, Congratulated));
}

// --- the screens

void HalloweenMonstersActivityLayer::playMusic(std::string_view name) {
    AudioManager::getInstance()->playBackgroundMusicFromFile(clip(name), MusicVolume, true);
}

void HalloweenMonstersActivityLayer::loadView() {
    playMusic("bg_screen_1_2");
    currentSetIndex = getCurrentSetIndex();
    loadBackground(asset("screen_1/background.png"));
    Sprite* title = addPictureInCenter(contentNode, asset("screen_1/tittle.png"), ButtonZ);
    title->setScale(0);
    title->run(scaleTo(TitleGrowSeconds, 1));
    after(TitleSeconds, [this] { loadSecondScene(); });
}

void HalloweenMonstersActivityLayer::loadSecondScene() {
    AudioManager::getInstance()->stopAllBackgroundAudio();
    currentSetIndex = getCurrentSetIndex();
    if (currentSetIndex < MonsterCount) speak(clip("tap_for_the_monster_{0}", currentSetIndex + 1));
    if (currentSetIndex == MonsterCount) {
        speak(clip("congratulations_you_did_excellent_job"));
        // Moves the stored number from 4 to 5, so the praise is spoken just once. currentSetIndex
        // stays 4 for this screen, which still opens all the monsters.
        incrementIndex();
    }
    newScreen(asset("screen_2/background.png"));
    for (int monster = 1; monster <= MonsterCount; ++monster) addMonsterButton(monster);
}

void HalloweenMonstersActivityLayer::addMonsterButton(int monster) {
    Sprite* picture = Utilities::createSprite(asset("screen_2/monsters/monster_{0}.png", monster));
    addPicture(picture, asset("screen_2/number_icons/{0}.png", monster), shareOf(picture, 0.5f, 1));
    div* button = createButton(picture, [this, monster] {
        // With a progress of 2, monsters 1 to 3 respond, 4 does nothing and 3 is the one that
        // pulses. From 4 on, all are open and none pulses.
        if (monster - 1 > currentSetIndex) return;
        selectedMonster = monster;
        loadThirdScene();
    });
    button->setPosition(onScreen(MonsterSpacing * float(monster), 0.5f));
    contentNode->add(button, ButtonZ);
    if (monster - 1 == currentSetIndex) DomUtils::pulseEffect(picture);
}

// The piece "p3" belongs on the slot "s3".
void HalloweenMonstersActivityLayer::loadThirdScene() {
    playMusic("bg_screen_3");
    // Must come before the loop below, where each call of pieceTouchListener adds to pieceCount.
    placedPieceCount = pieceCount = 0;
    if (!loadScene(asset("halloween_monster_{0}.json", selectedMonster))) return;
    showScene([](Sprite* picture, const SceneObjectDataSchema& object) {
        // The slots are only targets, so they stay hidden; their place and outline are still used
        // when a piece is dropped.
        picture->setVisible(!object.objectId.starts_with('s'));
    });
    for (const SceneObjectDataSchema& object : sceneData->objects) {
        if (!object.objectId.starts_with('p')) continue;
        // Only the one character after the "p" is matched, so the ids allow for single digits. A
        // piece without a slot is neither draggable nor counted, and so can't keep the jigsaw from
        // being completed.
        if (Node* slot = node("s" + object.objectId.substr(1, 1))) pieceTouchListener(node(object.objectId), slot);
    }
    if (pieceCount == 0) giveUp(sceneJsonPath + " has no pieces");
}

void HalloweenMonstersActivityLayer::pieceTouchListener(Node* piece, Node* slot) {
    ++pieceCount;
    auto dropped = [this, piece, slot](const Touch& touch) {
        // Undoes heldZ after a hit and a miss alike, so that the next piece held passes in front
        // of this one.
        piece->setZ(PieceZ);
        if (!slot->containsWorldPoint(touch.location)) return false;
        piece->setPosition(slot->position());
        playAlone(clip("right_place"));
        if (++placedPieceCount == pieceCount) showCompletedPuzzle();
        return true;
    };
    onDrag(piece, {.dropped = dropped, .missed = [this] { playAlone(clip("wrong_place")); }, .heldZ = FrontZ});
}

void HalloweenMonstersActivityLayer::showCompletedPuzzle() {
    // Only the newest monster moves the progress on; with a progress of 2, doing monster 1 again
    // changes nothing.
    if (selectedMonster - 1 == currentSetIndex) incrementIndex();
    speak(clip("monster_complete"));
    newScreen(sceneData->bgImageSrc);
    addPictureInCenter(contentNode, asset("screen_3/monster_images/monster_{0}.png", selectedMonster), FrontZ);
    after(AdmiringSeconds, [this] { loadSecondScene(); });
}

}  // namespace WhApp::ActivityCommon
