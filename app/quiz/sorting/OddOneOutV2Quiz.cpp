/*
 * Lays out rows of a clue picture followed by its candidates, and crosses out the odd one when it
 * is tapped. The base class chooses the rows; each candidate keeps its object so that the tap
 * handler can get its voice.
 */
#include "quiz/sorting/OddOneOutV2Quiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<OddOneOutV2Quiz> quizRow("OddOneOutV2Quiz");

// A row takes four cells: the clue, two that belong together and the odd one. A change to
// sameGroupSize needs gridCols to follow.
constexpr int gridRows = 2, gridCols = 4, sameGroupSize = 2;
constexpr Size CellPadding{40, 40};

}  // namespace

AttributeQuizSchema* OddOneOutV2Quiz::getData() {
    AttributeQuizSchema* quiz = setupPageProperties();
    // Leaves 50 free on either side.
    const Rect gridRect(canvasOrigin + Point{50, 15}, canvasSize - Size{100, 80});
    quiz->add(createGridSprite(gridRect, gridRows, gridCols, "086FB4", "E3E7E7"));
    const GridSchema candidateGrid = gridOver(gridRect, gridRows, gridCols);
    const Size fit = candidateGrid.cellSize - CellPadding;

    // One iterator runs through both rows, so cells must be used up in exactly this order.
    auto cell = candidateGrid.cells.begin();
    for (const Row& row : getFilteredObjectList(gridRows, sameGroupSize)) {
        quiz->add(createDecorativeSprite(row.picture, *cell++))->fitSize = fit;
        for (RealWorldObjectSchema* object : row.candidates) {
            AttributeSpriteSchema* candidate = quiz->add(createCandidateSprite(object->imageUri, *cell++, fit));
            candidate->object = object;
            candidate->isSolution = object == row.odd;
        }
    }
    return quiz;
}

void OddOneOutV2Quiz::onSolutionSpriteClicked(Node* picture) {
    addPictureInCenter(picture, imageOf("quizchrome_set1_cross_set_0"));
    sparkleAndSay(picture, voiceOf(picture));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(picture);
}

}  // namespace WhApp::Quiz
