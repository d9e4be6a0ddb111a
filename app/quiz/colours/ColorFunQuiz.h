// Three seeds lie under three clouds or watering cans. A tap makes it rain, the seed grows into a flower of some
// colour, and the colour's name is said.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class ColorFunQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* cloud) override;
    void onQuizProcessingComplete() override { completeAfter(2); }

private:
    bool hasCans() const { return quizSet->id == "rws165_2"; }
    void cloudAnimation(int number);
    void plantGrowingAnimation(int number, std::string_view flowerColour);
};

}  // namespace WhApp::Quiz
