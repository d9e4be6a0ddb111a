// The child taps as many balloons as it can against the clock. Ping holds a big one, which says its name and
// paints him when it bursts.
#pragma once

#include "quiz/balloons/TimedBalloonQuizLayer.h"

namespace WhApp::Quiz {

class BalloonPopUnlimitedQuizV3 : public TimedBalloonQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* balloon) override;

private:
    void showBigBalloon();
};

}  // namespace WhApp::Quiz
