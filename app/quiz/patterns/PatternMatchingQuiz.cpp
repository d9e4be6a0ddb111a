/*
 * Builds and runs a quiz in which a row of things repeats a pattern and its last place is left to
 * fill. getData opens the set, draws the order of the things and the pattern, and from these lays
 * out the options, the row and the question mark, so the random choices must come before the
 * sprites. The things in the row, the question mark and, once chosen, the right option share one
 * selector, by which the closing animation gathers them. Play counts and background positions live
 * outside the layer, so that a new layer carries on from them.
 */
#include "quiz/patterns/PatternMatchingQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizNumbers.h"
#include "quiz/kit/QuizObjects.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<PatternMatchingQuiz> row("PatternMatchingQuiz");
const QuizRow<PatternMatchingQuizV3> rowV3("PatternMatchingQuizV3");

constexpr PatternMatchingQuiz::Kind rowOfFive;
constexpr PatternMatchingQuiz::Kind rowOfSix{.destinationCount = 6, .startsEasy = false};

// For as long as the process runs.
std::map<std::string, int> playCounts;  // by quiz
// The place in fullBleedBackgrounds to show next; a quiz without an entry starts at 0.
std::map<std::string, std::size_t> backgroundIndices;

// The simplest comes first, and the only one with three things last.
constexpr std::array<std::size_t, 6> ThreeOfEach{0, 0, 0, 1, 1, 1};
// Each has six places, so that a row of five can look one beyond its gap. With {0, 1, 0, 1, 0, 1}
// a row of five shows 0, 1, 0, 1, asks for 0 and knows that 1 would follow; a row of six asks for
// the last 1.
constexpr std::array<std::size_t, 6> Patterns[] = {
    {0, 1, 0, 1, 0, 1}, {0, 0, 1, 0, 0, 1}, {0, 1, 1, 0, 1, 1}, ThreeOfEach, {0, 1, 2, 0, 1, 2}};
constexpr int EasyPlays = 10;
constexpr std::string_view SetOfPairs = "colored_shapes_set28";

constexpr std::array SetsWithChangingBackground = {"colored_shapes_set27", "colored_smileys_set1"};
constexpr std::array fullBleedBackgrounds = {"background_blue_1",          "background_box_texture_fullbleed",
                                             "background_canvas_1",        "background_clouds",
                                             "background_fullbleed",       "background_grassland",
                                             "background_green_fullbleed", "background_green_landscape",
                                             "background_habitat",         "background_lemon_chiffon",
                                             "background_yellow_1",        "background_yellow_color",
                                             "background_yellow_patch"};

constexpr int CarrierZ = 501;
constexpr float LeavingSeconds = 3, LeavingScreens = 1.5f;

// Any pair comes to the front, and four times in ten all pairs change sides.
void arrangePairs(std::vector<QuizSetObjectDataSchema>& objects) {
    // With fewer than two things there is no pair to draw, and randomBelow would be asked for a
    // number below 0.
    if (objects.size() < 2) return;
    // Turning by an even number keeps partners side by side: with A a B b C c and a draw of 1, the
    // order becomes B b C c A a.
    std::ranges::rotate(objects, objects.begin() + 2 * randomBelow(int(objects.size() / 2)));
    if (randomBelow(10) < 6) return;
    for (std::size_t i = 0; i + 1 < objects.size(); i += 2) std::swap(objects[i], objects[i + 1]);
}

std::string getAnimationObjectSound(const QuizScene& scene) {
    if (scene.named("").starts_with("rws213_")) return "effect_rocket_launch";
    return scene.named("").starts_with("rws214_") ? "ship_horn_1" : "";
}

}  // namespace

// `kind_` is a reference, so whatever is passed here must outlive the quiz; the constants above
// last as long as the process.
PatternMatchingQuiz::PatternMatchingQuiz() : kind_(rowOfFive) {}
PatternMatchingQuizV3::PatternMatchingQuizV3() : PatternMatchingQuiz(rowOfSix) {}

AttributeQuizSchema* PatternMatchingQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.fullBleed = QuizOpening::FullBleed::Always}));
    // Needs the set that openQuizSet has just put in `quizSet`, and must come before
    // getOptionObjects and answer(), which read the order and the pattern drawn here.
    setUpQuizParameters();
    scene_ = QuizScene(quizSet->bgImg).forThisScreen();
    quiz->backgroundImage = scene_->uri();
    quiz->questionText = Utilities::format(resourceLoader->getLocString(quizSet->question), "", "pattern");
    quiz->hashKeys = {PegHoleKey};

    const RealWorldSceneObjectSchema* window = scene_->objects(scene_->named("destination_background")).front();
    // Options and row get the same size, taken from the row's window: 100 by 80 at an itemScale of
    // 1.3 gives 130 by 104. A window without width or height sets no size.
    auto addFitted = [&](AttributeSpriteSchema* item) {
        if (window->w > 0 && window->h > 0) item->fitSize = Size{window->w, window->h} * kind_.itemScale;
        return quiz->add(item);
    };
    const QuizScene::Objects optionPlaces = scene_->objects("option_background", kind_.optionCount);
    const Objects options = getOptionObjects();
    for (std::size_t i = 0; i < options.size(); ++i) {
        auto* option = addFitted(createOptionSprite(options[i], {optionPlaces[i]->x, optionPlaces[i]->y}));
        option->motionEffect = AttributeSpriteSchema::Swing;
    }

    const std::vector<Point> slots = scene_->slots("destination_background", kind_.destinationCount);
    // In a row of five, slots 0 to 3 show things and slot 4 gets the question mark, which carries
    // the answer's objectId.
    const std::size_t shownCount = kind_.destinationCount - 1;
    for (std::size_t i = 0; i < shownCount; ++i)
        addFitted(createDecorativeSprite(objects_[pattern_[i]].imgSrc, slots[i]))->selector = rowSelector();
    quiz->add(createHoleSprite(imageOf("quizchrome_set1_question_mark_1"), answer().objectId, slots[shownCount]))
        ->selector = rowSelector();
    return quiz;
}

