// Twelve balls show three words, letters, shapes or colours. One ball is the sample, and the child taps the three
// that are like it; they pulse now and then. A found letter turns into a thing that begins with it.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class ColorBallsQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* ball) override;

private:
    QuizObjects getFilteredObjectList() const;
    void setupQuizElements(AttributeQuizSchema* quiz, const QuizObjects& objects);
    std::string getSampleImage(const RealWorldObjectSchema& object) const;
    void highliteCorrectOption();
    void showAsFound(Node* ball) const;

    const RealWorldObjectSchema* alphabetObject_ = nullptr;  // the thing for the letter, in sets that have them
};

}  // namespace WhApp::Quiz
