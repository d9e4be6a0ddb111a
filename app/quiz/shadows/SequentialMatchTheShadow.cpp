/*
 * Spells a word by having its letters dragged down onto their shadows. getData takes the next word
 * of the set, cuts it into characters and gives each a cell in two rows of equal layout;
 * characters without a picture stand in the lower row from the start. At the end the letters fade
 * out, close up unseen and fade in again together with the word's picture. The choice of small or
 * capital letters is a user setting, read when a word is opened.
 */
#include "quiz/shadows/SequentialMatchTheShadow.h"

#include "common/AppManager.h"
#include "controls/dialogs/ToggleButton.h"
#include "controls/dialogs/WhLabel.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/ResourceLoader.h"
#include "storage/DataStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SequentialMatchTheShadow> row("SequentialMatchTheShadow");

constexpr std::string_view CaseKey = "SequentialMatchTheShadowType";
constexpr const char *LowerCase = "lowerCaseLetters", *UpperCase = "uppercaseLetters";
constexpr std::string_view SmallLetter = "alphabet_set39_x_large_{0}", CapitalLetter = "alphabet_set28_{0}";
constexpr std::string_view Letter = "alphabet_{0}", Shadow = "alphabetShadow_{0}";
constexpr std::string_view Background = "common/backgrounds/background_fullbleed/background_rhymingobjects_{0}.png";
constexpr int PictureZ = 501, ToggleZ = 5050;

std::size_t nextSetObjectIndex = 0;  // of the word played last, for as long as the process runs

}  // namespace

AttributeQuizSchema* SequentialMatchTheShadow::getData() {
    AttributeQuizSchema* quiz = openShadowQuiz();
    quiz->backgroundImage = filled(Background, Utilities::getRandomNumberWithinRange(1, 4));
    const std::string letterCase = AppManager::userSettings()->getKey(CaseKey);
    // Small letters are the default as long as nothing is stored.
    isLowerCase_ = letterCase.empty() || letterCase == LowerCase;

    requireContent(!quizSet->objects.empty(), "its set is empty");
    // Moves on before use, so a set of five plays 1, 2, 3, 4, 0. The remainder also keeps the
    // index in range when another set with fewer words is opened.
    nextSetObjectIndex = (nextSetObjectIndex + 1) % quizSet->objects.size();
    // Points into the set's own list, which must therefore stay unchanged while the quiz runs.
    currentObject = &quizSet->objects[nextSetObjectIndex];
    const std::vector<std::string> letters = getLetters();
    requireContent(!letters.empty(), currentObject->objectId + " has no word");
    setupLayouts(int(letters.size()));
    for (std::size_t i = 0; i < letters.size(); ++i) addLetter(quiz, letters[i], i);
    // If no letter has a picture, there is nothing to drag and the word could not be solved.
    // adjustLayout also relies on there being one piece.
    requireContent(!quiz->sprites.empty(), "the letters of " + currentObject->objectId + " have no pictures");
    addToggle();
    return quiz;
}

std::vector<std::string> SequentialMatchTheShadow::getLetters() const {
    // Small letters also serve to look up the capital pictures; only the id around the letter
    // differs.
    std::string word = resourceLoader->asWord(currentObject->text);
    Utilities::tolower(word);
    std::vector<std::string> letters;
    for (char byte : word) {
        // The bytes of "é" are C3 and A9. C3 opens a new entry, while A9 has the top bits 10 and
        // is added to it, so the character stays whole and takes one cell.
        const bool continuesCharacter = (byte & 0xC0) == 0x80;  // in UTF-8
        // A word that starts with a continuing byte still gets an entry, or back() would be called
        // on an empty list.
        if (!continuesCharacter || letters.empty()) letters.emplace_back();
        letters.back() += byte;
    }
    return letters;
}

// The shadows get the lower half and the letters the upper one. Both rows have the same width and
// number of cells, so a letter starts straight above its shadow.
void SequentialMatchTheShadow::setupLayouts(int letterCount) {
    const Size screen = Utilities::getVisibleSize();
    const Size half{0.75f * screen.width, (screen.height - BannerHeight - 10) / 2};
    const Point corner = onScreen(0.125f, 0) + Point{0, 10};
    const auto rowAt = [&](Point origin) { return gridOver({origin, half}, 1, letterCount); };
    shadowGrid = rowAt(corner);
    pieceGrid = rowAt(corner + Point{0, half.height});
}

