// The winter splash: a lit tree, a snowman, a sleigh and falling snow.
#pragma once

#include "controls/ui/div.h"
#include "startup/Splash1Scene.h"

namespace WhApp::Scenes {

class Splash4Scene : public Splash1Scene {
public:
    // Further decorations for the finished scene.
    void animateTree();
    void loadXmasMsg();  // a greeting that writes itself

protected:
    void buildSplash() override;

private:
    void loadBg();
    void loadSnowParticals();
    void loadSceneContainer();
    void loadXmasTree();
    void loadSnowman();
    void loadSleigh();
    void loadXmasMsgV2();

    div* sceneContainer_ = nullptr;
};

}  // namespace WhApp::Scenes
