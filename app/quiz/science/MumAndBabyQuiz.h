// A mother animal and three babies: the child taps hers, and it goes to her. Each play asks for the set's next baby.
#pragma once

#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class MumAndBabyQuiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* baby) override;
    QuizReport getQuizReport(EventType type) const override;

private:
    QuizObjects animalsOf(const std::string& setName) const;
    std::size_t takeTurn(const QuizObjects& babies);
    void addBabies(AttributeQuizSchema* quiz);
    void createDividerLine(AttributeQuizSchema* quiz, Point at) const;
    void addMum(AttributeQuizSchema* quiz) const;
    void moveBabyToItsMum(Node* baby) const;

    const RealWorldObjectSchema* solutionBaby_ = nullptr;
    std::string kind_;       // what follows the prefix in the ids of baby and mother
    std::string animalName;  // for analytics
    float usableHeight = 0;
};

}  // namespace WhApp::Quiz
