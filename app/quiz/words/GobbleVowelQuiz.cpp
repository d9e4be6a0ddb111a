/*
 * Plays one round for each of three covered pictures, in random order. The nodes are built while
 * the data is prepared and carry selectors made from their index or vowel, by which later steps
 * find them again. Starting a round takes the next picture, sets the vowel that is wanted,
 * uncovers the picture and sets timers for its name, its spelling and the hints. A right tap stops
 * the timers, speaks and spells the word, and then starts the next round or finishes the quiz. A
 * wrong tap leaves the round as it is.
 */
#include "quiz/words/GobbleVowelQuiz.h"

#include "controls/interactive/TouchableSprite.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<GobbleVowelQuiz> row("GobbleVowelQuiz");

constexpr int PaintingCount = 3;
// The cover lies over the picture, and the label over the cover, so a word that has been spelt
// isn't hidden when its picture goes dark again.
constexpr int FrameZ = 100, PictureZ = 501, CoverZ = 5050, LabelZ = 5051, BoxZ = 20000;
constexpr float LabelScale = 1.1f;
constexpr float NamingDelay = 3.5f;  // the question, or the answer before, has been spoken by then
constexpr float WidestLabel = 0.9f;  // of a frame: a longer word would reach its neighbour or the hint button

constexpr std::string_view vowels[] = {"a", "e", "i", "o", "u"};
// Each of the five vowels needs an entry, since the lookup throws for a missing key.
const std::map<std::string, int> vowelFrameCounts = {{"a", 16}, {"e", 16}, {"i", 30}, {"o", 24}, {"u", 24}};

constexpr std::string_view FrameImage = "common/scenes/scene221/active_picture.png";
constexpr std::string_view CoverImage = "common/scenes/scene221/inactive_cover.png";
constexpr std::string_view LightFrame = "common/scenes/scene221/light_frames/l{0}.png";
constexpr std::string_view BoxImage = "common/scenes/scene221/vowel_box.png";
constexpr std::string_view VowelFrame = "common/alphabets/alphabet_set35/{0}_frames/{1}_{2}.png";

// Most of these take the index of a painting or box, but vowelSelectorFormat takes the letter
// itself, as in "vowel_a". The hint relies on that to find a button from the wanted vowel.
constexpr std::string_view lightSelectorFormat = "light_{0}", vowelBoxSelectorFormat = "vowelBox_{0}",
                           vowelSelectorFormat = "vowel_{0}", canvasSelectorFormat = "canvas_{0}",
                           pictureSelectorFormat = "picture_{0}", canvasCoverSelectorFormat = "canvasCover_{0}",
                           labelSelectorFormat = "objectLabel_{0}";
constexpr std::string_view namingKey = "nameObject";
constexpr std::string_view spellingKey = "showObjectSpelling", schedulerKey = "GobbleVowelQuiz_SchedulerKey";

std::string inSmallLetters(std::string word) {
    Utilities::tolower(word);
    return word;
}

// The result is one small letter, or empty if there is none: "Apple" gives "a", "Shoe" gives "o"
// and "Sky" gives nothing, as "y" doesn't count.
std::string findFirstVowelInString(const std::string& text) {
    const std::string word = inSmallLetters(text);
    const std::size_t place = word.find_first_of("aeiou");
    return place == std::string::npos ? "" : word.substr(place, 1);
}

std::vector<Node*> lettersOf(const Node* label) {
    const auto& letters = DomUtils::querySelector(label, "labelParent")->children();
    return {letters.begin(), letters.end()};
}

void animateVowel(Node* letter, const std::string& vowel) {
    // The third placeholder is filled with "{0}" and so survives: for "a" the path ends in
    // "a_frames/a_{0}.png", which leaves the frame number open for the animation.
    executeFrameAnimation(letter, filled(VowelFrame, vowel, vowel, "{0}"), vowelFrameCounts.at(vowel), 5, 0.07f, 0);
}

}  // namespace

// "customKey1": the set of the words.
AttributeQuizSchema* GobbleVowelQuiz::getData() {
    // One right answer is not the end here. The quiz is finished explicitly after the last
    // painting.
    suppressAutoComplete = true;
    scoreboardDelay = 2.5f;
    openQuizSet();
    QuizObjects words = objectsOfSet(quizSet->customKey1);
    // A word without a vowel would leave the wanted vowel empty. No button has an empty name, so
    // its round could not be won.
    std::erase_if(words, [](const auto* object) { return findFirstVowelInString(object->text).empty(); });
    objects_ = pickObjects(std::move(words), PaintingCount);
    createVowelOptions();
    createObjectOptions();
    return createQuizSchema(*quizSet);
}

