/*
 * Has the player trace the first three letters of a word, in print or cursive. getData keeps only
 * words whose letters can all be traced, and loadView creates those letters hidden. The opening
 * shows and speaks the word's picture, moves it into a frame and reveals the letters. From then on
 * lettersDone_ leads from one letter to the next, until patternMatchedEvent finds none left and
 * says the whole word.
 */
#include "quiz/tracing/LearnToWriteWords.h"

#include "common/Utilities.h"
#include "controls/dialogs/ToggleButton.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/ui/DomUtils.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LearnToWriteWords> printRow("LearnToWriteWords");
const QuizRow<LearnToWriteWordsV2> cursiveRow("LearnToWriteWordsV2");

const TracingSettings settings{
    .setChoice = TracingSettings::SetChoice::ButtonsOrLink,
    .crayons = {.objectId = "crayon_set5_crayon_{0}",
                .hasOwnColors = true,
                .firstColor = ColorPicker::RED,
                .keptColors = {0, 4, 7, 8, ColorPicker::GoldTextureTag, ColorPicker::BlueTextureTag},
                .markShift = {0, 8}},
    .hindiDotScale = 0.35f,
};
// Print and cursive share the settings but keep separate turns, so progress in one does not move
// the other.
TracingTurn printTurn, cursiveTurn;
// Kept outside the layer, so the chosen case is still known when the next quiz is built.
bool isLowerCase = true;  // of the print letters

constexpr std::string_view Background = "common/backgrounds/background_fullbleed/background_rhymingobjects_{0}.png";
constexpr std::string_view WidestLetter =
    "common/alphabets/alphabet_set31/alphabet_set31_x_large/alphabet_set31_x_large_m.png";
constexpr std::string_view descenderObjectIds[] = {"alphabet_g", "alphabet_j", "alphabet_p", "alphabet_q",
                                                   "alphabet_y"};
constexpr std::size_t LetterCount = 3, MostWords = 17;
constexpr int CrayonCount = 6;
constexpr int FrameZ = 500, PictureZ = 501, LetterZ = 2000, CrayonZ = 5000, ToggleZ = 5050;

}  // namespace

LearnToWriteWords::LearnToWriteWords(Script script)
    : TracingQuizLayer(settings, script == Script::Print ? printTurn : cursiveTurn), script_(script) {}

// The set's keys: 1 the kind of character, 2 the words, 3 the small letters, 4 the capital or the cursive ones.
AttributeQuizSchema* LearnToWriteWords::getData() {
    openTracingSet();
    QuizObjects words = objectsOfSet(quizSet->customKey2);
    // min keeps resize from growing a short list, which would fill it with null pointers for the
    // next step to dereference. The cut comes before the filter, so words after the 17th are not
    // used even when earlier ones drop out.
    words.resize(std::min(words.size(), MostWords));
    // Runs the same search that addLetters uses later, so a word that passes here has its three
    // letters there.
    std::erase_if(words, [this](const auto* word) { return lettersOf(*word).empty(); });
    takeNextObject(words);
    AttributeQuizSchema* quiz = createQuestion(quizSet->customKey1);
    quiz->backgroundImage = filled(Background, Utilities::getRandomNumberWithinRange(3, 6));
    return quiz;
}

// Gives either exactly three letters or none. "House" becomes "house" and yields h, o and u; with
// a set named "alphabet" the first is looked up as "alphabet_h". A word that is too short, a
// missing letter or one that cannot be traced makes the result empty.
QuizObjects LearnToWriteWords::lettersOf(const RealWorldObjectSchema& word) const {
    std::string text = resourceLoader->asWord(word.text);
    Utilities::tolower(text);
    if (text.size() < LetterCount) return {};
    const std::string& setName = script_ == Script::Print && isLowerCase ? quizSet->customKey3 : quizSet->customKey4;
    const QuizObjects alphabet = objectsOfSet(setName);
    QuizObjects letters;
    for (char character : text.substr(0, LetterCount)) {
        const auto letter = std::ranges::find(alphabet, setName + "_" + character, &RealWorldObjectSchema::objectId);
        if (letter == alphabet.end() || !TraceableSprite::canBeTraced((*letter)->imageUri)) return {};
        letters.push_back(*letter);
    }
    return letters;
}

void LearnToWriteWords::loadView(AttributeQuizSchema*) {
    addLetters();
    const Size crayon = sizeOf("common/chrome/quiz/base_crayons.png");
    const Point corner = onScreen(0.15f, 0) - Point{15, 0.6f * crayon.height};
    add(createColorBoard({corner, {CrayonCount * 1.5f * crayon.width, crayon.height}}, 1, CrayonCount), CrayonZ);
    putStripesOnCrayons();
    // Cursive reads the same letter set in either case, so the switch would change nothing there.
    if (script_ == Script::Print) addCaseToggle();
    runInitialAnimation();
}

