/*
 * Hangs three things over moving waves and lets each tapped thing drop into the water. getData
 * picks one answer and fills the other places from the set of wrong answers, and
 * createHangingSpriteAndLabel notes on each thing whether it is the answer and whether it floats.
 * Right and wrong taps both lead to AnimateSpriteandCallComplete, a wrong one by way of the
 * object's sound. There onStartSpriteProcessing opens a drop and onSpriteProcessed closes it, so
 * the two calls must stay paired on both the floating and the sinking path.
 */
#include "quiz/science/FloatSinkQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<FloatSinkQuiz> row("FloatSinkQuiz");

constexpr std::string_view waveIdFormat = "quizchrome_set1_wave_{0}";
constexpr std::string_view hintImageUriFormat = "quizchrome_set1_hint_{0}";
constexpr std::string_view dropImgSrcFormat =
    "common/chrome/animation/animation_set4/animation_set4_water_splash_{0}.png";
constexpr const char* waveId = "quizchrome_set1_wave_1";
constexpr const char* smallCircleId = "quizchrome_set1_watch_circle";
constexpr const char* stripId = "chrome_sortitout_strip";
constexpr const char* labelBgImgId = "shape_set3_medium_rectangle";
constexpr int OptionCount = 3, WaveCount = 3;
constexpr int StripZ = 500, BackWaveZ = 500, InWaterZ = 501, SplashZ = 502;
constexpr float WatchingSeconds = 5;

}  // namespace

// "customKey1": the set of the wrong answers.
AttributeQuizSchema* FloatSinkQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    RealWorldObjectSchema* answer = pickObjects(objectsOfSet(quizSet->objectSrc), 1).front();
    // The loop below knows the answer by its pointer, not by its name, so the options must hold
    // the very pointer that was passed in here.
    const QuizObjects options = pickOptions({answer}, objectsOfSet(quizSet->customKey1), OptionCount);

    const float barHeight = Utilities::getNavButtonsYOffset();
    Rect optionRow = partOf(canvas(), 0.1f, 0.7f, 0.8f, 0.2f);
    // The things move down by the height of the bar at the top, and the strips below are hung from
    // the same lowered edge.
    optionRow.y -= barHeight;
    const GridSchema optionGrid = gridOver(optionRow, 1, OptionCount);
    // Cells and options are walked side by side without an end check on the cells, so there may be
    // no more options than the OptionCount columns of the grid.
    for (auto cell = optionGrid.cells.begin(); RealWorldObjectSchema * option : options) {
        const Point at = *cell++;
        createHangingSpriteAndLabel(quiz, *option, option == answer, at, optionGrid.cellSize);
        hangingStripSetup(quiz, {at.x, canvasSize.height - barHeight});
    }
    addWaves();
    quiz->questionSprite = AttributeSpriteSchema::create(pictureOf(filled(hintImageUriFormat, quizSet->type)));
    return quiz;
}

void FloatSinkQuiz::createHangingSpriteAndLabel(AttributeQuizSchema* quiz, RealWorldObjectSchema& object,
                                                bool isSolution, Point at, Size room) const {
    AttributeSpriteSchema* thing = quiz->add(createCandidateSprite(object.imageUri, at, room));
    thing->object = &object;
    thing->motionEffect = AttributeSpriteSchema::Swing;
    thing->isSolution = isSolution;
    // With type "floating" the answer gets true and the others false. With another type it turns
    // round: the answer gives true == false, so false, and a wrong thing gives false == false, so
    // true.
    thing->gameFlagE = isSolution == (quizSet->type == "floating");  // it floats, and goes on swinging there
    thing->zIndex = FrontZ;
    // Two label heights lie between the middles: a label 40 high sits 80 below its thing.
    const Point below = at - Point{0, 2 * sizeOf(pictureOf(labelBgImgId)).height};
    quiz->add(createBackgroundSprite(createSpriteWithColoredText(object, labelBgImgId), below));
}

