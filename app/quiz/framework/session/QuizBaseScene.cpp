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

QuizBaseScene::QuizBaseScene(const std::string& uri) {
    add(QuizController::createWithUri(uri));
}

}  // namespace WhApp::Scenes
