/*
 * Shows a mother and three babies, and steps through the babies of a set from one start to the
 * next with a stored counter. The babies must be added before the mother, because takeTurn fixes
 * the solution baby and its kind there, and addMum looks for the mother of that kind. The usable
 * height has to be known before both, as it sizes their columns. A right tap plays the name and
 * the sound while the baby moves to its mother, whose node is found by selector. The id of the set
 * decides between the looks for land and sea.
 */
#include "quiz/science/MumAndBabyQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizTurns.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MumAndBabyQuiz> row("MumAndBabyQuiz");

constexpr const char* semiCircleId = "quizchrome_set1_semi_circle";               // as wide as the babies' column
constexpr std::string_view circleId = "common/scenes/scene193/rws193_camel.png";  // as wide as the mother's
constexpr const char* babyShadowUri = "common/scenes/scene193/rws193_baby_shadow.png";
constexpr const char* Divider = "common/scenes/scene193/rws193_devider.png";
constexpr const char* WhiteStrip = "common/scenes/scene223/backgrounds/background_whitestrip.png";
constexpr std::string_view mumSelector = "mumSprite";
constexpr std::string_view TurnKey = "MumAndBabyQuizObjectIndex";
constexpr std::string_view BabyPrefix = "animal_baby_set1_baby_", MumId = "animal_parent_set1_mommy_{0}";
constexpr std::string_view LandSet = "animal_set", SeaSet = "animal_set_2";
constexpr int BabyCount = 3;

// How far left of and below her middle the baby lands, in shares of her size.
Point babyOffset(std::string_view mumName) {
    if (mumName == "animal_dolphin") return {0.5f, 0.2f};
    if (mumName == "animal_sea_horse") return {0.45f, 0.15f};
    if (mumName == "animal_turtle") return {0.35f, 0.26f};
    return {0.35f, 0.3f};
}

}  // namespace

AttributeQuizSchema* MumAndBabyQuiz::getData() {
    // The baby needs 2.25 seconds to settle beside its mother, so the delay is longer than that.
    scoreboardDelay = 3.5f;
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet());
    usableHeight = heightBelowBanner();
    addBabies(quiz);
    addMum(quiz);
    return quiz;
}

QuizObjects MumAndBabyQuiz::animalsOf(const std::string& setName) const {
    objectStore->getSet(setName, true);  // the server may have more of them for the next start
    return objectsOfSet(setName);
}

// All sets count under one key, so a number beyond this set's end goes round.
std::size_t MumAndBabyQuiz::takeTurn(const QuizObjects& babies) {
    const std::size_t turn = std::size_t(storedIndex(TurnKey, INT_MAX)) % babies.size();
    // A stored 7 in a set of five gives turn 2 and stores 3. Turn 4 stores 0, which is logged as a
    // restart. The list must not be empty, since its size is the divisor. The next turn is stored
    // at the start of a play, so a skipped play uses up its baby too.
    const std::size_t next = (turn + 1) % babies.size();
    if (next == 0) logQuizEvent(EventType::quizStart, {"MumAndBabyQuiz_restart", EventType::quizStart});
    storeIndex(TurnKey, int(next));

    solutionBaby_ = babies[turn];
    // An id of the prefix and "cow" gives "cow", and addMum then looks for
    // animal_parent_set1_mommy_cow. The min keeps substr from throwing on an id shorter than the
    // prefix; the kind is then empty.
    kind_ = solutionBaby_->objectId.substr(std::min(BabyPrefix.size(), solutionBaby_->objectId.size()));
    animalName = Utilities::getCanonicalName("animal", kind_);
    logQuizEvent(EventType::quizStart, {filled("MumAndBabyQuiz_{0}_{1}", animalName, turn), EventType::quizStart});
    return turn;
}

// The set's keys name catalogue sets: 1 the mothers, 2 the babies.
void MumAndBabyQuiz::addBabies(AttributeQuizSchema* quiz) {
    const Rect column(canvasOrigin + Point{15, 0}, {sizeOf(pictureOf(semiCircleId)).width, 0.9f * usableHeight});
    GridSchema babyGrid = gridOver(column, BabyCount, 1);
    // The solution is always the first baby of the loop below, so mixing the cells is what puts it
    // in a random row.
    std::ranges::shuffle(babyGrid.cells, rng());
    const QuizObjects babies = animalsOf(quizSet->customKey2);
    const std::size_t turn = takeTurn(babies);
    for (std::size_t i = 0; i < BabyCount; ++i) {
        // The wrong babies are the next two in the set, going round at its end: turn 3 of five
        // shows 3, 4 and 0. For three different babies the set needs at least three.
        const RealWorldObjectSchema& animal = *babies[(turn + i) % babies.size()];
        AttributeSpriteSchema* baby = quiz->add(createSprite(animal, babyGrid.cells[i]));
        baby->isSolution = i == 0;
        baby->zIndex = FrontZ;
        if (quizSet->id == SeaSet) baby->fitSize = babyGrid.cellSize;
        if (quizSet->id == LandSet) {
            quiz->add(createDecorativeSprite(babyShadowUri, baby->position - Point{0.1f * animal.w, 0.45f * animal.h}));
        }
    }
    createDividerLine(quiz, {column.maxX(), column.midY()});
}

