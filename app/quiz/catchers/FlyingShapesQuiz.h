// Five to seven shapes swing in the sky. The child taps them, as fast as it likes, and the girl catches each.
#pragma once

#include "quiz/catchers/CatcherQuizLayer.h"

namespace WhApp::Quiz {

class FlyingShapesQuiz : public CatcherQuizLayer {
public:
    FlyingShapesQuiz();
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
};

}  // namespace WhApp::Quiz
