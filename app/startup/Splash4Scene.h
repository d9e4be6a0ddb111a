// The winter splash: a lit tree, a snowman, a sleigh and falling snow.
#pragma once

#include "startup/Splash1Scene.h"

namespace WhApp::Scenes {

class Splash4Scene : public Splash1Scene {
protected:
    void buildSplash() override;

private:
    void loadSnowParticals();
    void loadScene();
    void loadXmasMsg();
};

}  // namespace WhApp::Scenes
