// The child traces one letter or digit after the other, with a crayon of its choice. Buttons on the left choose
// capitals, small or cursive letters, digits or shapes, and two arrows leaf through them. Stars greet each finished
// character.
#pragma once

#include "quiz/tracing/TracingQuizLayer.h"

namespace WhApp::Quiz {

class LearnToWrite : public TracingQuizLayer {
public:
    LearnToWrite();
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    void patternMatchedEvent(TraceableSprite* character) override;
};

}  // namespace WhApp::Quiz
