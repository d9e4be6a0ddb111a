/*
 * Shows a box with a drawn number of pictures, an empty box and a tray of pieces to fill it.
 * getData records the full box first and the empty one last, and loadView relies on that order.
 * The places in the empty box are worked out for the target count and kept in its record. Pieces
 * and empty box carry the same hole id, which pairs them.
 */
#include "quiz/sums/MathsMatchCountQuizLayer.h"

#include "controls/ui/EmbeddedSpriteContainer.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizNumbers.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MathsMatchCountQuizLayer> row("MathsMatchCount");

constexpr int TrayRows = 4, TrayColumns = 2;
constexpr Size TraySize{77, 140};
constexpr float BoxScale = 0.8f, PieceScale = 0.5f;
constexpr int TrayZ = 50;  // above the scenery, below the pieces
constexpr const char* HoleId = "IMDarkHoleItem";

}  // namespace

AttributeQuizSchema* MathsMatchCountQuizLayer::getData() {
    openDescription("MathsMatchCountQuiz");
    // At most 4 * 2 = 8, as many as the tray has pieces, so the target can be reached.
    targetCount_ = numberFromTo(1, TrayRows * TrayColumns);
    AttributeQuizSchema* quiz = createQuestion(*quizDescription);
    quiz->questionBgColor = BubbleColor;
    quiz->hashKeys = {DarkHoleKey};
    sparklesTwice = true;
    quiz->add(createBoxRecord(targetCount_, pointOf(canvas(), 0.2f, 0.5f), BoxScale))->isTouchable = false;
    AttributeSpriteSchema* answer = quiz->add(createBoxRecord(0, pointOf(canvas(), 0.6f, 0.5f), BoxScale));
    answer->isTouchable = false;
    answer->isReference = true;
    answer->attributes[DarkHoleKey] = HoleId;
    return quiz;
}

void MathsMatchCountQuizLayer::loadView(AttributeQuizSchema* quiz) {
    addBox(quiz->sprites.front());
    AttributeQuizBaseSprite* answerContainer = addBox(quiz->sprites.back());
    std::vector<Point>& slots = quiz->sprites.back()->targetPositions;
    // The places are absolute, so the box has to stand on the page before they are asked for.
    EmbeddedSpriteContainer::getAbsolutePositionsForInnerItem(slots, answerContainer, targetCount_);
    std::ranges::reverse(slots);  // a hole is filled from its last
    createOptionContainer(answerContainer);
    addSign("equal", pointOf(canvas(), 0.4f, 0.5f));
}

void MathsMatchCountQuizLayer::createOptionContainer(AttributeQuizBaseSprite* answerContainer) {
    AttributeQuizBaseSprite* tray = createContainer(TraySize);
    tray->isTouchable = false;
    tray->setPosition(pointOf(canvas(), 1, 0.5f) - Point{55, 0});
    add(tray, TrayZ);
    for (Point slot : gridOver(tray->boundingBox(), TrayRows, TrayColumns).cells) {
        AttributeSpriteSchema* record = createDarkHolePegSprite(picture, HoleId, {}, slot);
        record->scale = PieceScale;
        // The scale of a picture in a box of the target count, less 0.1, so a dropped piece is
        // slightly smaller than its models.
        record->dropScale = EmbeddedSpriteContainer::getInnerItemScale(targetCount_) - 0.1f;
        record->selector = "piece";
        linkPeers(addToPlay(record), answerContainer);
    }
}

void MathsMatchCountQuizLayer::onSolutionSpriteClicked(Node* piece) {
    AttributeQuizBaseSprite::of(piece)->isDone = true;
    // The count goes up before it is spoken, so the first piece says 1.
    run(sayNumber(++placedCount_));
}

// Replaces the base's answer, which would count a wrong attempt.
void MathsMatchCountQuizLayer::onNonSolutionSpriteClicked(Node*) {
    playSound("effect_card_flip");
}

}  // namespace WhApp::Quiz
