// A toy of building blocks stands on the right as dark outlines, and its blocks lie in a column on the left. The
// child drags each block onto its outline.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

class BuildTheToysQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* piece) override;
    QuizReport getQuizReport(EventType) const override { return {"building_" + quizSet->objectSrc + "_{0}"}; }

private:
    void addBlock(AttributeQuizSchema* quiz, const RealWorldSceneObjectSchema& block, Point cell, Size fitBox,
                  Point toyCorner) const;
};

}  // namespace WhApp::Quiz
