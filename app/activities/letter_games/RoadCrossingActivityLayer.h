// R is for rabbit, and for reindeer. Each tap takes it one strip further, over lawns, roads and rails, until it reaches
// the rainbow; the child has to wait while a car or a train is coming.
#pragma once

#include "activities/letter_games/LetterGameActivityLayer.h"

#include <deque>

namespace WhApp::ActivityCommon {

class RoadCrossingActivityLayer : public LetterGameActivityLayer {
public:
    explicit RoadCrossingActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadBackGround();
    void addPath(float y);
    void addVehicle(Sprite* path, const std::string& picture, bool drivesLeft);
    void showCharacter();
    void addChromeElements();
    void moveCharacter();
    void updateTick();
    void stopPlaying() override;

    Sprite* character_ = nullptr;
    std::deque<Sprite*> paths_;  // from the one that the animal is on
    float pathHeight_ = 0;
    float topPathY_ = 0;     // where the highest of them comes to rest
    int pathsLeft_ = 20;     // that taps may still add
    int roadCountdown_ = 3;  // paths until one has to be a road
};

}  // namespace WhApp::ActivityCommon
