/*
 * Helpers shared by the balloon quizzes. Two build schemas for scenery and clouds; the others work
 * on a balloon in play, whose image URI also carries its data as parameters. A burst reads its
 * colour from there, and `removeWhenBurst` then takes the balloon out of play.
 */
#include "quiz/balloons/BalloonParts.h"

#include "common/Url.h"
#include "kit/Pictures.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

AttributeSpriteSchema* createScenery(const std::string& image, Point position, std::string_view selector, int zIndex) {
    AttributeSpriteSchema* scenery = AttributeBasedQuizLayer::createDecorativeSprite(image, position);
    scenery->zIndex = zIndex;
    scenery->selector = selector;
    // Keeps a touched piece at its own depth, by default 1, far below `BalloonZ`.
    scenery->bringToFrontOnTouch = false;
    return scenery;
}

AttributeSpriteSchema* createCloud(const std::string& image, SpriteVelocity alongX, SpriteVelocity alongY) {
    // Draws of 2 and 3 give x = 250 and y = 210. Braces fix the order: x is drawn first.
    AttributeSpriteSchema* cloud = createScenery(image, {50.f + 100 * randomBelow(5), 180.f + 10 * randomBelow(10)});
    cloud->velocityX = alongX;
    cloud->velocityY = alongY;
    cloud->isTouchable = alongX != NoVelocity || alongY != NoVelocity;  // only what can be touched floats
    return cloud;
}

std::string paramOf(const Node* balloon, std::string_view name) {
    return Url(AttributeSpriteSchema::of(balloon)->imageUri).getParam(name);
}

void burstInColor(const AttributeBasedQuizLayer& quiz, Node* balloon, const std::string& shape) {
    quiz.addColorPopupDecorationWithoutMaskToNode(balloon, quiz.resourceLoader->getAudio(quiz.quizSet->customKey1),
                                                  filled(quiz.quizSet->customKey2, shape), paramOf(balloon, "color"));
}

void removeWhenBurst(AttributeBasedQuizLayer& quiz, Node* balloon) {
    constexpr float BurstSeconds = 0.2f;
    // The short wait leaves the burst visible. `quiz` is held by reference and must outlive the
    // action.
    balloon->run(sequence(wait(BurstSeconds), callWithNode([&quiz](Node* self) {
                              quiz.removeFromPlay(AttributeQuizBaseSprite::of(self));
                          })));
}

}  // namespace WhApp::Quiz
