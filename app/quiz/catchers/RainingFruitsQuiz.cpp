/*
 * Drops fruit from the top edge, one a second at most, and checks at each step whether one has met
 * the basket or the ground. A fruit's state lies in its selector and its fall speed: waiting,
 * falling or processed. Caught or missed, it is replaced by a new one that waits at the same
 * starting place, so the supply doesn't run out. Taps play no part in the score; the tenth catch
 * ends the quiz.
 */
#include "quiz/catchers/RainingFruitsQuiz.h"

#include "controls/ui/LayoutHelper.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<RainingFruitsQuiz> row("RainingFruitsQuiz");

constexpr std::string_view Fruit = "fruit";  // the selector of those that wait or fall
constexpr std::string_view TickKey = "tick_schedule";
constexpr SpriteVelocity Falling = 8;
constexpr int CatcherZ = 500, FruitZ = 501, HandZ = 5000;
constexpr Point BasketOffset{10, -22};  // from the girl's middle
constexpr Size BasketSize{35, 15};
constexpr float GroundHeight = 25;

bool isFalling(const Node* fruit) {
    return AttributeSpriteSchema::of(fruit)->velocityY == Falling;
}

Color3 progressColor(int caught) {
    // Red up to 3, yellow from 4 to 7, green from 8.
    return caught <= 3 ? Color3{255, 0, 0} : caught <= 7 ? Color3{255, 255, 0} : Color3{0, 255, 0};
}

}  // namespace

// One of each kind waits unseen on the top edge.
AttributeQuizSchema* RainingFruitsQuiz::getData() {
    const QuizObjects objects = openCatcherSet(QuizOpening::FullBleed::AsTheSetSays);
    panelAdSupported = true;
    // The end comes from the count in catchFruit, not from answers that have been tapped.
    suppressAutoComplete = true;
    takeSceneNumberFromKey();
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    // The area reaches a quarter of the canvas above and below the top edge, so its single row is
    // centred on that edge. On a height of 320 it runs from 240 to 400.
    const Rect itemAreaRect(onScreen(0.125f, 1) - Point{0, canvasSize.height / 4},
                            {0.75f * canvasSize.width, canvasSize.height / 2});
    const GridSchema grid = LayoutHelper::getLocationsInGrid(itemAreaRect, LayoutGrid::Regular, 1, int(objects.size()));
    for (std::size_t i = 0; i < objects.size(); ++i) {
        quiz->add(createFruit(objects[i]->imageUri, grid.cells[i], objects[i]->audioId));
    }
    return quiz;
}

AttributeSpriteSchema* RainingFruitsQuiz::createFruit(const std::string& image, Point position,
                                                      const std::string& audioId) {
    AttributeSpriteSchema* fruit = createQuizSprite(image, position, 0.7f);
    fruit->selector = Fruit;
    // The sound goes here and not into spriteName, which the base plays only in a catch that
    // starts with a tap.
    fruit->touchAudioId = audioId;
    fruit->zIndex = FruitZ;
    fruit->opacity = 0;
    return fruit;
}

void RainingFruitsQuiz::loadView(AttributeQuizSchema* quiz) {
    // The catcher has to exist before the touch handler, the hand and the step check, which all
    // use her.
    initializeCatcherObject(CatcherZ);
    letCatcherFollowFinger();
    absolutePositionView(quiz);
    loadProgressBar(20);
    every(1, "dropFruit", [this] { dropFruit(); });
    everyStep(TickKey, [this] { detectFloorCollision(); });
    showHandHint();
}

// Sideways, and only while the finger stays on her.
void RainingFruitsQuiz::letCatcherFollowFinger() {
    const auto isOnHer = [this](const Touch& touch) { return catcher->containsWorldPoint(touch.location); };
    const auto follow = [this, isOnHer](const Touch& touch) {
        if (isOnHer(touch)) catcher->setPosition(toLocal(touch.location).x, catcher->position().y);
    };
    catcher->onTouch({.began = isOnHer, .moved = follow, .swallow = true});
}

void RainingFruitsQuiz::showHandHint() {
    Sprite* hand = addPicture(this, "common/chrome/quiz/hand_1.png", catcher->position(), HandZ, "handSprite");
    hand->setAnchor(0, 1);
    const Action across = moveBy(0.75f, {0.3f * canvasSize.width, 0});
    // There and back takes 1.5 s, so the hand moves for 3 s, then fades for another 3 and removes
    // itself.
    hand->run(sequence(repeat(2, thereAndBack(across)), fadeOut(3), removeSelf()));
}

void RainingFruitsQuiz::dropFruit() {
    std::vector<Node*> waiting = findNodes({Fruit});
    // The selector finds falling fruit too. If nothing is left waiting, this second passes without
    // a drop.
    std::erase_if(waiting, isFalling);
    if (waiting.empty()) return;
    Node* fruit = anyOf(waiting);
    AttributeSpriteSchema::of(fruit)->velocityY = Falling;
    fruit->setOpacity(255);
}

void RainingFruitsQuiz::detectFloorCollision() {
    const Point basket = catcher->position() + BasketOffset;
    // The box is centred on the basket. With the girl at (100, 60) the basket is at (110, 38), and
    // the box runs from (92.5, 30.5) to (127.5, 45.5).
    const Rect catchBox(basket - BasketSize.center(), BasketSize);
    for (Node* fruit : findNodes({Fruit})) {
        if (!isFalling(fruit)) continue;
        // Two fruits can meet the basket in the same step, and the loop goes on after the tenth
        // catch; the limit keeps an eleventh from being counted and the quiz from being finished
        // twice.
        if (caughtCount_ < ProgressSteps && fruit->boundingBox().intersects(catchBox)) {
            catchFruit(fruit, basket);
        } else if (fruit->boundingBox().minY() <= canvasOrigin.y + GroundHeight) {
            addNewFruits(fruit);
            fruit->run(fadeAway(fruit, 0.2f));
        }
    }
}

void RainingFruitsQuiz::catchFruit(Node* fruit, Point basket) {
    ++caughtCount_;
    // Takes the fruit out of the search by selector, so that the next step can't count it again
    // while it shrinks.
    addNewFruits(fruit);
    fruit->run(together(scaleTo(0.1f, 0), moveTo(0.2f, basket), fadeAway(fruit, 0.1f)));
    playSound("effect_swish");
    playSound(AttributeSpriteSchema::of(fruit)->touchAudioId);
    showProgress(caughtCount_, progressColor(caughtCount_));
    if (caughtCount_ < ProgressSteps) return;
    // Stops the checks first. Taps do nothing in this quiz and so don't use up the solution set;
    // it is emptied by hand before the end.
    unschedule(TickKey);
    solutionSet.clear();
    finishQuiz();
}

// This one stops, and another waits where it began.
void RainingFruitsQuiz::addNewFruits(Node* fruit) {
    AttributeSpriteSchema* record = AttributeSpriteSchema::of(fruit);
    record->velocityY = NoVelocity;
    changeNodeSelector(fruit, "fruit_processed");
    // The record still holds the place where the fruit began, not where it fell to, so the new one
    // fills the same column.
    AttributeSpriteSchema* next = createFruit(record->imageUri, record->position, record->touchAudioId);
    next->isDraggable = true;
    addToPlay(next);
}

}  // namespace WhApp::Quiz
