/*
 * Lays out a card of pictures, asks for those that match one of them, and sends each tapped match
 * into a vessel. getData narrows the set to objects that have the wanted properties, cuts it to a
 * full grid, draws the called item from what is left, then builds the question, the card and the
 * sink in that order. Subclasses change the look through setupLayoutProperties, addSink and
 * sendToSink, and through mostColumns_ and cardZ_, which must be set before getData runs.
 * calledItem_ and answerAudioId_ are kept in fields for use after the set-up, when cards are
 * tapped.
 */
#include "quiz/bingo/BingoQuiz.h"

#include "common/Url.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizUtils.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BingoQuiz> row("BingoQuiz");

constexpr int MostRows = 3;
constexpr float CardShare = 0.7f;  // of the canvas's width; the sink has the rest
constexpr float Margin = 20;
constexpr float SinkOverhang = 28;  // what a narrow screen takes from the card's room
constexpr std::string_view CardColor = "56C5FF", BoxColor = "4294DE";
constexpr float SinkScale = 1.5f, SinkWalls = 60;
constexpr float JumpSeconds = 0.6f, JumpHeight = 150;

}  // namespace

// The set's keys: 1 and 2 the properties that a card must share with what is called, 3 the vessel that takes the cards.
AttributeQuizSchema* BingoQuiz::getData() {
    openQuizSet();
    primaryProperty_ = quizSet->customKey1;
    secondaryProperty_ = quizSet->customKey2;
    QuizObjects candidates = getFilteredBingoObjectList();
    requireContent(!candidates.empty(), "nothing in " + quizSet->objectSrc + " can be called");
    const std::string permutation = QuizUtils::random_shuffle_quiz(candidates.begin(), candidates.end());

    // The root rounded down keeps rows times columns within what there is, so the resize only
    // cuts: 7 candidates give 2 by 2, and 9 or more give 3 by 3, or 3 rows of 2 if mostColumns_ is
    // 2.
    const int rowCount = std::min(MostRows, int(std::sqrt(candidates.size())));
    const int columnCount = std::min(rowCount, mostColumns_);
    candidates.resize(std::size_t(rowCount * columnCount));
    // Drawn after the cut, so the called item is itself on the card.
    calledItem_ = anyOf(candidates);
    AttributeQuizSchema* quiz = setupPageProperties();
    const GridSchema gridLocations = setupLayoutProperties(quiz, rowCount, columnCount);
    setupQuizElements(quiz, candidates, gridLocations);

    const std::string properties = primaryProperty_ + (secondaryProperty_.empty() ? "" : "_" + secondaryProperty_);
    setQuizRehydrationParameters(quizSet->objectSrc, properties + "_" + calledItem_->name, permutation);
    return quiz;
}

QuizObjects BingoQuiz::getFilteredBingoObjectList() const {
    QuizObjects objects = getSetObjects();
    for (const std::string& property : {primaryProperty_, secondaryProperty_}) {
        if (property.empty()) continue;
        // An object without a value for a property in use can't be called or matched by it, so it
        // is dropped.
        std::erase_if(objects, [&](auto* object) { return objectStore->getObjectProperty(object, property).empty(); });
    }
    return objects;
}

GridSchema BingoQuiz::setupLayoutProperties(AttributeQuizSchema* quiz, int rowCount, int columnCount) {
    const float room = CardShare * canvasSize.width;
    const float side = std::trunc(std::min(heightBelowBanner() - 2 * Margin, room - CornerButtonRoom - SinkOverhang));
    // Centred in its room unless that would bring it too near the left edge: a room of 700 and a
    // side of 400 leave 150 on the left, or CornerButtonRoom if that is more.
    const Rect bingoCardRect(canvasOrigin + Point{std::max((room - side) / 2, CornerButtonRoom), Margin}, {side, side});
    const auto* board = quiz->add(createGridSprite(bingoCardRect, rowCount, columnCount, CardColor, BoxColor));
    // The places are read from the board's own picture description, so they agree with the boxes
    // drawn; they count from the card's corner and are then moved to where it lies.
    GridSchema grid = PotpourriSprite::getGridLocations(Url(board->imageUri));
    for (Point& cell : grid.cells) cell += bingoCardRect.origin();
    return grid;
}

