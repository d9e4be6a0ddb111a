/*
 * Lets the frog eat any bug that is tapped and dyes its body in that bug's colour. getData reads
 * the scene number from the background's id, and loadView and the films build their node and
 * picture names from it, so getData has to run first. loadView also finds the face that each tap
 * animates.
 */
#include "quiz/pond/HungryFrogV2Quiz.h"

#include "common/Url.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HungryFrogV2Quiz> row("HungryFrogV2Quiz");

constexpr int BugCount = 4;
constexpr float SkyShare = 0.65f, TopMargin = 10;

}  // namespace

AttributeQuizSchema* HungryFrogV2Quiz::getData() {
    openQuizSet({.ownBanner = false});
    sceneNumber_ = Utilities::getCanonicalName("RealWorldScene", Url::getParam(quizSet->bgImg, "id"));
    AttributeQuizSchema* quiz = chooseBugs(BugCount, Utilities::getRandomNumberWithinRange(1, 4));
    const float height = SkyShare * canvasSize.height;
    addBugs(quiz, {canvasOrigin.x, canvas().maxY() - height - TopMargin, canvasSize.width, height}, BugCount);
    return quiz;
}

std::string HungryFrogV2Quiz::sceneFilm(std::string_view name) const {
    // The last part is joined on after filling, so its {0} survives for the frame number: scene
    // 190 and "frog" give "common/scenes/scene190/rws190_frog_{0}.png".
    return filled("common/scenes/scene{0}/rws{1}_{2}_", sceneNumber_, sceneNumber_, name) + "{0}.png";
}

// The set's keys: 1 the property that is asked for, 2 the frog's colour.
void HungryFrogV2Quiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    findFrog(filled("rws{0}_frog_body", sceneNumber_));
    frog->setColor(Utilities::parseHexColor(quizSet->customKey2));
    frogFace_ = findSprite(this, filled("rws{0}_frog_1", sceneNumber_));
    // The tap handler uses the face without a check, so a scene that lacks it is refused here.
    requireContent(frogFace_ != nullptr, "its frog has no face");
    for (Node* ring : findNodes({filled("rws{0}_water_ring_1", sceneNumber_)})) {
        ring->run(forever(film(sceneFilm("water_ring"), 1, 4, 1)));
    }
}

void HungryFrogV2Quiz::onSolutionSpriteClicked(Node* bug) {
    eatAnyBug(bug, {.after = 0, .lasts = 0.2f});
    const std::string code = Url::getParam(AttributeSpriteSchema::of(bug)->imageUri, "colorCode");
    // A colour code in the picture's URI wins; the colour's own code is looked up only without
    // one.
    frog->setColor(Utilities::parseHexColor(code.empty() ? ColorPicker::getColorCode(colorOf(bug)) : code));
    frogFace_->stopActions();
    frogFace_->run(film(sceneFilm("frog"), {1, 2, 3, 4, 5, 5, 1}, 0.25f));
}

}  // namespace WhApp::Quiz
