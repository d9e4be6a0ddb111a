/*
 * Makes the quiz controller from the page's URI and leaves the playing to it. The back key is
 * handled here first, so that a solved quiz is recorded before the page is left.
 */
#include "quiz/framework/session/QuizBaseScene.h"

#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/session/QuizController.h"

namespace WhApp::Scenes {

namespace {
const PageRow row{{"VaveZoz.QuizBaseScene", "QuizPage", "PlayGroundPage"}, QuizBaseScene::createWithUri};
}

QuizBaseScene* QuizBaseScene::createWithUri(const std::string& uri) {
    return make<QuizBaseScene>(uri);
}

QuizBaseScene::QuizBaseScene(const std::string& uri) : controller_(QuizController::createWithUri(uri)) {
    add(controller_);
}

void QuizBaseScene::onBackKeyPressed() {
    // Null when the default constructor made the scene.
    if (controller_) controller_->recordIfSolved();  // the shelf behind it is built at once, with its stars
    BaseScene::onBackKeyPressed();
}

}  // namespace WhApp::Scenes
