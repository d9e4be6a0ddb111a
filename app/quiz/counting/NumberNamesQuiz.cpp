/*
 * Lays out two number cards, a flower with the answer's number and a butterfly to be dragged to
 * the right card. The order in getData matters: answerObject_ is chosen first, because
 * createOption compares each number with it, and the cards come before the butterfly, because
 * createButterfly needs the answerUri_ that the right card leaves behind. Both creators are
 * virtual, so a subclass can change the pieces and keep the layout.
 */
#include "quiz/counting/NumberNamesQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<NumberNamesQuiz> row("NumberNamesQuiz");

constexpr int OptionCount = 2;
constexpr int MostOnSmallCard = 10;

}  // namespace

AttributeQuizSchema* NumberNamesQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->hashKeys = {DarkHoleKey};
    sparklesTwice = true;
    const QuizObjects numbers = pickObjects(getSetObjects(), OptionCount);
    answerObject_ = anyOf(numbers);

    Rect optionsRect = partOf(canvas(), 0.2f, 0, 0.3f, 0.8f);
    optionsRect.y += 15;
    const GridSchema optionsGrid = gridOver(optionsRect, OptionCount, 1);
    const GridSchema questionsGrid = gridOver(partOf(canvas(), 0.6f, 0, 0.4f, 0.9f), 2, 1);
    for (std::size_t i = 0; i < numbers.size(); ++i) quiz->add(createOption(*numbers[i], optionsGrid.cells[i]));
    quiz->add(createCountSpriteDecorativeNode("quizchrome_set1_flower",
                                              filled("number_set20_1_medium_{0}", answerObject_->name), "336600",
                                              questionsGrid.cells[1], questionsGrid.cellSize * 0.75f, 0.8f));
    quiz->add(createButterfly(questionsGrid.cells[0]))->fitSize = optionsGrid.cellSize * 0.5f;
    return quiz;
}

AttributeSpriteSchema* NumberNamesQuiz::createOption(const RealWorldObjectSchema& number, Point place) {
    auto* card = AttributeSpriteSchema::create(
        PotpourriSprite::createNumberNamesOptionSpriteUri(number.name, number.text, ""), place, 500);
    card->isTouchable = false;
    // Compares addresses, not names, so the number has to be the very object that getData picked.
    // The wrong card leaves here without a hole key and can't take the butterfly.
    if (&number != answerObject_) return card;

    // Number 10 still gets kind 1, and 11 gets kind 2. The kind tells which rectangle's width to
    // measure.
    const int cardKind = std::atoi(number.name.c_str()) <= MostOnSmallCard ? 1 : 2;
    const float width = sizeOf(objectWithId(filled("quizchrome_set1_rectangle_{0}", cardKind)).imageUri).width;
    card->isReference = card->isSolution = true;
    card->attributes[DarkHoleKey] = filled("number_{0}", number.name);
    // The butterfly settles half a width to the right of the card's place: at x 200 and width 160,
    // that is 280.
    card->targetPositions = {place + Point{width / 2, 0}};
    answerUri_ = card->imageUri;
    return card;
}

AttributeSpriteSchema* NumberNamesQuiz::createButterfly(Point place) {
    auto* butterfly = createDarkHolePegSprite(objectWithId("quizchrome_set1_butterfly").imageUri,
                                              filled("number_{0}", answerObject_->name), answerUri_, place);
    butterfly->attributes[PegHoleOverlapKey] = "100";
    return butterfly;
}

void NumberNamesQuiz::onSolutionSpriteClicked(Node* butterfly) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(butterfly);
    playNumberAudio();
}

void NumberNamesQuiz::playNumberAudio() const {
    playSound("number_" + answerObject_->name);
}

}  // namespace WhApp::Quiz
