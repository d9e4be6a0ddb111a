/*
 * Plays ten rounds, each a picture amid four shadows with one try to match it. getData builds the
 * sprites of all rounds at once and parks the later ones offstage; selectors that carry the
 * round's number tie sprites and smileys to their round. A drop, right or wrong, ends in
 * endIteration, which marks the smiley, fades the old sprites out and brings the next ones in.
 * attemptCount is the state these steps share, and it moves on midway through endIteration, so
 * their order matters.
 */
#include "quiz/shadows/MatchTheShadowActivity.h"

#include "common/AppManager.h"
#include "controls/dialogs/WhLabel.h"
#include "kit/kit.h"
#include "platform/Instrumentation.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizTurns.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MatchTheShadowActivity> row("MatchTheShadowActivity");

constexpr int totalIterations = 10;
constexpr Point Directions[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};  // of the shadows, from the picture
constexpr Point Offstage{-10000, 0};
constexpr float ChangeSeconds = 0.2f;
constexpr int DimmedOpacity = 100;

constexpr std::string_view Counter = "MatchTheShadowActivityCounter";
constexpr std::string_view solSpriteSelectorFormat = "sol_sprite_itr_{0}";
constexpr std::string_view refSpriteSelectorFormat = "ref_sprite_itr_{0}";
constexpr std::string_view smileySelectorFormat = "smiley_iteration_{0}";
constexpr std::string_view iterationCountLabelSelector = "MatchTheshadowActivity_IterationCountLabel";
constexpr std::string_view scoreboardLabelIterationCountBg = "common/chrome/quiz/scoreboard_iteration.png";
constexpr std::string_view smileyHappy = "common/chrome/smiley/smiley_happy.png";
constexpr std::string_view smileySad = "common/chrome/smiley/smiley_sad.png";

}  // namespace

AttributeQuizSchema* MatchTheShadowActivity::getData() {
    AppManager::get()->getInstMgr()->logEventWithName(EventType::quizStart, "MatchTheShadowActivityStart");
    AttributeQuizSchema* quiz = openShadowQuiz(true);
    // A round takes the first four of the shuffled objects, so with fewer the indexing in
    // addIteration would run past the end. The layout has to come before the rounds, which take
    // their places from it.
    requireContent(quizSet->objects.size() >= std::size(Directions), "its set needs four things");
    setupPageLayouts();
    for (int iteration = 0; iteration < totalIterations; ++iteration) addIteration(quiz, iteration);

    // This play keeps the number it read, which marks its later reports in getQuizReport, and the
    // next play finds one more. The start itself is reported under the bare quiz name.
    playNumber = storedIndex(Counter, INT_MAX);
    storeIndex(Counter, *playNumber + 1);
    logQuizEvent(EventType::quizStart, {quizName, EventType::quizStart});
    return quiz;
}

void MatchTheShadowActivity::setupPageLayouts() {
    piecePosition = onScreen(0.5f, 0.5f) + Point{0, 6};
    radius_ = 0.2f * Utilities::getVisibleSize().height;
    // One place straight above, right of, below and left of the picture. On a screen 600 high the
    // radius is 120, so each shadow's centre lies 120 from the picture's.
    for (Point direction : Directions) shadowPositions.push_back(piecePosition + direction * radius_);
}

// All rounds are there from the start; the later ones wait beside the screen.
void MatchTheShadowActivity::addIteration(AttributeQuizSchema* quiz, int iteration) {
    std::vector<QuizSetObjectDataSchema> objects = quizSet->objects;
    // Shuffles a copy, so the set keeps its order. Whatever comes first is the round's picture,
    // and the next three lend only their wrong shadows.
    std::ranges::shuffle(objects, rng());
    std::ranges::shuffle(shadowPositions, rng());
    const auto addSprite = [&](auto create, const QuizSetObjectDataSchema& object, Point place, auto selector) {
        const std::string& image = objectWithId(object.objectId).imageUri;
        AttributeSpriteSchema* record = quiz->add(create(image, object.name, iteration == 0 ? place : Offstage));
        record->selector = filled(selector, iteration);
        // The round is part of the key because a picture can turn up in several rounds. With the
        // image alone, a piece would also fit its shadow from another round.
        record->attributes[PegHoleKey] = filled("{0}_{1}", image, iteration);
    };
    addSprite(createQuizSprite, objects[0], piecePosition, solSpriteSelectorFormat);
    // Shadow 0 is made from the same object as the piece, so it is the right one.
    // fadeInNextIterationSprites relies on that order.
    for (std::size_t i = 0; i < shadowPositions.size(); ++i) {
        addSprite(createReferenceQuizSprite, objects[i], shadowPositions[i], refSpriteSelectorFormat);
    }
}

void MatchTheShadowActivity::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    addChromeElements();
}

void MatchTheShadowActivity::addChromeElements() {
    div* chromeBar = div::create({totalIterations * 32, 0.1f * canvasSize.height});
    chromeBar->setPosition(canvas().midX(), canvasOrigin.y + 37);
    chromeBar->addChildToLeft(createIterationCountLabel());
    chromeBar->addChildToLeft(createSmileysPlaceholders());
    add(chromeBar, 2);
}

