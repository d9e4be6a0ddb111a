/*
 * Lays out a toy from a scene file as a puzzle: each block of the scene becomes a draggable piece
 * in the left column and an outline in the toy area. getData works out the two areas and the toy's
 * corner, and addBlock makes both sprites of a block from the same shape, scale and turn, so that
 * they agree. Panels and a faint frame go behind them, and loadView tints the background once the
 * view is built.
 */
#include "quiz/building/BuildTheToysQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BuildTheToysQuiz> row("BuildTheToysQuiz");

constexpr std::string_view PanelTexture = "background_fullbleed_set1_texture_canvas", RoomTint = "6A7892";
constexpr float ColumnShare = 0.3f;  // of the canvas's width
constexpr Size CellMargin{20, 20};
// Panels lie lowest, then the frame, then outlines and pieces. A block's own depth is added to the
// last two, so overlapping blocks keep the scene's order.
constexpr int PanelZ = 498, FrameZ = 499, OutlineZ = 500, PieceZ = 501, FrameOpacity = 2;

}  // namespace

// "customKey1": the catalogue's picture of what the pieces are made of, such as wood.
AttributeQuizSchema* BuildTheToysQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet());
    quiz->hashKeys = {DarkHoleKey};
    sparklesTwice = true;
    const QuizScene toy(quizSet->objectSrc);
    const QuizScene::Objects blocks = toy.objects();

    // On a canvas of 1000 by 600 the column is 300 wide: its rectangle runs from x 10 to 290 and
    // the toy's from 310 to 990. Both stand 20 above the bottom and are 520 high, which leaves 60
    // free at the top.
    const float columnWidth = ColumnShare * canvasSize.width, height = canvasSize.height - 80;
    const Rect pieceColumnRect(canvasOrigin + Point{10, 20}, {columnWidth - 20, height});
    const Rect toyAreaRect(canvasOrigin + Point{columnWidth + 10, 20}, {canvasSize.width - columnWidth - 20, height});
    const GridSchema pieceCells = gridOver(pieceColumnRect, int(blocks.size()), 1);
    const Size toySize{toy.record().w, toy.record().h};
    // A scene's things have been shifted to the middle of the screen; a toy's count from its own corner.
    const Point toyCorner =
        toyAreaRect.center() - toySize.center() - Point{Utilities::getVisibleWidthAdjustmentFactor(), 0};
    for (std::size_t i = 0; i < blocks.size(); ++i)
        addBlock(quiz, *blocks[i], pieceCells.cells[i], pieceCells.cellSize - CellMargin, toyCorner);

    const std::string frame = PotpourriSprite::createRectangleSpriteUri(toySize, ColorPicker::YELLOW, FrameOpacity, "");
    quiz->add(createBackgroundSprite(frame, toyAreaRect.center()))->zIndex = FrameZ;
    for (const Rect& area : {pieceColumnRect, toyAreaRect}) {
        const std::string panel = PotpourriSprite::createRectangleMaskSpriteUri(PanelTexture, area, "");
        quiz->add(createBackgroundSprite(panel, area.center()))->zIndex = PanelZ;
    }
    return quiz;
}

// The piece fits its cell, and grows to its size in the toy when it is picked up. Pieces of one shape and turn have
// the same outline, so either fits either place.
void BuildTheToysQuiz::addBlock(AttributeQuizSchema* quiz, const RealWorldSceneObjectSchema& block, Point cell,
                                Size fitBox, Point toyCorner) const {
    const RealWorldObjectSchema& shape = objectWithId(block.imgSrc);
    const Size size{shape.w, shape.h};
    requireContent(shape.w > 0 && shape.h > 0, shape.objectId + " has no size");
    // The fraction is dropped, so 22.5 becomes 22. The same whole number goes into both picture
    // addresses and both sprites, which keeps piece and outline in line.
    const int rotation = int(block.rotate);
    const std::string turn = filled("&rotate={0}", rotation);
    const std::string pieceUri =
        PotpourriSprite::createMaskSpriteUri(quizSet->customKey1, block.imgSrc, {2 * fitBox.width, 2 * fitBox.height},
                                             block.color.empty() ? ColorPicker::WHITE : block.color) +
        turn;
    const std::string outlineUri =
        PotpourriSprite::createParamSpriteUri(Utilities::strReplace(block.imgSrc, "set3", "set4")) + turn;

    auto* piece = quiz->add(createDarkHolePegSprite(pieceUri, pieceUri, outlineUri, cell));
    piece->zIndex = block.zIndex + PieceZ;
    // The piece is shrunk to its cell but never shown larger than in the toy. A shape of 200 by
    // 100 with scale 0.8 is shown at 0.5 in a box of 100 by 100, and at 0.8, not 1.5, in one of
    // 300 by 300. The lower limit of 0 matters when the margin is larger than the cell and the box
    // turns negative.
    piece->fitSize = size * std::min(std::max(Utilities::getScaleF(size, fitBox), 0.f), block.scale);
    piece->dropScale = block.scale;
    piece->touchAudioId = block.name;

    // The shift in block.x is cancelled by the one taken off toyCorner. With a shift of 40, an
    // area centred at 650 and a toy 400 wide, the corner is 410; a block at 100 in the toy arrives
    // as 140 and lands at 550.
    const Point place = toyCorner + Point{block.x, block.y};
    // The hole needs a grid, so it gets one of a single cell over an empty rectangle, whose middle
    // is the place itself.
    auto* outline = quiz->add(createDarkHoleSprite(outlineUri, pieceUri, place, gridOver({place, {}}, 1, 1)));
    outline->zIndex = block.zIndex + OutlineZ;
    outline->fitSize = size * block.scale;
    outline->color = Color3::Black;
    piece->rotation = outline->rotation = rotation;
}

void BuildTheToysQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    if (backgroundNode) backgroundNode->setColor(Utilities::parseHexColor(RoomTint));
}

void BuildTheToysQuiz::onSolutionSpriteClicked(Node* piece) {
    correctAttempt();  // each piece counts twice
    AttributeBasedQuizLayer::onSolutionSpriteClicked(piece);
}

}  // namespace WhApp::Quiz
