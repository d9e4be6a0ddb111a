/*
 * Sets up a subtraction on a board, with shapes to cross out above and the sum in pictures below.
 * getData draws the total and the part to take away, and both areas are built from these two
 * numbers. Any shape may be crossed out, so the number of taps, not the choice, ends the round.
 * The question mark then gives way to the difference.
 */
#include "quiz/sums/CutItOffQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizNumbers.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<CutItOffQuiz> row("CutItOffQuiz");

constexpr int MaxRows = 4, MaxColumns = 5, QuestionColumns = 9;
constexpr int MarkZ = 20000;
constexpr const char* QuestionMark = "question_mark";

// 5 shapes lie in one row, 6 to 8 and 10 in two, 9 and 11 to 15 in three, more in four. So 9 makes
// a square, and no row needs more than MaxColumns.
int getNRows(int shapes) {
    if (shapes == 5) return 1;
    if (shapes <= 8 || shapes == 10) return 2;
    return shapes <= 15 ? 3 : MaxRows;
}

int getNColumns(int shapes) {
    const int rows = getNRows(shapes);
    // Rounds up: 13 shapes in 3 rows give (13 + 2) / 3 = 5 columns.
    return (shapes + rows - 1) / rows;
}

// Serves the sum and later the answer, so all three numbers look the same.
AttributeSpriteSchema* createNumberImageInQuestionLayout(int number, Point cell) {
    auto* record = AttributeBasedQuizLayer::createDecorativeSprite(imageOf(filled("number_set20_1_medium_{0}", number)),
                                                                   cell - Point{5, 0});
    record->scale = 0.5f;
    record->color = Color3::Black;
    record->selector = "number";
    return record;
}

}  // namespace

AttributeQuizSchema* CutItOffQuiz::getData() {
    openQuizSet({.ownBanner = false});
    shapeName_ = Utilities::getCanonicalName("shape", pickObjects(getSetObjects(), 1).front()->name);
    totalCount_ = numberFromTo(5, MaxRows * MaxColumns);
    // The draw is for what is left, from 1 to one less than the total: with 5 of 12 shapes left, 7
    // are to be cut. Both parts are thus at least 1.
    cutCount_ = totalCount_ - numberFromTo(1, totalCount_ - 1);
    scoreboardDelay = 2;

    AttributeQuizSchema* quiz = createQuizSchema(askingFor(*quizSet, shapeName_));
    quiz->hintsEnabled = true;
    const std::string board = objectWithId("quizchrome_set1_board").imageUri;
    const auto [width, height] = sizeOf(board);
    const Point middle{canvas().center().x, canvasOrigin.y + 0.4f * canvasSize.height};
    quiz->add(createDecorativeSprite(board, middle));
    // On a board 400 high, the shapes reach from 95 to 380 above its lower edge and the sum from
    // 10 to 90, so the two do not overlap.
    createShapesOptions(quiz,
                        {middle.x - width / 2 + 5, middle.y - height / 4 - 5, 0.95f * width, 0.95f * 0.75f * height});
    createQuestionItems(quiz, {middle.x - 0.4f * width, middle.y - height / 2 + 10, 0.8f * width, height / 5});
    return quiz;
}

void CutItOffQuiz::createShapesOptions(AttributeQuizSchema* quiz, Rect area) const {
    const GridSchema grid = gridOver(area, getNRows(totalCount_), getNColumns(totalCount_));
    // Measured for the fullest board, 4 by 5, so the shapes are as large for 5 as for 20 and fit
    // the cells of any grid chosen above.
    const Size size{area.width / MaxColumns - 5, area.height / MaxRows - 5};
    const std::string image = objectWithId("shape_set8_large_" + shapeName_).imageUri;
    for (int i = 0; i < totalCount_; ++i) {
        auto* shape = quiz->add(createCandidateSprite(image, grid.cells[i], size));
        shape->isSolution = true;
        shape->bringToFrontOnTouch = false;
        shape->selector = "shape";
    }
}

void CutItOffQuiz::createQuestionItems(AttributeQuizSchema* quiz, Rect area) const {
    const GridSchema grid = gridOver(area, 1, QuestionColumns);
    const Size size{grid.cellSize.width - 5, grid.cellSize.height - 5};
    quiz->add(createNumberImageInQuestionLayout(totalCount_, grid.cells[0]));
    quiz->add(createNumberImageInQuestionLayout(cutCount_, grid.cells[3]));
    // Cells 0 to 7 read: total, shape, minus, number to cut, shape, equals, question mark, shape.
    // The ninth stays empty.
    for (int cell : {1, 4, 7}) {
        auto* shape = quiz->add(createDecorativeSprite(imageOf("shape_set80_large_" + shapeName_), grid.cells[cell]));
        shape->fitSize = size;
    }
    for (auto [cell, name] : {std::pair{2, "subtraction"}, {5, "equal"}, {6, QuestionMark}}) {
        auto* sign =
            quiz->add(createDecorativeSprite(imageOf(filled("symbols_math_set3_{0}", name)), grid.cells[cell]));
        sign->fitSize = size * 0.5f;
        // onQuizProcessingComplete finds the question mark by this name.
        sign->selector = name;
    }
}

void CutItOffQuiz::onSolutionSpriteClicked(Node* shape) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(shape);
    addSparkleEffectToNode(shape);
    // Without a picture there is no strike, but the tap still counts.
    if (Sprite* strike = Utilities::overlapImage(shape, "quizchrome_set1_strike")) add(strike, MarkZ);
    run(sayNumber(correctAttempts));
    shape->setOpacity(150);
    // Compared after the base call, so that this tap is included. More shapes are solutions than
    // are wanted, which is why the end is set here.
    if (correctAttempts == cutCount_) finishQuiz();
}

void CutItOffQuiz::onQuizProcessingComplete() {
    Node* questionMark = findNode(QuestionMark);
    questionMark->setVisible(false);
    // The hidden mark still has its position, which gives the answer its place.
    addToPlay(createNumberImageInQuestionLayout(totalCount_ - cutCount_, questionMark->position()));
    AttributeBasedQuizLayer::onQuizProcessingComplete();
}

}  // namespace WhApp::Quiz
