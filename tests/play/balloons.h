// What the stories about balloon quizzes share.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

namespace play {

// A balloon that is right, or wrong, once it can be reached.
inline WhApp::AttributeQuizBaseSprite* findBalloon(Player& child, WhApp::AttributeBasedQuizLayer* quiz, bool isRight) {
    using namespace WhApp;
    AttributeQuizBaseSprite* found = nullptr;
    auto isInReach = [](const Node* sprite) {
        const Size screen = stage().visibleSize();
        return Rect(20, 20, screen.width - 60, screen.height - 40).contains(sprite->worldPosition());
    };
    child.waitsUntil(
        [&] {
            for (AttributeQuizBaseSprite* sprite : quiz->quizSprites) {
                if (AttributeSpriteSchema::of(sprite)->isDecorative || sprite->floatSuspended) continue;
                if (quiz->isInSolutionSet(sprite) == isRight && isInReach(sprite)) found = sprite;
            }
            return found != nullptr;
        },
        isRight ? "a right balloon" : "a wrong balloon", 60);
    return found;
}

}  // namespace play
