/*
 * Shows two animals on the left and a home at the lower right, and moves the right animal in when
 * it is tapped. The name of the chosen animal ties it all together: it marks the solution and
 * finds the home, the word to play and the picture of both. getData sets that name and the home's
 * place, so it has to run before the tap and the ending can work. The tap starts the walk, and the
 * ending waits before it puts up the picture of the animal at home.
 */
#include "quiz/science/HomeSweetHomeQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HomeSweetHomeQuiz> row("HomeSweetHomeQuiz");

constexpr const char* animalCircle1 = "quizchrome_set1_semicircle_habitat2";
constexpr const char* animalCircle2 = "quizchrome_set1_semicircle_habitat1";
constexpr const char* homeCircle = "quizchrome_set1_semicircle_habitat3";
constexpr const char* pathId = "quizchrome_set1_path_habitat";
constexpr std::string_view homeSelector = "homeSprite";
constexpr Point LowerLeft{0, 0}, UpperLeft{0, 1}, LowerRight{1, 0};
constexpr float GoneAfter = 2.25f, MovedInAfter = 2.5f;

}  // namespace

// The set's keys name catalogue sets: 1 the animals, 2 their homes, 3 the animals at home.
AttributeQuizSchema* HomeSweetHomeQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    const Point upperAnimalPlace = addScenery(quiz, animalCircle1, {0, 0.9f * canvasSize.height}, UpperLeft);
    const Point lowerAnimalPlace = addScenery(quiz, animalCircle2, {0, 0}, LowerLeft);
    const QuizObjects animals = pickObjects(objectsOfSet(quizSet->customKey1), 2);
    // The answer is drawn from the two animals already picked, so it is sure to be on the screen.
    // The loop below takes one animal for each place without checking, so both must be there.
    answerName = anyOf(animals)->name;
    for (auto next = animals.begin(); Point place : {upperAnimalPlace, lowerAnimalPlace}) {
        AttributeSpriteSchema* animal = quiz->add(createSprite(**next++, place));
        animal->flipX = true;
        animal->isSolution = animal->spriteName == answerName;
    }

    homePlace = addScenery(quiz, homeCircle, {canvasSize.width, 0}, LowerRight);
    const RealWorldObjectSchema* homeObject = findAnswerIn(quizSet->customKey2);
    // Without a home there is nothing to ask for, so this counts as an error in the content.
    requireContent(homeObject != nullptr, answerName + " has no home");
    AttributeSpriteSchema* home = quiz->add(createSprite(*homeObject, homePlace));
    home->isTouchable = false;
    // The tap handler finds the home by this selector to hide it.
    home->selector = homeSelector;
    addScenery(quiz, pathId, {0, 0}, LowerLeft);
    return quiz;
}

// With one of its corners at a point of the canvas; answers its middle.
Point HomeSweetHomeQuiz::addScenery(AttributeQuizSchema* quiz, const std::string& objectId, Point at,
                                    Point anchor) const {
    const std::string& image = pictureOf(objectId);
    const auto [width, height] = sizeOf(image);
    // The anchor is a share of the picture's size, with 0 at the left or bottom and 1 at the right
    // or top. A picture of 200 by 100 with its lower right corner at {1000, 0} has its middle at
    // {900, 50} from the canvas origin.
    const Point middle = canvasOrigin + at + Point{(0.5f - anchor.x) * width, (0.5f - anchor.y) * height};
    return quiz->add(createDecorativeSprite(image, middle))->position;
}

const RealWorldObjectSchema* HomeSweetHomeQuiz::findAnswerIn(const std::string& setName) const {
    const RealWorldTypeSchema* set = objectStore->getSet(setName);
    // An unknown set gives null, and the two callers treat that differently.
    return set ? objectStore->queryObject(set->objectList, objectStore->property_name, answerName) : nullptr;
}

void HomeSweetHomeQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    add(Utilities::getTopBarForAdsSafety("8cc729"), FrontZ);
}

void HomeSweetHomeQuiz::onSolutionSpriteClicked(Node* animal) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(animal);
    addSparkleEffectToNode(animal);
    playSound(answerName);
    // Shrinking and walking take 1.9 seconds. The fade would need 1.5 more, but the hiding below
    // cuts it off at 2.25.
    animal->run(sequence(scaleTo(0.4f, 0.7f), moveTo(1.5f, homePlace), fadeOut(1.5f)));
    // The home goes together with the animal, because one picture of both is to take their place.
    for (Node* node : {animal, findNode(homeSelector)}) node->run(sequence(wait(GoneAfter), hide()));
}

void HomeSweetHomeQuiz::onQuizProcessingComplete() {
    // MovedInAfter is longer than GoneAfter, so the picture comes up only after the two single
    // sprites are hidden, provided this starts no earlier than the walk. If either time changes,
    // that order must be kept.
    run(sequence(wait(MovedInAfter), call([this] { showAnimalInHomeSprite(); }), completion()));
}

void HomeSweetHomeQuiz::showAnimalInHomeSprite() {
    const RealWorldObjectSchema* atHome = findAnswerIn(quizSet->customKey3);
    // A missing picture of both is allowed, unlike a missing home: the sequence simply goes on to
    // its completion.
    if (!atHome) return;
    letAppear(addPicture(this, atHome->imageUri, homePlace, FrontZ), 0.7f);
}

}  // namespace WhApp::Quiz
