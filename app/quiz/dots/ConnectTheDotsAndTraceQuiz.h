// The child joins the dots of a picture, and then traces the letter with which its word begins.
#pragma once

#include "controls/interactive/TraceableSprite.h"
#include "quiz/dots/DotsQuizLayer.h"

namespace WhApp::Quiz {

class ConnectTheDotsAndTraceQuiz : public DotsQuizLayer {
public:
    ConnectTheDotsAndTraceQuiz();
    AttributeQuizSchema* getData() override;

private:
    void animateFinalImage() override;
    void showTraceableSprite();
    void patternMatchedEvent();
    void showCompletionEffects();

    Ref<TraceableSprite> traceableSprite_;
};

}  // namespace WhApp::Quiz
