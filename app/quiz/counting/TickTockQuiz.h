// Telling the time. Three clocks tick in a row; a plate below them names the time of one, and says it when it is
// tapped. The child taps that clock.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class TickTockQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

    void onSolutionSpriteClicked(Node* clock) override;
    void onNonSolutionSpriteClicked(Node* clock) override;

private:
    std::string digitalTimeString(int hour, int minute);  // also sets `timeAudioId_`
    void updateSecondTick(float seconds);

    std::string timeAudioId_;
};

}  // namespace WhApp::Quiz
