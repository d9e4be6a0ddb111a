// A picture in a frame, and three words below it. The question names the picture's first letter. The child taps the
// word that belongs to the picture, and hears the letter, its sound and the word.
#pragma once

#include "quiz/words/WordQuizLayer.h"

namespace WhApp::Quiz {

class HelloPhoneticsQuiz : public WordQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* button) override;

private:
    AttributeQuizSchema* setupPageProperties() const;
    void setupOptionGridElements(AttributeQuizSchema* quiz, Rect area) const;
    void setupSolutionGridElements(AttributeQuizSchema* quiz, Rect area, const QuizObjects& chosenObjects) const;

    const RealWorldObjectSchema* solution_ = nullptr;
};

}  // namespace WhApp::Quiz
