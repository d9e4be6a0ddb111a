/*
 * Sets up the flight and plays what comes before and after the game. loadView reads the scene,
 * builds the strips, the plane and the header, and then runs one timeline: the plane comes in, the
 * pilot talks in close-up, the strips begin to scroll, the plane climbs, and the controls appear.
 * The pictures made in loadObjects are shared by all these steps, so nothing may run before it has
 * found a plane. stopPano halts the motion and the sound and leads through the outro to the replay
 * button.
 */
#include "activities/tales/aeroplane/AeroplaneActivityLayer.h"

#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings aeroplaneSettings{.name = "AeroplaneActivity",
                                         .folder = "activities/aeroplane_activity/",
                                         .reports = Reports::None,
                                         .music = {"phonics_background", 0.2f}};
// This name, not the one in the settings, is the one that ReplayUri carries.
const GameRow<AeroplaneActivityLayer> row{"AeroplaneActivityLayer"};

constexpr std::string_view SceneFile = "json/activities/aeroplane_activity/{0}.json", FirstScene = "scene1";
constexpr const char* ReplayUri = "appprotocol://page?id=ActivityPage&name=AeroplaneActivityLayer&scene=scene1";
constexpr float BackSpeed = 1.27f, MiddleSpeed = 2.2f, FrontSpeed = 5;  // points a step
constexpr float PlaneScale = 0.8f, HeaderHeight = 40, ChangeSeconds = 0.2f;
constexpr Point Cockpit{94, 62};

AeroplaneSceneDataSchema parseFlightScene(const JsonDictionary& json) {
    // The key for the front strip is singular in the file, unlike the other two.
    AeroplaneSceneDataSchema scene{.backImages = json.getStrings("backImages"),
                                   .middleImages = json.getStrings("middleImages"),
                                   .frontImages = json.getStrings("frontImage")};
    for (const JsonDictionary& object : json.getItems("objects"))
        scene.objects.push_back({.type = object.getItemStringValue("type"),
                                 .imgSrc = object.getItemStringValue("imgSrc"),
                                 .objectId = object.getItemStringValue("objectId"),
                                 .x = object.getItemFloatValue("x"),
                                 .y = object.getItemFloatValue("y"),
                                 .zIndex = object.getItemIntValue("zIndex")});
    return scene;
}

}  // namespace

AeroplaneActivityLayer::AeroplaneActivityLayer(const Url& uri) : ActivityLayer(aeroplaneSettings, uri) {}

// --- the airfield

void AeroplaneActivityLayer::loadView() {
    const std::string sceneName = uri.getParam("scene");
    // The parameter becomes part of a file path, so anything but a plain name is replaced by
    // scene1.
    sceneJsonPath = filled(SceneFile, Utilities::isPlainName(sceneName) ? sceneName : FirstScene);
    const auto scene = DataController::getInstance()->Request({.localPath = sceneJsonPath}, parseFlightScene);
    if (!scene) return giveUp(sceneJsonPath + " can't be read");
    loadPano(*scene);
    loadObjects(*scene);
    if (!plane) return giveUp(sceneJsonPath + " has no aeroplane");
    loadHeader();
    // The times depend on how long the steps last. The plane's entry takes 2 seconds and ends at
    // 3, before the pilot changes at 4; the climb takes 3 seconds from 15.5, so the controls come
    // at 18.5, when the plane is level again.
    play(timeline({{1, [this] { moveAeroplaneIn(); }},
                   {4, [this] { changeOut(); }},
                   {5, [this] { speak("aeroplane_activity_intro", 3); }},
                   {12, [this] { changeIn(); }},
                   {13.5f, [this] { movePano(); }},
                   {15.5f, [this] { moveAeroplaneToSky(); }},
                   {18.5f, [this] { loadGameControls(); }}}));
}

void AeroplaneActivityLayer::loadPano(const AeroplaneSceneDataSchema& scene) {
    // The strips are added from back to front, so the nearer ones cover the farther. The nearer a
    // strip, the faster it runs, which gives the view its depth.
    strips = {InfiniteParallaxNodeV2::create(scene.backImages, BackSpeed),
              InfiniteParallaxNodeV2::create(scene.middleImages, MiddleSpeed),
              InfiniteParallaxNodeV2::create(scene.frontImages, FrontSpeed)};
    for (Node* strip : strips) contentNode->add(strip);
}

void AeroplaneActivityLayer::loadObjects(const AeroplaneSceneDataSchema& scene) {
    for (const AeroplaneSceneObjectDataSchema& object : scene.objects) {
        Sprite* picture =
            addPicture(contentNode, object.imgSrc, shifted({object.x, object.y}), object.zIndex, object.type);
        // If several objects have this id, the last one is the plane.
        if (object.objectId == "aeroplane") plane = picture;
    }
    if (!plane) return;
    plane->setScale(PlaneScale);
    // As children of the plane, the pilot and the effects move, tilt and shrink with it. Cockpit
    // is in the plane's own points: at a scale of 0.8, its 94 become 75.2 on the screen.
    pilotInPlane = addPicture(plane, asset("char_in_plane_anim/frame_1.png"), Cockpit);
    // The first frame of each is empty.
    smokeSprite = addPictureInCenter(plane, "activities/aeroplane_activity_v2/smoke/frame_1.png");
    blastSprite = addPictureInCenter(plane, "activities/aeroplane_activity_v2/blast/frame_1.png");
    parachuteSprite = addPictureInCenter(plane, "activities/aeroplane_activity_v2/parachute/frame_1.png");

    const std::string pilot = asset("character_anim/frame_1.png");
    // The close-up belongs to the scene and not to the plane, so it stays upright and in place. It
    // is transparent until changeOut.
    pilotSpeaking = addPicture(contentNode, pilot, {visibleSize.width / 2, 30 + sizeOf(pilot).height / 2});
    pilotSpeaking->setOpacity(0);
}

