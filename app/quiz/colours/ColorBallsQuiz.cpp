/*
 * Fills a grid with copies of a few objects, makes one random ball the sample and turns the balls
 * with the same name into the solutions. The selectors carry the state: a ball to find is renamed
 * when it is tapped, and the repeating hint pulses just those that still have the old name. An
 * optional object for the letter is looked up while the records are built. It later decides what a
 * found ball shows and whether sounds follow the last one.
 */
#include "quiz/colours/ColorBallsQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ColorBallsQuiz> row("ColorBallsQuiz");

constexpr int GridRows = 3, GridColumns = 4;
constexpr int SampleFontSize = 48;
constexpr float HintEvery = 3, PulseGrowth = 0.05f, PulseSeconds = 0.2f;
constexpr float LetterSoundsSeconds = 2.5f;
constexpr std::string_view Letters = "english_alphabets";
constexpr std::string_view Sample = "sampleBall", ToFind = "soluationBall", Found = "soluationBallDone";
constexpr const char* SelectedBall = "quizchrome_set1_ball_large_outer_white_selected";

// They take turns for as long as the process runs.
std::string getBackgroundUri() {
    static constexpr std::string_view names[] = {"crossword", "green_fullbleed", "clouds"};
    // The counter grows with each call and the remainder picks the name, so the fourth call gets
    // "crossword" again.
    static std::size_t backgroundIndex = 0;
    return filled("common/backgrounds/background_fullbleed/background_{0}.png",
                  names[backgroundIndex++ % std::size(names)]);
}

}  // namespace

// "customKey1": a set with a thing for each letter, which is named at the end.
AttributeQuizSchema* ColorBallsQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet());
    quiz->backgroundImage = getBackgroundUri();
    setupQuizElements(quiz, getFilteredObjectList());
    return quiz;
}

QuizObjects ColorBallsQuiz::getFilteredObjectList() const {
    const QuizObjects all = getSetObjects();
    // A small set gives fewer kinds instead of failing: two objects make eight balls, three or
    // more make twelve, which fills the grid.
    const std::size_t kinds = std::min<std::size_t>(all.size(), GridRows);
    QuizObjects balls = duplicateSpriteForMcq(pickObjects(all, kinds), GridColumns);
    std::ranges::shuffle(balls, rng());
    return balls;
}

void ColorBallsQuiz::setupQuizElements(AttributeQuizSchema* quiz, const QuizObjects& objects) {
    const Rect area(canvasOrigin + Point{CornerButtonRoom, 10},
                    {canvasSize.width - CornerButtonRoom - 5, canvasSize.height - 60});
    const GridSchema ballGrid = LayoutHelper::getLocationsInGrid(area, LayoutGrid::RowStaggered, GridRows, GridColumns);
    // The balls are 10 smaller than their cells in both directions, which leaves a gap between
    // them.
    const Size ballSize{ballGrid.cellSize.width - 10, ballGrid.cellSize.height - 10};
    // The upper bound is exclusive, so the result can be used as an index. The list must hold at
    // least one ball.
    const auto targetIndex = std::size_t(Utilities::getRandomNumberWithinRange(0, std::ssize(objects)));
    const RealWorldObjectSchema& answer = *objects[targetIndex];

    for (std::size_t i = 0; i < objects.size(); ++i) {
        AttributeSpriteSchema* ball =
            quiz->add(createCandidateSprite(objects[i]->imageUri, ballGrid.cells[i], ballSize));
        ball->object = objects[i];
        ball->touchAudioId = objects[i]->audioId;
        // The sample is told by its index, because its copies share its name. If the answer is at
        // 5 with copies at 0, 7 and 9, ball 5 becomes the sample and the other three the
        // solutions.
        if (i == targetIndex) {
            ball->imageUri = getSampleImage(answer);
            ball->isDecorative = true;
            ball->selector = Sample;
        } else if (objects[i]->name == answer.name) {
            ball->isSolution = true;
            ball->selector = ToFind;
            // The first solution in the grid's order stands for the question.
            if (!quiz->questionSprite) quiz->questionSprite = ball;
        }
    }
    // Without this key the letter's object stays null, and the code for taps tests for that.
    if (quizSet->customKey1.empty()) return;
    // The answer's text completes the id, so a text of "b" asks for "alphabet_b".
    alphabetObject_ =
        objectStore->queryObject(objectsOfSet(quizSet->customKey1), "alphabet", "alphabet_" + answer.text);
}

