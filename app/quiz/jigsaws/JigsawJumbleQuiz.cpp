/*
 * Builds a jigsaw of two rows and two columns, then shows the finished picture. getData settles
 * the object first, because the box, the strip and the pieces are all laid out from its picture.
 * Each piece and its hole get the same key, "pegId0" to "pegId3". The slots of the pieces are
 * shuffled while the holes stay in order. The piece's tag leads back to its shadow once the piece
 * is dealt with, and boxRect_, stored during layout, tells createFinalImage where to put the
 * finished box.
 */
#include "quiz/jigsaws/JigsawJumbleQuiz.h"

#include "common/Url.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizCrumple.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<JigsawJumbleQuiz> row("JigsawJumbleQuiz");

constexpr int Side = 2, PieceCount = Side * Side;
constexpr int BoxZ = 2, FinalImageZ = 20000;
constexpr int FaintOpacity = 40, StripOpacity = 150;

constexpr std::string_view BoxImage = "playground/blocks_arrangement/jigsaw_box.png";
constexpr const char* HoleImage = "common/chrome/quiz/jigsaw_pieces/jigsaw_box.png";
constexpr std::string_view Mask = "quizchrome_set1_jigsaw_box_mask_{0}{1}";
constexpr std::string_view Shadow = "quizchrome_set1_jigsaw_shadow_{0}{1}";
constexpr std::string_view PieceKey = "pegId{0}", ShadowSelector = "{0}_shadow";

// The id of a piece's mask or shadow, by its row and column.
std::string idFor(std::string_view pattern, int piece) {
    // Piece 2 is in row 1 and column 0, so its id ends in "10".
    return filled(pattern, piece / Side, piece % Side);
}

// It goes through objectWithId, so an id that the catalogue lacks fails the content check there
// and doesn't pass as a size of nothing.
Size sizeOfObject(const std::string& objectId) {
    return sizeOf(objectWithId(objectId).imageUri);
}

}  // namespace

AttributeQuizSchema* JigsawJumbleQuiz::getData() {
    panelAdSupported = true;
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->hashKeys = {PegHoleKey};
    // This must come before the setup calls below, since the faint picture and the pieces read it.
    puzzleObject_ = getSetObjects().front();

    const Rect boxGridArea = setupHoleContainerRect(quiz);
    createPieces(quiz, setupPegContainerRect(quiz));
    createHoleSprites(quiz, boxGridArea);
    setQuizRehydrationParameters(quizSet->objectSrc, "", "");
    return quiz;
}

// The odd factors here and below allow for the rims in the pictures of box and strip.
Rect JigsawJumbleQuiz::setupHoleContainerRect(AttributeQuizSchema* quiz) {
    const Size box = sizeOf(BoxImage), mask = sizeOfObject("quizchrome_set1_jigsaw_box_mask");
    const Size room{canvasSize.width - sizeOfObject("quizchrome_set1_jigsaw_strip").width, heightBelowBanner()};
    // Half of what is left over goes on either side, so the box stands in the middle of the room
    // beside the strip. With a room 800 wide and a box of 600, corner.x is 100.
    const Point corner = (room - box).center();
    boxRect_ = {canvasOrigin + corner, box};
    addPicture(this, BoxImage, boxRect_.center(), BoxZ);
    quiz->add(createDecorativeSprite(puzzleObject_->imageUri, boxRect_.center()))->opacity = FaintOpacity;

    // The corner is still relative to the canvas here, so the factors stretch the gap round the
    // box: a corner.y of 100 becomes 108.1. The origin is added afterwards.
    const Point inner{1.03f * corner.x - Utilities::getVisibleWidthAdjustmentFactor() / 36, 1.081f * corner.y};
    return {canvasOrigin + inner, {1.01f * mask.width, 1.005f * mask.height}};
}

