// The body of a toy stands in the workshop. Its other parts come one at a time into a dark box at the right edge, and
// the child drags each to its place.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class BuildTheToysQuizV2 : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* piece) override;

private:
    Rect waitingBoxRect() const;
    void movePegSpriteToGridLocation();  // the next part comes into the box
};

}  // namespace WhApp::Quiz
