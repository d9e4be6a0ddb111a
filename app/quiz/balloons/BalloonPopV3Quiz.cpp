/*
 * Asks for a colour among up to three balloons that each carry a candy. The object at an index in
 * objectList and the candy at the same index in candies_ make up one balloon, so neither list may
 * be reordered once the balloons are chosen. The colour's name goes into the sprite record, from
 * where loadView hangs the matching candy on the node. A right pop in the theme "balloon" sends
 * the candy to the bowl and tints the dress with the record's colour.
 */
#include "quiz/balloons/BalloonPopV3Quiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BalloonPopV3Quiz> row("BalloonPopV3Quiz");

constexpr std::string_view sceneAssetsFormat = "common/scenes/scene179/{0}.png";
constexpr std::string_view Balloon = "balloon", Candy = "balloon_candy", Dress = "girlDress", Dog = "balloon_dog";
constexpr std::size_t MostBalloons = 3;
constexpr float CandyScaleInBowl = 0.3f;
// Shares of the canvas, not points; they are turned into places by pointOf.
constexpr Point CandiesInBowl[] = {{0.835f, 0.28f}, {0.85f, 0.27f}, {0.865f, 0.28f}};

std::string picture(std::string_view name) {
    return filled(sceneAssetsFormat, name);
}

// Pink and green have their own tints here; other names go to the colour picker's table.
Color3 tintFor(const std::string& color) {
    return Utilities::parseHexColor(color == "pink"    ? "ff07ff"
                                    : color == "green" ? "54ff32"
                                                       : ColorPicker::getColorCode(color));
}

void addCandyToBalloon(Node* balloon, const std::string& color) {
    const std::string candy = picture("candy_" + color);
    // The place is in the balloon's own coordinates: the middle of its width, with the candy
    // standing on its lower edge.
    addPicture(balloon, candy, {balloon->contentSize().width / 2, sizeOf(candy).height / 2}, 100, Candy);
}

}  // namespace

AttributeQuizSchema* BalloonPopV3Quiz::getData() {
    openQuizSet({.ownBanner = false});
    panelAdSupported = true;
    hasGamePageBanner = false;
    candies_ = objectsOfSet("candy_set3");
    std::ranges::shuffle(candies_, rng());
    // The limit also covers the number of candies, so that each balloon's index, and with it
    // askedIndex, has a candy. With two candies there are at most two balloons.
    chooseBalloons(std::min(MostBalloons, candies_.size()));
    const std::string& askedColor = candies_[askedIndex]->color;

    // Hands over the colour, so the answer isn't made from the object's id as it is by default.
    AttributeQuizSchema* quiz = createQuestion(askedColor);
    const float height = heightBelowBanner();
    const Point corner = canvasOrigin + Point{CornerButtonRoom, -0.2f * height};
    // The width gives back the corner's room, so the right edge lies at 0.8 of the canvas width,
    // left of the girl's place at 0.83.
    addBalloons(quiz, {corner, {0.8f * canvasSize.width - CornerButtonRoom, 1.2f * height}}, MostBalloons);
    for (int cloud : {1, 2}) quiz->add(createCloud(picture(filled("cloud_{0}", cloud)), NoVelocity, NoVelocity));
    addGirlWithCandyToScene(quiz, askedColor);
    quiz->add(createScenery(picture("dog_1"), pointOf(canvas(), 0.95f, 0.15f), Dog));
    return quiz;
}

// The record's `spriteName` is the name of its colour.
AttributeSpriteSchema* BalloonPopV3Quiz::createQuizSprite(std::size_t index, Point position) const {
    AttributeSpriteSchema* balloon = BalloonQuizLayer::createQuizSprite(index, position);
    // One common selector replaces the shape's, so that loadView finds the balloons in a single
    // search.
    balloon->selector = Balloon;
    balloon->spriteName = candies_[index]->color;
    balloon->color = tintFor(balloon->spriteName);
    balloon->touchAudioId = filled("color_{0}", balloon->spriteName);
    return balloon;
}

void BalloonPopV3Quiz::addGirlWithCandyToScene(AttributeQuizSchema* quiz, const std::string& color) const {
    const Point girl = pointOf(canvas(), 0.83f, 0.32f);
    quiz->add(createScenery(picture("girl"), girl));
    // The order in depth matters: the bowl lies over the dress, and the candies over the bowl.
    quiz->add(createScenery(picture("girl_dress"), girl, Dress, 2));
    quiz->add(createScenery(picture("candy_bowl"), girl, {}, 3));
    for (Point place : CandiesInBowl) {
        quiz->add(createScenery(picture("candy_" + color), pointOf(canvas(), place.x, place.y), {}, 10))->scale =
            CandyScaleInBowl;
    }
}

void BalloonPopV3Quiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    for (Node* balloon : findNodes({Balloon})) {
        // The candies are children added to finished nodes, so this has to follow
        // absolutePositionView.
        addCandyToBalloon(balloon, AttributeSpriteSchema::of(balloon)->spriteName);
    }
    findNode(Dog)->run(forever(film(picture("dog_{0}"), 1, 3, 0.5f)));
}

void BalloonPopV3Quiz::onSolutionSpriteClicked(Node* balloon) {
    // Set before the base class handles the tap, so that the longer delay is already in force
    // then.
    scoreboardDelay = 2.5f;
    BalloonQuizLayer::onSolutionSpriteClicked(balloon);
}

// The balloon has said its colour, which is answer enough.
void BalloonPopV3Quiz::onNonSolutionSpriteClicked(Node* sprite) {
    // A touch on mere scenery isn't counted as a wrong try.
    if (!AttributeSpriteSchema::of(sprite)->isDecorative) wrongAttempt();
}

void BalloonPopV3Quiz::popBalloon(Node* balloon) {
    Node* candy = findSprite(balloon, Candy);
    // Taken off the balloon before that bursts and fades, so that the candy can fly on its own.
    candy->moveOver(this, BalloonZ);
    // Waits for the first burst picture, then flies for a second. It lands just above the candies
    // in the bowl and at their scale of 0.3, so it looks like one of them.
    candy->run(sequence(wait(0.25f),
                        together(scaleTo(1, CandyScaleInBowl), jumpTo(1, pointOf(canvas(), 0.85f, 0.295f), 20, 1))));
    // A fade of no length hides the balloon as soon as the burst pictures are through.
    balloon->run(sequence(film(picture("balloon_burst_{0}"), 1, 2, 0.25f), fadeOut(0)));
    findNode(Dress)->run(tintTo(3, AttributeSpriteSchema::of(balloon)->color));
}

}  // namespace WhApp::Quiz
