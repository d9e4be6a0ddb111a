/*
 * Puts short-lived signs on a layer, which remove themselves when their sequence ends, and makes
 * the action that says a number.
 */
#include "quiz/kit/QuizGuide.h"

#include "common/Speech.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "kit/Pictures.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

Sprite* showGuideHand(Node* layer, Point from, Point to, float pauseBeforeAgain) {
    constexpr int HandZ = 5050;
    Sprite* hand = addPicture(layer, "common/chrome/quiz/hand.png", from, HandZ, "guideHand");
    hand->setScale(0.6f);
    DomUtils::pendulamEffect(hand);
    // The quick way back of 0.2 seconds sets the two slow trips apart. It all lasts 3.4 seconds
    // plus the pause, and the hand that was returned must not be used after that.
    hand->run(sequence(wait(0.5f), moveTo(1, to), wait(0.5f), moveTo(0.2f, from), wait(pauseBeforeAgain), moveTo(1, to),
                       fadeOut(0.2f), removeSelf()));
    return hand;
}

void showCross(Node* layer, Point at) {
    constexpr int CrossZ = 20000;
    Sprite* cross = addPicture(layer, imageOf("quizchrome_set1_cross_set_0"), at, CrossZ);
    cross->setScale(0.6f);
    cross->run(sequence(fadeOut(1), removeSelf()));
}

Action sayNumber(int number) {
    return say("number_" + Utilities::itos(number));
}

}  // namespace WhApp::Quiz
