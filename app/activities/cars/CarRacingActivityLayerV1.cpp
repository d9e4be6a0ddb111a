/*
 * Runs one race from the traffic light to the replay button. `loadView` gives up if there is no
 * road; otherwise it builds the screen, and the last step of the light's animation calls
 * `startRace`, which sets road, traffic, taps and clock going. `updateTimeSpent` watches for the
 * end of the time or an empty tank and calls `endRace` a little later. Level and speed are static:
 * `replayActivity` moves them on before it reloads the page, and the next layer reads them while
 * it is built.
 */
#include "activities/cars/CarRacingActivityLayerV1.h"

#include "common/Navigator.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings raceSettings{.name = "CarRacingActivityLayerV1",
                                    .adId = "WHAdId_CarRacingActivity_Top",
                                    .interstitialAdId = "WHAdId_CarRacingActivity_Interstitial",
                                    .reports = Reports::None,
                                    .pageName = "CarRacingActivityLayer",
                                    .color = {84, 85, 86, 255}};
const GameRow<CarRacingActivityLayerV1> row{raceSettings.name};

const std::string LevelFile = "json/activities/car_racing_activity_v1/CarRacingActivityLayerV1Levels.json";
constexpr std::string_view replayButtonImgSrc = "activities/ships_activity/button_replay.png";
constexpr int OverlayZ = 10, ForegroundZ = 999;
constexpr float FinishingSeconds = 2.2f;
constexpr float FastestFactor = 1.5f, FactorStep = 0.1f;

struct Lamp {
    std::string_view color;
    Point shift;
    float litSeconds;
};
constexpr Lamp Lamps[] = {{"red", {-6, -7}, 2}, {"yellow", {-6, -14}, 1}, {"green", {-6, -20}, 1}};

struct LayerDataSchema {
    float speed;  // points a step
    std::vector<std::string> images;
};
using LevelDataSchema = std::vector<LayerDataSchema>;  // from front to back

std::vector<LevelDataSchema> parseLevelJson(const JsonDictionary& json) {
    std::vector<LevelDataSchema> levels;
    for (const JsonDictionary& level : json.getItems("levels")) {
        // The reference stays good while its layers are added, as `levels` itself does not grow
        // until the next round of the outer loop.
        LevelDataSchema& layers = levels.emplace_back();
        for (const JsonDictionary& layer : level.getItems("LayerData"))
            layers.push_back({layer.getItemFloatValue("speed"), layer.getStrings("images")});
    }
    return levels;
}

// Without a word that is known: any of those that a child can pick.
int getSelectedCarIndex(const std::string& carType) {
    const CarKind* kind = std::ranges::find(CarKinds, carType, &CarKind::carType);
    // The pointer difference is the index in `CarKinds`. That needs `SelectableCars` to be a view
    // into that very array; entries of a copy would give a meaningless number.
    return int((kind == std::end(CarKinds) ? &anyOf(SelectableCars) : kind) - CarKinds);
}

}  // namespace

CarRacingActivityLayerV1::CarRacingActivityLayerV1(const Url& uri)
    : CarGameLayer(raceSettings, uri), selectedCarIndex(getSelectedCarIndex(uri.getParam("params_carType"))) {}

// --- the screen

void CarRacingActivityLayerV1::loadView() {
    if (!loadParallex()) return giveUp(LevelFile + " has no road");
    loadCar();
    createFuelMeter();
    createCoinMeter(95, CarZ);
    createTrafficLight();
    animateTraficLight();
    Car::preloadFilms();
    playSound("car_race_greeting");
    reportStage(EventType::ActivityStart);
}

bool CarRacingActivityLayerV1::loadParallex() {
    constexpr std::size_t RoadLayers = 3;
    const auto levels = DataController::getInstance()->Request({.localPath = LevelFile}, parseLevelJson);
    if (!levels || levels->empty()) return false;
    // An index beyond the file falls back to its first level. With three levels in the file,
    // `currentLevel` 3 and 4 would both show level 0, yet last 75 seconds, because the duration
    // goes by `currentLevel`.
    const LevelDataSchema& layers = levels->at(currentLevel < std::ssize(*levels) ? currentLevel : 0);
    if (layers.size() < RoadLayers) return false;

    // Exactly four layers put the first one in front of the cars, as foreground. With any other
    // number the first three are road and background, and what follows them in the file is not
    // shown.
    const std::vector<int> depths = layers.size() == RoadLayers + 1
                                        ? std::vector{ForegroundZ, RoadZ, RoadZ - 1, RoadZ - 2}
                                        : std::vector{RoadZ, RoadZ - 1, RoadZ - 2};
    for (std::size_t i = 0; i < depths.size(); ++i) {
        parallaxLayers.push_back(InfiniteParallaxNodeV2::create(layers[i].images, layers[i].speed * speedFactor));
        contentNode->add(parallaxLayers.back(), depths[i]);
    }
    return true;
}

