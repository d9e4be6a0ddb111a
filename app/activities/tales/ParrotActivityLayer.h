// A parrot flies in and asks for one or two chillies of one colour, and the child drags them to its beak. It comes
// three times, once for each colour.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class ParrotActivityLayer : public ActivityLayer {
public:
    explicit ParrotActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadSceneAndStartGamePlay();
    void dressUp(Sprite* picture, const SceneObjectDataSchema& object);
    void parrotFlyInAnimation();
    std::string request() const;  // its sound

    bool onChilliDropped(Sprite* chilli);  // whether the parrot takes it
    void onReqChilliesEaten();
    void parrotFlyOutAnimation();
    void nextTurn();

    std::vector<std::string> colourOrder;
    std::size_t currentTurn = 1;
    std::string wantedColour;
    int remainingCount = 0;
    bool chilliTouchEnabled = false;
};

}  // namespace WhApp::ActivityCommon
