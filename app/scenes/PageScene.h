// The home page's scene, with its music.
#pragma once

#include "common/BaseScene.h"

namespace WhApp::Page {
class HomePageLayer;
}

namespace WhApp::Scenes {

class PageScene : public BaseScene {
public:
    static PageScene* createWithUri(const std::string& uri);  // null when there is no such page

    void onEnter() override;
    void dispose() override;

private:
    static constexpr int PageLayerTag = 10008;
    HomePageLayer* page_ = nullptr;
};

}  // namespace WhApp::Scenes
