/*
 * Asks for the one thing that goes with a sense, among things lying in bubbles, with a monk for
 * that sense beside them. getSenseObjectsList has to run first in getData, since it sets
 * currentSense, which goes into the schema, marks the answer and picks the monk. The scene's
 * bubble placeholders give the things their positions. A tap on a thing shows its name, and a
 * right one also moves the monk.
 */
#include "quiz/science/FiveSensesQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<FiveSensesQuiz> row("FiveSensesQuiz");

constexpr std::string_view sceneRWSId = "RealWorldScene_195";
constexpr std::string_view monkRWOIdFormat = "rws195_{0}_sense_1";
constexpr std::string_view monkFrameUriFormat = "common/scenes/scene195/rws195_{0}_sense_{1}.png";
constexpr std::string_view floatingBubbleRWOIdFormat = "rws195_bubble_placeholder_{0}";
constexpr std::size_t BubbleCount = 5;
constexpr float ThingScale = 1.6f;

// Beside the answer lie only things that can't be taken for it: what tastes also smells.
struct PermittedSenses {
    std::string_view answer;
    std::array<std::string_view, 3> others;
};
// Read from the answer's side, for the table isn't symmetric: touch may lie beside an answer of
// sight, but sight not beside one of touch.
constexpr PermittedSenses sensesPermitted[] = {{"sight", {"smell", "hear", "touch"}},
                                               {"hear", {"sight", "smell", "taste"}},
                                               {"smell", {"sight", "hear", "touch"}},
                                               {"touch", {"smell", "hear"}},
                                               {"taste", {"sight", "hear", "touch"}}};

AttributeSpriteSchema* createAttributeSpriteSchemaFromRWObj(const std::string& objectId) {
    // front() needs a match, so the id has to exist in the scene.
    const RealWorldSceneObjectSchema& object = *QuizScene(sceneRWSId).objects(objectId).front();
    AttributeSpriteSchema* record = AttributeSpriteSchema::create(object.imgSrc, {object.x, object.y});
    record->opacity = object.opacity;
    record->selector = object.objectId;
    record->isTouchable = false;
    return record;
}

void showName(Node* thing) {
    DomUtils::showFlyingMessageOnNode(thing, AttributeQuizBaseSprite::of(thing)->recordName);
}

}  // namespace

AttributeQuizSchema* FiveSensesQuiz::getData() {
    openQuizSet({.ownBanner = false});
    const QuizObjects options = getSenseObjectsList();
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, currentSense);

    std::vector<Point> bubblePositions;
    for (std::size_t i = 1; i <= BubbleCount; ++i) {
        AttributeSpriteSchema* bubble = createAttributeSpriteSchemaFromRWObj(filled(floatingBubbleRWOIdFormat, i));
        bubblePositions.push_back(quiz->add(bubble)->position);
    }
    // There are at most BubbleCount options, so the bubble iterator can't run out; with fewer, the
    // last bubbles stay empty.
    for (auto bubble = bubblePositions.begin(); const RealWorldObjectSchema* option : options) {
        AttributeSpriteSchema* thing = quiz->add(createDecorativeSprite(option->imageUri, *bubble++));
        thing->spriteName = option->name;
        // The sprite was made as a decoration, so these flags turn it into something to answer
        // with.
        thing->isTouchable = true;
        thing->isDecorative = false;
        thing->scale = ThingScale;
        // No row of the table lists its own answer among the others, so exactly one thing is
        // right.
        thing->isSolution = option->senses == currentSense;
    }
    quiz->add(createAttributeSpriteSchemaFromRWObj(filled(monkRWOIdFormat, currentSense)));
    return quiz;
}

// The answer, which decides the sense, among things of other senses.
QuizObjects FiveSensesQuiz::getSenseObjectsList() {
    QuizObjects things = objectsOfSet(quizSet->objectSrc);
    std::ranges::shuffle(things, rng());
    // The first after the shuffle is the answer, so the set needs at least one object.
    QuizObjects options{things.front()};
    currentSense = things.front()->senses;
    for (RealWorldObjectSchema* thing : things) {
        if (options.size() < BubbleCount && isObjectPermittedAmongOptions(thing->senses)) options.push_back(thing);
    }
    // Without this second shuffle the answer would be in the first bubble each time.
    std::ranges::shuffle(options, rng());
    return options;
}

bool FiveSensesQuiz::isObjectPermittedAmongOptions(const std::string& sense) const {
    const auto* permitted = std::ranges::find(sensesPermitted, currentSense, &PermittedSenses::answer);
    // A sense without a row permits nothing, which leaves the answer alone.
    return permitted != std::end(sensesPermitted) && !sense.empty() && std::ranges::count(permitted->others, sense) > 0;
}

void FiveSensesQuiz::onSolutionSpriteClicked(Node* thing) {
    scoreboardDelay = 1;
    animateMonk();
    showName(thing);
    addSparkleEffectToNode(thing);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(thing);
}

void FiveSensesQuiz::animateMonk() {
    Node* monk = findNode(filled(monkRWOIdFormat, currentSense));
    // For "sight" the inner call gives "common/scenes/scene195/rws195_sight_sense_{0}.png", which
    // leaves the frame number for film to fill in.
    if (monk) monk->run(film(filled(monkFrameUriFormat, currentSense, "{0}"), 1, 2, 0.25f, 4));
}

void FiveSensesQuiz::onNonSolutionSpriteClicked(Node* thing) {
    AttributeBasedQuizLayer::onNonSolutionSpriteClicked(thing);
    showName(thing);
}

}  // namespace WhApp::Quiz
