/*
 * Lets copies of one food drift to the left along the sea bed and sends each that is tapped to the
 * shark. It uses the base's count and fade but not its walk, so the tap handler has to close the
 * catch itself.
 */
#include "quiz/catchers/FeedTheSharkQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<FeedTheSharkQuiz> row("FeedTheSharkQuiz");

const Rect SeaBed(0, 0.05f, 1, 0.2f);
constexpr float AboveButtons = 34;  // a finger on drifting food must not leave the game
constexpr SpriteVelocity SlowlyLeft = 6;
constexpr std::string_view Shark = "rws133_shark_1";
// Written out in full because this quiz takes no scene number, which scenePicture would need.
constexpr std::string_view SharkFrame = "common/scenes/scene133/rws133_shark_{0}.png";

}  // namespace

AttributeQuizSchema* FeedTheSharkQuiz::getData() {
    const RealWorldObjectSchema* food = anyOf(openCatcherSet(QuizOpening::FullBleed::Never));
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    for (Point place : staggeredRow(SeaBed, Utilities::getRandomNumberWithinRange(3, 5), AboveButtons)) {
        AttributeSpriteSchema* item = quiz->add(createQuizSprite(food->imageUri, place, 1, food->audioId));
        item->isDraggable = true;
        item->velocityX = SlowlyLeft;
        item->opacity = 230;
    }
    return quiz;
}

void FeedTheSharkQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    findCatcher(std::string(Shark));
    // Each wave has its own time and height, so they don't move in step.
    rock("rws133_wave_1", 1.4f, 6);
    rock("rws133_wave_2", 1.2f, 5);
    rock("rws133_wave_3", 1, 4);
    rock(Shark, 2, 3);
}

// The shark stays where he is, and the food comes to him.
void FeedTheSharkQuiz::onSolutionSpriteClicked(Node* item) {
    beginCatch(item);
    playSound("effect_water_drop");
    catcher->run(film(SharkFrame, {1, 2, 1}, 0.4f));
    item->run(sequence(moveTo(0.2f, toLocal(catcher->worldPosition())), fadeAway(item, 0.3f)));
    // Taps have been shut out since beginCatch, and this lets them in again. The move and the fade
    // take 0.2 + 0.3 = 0.5 s, so the food is gone by then.
    run(sequence(wait(0.6f), call([this] { onSpriteProcessed(); })));
}

}  // namespace WhApp::Quiz
