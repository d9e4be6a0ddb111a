// Two screens for those who make the content, not for children. On one a model path is recorded over a character; on
// the other a free painting is compared with the model.
#pragma once

#include "quiz/tracing/TracingQuizLayer.h"

namespace WhApp::Quiz {

class TracingTool : public TracingQuizLayer {
protected:
    TracingTool();
    QuizObjects openCharacters();  // also those that have no model yet
    TraceableSprite* addPlainCharacter();
    div* addSquare(float side, Point position, Color3 color);

private:
    void patternMatchedEvent(TraceableSprite*) override {}  // nothing is judged here
};

class LearnToWriteTrain : public TracingTool {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
};

class LearnToWriteTest : public TracingTool {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
};

}  // namespace WhApp::Quiz
