/*
 * Drives the car through the scenes on the road and holds the tools that the workshop scenes build
 * on. Control passes from scene to scene by timers and taps: each scene loads its file, puts the
 * car together with loadVehicleParts, and schedules the next one only if loading succeeded. carSet
 * picks the folder, the design and the paints for the whole game, and colorName keeps the chosen
 * colour from scene to scene. In the workshop, showWorkshop hides rings and tools,
 * buttonClickListener arms an icon, its tap leads to bringOut, and putAway ends the tool's use.
 */
#include "activities/everyday/car_care/CarV2ActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings carSettings{.name = "CarV2ActivityLayer", .folder = "activities/car_activity/", .contentZ = 0};
const GameRow<CarV2ActivityLayer> row{carSettings.name};

// These are layers within the car. The gaps leave room between them, and the old paint of the
// spraying scene has to fit between BodyZ and OverBodyZ.
constexpr int UnderBodyZ = 100, BodyZ = 150, OverBodyZ = 200, TankZ = 300;

// Each row fits the pictures of one car. A frontTyre of 1.1 with a tyre 100 wide puts its centre
// 110 from the car's left end; backTyre is measured the same way from the right end.
struct Design {
    float frontTyre, backTyre;  // from the car's ends, in tyres
    Point tank;                 // shares of the car
    int tyreZ = UnderBodyZ;
    float bodyRaised = 0;  // a share of its height
};
// The row for a car is carSet - 1. The second car wears its tyres outside the body, and the fourth
// has its body raised.
constexpr Design Designs[] = {{1.1f, 1, {0.8f, 0.5f}},
                              {0.8f, 0.95f, {0.8f, 0.56f}, OverBodyZ},
                              {0.85f, 1.05f, {0.8f, 0.54f}},
                              {0.85f, 1.05f, {0.685f, 0.58f}, UnderBodyZ, 0.105f},
                              {1, 1.25f, {0.8f, 0.5f}}};

constexpr float HalfTurnSeconds = 0.4f;
constexpr std::string_view Character = "character_animation_1";

void setX(Node* node, float x) {
    node->setPosition(x, node->position().y);
}

}  // namespace

CarV2ActivityLayer::CarV2ActivityLayer(const Url& uri) : ActivityLayer(carSettings, uri) {}

void CarV2ActivityLayer::loadView() {
    // Chosen before any scene loads, because carAsset builds its paths from it. It must stay
    // within 1 to 5, since the tables are read at carSet - 1 without a check.
    carSet = Utilities::getRandomNumberWithinRange(1, std::ssize(Designs) + 1);
    loadFirstScene();
}

// --- driving

void CarV2ActivityLayer::loadFirstScene() {
    if (!loadSceneFile(1, {"car_base"})) return;
    // The seconds for a screen's width fall from 6 to 4.5 to 3, so nearer strips pass faster and
    // the view gains depth.
    scrollBackground(sceneData->bgImageSrc, 6, 4);
    for (SceneObjectDataSchema& object : sceneData->objects) {
        if (object.objectId == "screen_1_mg")
            scrollBackground(object.imgSrc, 4.5f, 6);
        else if (object.objectId == "screen_1_fg")
            scrollBackground(object.imgSrc, 3, 4);
        else
            placeObject(object, contentNode);
    }
    if (!loadVehicleParts(Muddying)) return;

    // The goal lies three quarters of a car's length beyond the left edge, so the car is out of
    // sight when the ride ends. The seconds returned time the mud films and the next scene.
    const float seconds = carMoveIn(-0.75f * node("car_base")->contentSize().width, 0.2f);
    // Three frames of a quarter each fill three quarters of the ride: in a ride of 6 seconds the
    // film is over at 4.5, and the car leaves the screen fully muddy.
    node("car_mud")->run(film(carAsset("car_mud_animation/car_mud_{0}.png"), 1, 3, seconds / 4));
    for (auto mud : {"tyre_mud_1", "tyre_mud_2"})
        node(mud)->run(film(carAsset("tyre_mud_animation/tyre_mud_{0}.png"), 1, 3, seconds / 4));
    playSound(clip("car_on_mud_road"));
    after(seconds + 0.5f, [this] { loadSecondScene(); });
}

// The picture passes by, a screen's width in so many seconds. With the nearest strip comes a stretch of road.
void CarV2ActivityLayer::scrollBackground(const std::string& path, float seconds, int count) {
    auto addPassing = [&](const std::string& picture, float toTheLeft, int z) {
        addPicture(contentNode, picture, visibleSize.center() - Point{toTheLeft, 0}, z)
            ->run(forever(moveBy(seconds, {visibleSize.width, 0})));
    };
    // The copies lie end to end to the left and drift right without ever wrapping, so count limits
    // how long the strip lasts. Four pictures as wide as the screen, at 3 seconds each, cover it
    // for 9 seconds.
    for (int i = 0; i < count; ++i) addPassing(path, float(i) * sizeOf(path).width, 0);
    if (path != asset("screens/screen_1_fg.png")) return;
    const std::string road = asset("screens/road.png");
    addPassing(road, float(count - 1) * sizeOf(road).width + 1, 4);
}

