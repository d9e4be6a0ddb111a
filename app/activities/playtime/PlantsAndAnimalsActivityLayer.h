// How plants and animals differ: animals move about and look for food; a plant stays where it is, and makes its food
// of water and sunshine. Then the child picks out the plants, and the animals.
#pragma once

#include "activities/kit/GuidedStoryLayer.h"

namespace WhApp::ActivityCommon {

class PlantsAndAnimalsActivityLayer : public GuidedStoryLayer {
public:
    explicit PlantsAndAnimalsActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadScene1();
    void loadScene2();

    // --- who moves?
    void loadScene3();
    void hopTo(float x, int hops);
    void OnKangarooTouch();
    void loadScene4();
    void OnPlantTouch();

    // --- who eats?
    void loadScene5();
    void onCarrotTouch();
    void loadScene6();
    void OnFeedingPlant();
    void onWateringPlant();
    void showSun();

    // --- sorting
    void loadScene7();
    void loadScene8();
    void sortOut(std::string_view wanted, std::string_view others, Action task, Step done);
};

}  // namespace WhApp::ActivityCommon
