// Number words by tapping: the butterfly flutters by itself to the card that the child has rightly chosen.
#pragma once

#include "quiz/counting/NumberNamesQuiz.h"

namespace WhApp::Quiz {

class NumberNamesV2Quiz : public NumberNamesQuiz {
public:
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* card) override;

private:
    AttributeSpriteSchema* createOption(const RealWorldObjectSchema& number, Point place) override;
    AttributeSpriteSchema* createButterfly(Point place) override;

    std::string butterflyFilm_;  // in one of the colours
};

}  // namespace WhApp::Quiz
