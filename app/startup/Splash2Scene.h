// The default splash: the logo bird in a wide sky.
#pragma once

#include "startup/Splash1Scene.h"

namespace WhApp::Scenes {

class Splash2Scene : public Splash1Scene {
protected:
    void buildSplash() override;
};

}  // namespace WhApp::Scenes
