// A playground animal on a spring has lost four of its shapes. The child drags each onto its shadow, the animal rocks
// and says thank you, and the next one comes.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class SpringRideActivityLayer : public ActivityLayer {
public:
    explicit SpringRideActivityLayer(const Url& uri);

private:
    void loadView() override;
    bool loadPuzzle();
    void shapeTouchListener(Node* shape, Node* shadow);
    void rockAndThank();

    int placedShapeCount = 0;
    int animalIndex = 1;
};

}  // namespace WhApp::ActivityCommon
