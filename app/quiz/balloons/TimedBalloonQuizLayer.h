// The base of the balloon games against the clock. Balloons wait unseen along the bottom of the fairground and
// are released one by one, ever faster; a board counts those that are popped, and after 90 seconds it is over.
#pragma once

#include "quiz/balloons/BalloonParts.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class TimedBalloonQuizLayer : public AttributeBasedQuizLayer {
protected:
    static constexpr std::string_view Balloon = "balloon";  // the selector of those that wait or rise

    void openTimedSet();
    QuizObjects objectList;  // of that set
    // The screen's record: the wheel, and the first objects side by side on the stretch of the bottom edge.
    AttributeQuizSchema* createFairground(int balloonCount, float left, float width);
    static AttributeSpriteSchema* createWaitingBalloon(const std::string& image, Point position);
    void startGame(float counterLeft, float secondsBetweenReleases);  // for `loadView`

    void releaseBalloon();
    void onballoonBlast(Node* balloon);  // bursts and counts it
    void addNewBalloon(const Node* popped);

private:
    void addBallonCounter(float left);
    void updateScoreBoard(int count);
    void changeBalloonSpeedtick();

    SpriteVelocity speedLevel_ = 1;
};

}  // namespace WhApp::Quiz
