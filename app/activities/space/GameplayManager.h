// A flight: in three lanes the ship dodges meteoroids and UFOs and collects stars, until it reaches its planet or
// has no lives left. Either way a button leads back to the planets.
#pragma once

#include "activities/space/FlightWidgets.h"
#include "activities/space/SpaceActivityBase.h"
#include "activities/space/Spaceship.h"

namespace WhApp::ActivityCommon {

class GameplayManager : public Node {
public:
    explicit GameplayManager(std::string destinationPlanet);
    bool init() override;
    void leave() override;
    void steerTowards(float x);  // by one lane

private:
    static constexpr int FlightSeconds = 25;
    static constexpr std::string_view TimerKey = "GameplayTimerTickKey", StarsKey = "StarsNodeUpdateTickKey";
    enum Depth { Space, ShipZ, ControlsZ, TopBarZ = 10000 };

    // --- GameplayManagerBackdrop.cpp
    void createBackgroundNodes();
    void createNebulaLayer();
    void createStarsLayer();
    void createPlanetNode();

    // --- GameplayManager.cpp
    void createSpaceship();
    void createNewObstacles();
    void createControls();
    void createHomeButton();
    void createWidgets();
    void scheduleTicks();
    void unscheduleTicks();
    void steer(int step);
    Point getTopOffsetPositionForObstacle(const ObstacleObject* obstacle) const;
    void recycleObstacle(ObstacleObject* obstacle);
    void disableObstacle(ObstacleObject* obstacle);
    void obstacleUpdateTick();
    void detectCollision();
    void handleCrashAnimation(ObstacleObject* obstacle);
    void loseLife();

    // --- GameplayManagerEndings.cpp
    void endFlight();
    void onGameplayTimeOver();
    void bringInDestinationPlanet();
    void showWelcomeMessage();
    void showFinalButton();
    void onUserOutOfLives();
    void displayGameoverFlyout();

    const std::string destinationPlanet_;
    Spaceship* ship_ = nullptr;
    std::vector<ObstacleObject*> obstacles_;  // one in each lane
    Node* cockpit_ = nullptr;                 // the buttons and widgets; null once the flight has ended
    HealthBar* healthBar_ = nullptr;
    StarBoard* starBoard_ = nullptr;
    bool gameplayState_ = true;  // the ship can be steered
};

}  // namespace WhApp::ActivityCommon
