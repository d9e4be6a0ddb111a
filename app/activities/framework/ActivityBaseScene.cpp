/*
 * Turns the id in a page's URI into a manager and wraps it in a scene; without a manager no scene
 * is made.
 */
#include "activities/framework/ActivityBaseScene.h"

#include "activities/framework/ActivityFactory.h"
#include "common/Url.h"

namespace WhApp::ActivityCommon {

ActivityBaseScene* ActivityBaseScene::createWithUri(const std::string& uri) {
    Node* manager = ActivityFactory::createManager(Url::getParam(uri, "id"), uri);
    if (!manager) return nullptr;
    auto* scene = make<ActivityBaseScene>();
    scene->add(manager);
    return scene;
}

}  // namespace WhApp::ActivityCommon
