// Z is for zebra crossing: one animal after the other waits at the kerb, and crosses when it is tapped while the
// vehicles have to stop.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "activities/lessons/RedLightManager.h"

namespace WhApp::ActivityCommon {

struct AnimalObjectDataSchema {
    std::string imgSrc, objectId, facing;
    Point position;  // of a child, in its animal
    std::vector<AnimalObjectDataSchema> children;
    // Its walk.
    std::vector<std::string> frames;
    float delayBetweenFrames = 0.1f;
    int repeatCount = 0;
};

class ZebraCrossingActivityLayer : public ActivityLayer {
public:
    explicit ZebraCrossingActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadNextAnimal();
    void cross(Sprite* animal, const AnimalObjectDataSchema& data);
    void refuse();
    void OnCrossingIterationComplete();
    void showReplayButton() override;

    std::shared_ptr<const std::vector<AnimalObjectDataSchema>> animals;
    RedLightManager* redLightManager = nullptr;
    int crossingCount = 0;
};

}  // namespace WhApp::ActivityCommon
