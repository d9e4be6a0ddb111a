/*
 * Puts a clue picture on the left, four framed candidates in the middle and a bin on the right.
 * Pegs and holes are matched by key, and the odd candidate alone has the bin's key. When it is
 * dropped there, its inner picture fades while the frame crumples.
 */
#include "quiz/sorting/OddOneOutV3Quiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizCrumple.h"
#include "quiz/kit/QuizGrid.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<OddOneOutV3Quiz> quizRow("OddOneOutV3Quiz");

// Three that belong and the odd one fill the 2 by 2 grid.
constexpr int sameGroupSize = 3;
constexpr const char* Bin = "common/chrome/quiz/trash_bin.png";
constexpr const char *OddKey = "wrong_object_darkhole", *BelongingKey = "right_object_darkhole";

// The square in a panel that begins at one share of the screen's width and is another share wide.
GridSchema panel(float from, float share, int cellsEachWay) {
    const Size area = Utilities::getVisibleSize() - Size{0, 50};
    // At a width of 1000, panel(0.3, 0.4, 2) gives a side of 380 starting at 310, so 10 stay free
    // on either side.
    const float side = share * area.width - 20;
    return gridOver({from * area.width + 10, (area.height - side) / 2, side, side}, cellsEachWay, cellsEachWay);
}

}  // namespace

AttributeQuizSchema* OddOneOutV3Quiz::getData() {
    AttributeQuizSchema* quiz = setupPageProperties();
    quiz->hashKeys = {DarkHoleKey};
    const GridSchema categoryGrid = panel(0, 0.3f, 1), candidateGrid = panel(0.3f, 0.4f, 2);
    const GridSchema binGrid = panel(0.7f, 0.3f, 1);
    // A copy, because the list returned is gone at the end of this statement and a reference into
    // it would dangle.
    const Row row = getFilteredObjectList(1, sameGroupSize).front();
    quiz->add(createDecorativeSprite(row.picture, categoryGrid.cells[0]));
    quiz->add(createDarkHoleSprite(Bin, OddKey, binGrid.cells[0], binGrid));

    auto cell = candidateGrid.cells.begin();
    for (RealWorldObjectSchema* object : row.candidates) {
        const bool isOdd = object == row.odd;
        const std::string image =
            PotpourriSprite::createSpriteInsideSpriteUri("quizchrome_set1_frame_set_2", object->objectId);
        // The others get a key for which no hole is made, so the bin isn't their match.
        AttributeSpriteSchema* candidate =
            quiz->add(createDarkHolePegSprite(image, isOdd ? OddKey : BelongingKey, isOdd ? Bin : image, *cell++));
        candidate->attributes[PegHoleOverlapKey] = "30";
        candidate->fitSize = candidateGrid.cellSize * 0.9f;
        candidate->object = object;
    }
    return quiz;
}

void OddOneOutV3Quiz::onSolutionSpriteClicked(Node* candidate) {
    // Half a second of fading for the picture in the frame; skipped if the sprite has no such
    // node.
    if (Node* inner = DomUtils::querySelector(candidate, "objectIn")) inner->run(fadeOut(0.5f));
    playSound("voice_paper_crumbled");
    crumple(DomUtils::querySelector(candidate, "objectOut"));
    addSparkleEffectToNode(candidate);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(candidate);
}

}  // namespace WhApp::Quiz
