// The three little pigs. The child builds each pig's hut by tapping its parts; then the wolf comes and blows.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class HutActivityLayer : public ActivityLayer {
public:
    explicit HutActivityLayer(const Url& uri);

private:
    void loadView() override { loadFirstScene(); }

    // --- the scenes
    void loadFirstScene();
    void loadHutScene(int number);  // 2 to 4
    void loadFifthScene();
    bool showSceneFile(int number, const std::vector<std::string_view>& neededObjects);
    void showReplayButton() override;

    // --- building
    void showClickableItem();
    void materialTouchListener(Node* material);
    void placePart();
    void sceneEndGameplay();

    // --- the wolf
    void wolfAction();
    void wolfBlows(int puffs);
    void hutItemsFlyAway();

    // --- walking
    void pigMoveIn(std::string_view pig);
    void sceneMoveIn(std::string_view walker);
    void pigMoveOut(std::string_view walker);
    void pigMoveFrameAnim(std::string_view walker, float seconds);

    int sceneNumber = 1;
    int placedPartCount = 0;
};

}  // namespace WhApp::ActivityCommon
