// Two to four things have left only their shadows in a scene. They come back one at a time in the middle of the
// screen, and the child drags each to its place.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class MissingObjects : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onDropOverWrongHole(Node* option) override;
    void endSpriteMoveActionToHole(Node* option) override;

private:
    void showNextMissingObject();

    std::size_t missingLeft_ = 0;  // that haven't been shown yet
};

}  // namespace WhApp::Quiz
