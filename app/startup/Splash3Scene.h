// The logo bird flies over mountains and grass.
#pragma once

#include "startup/Splash1Scene.h"

namespace WhApp::Scenes {

class Splash3Scene : public Splash1Scene {
protected:
    void buildSplash() override;

private:
    static Node* getMountains();
    static Node* getGrassStrip();
};

}  // namespace WhApp::Scenes
