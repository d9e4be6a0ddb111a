/*
 * Runs an archery game in which arrows, not taps, pop the balloons. getData takes the solution
 * mark off the balloons; loadView lays the first arrow ready, starts the game and has
 * detectCollision run on each step. The end of a touch sends the ready arrow off under another
 * selector and loads the next, and the collision check looks only at arrows with the flying
 * selector.
 */
#include "quiz/balloons/BalloonPopUnlimitedQuizV2.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BalloonPopUnlimitedQuizV2> row("BalloonPopUnlimitedQuizV2");

constexpr std::string_view ArrowImage = "common/chrome/quiz/archery_arrow_2.png";
constexpr std::string_view LoadedArrow = "arrow_new", FlyingArrow = "arrow_running";
constexpr int ArrowZ = 1000;
constexpr float ArrowSpeed = 400;  // points a second
constexpr float HitOverlap = 50;   // percent

}  // namespace

AttributeQuizSchema* BalloonPopUnlimitedQuizV2::getData() {
    openTimedSet();
    suppressAutoComplete = true;
    AttributeQuizSchema* quiz = createFairground(5, 0.2f * canvasSize.width + 90, 0.6f * canvasSize.width);
    for (AttributeSpriteSchema* record : quiz->sprites) record->isSolution = false;  // arrows are to pop them
    return quiz;
}

void BalloonPopUnlimitedQuizV2::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    loadArrow();
    startGame(50, 2);
    everyStep("tick_schedule", [this] { detectCollision(); });
}

Point BalloonPopUnlimitedQuizV2::arrowRest() const {
    return canvasOrigin + Point{0.105f * canvasSize.width, 0.6f * canvasSize.height};
}

void BalloonPopUnlimitedQuizV2::loadArrow() {
    Sprite* arrow = addPicture(this, ArrowImage, arrowRest(), ArrowZ, LoadedArrow);
    arrow->setScale(0.7f);
    letAppear(arrow, 1);
}

void BalloonPopUnlimitedQuizV2::onTouchesEndedCustom(const Touches& touches) {
    TimedBalloonQuizLayer::onTouchesEndedCustom(touches);
    shootArrow();
}

void BalloonPopUnlimitedQuizV2::shootArrow() {
    // There has to be a loaded arrow at this point: loadView lays the first, and each shot lays
    // the next.
    Node* arrow = findNode(LoadedArrow);
    // Renamed before loadArrow runs, so that the loaded selector names just one arrow.
    changeNodeSelector(arrow, FlyingArrow);
    // The arrow flies to one and a half canvas widths and then removes itself. On a canvas 480
    // wide it rests at 50.4, so the way is 669.6 points, about 1.7 seconds at ArrowSpeed.
    const float way = canvasOrigin.x + 1.5f * canvasSize.width - arrow->position().x;
    arrow->run(sequence(moveBy(way / ArrowSpeed, {way, 0}), removeSelf()));
    loadArrow();
    releaseBalloon();
    playSound("effect_whoosh");
}

void BalloonPopUnlimitedQuizV2::detectCollision() {
    if (isComplete) return;
    for (Node* balloon : findNodes({Balloon})) {
        for (Node* arrow : findNodes({FlyingArrow})) {
            // An overlap of exactly 50 percent already counts as a hit.
            if (DomUtils::spriteOverlapPercentage(arrow, balloon) < HitOverlap) continue;
            // The flying arrows are looked up anew for each balloon, so a spent one can't hit a
            // second. The break keeps another arrow from hitting the balloon that has just burst.
            arrow->remove();
            onballoonBlast(balloon);
            addNewBalloon(balloon);
            break;
        }
    }
}

}  // namespace WhApp::Quiz
