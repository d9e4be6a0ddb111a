// Ten quick rounds: a picture amid four shadows, and one try to drag it onto its own. Right or wrong, a smiley on
// the bar below tells how it went, and the next round slides in.
#pragma once

#include "quiz/shadows/ShadowQuiz.h"

namespace WhApp::Quiz {

class MatchTheShadowActivity : public ShadowQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* piece) override;
    void onNonSolutionSpriteClicked(Node* piece) override;
    void onQuizProcessingComplete() override;

private:
    void setupPageLayouts();
    void addIteration(AttributeQuizSchema* quiz, int iteration);
    void addChromeElements();
    div* createIterationCountLabel();
    static div* createSmileysPlaceholders();
    void endIteration(bool isCorrect);
    void fadeOutProcessedSprites();
    void fadeInNextIterationSprites();

    int attemptCount = 0;  // rounds answered, and so the number of the one on the screen
    Point piecePosition;
    float radius_ = 0;
    std::vector<Point> shadowPositions;
    Label* iterationsLeft_ = nullptr;
};

}  // namespace WhApp::Quiz