void AeroplaneActivityLayer::loadHeader() {
    fuelMeter = Utilities::createSprite(asset("fuel_meter/frame_10.png"));
    Sprite* heart = Utilities::createSprite("activities/aeroplane_activity_v2/heart.png");
    const Size size = heart->contentSize();
    // The box for the count is two hearts wide, and with the heart itself it fills the three of
    // livesBox.
    livesCountBox = div::create({2 * size.width, size.height});
    div* livesBox = div::create({3 * size.width, size.height});
    livesBox->addChildToRight(heart);
    livesBox->addChildToLeft(livesCountBox);
    updateLifeCount();

    div* header = div::create({visibleSize.width, HeaderHeight});
    header->setPadding(0, 10, 0, 10);
    header->addChildToLeft(fuelMeter);
    header->addChildToRight(livesBox);
    // The header is 40 high and its middle lies 70 below the top of the screen, so 50 points stay
    // free above it.
    header->setPosition(onScreen(0.5f, 1) - Point{0, 50 + HeaderHeight / 2});
    contentNode->add(header, 1);
}

// --- before the game

void AeroplaneActivityLayer::moveAeroplaneIn() {
    // Taken before the plane moves, and cut to a whole number: 123.7 becomes 123.
    cruiseY = std::trunc(plane->position().y);
    // The bounding box includes the scale. A plane 200 wide on the screen stops with its middle at
    // 150.
    plane->run(moveTo(2, {0.75f * plane->boundingBox().width, plane->position().y}));
    runFlyingAnimation(3);
}

void AeroplaneActivityLayer::changeOut() {
    pilotInPlane->run(fadeOut(ChangeSeconds));
    pilotSpeaking->run(fadeIn(ChangeSeconds));
}

void AeroplaneActivityLayer::changeIn() {
    pilotSpeaking->run(fadeOut(ChangeSeconds));
    pilotInPlane->run(fadeIn(ChangeSeconds));
}

void AeroplaneActivityLayer::speak(const std::string& audioId, int times) {
    // The sound and the film start together, but the film's length comes from times alone: one
    // round is 7 frames of half a second, 3.5 seconds.
    playAudioFromId(audioId);
    pilotSpeaking->run(interlude(asset("character_anim/frame_{0}.png"), 1, 7, 0.5f, times));
}

void AeroplaneActivityLayer::movePano() {
    for (InfiniteParallaxNodeV2* strip : strips) strip->startScrolling();
    runFlyingAnimation();
    AudioManager::getInstance()->playBackgroundMusicFromId("aeroplane_activity_ap_sound", 0.3f);
}

void AeroplaneActivityLayer::movePanoBy(float height) {
    for (Node* strip : strips) strip->run(moveBy(2, {0, height}));
}

void AeroplaneActivityLayer::moveAeroplaneToSky() {
    // The plane returns to the point it started from. The climb is seen because the strips move by
    // FlightHeight the other way.
    tiltAndMove(-10, plane->position());
    movePanoBy(-FlightHeight);
}

// The plane shoots a little beyond the point, levels out and falls back to it.
void AeroplaneActivityLayer::tiltAndMove(float degrees, Point to) {
    // The two turns cancel out, so both must finish: if the plane's actions are stopped in
    // between, it stays tilted.
    plane->run(
        sequence(together(rotateBy(1, degrees), moveTo(1, to + Point{50, 0})), rotateBy(1, -degrees), moveTo(1, to)));
}

void AeroplaneActivityLayer::runFlyingAnimation(std::uint32_t times) {
    plane->run(repeat(times, interlude(asset("plane_in_air/frame_{0}.png"), 1, 2, SecondsPerFrame)));
}

// The pictures of the loop have a pilot of their own.
void AeroplaneActivityLayer::runRotateAnimation() {
    // The flying animation would otherwise go on changing the plane's picture during the loop.
    // This ends any other movement of the plane too.
    plane->stopActions();
    pilotInPlane->setVisible(false);
    const auto resumeFlyingAnimation = [this] {
        // The film leaves its last picture on the plane, so the usual one is put back before the
        // pilot is shown again.
        plane->setTexture(asset("plane_in_air/frame_1.png"));
        pilotInPlane->setVisible(true);
        runFlyingAnimation();
    };
    plane->run(sequence(film("activities/aeroplane_activity_v2/plane_rotate/frame_{0}.png", 1, 10, SecondsPerFrame),
                        call(resumeFlyingAnimation)));
}

// --- after it

void AeroplaneActivityLayer::stopPano() {
    for (InfiniteParallaxNodeV2* strip : strips) strip->stopScrolling();
    plane->stopActions();
    AudioManager::getInstance()->stopAllBackgroundAudio();
    changeOut();
    // The outro waits half a second, by which time the change of pilots, 0.2 seconds long, is
    // over.
    play(script({{0.5f, [this] { speak("aeroplane_activity_outro", 1); }}, {2, [this] { showReplayButton(); }}}));
}

void AeroplaneActivityLayer::showReplayButton() {
    constexpr std::string_view Picture = "common/chrome/buttons/replay_button.png";
    // Opens the page anew at scene1, whichever scene was played.
    addCornerButton(contentNode, Picture, 1, "replayButton", [this] { navigateToNextPage(ReplayUri); });
}

}  // namespace WhApp::ActivityCommon
