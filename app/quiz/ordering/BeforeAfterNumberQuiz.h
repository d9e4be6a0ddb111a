// A train whose middle coach has a number. The child drags the numbers before and after it onto the other two, and the
// train leaves with them.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class BeforeAfterNumberQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* tile) override;
    void onQuizProcessingComplete() override;

private:
    void createOptionSpritesData(AttributeQuizSchema* quiz, Size cell) const;
    void createHoleSpritesData(AttributeQuizSchema* quiz, const GridSchema& coaches) const;
    void addSmokeToEngine();
    void moveTrainOffDisplay();

    QuizObjects animals_;
    int givenNumber_ = 0;
};

}  // namespace WhApp::Quiz
