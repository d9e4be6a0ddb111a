/*
 * Makes both layers of the scratch pad from one picked object: a grey copy, tinted black, for the
 * cover and a plain one to be revealed, each on the set's background. The base's load calls
 * choosePictures, and its endStroke calls onRevealed.
 */
#include "quiz/scratching/ScratchFunQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/AttributeQuizBaseSprite.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<ScratchFunQuiz> row("ScratchFunQuiz");

constexpr float ThingScale = 0.8f;
constexpr int CoverOpacity = 245;
constexpr float PulseGrowth = 0.1f, PulseSeconds = 0.4f;

Sprite* onBackground(Sprite* thing, const std::string& background) {
    Sprite* picture = Utilities::createSprite(background);
    thing->setPosition(picture->contentSize().center());
    thing->setScale(ThingScale);
    picture->add(thing);
    return picture;
}

}  // namespace

void ScratchFunQuiz::choosePictures() {
    openQuizSet({.ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never});
    hasGamePageBanner = false;
    revealObject_ = pickObjects(getSetObjects(), 1).front();
    texturesToPurge.push_back(quizSet->bgImg);

    AttributeQuizBaseSprite* grey = AttributeQuizBaseSprite::create(revealObject_->imageUri);
    grey->transformToGreyScale();
    coverSprite_ = onBackground(grey, quizSet->bgImg);
    coverSprite_->setColor(Color3::Black);
    // drawCover reads this opacity: 245 of 255 gives a tone of about 0.04, nearly black.
    coverSprite_->setOpacity(CoverOpacity);

    Sprite* plain = AttributeQuizBaseSprite::create(revealObject_->imageUri);
    changeNodeSelector(plain, "#number");
    revealSprite_ = onBackground(plain, quizSet->bgImg);
}

void ScratchFunQuiz::onRevealed() {
    logDetail("Calling ScratchFunQuiz::complete");
    playSound(revealObject_->audioId);
    const float scale = revealSprite_->scale();
    // The pulse is measured from the present scale and returns to it: 1 grows to 1.1 and goes back
    // to 1.
    revealSprite_->run(pulse(PulseSeconds, scale + PulseGrowth, scale));
}

}  // namespace WhApp::Quiz
