// Shapes fall from the sky. The child steers a basket under them with two buttons, and a board counts the catches.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class ShapeCatchActivityLayer : public ActivityLayer {
public:
    explicit ShapeCatchActivityLayer(const Url& uri);

private:
    void loadView() override;
    void enableGameController(Node* button, float direction);
    void moveBasket(float direction);
    void spawnShapes();
    void detectCollision();

    Sprite* basket = nullptr;
    Label* caughtCountLabel = nullptr;
    int caughtShapeCount = 0;
    const Node* heldButton = nullptr;
};

}  // namespace WhApp::ActivityCommon
