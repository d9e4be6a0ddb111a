// A race on a road of two lanes: each tap takes the car into the other one. Cars and potholes cost fuel, cans give
// some back, coins are counted. Who still has fuel when the time is up wins the cup. Five levels follow each other,
// and then begin again a little faster.
#pragma once

#include "activities/cars/CarGameLayer.h"
#include "activities/cars/RoadObjects.h"
#include "controls/interactive/InfiniteParallaxNodeV2.h"

namespace WhApp::ActivityCommon {

class CarRacingActivityLayerV1 : public CarGameLayer {
public:
    explicit CarRacingActivityLayerV1(const Url& uri);

private:
    static constexpr int nLevels = 5, laneCount = 2, FullTank = 100, LowFuel = 40;
    static constexpr float laneHeight = 75;
    static constexpr int RoadZ = 4, TrafficZ = 5, CarZ = 6;
    static constexpr std::string_view SpawnerKey = "createRoadObjectCallBack";
    static constexpr std::string_view Coming = "gameobject", Hit = "gameobject_done";  // selectors

    // --- the screen
    void loadView() override;
    bool loadParallex();
    void loadCar();
    void createFuelMeter();
    void fillFuelMeterBar();
    void createTrafficLight();
    void toggelTraficLight(std::string_view litColor);
    void animateTraficLight();

    // --- the race
    void startRace();
    void shiftLane();
    void updateTimeSpent();
    void addFinishline();
    void endRace(bool won);
    void showReplayButton() override;
    void replayActivity() override;
    void onActivityExitHandle() override;
    void reportStage(EventType event) const;

    // --- the traffic (CarRacingActivityLayerV1Traffic.cpp)
    void startTraffic();
    void createRoadObject();
    void createRoadObstacle();
    void createCurrencyCoinGroup();
    Point nextSpawnPoint(float lowered);
    void launch(GameObjects* object, Point at, int z);
    std::vector<GameObjects*> roadObjects(std::string_view selector) const;
    void detectCollision();
    void detectPassingBy();

    // These last as long as the process runs.
    static inline int currentLevel = 0;
    static inline float speedFactor = 1;

    const int selectedCarIndex;  // in `CarKinds`
    const int raceDuration = currentLevel == 0 ? 60 : 75;
    Car* racingCar = nullptr;
    Point carStartPosition;
    int playerLane = 0, fuel = FullTank, timeSpent = 0;
    bool raceOver = false;

    float spawnDelay = 3;
    int lastObstacleKind = 1, fuelCanCooldown = 2, nextSpawnLane = 1;

    std::vector<InfiniteParallaxNodeV2*> parallaxLayers;
    div *fuelBar = nullptr, *trafficLight = nullptr;
};

}  // namespace WhApp::ActivityCommon
