// A frog crosses a pond on seven numbered lily pads. The child taps the even ones, or the odd ones, in their order.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

// One way across the pond.
struct EOHQLayoutData {
    std::vector<Point> flowers;
    std::vector<Point> bigLeaves;    // start and finish
    std::vector<Point> smallLeaves;  // in the order of the path
};

class EvenOddHopQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    bool processSequentialHoles(AttributeQuizBaseSprite* pad) override;
    void onSolutionSpriteClicked(Node* pad) override;
    void onQuizProcessingComplete() override;

private:
    void createLeaves(AttributeQuizSchema* quiz, const EOHQLayoutData& layout, bool isEven);
    void animateFrog();

    QuizObjects frogFrames_;
    Ref<AttributeSpriteSchema> frogRecord_;
    Point finishPosition_;
};

}  // namespace WhApp::Quiz