void FloatSinkQuiz::hangingStripSetup(AttributeQuizSchema* quiz, Point at) {
    constexpr float StripScale = 0.2f;
    Sprite* strip = addPicture(this, pictureOf(stripId), at, StripZ);
    strip->setScale(StripScale);
    const std::string& bead = pictureOf(smallCircleId);
    // The strip's content size is unscaled, hence the factor. A strip 600 high and a bead 10 high
    // give 600 * 0.2 / 3 + 20 = 60 below the hanging point.
    const float length = strip->contentSize().height * StripScale / 3 + 2 * sizeOf(bead).height;
    quiz->add(createBackgroundSprite(bead, at - Point{0, length}));
}

void FloatSinkQuiz::addWaves() {
    for (int i = 0; i < WaveCount; ++i) {
        const std::string& image = pictureOf(filled(waveIdFormat, i + 1));
        const auto [width, height] = sizeOf(image);
        // The waves get z 500, 501 and 502, so a thing that has dropped to InWaterZ lies in front
        // of the first wave and behind the third.
        DomUtils::upDownEffect(addPicture(this, image, canvasOrigin + Point{width / 2, height / 3}, BackWaveZ + i), 1,
                               5);
    }
}

void FloatSinkQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    add(Utilities::getTopBarForAdsSafety("6fe1e9"), FrontZ);
}

void FloatSinkQuiz::onNonSolutionSpriteClicked(Node* thing) {
    playSound(AttributeSpriteSchema::of(thing)->object->audioId);
    AnimateSpriteandCallComplete(thing);
}

void FloatSinkQuiz::AnimateSpriteandCallComplete(Node* node) {
    constexpr float FallSeconds = 1.f / 3;
    onStartSpriteProcessing();
    AttributeQuizBaseSprite* thing = AttributeQuizBaseSprite::of(node);
    const bool isFloating = thing->keepsActions;
    // A thing in the water can't be dropped a second time.
    thing->isTouchable = false;
    thing->setZ(InWaterZ);
    // A sinking thing must lose its running swing first, or that would go on during the fall and
    // the tilt at the bottom.
    if (!isFloating) {
        thing->stopActions();
        AttributeQuizBaseSprite::scaleNormalAction(thing);  // it had grown under the finger
    }
    playSound("effect_water_drop");

    // The height of the first wave's picture serves as the water line for the fall, the splash and
    // both endings.
    const float x = thing->position().x, surface = sizeOf(imageOf(waveId)).height;
    const Action bobUp = sequence(moveTo(1, {x, surface - 20}), moveTo(1, {x, 0.95f * surface}));
    const Action sink = sequence(moveTo(2, {x, 0.3f * surface}), rotateTo(1, -45));
    // For a surface at 200 the thing passes 240 and meets the water at 200, where the splash
    // starts. Then it either dips to 180 and rises to 190, or sinks to 60 and tilts. Reporting the
    // drop as processed comes last, after the whole movement.
    thing->run(sequence(moveTo(FallSeconds, {x, surface + 40}), moveTo(FallSeconds, {x, surface}),
                        say("effect_bubble_0"), call([this, x, surface] {
                            splashDropAnimation({x, surface});
                        }),
                        isFloating ? bobUp : sink, call([this] { onSpriteProcessed(); })));
}

void FloatSinkQuiz::splashDropAnimation(Point at) {
    Sprite* splash = addPicture(this, imageOf("chrome_animation_set4_water_splash_1"), at + Point{0, 25}, SplashZ);
    splash->setOpacity(170);
    // The splash takes itself off the layer at the end, so that repeated drops don't pile up
    // nodes.
    splash->run(sequence(film(dropImgSrcFormat, 1, 6, 0.15f), fadeOut(0.1f), removeSelf()));
}

void FloatSinkQuiz::onQuizProcessingComplete() {
    completeAfter(WatchingSeconds);
}

}  // namespace WhApp::Quiz
