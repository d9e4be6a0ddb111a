// A ladybug's spots. To halve them the child drags those of the left wing off; to double them, as many onto it as
// the right wing has.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class HalvesAndDoublesQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* spot) override;
    void onQuizProcessingComplete() override;

private:
    Rect setupLadyBug(AttributeQuizSchema* quiz) const;  // answers the left wing
    void createSpots(AttributeQuizSchema* quiz, Rect leftWing);
    bool isDouble() const { return quizSet->type == "double"; }

    std::string numberName_;
    int spotCount_ = 0;  // on one wing
    Point handStart_, handEnd_;
};

}  // namespace WhApp::Quiz
