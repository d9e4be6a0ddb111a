// What comes down the road, and what happens when the child's car meets it.
#include "activities/cars/CarRacingActivityLayerV1.h"

namespace WhApp::ActivityCommon {

namespace {

// The kinds of obstacle go on after those of the cars.
enum { MudKind = CarKindCount, WaterKind, FuelCanKind, ObstacleKindCount };

constexpr int CoinRowsInTen = 2, ObstaclesBetweenCans = 2;
constexpr float OnTheGround = 10;  // below a car's middle
constexpr float CoinGap = 5;
constexpr float PassingFrom = 280, PassingTo = 310;  // ahead of the child's car

// Each box counts as centred on its corner, so a small thing hits only once it is well under the car, and for as long
// after it has gone by.
bool rectsCollide(Rect a, Rect b) {
    return std::abs(a.x - b.x) <= (a.width + b.width) / 2 && std::abs(a.y - b.y) <= (a.height + b.height) / 2;
}

}  // namespace

void CarRacingActivityLayerV1::startTraffic() {
    contentNode->once(spawnDelay, SpawnerKey, [this] { createRoadObject(); });
    contentNode->everyStep("collisionDetectionCallBack", [this] { detectCollision(); });
    contentNode->everyStep("passingByDetectionCallBack", [this] { detectPassingBy(); });
}

// --- what comes

void CarRacingActivityLayerV1::createRoadObject() {
    contentNode->once(spawnDelay, SpawnerKey, [this] { createRoadObject(); });
    spawnDelay = anyBetween(3, 5);
    if (fuel <= LowFuel && fuelCanCooldown == 0) {
        launch(make<fuelCan>(), nextSpawnPoint(OnTheGround), TrafficZ);
        fuelCanCooldown = ObstaclesBetweenCans;
    } else if (randomBelow(10) < CoinRowsInTen) {
        createCurrencyCoinGroup();
    } else {
        createRoadObstacle();
        fuelCanCooldown = std::max(fuelCanCooldown - 1, 0);
    }
}

void CarRacingActivityLayerV1::createRoadObstacle() {
    const int kind = lastObstacleKind =
        Utilities::getUniqueRandomNumberWithInRange({lastObstacleKind, selectedCarIndex}, 0, ObstacleKindCount);
    if (kind < CarKindCount) return launch(make<Car>(CarKinds[kind]), nextSpawnPoint(0), TrafficZ);
    if (kind == FuelCanKind) return launch(make<fuelCan>(), nextSpawnPoint(OnTheGround), TrafficZ);
    const bool isMud = kind == MudKind;
    auto* pothole = make<GameObjects>(racePicture(isMud ? "mud_pothole.png" : "water_pothole.png"),
                                      GameObjectsDataSchema{.objectType = isMud ? "mudhole" : "waterhole"});
    launch(pothole, nextSpawnPoint(OnTheGround), RoadZ);
}

void CarRacingActivityLayerV1::createCurrencyCoinGroup() {
    Point at = nextSpawnPoint(OnTheGround);
    for (int left = Utilities::getRandomNumberWithinRange(3, 6); left > 0; --left) {
        auto* coin = make<CurrencyCoin>();
        launch(coin, at, TrafficZ);
        at.x += coin->contentSize().width + CoinGap;
    }
}

// Beyond the right edge, in the lanes by turns.
Point CarRacingActivityLayerV1::nextSpawnPoint(float lowered) {
    nextSpawnLane = (nextSpawnLane + 1) % laneCount;
    return {std::trunc(carStartPosition.x + visibleSize.width),
            std::trunc(carStartPosition.y - lowered) + laneHeight * float(nextSpawnLane)};
}

void CarRacingActivityLayerV1::launch(GameObjects* object, Point at, int z) {
    object->setPosition(at);
    contentNode->add(object, z);
    DomUtils::setSelector(object, Coming);
    object->start();
}

// --- meetings

std::vector<GameObjects*> CarRacingActivityLayerV1::roadObjects(std::string_view selector) const {
    std::vector<GameObjects*> objects;
    for (Node* node : DomUtils::querySelectorAll(contentNode, selector))
        objects.push_back(static_cast<GameObjects*>(node));
    return objects;
}

void CarRacingActivityLayerV1::detectCollision() {
    for (GameObjects* object : roadObjects(Coming)) {
        if (!rectsCollide(object->boundingBox(), racingCar->boundingBox())) continue;
        DomUtils::setSelector(object, Hit);
        const GameObjectsDataSchema& data = object->objectData;
        const bool isCoin = data.rewardType == "currency";
        if (isCoin) {
            updateCoinCount(coinCount + 1);
        } else {
            fuel = std::min(fuel + data.score, FullTank);
            fillFuelMeterBar();
        }
        if (data.objectType == "vehicle") {
            shiftLane();
            racingCar->run(sequence(rotateBy(0.3f, -5), rotateBy(0.3f, 5)));
        }
        return object->reactToCollision(isCoin ? coinLabel : fuelBar);  // one in each step
    }
}

void CarRacingActivityLayerV1::detectPassingBy() {
    for (GameObjects* object : roadObjects(Coming)) {
        const float ahead = object->boundingBox().x - racingCar->boundingBox().x;
        if (ahead > PassingFrom && ahead < PassingTo) object->reactToPassingBy();
    }
}

}  // namespace WhApp::ActivityCommon
