// Z is for zebra. A zebra waits at a crossing while the lights go round; tapped on green, it crosses the road. After
// three crossings the game is won.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class ZebraActivityLayer : public ActivityLayer {
public:
    explicit ZebraActivityLayer(const Url& uri);

private:
    void enterPage() override;
    void loadView() override;
    void toggleTrafficLight();

    void moveZebraToScene();
    void moveZebraOutOfScene();
    void walkTo(float x, std::uint32_t strides);
    void rePositionZebra();
    void complete();

    div* zebra = nullptr;
    Sprite* zebraSprite = nullptr;
    const SceneObjectDataSchema* zebraRecord = nullptr;
    Run walk;
    std::size_t lightPhase = 0;
    int crossingCount = 0;
    bool isZebraMoving = false;  // across the road
};

}  // namespace WhApp::ActivityCommon
