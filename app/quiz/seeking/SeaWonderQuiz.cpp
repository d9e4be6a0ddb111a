/*
 * Fills a scene with copies of one randomly chosen animal and sends each one home when it is
 * tapped. getData chooses the animal and turns the scene's objects into scenery or places for
 * animals, and loadView looks up the home and starts the waves and the blinking. The ids and
 * selectors are all built from sceneKey_, so it must be set before the scene is read.
 */
#include "quiz/seeking/SeaWonderQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizScene.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SeaWonderQuiz> row("SeaWonderQuiz");

constexpr std::string_view predefinedObjectId = "{0}_object", bubbleObjectFormat = "{0}_bubble";
constexpr std::string_view outerWallObjectId = "{0}_home_outer_wall", waveSelectorFormat = "{0}_wave_layer_{1}";
constexpr std::string_view Animal = "seaAnimal";
constexpr int WaveCount = 4;
constexpr int AtHomeZ = 150;  // between the home's back and its outer wall
constexpr float WaveHeight = 4, HomeDepth = 100;
constexpr SpriteVelocity Drifting = 0;

}  // namespace

// "customKey1": the set of the animals.
AttributeQuizSchema* SeaWonderQuiz::getData() {
    openQuizSet({.ownBanner = false});
    panelAdSupported = true;
    sceneKey_ = quizSet->id == "bug_color" ? "rws163" : quizSet->id;
    const QuizObjects animals = objectsOfSet(quizSet->customKey1);
    animalObject_ = anyOf(animals);

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, animalObject_->audioId);
    // A set without music of its own uses the animal's name as its question.
    if (quizSet->bgMusic.empty()) quiz->questionAudioId = resourceLoader->getAudio(animalObject_->audioId);
    createSceneObjects(quiz);
    return quiz;
}

void SeaWonderQuiz::createSceneObjects(AttributeQuizSchema* quiz) const {
    // The map drops duplicates: if two markers share a point, one animal appears there, with the
    // depth of the first.
    std::map<std::pair<float, float>, int> animalPlaces;  // with their depth; one animal for each
    for (const RealWorldSceneObjectSchema* object : QuizScene(quizSet->objectSrc).objects()) {
        // These objects only mark a place and are not drawn themselves.
        if (object->objectId == filled(predefinedObjectId, sceneKey_)) {
            animalPlaces.insert({{object->x, object->y}, object->zIndex});
            continue;
        }
        AttributeSpriteSchema* scenery = quiz->add(createSceneSprite(*object));
        scenery->scale = object->scale;
        scenery->isDecorative = true;
        scenery->isTouchable = false;
        if (object->objectId == filled(bubbleObjectFormat, sceneKey_)) {
            scenery->motionEffect = AttributeSpriteSchema::BoxMotion;
        }
    }
    requireContent(!animalPlaces.empty(), quizSet->objectSrc + " has no places for animals");
    for (const auto& [place, zIndex] : animalPlaces) quiz->add(createAnimal({place.first, place.second}, zIndex));
}

AttributeSpriteSchema* SeaWonderQuiz::createAnimal(Point place, int zIndex) const {
    AttributeSpriteSchema* animal = AttributeSpriteSchema::create(animalObject_->imageUri, place, zIndex);
    animal->selector = Animal;
    animal->isSolution = animal->isDraggable = true;
    // A touched animal keeps its depth in the scene and doesn't jump in front of the scenery.
    animal->bringToFrontOnTouch = false;
    animal->velocityX = Drifting;
    animal->motionEffect = AttributeSpriteSchema::Swing;
    return animal;
}

void SeaWonderQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    // The outer wall marks the home, so the animals would have no goal without it.
    const Node* wall = findNode(filled(outerWallObjectId, sceneKey_));
    requireContent(wall != nullptr, quizSet->objectSrc + " has no home for the animals");
    home_ = wall->position();
    for (int i = 1; i <= WaveCount; ++i) {
        for (Node* wave : findNodes({filled(waveSelectorFormat, sceneKey_, i)})) {
            // Each layer passes its own number, so the four layers don't all move alike.
            DomUtils::upDownEffect(wave, float(i), WaveHeight);
        }
    }
    const std::string& awake = animalObject_->imageUri;
    // The second frame is found by name: "fish.png" needs a "fish_blink.png" beside it.
    const Action blinking = forever(animate({awake, Utilities::strReplace(awake, ".png", "_blink.png")}, 0.6f));
    for (Node* animal : findNodes({Animal})) animal->run(blinking);
}

void SeaWonderQuiz::onSolutionSpriteClicked(Node* animal) {
    // Opens a step that onSpriteProcessed closes when the animal reaches home, so the two calls
    // must stay paired for each tap.
    onStartSpriteProcessing();
    AttributeBasedQuizLayer::onSolutionSpriteClicked(animal);
    playSound(animalObject_->audioId);
    animal->setZ(AtHomeZ);
    // The animal is reported as done on arrival, so the last half second, in which it sinks by 100
    // points, holds nothing up.
    animal->run(sequence(moveTo(0.7f, home_), call([this] { onSpriteProcessed(); }),
                         moveTo(0.5f, home_ - Point{0, HomeDepth})));
}

}  // namespace WhApp::Quiz
