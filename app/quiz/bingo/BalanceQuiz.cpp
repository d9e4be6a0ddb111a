/*
 * Fills two pans with copies of one thing, unequally, and a strip at the top with more of it to
 * drag. getData draws the object and the counts first, because createPanData reads the object and
 * the larger count from fields; createPanData in turn sets panObjectSize_, which getStripData
 * needs, so the strip comes after the pans. The lighter pan is the solution, and its free places
 * are where the pieces go.
 */
#include "quiz/bingo/BalanceQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BalanceQuiz> row("BalanceQuiz");

constexpr float PanWidth = 0.3972f, PanFromMiddle = 0.0758f;  // shares of the machine's width
constexpr float PanLevel = 0.8644f;                           // and of its height
constexpr std::string_view PanImage =
    "potsprite://gridsprite/"
    "?nrow=1&ncolumn=1&bgcolor=FFFFFF&boxcolor=FFFFFF&h={0}&w={1}&padding=0&opacity=1&bgopacity=80";

}  // namespace

AttributeQuizSchema* BalanceQuiz::getData() {
    AttributeQuizSchema* quiz = openStripQuiz(QuizOpening::FullBleed::Never);
    balanceObject_ = pickObjects(getSetObjects(), 1).front();
    maxObjectCount_ = Utilities::getRandomNumberWithinRange(2, 6);
    // At least 1 is taken away, so the pans start out unequal.
    const int fewer = maxObjectCount_ - Utilities::getRandomNumberWithinRange(1, maxObjectCount_);
    const bool isLeftLighter = Utilities::getRandomNumberWithinRange(0, 2) == 0;

    const RealWorldObjectSchema& machine = objectWithId("quizchrome_set1_weighing_machine");
    const Size natural{machine.w, machine.h};
    const Size machineSize =
        natural * Utilities::getScaleF(natural, {canvasSize.width - 20, canvasSize.height / 2 - 20});
    // A pan has the canvas's proportions: on a 960 by 640 canvas, a machine 600 wide gets pans of
    // 238.32 by 158.88.
    const Size panSize = Size{1, canvasSize.height / canvasSize.width} * (PanWidth * machineSize.width);
    const Point foot{canvas().center().x, canvasOrigin.y}, level = foot + Point{0, PanLevel * machineSize.height};
    const float gap = PanFromMiddle * machineSize.width;

    // The left pan begins its own width plus the gap to the left of the middle: for a machine 600
    // wide, 238.32 + 45.48 = 283.8.
    createPanData(quiz, {level - Point{gap + panSize.width, 0}, panSize}, isLeftLighter ? fewer : maxObjectCount_);
    const AttributeSpriteSchema* rightPan =
        createPanData(quiz, {level + Point{gap, 0}, panSize}, isLeftLighter ? maxObjectCount_ : fewer);
    getStripData(quiz, *rightPan);  // to a piece the two pans look alike; only the lighter one has room
    quiz->add(createBackgroundSprite(filled("potsprite://balancesprite/?id=chrome_pan&n={0}&w={1}&h={2}",
                                            maxObjectCount_, int(machineSize.width), int(machineSize.height)),
                                     foot + Point{0, machineSize.height / 2}));
    return quiz;
}

AttributeSpriteSchema* BalanceQuiz::createPanData(AttributeQuizSchema* quiz, Rect area, int count) {
    // Both pans are divided for the fuller count, so that things and free places have one size on
    // either.
    GridSchema slots = addCopies(quiz, balanceObject_->imageUri, area, count, maxObjectCount_);
    panObjectSize_ = boxIn(slots);
    // Keeps the places without a thing: with 5 places and 3 things, those at index 3 and 4; on the
    // fuller pan, none.
    slots.cells = std::vector(slots.cells.begin() + count, slots.cells.begin() + maxObjectCount_);
    AttributeSpriteSchema* pan = quiz->add(createDarkHoleSprite(filled(PanImage, int(area.height), int(area.width)),
                                                                "sameTosameDarkHole", area.center(), slots));
    pan->zIndex = 0;
    pan->isSolution = count < maxObjectCount_;
    pan->selector = pan->isSolution ? "lighter_pan" : "fuller_pan";
    return pan;
}

void BalanceQuiz::getStripData(AttributeQuizSchema* quiz, const AttributeSpriteSchema& pan) const {
    const Rect strip(canvasOrigin.x, canvas().maxY() - stripHeight_, canvasSize.width, stripHeight_);
    const GridSchema grid = LayoutHelper::getLocationsInGrid(strip, LayoutGrid::Regular, 1, StripPanCount);
    for (Point place : grid.cells) {
        AttributeSpriteSchema* piece = quiz->add(createPiece(balanceObject_->imageUri, place, boxIn(grid), pan));
        // On the pan a piece takes the size of the things already there, not the one it has in the
        // strip.
        piece->dropScale = Utilities::getScaleF({balanceObject_->w, balanceObject_->h}, panObjectSize_);
    }
    quiz->add(createStripData(strip.center() + Point{0, 1}, strip.size()));
}

}  // namespace WhApp::Quiz
