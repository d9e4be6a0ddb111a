/*
 * Lets animals cross a street one at a time until the target count is reached. loadView gathers
 * the animals, the lights and the street; then loadNextAnimal places an animal whose tap leads to
 * cross or refuse, depending on the lights at that moment. A finished crossing comes back through
 * OnCrossingIterationComplete, which either brings the next animal or ends the game.
 */
#include "activities/lessons/ZebraCrossingActivityLayer.h"

#include "activities/kit/DimmedReplay.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings zebraSettings{.name = "ActivityBaseLayer",
                                     .folder = "activities/zebra_crossing_activity/",
                                     .adId = "WHAdId_ZebraCrossingActivity_Top",
                                     .interstitialAdId = "WHAdId_ZebraCrossingActivity_Interstitial",
                                     .reports = Reports::None,
                                     .music = {"common/music/casual/background_cosy.mp3", 1}};
const GameRow<ZebraCrossingActivityLayer> row{"ZebraCrossingActivityLayer"};

constexpr const char* StreetFile = "json/activities/zebra_crossing/scene1.json";
constexpr const char* AnimalsFile = "activities/zebra_crossing/animals.json";
constexpr std::string_view CrossMark = "common/chrome/quiz/cross_set_0.png";
constexpr const char* Praises[] = {"applause_bravo_1", "applause_brilliant_1", "applause_excellent_1",
                                   "applause_goodjob_1"};

constexpr int crossingTarget = 2;
constexpr int StreetZ = 10000;
constexpr float WaitingY = 100;
constexpr float WalkSeconds = 4, CrossingSeconds = 5, MarkSeconds = 1, PraiseSeconds = 0.7f;
constexpr float FirstWordSeconds = 1;  // the lights speak first

// Calls itself for the children, so parts may be nested to any depth. Only the first entry of the
// animation list is read as the walk.
AnimalObjectDataSchema getObjectData(const JsonDictionary& json) {
    AnimalObjectDataSchema animal{.imgSrc = json.getItemStringValue("imgSrc"),
                                  .objectId = json.getItemStringValue("objectId"),
                                  .facing = json.getItemStringValue("facing"),
                                  .position = {json.getItemFloatValue("x"), json.getItemFloatValue("y")}};
    for (const JsonDictionary& child : json.getItems("children")) animal.children.push_back(getObjectData(child));
    const JsonDictionary walk = json.getSubItemFromArray("animation", 0);
    animal.frames = walk.getStrings("frames");
    animal.delayBetweenFrames = walk.getItemFloatValue("delayBetweenFrames", animal.delayBetweenFrames);
    // A negative count in the data becomes 0.
    animal.repeatCount = std::max(0, walk.getItemIntValue("repeatCount"));
    return animal;
}

std::vector<AnimalObjectDataSchema> parseAnimals(const JsonDictionary& json) {
    std::vector<AnimalObjectDataSchema> animals;
    for (const JsonDictionary& animal : json.getItems("objects")) animals.push_back(getObjectData(animal));
    return animals;
}

}  // namespace

ZebraCrossingActivityLayer::ZebraCrossingActivityLayer(const Url& uri) : ActivityLayer(zebraSettings, uri) {}

void ZebraCrossingActivityLayer::loadView() {
    // The member keeps the parsed list alive for as long as the tap handlers refer to its
    // elements.
    animals = DataController::getInstance()->Request({.localPath = AnimalsFile}, parseAnimals);
    // An empty list has to stop here, because loadNextAnimal takes a remainder by its size.
    if (!animals || animals->empty()) return giveUp(filled("{0} has no animals", AnimalsFile));
    redLightManager = RedLightManager::create();
    if (!redLightManager) return giveUp(filled("{0} has no red light", RedLightManager::jsonPath));
    if (!loadScene(StreetFile)) return;

    for (const SceneObjectDataSchema& object : sceneData->objects)
        addPicture(contentNode, object.imgSrc, shifted(object.position()), int(object.zIndex));
    contentNode->add(redLightManager, StreetZ);
    loadNextAnimal();
    redLightManager->start();
    after(FirstWordSeconds, [] { playSound("zebra_crossing_game_narration"); });
}

void ZebraCrossingActivityLayer::loadNextAnimal() {
    // The list starts again when it is shorter than the number of crossings: with one animal,
    // counts 0 and 1 both give index 0.
    const AnimalObjectDataSchema& data = (*animals)[crossingCount % animals->size()];
    const Point start{data.facing == "left" ? visibleSize.width : 0, WaitingY};
    Sprite* animal = addPicture(contentNode, data.imgSrc, start, StreetZ, data.objectId);
    for (const AnimalObjectDataSchema& child : data.children) addPicture(animal, child.imgSrc, child.position);
    // The lights are asked at the tap, not when the animal appears. A refused animal keeps its
    // listener, so the child can try again.
    onTap(animal, [this, animal, &data] { redLightManager->isSafeToCross() ? cross(animal, data) : refuse(); },
          {.when = Tap::ReleasedAnywhere});
}

void ZebraCrossingActivityLayer::cross(Sprite* animal, const AnimalObjectDataSchema& data) {
    // Comes first, so that a second tap cannot start another crossing and count the same animal
    // twice.
    animal->removeListeners();
    const float half = animal->contentSize().width / 2;
    // The goal lies half a picture's width past the far edge: an animal 60 wide that faces left
    // walks to x = -30.
    const Point beyond{data.facing == "left" ? -half : visibleSize.width + half, WaitingY};
    // Three actions run side by side: the walking frames, the move of 4 seconds, and a wait of 5
    // seconds that counts the crossing. The count therefore comes a second after the animal has
    // arrived.
    animal->run(animate(Frames(data.frames.begin(), data.frames.end()), data.delayBetweenFrames, data.repeatCount,
                        Afterwards::BringBackFirst));
    animal->run(moveTo(WalkSeconds, beyond));
    animal->run(sequence(wait(CrossingSeconds), call([this] { OnCrossingIterationComplete(); }), removeSelf()));
}

void ZebraCrossingActivityLayer::refuse() {
    addPictureInCenter(contentNode, CrossMark, Topmost)->run(sequence(fadeOut(MarkSeconds), removeSelf()));
    playSound("effect_car_horn");
}

void ZebraCrossingActivityLayer::OnCrossingIterationComplete() {
    // The first crossing makes the count 1 and brings another animal; the second makes it 2 and
    // falls through to the praise.
    if (++crossingCount < crossingTarget) return loadNextAnimal();
    playSound(anyOf(Praises));
    playSound("effect_clap");
    play(sequence(wait(PraiseSeconds), sayLetter("z", clip("zebra_crossing"))));
    // The lights stop before the activity completes, so they do not go on changing behind the
    // replay button.
    redLightManager->stopActions();
    completeActivity();
}

void ZebraCrossingActivityLayer::showReplayButton() {
    addDimmedReplay(this, [this] { replayActivity(); });
}

}  // namespace WhApp::ActivityCommon
