// Four things in a scene don't belong there. The child taps them, and a counter tells how many are left.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class OddItemsQuizLayer : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* item) override;

private:
    static constexpr std::size_t OddCount = 4;

    void createLeftItemCounter();
    void updateLeftItemCounter();

    Node* counterLabelHolder_ = nullptr;
    std::size_t itemsLeft_ = OddCount;
};

}  // namespace WhApp::Quiz