// A name is asked for as "english_cow"; any other property by its value and the kind of things: "red", "fruit".
AttributeQuizSchema* BingoQuiz::setupPageProperties() {
    answerAudioId_ = objectStore->getObjectProperty(calledItem_, primaryProperty_);
    const std::string& type = objectStore->getSet(quizSet->objectSrc)->type;
    const std::string typeWord = "word_" + type;
    const bool isByName = primaryProperty_ == RealWorldObjectMetaInfoStore::property_name;
    QuizTextsSchema texts = *quizSet;
    texts.bgMusic =
        isByName ? filled(texts.bgMusic, answerAudioId_)
                 : filled(texts.bgMusic, Utilities::getCanonicalNameFromId(primaryProperty_, answerAudioId_), type);
    AttributeQuizSchema* quiz = isByName ? createQuizSchema(texts, typeWord, answerAudioId_)
                                         : createQuizSchema(texts, answerAudioId_, typeWord);
    quiz->hintsEnabled = true;
    return quiz;
}

void BingoQuiz::setupQuizElements(AttributeQuizSchema* quiz, const QuizObjects& candidates,
                                  const GridSchema& gridLocations) {
    const Size box{gridLocations.cellSize.width - Margin, gridLocations.cellSize.height - Margin};
    for (std::size_t i = 0; i < candidates.size(); ++i) {
        auto* card = quiz->add(createCandidateSprite(candidates[i]->imageUri, gridLocations.cells[i], box));
        card->zIndex = cardZ_;
        card->object = candidates[i];
        card->isSolution =
            objectStore->matchObjectOnProperties(candidates[i], calledItem_, {primaryProperty_, secondaryProperty_});
        // The first match in the shuffled order stands for the question; it need not be the called
        // item.
        if (card->isSolution && !quiz->questionSprite) quiz->questionSprite = card;
    }
    addSink(quiz, objectWithId(quizSet->customKey3));
}

void BingoQuiz::addSink(AttributeQuizSchema* quiz, const RealWorldObjectSchema& sink) {
    // The foot is at the middle of the sink's share, (1 + 0.7) / 2 = 0.85 of the width. A sink of
    // 100 by 200, drawn at 1.5, has its middle 50 to the left of the foot and 150 above it, which
    // puts its base on the foot's level.
    const Point foot = canvasOrigin + Point{(1 + CardShare) / 2 * canvasSize.width, Margin};
    auto* record =
        quiz->add(AttributeSpriteSchema::create(sink.imageUri, foot + Point{-sink.w, SinkScale * sink.h} / 2));
    record->selector = Sink;
    record->scale = SinkScale;
    record->bringToFrontOnTouch = false;  // it would hide what it holds
}

void BingoQuiz::onSolutionSpriteClicked(Node* card) {
    playSound(answerAudioId_);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(card);
    card->stopActions(Utilities::HintZoomTag);  // it would bring back the size on the card
    sendToSink(card, findNode(Sink));
}

void BingoQuiz::sendToSink(Node* card, const Node* sink) {
    addSparkleEffectToNodeTweakVolume(card, 0.4f);
    playSound("effect_object_moving");
    // The bounding box has the sink's scale in it; the walls take 60 off, so a sink 180 wide
    // leaves 120 for the card.
    const Size room{sink->boundingBox().width - SinkWalls, sink->boundingBox().height - SinkWalls};
    card->run(jumpInto(sink->position() - Point{0, Margin}, Utilities::getScaleF(card->contentSize(), room)));
}

Action BingoQuiz::jumpInto(Point place, float scale) {
    return together(jumpTo(JumpSeconds, place, JumpHeight, 1), scaleTo(JumpSeconds, scale));
}

}  // namespace WhApp::Quiz
