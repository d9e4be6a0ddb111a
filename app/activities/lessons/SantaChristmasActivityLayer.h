// Santa's Christmas Eve in eight scenes. The child finds his reindeer and the parts of his buggy, puts them together,
// and off he flies with the presents.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class SantaChristmasActivityLayer : public ActivityLayer {
public:
    explicit SantaChristmasActivityLayer(const Url& uri);

private:
    void loadView() override;  // the next scene
    void startPuzzle();
    void pieceTouchListener(Node* piece, Node* outline);
    void puzzleTouchListener(Node* piece, Sprite* outline, std::string_view picture);
    void countShape();

    int sceneNumber = 0;
    int placedShapeCount = 0;
};

}  // namespace WhApp::ActivityCommon