void CarV2ActivityLayer::loadSecondScene() {
    if (!loadSceneFile(2, {"car_base"})) return;
    showScene();
    if (!loadVehicleParts(Arriving)) return;
    // The car stops with its right end at the right edge of the screen. It starts half a screen
    // further right and at a sixth of a screen a second takes 3 seconds, which leaves 5 of the 8
    // before the next scene.
    const float stop = visibleSize.width - node("car_base")->contentSize().width / 2;
    setX(node("car_base"), stop + visibleSize.width / 2);
    carMoveIn(stop, 0.5f / 3);
    after(8, [this] { loadThirdScene(); });
}

void CarV2ActivityLayer::loadSixthScene() {
    if (!loadSceneFile(2, {"car_base"})) return;
    showScene();
    if (!loadVehicleParts(Leaving)) return;
    // loadVehicleParts puts mud on the car at this stage too, so it has to come off before the car
    // is seen driving.
    removeMud();
    const float length = node("car_base")->contentSize().width;
    setX(node("car_base"), visibleSize.width - 0.45f * length);
    after(3, [this, length] {
        playSound(clip("car_on_road"));
        // The activity ends 2 seconds after the car is gone, as carMoveIn answers how long its
        // drive takes.
        after(carMoveIn(-length, 0.25f) + 2, [this] { completeActivity(); });
    });
}

// To the left, at a speed in screens a second.
float CarV2ActivityLayer::carMoveIn(float toX, float speed) {
    Node* car = node("car_base");
    // A car already at or left of toX gets a way of 0, so it stays put and the answer is 0
    // seconds. From 1200 to 200 on a screen 1000 wide, at 0.2 screens a second, the drive takes
    // 1000 / 200 = 5 seconds.
    const float way = std::max(0.f, car->position().x - toX), seconds = way / (speed * visibleSize.width);
    car->run(moveBy(seconds, {-way, 0}));
    // Only whole half turns are made: 5 / 0.4 = 12.5 becomes 12, and the wheels stop 0.2 seconds
    // before the car.
    const Action spin = repeat(std::uint32_t(seconds / HalfTurnSeconds), rotateBy(HalfTurnSeconds, -180));
    // The tyres' mud is gone by the time the car leaves, hence the check for missing nodes.
    for (auto name : {"tyre_1", "tyre_2", "tyre_mud_1", "tyre_mud_2"})
        if (Node* tyre = node(name)) tyre->run(spin);
    return seconds;
}

// --- the car

// On the road the scene's file has placed it; in the workshop its own file does.
bool CarV2ActivityLayer::loadVehicleParts(Stage stage) {
    // The comparison relies on the order of Stage: Muddying and Arriving come before Washing. A
    // new stage has to be placed with this in mind.
    if (stage < Washing || stage == Leaving) {
        sprite("car_base")->setTexture(carAsset("car_base.png"));
    } else {
        // This puts the car's own file into sceneData, so a scene's own objects must have been
        // shown before loadVehicleParts is called.
        if (!loadScene(asset("car_{0}_assets.json", carSet), {"car_base"})) return false;
        for (SceneObjectDataSchema& object : sceneData->objects) {
            // The car's file names pictures relative to the folder of its set, so the folder is
            // put in front before they are placed.
            object.imgSrc = carAsset(object.imgSrc);
            if (stage != Fuelling || object.objectId == "car_base") placeObject(object, contentNode);
        }
    }
    loadCarBody();
    // For fuelling, the car is just its base and body, without tyres or mud. removeMud must not
    // follow this stage, as it expects its nodes to exist.
    if (stage == Fuelling) return true;
    // The mud goes on at full strength at every other stage; scenes with a clean car call
    // removeMud right afterwards.
    addPictureInCenter(node("car_base"), carAsset("car_mud_animation/car_mud_3.png"), OverBodyZ, "car_mud");
    loadCarTyres(carAsset("tyre.png"), "tyre_{0}");
    loadCarTyres(carAsset(filled("tyre_mud_animation/tyre_mud_{0}.png", stage == Muddying ? 1 : 3)), "tyre_mud_{0}");
    return true;
}

// colorName doubles as the name of a picture in the car's folder. Because the body is built anew
// from it in each scene, a colour chosen in the paint scene lasts to the end.
void CarV2ActivityLayer::loadCarBody() {
    Sprite* body = addPictureInCenter(node("car_base"), carAsset(colorName + ".png"), BodyZ, "body");
    nudge(body, 0, Designs[carSet - 1].bodyRaised);
}

