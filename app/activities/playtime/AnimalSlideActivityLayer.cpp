/*
 * Loads a scene, lets the child colour its blocks and then sends a character down a path.
 * `addObject` sorts the scene's objects into pictures, clickable blocks and stops of the path;
 * `onColorBlockClicked` takes blocks out of `remainingBlocks`, and the last one starts
 * `onAllColorsFilled`. `playCounter` is static and so outlasts the layer: it picks the scene, and
 * `completeActivity` moves it on before it asks for a replay.
 */
#include "activities/playtime/AnimalSlideActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings slideSettings{
    .name = "AnimalSlideActivityLayer", .folder = "activities/animal_slide/", .color = {152, 254, 254, 255}};
const GameRow<AnimalSlideActivityLayer> row{slideSettings.name};

constexpr int setCount = 2;
constexpr float SceneWidth = 676, SlidingSpeed = 380;
constexpr std::string_view Crayons[] = {"ffd600", "0b88ff", "95f761", "ff282c"};  // from below
constexpr std::string_view CrayonSelector = "crayon_{0}";
constexpr Point StickingOut{-25, 0};

}  // namespace

AnimalSlideActivityLayer::AnimalSlideActivityLayer(const Url& uri) : ActivityLayer(slideSettings, uri) {}

void AnimalSlideActivityLayer::loadView() {
    contentNode->setAnchor(0.5f, 0.5f);
    contentNode->setPosition(visibleSize.center());
    // 676 units of the scene fill the width, so a screen 1352 wide scales it by 2. The crayons are
    // added to the layer itself and keep their size.
    contentNode->setScale(visibleSize.width / SceneWidth);
    if (!loadScene(asset("animal_slide_{0}.json", playCounter + 1))) return;
    loadBackground(sceneData->bgImageSrc);
    for (SceneObjectDataSchema& object : sceneData->objects) addObject(object);
    // Only a click on a block leads to the end of the game, so a scene without blocks could never
    // finish.
    if (remainingBlocks.empty()) return giveUp(sceneJsonPath + " has nothing to colour");
    createCrayons();
    AudioManager::getInstance()->playBackgroundMusicFromFile(sceneData->bgAudioId, 0.4f, true);
    speak(clip("voice_1"));
}

void AnimalSlideActivityLayer::addObject(SceneObjectDataSchema& object) {
    const Point place = shifted(object.position());
    // These objects aren't shown: their places are the stops of the ride, in the order of the
    // scene's list.
    if (object.objectId == "character_2" || object.objectId == "character_final") return pathPoints.push_back(place);

    Sprite* picture = Utilities::createSprite(object.imgSrc);
    Node* shown = picture;
    if (!object.colorHexCode.empty()) picture->setColor(Utilities::parseHexColor(object.colorHexCode));
    if (object.hasClickAction) {
        div* block = div::create(picture->contentSize());
        block->addChildInCenter(picture);
        block->setDivTouchEffect(DivTouchEffect::Button);
        // The handler keeps a reference into `sceneData`, whose objects must stay in place as long
        // as the block can be clicked.
        block->onClick([this, block, &object] { onColorBlockClicked(block, object); });
        remainingBlocks.insert(block);
        shown = block;
    }
    for (Node* each : {static_cast<Node*>(picture), shown}) {
        each->setScale(object.scale);
        each->setOpacity(int(object.opacity));
    }
    shown->setPosition(place);
    setObjectData(shown, object);
    contentNode->add(shown, int(object.zIndex));
}

void AnimalSlideActivityLayer::createCrayons() {
    const std::string body = asset("crayon_color_code_layer.png");
    const Size size = sizeOf(body);
    const float pitch = 1.1f * size.height;
    // The lowest of the four crayons lies 3.5 pitches below the 85% line: with a height of 40 the
    // pitch is 44, and they come 154, 110, 66 and 22 below it.
    Point place = onScreen(1, 0.85f) + Point{10 - 0.15f * size.width, (0.5f - std::size(Crayons)) * pitch};
    for (std::string_view color : Crayons) {
        div* crayon = addButton(this, body, color == currentColor ? place + StickingOut : place, 1000,
                                filled(CrayonSelector, color), [this, color] { onCrayonClicked(color); });
        crayon->children().front()->setColor(Utilities::parseHexColor(color));
        addPictureInCenter(crayon, asset("crayon_top_layer.png"));
        place.y += pitch;
    }
}

void AnimalSlideActivityLayer::onCrayonClicked(std::string_view color) {
    // Looks the crayon up by `currentColor`, so the first call moves the old one back and the
    // second, after the assignment, moves the new one out.
    auto shift = [this](Point way) {
        Node* crayon = DomUtils::querySelector(this, filled(CrayonSelector, currentColor));
        displace(crayon, way);
    };
    shift(-StickingOut);
    currentColor = color;
    shift(StickingOut);
}

void AnimalSlideActivityLayer::onColorBlockClicked(div* block, const SceneObjectDataSchema& object) {
    // The part takes the crayon's colour even if it is the wrong one; the block then stays in
    // `remainingBlocks` and can be tapped again.
    if (Node* part = node(object.name)) part->setColor(Utilities::parseHexColor(currentColor));
    // Codes are compared as text, so the scene must spell them just as `Crayons` does, in lower
    // case and without a prefix.
    if (object.colorHexCode != currentColor) {
        playAlone("negative_ding_3");
        return speak(clip("voice_2"));
    }
    block->pauseClickProcessing();
    remainingBlocks.erase(block);
    if (remainingBlocks.empty()) return onAllColorsFilled();
    speak(clip("voice_2"));
}

// --- sliding

void AnimalSlideActivityLayer::onAllColorsFilled() {
    speak("applause_youdid_1");
    for (std::string_view part : {"animal_eye", "animal_tail"}) {
        const SceneObjectDataSchema* object = sceneData->find(part);
        if (!object) continue;
        for (const AnimationSchema& animation : object->animations) runAnimation(node(part), animation);
    }
    Sprite* character = sprite("character_1");
    // Waits a second longer than the ride, or five seconds if the scene has no character.
    after(character ? moveAlongPointsAnimation(character) + 1 : 5, [this] { completeActivity(); });
}

float AnimalSlideActivityLayer::moveAlongPointsAnimation(Sprite* character) {
    character->setTexture(asset("character_2.png"));
    if (pathPoints.empty()) return 0;
    // Each leg is timed from the top, so the ride slows down towards its end.
    std::vector<Action> legs;
    // At 380 a second, stops 380 and 760 straight below the top get 1 and 2 seconds, though both
    // legs are equally long: a ride of 3 seconds.
    for (Point point : pathPoints)
        legs.push_back(moveTo(character->position().distanceTo(point) / SlidingSpeed, point));
    const Action ride = sequence(legs);
    character->run(sequence(ride, call([this, character] { character->setTexture(asset("character_3.png")); })));
    return ride.duration();
}

void AnimalSlideActivityLayer::completeActivity() {
    playCounter = (playCounter + 1) % setCount;
    // After the first slide the counter is 1 and the second follows directly; after that it is
    // back at 0, and the base class ends the activity.
    if (playCounter == 0) return ActivityLayer::completeActivity();
    report(Moment::Complete);
    replayActivity();
}

}  // namespace WhApp::ActivityCommon
