// Three children wait at the table. The child fills their six plates with the healthy foods from the shelves, and
// leaves the treats where they are. Then the children eat.
#pragma once

#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class HealthIsWealthQuiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;
    void onQuizProcessingComplete() override;

private:
    static void addKids(AttributeQuizSchema* quiz, const GridSchema& kidsGrid);
    GridSchema addRack(AttributeQuizSchema* quiz) const;
    static void loadTraySprites(AttributeQuizSchema* quiz, const GridSchema& kidsGrid);
    QuizObjects getFoodSpritesList() const;
    void loadFoodSprites(AttributeQuizSchema* quiz, std::vector<Point> shelves) const;
    void kidsEatAndAnimate();
};

}  // namespace WhApp::Quiz
