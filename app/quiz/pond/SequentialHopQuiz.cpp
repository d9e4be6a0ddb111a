/*
 * Brings up flowers one at a time and lets the hopper jump to each as it is tapped. getData parks
 * the flowers outside the grid and numbers them from 0, and bringInNextElement moves the one whose
 * number equals correctAttempts to its cell. loadView starts the chain, each right tap carries it
 * on, and at the end the result is animated.
 */
#include "quiz/pond/SequentialHopQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SequentialHopQuiz> row("SequentialHopQuiz");

constexpr float GridBottom = 30, GridHeight = 145, TileMargin = 10;
constexpr std::string_view Flower = "flower_item_{0}";
constexpr Point Blossom{-20, 20};  // from the flower's middle

}  // namespace

// The set's keys: 2 who hops, 3 the node that is its home.
AttributeQuizSchema* SequentialHopQuiz::getData() {
    openQuizSet({.ownBanner = false, .fullBleed = QuizOpening::FullBleed::Always});
    panelAdSupported = true;
    setupLayoutProperties(GridBottom, GridHeight, TileMargin);
    // Ordered by x, the cells are handed out from left to right, so flower 0 stands furthest left.
    std::ranges::stable_sort(gridLocations.cells, {}, &Point::x);
    QuizObjects flowers = objectsOfSet(quizSet->objectSrc);
    std::ranges::shuffle(flowers, rng());

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    const Point waitingPosition{-100, canvas().center().y};
    // Flowers beyond MaxTiles are dropped; the shuffle above decides which.
    for (std::size_t i = 0; i < std::min(flowers.size(), MaxTiles); ++i) {
        AttributeSpriteSchema* flower = quiz->add(createQuizSprite(*flowers[i], waitingPosition));
        flower->selector = filled(Flower, i);
        flower->homePositions = {gridLocations.cells[i]};
        flower->isSolution = true;
    }
    quiz->add(createDecorativeSprite(quizSet->customKey2, {gridRect.minX(), gridRect.center().y}))->selector = Hopper;
    setQuizRehydrationParameters(quizSet->objectSrc, quizSet->id, "");
    return quiz;
}

void SequentialHopQuiz::loadView(AttributeQuizSchema* quiz) {
    HopQuizLayer::loadView(quiz);
    bringInNextElement();
}

void SequentialHopQuiz::bringInNextElement() {
    Node* flower = findNode(filled(Flower, correctAttempts));
    // After the last flower no node has the next number, and the chain ends here.
    if (!flower) return;
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(flower);
    flower->setPosition(record->homePositions.front());
    flower->setScale(0.1f);
    flower->run(scaleTo(0.5f, record->scale));
}

void SequentialHopQuiz::onSolutionSpriteClicked(Node* flower) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(flower);
    const std::string& objectId = AttributeSpriteSchema::of(flower)->objectId;
    playSound("color_" + Utilities::getCanonicalName("color_flowerplant_set0", objectId));
    findNode(Hopper)->run(jumpTo(0.5f, flower->position() + Blossom, 30, 1));
    // This counts on correctAttempts having gone up since the flower was brought in; otherwise the
    // same one would grow again.
    bringInNextElement();
}

void SequentialHopQuiz::onQuizProcessingComplete() {
    logDetail("SequentialHopQuiz::onQuizProcessingComplete");
    // The hop takes half a second, so it is over before the result starts.
    run(sequence(wait(1), call([this] { animateResultAndCallComplete(); })));
}

}  // namespace WhApp::Quiz
