/*
 * Tells a story in six scenes, with a map that is laid over them. The first scene leads by a timer
 * to the map, which is built once from scene_2 and then faded in and out to cover each change of
 * scene beneath it. From there loadSearchScene and onZebraFound take turns, with zebrasFound as
 * the index into Searches, until the last zebra leads to loadSavannahScene. Each load replaces
 * sceneData, and onZebraFound relies on that to know which scene a tap belongs to.
 */
#include "activities/tales/ZooActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings zooSettings{.name = "ZooActivityLayer",
                                   .folder = "activities/zoo_activity/",
                                   .reports = Reports::ActivityByName,
                                   .contentZ = 1,
                                   .sceneKeys = {.clicks = true, .animations = true},
                                   .replay = LoneReplay};
const GameRow<ZooActivityLayer> row{zooSettings.name};

constexpr std::string_view SceneFile = "json/activities/zoo_activity/{0}.json";
constexpr std::string_view HintActionKey = "HintActionKey";
constexpr int MapZ = 5;
constexpr float FadeSeconds = 1.5f, OpeningSeconds = 13.5f, EscapeTime = 4.5f, HintInterval = 10, ZebraTalks = 8.5f;

// Each appears as the welcome names it.
constexpr std::pair<std::string_view, float> OpeningAnimals[] = {
    {"opening_elephant", 3.5f}, {"opening_zebra", 4.4f}, {"opening_lion", 6.2f}, {"opening_kangroo", 7.7f}};

// All take the same way, and each goes farther than the one before.
constexpr Point EscapePath[] = {{565.24f, 129.58f}, {587.15f, 148.15f}, {568.81f, 167.04f}, {500.76f, 160.48f},
                                {422.93f, 183.52f}, {393.52f, 159.99f}, {415.83f, 118.84f}, {388.2f, 83.6f},
                                {319.02f, 101.08f}, {186.02f, 101.08f}, {166.02f, 121.08f}, {182.02f, 138.08f},
                                {187.02f, 159.08f}, {187.02f, 166.08f}, {108.02f, 166.08f}};
// The legs are counted from the start of EscapePath, so they can't exceed its 15 points.
constexpr struct {
    std::string_view selector;
    int legs;
    float secondsPerLeg;
} Zebras[] = {{"zebra_1", 4, 0.8f}, {"zebra_2", 9, 0.6f}, {"zebra_3", 15, 0.4f}};
constexpr float AllHaveArrived = EscapeTime + 6.5f;

constexpr struct {
    const char *scene, *mark, *invitation;
    float secondsOnMap;  // from the invitation on
} Searches[] = {{"scene_3", "map_jungle_selection", "zoo_activity_look_jungle", 1.5f},
                {"scene_4", "map_pond_selection", "zoo_activity_look_pond", 3.5f},
                {"scene_5", "map_desert_selection", "zoo_activity_look_desert", 3}};

// The picture faces right.
Action trot(Sprite* zebra, float seconds, Point to) {
    // The side is chosen when the leg begins, not when the action is built, because it depends on
    // where the zebra then stands. From x 587 to 568 it is flipped, from 565 to 587 it isn't.
    return sequence(call([zebra, to] { zebra->setFlippedX(to.x < zebra->position().x); }), moveTo(seconds, to));
}

}  // namespace

ZooActivityLayer::ZooActivityLayer(const Url& uri) : ActivityLayer(zooSettings, uri) {}

void ZooActivityLayer::loadView() {
    preloadAudioEffects(
        {"zoo_activity_goodbye", "zoo_activity_welcome_zoo", "zoo_activity_zebra", "zoo_activity_zebras_ran"});
    if (loadSceneAndStartGamePlay("scene_1")) executeScene1Animations();
}

bool ZooActivityLayer::loadSceneAndStartGamePlay(std::string_view sceneName,
                                                 const std::vector<std::string_view>& needed) {
    if (!loadScene(filled(SceneFile, sceneName), needed)) return false;
    showScene([this](Sprite* picture, const SceneObjectDataSchema& object) {
        if (object.hasClickAction) makeClickable(picture, object);
    });
    return true;
}

// An animal speaks once it is let go, and leads nowhere.
void ZooActivityLayer::makeClickable(Sprite* picture, const SceneObjectDataSchema& object) {
    const std::string sound = object.clickAction.clickSfx;
    // The picture must already sit in a div by now, as the cast is not checked.
    auto* box = dynamic_cast<div*>(picture->parent());
    box->setDivTouchSfxId("button_pressed");
    box->onClick([sound] { speak(sound); });
    if (object.name != "zebra") return;

    // The picture pulses, not its box: a busy button takes no taps.
    const Action hint = repeat(4, pulse(0.5f, 1.1f));
    // The name makes a zebra the one to find, but only the object whose id is also "zebra" gives
    // the hint, every ten seconds until it is tapped.
    if (object.objectId == "zebra") box->every(HintInterval, HintActionKey, [picture, hint] { picture->run(hint); });
    box->onClickOnce([this, box, sound] {
        box->unschedule(HintActionKey);
        stopNarration();
        speak(sound);
        // Leaves the zebra time to speak before the map comes back.
        after(ZebraTalks, [this] { onZebraFound(); });
    });
}

