// Tracing with three crayons from a box. A finished character says its name, and a letter turns into a thing that
// begins with it.
#pragma once

#include "quiz/tracing/TracingQuizLayer.h"

namespace WhApp::Quiz {

class LearnToWriteV2 : public TracingQuizLayer {
public:
    LearnToWriteV2();
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    void addButtons();
    void putCrayonBoardSprite();
    void setCrayonActive(Node* crayon) override;
    void patternMatchedEvent(TraceableSprite* character) override;
};

}  // namespace WhApp::Quiz
