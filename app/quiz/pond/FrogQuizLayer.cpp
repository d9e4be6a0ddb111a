/*
 * Supplies the steps from which a frog quiz is put together. chooseBugs draws the bugs and the
 * asked property, addBugs makes sprite records of them, and findFrog must have found the frog
 * before a bug can be eaten. Eating counts the bug, fades it out and briefly shows a tongue
 * between the frog and the bug's place.
 */
#include "quiz/pond/FrogQuizLayer.h"

#include "common/Url.h"
#include "controls/ui/LayoutHelper.h"
#include "kit/kit.h"
#include "quiz/framework/QuizUtils.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

namespace {

constexpr int TongueZ = 20000, SmackTag = 8520;
constexpr float TongueRadius = 5, FadeSeconds = 0.1f, EatingSeconds = 0.2f;
constexpr Color4F TongueColor{0.82f, 0.3f, 0.3f, 1};
constexpr SpriteVelocity Drifting = 0;
constexpr std::string_view ColoredFrog = "common/scenes/scene161/frog/frog_{0}/rws161_frog_{1}.png";

}  // namespace

AttributeQuizSchema* FrogQuizLayer::chooseBugs(std::size_t count, int copies) {
    panelAdSupported = true;
    const QuizObjects kinds = getSetObjects();
    bugs = duplicateSpriteForMcq(kinds, copies);
    permutation = QuizUtils::random_shuffle_quiz(bugs.begin(), bugs.end());
    // The number of kinds is the limit, not that of copies: four kinds in two copies each leave
    // four bugs, even if six are wanted.
    bugs.resize(std::min(count, kinds.size()));
    // Drawn after the cut, so that the asked bug is among those shown.
    matchValue = objectStore->getObjectProperty(anyOf(bugs), quizSet->customKey1);
    return createQuizSchema(*quizSet, matchValue);
}

void FrogQuizLayer::addBugs(AttributeQuizSchema* quiz, Rect area, int columns) const {
    // Rounds up, so that a last row may be partly filled: 7 bugs in 3 columns need (7 + 2) / 3 = 3
    // rows.
    const int rows = (int(bugs.size()) + columns - 1) / columns;
    const GridSchema bugCells = LayoutHelper::getLocationsInGrid(area, LayoutGrid::ColumnStaggered, rows, columns);
    for (std::size_t i = 0; i < bugs.size(); ++i) {
        AttributeSpriteSchema* bug = quiz->add(AttributeSpriteSchema::create(bugs[i]->imageUri, bugCells.cells[i]));
        bug->object = bugs[i];
        bug->selector = "bug";
        bug->scale = 0.8f;
        bug->isDraggable = bug->isSolution = true;
        bug->velocityX = Drifting;
        bug->motionEffect = AttributeSpriteSchema::Swing;
    }
}

void FrogQuizLayer::findFrog(std::string_view selector) {
    frog = findSprite(this, selector);
    requireContent(frog != nullptr, "its scene has no " + std::string(selector));
}

void FrogQuizLayer::eatSpriteAndCallComplete(Node* bug, Point mouth, Flick flick, const std::string& soundAfter) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(bug);
    playSound("effect_water_drop");
    bug->setZ(TongueZ);
    // The sound's name is copied into the action, which runs 0.2 seconds later, when the caller's
    // string may be gone.
    bug->run(sequence(fadeOut(FadeSeconds), wait(EatingSeconds - FadeSeconds),
                      call([soundAfter] { playSound(soundAfter); })));

    // Each bug has a tongue of its own, however fast the taps come.
    DrawNode* tongue = DrawNode::create();
    DomUtils::setSelector(tongue, "frog_tongue");
    // Both ends are in this layer's coordinates and stay as they were at the tap, so the bug must
    // be a direct child of the layer.
    tongue->drawSegment(toLocal(frog->worldPosition()) + mouth, bug->position(), TongueRadius, TongueColor);
    tongue->setVisible(false);
    tongue->run(sequence(wait(flick.after), show(), wait(flick.lasts), removeSelf()));
    add(tongue, TongueZ);
}

void FrogQuizLayer::eatAnyBug(Node* bug, Flick flick) {
    onStartSpriteProcessing();
    playSound("color_" + colorOf(bug));
    eatSpriteAndCallComplete(bug, {0, 5}, flick, "effect_frog_ribbet");
    // Ends what onStartSpriteProcessing began. With LateFlick this comes at 0.2 seconds and the
    // tongue only at 0.3, so the next tap can come before this tongue is seen.
    run(sequence(wait(EatingSeconds), call([this] { onSpriteProcessed(); })));
}

std::string FrogQuizLayer::colorOf(const Node* bug) {
    return Url::getParam(AttributeSpriteSchema::of(bug)->imageUri, "color");
}

void FrogQuizLayer::smackInColor(const std::string& color) {
    frog->stopActions(SmackTag);
    frog->setTexture(filled(ColoredFrog, color, "default"));
    // The inner call fills in the colour and puts "{0}" where the second gap was, which leaves
    // film a place for its picture numbers 1 to 6. The tag lets the next call stop this film
    // first.
    frog->run(film(filled(ColoredFrog, color, "{0}"), 1, 6, 0.25f), SmackTag);
}

}  // namespace WhApp::Quiz
