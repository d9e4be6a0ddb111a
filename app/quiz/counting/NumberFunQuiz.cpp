/*
 * Draws a count from 1 to 9, lays out that many copies of one fruit, and below them five or ten
 * boxes of which just that many take a fruit. Fruits and open boxes share a key, while closed
 * boxes have another that no fruit has. fruitCount_ has to be drawn before the sprites are made,
 * since the fruits, the boxes and the flower all depend on it.
 */
#include "quiz/counting/NumberFunQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<NumberFunQuiz> row("NumberFunQuiz");

constexpr int MostFruits = 9, BoxesPerRow = 5;
constexpr float LowerHeight = 0.75f, FlowerWidth = 0.2f;  // shares of the canvas, and of the lower area
constexpr const char *OpenBoxKey = "fruit_box", *ClosedBoxKey = "disabled_box_nonmatch";
constexpr Color3 ClosedBoxColor{135, 206, 101};

}  // namespace

AttributeQuizSchema* NumberFunQuiz::getData() {
    AttributeQuizSchema* quiz =
        createQuizSchema(openQuizSet({.ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never}));
    quiz->hashKeys = {PegHoleKey};
    sparklesTwice = true;
    fruitCount_ = Utilities::getRandomNumberWithinRange(1, MostFruits + 1);

    const Rect innerRect = partOf(partOf(canvas(), 0, 0, 1, LowerHeight), 0.1f, 0.1f, 0.8f, 0.8f);
    const Rect flower = partOf(innerRect, 0, 0, FlowerWidth, 1);
    createPegSprites(quiz);
    createHoleSprites(quiz, partOf(innerRect, FlowerWidth, 1 / 9.f, 1 - FlowerWidth, 7 / 9.f));
    quiz->add(createCountSpriteDecorativeNode("quizchrome_set1_flower", filled("number_set17_{0}", fruitCount_),
                                              "336600", flower.center(), flower.size(), 0.8f));
    return quiz;
}

void NumberFunQuiz::createPegSprites(AttributeQuizSchema* quiz) const {
    const std::string fruit = pickObjects(getSetObjects(), 1).front()->imageUri;
    const GridSchema fruitsGrid = gridOver(partOf(canvas(), 0, LowerHeight, 1, 1 - LowerHeight), 1, fruitCount_);
    for (Point cell : fruitsGrid.cells)
        quiz->add(createPegSprite(fruit, OpenBoxKey, cell))->fitSize = fruitsGrid.cellSize * 0.9f;
}

void NumberFunQuiz::createHoleSprites(AttributeQuizSchema* quiz, Rect area) const {
    GridSchema boxesGrid = gridOver(area, fruitCount_ > BoxesPerRow ? 2 : 1, BoxesPerRow);
    // With a single row this turns the list by its whole length and changes nothing. With seven
    // fruits there are two rows: the five upper boxes and two lower ones open, and three stay
    // closed.
    std::ranges::rotate(boxesGrid.cells, boxesGrid.cells.begin() + BoxesPerRow);  // the upper row first
    for (std::size_t i = 0; i < boxesGrid.cells.size(); ++i) {
        const bool isOpen = int(i) < fruitCount_;
        auto* box = quiz->add(createHoleSprite("common/chrome/quiz/frame_big.png", isOpen ? OpenBoxKey : ClosedBoxKey,
                                               boxesGrid.cells[i]));
        box->fitSize = boxesGrid.cellSize * 0.9f;
        if (!isOpen) box->color = ClosedBoxColor;
    }
}

void NumberFunQuiz::onSolutionSpriteClicked(Node* fruit) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(fruit);
    run(sayNumber(correctAttempts));
    const Size box = AttributeQuizBaseSprite::of(fruit)->targetNode->boundingBox().size();
    // The scale is worked out from the fruit's unscaled size, since scaleTo sets a scale and
    // doesn't multiply the present one. The box is measured as it stands on the screen. A factor
    // of 0.6 becomes 0.57, which leaves a small rim.
    fruit->run(scaleTo(0.6f, 0.95f * Utilities::getScaleF(fruit->contentSize(), box)));
}

}  // namespace WhApp::Quiz
