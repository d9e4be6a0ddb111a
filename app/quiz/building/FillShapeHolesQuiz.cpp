/*
 * Makes a face puzzle from two shapes drawn from the set, the first for both eyes and the second
 * for the mouth. getData divides the canvas into a column of pieces and the square face, and
 * addHoleAndPiece fills one cell of each per call. The middles of the first piece and the left eye
 * are kept in members, because loadView needs them later for the guide hand.
 */
#include "quiz/building/FillShapeHolesQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<FillShapeHolesQuiz> row("FillShapeHolesQuiz");

constexpr std::string_view GridColor = ColorPicker::CRIMSON;
constexpr int OptionCount = 3, PieceZ = 500;
constexpr float Margin = 26, FaceBottom = 10;
constexpr Size CellMargin{40, 40};
constexpr float ShareOfHole = 0.9f;  // a piece leaves a rim of its hole to be seen

}  // namespace

AttributeQuizSchema* FillShapeHolesQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->hashKeys = {DarkHoleKey};
    const QuizObjects shapes = pickObjects(objectsOfSet(quizSet->objectSrc), 2);
    const RealWorldObjectSchema &eyeObject = *shapes[0], &mouthObject = *shapes[1];

    // On a canvas of 1000 by 600 the face's side is 548 and the column (1000 - 548) / 2 = 226
    // wide, so the column runs from x 26 to 252 and the face from there to 800.
    const float side = canvasSize.height - 2 * Margin, columnWidth = (canvasSize.width - side) / 2;
    const Rect optionRect(canvasOrigin + Point{Margin, 0}, {columnWidth, canvasSize.height - Margin});
    const Rect faceRect(optionRect.maxX(), canvasOrigin.y + FaceBottom, side, side);
    std::vector<Rect> optionCells;
    for (int i = 0; i < OptionCount; ++i)
        optionCells.push_back(partOf(optionRect, 0, float(i) / OptionCount, 1, 1.f / OptionCount));
    // Shuffling the cells mixes the order of the pieces, while index 0 still belongs to the left
    // eye's piece, on which firstPiece_ relies.
    std::ranges::shuffle(optionCells, rng());

    const Rect leftEye = partOf(faceRect, 0, 0.5f, 0.5f, 0.5f);
    // Both eyes are made from the same object and so get the same pictures and keys, which makes
    // their two pieces interchangeable.
    addHoleAndPiece(quiz, eyeObject, leftEye, optionCells[0]);
    addHoleAndPiece(quiz, eyeObject, partOf(faceRect, 0.5f, 0.5f, 0.5f, 0.5f), optionCells[1]);
    addHoleAndPiece(quiz, mouthObject, partOf(faceRect, 0, 0, 1, 0.5f), optionCells[2]);
    quiz->add(createGridSprite(faceRect, 1, 1, "FFFFFF", GridColor));
    firstPiece_ = optionCells[0].center();
    firstEye_ = leftEye.center();
    return quiz;
}

// The set's keys: 1 what stands in the path of a piece's picture, 2 what stands there in its hole's.
void FillShapeHolesQuiz::addHoleAndPiece(AttributeQuizSchema* quiz, const RealWorldObjectSchema& shape, Rect holeCell,
                                         Rect pieceCell) const {
    // The size is needed below to work out a scale, which has no meaning for a shape without width
    // or height.
    requireContent(shape.w > 0 && shape.h > 0, shape.objectId + " has no size");
    const std::string picture = Utilities::strReplace(shape.imageUri, quizSet->customKey1, quizSet->customKey2);
    auto* hole = quiz->add(createDarkHoleSprite(picture, picture, holeCell.center(), gridOver(holeCell, 1, 1)));
    hole->isDecorative = true;
    hole->bringToFrontOnTouch = false;
    hole->fitSize = holeCell.size() - CellMargin;
    hole->selector = ".faceHole";

    auto* piece = quiz->add(createDarkHolePegSprite(shape.imageUri, shape.imageUri, picture, pieceCell.center()));
    piece->zIndex = PieceZ;
    piece->fitSize = pieceCell.size() - CellMargin;
    // Relies on the hole's fitSize set above. With a hole box of 234 by 234, a shape of 100 by 100
    // would fill it at 2.34; nine tenths of that is 2.106, so the piece lands 210.6 wide with a
    // rim of 11.7 on each side.
    piece->dropScale = ShareOfHole * Utilities::getScaleF({shape.w, shape.h}, hole->fitSize);
    piece->touchAudioId = hole->touchAudioId = shape.name;
}

void FillShapeHolesQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    showGuideHand(this, firstPiece_, firstEye_);
}

}  // namespace WhApp::Quiz