// Serves clean tyres and their mud alike, so the two lie on top of each other. With a car 800
// wide, tyres 100 wide and the first design, the centres are at 110 and 700, and half the tyre's
// height sets them on the car's lower edge.
void CarV2ActivityLayer::loadCarTyres(const std::string& picture, std::string_view selector) {
    const Design& design = Designs[carSet - 1];
    Node* car = node("car_base");
    const auto [width, height] = sizeOf(picture);
    addPicture(car, picture, {design.frontTyre * width, height / 2}, design.tyreZ, filled(selector, 1));
    addPicture(car, picture, {car->contentSize().width - design.backTyre * width, height / 2}, design.tyreZ,
               filled(selector, 2));
}

void CarV2ActivityLayer::loadFuelTank() {
    Node* car = node("car_base");
    const Point place = Designs[carSet - 1].tank;
    addPicture(car, asset("fuel_tank_open.png"), shareOf(car, place.x, place.y), TankZ, "fuel_tank_open");
}

// Expects all three nodes, so it may run once after loadVehicleParts has added them.
void CarV2ActivityLayer::removeMud() {
    for (auto mud : {"car_mud", "tyre_mud_1", "tyre_mud_2"}) node(mud)->remove();
}

// --- what the workshop's scenes share

bool CarV2ActivityLayer::loadSceneFile(int number, const Names& neededObjects) {
    return loadScene(asset("car_activity_scene_{0}.json", number), neededObjects);
}

// The mechanic stands at the left edge and the icons at the right; the tools come later.
bool CarV2ActivityLayer::showWorkshop(int number, const Names& icons, const Names& hiddenIcons, const Names& tools) {
    Names needed = {Character, "platform"};
    // Every name used below is asked for here, because the nodes are then used without a check for
    // null.
    for (const Names& names : {icons, hiddenIcons, tools}) needed.insert(needed.end(), names.begin(), names.end());
    if (!loadSceneFile(number, needed)) return false;
    showScene();
    setX(node(Character), 0.45f * node(Character)->contentSize().width);
    // A ring and its icon follow the same rule, 0.6 of their own width from the right edge, so
    // that the ring surrounds the icon.
    for (const Names& names : {icons, hiddenIcons})
        for (std::string_view name : names)
            setX(node(name), visibleSize.width - 0.6f * node(name)->contentSize().width);
    for (const Names& names : {hiddenIcons, tools})
        for (std::string_view name : names) node(name)->setVisible(false);
    return true;
}

void CarV2ActivityLayer::announce(std::string_view task) {
    speak(clip(task));
    characterAnimation(8, 1);
}

void CarV2ActivityLayer::cheer() {
    speak(clip("yay_did_great"));
    characterAnimation(12, 8);
}

void CarV2ActivityLayer::characterAnimation(int frameCount, int firstFrame) {
    // The gesture still running is stopped first; otherwise two films would change the character's
    // picture in turn.
    node(Character)->stopActions();
    executeFrameAnimation(node(Character), asset("character_animation/character_animation_{0}.png"), frameCount, 2,
                          0.2f, firstFrame);
}

void CarV2ActivityLayer::platformAnimation(float direction) {
    const Point way{0, direction * 0.15f * visibleSize.height};
    for (Node* lifted : {node("platform"), node("car_base")}) {
        // Going up, both are first lowered by the way and then rise to their laid-out place. On a
        // screen 800 high they start 120 lower. Going down, they leave from where they are and
        // stay low.
        if (direction > 0) displace(lifted, -way);
        lifted->run(moveBy(2.5f, way));
    }
}

// The ring shows that it is this icon's turn.
void CarV2ActivityLayer::buttonClickListener(std::string_view icon, std::string_view ring, Step bringOutTool) {
    node(ring)->setVisible(true);
    // The same icon may be armed again before it is tapped, as when the child picks another
    // colour. Clearing the old listener keeps one tap from bringing the tool out twice.
    node(icon)->removeListeners();
    onTapOnce(node(icon), [=, this] {
        node(ring)->setVisible(false);
        (this->*bringOutTool)();
    });
}

void CarV2ActivityLayer::bringOut(std::string_view name, std::string_view filmName, std::string_view task, Drag drag) {
    Sprite* tool = sprite(name);
    tool->setVisible(true);
    announce(task);
    if (!filmName.empty()) {
        const std::string frames = asset("{0}/{1}_{2}.png", filmName, filmName, "{0}");
        // The caller's handler is copied into the capture before drag.began is replaced, so the
        // new handler can call it without calling itself. Frames 2 to 4 play while the tool is
        // held, and frame 1 is its picture at rest.
        drag.began = [=, began = drag.began](const Touch& touch) {
            loopFilm(tool, frames, 2, 4, 0.3f);
            if (began) began(touch);
        };
        drag.missed = [=, missed = drag.missed] {
            tool->stopActions();
            tool->setTexture(filled(frames, 1));
            if (missed) missed();
        };
    }
    drag.goesHome = false;
    onDrag(tool, std::move(drag));
}

// The node stays in the scene, hidden and without listeners, so bringOut or a later touch can show
// it again.
void CarV2ActivityLayer::putAway(std::string_view name) {
    Node* tool = node(name);
    tool->removeListeners();
    tool->stopActions();
    tool->setVisible(false);
}

}  // namespace WhApp::ActivityCommon
