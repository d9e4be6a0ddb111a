// Tracing with four doll crayons: on a board, or, at the flick of a switch, on the tummy of a monster that laughs
// for as long as it is tickled.
#pragma once

#include "quiz/tracing/TracingQuizLayer.h"

namespace WhApp::Quiz {

class LearnToWriteV5 : public TracingQuizLayer {
public:
    LearnToWriteV5();
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    Rect crayonBlock() const;
    void addDollCrayons();
    void addBackgroundToggleButton();
    void onBackgroundToggle(bool withMonster);
    void repositionCrayons();
    void createUpdateDummyDollCrayon();
    void setCrayonActive(Node*) override { createUpdateDummyDollCrayon(); }
    void startMonsterAnimation();
    void stopMonsterAnimation();
    void patternMatchedEvent(TraceableSprite* character) override;

    TraceableSprite* traceableSprite = nullptr;
    Sprite* boardSprite = nullptr;  // one of the two is shown
    Sprite* monsterSprite = nullptr;
    bool monsterAnimating = false;
};

}  // namespace WhApp::Quiz
