// A short film of the logo, then the splash picture with the maker's name spoken.
#pragma once

#include "startup/Splash1Scene.h"

namespace WhApp::Scenes {

class Splash5Scene : public Splash1Scene {
protected:
    void buildSplash() override;

private:
    void playAnimation();
    void loadSplash();
};

}  // namespace WhApp::Scenes