void CarRacingActivityLayerV1::loadCar() {
    racingCar = make<Car>(CarKinds[selectedCarIndex]);
    DomUtils::setSelector(racingCar, "racingCar");
    // The drop of 140 below ends 10 above the picture's centre, or 10 below it for the police car,
    // which starts 20 lower.
    racingCar->setPosition(racingCar->contentSize().center() + Point{0, selectedCarIndex == PoliceKind ? 130.f : 150});
    contentNode->add(racingCar, CarZ);
    racingCar->run(moveBy(0.8f, {0, -140}));
}

void CarRacingActivityLayerV1::createFuelMeter() {
    fuelBar = addMeter(racePicture("meter.png"), {70, 10}, 65, CarZ);
    fillFuelMeterBar();
}

void CarRacingActivityLayerV1::fillFuelMeterBar() {
    constexpr int FuelPerSegment = 10;
    fuelBar->removeChildren();
    fuelBar->reset();
    fuelBar->setItemMargin(1, 0);
    // Green above 40, yellow at exactly 40, red below.
    const Color3 color = fuel > LowFuel ? Color3::Green : fuel == LowFuel ? Color3::Yellow : Color3::Red;
    // A part of ten still gets a segment: fuel 35 draws four, for 35, 25, 15 and 5. At zero or
    // less the bar stays empty.
    for (int left = fuel; left > 0; left -= FuelPerSegment) {
        Sprite* segment = Utilities::createSprite(racePicture("fuel_bar.png"));
        segment->setColor(color);
        fuelBar->addChildToRight(segment);
    }
}

void CarRacingActivityLayerV1::createTrafficLight() {
    const std::string stand = racePicture("traffic_light/stand.png");
    trafficLight = div::create(sizeOf(stand));
    trafficLight->setPosition(300, trafficLight->contentSize().height / 2);
    addPictureInCenter(trafficLight, stand);
    contentNode->add(trafficLight, Topmost);
    for (const Lamp& lamp : Lamps) {
        Sprite* light = Utilities::createSprite(racePicture(filled("traffic_light/{0}_off.png", lamp.color)));
        DomUtils::setSelector(light, filled("{0}_light", lamp.color));
        trafficLight->addChildToTop(light);
        displace(light, lamp.shift);
    }
}

// Finds the lamps by the selectors that `createTrafficLight` gave them, so the light must be built
// first. Each call sets all three pictures, which is how the lamp lit before goes dark.
void CarRacingActivityLayerV1::toggelTraficLight(std::string_view litColor) {
    for (const Lamp& lamp : Lamps) {
        const std::string picture =
            filled("traffic_light/{0}_{1}.png", lamp.color, lamp.color == litColor ? "on" : "off");
        sprite(filled("{0}_light", lamp.color))->setTexture(racePicture(picture));
    }
}

void CarRacingActivityLayerV1::animateTraficLight() {
    std::vector<Action> steps;
    for (const Lamp& lamp : Lamps)
        steps.push_back(sequence(call([this, lamp] { toggelTraficLight(lamp.color); }), wait(lamp.litSeconds)));
    // The right edge is the distance to the left border. Divided by `RoadStep` it becomes a number
    // of steps, and `Stage::Step` turns these into the duration of the move.
    const float way = trafficLight->boundingBox().maxX();  // it is left behind with the road
    // The race begins after 2 + 1 + 1 = 4 seconds, before the light starts to move away.
    trafficLight->run(sequence(sequence(steps), call([this] { startRace(); }),
                               moveBy(way / RoadStep * Stage::Step, {-way, 0}), removeSelf()));
}

// --- the race

void CarRacingActivityLayerV1::startRace() {
    recordEvent(EventType::ActivityStart, "CarRacingActivityLayerV1Start");
    // Taps are taken from here on, so the car cannot change lanes while the light is still red.
    contentNode->onTouches({.ended = [this](const Touches&) { shiftLane(); }});
    // Read only now, as `loadCar` lets the car roll in for 0.8 seconds and the light takes four.
    // Lanes, spawn points and the finish line are all reckoned from this place of rest.
    carStartPosition = racingCar->position();
    for (InfiniteParallaxNodeV2* layer : parallaxLayers) layer->startScrolling();
    racingCar->rotateWheels();
    startTraffic();
    contentNode->every(1, "updateTimeSpentCallBack", [this] { updateTimeSpent(); });
    AudioManager::getInstance()->playBackgroundMusicFromId(std::string(RacingMusic), 1);
}

