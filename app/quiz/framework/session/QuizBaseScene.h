// The scene of the quiz page. Its only child is the controller that plays the page's quizzes.
#pragma once

#include "common/BaseScene.h"

#include <string>

namespace WhApp::Quiz {
class QuizController;
}

namespace WhApp::Scenes {

class QuizBaseScene : public BaseScene {
public:
    static QuizBaseScene* createWithUri(const std::string& uri);
    QuizBaseScene() = default;
    explicit QuizBaseScene(const std::string& uri);
    void onBackKeyPressed() override;

private:
    QuizController* controller_ = nullptr;
};

}  // namespace WhApp::Scenes
