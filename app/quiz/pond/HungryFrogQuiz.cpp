/*
 * Runs a round in which only the bugs that match the asked property are right, with Lizzy taking
 * the frog's place in some sets. getData picks the bugs and marks the right ones, loadView puts
 * them on screen and sets their wings beating, and a right tap has the bug eaten. The colour name
 * that getData keeps is needed later by Lizzy's branch of the tap handler.
 */
#include "quiz/pond/HungryFrogQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HungryFrogQuiz> row("HungryFrogQuiz");

constexpr float BugsLowered = 5;
constexpr SpriteVelocity Steady = 10;  // all alike, so that none hides another
constexpr std::string_view FrogFrame = "common/scenes/scene129/rws129_frog_{0}.png";
constexpr std::string_view WingFrame = "common/scenes/scene129/rws129_bug_wing_eye_{0}.png";
constexpr std::string_view LizzyWingFrame = "common/scenes/scene161/rws161_bug_wing_eye_{0}.png";

}  // namespace

AttributeQuizSchema* HungryFrogQuiz::getData() {
    openQuizSet();
    AttributeQuizSchema* quiz = chooseBugs(isLizzy() ? 4 : 6, Utilities::getRandomNumberWithinRange(6, 10));
    const float half = heightBelowBanner() / 2;
    // With 400 below the banner, half is 200 and the bugs get a band from 195 to 395 above the
    // canvas origin.
    addBugs(quiz, {canvasOrigin + Point{0, half - BugsLowered}, {canvasSize.width, half}}, isLizzy() ? 4 : 3);
    for (AttributeSpriteSchema* bug : quiz->sprites) {
        bug->scale = 1;
        bug->velocityX = Steady;
        bug->isSolution = objectStore->getObjectProperty(bug->object, quizSet->customKey1) == matchValue;
        // Each bug gets its mark, but just the first right one becomes the question sprite and
        // gives the colour name.
        if (!bug->isSolution || quiz->questionSprite) continue;
        quiz->questionSprite = bug;
        // "color_red" gives "red". Without an underscore find returns npos, npos + 1 wraps to 0,
        // and the whole string stays.
        bugColorName_ = bug->object->color.substr(bug->object->color.find('_') + 1);
    }
    setQuizRehydrationParameters(quizSet->objectSrc, matchValue, permutation);
    return quiz;
}

// The set's keys: 1 the property that is asked for, 2 the frog's selector in the scene.
void HungryFrogQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    findFrog(quizSet->customKey2);
    for (Node* wings : findNodes({"eye_and_wings"})) eyeWingAnimation(wings);
}

void HungryFrogQuiz::eyeWingAnimation(Node* wings) const {
    Frames frames = Utilities::numberedFrames(isLizzy() ? LizzyWingFrame : WingFrame, 1, isLizzy() ? 2 : 3);
    // An offset of 1 turns frames 1, 2, 3 into 2, 3, 1.
    std::ranges::rotate(frames, frames.begin() + randomBelow(int(frames.size())));  // each in its own beat
    wings->stopActions();
    wings->run(forever(animate(std::move(frames), 0.5f)));
}

void HungryFrogQuiz::onSolutionSpriteClicked(Node* bug) {
    if (isLizzy()) {
        eatSpriteAndCallComplete(bug, {5, 5}, LateFlick, "");
        smackInColor(bugColorName_);
        return;
    }
    eatSpriteAndCallComplete(bug, {0, frog->boundingBox().height / 8}, LateFlick, "effect_frog_ribbet");
    frog->run(animate(Utilities::numberedFrames(FrogFrame, {0, 2, 1, 2, 1}), 0.25f, 1, Afterwards::BringBackFirst));
}

}  // namespace WhApp::Quiz
