/*
 * Runs a timed round in which hidden balloons are let go at random and popped for a count. A game
 * calls openTimedSet first, as it fills the objects that createFairground reads, and startGame
 * once the sprites are on the layer. A balloon's state lies in its selector and its record's
 * velocityY: under the Balloon selector, NoVelocity means waiting and anything else rising. One
 * repeating timer releases balloons at the current speed level, while a chain of single timers
 * raises that level and at last finishes the quiz.
 */
#include "quiz/balloons/TimedBalloonQuizLayer.h"

#include "common/AppManager.h"
#include "controls/ui/LayoutHelper.h"
#include "kit/kit.h"
#include "platform/Instrumentation.h"
#include "quiz/balloons/Fairground.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

constexpr std::string_view numberSetFormat = "number_set28_large_{0}";
constexpr std::string_view BoardImage = "common/chrome/quiz/scoreboard_archery.png";
constexpr std::string_view Digit = "digit_{0}";
constexpr int HighestCount = 999;
constexpr std::string_view SpeedKey = "changeBalloonSpeedtick_schedule_{0}";
constexpr SpriteVelocity LastLevel = 5;
// Levels 1 to 4 last 15 seconds each and level 5 lasts 30: 4 * 15 + 30 = 90.
constexpr float LevelSeconds = 15, LastLevelSeconds = 30;

}  // namespace

void TimedBalloonQuizLayer::openTimedSet() {
    openQuizSet({.ownBanner = false});
    panelAdSupported = true;
    objectList = getSetObjects();
}

AttributeQuizSchema* TimedBalloonQuizLayer::createFairground(int balloonCount, float left, float width) {
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    width = std::min(width, canvasSize.width - left - CornerButtonRoom);
    // The area reaches as far below the canvas's edge as above it, so the middle of its single row
    // is the edge itself: with a canvas height of 400 it runs from -100 to 100.
    const Rect balloonArea(canvasOrigin + Point{left, -canvasSize.height / 4}, {width, canvasSize.height / 2});
    const GridSchema grid = LayoutHelper::getLocationsInGrid(balloonArea, LayoutGrid::Regular, 1, balloonCount);
    for (std::size_t i = 0; i < std::min(grid.cells.size(), objectList.size()); ++i) {
        quiz->add(createWaitingBalloon(objectList[i]->imageUri, grid.cells[i]));
    }
    Fairground::addGiantWheelToBackground(quiz, canvas().center() + Point{100, 0});
    return quiz;
}

AttributeSpriteSchema* TimedBalloonQuizLayer::createWaitingBalloon(const std::string& image, Point position) {
    AttributeSpriteSchema* balloon = AttributeSpriteSchema::create(image, position, BalloonZ);
    balloon->selector = Balloon;
    balloon->isSolution = true;
    balloon->opacity = 0;
    balloon->scale = 0.7f;
    balloon->respawnAtBottom = true;
    return balloon;
}

void TimedBalloonQuizLayer::startGame(float counterLeft, float secondsBetweenReleases) {
    Fairground::turnGiantWheel(this);
    addBallonCounter(counterLeft);
    once(LevelSeconds, filled(SpeedKey, speedLevel_), [this] { changeBalloonSpeedtick(); });
    every(secondsBetweenReleases, "releaseBalloon", [this] { releaseBalloon(); });
}

// A board stuck into the ground, with three digits across its upper half.
void TimedBalloonQuizLayer::addBallonCounter(float left) {
    const Size size = sizeOf(BoardImage);
    // The middle lies a quarter of the height above the edge, which leaves the lowest quarter of
    // the board off the screen.
    Sprite* board = addPicture(this, BoardImage, onScreen(0, 0) + Point{left + size.width / 2, size.height / 4}, 32767);
    const std::string zero = imageOf(filled(numberSetFormat, 0));
    const float step = sizeOf(zero).width + 2;
    for (int place = 1; place <= 3; ++place) {
        const Point middle = shareOf(board, 0.5f, 0.75f) + Point{float(place - 2) * step, -2.5f};
        addPicture(board, zero, middle, 0, filled(Digit, place));
    }
}

void TimedBalloonQuizLayer::updateScoreBoard(int count) {
    count = std::min(count, HighestCount);
    // Goes from the units upwards, dropping a digit each time: 47 puts 7 at place 3, 4 at place 2
    // and 0 at place 1.
    for (int place = 3; place >= 1; --place, count /= 10) {
        findSprite(this, filled(Digit, place))->setTexture(imageOf(filled(numberSetFormat, count % 10)));
    }
}

void TimedBalloonQuizLayer::releaseBalloon() {
    std::vector<Node*> waiting = findNodes({Balloon});
    std::erase_if(waiting, [](Node* balloon) { return AttributeSpriteSchema::of(balloon)->velocityY != NoVelocity; });
    if (waiting.empty()) return;
    Node* balloon = anyOf(waiting);
    AttributeSpriteSchema::of(balloon)->velocityY = speedLevel_;
    balloon->setOpacity(200);
}

void TimedBalloonQuizLayer::changeBalloonSpeedtick() {
    // The timer that ends level 5 ends the game; before that, each call sets the next timer, under
    // a key with the new level in it.
    if (speedLevel_ == LastLevel) return finishQuiz();
    if (++speedLevel_ == LastLevel) {
        AppManager::get()->getInstMgr()->logEventWithName(EventType::LastStageStarted, quizName);
    }
    once(speedLevel_ == LastLevel ? LastLevelSeconds : LevelSeconds, filled(SpeedKey, speedLevel_),
         [this] { changeBalloonSpeedtick(); });
    for (Node* balloon : findNodes({Balloon})) {
        SpriteVelocity& velocity = AttributeSpriteSchema::of(balloon)->velocityY;
        // A waiting balloon must keep NoVelocity, or releaseBalloon would pass it over and it
        // would rise unseen.
        if (velocity != NoVelocity) velocity = speedLevel_;
    }
}

void TimedBalloonQuizLayer::onballoonBlast(Node* balloon) {
    // The new selector takes it out of findNodes({Balloon}), so neither a release nor a change of
    // speed touches it while it bursts.
    changeNodeSelector(balloon, "balloon_processed");
    balloon->stopActions();
    const auto* picture = dynamic_cast<PotpourriSprite*>(findSprite(balloon, "potSprite"));
    burstInColor(*this, balloon, picture ? picture->spriteName : "");
    removeWhenBurst(*this, balloon);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(balloon);
    updateScoreBoard(correctAttempts);
}

// It waits where the other one began.
void TimedBalloonQuizLayer::addNewBalloon(const Node* popped) {
    const AttributeSpriteSchema* before = AttributeSpriteSchema::of(popped);
    AttributeSpriteSchema* balloon = createWaitingBalloon(before->imageUri, before->position);
    balloon->isDraggable = true;
    addToPlay(balloon);
}

}  // namespace WhApp::Quiz
