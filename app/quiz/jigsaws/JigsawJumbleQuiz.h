// A jigsaw of four pieces with knobs. They lie jumbled on a strip at the right, and go into a box that shows the
// picture faintly.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class JigsawJumbleQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* piece) override;
    void onDropOverWrongHole(Node* piece) override;
    void onQuizProcessingComplete() override;

private:
    Rect setupHoleContainerRect(AttributeQuizSchema* quiz);       // answers the area of the holes
    Rect setupPegContainerRect(AttributeQuizSchema* quiz) const;  // and that of the shadows
    void createPieces(AttributeQuizSchema* quiz, Rect shadowArea) const;
    void createHoleSprites(AttributeQuizSchema* quiz, Rect boxGridArea) const;
    void createFinalImage();

    const RealWorldObjectSchema* puzzleObject_ = nullptr;
    Rect boxRect_;
};

}  // namespace WhApp::Quiz