void ZooActivityLayer::executeScene1Animations() {
    // The gate slides by a tenth more than its own height, so it clears its place entirely. It and
    // the animals may be absent from the scene, and are then passed over.
    if (Node* gate = node("zoo_entrance")) gate->run(moveBy(2, {0, -1.1f * gate->contentSize().height}));
    playSound("zoo_activity_welcome_zoo");
    for (const auto& [selector, time] : OpeningAnimals)
        if (Node* animal = node(selector)) animal->run(sequence(wait(time), fadeIn(0.5f)));
    after(OpeningSeconds, [this] { createAndLoadMapLayer(); });
}

// --- the map

void ZooActivityLayer::createAndLoadMapLayer() {
    // Only the data is loaded here, without showScene, so the first scene stays on the screen
    // while the map fades in above it.
    if (!loadScene(filled(SceneFile, "scene_2"), {"zebra_1", "zebra_2", "zebra_3"})) return;
    mapNode = addScreenNode(this, MapZ);
    // Without this the fades of mapNode would not reach the pictures on it.
    mapNode->setOpacityCascades(true);
    mapNode->setOpacity(0);
    addPictureInCenter(mapNode, sceneData->bgImageSrc, 1);
    for (SceneObjectDataSchema& object : sceneData->objects) placeObject(object, mapNode);
    mapNode->run(fadeIn(FadeSeconds));
    letZebrasEscape();

    const auto showJungle = [this] { runOnMap(Searches[0].mark, fadeIn(1)); };
    play(timeline({{FadeSeconds, say("zoo_activity_map")},
                   {EscapeTime, say("zoo_activity_zebras_ran")},
                   {AllHaveArrived + 2, sequence(call(showJungle), say(Searches[0].invitation))},
                   {AllHaveArrived + 2 + Searches[0].secondsOnMap, [this] { loadSearchScene(); }}}));
}

void ZooActivityLayer::letZebrasEscape() {
    for (const auto& [selector, legs, secondsPerLeg] : Zebras) {
        Sprite* zebra = findSprite(mapNode, selector);
        const Point pen = zebra->position();
        // Each zebra starts a fifth of the screen to the right of its pen and trots in from 1.5 to
        // 3.5 seconds, so it is home before the escape at 4.5.
        zebra->setPosition(pen + Point{0.2f * visibleSize.width, 0});
        std::vector<Action> way;
        for (int leg = 0; leg < legs; ++leg) {
            Point to = shifted(EscapePath[leg]);
            // The way may leave the screen, but the child must see where it ends.
            if (leg == legs - 1) to.x = std::min(to.x, visibleSize.width - zebra->contentSize().width);
            way.push_back(trot(zebra, secondsPerLeg, to));
        }
        zebra->run(timeline(
            {{FadeSeconds, trot(zebra, 2, pen)}, {EscapeTime, sequence(way)}, {AllHaveArrived, fadeOut(FadeSeconds)}}));
    }
}

void ZooActivityLayer::runOnMap(std::string_view selector, Action action) {
    if (Node* thing = DomUtils::querySelector(mapNode, selector)) thing->run(std::move(action));
}

// --- the search

void ZooActivityLayer::loadSearchScene() {
    if (!loadSceneAndStartGamePlay(Searches[zebrasFound].scene)) return;
    // The test matches the one in makeClickable. Tapping such a zebra is the only way on, so a
    // scene without one would hold the child for good.
    const auto isSought = [](const SceneObjectDataSchema& each) { return each.name == "zebra" && each.hasClickAction; };
    if (std::ranges::none_of(sceneData->objects, isSought)) return giveUp(sceneJsonPath + " has no zebra to tap");
    // The map goes only now that the new scene stands beneath it.
    mapNode->run(fadeOut(FadeSeconds));
    prompt(FadeSeconds, "zoo_activity_find_zebra");
}

void ZooActivityLayer::onZebraFound() {
    // The first test keeps the index inside Searches. The second drops a late or repeated call:
    // after the jungle zebra is counted, scene_4 is expected while sceneData still holds scene_3,
    // so another zebra tapped there counts for nothing.
    if (zebrasFound == std::size(Searches) || sceneData->sceneId != Searches[zebrasFound].scene) return;
    runOnMap(Searches[zebrasFound].mark, fadeOut(0));
    if (++zebrasFound == std::size(Searches)) {
        // The last scene is loaded once the map is fully opaque, so the change isn't seen.
        mapNode->run(sequence(fadeIn(0.1f), call([this] { loadSavannahScene(); })));
        return;
    }
    const auto& next = Searches[zebrasFound];
    // The marks are swapped at once, while the map is still hidden.
    runOnMap(next.mark, fadeIn(0));
    mapNode->run(fadeIn(FadeSeconds));
    play(script({{1, say(next.invitation)}, {next.secondsOnMap, [this] { loadSearchScene(); }}}));
}

// --- home again

void ZooActivityLayer::loadSavannahScene() {
    if (!loadSceneAndStartGamePlay("scene_6", {"zebra_1", "zebra_2", "zebra_3", "zoo_entrance"})) return;
    mapNode->run(fadeOut(FadeSeconds));
    // The zebras appear a second after the map has faded out.
    for (const auto& zebra : Zebras) node(zebra.selector)->run(sequence(wait(2.5f), fadeIn(FadeSeconds)));
    play(script({{2.5f, say("zoo_activity_zebras_back")}, {4.5f, say("zoo_activity_goodbye")}}));
    Node* gate = node("zoo_entrance");
    const Point closed{visibleSize.width / 2, gate->contentSize().height / 2};
    gate->run(script({{6, moveTo(6, closed)}, {1, [this] { completeActivity(); }}}));
}

}  // namespace WhApp::ActivityCommon
