/*
 * Sets up four aliens and a spaceship whose colour decides which of them are right. getData draws
 * the aliens and takes the ship's colour from one of them, and loadView starts the idle films. A
 * right tap sends the alien into a bubble and on to the ship, which leaves when the round is done.
 * The name of an alien's kind is its selector, which later finds the node and names its pictures.
 */
#include "quiz/science/AlienColorMatchQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<AlienColorMatchQuiz> row("AlienColorMatchQuiz");

constexpr std::string_view spaceshipLightAnimationFrameFormat = "common/scenes/scene172/spaceship_light_frame_{0}.png";
constexpr std::string_view alienAnimationFrameFormat = "common/scenes/scene172/{0}_{1}.png";
constexpr std::string_view Spaceship = "spaceship";
constexpr int alienCount = 4, IdleFrames = 3, FoundFrame = 4;
constexpr int BubbleZ = 20, BoardingZ = 50, SpaceshipZ = 4000, AlienZ = 5000;

Action jumpOutOfSight(Point target, float height) {
    return together(jumpTo(1, target, height, 1), scaleTo(1, 0));
}

}  // namespace

// "customKey1": the property that is asked for, which has to be the colour.
AttributeQuizSchema* AlienColorMatchQuiz::getData() {
    openQuizSet();
    panelAdSupported = true;
    // Of two or three of each kind, so that both kinds are always there.
    const QuizObjects kinds = pickObjects(getSetObjects(), 2);
    QuizObjects aliens = duplicateSpriteForMcq(kinds, Utilities::getRandomNumberWithinRange(2, 4));
    std::ranges::shuffle(aliens, rng());
    aliens.resize(alienCount);
    // Drawn from the aliens that are in play, so at least one of them has the asked colour.
    const RealWorldObjectSchema* chosen = anyOf(aliens);
    const std::string askedColour = objectStore->getObjectProperty(chosen, quizSet->customKey1);
    // The marks below compare colours, so a property that holds something else would make them
    // meaningless.
    requireContent(askedColour == chosen->color, "\"" + quizSet->customKey1 + "\" is not an alien's colour");

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, askedColour);
    const Rect screen(Utilities::getVisibleOrigin(), Utilities::getVisibleSize());
    AttributeSpriteSchema* ship =
        quiz->add(createDecorativeSprite(PotpourriSprite::createAlienSpaceshipUri(chosen->colorcode), screen.center()));
    ship->zIndex = SpaceshipZ;
    ship->selector = Spaceship;

    const GridSchema alienGrid = LayoutHelper::getLocationsInGrid(partOf(screen, 0.15f, 0.1f, 0.7f, 0.2f),
                                                                  LayoutGrid::ColumnStaggered, 1, alienCount);
    for (auto cell = alienGrid.cells.begin(); const RealWorldObjectSchema* kind : aliens) {
        AttributeSpriteSchema* alien = quiz->add(AttributeSpriteSchema::create(kind->imageUri, *cell++, AlienZ));
        alien->selector = kind->name;
        alien->isSolution = kind->color == askedColour;
    }
    return quiz;
}

void AlienColorMatchQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    if (Node* lights = findNode("spaceshiplight"))
        lights->run(forever(film(spaceshipLightAnimationFrameFormat, 1, 3, 0.25f)));
    for (Node* alien : findNodes({"alien_blue", "alien_green", "alien_pink", "alien_red", "alien_yellow"})) {
        std::vector<int> frames{1, 2, 3};
        // The remainder is 0, 1 or 2; with 2 the film runs 3, 1, 2, so aliens can start out of
        // step.
        std::ranges::rotate(frames, frames.begin() + Utilities::getRandomNumberWithinRange(0, 5) % IdleFrames);
        alien->run(
            forever(film(filled(alienAnimationFrameFormat, DomUtils::getSelector(alien), "{0}"), frames, 0.75f)));
    }
}

void AlienColorMatchQuiz::onSolutionSpriteClicked(Node* node) {
    AttributeQuizBaseSprite* alien = AttributeQuizBaseSprite::of(node);
    // The idle film would otherwise replace FoundFrame at its next step.
    alien->stopActions();
    alien->setTexture(filled(alienAnimationFrameFormat, DomUtils::getSelector(alien), FoundFrame));
    animateProcessedAlien(alien);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(alien);
}

// The bubbles wait on the left and on the right in turn, and land on the ship's far side.
void AlienColorMatchQuiz::animateProcessedAlien(Node* alien) {
    const bool isLeft = processedCount++ % 2 == 0;
    const Node* ship = findNode(Spaceship);
    const auto [width, height] = ship->contentSize();
    // For a ship 400 by 200 the left bubble lands 92 right of the ship's position and 40 above it.
    const Action board =
        jumpOutOfSight(ship->position() + Point{(isLeft ? 0.23f : -0.23f) * width, 0.2f * height}, 120);
    const Point bubblePlace = onScreen(isLeft ? 0.15f : 0.85f, 0.45f);
    // The 1.2 seconds are the alien's move of 1 and its rest of 0.2, so both jump together.
    addPicture(this, imageOf("quizchrome_set1_bubble_2"), bubblePlace, BubbleZ)
        ->run(sequence(wait(1.2f), board, removeSelf()));
    playSound("positive_ding_2");
    // The alien drops from AlienZ to 50 just before the jump: still in front of the bubble at 20,
    // but now behind the ship at 4000.
    alien->run(
        sequence(moveTo(1, bubblePlace), wait(0.2f), callWithNode([](Node* self) { self->setZ(BoardingZ); }), board));
}

void AlienColorMatchQuiz::onQuizProcessingComplete() {
    // Boarding takes 1 + 0.2 + 1 = 2.2 seconds, so the ship waits 2.5. Its own jump lasts 1 more,
    // which makes the 3.5 below.
    findNode(Spaceship)->run(sequence(wait(2.5f), say("effect_object_moving"), jumpOutOfSight(onScreen(1, 1), 15)));
    completeAfter(3.5f);
}

}  // namespace WhApp::Quiz
