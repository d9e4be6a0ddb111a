// The logo bird flies over mountains and grass.
#pragma once

#include "startup/Splash1Scene.h"

namespace WhApp::Scenes {

class Splash3Scene : public Splash1Scene {
protected:
    void buildSplash() override;

private:
    void addMountains(Node* parent);
    void addGrassStrip(Node* parent);
};

}  // namespace WhApp::Scenes
