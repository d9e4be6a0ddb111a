// The four stages of a life stand as shadows round a ring of arrows, and the child drags each picture onto its own.
#pragma once

#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class LifeCycleQuiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* picture) override;
    void onQuizProcessingComplete() override { completeAfter(0.5f); }

private:
    void createStageCycleCircles(AttributeQuizSchema* quiz);
    void createSideBar(AttributeQuizSchema* quiz);
    void addStage(AttributeQuizSchema* quiz, const RealWorldObjectSchema& stage, std::size_t index) const;
    void addSideOption(AttributeQuizSchema* quiz, const RealWorldObjectSchema& stage, std::size_t index) const;

    GridSchema stageGrid, sideGrid;  // the cells of both are in the order of the stages
};

}  // namespace WhApp::Quiz
