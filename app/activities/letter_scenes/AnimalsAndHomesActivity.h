// A train carries three animals through the land and stops at each one's home, where the child drags it onto its
// shadow. Then the train drives off among fireworks, and the other of the two scenes begins.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "controls/interactive/InfiniteParallaxNodeV2.h"

namespace WhApp::ActivityCommon {

class AnimalsAndHomesActivity : public ActivityLayer {
public:
    explicit AnimalsAndHomesActivity(const Url& uri);

private:
    void loadView() override;
    void loadPano();
    void loadObjects();
    void playView();

    void movePano();
    void stopPano();
    void moveGround();
    void rotateTiers();

    bool onAnimalDropped(Node* animal);  // whether it is at home
    void particalExplosion(Point at);
    void driveOff();
    void startFireWork();

    const std::string sceneName;
    std::vector<InfiniteParallaxNodeV2*> panos;
    std::vector<Node*> homes;          // still empty
    std::vector<Node*> groundObjects;  // with the animals that are at home
    std::vector<Node*> animals, trainParts, tires;
    Point enginePosition;
    int animalsToPlace = 0;
};

}  // namespace WhApp::ActivityCommon
