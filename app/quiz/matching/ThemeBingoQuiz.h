// Picture bingo. Eight cards lie before the scene of a theme, such as winter or fruit, and five belong to it.
// The child taps those, and each crumples up.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class ThemeBingoQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* card) override;

private:
    bool belongsToTheme(const RealWorldObjectSchema& object) const;
    QuizObjects getFilteredObjectList() const;
    void setupQuizElements(AttributeQuizSchema* quiz, const QuizObjects& objects) const;
    void animateBackgroundObjects();
    void addCars();
    void crossAgainAndAgain(Node* node, float speed, float marginShare) const;
};

}  // namespace WhApp::Quiz
