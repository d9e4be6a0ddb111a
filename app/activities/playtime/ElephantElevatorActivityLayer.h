// An elephant runs a lift. Each of two animals shows the floor that it wants; the child presses that button, a green
// light travels there, and another animal takes its place.
#pragma once

#include "activities/kit/ActivityLayer.h"

#include <set>

namespace WhApp::ActivityCommon {

class ElephantElevatorActivityLayer : public ActivityLayer {
public:
    explicit ElephantElevatorActivityLayer(const Url& uri);

private:
    struct Passenger {
        std::string_view name;
        Node* node;
    };

    void loadView() override;
    void openDoors();
    void addButtons(Node* panel);
    void showButtons();

    void spawnAnimal();
    int chooseDestination() const;
    void removeAnimalOnFloor();

    void onDivClick(int floor);
    void moveElevator();
    void stopWhenIdle();

    int currentFloor = 1;  // the one that is lit next
    int litFloor = 0;
    int liftDirection = 1;  // up
    std::set<int> selectedFloors;
    std::set<int> givenFloors;               // every one that an animal has wanted
    std::map<int, Passenger> animalsInLift;  // by the floor that they want
};

}  // namespace WhApp::ActivityCommon
