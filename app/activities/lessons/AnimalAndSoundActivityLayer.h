// What do the animals say? In five groups the child taps one after the other to hear its voice and its name, and then
// tells some of them by their voices.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

class AnimalAndSoundActivityLayer : public SceneChainActivityLayer {
public:
    explicit AnimalAndSoundActivityLayer(const Url& uri);

private:
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScene() override;
    void showAnimal();
    void askWhoItIs(std::string_view prompt);

    std::string animalFramesName;
};

}  // namespace WhApp::ActivityCommon
