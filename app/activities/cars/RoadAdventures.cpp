/*
 * Runs a ride with a sprung car over a road of physics bodies. `loadView` checks the level and
 * then builds scenery, road, cars and controls; `update` steps the world, while timers look for
 * coins, cars to overtake and the distance. `updateDistanceTravelled` also notices the finish and
 * calls `completeActivity`, which halts the ride, stores the next level's index and books the
 * replay. Level and coins reach the next page by different ways: the index through the stored key,
 * the coins through `savedCoinCount`.
 */
#include "activities/cars/RoadAdventures.h"

#include "common/EndsWithApp.h"
#include "controls/dialogs/WhLabel.h"
#include "kit/Turns.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings rideSettings{.name = "RoadAdventures", .reports = Reports::None};
const GameRow<RoadAdventures> row{rideSettings.name};

constexpr std::string_view LevelFile = "json/activities/car_racing_physics/car_racing_level_{0}.json";
constexpr std::string_view ArrowPicture = "common/chrome/buttons/skip_button.png";
constexpr std::string_view CurrentGameLevelIndexKey = "CarRacing_CurrentGameLevelIndexKey";
constexpr std::string_view collisionCheckKey = "collision_check", DistanceCheckKey = "updateDistanceTravelled";
constexpr int levelCount = 2;
constexpr float LongestRide = 100000;
constexpr int RoadZ = 6, MeterZ = 600, FlagZ = 7000, ControlsZ = 10000;

constexpr SprungCar::Build OwnCar{1, {-35, -13}, {30, -13}, 100, "carSprite"};
constexpr SprungCar::Build OtherCar{0.8f, {-28, -11.6f}, {24, -11.6f}, 10, "passingCar"};
constexpr float OtherCarsAt[] = {0.8f, 2.5f, 4, 5.5f, 7};  // in the world's width, divided by the kinds of road piece
constexpr float forwardMotorSpeed = -30, reverseMotorSpeed = 28, MotorTorque = 28;

constexpr float ButtonY = 27;  // above the handle of the suggestions, and clear of the home button
constexpr float JumpRestSeconds = 1.5f, FadeSeconds = 0.5f;
constexpr float CoinOverlap = 20;  // percent of the car
constexpr int CoinValue = 2;
constexpr float RacesWithin = 200, FlagBeforeEnd = 70, FinishesWithin = 100, ReplaySeconds = 8;

int& savedCoinCount = endsWithApp(0);  // handed to the page of the next level

}  // namespace

RoadAdventures::RoadAdventures(const Url& uri)
    : CarGameLayer(rideSettings, uri), currentSetIndex(resumeIndex(CurrentGameLevelIndexKey, levelCount)) {
    // Takes the coins over and leaves 0 behind, so they are handed on once. `createCoinMeter` then
    // shows this count.
    coinCount = std::exchange(savedCoinCount, 0);
}

// --- the world

void RoadAdventures::loadView() {
    const std::string path = filled(LevelFile, currentSetIndex);
    level = loadCarRacingLevelJson(path);
    // Checked before anything is built: `createPassingCars` divides by `nRoadParts`, and without a
    // round there would be no road.
    if (!level || level->nRoadParts < 1 || level->sceneRepeatTimes < 1) return giveUp(path + " has no road");
    worldSize = {level->sceneWidth * float(level->sceneRepeatTimes), visibleSize.height};
    // Bounds the length of what gets built: a scene 5000 wide may be repeated 20 times, but not
    // 21.
    if (worldSize.width <= 0 || worldSize.width > LongestRide) return giveUp(path + " has no sensible width");
    if (!shapes().load(level->roadPlist)) return giveUp({});  // the log has told

    addEdges(createBody(world, b2_staticBody), worldSize);
    sceneNode = Node::create();
    contentNode->add(sceneNode);
    createBackground();
    createRoad();
    createCar();
    createPassingCars();
    createButtons();
    createCoinMeter(90, MeterZ);

    // `update` uses the car and the finish flag, so both must exist before updates are asked for.
    wantUpdates();
    after(0.5f, [this] { createDistanceLabel(); });
    every(0.05f, collisionCheckKey, [this] { detectCollision(); });
    every(0.1f, "passingByDetectionCallBack", [this] { detectPassingBy(); });
    playSound("road_adventures_greeting");
}

// Each round of scenery begins at the right edge of the one before.
void RoadAdventures::createBackground() {
    float offset = 0;
    for (int pass = 1; pass <= level->sceneRepeatTimes; ++pass) {
        float maxRight = 0;
        for (const CarRacingObjectList& object : level->objectList) {
            if (!object.isVisible) continue;
            Sprite* thing = addPicture(sceneNode, object.imgSrc, {offset + object.x, object.y}, object.zIndex);
            // The round's number keeps the names of repeated things apart.
            thing->setName(object.objectId + std::to_string(pass));
            // Reckoned without `offset`, from the middle of the picture: a thing at 1900 that is
            // 200 wide ends at 2000, and what stands at 100 in the next round then comes to 2100.
            // Invisible things do not count.
            maxRight = std::max(maxRight, object.x + thing->boundingBox().width / 2);
            if (object.type != "coin" || level->nCoinFrames < 1) continue;
            DomUtils::setSelector(thing, "coin");
            loopFilm(thing, level->coinImgFormat, 0, level->nCoinFrames - 1, 0.1f);
        }
        offset += maxRight;
    }
}

