// Who eats what? One animal after the other is hungry, and the child taps its food among three.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

class AnimalAndFoodActivityLayer : public SceneChainActivityLayer {
public:
    explicit AnimalAndFoodActivityLayer(const Url& uri);

private:
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScene() override;

    std::string frameAnimationName;  // the animal's
};

}  // namespace WhApp::ActivityCommon
