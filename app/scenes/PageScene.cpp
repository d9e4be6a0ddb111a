/*
 * Makes a scene around a home page layer that the factory builds and that loads itself from the
 * URI. createWithUri makes the scene only after the layer has loaded, which is why dispose can use
 * page_ without a null check.
 */
#include "scenes/PageScene.h"

#include "common/AudioManager.h"
#include "common/BigFactory.h"
#include "page/HomePageLayer.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Scenes {

namespace {
const PageRow pages{{"HomePage", "VaveZoz.PageScene"},
                    [](const std::string& uri) { return PageScene::createWithUri(uri); }};
}  // namespace

PageScene* PageScene::createWithUri(const std::string& uri) {
    // A node of some other class ends as null too, since the cast fails.
    auto* page = dynamic_cast<HomePageLayer*>(BigFactory::getInstance()->createNode("VaveZoz.HomePageLayer", uri));
    if (!page || !page->load(uri)) return nullptr;
    PageScene* scene = make<PageScene>();
    scene->page_ = page;
    scene->add(page, page->z(), PageLayerTag);
    return scene;
}

void PageScene::onEnter() {
    // First, so that a page with a song of its own takes over.
    AudioManager::getInstance()->playBackgroundMusicFromId("background_home", 0.3f);
    BaseScene::onEnter();
}

void PageScene::dispose() {
    page_->dispose();
}

}  // namespace WhApp::Scenes
