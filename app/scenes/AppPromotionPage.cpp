// The page on which another app is advertised.
#include "common/BaseScene.h"
#include "page/AppPromotionPageLayer.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Scenes {

namespace {
const PageRow row{"VaveZoz.AppPromotionPage", [](const std::string& uri) {
                      BaseScene* scene = BaseScene::create();
                      scene->add(AppPromotionPageLayer::create(uri));
                      return scene;
                  }};
}

}  // namespace WhApp::Scenes
