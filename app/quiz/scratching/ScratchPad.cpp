/*
 * Runs a picture that is rubbed free. load lets choosePictures supply the set and two sprites,
 * lays the cover over the one to be revealed and starts the play. Each stroke then rubs the cover
 * along the finger's path, with one sparkle emitter following it, and the end of a stroke checks
 * whether enough is gone to finish. Three fingers down at once draw the cover anew.
 */
#include "quiz/scratching/ScratchPad.h"

#include "kit/kit.h"
#include "quiz/framework/AttributeQuizBaseSprite.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizUtils.h"
#include "realworld/RealWorldSceneStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ScratchPad> row("ScratchPad");

constexpr float CompletionPercent = 85;  // of the canvas: a banner may lie over the band above it
constexpr std::size_t FingersToCoverAgain = 3;
constexpr int RevealZ = 1, CoverZ = 2, SparkleZ = 10;

}  // namespace

bool ScratchPad::load(AvailableQuizTypeSetSchema* play) {
    QuizBaseLayer::load(play);
    initWithColor({0, 0, 0, 255});
    // This must set quizSet and both sprites, as the lines below use them unchecked.
    choosePictures();

    const Rect screen(Utilities::getVisibleOrigin(), Utilities::getVisibleSize());
    revealSprite_->setPosition(screen.center());
    add(revealSprite_, RevealZ);
    cover_ = ScratchCover::create(screen.size());
    cover_->setPosition(screen.center());
    add(cover_, CoverZ, "cover");
    drawCover();

    touchesEnabled = false;  // at first a stroke rubs, but can't end the quiz
    registerTouchHandlers();
    beginPlay(*createQuizSchema(*quizSet));
    return true;
}

void ScratchPad::choosePictures() {
    quizName = descriptor->quizId;
    const auto description = loadQuizJson("ScratchPadQuiz");
    requireContent(description && !description->sets.empty(), quizPath("ScratchPadQuiz") + " has no sets");
    quizSet = &description->sets[std::size_t(getSetIndex(description->sets.size()))];

    AttributeQuizBaseSprite* dark = QuizUtils::getSceneGreyscaleSprite(quizSet->objectSrc);
    requireContent(dark != nullptr, "there is no scene \"" + quizSet->objectSrc + "\"");
    texturesToPurge.push_back(dark->filePath);
    coverSprite_ = dark;
    revealSprite_ = RealWorldSceneStore::getInstance()->getSceneSprite(quizSet->objectSrc);
    setQuizRehydrationParameters(quizSet->objectSrc, "", "");
}

// The cover's background is black and a little see-through, on white. That is one even tone, so its large picture is
// neither read nor drawn. What was rubbed before still counts.
void ScratchPad::drawCover() {
    // An opacity of 245 gives 1 - 245 / 255, a tone of about 0.04.
    const int opacity = coverSprite_->opacity();
    const float tone = 1 - float(opacity) / 255;
    cover_->canvas()->clear({tone, tone, tone, 1});
    coverSprite_->setOpacity(0);
    coverSprite_->setPosition(cover_->contentSize().center());
    cover_->cover(coverSprite_);
    // The opacity is put back for the next call, which reads it again; left at 0 it would give a
    // white cover.
    coverSprite_->setOpacity(opacity);
}

void ScratchPad::registerTouchHandlers() {
    auto rub = [this](const Touches& touches) {
        // Rubbing from the last location to the present one leaves no gaps when the finger is
        // quick.
        for (const Touch& touch : touches) cover_->rub(touch.previousLocation, touch.location);
        if (sparkleEmitter_) sparkleEmitter_->setPosition(toLocal(touches.front().location));
    };
    onTouches({.began = [this](const Touches& touches) { beginStroke(touches); },
               .moved = rub,
               .ended = [this](const Touches&) { endStroke(); },
               .cancelled = [this](const Touches&) { endStroke(); }});
}

void ScratchPad::beginStroke(const Touches& touches) {
    incInteraction();
    // endStroke takes no finger out of the set, so those that have been lifted are dropped here
    // before counting.
    std::erase_if(fingers_, [](int finger) { return !events().isDown(finger); });
    for (const Touch& touch : touches) fingers_.insert(touch.id);
    if (fingers_.size() >= FingersToCoverAgain) return drawCover();
    // A path with equal ends, so that a tap without any movement rubs a spot too.
    for (const Touch& touch : touches) cover_->rub(touch.location, touch.location);
    stopSparkles();
    sparkleEmitter_ = Particles::flower();
    sparkleEmitter_->setTexture("common/chrome/app/star_sparkle.png");
    sparkleEmitter_->settings.life = {0.5f, 0};
    sparkleEmitter_->setPosition(toLocal(touches.front().location));
    add(sparkleEmitter_, SparkleZ);
}

// Those of a short stroke go on until they have lasted a second.
void ScratchPad::stopSparkles() {
    if (sparkleEmitter_) sparkleEmitter_->settings.duration = 1;
    // Letting go of the emitter here keeps later moves from dragging the old sparkles along.
    sparkleEmitter_ = nullptr;
}

void ScratchPad::endStroke() {
    stopSparkles();
    if (!touchesEnabled) return;
    // Exactly 85 percent is not enough yet; the stroke has to get beyond it.
    if (cover_->percentDone({{0, 0}, canvasSize}) <= CompletionPercent) return;
    cover_->setVisible(false);
    onRevealed();
    complete();
}

}  // namespace WhApp::Quiz