Rect JigsawJumbleQuiz::setupPegContainerRect(AttributeQuizSchema* quiz) const {
    const std::string image = objectWithId("quizchrome_set1_jigsaw_strip_2").imageUri;
    const Size size = sizeOf(image);
    // The strip ends flush with the right edge of the canvas, in the width that
    // setupHoleContainerRect left free for it.
    const Rect strip({canvas().maxX() - size.width, canvasOrigin.y + 25}, size);
    quiz->add(createDecorativeSprite(image, strip.center()))->opacity = StripOpacity;

    const Size rim{0.2f * size.width, heightBelowBanner() / 5};
    // One and a half rims come off the size, but the area moves in by just one rim. A strip 200
    // wide has a rim of 40, so the area starts 40 in, is 140 wide and leaves 20 at the right.
    return {strip.origin() + Point{rim.width, 0.25f * rim.height}, size - rim * 1.5f};
}

void JigsawJumbleQuiz::createPieces(AttributeQuizSchema* quiz, Rect shadowArea) const {
    const Rect slotArea(shadowArea.x * 1.007f, shadowArea.y * 1.09f, shadowArea.width * 0.88f,
                        shadowArea.height * 0.99f);
    GridSchema slots = gridOver(slotArea, PieceCount, 1);
    // The slots are shuffled and the pieces aren't: index counts on in order, so piece 0 keeps its
    // own mask, key and tag wherever it lands.
    std::ranges::shuffle(slots.cells, rng());
    for (int index = 0; Point slot : slots.cells) {
        Url picture(PotpourriSprite::createJigsawSpriteUri(puzzleObject_->objectId, idFor(Mask, index), Side, Side,
                                                           index / Side, index % Side));
        picture.addParam("jigsawBox", "quizchrome_set1_jigsawbox");
        auto* piece = quiz->add(createPegSprite(picture.getUri(), filled(PieceKey, index), slot));
        piece->fitSize = slots.cellSize;
        piece->dropScale = 1;
        // onSolutionSpriteClicked reads this number to find the shadow that belongs to the piece.
        piece->tag = index;

        auto* shadow = quiz->add(createDecorativeSprite(imageOf(idFor(Shadow, index)), slot));
        shadow->fitSize = {shadowArea.width, shadowArea.height / PieceCount};
        // The index may go up only here, at its last use in the round, or the piece and its shadow
        // would get different numbers.
        shadow->selector = filled(ShadowSelector, index++);
    }
}

// The knobs of the lower row reach up or to the right, those of the upper row down or to the left.
void JigsawJumbleQuiz::createHoleSprites(AttributeQuizSchema* quiz, Rect boxGridArea) const {
    const GridSchema boxGrid = gridOver(boxGridArea, Side, Side);
    for (int index = 0; Point cell : boxGrid.cells) {
        // A mask includes the knobs and is larger than the picture of the hole. Half the
        // difference is how far the knobs push the middle of the piece away: a mask 150 wide over
        // a hole of 120 moves it by 15.
        const Point halfKnob = (sizeOfObject(idFor(Mask, index)) - sizeOf(HoleImage)).center();
        // The cells aren't shuffled, so indexes 0 and 1 are the lower row and 2 and 3 the upper
        // one.
        const Point place = index < Side ? cell + halfKnob : cell - halfKnob;
        quiz->add(createHoleSprite(HoleImage, filled(PieceKey, index++), place));
    }
}

void JigsawJumbleQuiz::onDropOverWrongHole(Node* piece) {
    playSound("effect_card_flip");
    AttributeBasedQuizLayer::onDropOverWrongHole(piece);
}

void JigsawJumbleQuiz::onSolutionSpriteClicked(Node* piece) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(piece);
    // crumple does nothing on a null node, so a shadow that isn't found does no harm.
    crumple(findNode(filled(ShadowSelector, piece->tag())));
}

void JigsawJumbleQuiz::onQuizProcessingComplete() {
    run(sequence(wait(1), call([this] { createFinalImage(); }), completion()));
}

void JigsawJumbleQuiz::createFinalImage() {
    Sprite* box = addPicture(this, BoxImage, boxRect_.center(), FinalImageZ, "finalImage");
    // The picture hangs on the box, so the zoom below carries both together. BoxZ ranks it within
    // the box, not on the layer.
    addPictureInCenter(box, puzzleObject_->imageUri, BoxZ);
    Utilities::showHintZoom(box, 2);
}

}  // namespace WhApp::Quiz
