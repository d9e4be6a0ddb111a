/*
 * Draws two different numbers and a sign, works out the result and asks for it. getData records
 * the two operands first, closed to taps, and then three options, of which the one equal to the
 * result is the solution. loadView turns each record into a box and sets the signs between them,
 * by the choice that getData stored, so getData has to run first.
 */
#include "quiz/sums/MathsAddSubtractQuizLayer.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizNumbers.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MathsAddSubtractQuizLayer> row("MathsAddSubtract");

constexpr float OperandX[] = {0.165f, 0.495f}, SignX = 0.33f, EqualsX = 0.66f, OptionX = 0.83f;
constexpr float OptionY[] = {0.165f, 0.495f, 0.825f};
constexpr float OperandScale = 0.6f, OptionScale = 0.5f;

}  // namespace

AttributeQuizSchema* MathsAddSubtractQuizLayer::getData() {
    openDescription("MathsAddSubtractQuiz");
    // The second number is redrawn until it differs from the first, so a difference is never 0.
    std::array operands{numberFromTo(1, 5), numberFromTo(1, 4)};
    while (operands[1] == operands[0]) operands[1] = numberFromTo(1, 4);
    isSubtraction_ = numberFromTo(0, 1) == 1;
    // The larger number goes first, which keeps the result positive: 2 and 4 become 4 - 2 = 2.
    if (isSubtraction_) std::ranges::sort(operands, std::greater());
    const int result = operands[0] + (isSubtraction_ ? -operands[1] : operands[1]);

    AttributeQuizSchema* quiz =
        createQuestion(askingAloud(*quizDescription, isSubtraction_ ? "difference" : "addition"));
    quiz->questionBgColor = BubbleColor;
    for (std::size_t i = 0; i < operands.size(); ++i) {
        quiz->add(createBoxRecord(operands[i], pointOf(canvas(), OperandX[i], 0.5f), OperandScale))->isTouchable =
            false;
    }
    const std::vector<int> options = numbersAmongOthers({result}, 1, 8, std::size(OptionY));
    for (std::size_t i = 0; i < options.size(); ++i) {
        Point place = pointOf(canvas(), OptionX, OptionY[i]);
        // Moves an option left if half its scaled side would reach into the room of the corner
        // buttons.
        place.x = std::min(place.x, canvas().maxX() - CornerButtonRoom - OptionScale * boxSide() / 2);
        quiz->add(createBoxRecord(options[i], place, OptionScale))->isSolution = options[i] == result;
    }
    return quiz;
}

void MathsAddSubtractQuizLayer::loadView(AttributeQuizSchema* quiz) {
    for (AttributeSpriteSchema* record : quiz->sprites) {
        AttributeQuizBaseSprite* box = addBox(record);
        box->pressActions = {AttributeQuizBaseSprite::Shrink};
        box->releaseActions = {AttributeQuizBaseSprite::GrowBack};
    }
    addSign(isSubtraction_ ? "subtraction" : "addition", pointOf(canvas(), SignX, 0.5f));
    addSign("equal", pointOf(canvas(), EqualsX, 0.5f));
}

}  // namespace WhApp::Quiz
