/*
 * Makes a train seem to travel by moving the land past it, and stops at homes where animals are
 * dropped. loadView sorts the scene's things into lists by their type, and a second later playView
 * starts the movement and the dragging. moveGround then shifts the land until a home is near the
 * engine; a right drop in onAnimalDropped takes that home off the list and moves the land on after
 * a rest. When animalsToPlace reaches zero, driveOff moves the train instead and opens the other
 * scene.
 */
#include "activities/letter_scenes/AnimalsAndHomesActivity.h"

#include "common/Navigator.h"
#include "kit/Fireworks.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings homesSettings{.name = "AnimalsAndHomesActivity", .reports = Reports::None};
const GameRow<AnimalsAndHomesActivity> row{homesSettings.name};

constexpr std::string_view SceneFile = "json/activities/animal_homes/{0}.json";
constexpr std::string_view SceneUri = "appprotocol://page?id=ActivityPage&name=AnimalsAndHomesActivity&scene={0}";
constexpr std::string_view SparklePicture = "common/chrome/app/star_sparkle.png";

constexpr float GroundSpeed = 2.2f, WheelDegrees = 5;  // a step
// The middle pictures have the speed of the homes, so the homes stay in their place in the land.
constexpr std::pair<std::string_view, float> PanoSpeeds[] = {
    {"backImages", 1.27f}, {"middleImages", GroundSpeed}, {"frontImage", 5}};
constexpr float StoppingDistance = 40;  // of a home, ahead of the engine
constexpr int AnimalsPerScene = 3, AtHomeZ = 3;
constexpr float RestSeconds = 2, DriveOffSeconds = 6;

// Both need the object data that loadObjects attaches.
bool belongTogether(const Node* animal, const Node* home) {
    return BaseActivityLayer::getObjectData(animal)->objectId == BaseActivityLayer::getObjectData(home)->objectId;
}

void shift(const std::vector<Node*>& things, float way) {
    for (Node* thing : things) displace(thing, {way, 0});
}

}  // namespace

// A missing or unknown scene becomes scene1, so the name in the file path is one of two.
AnimalsAndHomesActivity::AnimalsAndHomesActivity(const Url& uri)
    : ActivityLayer(homesSettings, uri), sceneName(uri.getParam("scene") == "scene2" ? "scene2" : "scene1") {
    setActivityName("AnimalsAndHomesActivity_" + sceneName);
}

void AnimalsAndHomesActivity::loadView() {
    if (!loadScene(filled(SceneFile, sceneName))) return;
    loadPano();
    loadObjects();
    const auto hasHome = [this](const Node* animal) {
        return std::ranges::any_of(homes, [animal](const Node* home) { return belongTogether(animal, home); });
    };
    // The count has to reach zero or the train never drives off, so it takes in only what can be
    // placed: with five animals, two of them with a home, and four homes it is 2.
    animalsToPlace = std::min({AnimalsPerScene, int(std::ranges::count_if(animals, hasHome)), int(homes.size())});
    if (animalsToPlace == 0) return giveUp(sceneJsonPath + " has no animal with a home");
    narrate();
    once(1, "playView", [this] { playView(); });
}

void AnimalsAndHomesActivity::loadPano() {
    for (const auto& [key, speed] : PanoSpeeds) {
        panos.push_back(InfiniteParallaxNodeV2::create(sceneData->json.getStrings(key), speed));
        contentNode->add(panos.back());
    }
}

void AnimalsAndHomesActivity::loadObjects() {
    for (SceneObjectDataSchema& object : sceneData->objects) {
        const std::string type = object.json.getItemStringValue("type");
        Sprite* thing = addPicture(contentNode, object.imgSrc, shifted(object.position()), int(object.zIndex));
        setObjectData(thing, object);
        DomUtils::setSelector(thing, type);
        if (type == "shadow") homes.push_back(thing);
        if (type == "animal") animals.push_back(thing);
        if (type == "gobject") groundObjects.push_back(thing);
        if (type == "tire") tires.push_back(thing);
        // A tire is in two lists: in tires it turns, in trainParts it drives off with the train.
        if (type == "tire" || type == "rod" || type == "bogie" || type == "engine") trainParts.push_back(thing);
        if (type == "engine") enginePosition = thing->position();
    }
}