void MumAndBabyQuiz::createDividerLine(AttributeQuizSchema* quiz, Point at) const {
    if (quizSet->id == SeaSet) {
        // The sea strip ignores the given point. Half its own size from the canvas origin puts its
        // lower left corner in the corner of the canvas.
        quiz->add(createDecorativeSprite(WhiteStrip, canvasOrigin + sizeOf(WhiteStrip).center()))->opacity = 127;
    } else {
        quiz->add(createDecorativeSprite(Divider, at));
    }
}

void MumAndBabyQuiz::addMum(AttributeQuizSchema* quiz) const {
    const RealWorldObjectSchema* animal =
        objectStore->queryObject(animalsOf(quizSet->customKey1), objectStore->property_objectId, filled(MumId, kind_));
    // Mothers are matched by id alone, so each baby in the one set needs a mother with the same
    // ending in the other.
    requireContent(animal != nullptr, solutionBaby_->objectId + " has no mother");

    const bool isNarrow = Utilities::getAspectRatio() < 1.5f, isInSea = quizSet->id == SeaSet;
    const Size room{sizeOf(circleId).width, usableHeight};
    // With a room 500 wide and the canvas ending at 1000, the cell starts at 500. On a narrow
    // screen, such as 4:3, it starts at 600, and its last fifth reaches past the edge to leave the
    // babies more space.
    const Rect cell({canvas().maxX() - (isNarrow ? 0.8f : 1) * room.width, canvasOrigin.y}, room);
    AttributeSpriteSchema* mum = quiz->add(createSprite(*animal, cell.center()));
    mum->selector = mumSelector;
    mum->isTouchable = false;
    mum->fitSize = isInSea ? room * (isNarrow ? 0.6f : 0.7f) : room;
    // The background name is a pattern filled from the mother's own record, so it can't be set
    // before she is found.
    quiz->backgroundImage = filled(quizSet->bgImg, isInSea ? animal->text : animal->shape);
}

void MumAndBabyQuiz::onSolutionSpriteClicked(Node* baby) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(baby);
    addSparkleEffectToNode(baby);
    // This runs on the layer and not on the baby, so the sounds play alongside the baby's
    // movement.
    run(sequence(wait(0.7f), say(solutionBaby_->name), wait(0.7f), say(filled("sound_of_{0}", solutionBaby_->text))));
    moveBabyToItsMum(baby);
}

void MumAndBabyQuiz::moveBabyToItsMum(Node* baby) const {
    const AttributeQuizBaseSprite* mum = AttributeQuizBaseSprite::of(findNode(mumSelector));
    const Point share = babyOffset(mum->recordName);
    const auto [width, height] = mum->contentSize();
    // A mother of 200 by 100 with the default shares gets her baby 70 to the left of and 30 below
    // her middle.
    const Point target = mum->position() - Point{share.x * width, share.y * height};
    // The baby is invisible while it changes place, so it seems to vanish and come back beside her
    // after 1.1 seconds. The scaling runs next to that and goes on until 2.25.
    baby->run(together(sequence(fadeOut(0.5f), moveTo(0.1f, target), fadeIn(0.5f)), scaleTo(2.25f, 1)));
}

QuizReport MumAndBabyQuiz::getQuizReport(EventType type) const {
    if (type == EventType::quizStart) return AttributeBasedQuizLayer::getQuizReport(type);
    // Whatever is neither start, skip nor exit is reported as complete.
    const std::string_view context = type == EventType::quizSkip   ? "MumAndBabyQuiz_skipped_{0}_{1}"
                                     : type == EventType::quizExit ? "MumAndBabyQuiz_exited_{0}_{1}"
                                                                   : "MumAndBabyQuiz_complete_{0}_{1}";
    // takeTurn has already stored the next number, so this play's is one less: a stored 3 reports
    // 2. A stored 0 means that the set has just gone round, and as its size isn't known here, the
    // report says "last".
    const int next = storedIndex(TurnKey, INT_MAX);
    return {filled(context, animalName, next > 0 ? std::to_string(next - 1) : "last"), type};
}

}  // namespace WhApp::Quiz
