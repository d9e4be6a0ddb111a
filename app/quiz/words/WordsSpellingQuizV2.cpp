/*
 * Picks one object whose name has enough letter orders, then puts its spelling and two shuffles of
 * it in a column at the right and its picture in the space left over. getData gives the right row
 * the selector by which the repeated hint finds it, and keeps the object whose name is spoken
 * after a right tap, so it has to run before the hint or a tap. Both tap handlers work on the
 * letter boxes inside the tapped row and then hand over to the base class.
 */
#include "quiz/words/WordsSpellingQuizV2.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "sprites/PotpourriSprite.h"

#include <set>

namespace WhApp::Quiz {

namespace {

const QuizRow<WordsSpellingQuizV2> row("WordsSpellingQuizV2");

constexpr std::size_t OptionCount = 3, LetterBoxCount = 5;
constexpr std::string_view LetterBox = "letter_box_item", RightOption = "correct_spell_option";
constexpr std::string_view HintKey = "correctHintHighlightere";
constexpr float HintSeconds = 3, LetterSeconds = 1.5f, LetterSwell = 1.1f, RowSwell = 1.05f;

std::string spellingOf(const RealWorldObjectSchema* object) {
    return Utilities::getCanonicalName("spelling", object->name);
}

// "ox" has only two orders.
bool canBeJumbled(std::string word) {
    // Only from the sorted order does next_permutation step through all orders before it reports
    // false. Equal letters don't count twice: "egg" goes on to "geg" and "gge", which makes
    // exactly three.
    std::ranges::sort(word);
    std::size_t orders = 1;
    while (orders < OptionCount && std::ranges::next_permutation(word).found) ++orders;
    return orders == OptionCount;
}

std::vector<std::string> getSpellingsList(std::string word) {
    std::set<std::string> different = {word};
    // A word with fewer than three orders would keep this loop running for ever, so getData drops
    // such words with canBeJumbled first.
    while (different.size() < OptionCount) {
        std::ranges::shuffle(word, rng());
        different.insert(word);
    }
    std::vector<std::string> spellings(different.begin(), different.end());
    // The set has sorted the spellings, so without this shuffle the alphabet would decide the row
    // of the right one.
    std::ranges::shuffle(spellings, rng());
    return spellings;
}

void highlightItem(Node* item, float delay, const std::string& audioId, float scale) {
    item->run(sequence(wait(delay), tintTo(0.1f, Color3::Green), say(audioId), scaleTo(0.5f, scale), scaleTo(0.5f, 1)));
}

}  // namespace

AttributeQuizSchema* WordsSpellingQuizV2::getData() {
    suppressAutoComplete = true;
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.fullBleed = QuizOpening::FullBleed::Always}));
    hasNavButtonsOffset = quizSet->isFullBleed;
    quiz->questionBgColor.clear();
    QuizObjects objects = objectsOfSet("spelling_objects_scene220");
    std::erase_if(objects, [](const RealWorldObjectSchema* object) { return !canBeJumbled(spellingOf(object)); });
    // At least one object must be left after the filter, since front() needs an element.
    spellingObject_ = pickObjects(objects, 1).front();
    const std::string correctSpelling = spellingOf(spellingObject_);

    const Size box = sizeOf(objectWithId(letterBoxObjId).imageUri);
    const float sideMargin = (Utilities::isSmallDevice() ? 0.05f : 0.1f) * canvasSize.width;
    // Room for five boxes a row, whatever the word's length: boxes of 60 by 60 give a column of
    // 310 by 225.
    const Size column{LetterBoxCount * (box.width + 2), OptionCount * (box.height + 15)};
    const Rect options({canvasSize.width - column.width - sideMargin, (canvasSize.height - column.height) / 2}, column);
    const GridSchema optionLocations = gridOver(options, OptionCount, 1);
    auto place = optionLocations.cells.begin();
    for (const std::string& spelling : getSpellingsList(correctSpelling)) {
        auto* option = quiz->add(AttributeSpriteSchema::create(
            PotpourriSprite::createWordSpellingUri(spelling, letterBoxObjId, LetterBox), *place++));
        // The spellings all differ, so exactly one row becomes the solution and gets the selector.
        option->isSolution = spelling == correctSpelling;
        if (option->isSolution) option->selector = RightOption;
    }

    // On a canvas 1000 wide with a margin of 100 and a column of 310, the rows start at 590 and
    // the picture gets 100 to 585.
    const Rect room(sideMargin, options.y, options.x - sideMargin - 5, column.height);
    auto* picture = quiz->add(createDecorativeSprite(spellingObject_->imageUri, room.center()));
    picture->fitSize = room.size();
    picture->selector = "main_object";
    return quiz;
}

void WordsSpellingQuizV2::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    every(HintSeconds, HintKey, [this] { highliteCorrectOption(); });
}

void WordsSpellingQuizV2::highliteCorrectOption() {
    findNode(RightOption)->run(pulse(0.4f, RowSwell));
}

void WordsSpellingQuizV2::onSolutionSpriteClicked(Node* option) {
    // Otherwise the hint would go on pulsing the row that is swelled below.
    unschedule(HintKey);
    float delay = 0;
    // All actions start now and wait their turn: "cat" lights its letters at 0, 1.5 and 3 seconds,
    // the whole row at 4.5, and completion is set for 5.5.
    for (Node* box : DomUtils::querySelectorAll(option, LetterBox)) {
        const std::string& letter = *DomUtils::getData<std::string>(box, "AssociatedLetter");
        highlightItem(box, delay, filled("alphabet_set3_{0}", letter), LetterSwell);
        delay += LetterSeconds;
    }
    highlightItem(option, delay, spellingObject_->audioId, RowSwell);
    completeAfter(delay + 1);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(option);
}

void WordsSpellingQuizV2::onNonSolutionSpriteClicked(Node* option) {
    for (Node* box : DomUtils::querySelectorAll(option, LetterBox)) box->setColor(Color3::Red);
    AttributeBasedQuizLayer::onNonSolutionSpriteClicked(option);
}

}  // namespace WhApp::Quiz
