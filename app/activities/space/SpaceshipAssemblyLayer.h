// The second screen of the space game: the child drags the parts of a rocket onto their outlines, and it takes off.
#pragma once

#include "activities/space/SpaceActivityBase.h"

namespace WhApp::ActivityCommon {

struct SpaceshipAssetObjectSchema {
    std::string imageUri;
    std::string selector;  // which a part shares with its outline
    int zIndex;
    bool isRefSprite;  // an outline
};

class SpaceshipAssemblyLayer : public SpaceActivityBase {
private:
    void loadView() override;
    void setupLayouts();
    void createReferenceSprite(const SpaceshipAssetObjectSchema& record);
    void createSolutionSprite(const SpaceshipAssetObjectSchema& record);
    void onSpaceshipPartMatched();
    void onSpaceshipAssemblyComplete();
    void launch();

    std::vector<Point> partPositions_, outlinePositions_;
    float partScale_ = 1;
    Node* workbench_ = nullptr;  // holds the outlines and the parts
    std::vector<Sprite*> outlines_;
    std::size_t partsToPlace_ = 0;
};

}  // namespace WhApp::ActivityCommon
