// A pictured word lacks one of its three letters, and two letters hang in a tree. When the child has dragged the
// right one into the empty box, the monkey swings from branch to branch to its banana.
#pragma once

#include "quiz/words/WordQuizLayer.h"

namespace WhApp::Quiz {

class MonkeyQuiz : public WordQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* tile) override;
    void onQuizProcessingComplete() override {}  // the monkey ends the quiz

private:
    void setupWordGridElements(AttributeQuizSchema* quiz, const RealWorldObjectSchema& word);
    void setupTreeGridElements(AttributeQuizSchema* quiz);
    void setupOptionGridElements(AttributeQuizSchema* quiz) const;
    std::string letterKeyOf(std::string_view letter) const;
    static std::string tileUri(const std::string& letterKey);

    GridSchema wordGrid_, treeGrid_;
    Size branchSize_;
    std::string missingLetterKey_;
    QuizObjects monkeyFrames_;
};

}  // namespace WhApp::Quiz
