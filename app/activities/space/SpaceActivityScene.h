// The space game: the child picks an astronaut, builds a rocket, and then flies to one planet after another.
#pragma once

#include "activities/space/SpaceActivityEvent.h"
#include "common/BaseScene.h"
#include "common/EndsWithApp.h"

namespace WhApp::ActivityCommon {

// Holds the one screen that is shown, and exchanges it when that asks for the next.
class SpaceActivityManager : public Node {
public:
    SpaceActivityManager();
    void onFirstEnter() override;

private:
    void OnGameLevelLoadEvent(const SpaceActivityEventArgs& arguments);
};

class SpaceActivityScene : public BaseScene {
public:
    static inline int& nPlanetsVisited = endsWithApp(0);  // flights that have ended on this visit

    SpaceActivityScene();
    void leave() override;
};

}  // namespace WhApp::ActivityCommon