void RoadAdventures::createRoad() {
    float offset = 0;
    for (int i = 0; i < level->sceneRepeatTimes * level->nRoadParts; ++i) {
        // Parts are numbered from 1. Three parts in two rounds give 1, 2, 3, 1, 2, 3.
        const int part = i % level->nRoadParts + 1;
        const std::string shape = filled("road_{0}", part), picture = filled(level->roadImgFormat, part);
        const Size size = sizeOf(picture);
        Sprite* piece = addPicture(sceneNode, picture, size.center() + Point{offset, 0}, RoadZ);
        // The picture takes its anchor from the same shape as the fixtures, so that what is seen
        // and what is driven on lie together. Changing one without the other would part them.
        piece->setAnchor(shapes().anchorPoint(shape));
        shapes().addFixtures(createBody(world, b2_staticBody, piece->position(), piece), shape);
        // Each piece moves the next by its own width, so they join edge to edge even if the widths
        // differ.
        offset += size.width;
    }
    finishIndicator = addPicture(sceneNode, level->finishIndicatorImg,
                                 {offset - FlagBeforeEnd, level->finishIndicatorPosY}, FlagZ, "finishIndicator");
    finishIndicator->setScale(0.15f);
}

void RoadAdventures::createCar() {
    Node* chassis = car.emplace(world, sceneNode, *level, OwnCar, onScreen(0.25f, 0.5f)).chassis();
    addPicture(chassis, level->carGuardBackImg, shareOf(chassis, 0.02f, 0.1f))->setAnchor(0, 0);
    addPicture(chassis, level->carGuardFrontImg, shareOf(chassis, 0.796f, 0.05f))->setAnchor(0.5f, 0);
    // Just `sceneNode` is moved to follow the car. Pedals, meters and the distance hang on
    // `contentNode` and so keep their place on the screen.
    sceneNode->run(follow(chassis, {{}, worldSize}, {-0.25f * visibleSize.width, 0}));
}

void RoadAdventures::createPassingCars() {
    for (float place : OtherCarsAt) {
        // With 10 kinds of piece and a world 10000 wide, 0.8 gives 800 and 7 gives 7000.
        const Point at{place * worldSize.width / float(level->nRoadParts), 0.6f * visibleSize.height};
        passingCars.push_back({SprungCar(world, sceneNode, *level, OtherCar, at)});
        // Negative speeds drive forward. These cars dawdle at -15 until `detectPassingBy` sends
        // them off at -60.
        passingCars.back().car.drive(0.5f * forwardMotorSpeed, 0.9f * MotorTorque);
    }
}

void RoadAdventures::update(float seconds) {
    car->getUpIfOverturned(seconds);
    for (PassingCar& other : passingCars) {
        other.car.getUpIfOverturned(seconds);
        // With their motors running they would climb the world's end and fall on each other.
        if (other.car.chassis()->position().x > finishIndicator->position().x) other.car.park();
    }
    stepWorld(world, seconds);
}

// --- driving

void RoadAdventures::createButtons() {
    const auto addArrow = [this](float share, float rotation, std::string_view selector) {
        const Point at{share * visibleSize.width, ButtonY};
        Sprite* arrow = addPicture(contentNode, ArrowPicture, at, ControlsZ, selector);
        arrow->setRotation(rotation);
        return arrow;
    };
    // Captures by value, because the handlers inside run long after this method has returned.
    const auto addPedal = [=, this](float share, float rotation, std::string_view selector, float speed) {
        Sprite* pedal = addArrow(share, rotation, selector);
        // Until the finger lifts, wherever it has slid to.
        onDrag(pedal, {.follows = [] { return false; },
                       .began = [=, this](const Touch&) { drive(pedal, speed); },
                       .released = [=, this] { letGo(pedal); }});
        return pedal;
    };
    addPedal(0.15f, 180, "revButton", reverseMotorSpeed)->setName("reverseButton");
    addPedal(0.3f, 0, "accButton", forwardMotorSpeed)->setName("acceleratorButton");
    onTap(addArrow(0.5f, -90, "jumpButton"), [this] { jumpCar(); }, {.when = Tap::ReleasedAnywhere});
}

void RoadAdventures::drive(const Node* pedal, float motorSpeed) {
    heldPedal = pedal;
    car->drive(motorSpeed, MotorTorque);
    // An exact comparison will do, as the pedal hands on this same constant. The reverse pedal
    // starts no music.
    if (motorSpeed == forwardMotorSpeed)
        AudioManager::getInstance()->playBackgroundMusicFromId(std::string(RacingMusic), 1);
}