void AnimalsAndHomesActivity::playView() {
    movePano();
    for (Node* animal : animals)
        onDrag(animal, {.dropped = [this, animal](const Touch&) { return onAnimalDropped(animal); },
                        .missed = [] { playSound("effect_card_flip"); },
                        .heldZ = Topmost});
    AudioManager::getInstance()->playBackgroundMusicFromId("bgm_animal_homes_activity", 0.2f);
}

// --- the journey: the train stands, and the land goes by

void AnimalsAndHomesActivity::movePano() {
    for (InfiniteParallaxNodeV2* pano : panos) pano->startScrolling();
    everyStep("moveGround", [this] { moveGround(); });
    everyStep("rotateTiers", [this] { rotateTiers(); });
}

void AnimalsAndHomesActivity::stopPano() {
    for (InfiniteParallaxNodeV2* pano : panos) pano->stopScrolling();
    unschedule("moveGround");
    unschedule("rotateTiers");
}

void AnimalsAndHomesActivity::moveGround() {
    shift(homes, -GroundSpeed);
    shift(groundObjects, -GroundSpeed);
    const auto isReached = [this](const Node* home) {
        // With the engine at 600, a home at 650 needs five steps of 2.2 to come to 639, and there
        // the land stops. A home left of the engine counts as reached too.
        return home->position().x - enginePosition.x < StoppingDistance;
    };
    if (std::ranges::any_of(homes, isReached)) stopPano();
}

void AnimalsAndHomesActivity::rotateTiers() {
    for (Node* tire : tires) tire->setRotation(std::fmod(tire->rotation() + WheelDegrees, 360.f));
}

// --- coming home

bool AnimalsAndHomesActivity::onAnimalDropped(Node* animal) {
    // Asking for both at once lets the animal find its own home even where it touches another as
    // well.
    const auto home = std::ranges::find_if(
        homes, [animal](const Node* each) { return overlaps(animal, each) && belongTogether(animal, each); });
    if (home == homes.end()) return false;

    animal->setPosition((*home)->position());
    animal->setZ(AtHomeZ);
    (*home)->setVisible(false);
    // A home left in the list would stop the land again at its next step. The iterator is invalid
    // from here on.
    homes.erase(home);
    // From now on the animal moves with the land; otherwise it would stay beside the train.
    groundObjects.push_back(animal);
    particalExplosion(animal->position());
    play(sequence(wait(1), say(getObjectData(animal)->json.getItemStringValue("audioId"))));

    if (--animalsToPlace == 0)
        driveOff();
    else
        after(RestSeconds, [this] { movePano(); });
    return true;
}

void AnimalsAndHomesActivity::particalExplosion(Point at) {
    Particles* burst = addBurst(contentNode, at, SparklePicture);
    ParticleSettings& sparks = burst->settings;
    sparks.duration = 0.5f;
    sparks.rate = 20;
    sparks.speed.value = 100;
    // Each colour is the other's variance, so the sparks mix the two at both ends.
    sparks.startColor = sparks.endColorVariance = Utilities::parseHexColor4F("fff200");
    sparks.endColor = sparks.startColorVariance = Utilities::parseHexColor4F("ffffff");
    playSound("effect_drop");
}

// --- the end

void AnimalsAndHomesActivity::driveOff() {
    // The reverse of the journey: now the train moves to the right, as fast as the land went left.
    everyStep("moveTrain", [this] { shift(trainParts, GroundSpeed); });
    everyStep("rotateTiers", [this] { rotateTiers(); });
    every(1, "startFireWork", [this] { startFireWork(); });
    once(DriveOffSeconds, "stopTrain", [this] {
        unschedule("startFireWork");
        Navigator::navigateToUri(filled(SceneUri, sceneName == "scene1" ? "scene2" : "scene1"), true);
    });
}

void AnimalsAndHomesActivity::startFireWork() {
    ParticleSettings& sparks = addFirework(contentNode, visibleSize, SparklePicture, 0.5f, 0)->settings;
    sparks.blend = {BlendFactor::One, BlendFactor::One};  // light, in which no colour turns dark
    sparks.startSize = {26, 8};
    playSound("effect_fireworks");
}

}  // namespace WhApp::ActivityCommon
