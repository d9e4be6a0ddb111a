// The child joins the dots of a picture. Then an easel and a palette slide in, and the same picture is coloured.
#pragma once

#include "quiz/dots/DotsQuizLayer.h"
#include "schema/ColorTheObjectSchema.h"

namespace WhApp::Quiz {

class ConnectTheDotsAndFillColorQuiz : public DotsQuizLayer {
public:
    ConnectTheDotsAndFillColorQuiz();
    AttributeQuizSchema* getData() override;
    void onQuizProcessingComplete() override;

private:
    void createColorboardData(AttributeQuizSchema* quiz, std::vector<ColorBoardSchema> colors) const;
    void animateFinalImage() override;
    void activateColoringMode();
    void createChromeElements();
    void addColorBoard();
    void addDrawing();

    ColorTheObjectQuizSetSchema page_;
};

}  // namespace WhApp::Quiz
