/*
 * Keeps a stream of balloons going for as long as the child plays. getData lays out the first
 * crowd and keeps its grid, from which later balloons take their x; loadView starts a timer that
 * adds balloons up to a limit and a check on each step that takes out wrong ones at the top. One
 * balloon at a time is held in the hand: popping it sets a flag, and the next balloon to be
 * created is then a held one. Its tag and the count of popped ones tell it from the rising
 * balloons.
 */
#include "quiz/balloons/BalloonPopUnlimitedQuiz.h"

#include "common/Url.h"
#include "kit/kit.h"
#include "quiz/balloons/Fairground.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BalloonPopUnlimitedQuiz> row("BalloonPopUnlimitedQuiz");

constexpr std::size_t MostInTheAir = 8;  // beside the wrong ones of the start
constexpr std::size_t MostPassers = 3;   // of those, so that there is always something to pop
constexpr std::string_view ColorHint = "potsprite://colorsprite?colorcode={0}&id=quizchrome_set1_swatch_round";
constexpr int FirstHeldTag = 555;
constexpr Point Hand{144.5f, 150};
constexpr float GridLeft = 180;
constexpr float BelowTheScreen = -40;
constexpr float InflateSeconds = 2;

}  // namespace

AttributeQuizSchema* BalloonPopUnlimitedQuiz::getData() {
    openQuizSet({.ownBanner = false});
    chooseBalloons(isBurstAll() ? 4 : 8);
    AttributeQuizSchema* quiz = createQuestion();
    const float height = heightBelowBanner();
    // The grid takes 60 percent of the width, or less where the corner button's room would be
    // touched.
    const float width = std::min(0.6f * canvasSize.width, canvasSize.width - GridLeft - CornerButtonRoom);
    gridLocations_ = addBalloons(quiz, {canvasOrigin + Point{GridLeft, -0.2f * height}, {width, 1.2f * height}}, 4);
    // The hint is empty when the asked balloon carries neither letter nor number; a swatch of its
    // colour is shown then. This counts on the balloons standing first in the sprites, in the
    // order of objectList.
    if (quiz->questionSprite && quiz->questionSprite->imageUri.empty()) {
        quiz->questionSprite->imageUri = filled(ColorHint, Url::getParam(quiz->sprites[askedIndex]->imageUri, "color"));
    }
    Fairground::addCharacterToBackground(quiz, canvasOrigin + Point{102, 95});
    Fairground::addCartToBackground(quiz, canvasOrigin + Point{60, 120});
    Fairground::addGiantWheelToBackground(quiz, canvas().center() + Point{100, 45});
    return quiz;
}

AttributeSpriteSchema* BalloonPopUnlimitedQuiz::createQuizSprite(std::size_t index, Point position) const {
    AttributeSpriteSchema* balloon = BalloonQuizLayer::createQuizSprite(index, position);
    balloon->scale = 0.7f;
    // addBalloons sets this for the first crowd, but later balloons don't pass through it. The
    // next line needs it as well.
    balloon->isSolution = isBurstAll() || index == askedIndex;
    if (!balloon->isSolution) --balloon->zIndex;  // in the crowd, a wrong one doesn't hide a right one
    if (quizSet->type != "color") {
        // Else the colour would give the answer away, and Ping would never get another.
        Url image(balloon->imageUri);
        image.addParam("color", Url(anyOf(objectList)->imageUri).getParam("color"));
        balloon->imageUri = image.getUri();
    }
    return balloon;
}

void BalloonPopUnlimitedQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    Fairground::animateCharacter(this);
    Fairground::swingGiantWheel(this);
    every(0.5f, "balloonTimerKey", [this] { createAndAddNewBalloon(canvasOrigin.y + float(randomBelow(80))); });
    everyStep("letPassersGo", [this] { letPassersGo(); });
}

void BalloonPopUnlimitedQuiz::createAndAddNewBalloon(float y) {
    // The wrong balloons of the first crowd are in neither list, so they don't use up the limit.
    if (solutionSet.size() + passers_.size() >= MostInTheAir) return;
    // The places are used in turn: with eight of them, the ninth balloon gets the first x again.
    // Only the height comes from the caller.
    const Point place{gridLocations_[balloonsCreated_++ % gridLocations_.size()].x, y};
    // Reads and clears the flag in one step, so one pop yields one held balloon. The flag starts
    // as true, so the first call fills the hand; y has no effect then.
    if (std::exchange(nextBalloonIsHeld_, false)) return inflateHeldBalloon();
    // With three passers in the air only the asked object is used, until one of them leaves. Where
    // all are to be burst, nothing becomes a passer and the choice stays free.
    AttributeSpriteSchema* record = createQuizSprite(passers_.size() < MostPassers ? anyIndex() : askedIndex, place);
    AttributeQuizBaseSprite* balloon = addToPlay(record);
    if (!record->isSolution) passers_.push_back(balloon);
}

// It stays until it is popped, so it has to be a right one.
void BalloonPopUnlimitedQuiz::inflateHeldBalloon() {
    AttributeSpriteSchema* record = createQuizSprite(isBurstAll() ? anyIndex() : askedIndex, canvasOrigin + Hand);
    record->scale = 1;
    record->opacity = 0;
    record->floatsUp = false;
    // The first held balloon gets 555, the next 556, matching the count that
    // onSolutionSpriteClicked compares with.
    record->tag = FirstHeldTag + heldBalloonsPopped_;
    Node* balloon = addToPlay(record);
    // Anchored just above its lower edge, so that it grows upwards and its lower end stays in the
    // hand.
    balloon->setAnchor(0.5f, 0.02f);
    balloon->setScale(0);
    balloon->run(together(scaleTo(InflateSeconds, 1), fadeIn(InflateSeconds)));
}

// Just before they would come round again at the bottom.
void BalloonPopUnlimitedQuiz::letPassersGo() {
    // Walks over a copy, because the loop erases from passers_ itself.
    for (AttributeQuizBaseSprite* balloon : QuizSprites(passers_)) {
        if (balloon->boundingBox().minY() < onScreen(0, 1).y - 2) continue;
        removeFromPlay(balloon);
        std::erase(passers_, balloon);
    }
}

void BalloonPopUnlimitedQuiz::onSolutionSpriteClicked(Node* balloon) {
    // A held balloon can be tapped while it is still inflating; that must end before the burst
    // begins.
    balloon->stopActions();
    BalloonQuizLayer::onSolutionSpriteClicked(balloon);
    removeWhenBurst(*this, balloon);
    // Compared before the count goes up. Afterwards the same balloon no longer matches, so it
    // can't ask for a second successor.
    if (balloon->tag() != FirstHeldTag + heldBalloonsPopped_) return;
    nextBalloonIsHeld_ = true;
    ++heldBalloonsPopped_;
    Fairground::paintCharacter(this, paramOf(balloon, "color"));
}

void BalloonPopUnlimitedQuiz::onQuizProcessingComplete() {
    // The limit holds here too, so this may add nothing.
    createAndAddNewBalloon(BelowTheScreen);
}

}  // namespace WhApp::Quiz
