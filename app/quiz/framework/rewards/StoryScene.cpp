/*
 * Fills the page with a board of earned stickers, loaded from the page's own URI. Each entry
 * replaces the board of the last one, so the page shows what is current when the child comes back
 * to it.
 */
#include "quiz/framework/rewards/StoryScene.h"

#include "common/AudioManager.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/rewards/StickerBoard2Layer.h"

namespace WhApp::Scenes {

namespace {
const PageRow row{{"VaveZoz.StoryScene", "StoryPage", "storypage"}, StoryScene::createWithUri};
}

StoryScene* StoryScene::createWithUri(const std::string& uri) {
    return make<StoryScene>(uri);
}

void StoryScene::onEnter() {
    BaseScene::onEnter();
    if (boardLayer_) boardLayer_->remove();  // back on stage: the board is built anew
    boardLayer_ = StickerBoard2Layer::create(StickerBoard2Layer::EarnedStickers);
    boardLayer_->load(sceneUri_);
    add(boardLayer_);
    AudioManager::getInstance()->playBackgroundMusicFromId("background_home", 0.3f);
}

void StoryScene::dispose() {
    // Still null if the page is disposed of before its first onEnter().
    if (boardLayer_) boardLayer_->dispose();
}

}  // namespace WhApp::Scenes