// On 4:3 the word shrinks, to stay on the screen and clear of the frame.
void LearnToWriteWords::addLetters() {
    const bool isPrint = script_ == Script::Print;
    const float letterWidth = sizeOf(WidestLetter).width;
    const float step = isPrint ? letterWidth - 30 : 1.3f * letterWidth;
    const float room = (isPrint ? 0.6f : 0.78f) * canvasSize.width;
    // On 4:3 with a canvas 1000 wide and print letters 250 wide, the step is 220 and the word
    // needs 660. There is room for 600, so the scale is about 0.91.
    const float scale = Utilities::isAspect4by3() ? std::min(1.f, room / (LetterCount * step)) : 1;
    const Point middle = canvas().center() - Point{0, isPrint ? 0.f : 20.f};
    for (const RealWorldObjectSchema* object : lettersOf(*currentObject)) {
        const bool hangs = isPrint && isLowerCase && std::ranges::count(descenderObjectIds, object->objectId) > 0;
        TraceableSprite* letter = createTraceableSprite(*object);
        // letters_ still holds only the earlier letters, so its size is this one's index. The
        // three fall at -1, 0 and 1 steps from the middle; another LetterCount would need another
        // offset here. Small print letters with a tail sit 40 lower.
        letter->setPosition(middle + Point{(float(letters_.size()) - 1) * step, hangs ? -40.f : 0.f} * scale);
        letter->setScale(scale);
        // Letters start hidden and deaf to touches: showLetters reveals them, and
        // activateNextLetterToTrace wakes them one at a time.
        letter->setOpacity(0);
        letter->setVisible(false);
        letter->brushScale = 0.4f;
        letter->disableTouches();
        DomUtils::setSelector(letter, filled("traceable_object_{0}", letters_.size()));
        add(letter, LetterZ);
        letters_.push_back(letter);
    }
}

void LearnToWriteWords::addCaseToggle() {
    Node* toggle = ToggleButton::create(
        "common/chrome/quiz/toggle_upper_case.png", "common/chrome/quiz/toggle_lower_case.png",
        [this](ToggleButton*, auto) { toggleCaseButtonPresses(); }, isLowerCase);
    toggle->setPosition(0.8f * toggle->contentSize().width, canvas().midY());
    add(toggle, ToggleZ);
}

// The quiz comes again, with the next word in the other case.
void LearnToWriteWords::toggleCaseButtonPresses() {
    // Must flip before the event goes out, since getData reads it when choosing the next word's
    // letters.
    isLowerCase = !isLowerCase;
    events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent, this);
}

// --- the opening

void LearnToWriteWords::runInitialAnimation() {
    const std::string word = currentObject->audioId;
    Sprite* picture = addPicture(this, currentObject->imageUri, canvas().center(), PictureZ, "TrcableWordObjectSprite");
    // The word is captured as a copy, so a tap does not depend on currentObject or on this layer.
    onTap(picture, [word] { playSound(word); });
    picture->run(sequence(wait(2.5f), say(word), scaleTo(0.3f, 1.2f), scaleTo(0.3f, 1)));
    const auto showLetters = [this] {
        for (Node* letter : letters_) letter->run(sequence(show(), fadeIn(1)));
        activateNextLetterToTrace();
    };
    // Both times count from the start. The picture moves off at 3.5 seconds and takes half a
    // second, so it has arrived before the letters begin to fade in at 4.5.
    run(timeline({{3.5f, [this, picture] { moveIntoFrame(picture); }}, {4.5f, showLetters}}));
}

void LearnToWriteWords::moveIntoFrame(Node* picture) {
    const Point place{canvas().maxX() - 50, canvas().maxY() - 100};
    Sprite* frame = addPicture(this, imageOf("quizchrome_set1_container_full"), place, FrameZ);
    letAppear(frame, 1);
    const Size room = frame->contentSize(), size = picture->contentSize();
    // Fits the longer side and leaves a small margin. A picture of 300 by 200 in a frame of 120 by
    // 120 gets 120 / 320 = 0.375 and ends up 112.5 wide. A square one counts as wide.
    const float scale = size.height > size.width ? room.height / (size.height + 10) : room.width / (size.width + 20);
    picture->run(together(moveTo(0.5f, place), scaleTo(0.5f, scale)));
}

// --- letter by letter

void LearnToWriteWords::activateNextLetterToTrace() {
    // lettersDone_ doubles as the index of the letter to trace, so it must be below the number of
    // letters here.
    letters_[lettersDone_]->enableTouches();
    startTracing(letters_[lettersDone_]);
}

void LearnToWriteWords::patternMatchedEvent(TraceableSprite* letter) {
    if (isSpokenKind(quizSet->customKey1)) playSound(letter->audioId);
    // The count goes up first and is then compared. After the first of three letters it is 1 and
    // the second is woken; after the last it is 3, so the word is spoken and the quiz completes.
    // The callback runs 1.2 seconds later and reads the count already raised.
    const Action next = ++lettersDone_ < letters_.size()
                            ? call([this] { activateNextLetterToTrace(); })
                            : sequence(say(currentObject->audioId), callQuizProcessingComplete());
    run(sequence(wait(1.2f), next));
}

}  // namespace WhApp::Quiz
