/*
 * Registers a scene that takes nothing from its URI: init adds the parents' control once the base
 * scene stands, and onEnter starts the music after the base class's own entry.
 */
#include "scenes/ParentPageScene.h"

#include "common/AudioManager.h"
#include "page/ParentsControlV2.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Scenes {

namespace {
const PageRow page{"VaveZoz.ParentPageScene", [](const std::string&) { return make<ParentPageScene>(); }};
}  // namespace

bool ParentPageScene::init() {
    if (!BaseScene::init()) return false;
    add(ParentsControlV2::create());
    return true;
}

void ParentPageScene::onEnter() {
    BaseScene::onEnter();
    AudioManager::getInstance()->playBackgroundMusicFromId("background_home", 0.3f);
}

}  // namespace WhApp::Scenes
