/*
 * Makes a puzzle of two strips, one above the other, from an object picked by chance. getData
 * gives the left of the canvas to the pieces and the wider right to the holes, and
 * setupQuizElements fills both from the same slices so that their keys agree. The faint picture
 * over the holes is stored under a selector. When the quiz is done, onQuizProcessingComplete finds
 * it by that selector, gives it the object's own picture and has it fade in and swell.
 */
#include "quiz/jigsaws/JigsawV2Quiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<JigsawV2Quiz> row("JigsawV2Quiz");

constexpr int Rows = 2, Columns = 1;
constexpr int FaintOpacity = 50, LetterThingZ = 100;
constexpr std::string_view WholePicture = "solBg";
constexpr std::string_view Panel = "background_fullbleed_set1_background_grey", SetWithoutPanels = "alphabet_2";
constexpr std::string_view LetterThings = "alphabet_object_set6_large";

}  // namespace

AttributeQuizSchema* JigsawV2Quiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet());
    quiz->hashKeys = {PegHoleKey};
    const QuizObjects objects = objectsOfSet(quizSet->objectSrc);
    // The upper end of the range is left out, so the index fits the list. It is kept because
    // createFaintPicture looks up its set at the same position.
    const auto index = std::size_t(Utilities::getRandomNumberWithinRange(0, std::ssize(objects)));
    puzzleObject_ = objects[index];

    const auto [width, height] = canvasSize;
    pieceArea_ = {canvasOrigin + Point{CornerButtonRoom, 20}, {0.3f * width, height - 70}};
    // On a canvas 1000 wide the pieces get 300, and the target runs from 390 to 960, which leaves
    // 40 at the right.
    targetArea_ = {canvasOrigin + Point{40 + 0.35f * width, 20}, {0.65f * width - 80, height - 70}};
    setupQuizElements(quiz, pieceArea_, Slice::Piece);
    setupQuizElements(quiz, targetArea_, Slice::Hole);
    if (quizSet->id != SetWithoutPanels) {
        for (const Rect& area : {pieceArea_, targetArea_}) {
            const std::string panel = PotpourriSprite::createRectangleMaskSpriteUri(Panel, area, "");
            quiz->add(AttributeSpriteSchema::create(panel, area.center()))->isTouchable = false;
        }
    }
    quiz->add(createFaintPicture(index))->selector = WholePicture;
    return quiz;
}

void JigsawV2Quiz::setupQuizElements(AttributeQuizSchema* quiz, Rect area, Slice::Role role) const {
    GridSchema grid = gridOver(area, Rows, Columns);
    // The holes keep their order so that they match the faint picture. With two strips, the
    // shuffle leaves the pieces in the right order about half the time.
    if (role == Slice::Piece) std::ranges::shuffle(grid.cells, rng());
    for (int index = 0; Point cell : grid.cells) {
        // The slice makes its key from the object's id and this index, so a piece and a hole of
        // the same index belong together.
        auto* strip = quiz->add(Slice{puzzleObject_->objectId, index++, Rows, Columns, "0"}.createRecord(role, cell));
        strip->dropScale = 1;
        strip->fitSize = grid.cellSize;
    }
}

// "customKey3" names a set of ready-made faint pictures, in the same order.
AttributeSpriteSchema* JigsawV2Quiz::createFaintPicture(std::size_t objectIndex) const {
    // An empty name must not reach objectsOfSet, which insists on a set with something in it.
    const QuizObjects readyMade = quizSet->customKey3.empty() ? QuizObjects{} : objectsOfSet(quizSet->customKey3);
    // The ready-made set may be shorter than the set of objects. With 5 pictures, index 5 falls
    // through to the object's own picture, made faint by its opacity.
    if (objectIndex < readyMade.size()) {
        return createBackgroundSprite(readyMade[objectIndex]->imageUri, targetArea_.center());
    }
    AttributeSpriteSchema* picture = createBackgroundSprite(puzzleObject_->imageUri, targetArea_.center());
    picture->opacity = FaintOpacity;
    return picture;
}

void JigsawV2Quiz::onQuizProcessingComplete() {
    for (Node* placedPiece : solutionSprites) placedPiece->removeChildren();
    Sprite* picture = findSprite(this, WholePicture);
    // The faint copy may be a ready-made picture, so the object's own one has to replace it before
    // it fades in.
    picture->setTexture(puzzleObject_->imageUri);
    if (quizSet->customKey2 == "showObject") {
        // No speech is passed to reinforce here, because completionAnimation says the sounds
        // itself.
        reinforce(picture, 0.5f, {}, sequence(wait(0.5f), completion()));
        completionAnimation(puzzleObject_->name, pieceArea_.center());
    } else {
        reinforce(picture, 0.5f, say(puzzleObject_->name), sequence(wait(0.1f), completion()));
    }
}

void JigsawV2Quiz::completionAnimation(const std::string& letter, Point point) {
    const auto* things = objectStore->getSet(LetterThings);
    const auto* thing = things ? objectStore->queryObject(things->objectList, "alphabet", letter) : nullptr;
    // Leaving early drops just the picture and its sounds. The quiz still ends, since completion
    // hangs on the sequence given to reinforce.
    if (!thing) return;
    Sprite* picture = addPicture(this, thing->imageUri, point, LetterThingZ);
    picture->setScale(0);
    picture->run(scaleTo(1, 1));
    run(sayInTurn({thing->alphabet, thing->phonic, thing->audioId}, 1));
}

}  // namespace WhApp::Quiz
