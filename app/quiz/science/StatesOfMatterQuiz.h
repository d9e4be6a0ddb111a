// A solid, a liquid and a gas hang in boxes from three machines. The child taps the one that the van has come for;
// its machine rolls over and lowers it, and the van drives off.
#pragma once

#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class StatesOfMatterQuiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* thing) override;
    void onQuizProcessingComplete() override { completeAfter(completionDelay); }

private:
    // The nodes belong to the layer, and stay as long as it does.
    struct Machine {
        const RealWorldObjectSchema* object = nullptr;
        std::string state;
        Point place;
        Sprite *base = nullptr, *box = nullptr, *label = nullptr, *objectCopy = nullptr;
    };

    void chooseObjectsOfDifferentStates();
    void setUpPulleyAndItsParts(Machine& machine, int number);
    void setUpVan();
    Point vanStop() const;
    void animatePulleys(std::size_t chosen);
    void stopAllGears();
    void animateBox(const Machine& machine) const;
    void animateVan();

    std::vector<Machine> machines_;  // from the left
    std::vector<Sprite*> gears, tyres_;
    Sprite *van = nullptr, *horn_ = nullptr;
    std::string hootingHorn_;
    float completionDelay = 0;
};

}  // namespace WhApp::Quiz
