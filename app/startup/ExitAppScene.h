// The app's last page: it says goodbye and closes the app.
#pragma once

#include "common/BaseScene.h"

namespace WhApp::Scenes {

class ExitAppScene : public BaseScene {
public:
    static ExitAppScene* create();
    bool init() override;
};

}  // namespace WhApp::Scenes
