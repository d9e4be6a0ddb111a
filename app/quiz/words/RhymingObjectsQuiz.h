// A card with a word, and four round cards below it. The child taps those that rhyme with it; every card says
// its word, and the right ones take the colour of the first.
#pragma once

#include "quiz/words/WordQuizLayer.h"

namespace WhApp::Quiz {

class RhymingObjectsQuiz : public WordQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* card) override;
    void onNonSolutionSpriteClicked(Node* card) override;

private:
    QuizObjects getFilteredObjectList();  // the row; also chooses the reference
    void setupQuizElements(AttributeQuizSchema* quiz, const QuizObjects& candidates) const;

    RealWorldObjectSchema* reference_ = nullptr;
    std::string highlightColor_;
};

}  // namespace WhApp::Quiz
