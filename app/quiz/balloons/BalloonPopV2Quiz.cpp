/*
 * Shows rising balloons over a strip of land that sinks out of view, and varies how a popped one
 * ends. getData chooses the objects, question, balloons and landscape; loadView sets the land
 * moving. For the theme "balloon" the base class calls popBalloon, which counts down and picks
 * between flying off and bursting into symbols. Where the things are balloons themselves, the
 * value travels in the sprite's selector and not in its image address.
 */
#include "quiz/balloons/BalloonPopV2Quiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizNumbers.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BalloonPopV2Quiz> row("BalloonPopV2Quiz");

constexpr std::string_view sceneAssetsFormat = "common/scenes/scene174/{0}.png";
constexpr std::string_view CloudImage = "common/scenes/scene174/cloud_{0}.png";
constexpr std::string_view NumberImage = "common/numbers/number_set17/number_set17_{0}.png";
constexpr std::string_view LetterImage = "common/alphabets/alphabet_set19/alphabet_set19_{0}.png";
constexpr std::string_view Land = "movingChrome";
constexpr float SinkingSpeed = 5;  // points a second

struct Landscape {
    std::string_view skyColor, strip;
};
constexpr Landscape Landscapes[] = {{"80deea", "background_blue_houses"},
                                    {"90ded4", "background_green_trees"},
                                    {"ffab91", "background_orange_sheep"},
                                    {"9fa8da", "background_purple_plants"}};

}  // namespace

// "customKey2": the picture of a burst, or that the things are balloons themselves.
bool BalloonPopV2Quiz::isBalloonShaped() const {
    return quizSet->customKey2 == "balloon_shaped";
}

AttributeQuizSchema* BalloonPopV2Quiz::getData() {
    openQuizSet();
    panelAdSupported = true;
    // Also the start of the countdown in popBalloon, even when the set has fewer objects than
    // this.
    balloonCount_ = isBurstAll() ? 6 : 8;
    chooseBalloons(balloonCount_);
    AttributeQuizSchema* quiz = createQuestion();
    const float height = heightBelowBanner();
    // With a height of 300 the area runs from 90 points below the canvas up to 210, so part of the
    // balloons start out of sight.
    addBalloons(
        quiz,
        {canvasOrigin + Point{CornerButtonRoom, -0.3f * height}, {canvasSize.width - 2 * CornerButtonRoom, height}}, 4);

    for (int cloud : {1, 2}) quiz->add(createCloud(filled(CloudImage, cloud), NoVelocity, Sinking));
    const Landscape& landscape = anyOf(Landscapes);
    quiz->backgroundImage.clear();
    // Both ends of the gradient get the same colour, so the sky is even.
    quiz->backgroundTopColor = quiz->backgroundBottomColor = landscape.skyColor;
    const std::string strip = filled(sceneAssetsFormat, landscape.strip);
    // Placed at half its own height, so that the strip stands on the canvas's lower edge. The
    // selector lets loadView find it.
    quiz->add(createScenery(strip, canvasOrigin + Point{canvasSize.width / 2, sizeOf(strip).height / 2}, Land));
    return quiz;
}

AttributeSpriteSchema* BalloonPopV2Quiz::createQuizSprite(std::size_t index, Point position) const {
    AttributeSpriteSchema* balloon = BalloonQuizLayer::createQuizSprite(index, position);
    balloon->respawnAtBottom = true;
    if (isBalloonShaped()) {
        // Replaces the shape's selector from the base class; popBalloon reads the name back from
        // here as the value to say.
        balloon->selector = objectList[index]->name;
        balloon->scale = 0.8f;
    }
    return balloon;
}

void BalloonPopV2Quiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    Node* land = findNode(Land);
    // Taking off y and the full height brings the land to minus its height, whatever y it began
    // with. From 50 with a height of 100 that is 150 points, or 30 seconds at SinkingSpeed.
    const float way = land->position().y + land->contentSize().height;
    land->run(moveBy(way / SinkingSpeed, {0, -way}));
}

void BalloonPopV2Quiz::popBalloon(Node* balloon) {
    const std::string value = isBalloonShaped() ? DomUtils::getSelector(balloon) : paramOf(balloon, quizSet->type);
    // Starting from 8, the second, fifth and eighth pops leave 6, 3 and 0, and those balloons fly
    // off. Starting from 6 it is the third and the sixth.
    if (--balloonCount_ % 3 == 0) {
        sayValue(value);
        balloonDeflationAnimation(balloon);
    } else if (isBalloonShaped()) {
        // The base class's burst isn't used on this path, so the thing is hidden here and its
        // value said here.
        balloon->setOpacity(0);
        particalExplosion(balloon->position(), quizSet->type, value);
        sayValue(value);
    } else {
        // Says the value itself, so no sayValue is needed on this path.
        BalloonQuizLayer::popBalloon(balloon);
        // Goes by what the image address carries, not by the set's type, as a set of another type
        // can still show numbers or letters.
        const std::string_view kind = paramOf(balloon, "number").empty() ? "alphabet" : "number";
        particalExplosion(balloon->position(), kind, paramOf(balloon, kind));
    }
}

void BalloonPopV2Quiz::particalExplosion(Point position, std::string_view kind, const std::string& value) {
    // Every kind other than "number" is taken for a letter.
    addSymbolBurst(this, position, filled(kind == "number" ? NumberImage : LetterImage, value));
}

void BalloonPopV2Quiz::balloonDeflationAnimation(Node* balloon) {
    constexpr int Jumps = 5;
    constexpr float Seconds = 1.5f;
    std::vector<Action> flight;
    for (int i = 0; i < Jumps; ++i) {
        // Five jumps of 0.3 seconds fill the 1.5 seconds, each to a new random place.
        flight.push_back(jumpTo(Seconds / Jumps, onScreen(Utilities::jsrandom(), Utilities::jsrandom()), 70, 1));
    }
    balloon->stopActions();  // one that is just leaving at the top would come up again
    // The jumps, the shrinking and the spin last equally long, so the balloon has shrunk to
    // nothing when the last jump lands.
    balloon->run(together(sequence(flight), scaleTo(Seconds, 0), rotateBy(Seconds, 99999)));
    playSound("effect_balloon_flying_around");
}

}  // namespace WhApp::Quiz
