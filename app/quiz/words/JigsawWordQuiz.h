// The picture of a short word, cut into three strips and mixed up. The child drags a strip onto another, and the
// two change places, until the picture is whole.
#pragma once

#include "quiz/words/WordQuizLayer.h"

namespace WhApp::Quiz {

class JigsawWordQuiz : public WordQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* node) override;
    void quizSpecificHandler() override;

private:
    void setupBoxAndMasks(AttributeQuizSchema* quiz) const;
    void createTileSpriteUri(const RealWorldObjectSchema& wordObject);
    void createAndSetupOptionSprites(AttributeQuizSchema* quiz) const;

    std::optional<Point> checkIfSpriteOverlaps(const AttributeQuizBaseSprite* tile) const;
    AttributeQuizBaseSprite* tileRestingIn(Point cell) const;
    bool checkIfSolution() const;

    std::vector<Point> cells_;           // from left to right, in whole points
    std::vector<std::string> tileUris_;  // of the strips that belong there
};

}  // namespace WhApp::Quiz
