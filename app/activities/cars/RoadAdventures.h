// A ride over the hills: the child drives a bouncy car forwards and back, makes it jump and collects coins, while other
// cars race ahead. At the flag there are fireworks, and then the other of the two levels begins.
#pragma once

#include "activities/cars/CarGameLayer.h"
#include "activities/cars/SprungCar.h"

namespace WhApp::ActivityCommon {

class RoadAdventures : public CarGameLayer {
public:
    explicit RoadAdventures(const Url& uri);
    void update(float seconds) override;

private:
    struct PassingCar {
        SprungCar car;
        bool isRacing = false;
    };

    // --- the world
    void loadView() override;
    void createBackground();
    void createRoad();
    void createCar();
    void createPassingCars();

    // --- driving
    void createButtons();
    void drive(const Node* pedal, float motorSpeed);
    void letGo(const Node* pedal);
    void jumpCar();
    void setJumpReady();
    void detectCollision();
    void detectPassingBy();
    void createDistanceLabel();
    void updateDistanceTravelled();

    // --- the end
    void completeActivity() override;
    void incrementLevelIndex();
    void replayActivity() override;

    const int currentSetIndex;
    std::shared_ptr<const RoadAdventuresLevel> level;
    b2World world{EarthGravity};
    Size worldSize;
    Node* sceneNode = nullptr;  // all that scrolls
    Node* finishIndicator = nullptr;
    std::optional<SprungCar> car;
    std::vector<PassingCar> passingCars;
    Label* distanceLabel = nullptr;
    Point startPosition;
    const Node* heldPedal = nullptr;  // the one pressed last
    bool jumpReady = true;
};

}  // namespace WhApp::ActivityCommon