// "bottom" counts from the lower edge of the canvas. With the centre at x = 500, a row 300 wide
// starts at 350.
Rect GobbleVowelQuiz::centredRow(float width, float bottom, float height) const {
    return {canvas().center().x - width / 2, canvasOrigin.y + bottom, width, height};
}

void GobbleVowelQuiz::createObjectOptions() {
    const Size frame = sizeOf(FrameImage);
    // Half the height of the light is taken off so that its upper edge meets the top: for a light
    // 100 high under a top at 768, the centre is at 718.
    const float lightY = canvas().maxY() - sizeOf(filled(LightFrame, 1)).height / 2;
    const Rect wall =
        centredRow(PaintingCount * 1.1f * frame.width, (canvasSize.height - frame.height) / 2, frame.height);
    const GridSchema paintingsGrid = gridOver(wall, 1, PaintingCount);
    for (int i = 0; i < PaintingCount; ++i) {
        const RealWorldObjectSchema& object = *objects_[std::size_t(i)];
        const Point cell = paintingsGrid.cells[std::size_t(i)];
        addPicture(this, filled(LightFrame, 1), {cell.x, lightY}, CoverZ, filled(lightSelectorFormat, i));
        addPicture(this, FrameImage, cell, FrameZ, filled(canvasSelectorFormat, i));
        addPicture(this, CoverImage, cell, CoverZ, filled(canvasCoverSelectorFormat, i));

        Sprite* picture = addPicture(this, object.imageUri, cell - Point{0.03f * frame.width, 0}, PictureZ,
                                     filled(pictureSelectorFormat, i));
        picture->setName(object.text);
        // Pictures may shrink but are not enlarged: a fit factor of 1 gives 0.8, while 2 would
        // give 1.6 and is held at 1.
        picture->setScale(std::min(1.f, 0.8f * Utilities::getScaleF(picture->contentSize(), frame)));

        // Only the small vowels can dance.
        Sprite* label = PotpourriSprite::create(
            PotpourriSprite::createLabelFromAlphabetSetUri(inSmallLetters(object.text), "alphabet_set35"));
        const Size size = label->contentSize();
        // In a frame 300 wide a label may take 270. One that is 200 wide gets the full 1.1, and
        // one that is 450 wide is reduced to 270 / 450 = 0.6.
        const float scale = std::min(LabelScale, WidestLabel * frame.width / size.width);
        label->setPosition(cell + Point{std::min(scale, 1.f) * size.width / 2, -frame.height / 2 - 0.2f * size.height});
        label->setScale(scale);
        DomUtils::setSelector(label, filled(labelSelectorFormat, i));
        // The letters are hidden one by one, not the label as a whole, because showObjectLabel
        // later fades in each letter.
        for (Node* letter : lettersOf(label)) letter->setOpacity(0);
        add(label, LabelZ);
    }
}

void GobbleVowelQuiz::createVowelOptions() {
    constexpr int Count = std::size(vowels);
    const Size size = sizeOf(BoxImage);
    // Each box has 1.6 times its width: boxes 100 wide stand 160 apart in a row of 800.
    const GridSchema vowelBoxesGrid =
        gridOver(centredRow(Count * 1.6f * size.width, 0.02f * canvasSize.height, size.height), 1, Count);
    for (std::size_t i = 0; i < Count; ++i) {
        Sprite* box = addPicture(this, BoxImage, vowelBoxesGrid.cells[i], BoxZ, filled(vowelBoxSelectorFormat, i));
        box->setColor(Utilities::parseHexColor("B9E8F9"));
        TouchableSprite* button = TouchableSprite::create(true, SpriteTouchEffect::Normal);
        button->setTexture(objectWithId(filled("alphabet_set35_{0}", vowels[i])).imageUri);
        // The name is the bare vowel, which is what a tap is compared with.
        button->setName(std::string(vowels[i]));
        button->setPosition(shareOf(box, 0.485f, 0.5f));
        button->addClickEventListener([this](TouchableSprite* tapped, Press) { vowelOptionTouched(tapped); });
        DomUtils::setSelector(button, filled(vowelSelectorFormat, vowels[i]));
        box->add(button, CoverZ);
    }
}

void GobbleVowelQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    // These are the indexes of the paintings, so they must match PaintingCount. Rounds take them
    // from the back.
    pendingPaintings_ = {0, 1, 2};
    std::ranges::shuffle(pendingPaintings_, rng());
    activateObject();
}

void GobbleVowelQuiz::activateObject() {
    // At least one painting must be pending. loadView has just filled the list, and the right
    // answer checks it before calling this.
    activePainting_ = pendingPaintings_.back();
    pendingPaintings_.pop_back();
    targetVowel_ = findFirstVowelInString(objects_[std::size_t(activePainting_)]->text);
    coverOf(activePainting_)->run(fadeOut(2));
    lightOf(activePainting_)->run(film(LightFrame, 1, 4, 0.5f));
    // The timers read the active painting when they fire, not when they are set. One that outlived
    // its round would speak or spell the next word too early.
    once(NamingDelay, namingKey, [this] { playSound(objects_[std::size_t(activePainting_)]->audioId); });
    once(5, spellingKey, [this] { showObjectSpelling(); });
}

// A quick child answers while the light is still coming on.
void GobbleVowelQuiz::deactivateObject() {
    // The cover may still be fading out. Without the stop, two fades would work on the same
    // opacity.
    coverOf(activePainting_)->stopActions();
    coverOf(activePainting_)->run(fadeIn(2));
    lightOf(activePainting_)->stopActions();
    lightOf(activePainting_)->run(film(LightFrame, 4, 1, 0.5f));
}

Node* GobbleVowelQuiz::coverOf(int painting) const {
    return findNode(filled(canvasCoverSelectorFormat, painting));
}

Node* GobbleVowelQuiz::lightOf(int painting) const {
    return findNode(filled(lightSelectorFormat, painting));
}

void GobbleVowelQuiz::showObjectSpelling() {
    showObjectLabel();
    // Hints begin only after the spelling has been shown, and repeat until the right answer
    // removes them.
    every(6, schedulerKey, [this] { highlightHint(); });
}

Node* GobbleVowelQuiz::showObjectLabel() {
    Node* label = findNode(filled(labelSelectorFormat, activePainting_));
    for (Node* letter : lettersOf(label)) letter->run(fadeIn(1));
    return label;
}

void GobbleVowelQuiz::highlightHint() {
    // The selector belongs to the button, but its box is what swells, and the button with it.
    Node* box = findNode(filled(vowelSelectorFormat, targetVowel_))->parent();
    box->run(repeat(3, pulse(0.6f, 1.4f)));
}

void GobbleVowelQuiz::vowelOptionTouched(TouchableSprite* button) {
    // After the last answer its painting is still the active one, so another tap on the same vowel
    // would count as a second right answer.
    if (isComplete) return;
    if (button->name() == targetVowel_)
        onSolutionSpriteClicked(button);
    else
        onNonSolutionSpriteClicked(button);
}

void GobbleVowelQuiz::onSolutionSpriteClicked(Node* button) {
    // Which timers are pending depends on the moment: after 2 seconds the name and the spelling,
    // after 4 only the spelling, later only the hints. All three are removed.
    unschedule(namingKey);
    unschedule(spellingKey);
    unschedule(schedulerKey);
    // A hint may be cut off in mid-swell, so the scale has to be put back by hand.
    button->parent()->stopActions();
    button->parent()->setScale(1);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(button);

    // The speech, the spelling and the dancing vowel belong to the painting just solved. They come
    // before activateObject, which replaces both the active painting and the wanted vowel.
    const std::string& word = objects_[std::size_t(activePainting_)]->audioId;
    run(sequence(wait(0.7f), sayInTurn({filled("alphabet_set3_{0}", targetVowel_), "word_basics_in", word}, 0.7f)));
    animateVowel(DomUtils::querySelector(showObjectLabel(), filled("alphabet_{0}", targetVowel_)), targetVowel_);
    if (pendingPaintings_.empty()) {
        finishQuiz();
    } else {
        deactivateObject();
        activateObject();
    }
}

// The timers keep running, so a child who guesses wrong still gets the spelling and the hints.
void GobbleVowelQuiz::onNonSolutionSpriteClicked(Node*) {
    wrongAttempt();
    playSound("negative_ding_3");
}

}  // namespace WhApp::Quiz