void PatternMatchingQuiz::setUpQuizParameters() {
    objects_ = quizSet->objects;
    const bool hasPairs = kind_.startsEasy && quizSet->id == SetOfPairs;
    if (hasPairs)
        arrangePairs(objects_);
    else
        std::ranges::shuffle(objects_, rng());

    // The count goes up only for kinds that start easy, since && stops before it otherwise. Plays
    // 1 to 10 of a quiz get the simplest pattern, and play 11 is the first with a drawn one.
    const bool isEasy = kind_.startsEasy && ++playCounts[quizName] <= EasyPlays;
    // Pairs do without the last pattern, whose third thing would come from another pair: the draw
    // is then among four instead of five.
    pattern_ = Patterns[isEasy ? 0 : randomBelow(int(std::size(Patterns)) - (hasPairs ? 1 : 0))];
    requireContent(objects_.size() > std::ranges::max(pattern_), quizSet->id + " has too few things for a pattern");
}

// The answer, the one that would follow it, and others.
PatternMatchingQuiz::Objects PatternMatchingQuiz::getOptionObjects() const {
    requireContent(objects_.size() >= kind_.optionCount, quizSet->id + " has too few things to choose from");
    // The answer and its follower can be the same: in a row of six the last place is the answer
    // itself, and ThreeOfEach has 1 in both. It is then given only once.
    std::vector<int> given = {int(pattern_[kind_.destinationCount - 1])};
    if (int(pattern_.back()) != given.front()) given.push_back(int(pattern_.back()));
    // After "AAAB" the first thing would be as good a guess as the answer, so it isn't offered.
    const bool isOpenEnded = pattern_ == ThreeOfEach && objects_.size() > kind_.optionCount;
    Objects options;
    // Where the first thing is left out, the numbers start at 1. That takes more things than
    // options: at least five for four options.
    for (int index : numbersAmongOthers(given, isOpenEnded ? 1 : 0, int(objects_.size()) - 1, kind_.optionCount))
        options.push_back(objects_[std::size_t(index)]);
    return options;
}

AttributeSpriteSchema* PatternMatchingQuiz::createOptionSprite(const QuizSetObjectDataSchema& object,
                                                               Point place) const {
    return createPegSprite(object.imgSrc, object.objectId, place);
}

void PatternMatchingQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    for (Node* planet : findNodes({"rws213_option_background"})) DomUtils::toAndFroEffect(planet);
    loadBackground();
}

void PatternMatchingQuiz::loadBackground() {
    Sprite* background = findSprite(this, "realworld_scene_background");
    if (!background || std::ranges::count(SetsWithChangingBackground, quizSet->id) == 0) return;
    // The remainder brings the counter round its 13 pictures: the first play that gets here has
    // entry 0, and the fourteenth has it again.
    background->setTexture(filled("common/backgrounds/background_fullbleed/{0}.png",
                                  fullBleedBackgrounds[backgroundIndices[quizName]++ % fullBleedBackgrounds.size()]));
}

void PatternMatchingQuiz::onSolutionSpriteClicked(Node* option) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(option);
    // From here on the option belongs to the row, so that animateEffect finds it and takes it
    // along.
    changeNodeSelector(option, rowSelector());
    for (Node* questionMark : AttributeQuizBaseSprite::of(option)->peerSprites) questionMark->setOpacity(0);
}

// "customKey1": "noanimation" where nothing moves at the end.
void PatternMatchingQuiz::onQuizProcessingComplete() {
    if (quizSet->customKey1 != "noanimation") animateEffect();
    AttributeBasedQuizLayer::onQuizProcessingComplete();
}

Node* PatternMatchingQuiz::animateEffect() {
    Node* carrier = gatherInCarrier(
        this, findNodes({scene_->named("main_object"), scene_->named("destination_background"), rowSelector()}),
        CarrierZ);
    playSound(getAnimationObjectSound(*scene_));
    // One and a half screen widths take what was on the screen past its right edge: at a width of
    // 800 the carrier moves by 1200. The sound starts before the wait, not with the movement.
    carrier->run(sequence(wait(kind_.secondsBeforeLeaving),
                          moveBy(LeavingSeconds, {LeavingScreens * Utilities::getVisibleSize().width, 0})));
    return carrier;
}

}  // namespace WhApp::Quiz
