// A square face has two holes of one shape for its eyes, and one of another for its mouth. The child drags the three
// pieces into them.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class FillShapeHolesQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onQuizProcessingComplete() override { completeAfter(0.5f); }

private:
    void addHoleAndPiece(AttributeQuizSchema* quiz, const RealWorldObjectSchema& shape, Rect holeCell,
                         Rect pieceCell) const;

    Point firstPiece_, firstEye_;  // the move that the hand shows
};

}  // namespace WhApp::Quiz
