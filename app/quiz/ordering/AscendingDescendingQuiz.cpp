/*
 * Builds an ordering puzzle with three number cards. getData tosses for the direction, and
 * getSpritesData fills the schema with a row of circles for the sorted numbers and a row of cards
 * in the order drawn. Circle and card are paired by the number's text, which both get as their
 * key. loadView then places everything and flips the cards.
 */
#include "quiz/ordering/AscendingDescendingQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizNumbers.h"
#include "quiz/kit/QuizObjects.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<AscendingDescendingQuiz> row("AscendingDescendingQuiz");

constexpr int CardCount = 3;
constexpr float WideScreen = 500, NarrowMargin = 16;  // on a narrower one the circles make room for the buttons
constexpr std::array CardColors{"542F93", "0FC0FC", "00308F"};
constexpr const char* Card = "flip_candidate";

}  // namespace

AttributeQuizSchema* AscendingDescendingQuiz::getData() {
    openQuizSet({.ownBanner = false});
    const bool isAscending = numberFromTo(0, 1) == 0;
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, isAscending ? "order_ascending" : "order_descending");
    quiz->hashKeys = {PegHoleKey};
    getSpritesData(quiz, isAscending);
    return quiz;
}

void AscendingDescendingQuiz::getSpritesData(AttributeQuizSchema* quiz, bool isAscending) const {
    const RealWorldTypeSchema* numberSet = objectStore->getSet(quizSet->objectSrc);
    requireContent(numberSet != nullptr, "it has no numbers");
    const std::vector<int> shuffled = numbersAmongOthers({}, 0, 9, CardCount);
    // The draw keeps its order for the cards, and a copy is sorted for the circles: 7, 2, 5 gives
    // circles 2, 5, 7 going up or 7, 5, 2 going down.
    std::vector<int> ordered = shuffled;
    std::ranges::sort(ordered);
    if (!isAscending) std::ranges::reverse(ordered);

    // A canvas 480 wide loses 16 at each side and leaves 448; one of 500 or more is used whole.
    const float width = canvasSize.width - (canvasSize.width < WideScreen ? 2 * NarrowMargin : 0);
    const GridSchema grid =
        gridOver({canvas().center().x - width / 2, canvasOrigin.y, width, 0.9f * canvasSize.height}, 2, CardCount);
    const Size size{grid.cellSize.width - 60, grid.cellSize.height - 60};
    const std::string measures = filled("&w={0}&h={1}", int(size.width), int(size.height));
    const std::string color = anyOf(CardColors);
    for (int i = 0; i < CardCount; ++i) {
        // The first three cells take the circles and the next three the cards, so card i starts in
        // cell 3 + i.
        quiz->add(createHoleSprite("potsprite://circlesprite/?id=&color=3B3131" + measures, Utilities::itos(ordered[i]),
                                   grid.cells[i]))
            ->fitSize = size;

        const std::string number = Utilities::itos(shuffled[i]);
        const std::string image =
            filled("{0}{1}&color={2}", objectWithId(numberSet->suffix + number).imageUri, measures, color);
        auto* card = quiz->add(createPegSprite(image, number, grid.cells[CardCount + i]));
        card->fitSize = size;
        card->attributes[PegHoleOverlapKey] = "25";
        card->selector = Card;
    }
    const std::string sign =
        filled("common/symbols/symbol_set3/symbol_set3_{0}_than.png", isAscending ? "less" : "greater");
    // Starts at 1 because a sign sits halfway between a circle and the one before it: three
    // circles, two signs.
    for (int i = 1; i < CardCount; ++i)
        quiz->add(createDecorativeSprite(sign, (grid.cells[i - 1] + grid.cells[i]) / 2));
}

void AscendingDescendingQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    // The card turns edge-on at 90 degrees and goes on from 270, so it skips the half turn in
    // which its back would show.
    for (Node* card : findNodes({Card})) card->run(sequence(flip(0.2f, 0, 90), flip(0.2f, 270, 360)));
}

void AscendingDescendingQuiz::onSolutionSpriteClicked(Node* card) {
    addCorrectSolutionDecorationToNode(card);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(card);
}

}  // namespace WhApp::Quiz
