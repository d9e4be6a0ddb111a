/*
 * Runs a memory board from the deal to the last pair. load asks the derived game for the cards,
 * shuffles them, makes a back and a face sprite for each and lets the game place them, after which
 * a short preview shows all faces. Only then are touches heard: turnCardAt opens up to two cards,
 * and checkMatch compares them a second later. tiles_ holds the whole board and openTiles_ points
 * into it, so tiles_ must not grow or shrink once play has begun.
 */
#include "quiz/memory/MemoryCardsQuiz.h"

#include "kit/kit.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

constexpr int FirstCardZ = 10;
constexpr float HalfTurnSeconds = 0.25f, PreviewSeconds = 1.5f, CheckSeconds = 1;
constexpr float FrameMargin = 0.2f;  // off the scale at which a picture would fill its frame

// Two sprites act as one card: the first turns until it is edge-on at 90 degrees and hides, then
// the second appears edge-on at 270 and turns to the front. The whole turn takes 0.5 seconds.
void turnOver(Node* from, Node* to) {
    from->run(sequence(flip(HalfTurnSeconds, 0, 90), hide()));
    to->run(sequence(wait(HalfTurnSeconds), show(), flip(HalfTurnSeconds, 270, 360)));
}

void particalExplosion(Node* card) {
    addStarBurst(card, card->contentSize().center());
}

}  // namespace

bool MemoryCardsQuiz::load(AvailableQuizTypeSetSchema* play) {
    QuizBaseLayer::load(play);
    openQuizSet({.name = quizName});
    panelAdSupported = true;
    // The derived constructor must have set the rows and columns by now. A board of 2 by 3 needs 3
    // pairs, and getData must return 6 cards for it.
    const auto pairCount = std::size_t(rowCount * columnCount / 2);
    requireContent(quizSet->objects.size() >= pairCount, "a set has too few pictures for the board");
    std::vector<MemoryGameTileSchema> cards = getData(pairCount);
    std::ranges::shuffle(cards, rng());

    addPicture(this, quizSet->bgImg, {})->setAnchor(0, 0);
    for (int index = 0; const MemoryGameTileSchema& card : cards) {
        // Cards fill the board row by row: with 3 columns, index 4 comes to row 1, column 1.
        layOut(tiles_.emplace_back(createTile(card, FirstCardZ + index)), index / columnCount, index % columnCount);
        ++index;
    }
    AttributeQuizSchema* quiz = createQuizSchema(*quizDescription);
    quiz->questionBgColor = quizSet->qsBgColor;
    beginPlay(*quiz);
    showLoadAnimation();
    return true;
}

// "customKey1": the cards' back.
MemoryGameTileSchema MemoryCardsQuiz::cardOf(const QuizSetObjectDataSchema& object) const {
    const std::string picture = imageOf(object.objectId);
    return {.matchKey = picture, .faceImage = picture, .backImage = quizSet->customKey1};
}

MemoryCardsQuiz::MemoryTile MemoryCardsQuiz::createTile(const MemoryGameTileSchema& card, int z) {
    const bool isFramed = !card.frameImage.empty();
    Sprite* back = addPicture(this, card.backImage, {}, z, "cardBack");
    Sprite* face = addPicture(this, isFramed ? card.frameImage : card.faceImage, {}, z, "cardFace");
    requireContent(back->texture() && face->texture(), "a card has no picture");
    // With a frame, the frame itself is the face and the picture its child, so both turn and hide
    // together.
    if (isFramed) {
        Sprite* picture = addPictureInCenter(face, card.faceImage);
        picture->setScale(Utilities::getScaleF(picture->contentSize(), face->contentSize()) - FrameMargin);
    }
    face->setVisible(false);
    return {card.matchKey, back, face};
}

Size MemoryCardsQuiz::boardSize(Size card) const {
    return {std::floor((card.width + Gap) * float(columnCount) - Gap), std::floor(card.height * float(rowCount) + Gap)};
}

Point MemoryCardsQuiz::firstPlace(Size card, float topBand) const {
    // The band comes off the height while the origin stays, which centres the board in the space
    // below the band. In a room 1000 wide, a board of 320 starts at 340, and half a card further
    // is the first middle.
    const Size room = Utilities::getVisibleSize() - Size{0, topBand};
    return Utilities::getVisibleOrigin() + (room - boardSize(card)).center() + card.center();
}

void MemoryCardsQuiz::showLoadAnimation() {
    auto showAllTiles = [this] {
        for (MemoryTile& tile : tiles_) turnOver(tile.backSprite, tile.faceSprite);
    };
    auto hideAllTiles = [this] {
        for (MemoryTile& tile : tiles_) turnOver(tile.faceSprite, tile.backSprite);
    };
    auto listen = [this] {
        onTouches({.began = [this](const Touches& touches) { turnCardAt(toLocal(touches.front().location)); },
                   .takes = false});
    };
    run(script({{0, showAllTiles}, {PreviewSeconds, hideAllTiles}, {0.1f, listen}}));
}

void MemoryCardsQuiz::turnCardAt(Point point) {
    // Open cards are passed over, so a second tap on a card can't pair it with itself.
    const auto tile = std::ranges::find_if(tiles_, [point](const MemoryTile& each) {
        return !each.isOpen && each.backSprite->boundingBox().contains(point);
    });
    if (tile == tiles_.end() || openTiles_.size() == 2) return;
    playSound("effect_card_flip");
    tile->isOpen = true;
    openTiles_.push_back(&*tile);
    // It may still be turning down, which would hide the face again.
    tile->backSprite->stopActions();
    tile->faceSprite->stopActions();
    turnOver(tile->backSprite, tile->faceSprite);
    if (openTiles_.size() == 2) run(sequence(wait(CheckSeconds), call([this] { checkMatch(); })));
}

void MemoryCardsQuiz::checkMatch() {
    // Emptying the list lets the child turn cards again at once; until here a third card was
    // refused.
    const std::vector<MemoryTile*> pair = std::exchange(openTiles_, {});
    if (pair[0]->matchKey != pair[1]->matchKey) {
        wrongAttempt();
        for (MemoryTile* tile : pair) {
            tile->isOpen = false;
            turnOver(tile->faceSprite, tile->backSprite);
        }
        return;
    }
    for (MemoryTile* tile : pair) particalExplosion(tile->faceSprite);
    // Cards that didn't match have been closed again, so when all are open, all pairs are found.
    if (!std::ranges::all_of(tiles_, &MemoryTile::isOpen)) return;
    // The game's own hook runs before the quiz is completed.
    onBoardFinished();
    complete();
}

}  // namespace WhApp::Quiz
