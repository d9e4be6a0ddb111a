// The abacus. Its foot shows a number of two digits, and the child threads as many beads onto the rods for the
// tens and the ones. Each bead that has landed brings up the next.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

class TensAndOnesQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

    void onSolutionSpriteClicked(Node* bead) override;

private:
    struct Stand {
        std::string place;  // "tens" or "ones"
        int beadWorth;
        std::string overlap;  // that a bead needs with the column
        int digit = 0, beadsLanded = 0;
        Point center = {};
    };

    void createRepresentativeNumSprites(AttributeQuizSchema* quiz, const QuizScene& scene) const;
    void createSolutionDarkHole(AttributeQuizSchema* quiz, const Stand& stand) const;
    void createBeadPegSprites(AttributeQuizSchema* quiz, const Stand& stand) const;
    void displayNextBeadToProcess(Stand& stand);

    std::array<Stand, 2> stands_{{{"tens", 10, "200"}, {"ones", 1, "50"}}};
};

}  // namespace WhApp::Quiz
