/*
 * Runs a catch from the tap to the moment when the next one may begin, and gives the quizzes built
 * on it their data and view helpers. A tap is counted at once; then a chain of timed actions on
 * the catcher moves her beside the thing, plays her frames and lets the thing go. From there the
 * thing runs its own drop and fade, while a timer on the layer closes the catch. The scene number
 * has to be taken before a scene picture is asked for, and the catcher has to be set before the
 * first tap.
 */
#include "quiz/catchers/CatcherQuizLayer.h"

#include "common/Url.h"
#include "controls/ui/LayoutHelper.h"
#include "kit/kit.h"

namespace WhApp::Quiz {

namespace {

constexpr int CaughtZ = 20000;
constexpr float BarStep = 10;  // both the bar's width and the height of a step

}  // namespace

// --- data

QuizObjects CatcherQuizLayer::openCatcherSet(QuizOpening::FullBleed fullBleed) {
    openQuizSet({.ownBanner = false, .fullBleed = fullBleed});
    return getSetObjects();
}

std::vector<Point> CatcherQuizLayer::staggeredRow(Rect shares, int count, float raisedBy) const {
    const auto [width, height] = canvasSize;
    const Rect itemAreaRect(canvasOrigin + Point{shares.minX() * width, shares.minY() * height + raisedBy},
                            {shares.width * width, shares.height * height});
    return LayoutHelper::getLocationsInGrid(itemAreaRect, LayoutGrid::ColumnStaggered, 1, count).cells;
}

AttributeSpriteSchema* CatcherQuizLayer::createQuizSprite(const std::string& image, Point position, float scale,
                                                          const std::string& audioId) {
    AttributeSpriteSchema* item = AttributeSpriteSchema::create(image, position);
    item->scale = scale;
    item->spriteName = audioId;
    item->motionEffect = AttributeSpriteSchema::Swing;
    // Each thing made here counts as right; callers may change the other fields, such as the
    // motion, afterwards.
    item->isSolution = true;
    return item;
}

void CatcherQuizLayer::takeSceneNumberFromBackground() {
    sceneNumber = Utilities::getCanonicalName("RealWorldScene", Url(quizSet->bgImg).getParam("id"));
}

void CatcherQuizLayer::takeSceneNumberFromKey() {
    sceneNumber = Utilities::getCanonicalNameFromId("scene", quizSet->customKey3);
}

// With sceneNumber "222", the name "girl_1" gives "common/scenes/scene222/rws222_girl_1.png". A
// "{0}" within the name stays in the path, so that a film can put its frame numbers there.
std::string CatcherQuizLayer::scenePicture(std::string_view name) const {
    return filled("common/scenes/scene{0}/rws{1}_{2}.png", sceneNumber, sceneNumber, name);
}

// --- view

void CatcherQuizLayer::findCatcher(const std::string& selector) {
    catcher = findNode(selector);
    requireContent(catcher != nullptr, "its scene has no " + selector);
}

void CatcherQuizLayer::initializeCatcherObject(int z) {
    const std::string girl = scenePicture("girl_1");
    // Half the picture's size is added because the position is that of her middle; her lower left
    // corner thus stands 40 points in and 10 up.
    catcher = addPicture(this, girl, onScreen(0, 0) + Point{40, 10} + sizeOf(girl).center(), z, "catcher");
}

void CatcherQuizLayer::rock(std::string_view selector, float seconds, float distance) const {
    if (Node* node = findNode(selector)) DomUtils::upDownEffect(node, seconds, distance);
}

void CatcherQuizLayer::loadProgressBar(float aboveMiddle) {
    // Ten steps of 10 points make a bar 100 high, and the rim makes the frame 104 by 14.
    constexpr float Height = ProgressSteps * BarStep, Rim = 2;
    Sprite* frame = DomUtils::createRectangle(Height + 2 * Rim, BarStep + 2 * Rim, "C0C0C0");
    frame->setPosition(canvasOrigin.x + 20, Utilities::getWinCenter().y + aboveMiddle);
    add(frame, Topmost);
    progressBar_ = DomUtils::createRectangle(Height, BarStep, "FFFFFF");
    progressBar_->setPosition(shareOf(frame, 0.5f, 0.5f));
    frame->add(progressBar_);
}

// Needs loadProgressBar to have run. The filling is made anew for each call and grows from the
// bottom: 3 steps are 30 points high, with the middle at 15.
void CatcherQuizLayer::showProgress(int steps, Color3 color) {
    Sprite* filling = Sprite::solid({BarStep, float(steps) * BarStep}, color);
    filling->setPosition(filling->contentSize().center());
    DomUtils::setSelector(filling, "progress");
    progressBar_->removeChildren();
    progressBar_->add(filling);
}

// --- a catch

void CatcherQuizLayer::onSolutionSpriteClicked(Node* item) {
    beginCatch(item);
    eatSpriteAndCallComplete(item);
}

void CatcherQuizLayer::beginCatch(Node* item) {
    correctAttempt();
    if (style_.oneAtATime) onStartSpriteProcessing();
    AttributeSpriteSchema* record = AttributeSpriteSchema::of(item);
    // Drifting on, the thing would no longer be where the catcher is sent.
    record->velocityX = NoVelocity;
    playSound(record->spriteName);
    item->setZ(CaughtZ);
}

// The catcher may stand in a scene that is wider than the screen, so the two meet in the world's points.
void CatcherQuizLayer::eatSpriteAndCallComplete(Node* item) {
    const float itemX = catcher->parent()->toLocal(item->worldPosition()).x;
    // A catcher at x 50 and a thing at 200 give side 1, and with beside 25 she stops at 175;
    // coming from the right she stops at 225. The scale mirrors her to face the thing, the other
    // way round if she is drawn facing left.
    const float side = catcher->position().x <= itemX ? 1 : -1;
    catcher->setScaleX(style_.isDrawnFacingLeft ? -side : side);
    const Point stand{std::trunc(itemX - side * style_.beside), catcher->position().y};
    // The reference keeps the thing alive until the delayed calls have run.
    const Ref<Node> kept = item;
    catcher->run(sequence(moveTo(style_.walk, stand), wait(style_.pause),
                          call([this, kept] { catchingAnimation(kept); }), wait(style_.reach),
                          call([this, kept] { onCatcherMoved(kept); })));
}

void CatcherQuizLayer::catchingAnimation(Node*) {
    // Runs alongside the sequence that called it. With the default style frame 5 comes up after
    // 0.4 s, just when the thing lets go.
    catcher->run(film(scenePicture("girl_{0}"), style_.frames, style_.perFrame));
}

void CatcherQuizLayer::onCatcherMoved(Node* item) {
    playSound("effect_whoosh");
    if (style_.shrinkTo) item->run(scaleTo(style_.shrink, *style_.shrinkTo));
    // The thing keeps its own x and so falls straight down; only the height is taken from the
    // catcher, converted to the layer's coordinates.
    const Point hands{item->position().x, toLocal(catcher->worldPosition()).y + style_.aboveCatcher};
    item->run(sequence(moveTo(style_.drop, hands), say("effect_swish"), wait(style_.rest),
                       call([this, item] { onItemCaught(item); }), fadeAway(item, style_.fade)));
    // Runs on the layer, since the thing is taken out of play by its own sequence. With the
    // default style this comes 0.2 + 2 * 0.2 = 0.6 s after the drop begins. The check for the end
    // comes before taps are let in again.
    run(sequence(wait(style_.drop + 2 * style_.rest), call([this] {
                     if (solutionSet.empty()) onAllCaught();
                     onSpriteProcessed();
                 })));
}

// Only builds the action; the caller has to run it on the item. Touch is switched off before the
// fading starts, so a vanishing thing can't be tapped again, and it leaves play only when the time
// is up.
Action CatcherQuizLayer::fadeAway(Node* item, float seconds) {
    AttributeQuizBaseSprite* sprite = AttributeQuizBaseSprite::of(item);
    const auto consume = [sprite, seconds] {
        sprite->isDone = true;
        sprite->isTouchable = false;
        DomUtils::fadeTo(sprite, seconds, 0);
    };
    return sequence(call(consume), fadeOut(seconds), call([this, sprite] { removeFromPlay(sprite); }));
}

}  // namespace WhApp::Quiz
