// Tracing on a board with four turning gears. A blob stands by: it turns to watch while the finger is down, and jumps
// for joy when the character is done.
#pragma once

#include "quiz/tracing/TracingBoardQuiz.h"

namespace WhApp::Quiz {

class LearnToWriteV6 : public TracingBoardQuiz {
public:
    LearnToWriteV6();
    void loadView(AttributeQuizSchema* quiz) override;

private:
    static const TracingSettings settings;
    void createBackgroundObjectsAndChromes();
    void addMonster();
    void monsterDoes(Action first, Action overAndOver);
    void patternMatchedEvent(TraceableSprite* character) override;

    Sprite* monsterSprite = nullptr;
};

}  // namespace WhApp::Quiz
