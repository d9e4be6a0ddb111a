// A Christmas tree with the shadows of three to seven decorations. These come out of a gift box, three at a time, and
// the child hangs each on its shadow. A string of lights sets the whole tree blinking.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class ChristmasTreeDecorationV2Quiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* node) override;

private:
    void createStaticElements(AttributeQuizSchema* quiz) const;
    static void addDecorationAndPlace(AttributeQuizSchema* quiz, Point point, float decorationScale);
    void showMoreObjects();

    std::vector<Point> optionCells_;  // from the bottom: the gift box, then the decorations on display
    std::size_t shownDecorations_ = 0;
};

}  // namespace WhApp::Quiz
