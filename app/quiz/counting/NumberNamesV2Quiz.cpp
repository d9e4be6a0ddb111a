/*
 * Makes a tapping game of the two-card layout by replacing the creators that the inherited getData
 * calls. createButterfly chooses the film that loadView plays, so the data has to be made before
 * the view is loaded.
 */
#include "quiz/counting/NumberNamesV2Quiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<NumberNamesV2Quiz> row("NumberNamesV2Quiz");

constexpr int ButterflyColors = 4, ButterflyZ = 20000;
constexpr float FlightSeconds = 2;
constexpr std::string_view Butterfly = "quizchrome_set1_butterfly";

}  // namespace

AttributeSpriteSchema* NumberNamesV2Quiz::createOption(const RealWorldObjectSchema& number, Point place) {
    std::string word = number.text;
    Utilities::capitalize(word);
    auto* card = AttributeSpriteSchema::create(PotpourriSprite::createNumberNamesOptionSpriteUri(number.name, word, ""),
                                               place, 500);
    // Unlike in the base class, both cards stay touchable, and this flag alone tells them apart.
    card->isSolution = &number == answerObject_;
    return card;
}

AttributeSpriteSchema* NumberNamesV2Quiz::createButterfly(Point place) {
    const std::string butterflySet = filled("set_{0}", Utilities::getRandomNumberWithinRange(0, ButterflyColors));
    butterflyFilm_ = "common/animation/insects/butterfly/" + butterflySet + "/butterfly_{0}.png";
    auto* butterfly = createDecorativeSprite(filled(butterflyFilm_, 0), place);
    butterfly->selector = Butterfly;
    return butterfly;
}

void NumberNamesV2Quiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    // Holds the scoreboard back for as long as the butterfly needs to reach the card.
    scoreboardDelay = FlightSeconds;
    Node* butterfly = findNode(Butterfly);
    butterfly->setZ(ButterflyZ);
    // The frames run up to 4 and back to 0, so the wings don't jump when the film starts over.
    butterfly->run(film(butterflyFilm_, {0, 1, 2, 3, 4, 3, 2, 1, 0}, 0.23f, 1000));
    if (Node* flower = findNode("counter_background_sprite")) flower->run(forever(rotateBy(0.2f, 10)));
}

void NumberNamesV2Quiz::onSolutionSpriteClicked(Node* card) {
    addSparkleEffectToNode(card);
    playNumberAudio();
    // Aims at the card's right edge: half of a width of 160 takes x 200 to 280.
    findNode(Butterfly)->run(moveTo(FlightSeconds, card->position() + Point{card->contentSize().width / 2, 0}));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(card);
}

}  // namespace WhApp::Quiz
