// The child colours a picture on a white page while a fox looks on, who jumps for joy when it is done. The pictures
// come by chance, and nothing is remembered.
#pragma once

#include "quiz/colouring/ColouringQuiz.h"

namespace WhApp::Quiz {

class ColorTheObjectsQuizV3 : public ColouringQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    std::vector<ColorBoardSchema> createColorboardData() const;
    void putSpriteOnColorButtons();
    void createChromeElements();
    void animateResultAndCallComplete() override;
};

}  // namespace WhApp::Quiz
