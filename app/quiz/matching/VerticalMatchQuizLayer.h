// Count and match. Four bands hold one to four things each; the child drags each number onto the band with
// that many.
#pragma once

#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class VerticalMatchQuizLayer : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    bool isInHole(const AttributeQuizBaseSprite* number, const AttributeQuizBaseSprite* band) const override;
    void onSolutionSpriteClicked(Node* number) override;
    void onNonSolutionSpriteClicked(Node* number) override;

private:
    void createNumbers(AttributeQuizSchema* quiz, Rect column);
    void createRowPictures(AttributeQuizSchema* quiz);

    std::vector<int> counts_{1, 2, 3, 4};  // of the bands, from the bottom
    GridSchema bandGrid_;
};

}  // namespace WhApp::Quiz
