// Colour after colour, the child taps all the things that have it, and they vanish from the shelves.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

class SortByColourActivityLayer : public SceneChainActivityLayer {
public:
    explicit SortByColourActivityLayer(const Url& uri);

private:
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScene() override;
    void collect(Node* thing);
    int task() const { return sceneCounter - 1; }  // 0 is the introduction

    int totalCorrectOptions = 0;
    int correctTapCount = 0;
};

}  // namespace WhApp::ActivityCommon
