/*
 * Shared steps for quizzes with four pictures in one row. A derived getData calls `open` first,
 * then adds its sprites in a fixed order; loadView shuffles the places, so that order doesn't show
 * on the screen.
 */
#include "quiz/sorting/FourInARowQuiz.h"

#include "quiz/kit/QuizGrid.h"

namespace WhApp::Quiz {

const QuizSetDataSchema& FourInARowQuiz::open(const std::string& description, std::size_t objectsNeeded) {
    openQuizSet({.name = description, .ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never});
    // Checked here so that callers can take their first objects without looking at the size.
    requireContent(quizSet->objects.size() >= objectsNeeded, "its set has too few things");
    return *quizSet;
}

AttributeSpriteSchema* FourInARowQuiz::createQuizSprite(const std::string& image, bool isSolution) {
    AttributeSpriteSchema* picture = AttributeSpriteSchema::create(image);
    picture->motionEffect = AttributeSpriteSchema::Swing;
    picture->isSolution = isSolution;
    return picture;
}

void FourInARowQuiz::loadView(AttributeQuizSchema* quiz) {
    std::vector<Point> cells = gridOver(canvas(), 1, PictureCount).cells;
    std::ranges::shuffle(cells, rng());
    // Sprites are matched to cells by index, so getData must have added four.
    for (std::size_t i = 0; i < cells.size(); ++i) quiz->sprites[i]->position = cells[i];
    absolutePositionView(quiz);
}

void FourInARowQuiz::onSolutionSpriteClicked(Node* picture) {
    addCorrectSolutionDecorationToNode(picture);
    addSparkleEffectToNode(picture);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(picture);
}

}  // namespace WhApp::Quiz
