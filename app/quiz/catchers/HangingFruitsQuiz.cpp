/*
 * Hangs copies of one fruit from the set and leaves the catching to the base class. Where they
 * hang depends on the set: one set has a scene for each fruit, which gives places and background,
 * and the others use a staggered row. A tap may first swap the fruit's sound for a number, which
 * has to be done before the base plays it.
 */
#include "quiz/catchers/HangingFruitsQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HangingFruitsQuiz> row("HangingFruitsQuiz");

const Rect Branches(0.2f, 0.8f, 0.6f, 0.2f);
constexpr float FruitScale = 0.7f;
constexpr std::string_view OrchardSet = "RealWorldScene_222";  // has a scene for each of its fruits
constexpr std::string_view FruitScene = "RealWorldScene_222_fruits_{0}", FruitIdPrefix = "fruit_set_rws222_";

// Whatever it begins with.
std::string withoutAsMuchAs(std::string_view prefix, const std::string& text) {
    // Cuts by length alone, without comparing. The min matters for short texts, as substr throws
    // when it starts past the end; a text shorter than the prefix becomes empty.
    return text.substr(std::min(prefix.size(), text.size()));
}

}  // namespace

HangingFruitsQuiz::HangingFruitsQuiz()
    : CatcherQuizLayer({.beside = 27, .drop = 0.3f, .aboveCatcher = 25, .shrinkTo = 0.3f}) {}

AttributeQuizSchema* HangingFruitsQuiz::getData() {
    const RealWorldObjectSchema* fruit = anyOf(openCatcherSet(QuizOpening::FullBleed::AsTheSetSays));
    panelAdSupported = true;
    takeSceneNumberFromKey();
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    if (quizSet->id == OrchardSet) {
        // An object id "fruit_set_rws222_apple" would lead to the scene
        // "RealWorldScene_222_fruits_apple".
        const QuizScene fruitScene(filled(FruitScene, withoutAsMuchAs(FruitIdPrefix, fruit->objectId)));
        const std::string name = filled("fruit_{0}", withoutAsMuchAs("fruit_", fruit->name));
        quiz->backgroundImage = fruitScene.record().bgImgSrc;
        for (const RealWorldSceneObjectSchema* object : fruitScene.objects()) {
            quiz->add(createQuizSprite(object->imgSrc, {object->x, object->y}, FruitScale, name));
        }
    } else {
        // The negative raise lowers the row by 60 points from its band at the top.
        for (Point place : staggeredRow(Branches, Utilities::getRandomNumberWithinRange(3, 5), -60)) {
            quiz->add(createQuizSprite(fruit->imageUri, place, FruitScale, fruit->audioId));
        }
    }
    return quiz;
}

void HangingFruitsQuiz::loadView(AttributeQuizSchema* quiz) {
    // The same z that beginCatch gives a caught fruit.
    initializeCatcherObject(20000);
    absolutePositionView(quiz);
}

// The set's keys: 1 the sound that counts the catch, 2 "fruit_number" where it is counted, 3 the scene of the pictures.
void HangingFruitsQuiz::onSolutionSpriteClicked(Node* item) {
    if (quizSet->customKey2 == "fruit_number") {
        // The base counts the tap only afterwards, hence the 1 added here: with two caught so far,
        // the key's "{0}" becomes 3.
        AttributeSpriteSchema::of(item)->spriteName = filled(quizSet->customKey1, correctAttempts + 1);
    }
    CatcherQuizLayer::onSolutionSpriteClicked(item);
}

}  // namespace WhApp::Quiz
