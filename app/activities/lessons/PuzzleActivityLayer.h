// Jigsaws of ten animals, in a shuffled order and without an end: the child drags each piece onto its place.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

class PuzzleActivityLayer : public SceneChainActivityLayer {
public:
    explicit PuzzleActivityLayer(const Url& uri);

private:
    void loadView() override;
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScene() override;
    void showPlaced(Node* place);
    void showCompleteAnimal();
    void completeActivity() override;

    std::vector<std::string> animalQueue;
    std::string currentAnimal;
    int shapeCount = 0, placedShapeCount = 0;
};

}  // namespace WhApp::ActivityCommon
