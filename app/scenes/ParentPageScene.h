// The parents' page, with the home page's music.
#pragma once

#include "common/BaseScene.h"

namespace WhApp::Scenes {

class ParentPageScene : public BaseScene {
public:
    bool init() override;
    void onEnter() override;
};

}  // namespace WhApp::Scenes
