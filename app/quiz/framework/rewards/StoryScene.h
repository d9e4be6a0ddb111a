// The page of earned stickers.
#pragma once

#include "common/BaseScene.h"

#include <string>

namespace WhApp::Quiz {
class StickerBoard2Layer;
}

namespace WhApp::Scenes {

class StoryScene : public BaseScene {
public:
    static StoryScene* createWithUri(const std::string& uri);
    StoryScene() = default;
    explicit StoryScene(const std::string& uri) : sceneUri_(uri) {}
    void onEnter() override;
    void dispose() override;

private:
    // Kept after construction, because every onEnter() loads a new board from it.
    std::string sceneUri_;
    // Points at the board of the latest entry; the one before it is removed first.
    StickerBoard2Layer* boardLayer_ = nullptr;
};

}  // namespace WhApp::Scenes