void SequentialMatchTheShadow::addLetter(AttributeQuizSchema* quiz, const std::string& letter, std::size_t place) {
    const auto* object = objectStore->getObject(filled(isLowerCase_ ? SmallLetter : CapitalLetter, letter));
    if (!object) {  // an "é" or a hyphen stands in the word from the start
        Label* given = WhLabel::createBoldTextLabel(letter, 56);
        given->setColor(Color3::Black);
        given->setPosition(shadowGrid.cells[place]);
        // With a letter's selector, the label fades and moves along with the real letters at the
        // end.
        DomUtils::setSelector(given, filled(Letter, place));
        return add(given, PictureZ);
    }
    const std::string &image = object->imageUri, &name = object->name;
    quiz->add(createQuizSprite(image, name, pieceGrid.cells[place]))->selector = filled(Letter, place);
    quiz->add(createReferenceQuizSprite(image, name, shadowGrid.cells[place]))->selector = filled(Shadow, place);
}

void SequentialMatchTheShadow::addToggle() {
    ToggleButton* toggle = ToggleButton::create(
        "common/chrome/quiz/toggle_upper_case.png", "common/chrome/quiz/toggle_lower_case.png",
        [this](ToggleButton*, auto) { toggleCaseButtonPresses(); }, isLowerCase_);
    toggle->setPosition(canvasOrigin.x + 0.8f * toggle->contentSize().width, canvas().midY());
    add(toggle, ToggleZ);
}

// Stores the other case and asks for the word to be skipped, and the next getData reads the
// setting. The letters on the screen are left as they are. Once the word is complete, a press does
// nothing.
void SequentialMatchTheShadow::toggleCaseButtonPresses() {
    if (isComplete) return;
    AppManager::userSettings()->setKey(CaseKey, isLowerCase_ ? UpperCase : LowerCase);
    events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent, this);
}

void SequentialMatchTheShadow::onSolutionSpriteClicked(Node* letter) {
    playSound(AttributeQuizBaseSprite::of(letter)->recordName);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(letter);
}

void SequentialMatchTheShadow::onQuizProcessingComplete() {
    scoreboardDelay = 2;  // the word is still fading in when the quiz completes
    // Runs after the letters have begun to fade out, so their jump to new places isn't seen, and
    // then brings them back with the picture.
    const auto showWord = [this] {
        adjustLayout();
        showObject();
        fadeLayoutTo(255);
    };
    run(timeline({{1, [this] { fadeLayoutTo(0); }}, {2, showWord}, {2, completion()}}));
}

std::vector<Node*> SequentialMatchTheShadow::lettersAndShadows() const {
    std::vector<Node*> all;
    // A cell can hold a letter and a shadow, or just a label, so nodes are gathered by selector
    // and not by a fixed count.
    for (std::size_t i = 0; i < pieceGrid.cells.size(); ++i) {
        for (Node* node : findNodes({filled(Letter, i), filled(Shadow, i)})) all.push_back(node);
    }
    return all;
}

void SequentialMatchTheShadow::fadeLayoutTo(int opacity) {
    for (Node* node : lettersAndShadows()) {
        // Ends whatever still runs on the node, or an older fade could work against this one.
        node->stopActions();
        node->run(fadeTo(1, opacity));
    }
}

// Towards the middle, but never so far that the letters cover each other.
void SequentialMatchTheShadow::adjustLayout() {
    const float cell = shadowGrid.cellSize.width, middle = shadowGrid.bounds.midX();
    const float gapCut = shadowGrid.cells.size() == 4 ? 50 : 80;
    // With cells 200 wide and a letter 90 wide, the step is 200 - 80 = 120, and a letter 300 from
    // the middle moves to 180. With cells of 100 the letter's 90 wins over 20. The outer limit
    // keeps a letter wider than its cell from spreading the row.
    const float step = std::min(std::max(cell - gapCut, solutionSprites.front()->boundingBox().width), cell);
    for (Node* node : lettersAndShadows()) {
        // A letter and its shadow have the same x and so stay together; the height doesn't change.
        node->setPosition(middle + (node->position().x - middle) * step / cell, node->position().y);
    }
}

void SequentialMatchTheShadow::showObject() {
    playSound(currentObject->audioId);
    // The upper row is free by now, as its letters have been dragged down.
    addPicture(this, currentObject->imgSrc, pieceGrid.bounds.center(), PictureZ);
}

}  // namespace WhApp::Quiz
