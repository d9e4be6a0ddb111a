// A bee or a frog crosses the water on logs. The way leads over those that show the asked colour or thing, or
// along numbers or letters in their order; the child taps the next log or drags the hopper onto it.
#pragma once

#include "controls/interactive/PathFinder.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/pond/HopQuizLayer.h"

namespace WhApp::Quiz {

class HopQuiz : public HopQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void endSpriteMoveActionToHole(Node* touched) override;
    void onQuizProcessingComplete() override;

private:
    bool isSequenceSet() const;
    PathFinder::Path choosePath() const;
    AttributeSpriteSchema* createPivotSprite(const PathFinder::Path& path) const;
    void getSpritesData(AttributeQuizSchema* quiz, const PathFinder::Path& path) const;
    void createParticalExplosion(Node* tile);

    QuizObjects placedObjects_;  // those of the path in its order, then the others
};

}  // namespace WhApp::Quiz