// To the lane's own place, so that quick taps never leave the car beside the road.
void CarRacingActivityLayerV1::shiftLane() {
    // The touch handler stays on `contentNode` after the end, so later taps have to be turned away
    // here.
    if (raceOver) return;
    playerLane = (playerLane + 1) % laneCount;
    racingCar->shift(carStartPosition + Point{0, laneHeight * float(playerLane)});
}

void CarRacingActivityLayerV1::updateTimeSpent() {
    // The equality holds in one tick only, so a single finish line is laid. If the tank is empty
    // in that same tick, the race counts as lost.
    const bool isTimeUp = ++timeSpent == raceDuration, isTankEmpty = fuel <= 0;
    if (!isTimeUp && !isTankEmpty) return;
    // Each spawn books the next one under this key, so dropping it ends the chain. What is already
    // on the road keeps coming for the last 2.2 seconds and can still be hit.
    contentNode->unschedule(SpawnerKey);
    after(FinishingSeconds, [this, isTankEmpty] { endRace(!isTankEmpty); });  // the first one ends the others
    if (isTimeUp) {
        addFinishline();
        recordEvent(EventType::ActivityComplete, "CarRacingActivityLayerV1Complete");
    }
    if (isTankEmpty) recordEvent(EventType::ActivityComplete, "CarRacingActivityLayerV1Failed");
}

void CarRacingActivityLayerV1::addFinishline() {
    const Point ahead{std::trunc(carStartPosition.x + visibleSize.width), 0};
    Sprite* finishLine = addPicture(contentNode, racePicture("finish_line.png"), ahead, RoadZ);
    finishLine->setAnchor(0, 0);
    contentNode->everyStep("CarRacingActivityLayerV1::moveFinishLine", [finishLine] {
        displace(finishLine, {-RoadStep * speedFactor, 0});
    });
}

void CarRacingActivityLayerV1::endRace(bool won) {
    raceOver = true;
    // Objects already met carry the other selector, so both have to be searched.
    for (std::string_view selector : {Coming, Hit})
        for (GameObjects* object : roadObjects(selector)) object->stopAllAnimations();
    contentNode->stopActions();
    // Clock, collision checks and the finish line's steps all run on `contentNode` and end
    // together here.
    contentNode->unscheduleAll();
    for (InfiniteParallaxNodeV2* layer : parallaxLayers) layer->stopScrolling();
    AudioManager::getInstance()->stopAllBackgroundAudio();

    ColorLayer* overlay = ColorLayer::create({0, 0, 0, 150});
    addPictureInCenter(overlay, racePicture(won ? "winner_cup.png" : "runner_up_cup.png"));
    overlay->setScale(0);
    overlay->run(scaleTo(0.5f, 1));
    contentNode->add(overlay, OverlayZ);
    showFireworks(overlay, 0);
    after(FireworkSeconds, [this] { showReplayButton(); });
    reportStage(EventType::ActivityComplete);
}

void CarRacingActivityLayerV1::showReplayButton() {
    div* button = addButton(contentNode, replayButtonImgSrc, visibleSize.center(), Topmost, "replayButton",
                            [this] { replayActivity(); });
    letAppear(button->children().front(), 1);  // a button that fades itself takes no taps meanwhile
}

void CarRacingActivityLayerV1::replayActivity() {
    // Level 4 is followed by 0, and each such round adds 0.1 to the speed, from 1 up to 1.5 at
    // most.
    currentLevel = (currentLevel + 1) % nLevels;
    if (currentLevel == 0) {
        speedFactor = std::min(speedFactor + FactorStep, FastestFactor);
        reportEvent(EventType::CycleComplete, {{"pageName", "CarRacingActivityV1"}});
    }
    recordEvent(EventType::ActivityStart, "CarRacingActivityLayerV1Replay");
    Navigator::reloadCurrentPage();
}

void CarRacingActivityLayerV1::onActivityExitHandle() {
    reportStage(EventType::ActivityQuit);
}

void CarRacingActivityLayerV1::reportStage(EventType event) const {
    reportEvent(event, {{"stage", std::to_string(currentLevel)}});
}

}  // namespace WhApp::ActivityCommon
