/*
 * Runs an endless round through wordList, with wordIndex as the one pointer to the current word.
 * showParts and showAnswers draw the question, a right tap in onDivClick leads after a pause to
 * showGuessedWordSprite, and that shows the whole word, advances wordIndex and draws the next
 * question. acceptsAnswer is open only between showAnswers and the right tap, so the timed steps
 * run once for each word.
 */
#include "activities/playtime/GuessTheWordActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings wordSettings{
    .name = "GuessTheWordActivityLayer", .folder = "activities/guess_the_word/", .isEndless = true};
const GameRow<GuessTheWordActivityLayer> row{wordSettings.name};

// The spellings are those of the pictures' files.
constexpr struct {
    // The two parts joined name the folder that holds the pictures for that word, distractors
    // included. So "rain" is read from rainbow/ for one row and from raincoat/ for the next, and a
    // new row needs its own full folder.
    std::string_view first, second, distractors[2];
} wordList[] = {
    {"arm", "chair", {"berberchair", "babychair"}},    {"basket", "ball", {"football", "snowball"}},
    {"butter", "fly", {"housefly", "dragonfly"}},      {"ear", "ring", {"keyring", "jellyfish"}},
    {"eye", "ball", {"snowball", "chickenballs"}},     {"fish", "hook", {"fisherman", "fishbox"}},
    {"head", "phone", {"microphone", "cellphone"}},    {"jelly", "fish", {"anglefish", "starfish"}},
    {"key", "board", {"choppingboard", "blackboard"}}, {"mail", "box", {"woodenbox", "setupbox"}},
    {"pan", "cake", {"carrotcake", "cheesecake"}},     {"rain", "bow", {"rainyday", "raincoat"}},
    {"rain", "coat", {"rainyday", "rainbow"}},         {"snow", "ball", {"baseball", "chickenballs"}},
    {"snow", "man", {"watchman", "postman"}},          {"star", "fish", {"anglefish", "jellyfish"}},
    {"sun", "flower", {"cornflower", "bellflower"}},   {"tooth", "brush", {"paintbrush", "brushpen"}},
    {"water", "melon", {"anglefish", "jellyfish"}},    {"world", "cup", {"worksheet", "worldcom"}},
};
constexpr std::string_view OpenEyes = "cat_animation/eyes_open.png", ClosedEyes = "cat_animation/eyes_closed.png";
constexpr float AnsweredSeconds = 2, WholeWordSeconds = 3.5f;

}  // namespace

GuessTheWordActivityLayer::GuessTheWordActivityLayer(const Url& uri) : ActivityLayer(wordSettings, uri) {}

std::string GuessTheWordActivityLayer::currentWord() const {
    return filled("{0}{1}", wordList[wordIndex].first, wordList[wordIndex].second);
}

// For the first word, "arm" with "_image" gives armchair/arm_image.png, and without an ending
// armchair/arm.png.
std::string GuessTheWordActivityLayer::pictureNamed(std::string_view name, std::string_view ending) const {
    return asset("{0}/{1}{2}.png", currentWord(), name, ending);
}

void GuessTheWordActivityLayer::loadView() {
    speak(clip("1"));  // it ends with the parts of the first word
    addPicture(this, asset("background.png"), visibleSize.center(), 1);
    optionsContainer = addScreenNode(this, 3);
    addCat();
    showParts();
    showAnswers();
}

void GuessTheWordActivityLayer::addCat() {
    const std::string body = asset("cat_animation/cat_body.png");
    const Point place{0.6f * sizeOf(body).width, 0.3f * visibleSize.height};
    addPicture(this, body, place, 100);
    // The eyes are a picture of their own at the same place as the body, so a blink swaps only
    // them: closed for 0.4 seconds, then the open picture again.
    Sprite* eyes = addPicture(this, asset(OpenEyes), place, 200, "eyes");
    const Action catBlinkAnimation = animate({asset(ClosedEyes)}, 0.4f, 1, Afterwards::BringBackFirst);
    every(2.5f, "eyesblinkkey", [eyes, catBlinkAnimation] { eyes->run(catBlinkAnimation); });
}

void GuessTheWordActivityLayer::showParts() {
    clearScreen();
    addPicture(contentNode, asset("plus.png"), onScreen(0.55f, 0.45f), 50);
    auto addPart = [this](std::string_view part, float x) {
        const Sprite* picture = addPicture(contentNode, pictureNamed(part, "_image"), onScreen(x, 0.45f), 100);
        // Measured from centre to centre. A picture 200 high with a label 50 high gives 100 + 45 =
        // 145, which leaves a gap of 20 between the two.
        const float below = picture->contentSize().height / 2 + 0.9f * sizeOf(pictureNamed(part)).height;
        addPicture(contentNode, pictureNamed(part), picture->position() - Point{0, below}, 200);
    };
    addPart(wordList[wordIndex].first, 0.35f);
    addPart(wordList[wordIndex].second, 0.75f);
}

void GuessTheWordActivityLayer::showAnswers() {
    optionsContainer->removeChildren();
    const std::string word = currentWord();
    const auto& distractors = wordList[wordIndex].distractors;
    std::array<std::string_view, 3> answers{distractors[0], distractors[1], word};
    std::ranges::shuffle(answers, rng());

    // One picture's size sets the spacing for all words, so the answers keep their places from
    // round to round.
    const Size box = sizeOf(asset("basketball/basketball.png"));
    // Filled from right to left: with a box 100 wide on a screen 800 wide, the centres are at 730,
    // 620 and 510.
    Point place{visibleSize.width - 0.7f * box.width, 0.75f * box.height};
    for (std::string_view name : answers) {
        Sprite* answer = Utilities::createSprite(pictureNamed(name));
        // The comparison is made now and kept as a bool, because name may point into the local
        // word, which is gone by the time of a tap.
        div* button = createButton(answer, [this, answer, isRight = name == word] { onDivClick(isRight, answer); });
        button->setPosition(place);
        optionsContainer->add(button, 1000);
        place.x -= 1.1f * box.width;
    }
    acceptsAnswer = true;
}

void GuessTheWordActivityLayer::onDivClick(bool isRight, Sprite* answer) {
    if (!acceptsAnswer) return;
    speak(clip(isRight ? "correct_option" : "try_again"));
    // A wrong answer leaves acceptsAnswer set, so the child can try again at once.
    if (!isRight) return;
    // Closed before the pause starts. A second tap on the right answer would otherwise schedule
    // another showGuessedWordSprite, and a word would be skipped.
    acceptsAnswer = false;
    answer->setTexture(pictureNamed(currentWord(), "_selected"));
    after(AnsweredSeconds, [this] { showGuessedWordSprite(); });
}

void GuessTheWordActivityLayer::showGuessedWordSprite() {
    clearScreen();
    speak(clip(currentWord()));
    addPicture(contentNode, pictureNamed(currentWord(), "_image"), onScreen(0.35f, 0.4f), 100);
    const std::string text = pictureNamed(currentWord(), "_text");
    addPicture(contentNode, text, onScreen(1, 0.4f) - Point{0.6f * sizeOf(text).width, 0}, 200);
    after(WholeWordSeconds, [this] {
        // Moves on before anything is spoken or drawn, since currentWord and the pictures all
        // follow wordIndex. After the last of the 20 words, (19 + 1) % 20 leads back to the first.
        wordIndex = (wordIndex + 1) % std::size(wordList);
        speak(clip(currentWord() + "_parts"));
        showParts();
        showAnswers();
    });
}

}  // namespace WhApp::ActivityCommon