// Words and letters get a ball with the written name, shapes get their outline on a ball, and
// other types keep the object's own picture. The first two are built on the selected ball and so
// have their ring already.
std::string ColorBallsQuiz::getSampleImage(const RealWorldObjectSchema& object) const {
    if (quizSet->type == "english_objects" || quizSet->type == Letters) {
        return PotpourriSprite::createColorballSpriteUri(SelectedBall, Utilities::getCanonicalName("word", object.name),
                                                         "no_foreground", "no_color", SampleFontSize);
    }
    if (quizSet->type == "shape_objects") {
        // The colour is random, so the sample is matched by its shape and not by its colour.
        const std::vector<std::string> colors = ColorPicker::getRandUISafeColorList();
        return PotpourriSprite::createBundleSpriteUri(SelectedBall, "quizchrome_set1_ball_large", object.name,
                                                      anyOf(colors));
    }
    return object.imageUri;
}

void ColorBallsQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    // Without a ring the sample would look like a fourth ball to find, and one that ignores taps.
    Node* sample = findNode(Sample);
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(sample);
    // Equal addresses mean that the sample kept its plain picture. The ring goes behind it, at -1.
    if (record->imageUri == record->object->imageUri) addPictureInCenter(sample, imageOf(SelectedBall), -1);
    every(HintEvery, "correctHintHighlightere", [this] { highliteCorrectOption(); });
}

void ColorBallsQuiz::highliteCorrectOption() {
    for (Node* ball : findNodes({ToFind})) {
        // Starting from the recorded scale also keeps repeated hints from adding up: 0.8 goes to
        // 0.85 and back to 0.8 each time.
        const float scale = AttributeSpriteSchema::of(ball)->scale;  // not the larger one under a finger
        ball->run(repeat(2, pulse(PulseSeconds, scale + PulseGrowth, scale)));
    }
}

void ColorBallsQuiz::onSolutionSpriteClicked(Node* ball) {
    // The rename comes first, so the next hint passes this ball over.
    changeNodeSelector(ball, Found);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(ball);
    showAsFound(ball);
    // The letter is spoken when at most one entry is left in the solution set, and just if an
    // object was found for it.
    if (solutionSet.size() > 1 || !alphabetObject_) return;
    run(sayInTurn({alphabetObject_->alphabet, alphabetObject_->phonic, alphabetObject_->audioId}, 1));
    // Holds the scoreboard back while the letter, its sound and the object's name are played.
    scoreboardDelay = LetterSoundsSeconds;
}

void ColorBallsQuiz::showAsFound(Node* ball) const {
    // A letter set may have no object for this letter. Its ball then gets the ring like the other
    // types.
    const bool showsThing = quizSet->type == Letters && alphabetObject_;
    if (Node* hidden = DomUtils::querySelector(ball, showsThing ? "bundle_label_text" : "bundle_foreground")) {
        hidden->setOpacity(0);
    }
    if (showsThing) {
        addPictureInCenter(ball, alphabetObject_->imageUri, 10000);
    } else if (Sprite* background = findSprite(ball, "bundle_background")) {
        // Has to be read before the texture changes, as the difference is what the larger picture
        // adds. A ball 100 wide has its middle at 50 and a ring 120 wide at 60, so the background
        // moves back by 10 and the word forward by 10.
        const Point middle = shareOf(background, 0.5f, 0.5f);
        background->setColor(Color3::White);
        background->setTexture(imageOf(SelectedBall));
        // The ring is larger than the ball, and lies round the same middle.
        const Point growth = shareOf(background, 0.5f, 0.5f) - middle;
        displace(background, -growth);
        if (Node* word = DomUtils::querySelector(ball, "bundle_label_text")) displace(word, growth);
    }
}

}  // namespace WhApp::Quiz
