/*
 * Turns a slice into the URI of its picture and into a record for the quiz, and plays the show of
 * a finished picture. As a piece and as a hole, a slice differs in opacity, 255 or 0, but not in
 * its key.
 */
#include "quiz/jigsaws/Slices.h"

#include "kit/Pictures.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

std::string Slice::uri(Role role) const {
    return filled("potsprite://spriteslice/?id={0}&idx={1}&nrows={2}&ncols={3}&opacity={4}&border={5}", objectId, index,
                  rows, columns, role == Piece ? 255 : 0, border);
}

AttributeSpriteSchema* Slice::createRecord(Role role, Point position) const {
    // Slice 1 of "cow" has the key "cow1" in both roles, which is what pairs them.
    const std::string key = objectId + std::to_string(index);
    return role == Piece ? AttributeBasedQuizLayer::createPegSprite(uri(role), key, position)
                         : AttributeBasedQuizLayer::createHoleSprite(uri(role), key, position);
}

void reinforce(Node* picture, float fadeSeconds, Action atItsLargest, Action afterwards) {
    constexpr int FrontZ = 20000;
    // The scale is read first so that the picture can return to it: 0.8 grows to 1 and goes back
    // to 0.8.
    const float scale = picture->scale();
    picture->setZ(FrontZ);
    picture->run(sequence(fadeIn(fadeSeconds), wait(0.1f), scaleTo(0.5f, scale + 0.2f), atItsLargest, wait(0.1f),
                          scaleTo(0.5f, scale), afterwards));
}

}  // namespace WhApp::Quiz
