// Taking away on a board. The child crosses out as many shapes as the sum below them says, each is counted aloud, and
// the question mark becomes the number that is left.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class CutItOffQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* shape) override;
    void onQuizProcessingComplete() override;

private:
    void createShapesOptions(AttributeQuizSchema* quiz, Rect area) const;
    void createQuestionItems(AttributeQuizSchema* quiz, Rect area) const;

    std::string shapeName_;
    int totalCount_ = 0, cutCount_ = 0;
};

}  // namespace WhApp::Quiz
