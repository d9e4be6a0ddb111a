/*
 * Helpers shared by the science quizzes, which turn a catalogue object into its shown word, a uri
 * for that word on a shape, or a sprite record.
 */
#include "quiz/science/ScienceQuiz.h"

#include "common/Url.h"
#include "common/Utilities.h"

namespace WhApp::Quiz {

std::string ScienceQuiz::labelOf(const RealWorldObjectSchema& object) {
    return Utilities::getCanonicalName("word", object.name);
}

std::string ScienceQuiz::createSpriteWithColoredText(const RealWorldObjectSchema& object, std::string_view shapeId) {
    constexpr std::string_view labelColor = "000000";
    // Callers get a uri and not a picture, so they can still add parameters, as LifeCycleQuiz
    // does.
    Url uri("potsprite://spriteWithColoredText/?");
    uri.addParam("text", labelOf(object));
    uri.addParam("id", shapeId);
    uri.addParam("color", labelColor);
    return uri.getUri();
}

AttributeSpriteSchema* ScienceQuiz::createSprite(const RealWorldObjectSchema& animal, Point at) {
    constexpr int AnimalZ = 502;
    AttributeSpriteSchema* record = AttributeSpriteSchema::create(animal.imageUri, at, AnimalZ);
    // HomeSweetHomeQuiz compares this name with its answer to mark the solution.
    record->spriteName = animal.name;
    return record;
}

}  // namespace WhApp::Quiz
