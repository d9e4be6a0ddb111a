/*
 * Shows the two halves of one or two pictures, and lets either half be brought to the other. Each
 * half has its own group, with an empty slot for the half it lacks and the whole picture, unseen,
 * across both. The left half therefore fits the slot beside the right half, and the other way
 * round. When one arrives, onSolutionSpriteClicked clears both halves and brings up the whole
 * picture that lies at the slot. It also ends the quiz itself, as getData suppresses the automatic
 * ending.
 */
#include "quiz/jigsaws/JoinThePiecesQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/jigsaws/Slices.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<JoinThePiecesQuiz> row("JoinThePiecesQuiz");

constexpr int Left = 0, Right = 1, Halves = 2;
constexpr Size CellMargin{20, 20};

// One half, the empty slot beside it, and unseen behind both the whole picture, which the slot's URI finds.
void addGroup(AttributeQuizSchema* quiz, RealWorldObjectSchema& object, int side, Point centre, Size room) {
    requireContent(object.w > 0 && object.h > 0, object.objectId + " has no size");
    const Size halfSize{object.w / 2, object.h};
    // The cap at 1 keeps a small picture at its own size, however much room there is.
    const float scale = std::min(Utilities::getScaleF(halfSize, room), 1.f);
    // A half 200 wide at scale 0.5 has its slot 100 away, to the right of a left half and to the
    // left of a right one. The whole picture is centred between them, 50 away.
    const Point toSlot{(side == Left ? scale : -scale) * halfSize.width, 0};
    const Slice shown{object.objectId, side, 1, Halves, "false"};
    const Slice missing{object.objectId, side == Left ? Right : Left, 1, Halves, "false"};

    auto* whole = quiz->add(AttributeBasedQuizLayer::createBackgroundSprite(object.imageUri, centre + toSlot / 2));
    auto* half = quiz->add(shown.createRecord(Slice::Piece, centre));
    auto* slot = quiz->add(missing.createRecord(Slice::Hole, centre + toSlot));
    whole->scale = half->scale = slot->scale = scale;
    whole->opacity = 0;
    whole->selector = slot->imageUri;
    half->object = &object;
    // The peer is the other half as a piece, not as a slot. The two URIs differ in their opacity.
    half->attributes[AttributeBasedQuizLayer::PeerUri] = missing.uri(Slice::Piece);
}

}  // namespace

AttributeQuizSchema* JoinThePiecesQuiz::getData() {
    panelAdSupported = suppressAutoComplete = true;
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->hashKeys = {PegHoleKey};
    const QuizObjects all = objectsOfSet(quizSet->objectSrc);
    // The range leaves out 3, so there are one or two objects, and no more than the set holds.
    const int objectCount = std::min(Utilities::getRandomNumberWithinRange(1, 3), int(all.size()));

    const Rect layoutArea(onScreen(0.218f, 0.035f),
                          {0.56f * Utilities::getVisibleSize().width, 0.8f * Utilities::getVisibleSize().height});
    const GridSchema grid = gridOver(layoutArea, objectCount, Halves);
    // A single object may fill up to half the canvas each way. On a canvas of 800 by 600 that is
    // 380 by 280 after the margin.
    const Size pieceSize = (objectCount == 1 ? canvasSize / 2 : grid.cellSize) - CellMargin;
    auto cell = grid.cells.begin();
    for (RealWorldObjectSchema* object : pickObjects(all, std::size_t(objectCount))) {
        // Each object takes two cells, left then right, so the iterator uses up exactly the
        // objectCount * 2 cells of the grid.
        for (int side : {Left, Right}) addGroup(quiz, *object, side, *cell++, pieceSize);
    }
    return quiz;
}

void JoinThePiecesQuiz::onSolutionSpriteClicked(Node* node) {
    AttributeQuizBaseSprite* half = AttributeQuizBaseSprite::of(node);
    if (half->childCount() == 0) return;  // two hands brought both halves; the other came first
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(half);
    removePeersFromSolutionSet(half, nullptr);
    for (AttributeQuizBaseSprite* spent : {half, record->peerSprites.front()}) {
        // Losing its children is also the mark that the check at the top looks for when the second
        // half arrives.
        spent->removeChildren();
        spent->isTouchable = false;
    }

    // The slot that the half went to names the whole picture beside it, through the selector set
    // in addGroup.
    Node* whole = findNode(AttributeSpriteSchema::of(half->targetNode)->imageUri);
    const Action count = call([this, whole] { AttributeBasedQuizLayer::onSolutionSpriteClicked(whole); });
    // Whether this was the last pair is decided now, after the peers are taken out, and not when
    // the sequence gets there.
    const Action end = solutionSet.empty() ? sequence(wait(0.1f), completion()) : Action();
    reinforce(whole, 0.2f, say(record->object->name), sequence(wait(0.3f), count, end));
}

}  // namespace WhApp::Quiz
