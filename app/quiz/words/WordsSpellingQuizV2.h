// A picture, and three rows of letter boxes: its name and two jumbles of it. The child taps the row that spells the
// name, and hears it letter by letter.
#pragma once

#include "quiz/words/WordQuizLayer.h"

namespace WhApp::Quiz {

class WordsSpellingQuizV2 : public WordQuizLayer {
public:
    static constexpr const char* letterBoxObjId = "quizchrome_set1_spelling_box_2";

    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* option) override;
    void onNonSolutionSpriteClicked(Node* option) override;

private:
    void highliteCorrectOption();

    const RealWorldObjectSchema* spellingObject_ = nullptr;
};

}  // namespace WhApp::Quiz
