// Tracing on a strip of writing paper with paintbrushes, two of which glitter. A hand shows the way first.
#pragma once

#include "quiz/tracing/TracingQuizLayer.h"

namespace WhApp::Quiz {

class LearnToWriteV4 : public TracingQuizLayer {
public:
    LearnToWriteV4();
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    void addBrushes();
    void setCrayonActive(Node* crayon) override;
    void patternMatchedEvent(TraceableSprite* character) override;
};

}  // namespace WhApp::Quiz
