/*
 * Turns the pattern quiz into one where each option is a copy of the answer and a touch settles
 * it. The touched option flies to the question mark, and its arrival starts the completion, which
 * calls the overridden animateEffect. That lets the base class load and send off the carrier, adds
 * the fan to it and pulls the background down, so that the submarine seems to rise.
 */
#include "quiz/patterns/PatternMatchingQuizV2.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<PatternMatchingQuizV2> row("PatternMatchingQuizV2");

constexpr PatternMatchingQuiz::Kind submarine{.optionCount = 3, .itemScale = 1.3f, .secondsBeforeLeaving = 3.5f};

constexpr std::string_view Option = "solutionObject";
constexpr int OptionZ = 20000;
constexpr float FlightSeconds = 1, RisingSeconds = 2;

// The second lies above the scene's own background, the third above that; from there on they are the waves' film.
constexpr std::string_view Sea = "common/scenes/scene220/backgrounds/full_background_{0}.png";
constexpr int OpenWater = 2, Surface = 3, LastWave = 10;
constexpr std::string_view Fan = "common/scenes/scene220/submarine_frames/fan{0}.png";
constexpr int FanFrames = 7, FanTurns = 80;

}  // namespace

PatternMatchingQuizV2::PatternMatchingQuizV2() : PatternMatchingQuiz(submarine) {}

AttributeQuizSchema* PatternMatchingQuizV2::getData() {
    scoreboardDelay = 3;
    suppressAutoComplete = true;
    AttributeQuizSchema* quiz = PatternMatchingQuiz::getData();
    // The base class sets these keys, so they can be cleared only after its getData.
    quiz->hashKeys.clear();
    return quiz;
}

AttributeSpriteSchema* PatternMatchingQuizV2::createOptionSprite(const QuizSetObjectDataSchema& object,
                                                                 Point place) const {
    AttributeSpriteSchema* option = AttributeSpriteSchema::create(object.imgSrc, place, OptionZ);
    option->selector = Option;
    option->isSolution = option->isDraggable = true;
    option->homePositions = {place};
    return option;
}

void PatternMatchingQuizV2::onSolutionSpriteClicked(Node* option) {
    endPlay();
    PatternMatchingQuiz::onSolutionSpriteClicked(option);
    // The touched option has just been given the row's selector, so this finds only those left
    // over.
    for (Node* other : findNodes({Option})) other->setOpacity(0);
    Node* questionMark = referenceSprites.front();
    questionMark->run(fadeOut(FlightSeconds));
    option->run(
        sequence(moveTo(FlightSeconds, questionMark->position()), call([this] { onQuizProcessingComplete(); })));
}

Node* PatternMatchingQuizV2::animateEffect() {
    Node* carrier = PatternMatchingQuiz::animateEffect();
    if (Node* fan = findNode(scene_->named("fan"))) {
        fan->moveOver(carrier, fan->z());
        fan->run(film(Fan, 1, FanFrames, 0.1f, FanTurns));
    }
    if (Node* background = findNode("realworld_scene_background")) riseToSurface(background);
    return carrier;
}

void PatternMatchingQuizV2::riseToSurface(Node* background) {
    const float height = canvasSize.height;
    auto addPart = [&](int number) {
        // Part n is centred n - 0.5 canvas heights above the canvas origin: at a height of 600,
        // part 2 lies 900 up and part 3 lies 1500 up.
        const Point place{background->contentSize().width / 2, canvasOrigin.y + (float(number) - 0.5f) * height};
        return addPicture(background, filled(Sea, number), place, 0, filled("bgPart_{0}", number));
    };
    addPart(OpenWater);
    addPart(Surface)->run(sequence(wait(RisingSeconds), film(Sea, Surface, LastWave, 0.15f)));
    // A background one canvas high and held by its middle ends with its lower edge two heights
    // down. Part 3 begins two heights above that edge, and so fills the screen.
    background->run(moveTo(RisingSeconds, {background->position().x, -1.5f * height}));
    // Picture 3 is already in use through addPart, so loading starts with 4.
    preloadFilm(Sea, Surface + 1, LastWave);
    for (int number = OpenWater; number <= LastWave; ++number) texturesToPurge.push_back(filled(Sea, number));
}

}  // namespace WhApp::Quiz
