/*
 * Draws a sum or a difference whose numbers all fit on a line from 0 to 9, and shows the way to
 * the result as arrows. getData fixes the numbers first, since the two helpers after it read them
 * to place labels, arrows and the written question. The arrows are laid out at once but
 * transparent, in two sets told apart by selector. A right tap finds them by that selector and
 * fades in one set after the other.
 */
#include "quiz/sums/NumberLineQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizNumbers.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<NumberLineQuiz> row("NumberLineQuiz");

constexpr int Highest = 9;
constexpr float LineMargin = 30, HandSide = 45, WayBackLift = 50;
constexpr Color3 Green{0, 128, 0}, Red{255, 0, 0}, Yellow{255, 255, 0};
constexpr const char *FirstHops = "arrow_set1", *SecondHops = "arrow_set2";
constexpr const char* ArrowOnward = "common/chrome/quiz/arrow_1_1.png";
constexpr const char* ArrowBack = "common/chrome/quiz/arrow_2_1.png";
constexpr std::string_view NumberImage = "common/numbers/number_set3/number_set3_{0}.png";
constexpr std::string_view SignImage = "common/symbols/symbol_set3/symbol_set3_{0}.png";

}  // namespace

AttributeQuizSchema* NumberLineQuiz::getData() {
    openQuizSet({.ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never});
    isSubtraction_ = numberFromTo(0, 1) != 0;
    // One draw serves both cases. With 6 drawn, a sum is 6 plus 1 to 3, so it stays within 9; a
    // difference is 7 to 9 minus 6, so it stays at 1 or more.
    const int drawn = numberFromTo(2, Highest - 1);
    firstNumber_ = isSubtraction_ ? numberFromTo(drawn + 1, Highest) : drawn;
    secondNumber_ = isSubtraction_ ? drawn : numberFromTo(1, Highest - drawn);
    result_ = firstNumber_ + (isSubtraction_ ? -secondNumber_ : secondNumber_);
    // The second arrows start 0.5 after the tap and need 1 to appear. They are complete at 1.5,
    // before this delay ends.
    scoreboardDelay = 2;

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, isSubtraction_ ? "word_subtract" : "word_add");
    getNumberLineSpriteData(quiz);
    getQuestionSpriteData(quiz);
    return quiz;
}

Color3 NumberLineQuiz::secondColor() const {
    return isSubtraction_ ? Red : Yellow;
}

void NumberLineQuiz::getNumberLineSpriteData(AttributeQuizSchema* quiz) const {
    const float lineHeight = 0.65f * canvasSize.height, lineY = 0.75f * lineHeight;
    const Rect line(canvasOrigin.x + LineMargin, lineY, canvasSize.width - 2 * LineMargin, lineHeight);
    const std::string lineImage = filled("potsprite://numberline/?length={0}&n={1}", int(line.width), Highest + 1);
    quiz->add(createCandidateSprite(lineImage, {line.center().x, lineY}, line.size()));
    const Point handPosition{line.maxX(), lineY - HandSide / 2 + 7};
    quiz->add(createCandidateSprite("common/chrome/quiz/hand.png", handPosition, {HandSide, HandSide}))->motionEffect =
        AttributeSpriteSchema::Swing;

    // One column for each number from 0 to 9. Only the columns' x and the cell size are used
    // below; heights are reckoned from lineY.
    const GridSchema grid = gridOver(line, 1, Highest + 1);
    auto addArrow = [&](const char* image, Point place, Color3 color, const char* selector) {
        auto* arrow = quiz->add(createDecorativeSprite(image, place));
        arrow->fitSize = grid.cellSize;
        // Hidden until showArrowSet fades it in.
        arrow->opacity = 0;
        arrow->color = color;
        arrow->selector = selector;
    };
    for (int i = 0; i <= Highest; ++i) {
        const RealWorldObjectSchema& number = objectWithId(filled("number_set4_{0}", i));
        const float x = grid.cells[i].x;
        auto* label =
            quiz->add(createCandidateSprite(number.imageUri, {x, lineY - number.h / 2 - 10}, {number.w, number.h}));
        label->color = Color3::Black;
        // The result lies between 1 and 9, so exactly one label is the solution.
        label->isSolution = i == result_;

        // Halfway between this number and the next, so the arrow at i stands for the hop between i
        // and i + 1.
        const Point hop{x + grid.cellSize.width / 2, lineY + number.h + 10};
        // For 3 + 4 = 7 the first set covers 0 to 2 and the second 3 to 6. For 8 - 3 = 5 the first
        // set covers 0 to 7, and the way back covers 5 to 7 a second time, shifted by WayBackLift
        // so that both arrows can be seen.
        if (i < firstNumber_) addArrow(ArrowOnward, hop, Green, FirstHops);
        if (i >= firstNumber_ && i < result_) addArrow(ArrowOnward, hop, secondColor(), SecondHops);
        if (i >= result_ && i < firstNumber_)
            addArrow(ArrowBack, hop + Point{0, WayBackLift}, secondColor(), SecondHops);
    }
}

void NumberLineQuiz::getQuestionSpriteData(AttributeQuizSchema* quiz) const {
    const std::pair<std::string, Color3> items[] = {
        {filled(NumberImage, firstNumber_), Green},
        {filled(SignImage, isSubtraction_ ? "subtraction" : "addition"), Color3::Black},
        {filled(NumberImage, secondNumber_), secondNumber_ == firstNumber_ ? Green : secondColor()},
        {filled(SignImage, "equal"), Color3::Black},
        {filled(SignImage, "question_mark"), Color3::Black}};
    const GridSchema grid = gridOver(partOf(canvas(), 1.f / 6, 0, 2.f / 3, 0.35f), 1, 5);
    for (std::size_t i = 0; i < std::size(items); ++i) {
        auto* item = quiz->add(createDecorativeSprite(items[i].first, grid.cells[i]));
        // Taking 40 off each side of the cell leaves gaps between the signs.
        item->fitSize = grid.cellSize - Size{40, 40};
        item->color = items[i].second;
    }
}

// The arrows are looked up when the action runs, not when it is built. The selector is kept as a
// view, so its text must outlive the action, as the constants above do. Each arrow runs its own
// fade, so this step ends at once and the next wait starts together with the fade.
Action NumberLineQuiz::showArrowSet(std::string_view selector) {
    return call([this, selector] {
        for (Node* arrow : findNodes({selector})) arrow->run(fadeIn(1));
    });
}

void NumberLineQuiz::onSolutionSpriteClicked(Node* label) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(label);
    // The label is decorated 1 second after the tap, while the second set is still fading in.
    run(sequence(showArrowSet(FirstHops), wait(0.5f), showArrowSet(SecondHops), wait(0.5f), call([this, label] {
                     addSparkleEffectToNode(label);
                     addCorrectSolutionDecorationToNode(label);
                 })));
}

}  // namespace WhApp::Quiz
