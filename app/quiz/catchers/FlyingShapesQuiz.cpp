/*
 * Spreads the set's shapes over a row in the upper part of the canvas and leaves the whole catch
 * to the base class.
 */
#include "quiz/catchers/FlyingShapesQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<FlyingShapesQuiz> row("FlyingShapesQuiz");

const Rect Sky(0.2f, 0.7f, 0.6f, 0.3f);

}  // namespace

// Taps are not shut out during a catch, so a second one can begin while the first still runs.
FlyingShapesQuiz::FlyingShapesQuiz() : CatcherQuizLayer({.oneAtATime = false}) {}

AttributeQuizSchema* FlyingShapesQuiz::getData() {
    const QuizObjects objects = openCatcherSet(QuizOpening::FullBleed::Never);
    takeSceneNumberFromBackground();
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    for (std::size_t i = 0; Point place : staggeredRow(Sky, Utilities::getRandomNumberWithinRange(5, 8))) {
        // The shapes repeat in order when there are more places than shapes: three shapes in seven
        // places go 0, 1, 2, 0, 1, 2, 0. No sound is passed, so a tap names nothing.
        quiz->add(createQuizSprite(objects[i++ % objects.size()]->imageUri, place, 0.8f));
    }
    return quiz;
}

void FlyingShapesQuiz::loadView(AttributeQuizSchema* quiz) {
    findCatcher(filled("rws{0}_girl_1", sceneNumber));
    absolutePositionView(quiz);
}

}  // namespace WhApp::Quiz
