/*
 * Asks for the sign between two groups of the same thing. getData has addSide draw and lay out
 * each group, picks the answer from the two counts it returns, and stacks the sign buttons in a
 * column between the panels. Panels and column share the canvas by fixed ratios. itemSize limits
 * the things and also sets the height of the buttons, so a change there reaches both.
 */
#include "quiz/ordering/CountComparisonQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<CountComparisonQuiz> row("CountComparisonQuiz");

constexpr int MinCount = 4, MaxCount = 8, Columns = 2;
// What the buttons leave is halved: (1 - 0.22) / 2 = 0.39 of the width for each side.
constexpr float ButtonColumnRatio = 0.22f, SideRatio = (1 - ButtonColumnRatio) / 2;
constexpr std::array<std::string_view, 3> Signs{"greater", "equal", "less"};

}  // namespace

AttributeQuizSchema* CountComparisonQuiz::getData() {
    AttributeQuizSchema* quiz =
        createQuizSchema(openQuizSet({.ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never}));
    const std::string image = pickObjects(objectsOfSet(quizSet->objectSrc), 1).front()->imageUri;
    const int left = addSide(quiz, image, Side::Left), right = addSide(quiz, image, Side::Right);
    // Read from left to right: 5 on the left and 7 on the right make "less" the answer.
    const std::string_view answer = left < right ? "less" : left > right ? "greater" : "equal";

    const GridSchema column = gridOver(partOf(canvas(), SideRatio, 0, ButtonColumnRatio, 1), int(Signs.size()), 1);
    for (std::size_t i = 0; i < Signs.size(); ++i) {
        const std::string sign = objectWithId(filled("symbols_math_button_set0_{0}", Signs[i])).imageUri;
        auto* button =
            quiz->add(createCandidateSprite(sign, column.cells[i], {column.cellSize.width, itemSize().height}));
        button->isSolution = Signs[i] == answer;
    }
    return quiz;
}

Size CountComparisonQuiz::itemSize() const {
    return {SideRatio * canvasSize.width / Columns - 20, canvasSize.height / 3 - 20};
}

int CountComparisonQuiz::addSide(AttributeQuizSchema* quiz, const std::string& image, Side side) const {
    const int count = Utilities::getRandomNumberWithinRange(MinCount, MaxCount + 1);
    const Rect panel = partOf(canvas(), side == Side::Left ? 0 : 1 - SideRatio, 0, SideRatio, 1);
    // The room for the corner button is taken off the outer edge: the left area starts later, the
    // right one ends earlier.
    const Rect area{panel.x + (side == Side::Left ? CornerButtonRoom : 0), panel.y, panel.width - CornerButtonRoom,
                    panel.height};
    // Adding 1 rounds the rows up, which works because Columns is 2: 7 things get 4 rows with one
    // cell left empty, and 8 get 4 as well.
    const GridSchema grid = gridOver(area, (count + 1) / Columns, Columns);
    // Things are of one size on both sides.
    const Size size{std::min(itemSize().width, 0.9f * grid.cellSize.width), itemSize().height};
    for (int i = 0; i < count; ++i)
        quiz->add(createDecorativeSprite(image, grid.cells[std::size_t(i)]))->fitSize = size;
    quiz->add(createBackgroundSprite(filled("potsprite://rectangle?h={0}&w={1}&color={2}&opacity={3}",
                                            int(panel.height), int(panel.width), ColorPicker::BLUE, 20),
                                     panel.center()));
    return count;
}

void CountComparisonQuiz::onSolutionSpriteClicked(Node* button) {
    addCorrectSolutionDecorationToNode(button);
    addCorrectSolutionDecorationToNode(button);  // twice as strong
    AttributeBasedQuizLayer::onSolutionSpriteClicked(button);
}

}  // namespace WhApp::Quiz
