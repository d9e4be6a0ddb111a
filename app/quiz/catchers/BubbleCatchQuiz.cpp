/*
 * Picks one thing from the set and floats copies of it in bubbles. A tap pops the bubble and hands
 * the thing to the base class, which brings the catcher over and lets it drop to her. The scene
 * number is read first in getData, because the picture paths built there and later in the view
 * depend on it. After the last catch the boats move, and the end of the quiz is held back long
 * enough for that to be seen.
 */
#include "quiz/catchers/BubbleCatchQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BubbleCatchQuiz> row("BubbleCatchQuiz");

const Rect Water(0.2f, 0.3f, 0.6f, 0.3f);
constexpr std::string_view BubbleUri = "potsprite://spriteInsideBubble/?bubbleUri={0}&spriteObjId={1}";
constexpr std::string_view FishScene = "RealWorldScene_164";
constexpr float FarewellSeconds = 5;

}  // namespace

// The thing lets go after 0.5 s of walking and 0.5 s of reaching. Then come 0.5 s of drop and
// twice 0.3 s of rest, so a catch lasts about 2.1 s, and taps are dropped until then. The negative
// height lands the thing below the catcher's position.
BubbleCatchQuiz::BubbleCatchQuiz()
    : CatcherQuizLayer({.beside = 38,
                        .walk = 0.5f,
                        .pause = 0,
                        .frames = {2, 1, 2, 3, 4, 3, 2, 1},
                        .perFrame = 0.3f,
                        .reach = 0.5f,
                        .drop = 0.5f,
                        .aboveCatcher = -30,
                        .shrinkTo = 0.25f,
                        .shrink = 0.5f,
                        .rest = 0.3f}) {}

AttributeQuizSchema* BubbleCatchQuiz::getData() {
    const RealWorldObjectSchema* object = anyOf(openCatcherSet(QuizOpening::FullBleed::AsTheSetSays));
    panelAdSupported = true;
    takeSceneNumberFromBackground();
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    const std::string bubble = filled(BubbleUri, scenePicture("vegetable_bubbles"), object->objectId);
    for (Point place : staggeredRow(Water, Utilities::getRandomNumberWithinRange(3, 5))) {
        quiz->add(createQuizSprite(bubble, place, 0.8f, object->audioId))->motionEffect =
            AttributeSpriteSchema::BoxMotion;
    }
    return quiz;
}

void BubbleCatchQuiz::loadView(AttributeQuizSchema* quiz) {
    findCatcher(filled("rws{0}_girl_1", sceneNumber));
    absolutePositionView(quiz);
    for (int wave : {1, 2}) rock(filled("rws164_wave_{0}", wave), float(wave), 4);
    animateFishes();
}

void BubbleCatchQuiz::animateFishes() {
    animateFish(1, {1, 2});
    animateFish(3, {2, 1});
    createFishBubble("rws164_fish_bubble_1");
    createFishBubble("rws164_fish_bubble_2");
}

void BubbleCatchQuiz::animateFish(int number, const std::vector<int>& frames) {
    Node* fish = findNode(filled("rws164_fish_{0}_1", number));
    if (!fish) return;
    // The inner fill sets only the fish's number; the "{0}" added after it is left for the film.
    // Fish 3 gives "fish_3_{0}", which then takes 2 and 1.
    fish->run(forever(film(scenePicture(filled("fish_{0}_", number) + "{0}"), frames, 0.7f)));
    DomUtils::pendulamEffect(fish);
}

// It rises from the fish's mouth again and again, at a speed of its own.
void BubbleCatchQuiz::createFishBubble(std::string_view id) {
    for (const RealWorldSceneObjectSchema* object : QuizScene(FishScene).objects(id, 0)) {
        const Point start{object->x, object->y}, top{object->x, onScreen(0, 0.4f).y};
        // The speed lies between about 7 and 20 points a second, so a rise of 100 points takes
        // roughly 5 to 14 s.
        const float seconds = start.distanceTo(top) / (anyBetween(110, 300) / 15);
        Sprite* bubble = addPicture(this, object->imgSrc, start, object->zIndex);
        bubble->setScale(object->scale);
        // The jump back to the start and the shrinking to 0.2 take no time, so each later round
        // begins small and grows to 0.8 on its way up.
        bubble->run(forever(sequence(together(moveTo(seconds, top), scaleTo(seconds, 0.8f)), wait(0.5f), place(start),
                                     scaleTo(0, 0.2f))));
    }
}

void BubbleCatchQuiz::onSolutionSpriteClicked(Node* item) {
    addSparkleEffectToNode(item);
    // Ends the motion the thing had in the water, which would otherwise pull against the moves of
    // the catch.
    item->stopActions();
    if (Node* bubble = findSprite(item, "bubble")) bubble->remove();
    playSound("efect_pop_0");
    CatcherQuizLayer::onSolutionSpriteClicked(item);
}

void BubbleCatchQuiz::onQuizProcessingComplete() {
    // Must outlast the longer of the two moves in onAllCaught, which takes 4 s.
    completeAfter(FarewellSeconds);
}

void BubbleCatchQuiz::onAllCaught() {
    const auto rowTo = [](Node* boat, float x, float seconds) {
        // A boat may belong to a scene with its own coordinates, so the canvas x is converted for
        // its parent; its height stays as it is.
        boat->run(moveTo(seconds, {boat->parent()->toLocal({x, 0}).x, boat->position().y}));
    };
    // The last catch may have left her turned to the left, and she leaves to the right.
    catcher->setScaleX(1);
    rowTo(catcher, canvas().maxX() + catcher->contentSize().width, 3);
    if (Node* friendsBoat = findNode(filled("rws{0}_girl_waving_1", sceneNumber))) {
        friendsBoat->run(film(scenePicture("girl_waving_{0}"), 1, 2, 0.3f, 13));
        rowTo(friendsBoat, canvas().center().x, 4);
    }
}

}  // namespace WhApp::Quiz
