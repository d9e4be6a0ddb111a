// The base of quizzes whose pieces wait in a strip of four pans, from where the child drags them into dark holes.
#pragma once

#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class PanStripQuiz : public AttributeBasedQuizLayer {
public:
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

protected:
    static constexpr int StripPanCount = 4;

    AttributeQuizSchema* openStripQuiz(QuizOpening::FullBleed fullBleed);
    static AttributeSpriteSchema* createStripData(Point middle, Size size);
    static AttributeSpriteSchema* createPiece(const std::string& image, Point place, Size box,
                                              const AttributeSpriteSchema& hole);
    static Size boxIn(const GridSchema& grid, float margin = 15);  // a cell, less the margin

    // Things to count, which can't be touched: the first cells of two rows that have room for `room` are filled.
    static GridSchema addCopies(AttributeQuizSchema* quiz, const std::string& image, Rect area, int count, int room);

    float panHeight_ = 0;    // of a pan's picture
    float stripHeight_ = 0;  // less where the pans have to shrink
};

}  // namespace WhApp::Quiz
