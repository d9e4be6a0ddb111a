/*
 * Puts a big fish between two bubbles of small ones and plays the swallowing of the right one.
 * getData draws the two counts and the question, marks one bubble as the solution and loads the
 * mouth frames. Those frames are shared: loadView works out the scoreboard's delay from their
 * number, and animateFishes plays them forwards, sends the bubble off and plays them backwards.
 */
#include "quiz/ordering/ComparisonQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizNumbers.h"
#include "quiz/kit/QuizObjects.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ComparisonQuiz> row("ComparisonQuiz");

constexpr int MinCount = 1, MaxCount = 6;
constexpr float FrameSeconds = 0.3f, SwallowSeconds = 0.7f;
constexpr int SwallowedZ = 100;
constexpr float BubbleShare = 0.9f;  // of its cell: it grows under a finger
constexpr std::string_view BigFish = "bigFish";

}  // namespace

AttributeQuizSchema* ComparisonQuiz::getData() {
    openQuizSet({.ownBanner = false});
    const QuizObjects fishObjects = getSetObjects();
    mouthFrames_ = objectsOfSet("animation_set4");
    mouthFrames_.erase(mouthFrames_.begin());

    // The puzzle needs two different counts, since with a tie neither bubble would hold more.
    const std::vector<int> counts = Utilities::getNRandomNumbersV1(2, MinCount, MaxCount + 1);
    const int leftCount = counts[0], rightCount = counts[1];
    const bool asksForGreater = numberFromTo(0, 1) == 0;
    // With 5 left and 2 right, asking for greater gives true == true, so the left bubble is the
    // answer; asking for lesser gives true == false, so the right one is.
    const bool answerIsLeft = (leftCount > rightCount) == asksForGreater;

    AttributeQuizSchema* quiz = createQuizSchema(askingAloud(*quizDescription, asksForGreater ? "greater" : "lesser"));

    const GridSchema fishGrid = gridOver(partOf(canvas(), 0, 0.1f, 1, 0.8f), 1, 3);
    auto* bigFish =
        quiz->add(createCandidateSprite(fishObjects.front()->imageUri, fishGrid.cells[1], fishGrid.cellSize));
    bigFish->selector = BigFish;
    // The fish is made as a candidate sprite, like an answer, so touch is switched off for it.
    bigFish->isTouchable = false;
    auto addBubble = [&](int count, std::string_view side, Point place) {
        auto* bubble =
            quiz->add(AttributeSpriteSchema::create(PotpourriSprite::createFishesInBubbleUri(count, side), place));
        bubble->fitSize = fishGrid.cellSize * BubbleShare;
        return bubble;
    };
    addBubble(rightCount, "right", fishGrid.cells[2])->isSolution = !answerIsLeft;
    addBubble(leftCount, "left", fishGrid.cells[0])->isSolution = answerIsLeft;
    return quiz;
}

void ComparisonQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    // The delay covers the opening of the mouth and the swallowing, but not the closing: four
    // frames give 4 * 0.3 + 0.7 = 1.9 seconds.
    scoreboardDelay = FrameSeconds * float(mouthFrames_.size()) + SwallowSeconds;
}

void ComparisonQuiz::onSolutionSpriteClicked(Node* bubble) {
    addSparkleEffectToNode(bubble);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(bubble);
    animateFishes(bubble);
}

void ComparisonQuiz::animateFishes(Node* bubble) {
    Sprite* bigFish = findSprite(this, BigFish);
    bigFish->setFlippedX(bubble->position().x < bigFish->position().x);
    auto mouth = [](const QuizObjects& frames) {
        return Utilities::createAnimateFromFrameList(frames, FrameSeconds, 1, false);
    };
    // The target is copied now, but the bubble sets off when the sequence calls this, after the
    // mouth has opened.
    auto moveSmallFishes = [bubble, target = bigFish->position()] {
        bubble->setZ(SwallowedZ);
        bubble->run(together(moveTo(SwallowSeconds, target), scaleTo(SwallowSeconds, 0)));
    };
    bigFish->run(
        sequence(mouth(mouthFrames_), call(moveSmallFishes), mouth({mouthFrames_.rbegin(), mouthFrames_.rend()})));
}

}  // namespace WhApp::Quiz
