// With Jim the child lays out the bones of five dinosaurs, puts each together to find out who it was, and colours it.
// The last one stays on the screen.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

class DinosaurActivityLayer : public SceneChainActivityLayer {
public:
    explicit DinosaurActivityLayer(const Url& uri);

private:
    void loadView() override;
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScene() override;

    void startPieces();
    void showPlaced(Node* place);
    void startColouring();
    void setTouchDinoListeners(Sprite* picture, const std::string& path);
    void chooseCrayon(int index);

    int placedPieceCount = 0;
    int selectedColorIndex = -1;
};

}  // namespace WhApp::ActivityCommon
