// A spaceship has come for the aliens of its colour. Each that the child taps hops aboard in a bubble, and when
// all are in, it flies away.
#pragma once

#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class AlienColorMatchQuiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* alien) override;
    void onQuizProcessingComplete() override;

private:
    void animateProcessedAlien(Node* alien);

    int processedCount = 0;
};

}  // namespace WhApp::Quiz