div* MatchTheShadowActivity::createIterationCountLabel() {
    div* counter = div::create(sizeOf(scoreboardLabelIterationCountBg));
    addPictureInCenter(counter, scoreboardLabelIterationCountBg);
    iterationsLeft_ = WhLabel::createTextLabel(Utilities::itos(totalIterations), 20);
    iterationsLeft_->setColor(Color3::Black);
    DomUtils::setSelector(iterationsLeft_, iterationCountLabelSelector);
    counter->addChildInCenter(iterationsLeft_);
    return counter;
}

div* MatchTheShadowActivity::createSmileysPlaceholders() {
    const auto [width, height] = sizeOf(smileyHappy);
    div* strip = div::create({width * totalIterations, height});
    strip->setItemMargin(2, 0);
    strip->addChildToLeft(div::createDummyDiv({5, height}));
    for (int iteration = 0; iteration < totalIterations; ++iteration) {
        Sprite* smiley = Utilities::createSprite(smileyHappy);
        // Dimmed stands for not yet answered; endIteration raises the opacity to 255 and chooses
        // the face.
        smiley->setOpacity(DimmedOpacity);
        DomUtils::setSelector(smiley, filled(smileySelectorFormat, iteration));
        strip->addChildToLeft(smiley);
    }
    return strip;
}

void MatchTheShadowActivity::onSolutionSpriteClicked(Node* piece) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(piece);
    endIteration(true);
}

// With a radius of 120, a piece let go less than 40 from its start is ignored and the round goes
// on.
void MatchTheShadowActivity::onNonSolutionSpriteClicked(Node* node) {
    // The shadows stand so close that a mere tap brushes one, and that is no answer.
    if (node->position().distanceTo(piecePosition) < radius_ / 3) return;
    AttributeQuizBaseSprite* piece = AttributeQuizBaseSprite::of(node);
    // A wrong drop uses up the round: the piece gets no place to return to and no longer counts as
    // unsolved, or the quiz would go on waiting for it.
    piece->homePositions.clear();
    removeSpriteFromSolutionSet(piece);
    endIteration(false);
}

void MatchTheShadowActivity::endIteration(bool isCorrect) {
    // Up to the label below, attemptCount is still the answered round, which the smiley and the
    // fading sprites are looked up by.
    Sprite* smiley = findSprite(this, filled(smileySelectorFormat, attemptCount));
    smiley->setTexture(isCorrect ? smileyHappy : smileySad);
    smiley->setOpacity(255);
    playSound(filled("effect_enforcement_{0}", isCorrect ? "positive" : "negative"));
    fadeOutProcessedSprites();
    // After the first answer the label shows 10 - 1 = 9 and attemptCount is 1, the round to bring
    // in. After the tenth it shows 0 and no round follows.
    iterationsLeft_->setText(Utilities::itos(totalIterations - ++attemptCount));
    if (attemptCount < totalIterations) fadeInNextIterationSprites();
}

void MatchTheShadowActivity::fadeOutProcessedSprites() {
    const auto piece = filled(solSpriteSelectorFormat, attemptCount);
    for (Node* sprite : findNodes({piece, filled(refSpriteSelectorFormat, attemptCount)})) {
        // Fading comes before moving, so the sprites vanish where they stand instead of flying off
        // in view.
        sprite->run(sequence(fadeOut(ChangeSeconds), moveTo(ChangeSeconds, Offstage)));
    }
}

void MatchTheShadowActivity::fadeInNextIterationSprites() {
    AttributeQuizBaseSprite* piece =
        AttributeQuizBaseSprite::of(findNode(filled(solSpriteSelectorFormat, attemptCount)));
    // The piece was laid out offstage; from now on the middle is where it belongs.
    piece->homePositions = {piecePosition};
    piece->run(moveTo(ChangeSeconds, piecePosition));
    // The first shadow is the right one. Where the last was, sparks still hide what comes.
    const Point last = findNode(filled(refSpriteSelectorFormat, attemptCount - 1))->position();
    // Shuffles again until the right shadow gets another place than in the round before. The
    // places are far more than 1 apart, so a smaller distance means the same place. The old shadow
    // can still be asked for its place because it moves away only after its fade.
    do std::ranges::shuffle(shadowPositions, rng());
    while (shadowPositions.front().distanceTo(last) < 1);
    auto place = shadowPositions.begin();
    for (Node* shadow : findNodes({filled(refSpriteSelectorFormat, attemptCount)})) {
        // Hidden on the way in, so that the shadows appear at their places while the piece slides
        // in visibly. Four shadows use up the four places, so the iterator stays in range.
        shadow->setOpacity(0);
        shadow->run(sequence(moveTo(ChangeSeconds, *place++), fadeIn(ChangeSeconds)));
    }
}

// Also after a wrong last answer: nothing is left to solve then either.
void MatchTheShadowActivity::onQuizProcessingComplete() {
    AppManager::get()->getInstMgr()->logEventWithName(EventType::quizComplete, "MatchTheShadowActivityComplete");
    AttributeBasedQuizLayer::onQuizProcessingComplete();
}

}  // namespace WhApp::Quiz
