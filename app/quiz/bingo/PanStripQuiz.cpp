/*
 * Supplies the parts of a quiz with a pan strip: it opens the quiz, measures the pans, and builds
 * the strip's picture, the pieces and the things to count. openStripQuiz has to run before
 * panHeight_ or stripHeight_ is read, since both are zero until then. createPiece takes its key
 * and hole picture from a finished hole, so a hole is made before its piece.
 */
#include "quiz/bingo/PanStripQuiz.h"

#include "kit/kit.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {
constexpr int PieceZ = 5050;
}

AttributeQuizSchema* PanStripQuiz::openStripQuiz(QuizOpening::FullBleed fullBleed) {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false, .fullBleed = fullBleed}));
    quiz->hashKeys = {DarkHoleKey};
    sparklesTwice = true;
    const RealWorldObjectSchema& pan = objectWithId("quizchrome_set1_top_bar_pan_0");
    panHeight_ = pan.h;
    // The pans shrink only when four don't fit side by side: on a canvas 1000 wide, a pan of 300
    // by 200 gets the factor 1000 / 4 / 300 = 0.83 and a height of about 167.
    stripHeight_ = pan.h * std::min(1.f, canvasSize.width / StripPanCount / pan.w);
    return quiz;
}

AttributeSpriteSchema* PanStripQuiz::createStripData(Point middle, Size size) {
    return createBackgroundSprite(filled("potsprite://panstrip/?id=chrome_pan&n={0}&w={1}&h={2}", StripPanCount,
                                         Utilities::ftos(size.width), Utilities::ftos(size.height)),
                                  middle);
}

AttributeSpriteSchema* PanStripQuiz::createPiece(const std::string& image, Point place, Size box,
                                                 const AttributeSpriteSchema& hole) {
    AttributeSpriteSchema* piece =
        createDarkHolePegSprite(image, hole.attributes.at(DarkHoleKey), hole.imageUri, place);
    piece->fitSize = box;
    piece->zIndex = PieceZ;
    return piece;
}

Size PanStripQuiz::boxIn(const GridSchema& grid, float margin) {
    return {grid.cellSize.width - margin, grid.cellSize.height - margin};
}

GridSchema PanStripQuiz::addCopies(AttributeQuizSchema* quiz, const std::string& image, Rect area, int count,
                                   int room) {
    // An odd room is rounded up to full columns: 5 gives (5 + 1) / 2 = 3 columns, so 6 cells. The
    // count must not exceed the number of cells.
    const GridSchema grid = LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, 2, (room + 1) / 2);
    for (int i = 0; i < count; ++i) {
        AttributeSpriteSchema* copy = quiz->add(createCandidateSprite(image, grid.cells[std::size_t(i)], boxIn(grid)));
        copy->isTouchable = false;
        copy->zIndex = PieceZ;
    }
    return grid;
}

}  // namespace WhApp::Quiz
