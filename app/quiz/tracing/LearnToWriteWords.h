// A picture says its word and moves into a frame; then the child traces the word's three letters from left to right.
// `LearnToWriteWords` has a switch for small and capital letters; `LearnToWriteWordsV2` writes in cursive.
#pragma once

#include "quiz/tracing/TracingQuizLayer.h"

namespace WhApp::Quiz {

class LearnToWriteWords : public TracingQuizLayer {
public:
    enum class Script { Print, Cursive };
    explicit LearnToWriteWords(Script script = Script::Print);
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    QuizObjects lettersOf(const RealWorldObjectSchema& word) const;  // none unless it can be traced
    void addLetters();
    void addCaseToggle();
    void toggleCaseButtonPresses();
    void runInitialAnimation();
    void moveIntoFrame(Node* picture);
    void activateNextLetterToTrace();
    void patternMatchedEvent(TraceableSprite* letter) override;

    const Script script_;
    std::vector<TraceableSprite*> letters_;
    std::size_t lettersDone_ = 0;
};

class LearnToWriteWordsV2 : public LearnToWriteWords {
public:
    LearnToWriteWordsV2() : LearnToWriteWords(Script::Cursive) {}
};

}  // namespace WhApp::Quiz
