// Three machines blow balls of paint. The child catches the two colours that are asked for, they mix in the painter's
// water gun, and three squirts give a shape the new colour. There are three rounds.
#pragma once

#include "activities/kit/ActivityLayer.h"

#include <set>

namespace WhApp::ActivityCommon {

class ColorMixActivityLayer : public ActivityLayer {
public:
    explicit ColorMixActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadSecondScene();  // a round
    void dressUp(Sprite* picture, const SceneObjectDataSchema& object, std::vector<std::string>& colorsWithoutBlock);

    void spawnBubbles();
    void releaseBall(int slot, const std::string& color, float delay);
    void onBallTapped(Node* ball, const std::string& color);

    void spray();
    void endRound();
    void showReplayButton() override;

    std::string targetColor;
    std::set<std::string> pendingColors;
    int roundCount = 0, splashStage = 1;
    bool isCharacterTouchEnabled = false;
};

}  // namespace WhApp::ActivityCommon
