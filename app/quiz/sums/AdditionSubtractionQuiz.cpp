/*
 * Draws a sum as a row of pictures, with an empty frame for the result at the right end and four
 * number tiles in pans above. getData picks the numbers first, then measures the strip of pans and
 * gives the row what is left, and last builds the sprites from these fields. The frame and the
 * right tile belong together by a key made from the number.
 */
#include "quiz/sums/AdditionSubtractionQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizNumbers.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<AdditionSubtractionQuiz> row("AdditionSubtractionQuiz");

constexpr int OptionCount = 4, FirstOperandMax = 6, SecondOperandMax = 2;
// Operand, sign, operand, equals sign and frame fill the row exactly: 1/3 + 0.15 + 1/6 + 0.15 +
// 0.2 = 1.
constexpr float FirstWidth = 1.f / 3, SignWidth = 0.15f, SecondWidth = 1.f / 6, ResultWidth = 0.2f;
constexpr int TileZ = 5050, SwingWhileTouchable = 1;
constexpr const char* FrameImage = "common/chrome/quiz/frame_set_0.png";

std::string keyOf(int number) {
    return filled("AdditionSubtractionQuiz{0}", number);
}

}  // namespace

AttributeQuizSchema* AdditionSubtractionQuiz::getData() {
    openQuizSet({.ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never});
    isSubtraction_ = numberFromTo(0, 1) == 0;
    firstOperandCount_ = numberFromTo(2, FirstOperandMax);
    secondOperandCount_ = numberFromTo(1, SecondOperandMax);
    // A difference runs from 2 - 2 = 0 to 6 - 1 = 5 and a sum from 2 + 1 = 3 to 6 + 2 = 8, so no
    // result is negative and no tile needs more than 8.
    result_ = firstOperandCount_ + (isSubtraction_ ? -secondOperandCount_ : secondOperandCount_);

    const RealWorldObjectSchema& pan = objectWithId("chrome_top_bar_pan_0");
    // One pan gets a quarter of the canvas's width, and the strip is as high as the pan at that
    // scale.
    const float stripHeight = pan.h * Utilities::getScaleF({pan.w, pan.h}, {canvasSize.width / OptionCount, pan.h});
    // Must be set before the frame and the operands are built, since partOfRow cuts from it. The
    // corner buttons keep their room below it and the strip its height above.
    row_ = {canvasOrigin.x, canvasOrigin.y + CornerButtonRoom, canvasSize.width,
            canvasSize.height - stripHeight - CornerButtonRoom};

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, isSubtraction_ ? "word_subtract" : "word_add");
    quiz->hashKeys = {DarkHoleKey};
    sparklesTwice = true;
    createResultDarkHole(quiz);
    getGridData(quiz);
    getStripData(quiz, {canvasOrigin.x, row_.maxY(), canvasSize.width, stripHeight});
    return quiz;
}

Rect AdditionSubtractionQuiz::partOfRow(float start, float width) const {
    return partOf(row_, start, 0, width, 1);
}

void AdditionSubtractionQuiz::createResultDarkHole(AttributeQuizSchema* quiz) const {
    const Rect area = partOfRow(1 - ResultWidth, ResultWidth);
    auto* frame = quiz->add(createDarkHoleSprite(FrameImage, keyOf(result_), area.center(), gridOver(area, 1, 1)));
    frame->fitSize = {area.width, area.height / 2};
    frame->zIndex = 0;
}

void AdditionSubtractionQuiz::getGridData(AttributeQuizSchema* quiz) const {
    auto addSign = [&](const std::string& name, float start) {
        const Rect area = partOfRow(start, SignWidth);
        auto* sign = quiz->add(createDecorativeSprite(imageOf("symbols_math_set3_" + name), area.center()));
        sign->fitSize = {area.width - 40, area.height / 2 - 40};
    };
    addSign(isSubtraction_ ? "subtraction" : "addition", FirstWidth);
    addSign("equal", FirstWidth + SignWidth + SecondWidth);

    const std::string image = pickObjects(getSetObjects(), 1).front()->imageUri;
    // Two columns, with the rows rounded up: 5 things take 3 rows and leave the sixth cell empty.
    const GridSchema first = gridOver(partOfRow(0, FirstWidth), (firstOperandCount_ + 1) / 2, 2);
    const GridSchema second = gridOver(partOfRow(FirstWidth + SignWidth, SecondWidth), secondOperandCount_, 1);
    auto addGroup = [&](const GridSchema& grid, int count, const char* selector) {
        for (int i = 0; i < count; ++i) {
            auto* thing = quiz->add(createDecorativeSprite(image, grid.cells[i]));
            // Both groups take their size from the first grid, so the things look alike. The
            // widths agree, as half of 1/3 is the 1/6 of the second operand.
            thing->fitSize = {first.cellSize.width - 15, first.cellSize.height - 15};
            thing->selector = selector;
        }
    };
    addGroup(first, firstOperandCount_, "first_operand");
    addGroup(second, secondOperandCount_, "second_operand");
}

void AdditionSubtractionQuiz::getStripData(AttributeQuizSchema* quiz, Rect strip) const {
    const GridSchema pans = gridOver(strip, 1, OptionCount);
    const Size size{pans.cellSize.width - 10, pans.cellSize.height - 10};
    // The result and three others, out of the whole range that getData can reach.
    const std::vector<int> values = numbersAmongOthers({result_}, 0, FirstOperandMax + SecondOperandMax, OptionCount);
    for (std::size_t i = 0; i < values.size(); ++i) {
        // The size goes into the picture's address as well as into fitSize, so a tile is asked for
        // at the size at which it is shown.
        const std::string image = objectWithId(filled("number_circle_set0_{0}", values[i])).imageUri +
                                  filled("&w={0}&h={1}", Utilities::ftos(size.width), Utilities::ftos(size.height));
        auto* tile = quiz->add(createDarkHolePegSprite(image, keyOf(values[i]), FrameImage, pans.cells[i]));
        // Wrong numbers lose their link to the frame; their keys differ from its key too.
        if (values[i] != result_) tile->attributes.erase(PeerUri);
        tile->fitSize = size;
        tile->zIndex = TileZ;
        tile->motionEffect = SwingWhileTouchable;
    }
    // One picture holds all four pans. At 0 it lies below the tiles, which are at TileZ.
    const std::string image = filled("potsprite://panstrip/?id=chrome_pan&n={0}&w={1}&h={2}", OptionCount,
                                     Utilities::ftos(strip.width), Utilities::ftos(strip.height));
    quiz->add(createDecorativeSprite(image, strip.center()))->zIndex = 0;
}

}  // namespace WhApp::Quiz