void RoadAdventures::letGo(const Node* pedal) {
    // The pedal pressed last counts. If reverse is pressed while the accelerator is held, lifting
    // the accelerator changes nothing and the car goes on backwards.
    if (heldPedal != pedal) return;
    AudioManager::getInstance()->stopAllBackgroundAudio();
    car->roll();
}

void RoadAdventures::jumpCar() {
    // Reads the flag and clears it in one go, so further taps do nothing until `setJumpReady` sets
    // it again 1.5 seconds later.
    if (!std::exchange(jumpReady, false)) return;
    car->jump();
    node("jumpButton")->run(fadeOut(FadeSeconds));
    after(JumpRestSeconds, [this] { setJumpReady(); });
}

void RoadAdventures::setJumpReady() {
    node("jumpButton")->run(fadeIn(FadeSeconds));
    jumpReady = true;
}

void RoadAdventures::detectCollision() {
    constexpr float FlightSeconds = 0.8f;
    for (Node* coin : DomUtils::querySelectorAll(sceneNode, "coin")) {
        if (DomUtils::spriteSrcOverlapPercentage(car->chassis(), coin) < CoinOverlap) continue;
        // Renamed at once, because the coin flies for 0.8 seconds and this check comes every 0.05:
        // under its old selector it could be counted again and again.
        DomUtils::setSelector(coin, "coin_collected");
        // Ends the film that `createBackground` started. It has to come before the flight, which
        // it would otherwise stop as well.
        coin->stopActions();
        coin->run(sequence(together(moveBy(FlightSeconds, {100, 100}), scaleTo(FlightSeconds, 0)), removeSelf()));
        playSound("effect_coin_collect");
        updateCoinCount(coinCount + CoinValue);
    }
}

void RoadAdventures::detectPassingBy() {
    for (auto& [other, isRacing] : passingCars) {
        // The difference is negative for a car behind the child's, so one that has already been
        // passed starts to race too. `isRacing` lets each start once.
        if (isRacing || other.chassis()->boundingBox().x - car->chassis()->boundingBox().x > RacesWithin) continue;
        isRacing = true;
        other.drive(2 * forwardMotorSpeed, 2 * MotorTorque);
        playSound("effect_car_passing_by");
    }
}

void RoadAdventures::createDistanceLabel() {
    // Taken when the label is made, half a second into the ride; what the car moved before that is
    // not counted.
    startPosition = car->chassis()->position();
    distanceLabel = WhLabel::createQuizTextLabel("0000.0", 13);
    distanceLabel->setColor(Color3::Black);
    DomUtils::setSelector(distanceLabel, "distanceLabel");
    // The placeholder's size fixes the label's place once, with room for a reading of about that
    // length.
    const Size size = distanceLabel->contentSize();
    distanceLabel->setPosition(onScreen(1, 0.05f) + Point{-1.1f * size.width, size.height});
    contentNode->add(distanceLabel, ControlsZ);
    every(1, DistanceCheckKey, [this] { updateDistanceTravelled(); });
}

void RoadAdventures::updateDistanceTravelled() {
    // Measured in a straight line from the start, so driving back lowers it. The rounding below
    // goes up to hundredths: 12.341 becomes 12.35.
    const double meters = startPosition.distanceTo(car->chassis()->position()) / PointsPerMeter;
    distanceLabel->setText(Utilities::ftos(float(std::ceil(meters * 100) / 100)));
    // Looked at once a second, so the car may have passed the flag by then; the difference is
    // negative in that case and still counts as finished.
    if (finishIndicator->boundingBox().x - car->chassis()->boundingBox().x <= FinishesWithin) completeActivity();
}

// --- the end

void RoadAdventures::completeActivity() {
    unschedule(collisionCheckKey);
    // Without this the check would find the car at the flag every second and complete the ride
    // again.
    unschedule(DistanceCheckKey);
    wantUpdates(false);
    incrementLevelIndex();
    showFireworks(contentNode, ControlsZ);
    // Eight seconds leave room for the six of the fireworks.
    after(ReplaySeconds, [this] { replayActivity(); });
}

void RoadAdventures::incrementLevelIndex() {
    Instrumentation::getInstance()->logFBAEvent(
        EventType::ActivityComplete, {{"context", filled("car_racing_physics_stage_{0}_complete", currentSetIndex)}});
    // Only the stored index moves on, 0 to 1 and 1 back to 0. `currentSetIndex` remains that of
    // the level just finished.
    storeIndex(CurrentGameLevelIndexKey, (currentSetIndex + 1) % levelCount);
}

void RoadAdventures::replayActivity() {
    // Saved before the replay begins, since the next page's constructor collects it.
    savedCoinCount = coinCount;
    CarGameLayer::replayActivity();
}

}  // namespace WhApp::ActivityCommon
