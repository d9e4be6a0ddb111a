#include "quiz/balloons/BalloonPopUnlimitedQuizV3.h"

#include "quiz/balloons/Fairground.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BalloonPopUnlimitedQuizV3> row("BalloonPopUnlimitedQuizV3");

constexpr std::string_view BigBalloon = "big_balloon";
constexpr float InflateSeconds = 2;

// Left of the middle, from right to left: the big balloon, Ping, his cart and the counter's left edge. On a
// narrow screen they close up, and take some room from the rising balloons.
constexpr float LeastMiddle = 242;
constexpr float BigBalloonFromMiddle = 40, PingFromMiddle = 80, CartFromMiddle = 155, CounterFromMiddle = 196;
constexpr float CartX = 120, CounterX = 84;

float middleOf(Size canvas) {
    return std::max(canvas.width / 2, LeastMiddle);
}

}  // namespace

AttributeQuizSchema* BalloonPopUnlimitedQuizV3::getData() {
    openTimedSet();
    std::ranges::shuffle(objectList, rng());
    const float middle = middleOf(canvasSize);
    AttributeQuizSchema* quiz = createFairground(4, middle, middle);
    Fairground::addCharacterToBackground(quiz, {middle - PingFromMiddle, canvasOrigin.y + 95});
    Fairground::addCartToBackground(quiz, canvasOrigin + Point{std::min(CartX, middle - CartFromMiddle), 120});
    return quiz;
}

void BalloonPopUnlimitedQuizV3::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    Fairground::animateCharacter(this);
    showBigBalloon();
    startGame(std::min(CounterX, middleOf(canvasSize) - CounterFromMiddle), 0.5f);
}

// It grows out of Ping's hand.
void BalloonPopUnlimitedQuizV3::showBigBalloon() {
    const RealWorldObjectSchema* object = anyOf(objectList);
    AttributeSpriteSchema* record =
        createWaitingBalloon(object->imageUri, {middleOf(canvasSize) - BigBalloonFromMiddle, canvasOrigin.y + 130});
    record->selector = BigBalloon;
    record->scale = 0.9f;
    record->touchAudioId = object->audioId;
    Node* balloon = addToPlay(record);
    balloon->setScale(0);
    balloon->run(together(scaleTo(InflateSeconds, 1), moveBy(InflateSeconds, {0, 75}), fadeIn(InflateSeconds)));
}

void BalloonPopUnlimitedQuizV3::onSolutionSpriteClicked(Node* balloon) {
    onballoonBlast(balloon);
    if (AttributeSpriteSchema::of(balloon)->selector != BigBalloon) return addNewBalloon(balloon);
    Fairground::paintCharacter(this, paramOf(balloon, "color"));
    showBigBalloon();
}

}  // namespace WhApp::Quiz
