#include "quiz/balloons/BalloonPopUnlimitedQuizV3.h"

#include "quiz/balloons/Fairground.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BalloonPopUnlimitedQuizV3> row("BalloonPopUnlimitedQuizV3");

constexpr std::string_view BigBalloon = "big_balloon";
constexpr float InflateSeconds = 2;

}  // namespace

AttributeQuizSchema* BalloonPopUnlimitedQuizV3::getData() {
    openTimedSet();
    std::ranges::shuffle(objectList, rng());
    const float middle = canvasSize.width / 2;
    AttributeQuizSchema* quiz = createFairground(4, middle, middle);
    Fairground::addCharacterToBackground(quiz, {middle - 80, canvasOrigin.y + 95});
    Fairground::addCartToBackground(quiz, canvasOrigin + Point{120, 120});
    return quiz;
}

void BalloonPopUnlimitedQuizV3::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    Fairground::animateCharacter(this);
    showBigBalloon();
    startGame(84, 0.5f);
}

// It grows out of Ping's hand.
void BalloonPopUnlimitedQuizV3::showBigBalloon() {
    const RealWorldObjectSchema* object = anyOf(objectList);
    AttributeSpriteSchema* record =
        createWaitingBalloon(object->imageUri, {canvasSize.width / 2 - 40, canvasOrigin.y + 130});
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
