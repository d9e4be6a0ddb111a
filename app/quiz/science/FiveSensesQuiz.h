// A little monk shows one of the five senses, and the child taps the thing in the bubbles that is for that sense.
#pragma once

#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class FiveSensesQuiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* thing) override;
    void onNonSolutionSpriteClicked(Node* thing) override;

private:
    QuizObjects getSenseObjectsList();
    bool isObjectPermittedAmongOptions(const std::string& sense) const;
    void animateMonk();

    std::string currentSense;
};

}  // namespace WhApp::Quiz
