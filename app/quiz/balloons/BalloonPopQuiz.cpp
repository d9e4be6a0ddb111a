/*
 * Builds and runs a round of balloons to tap, whose look and movement follow the set's customKey3.
 * getData looks up the theme, picks the objects, makes the question and lays the sprites out;
 * loadView then finds the cows, gnomes and stars by selector and starts their endless actions. A
 * right tap first frees a passenger from its vehicle, if there is one, and then goes on to the
 * base class, which calls popBalloon only for the theme "balloon". The theme isn't stored but
 * looked up again from the set wherever it is needed.
 */
#include "quiz/balloons/BalloonPopQuiz.h"

#include "common/Url.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BalloonPopQuiz> row("BalloonPopQuiz");

constexpr std::string_view BalloonColors[] = {"008000", "0000FF", "FF0000", "A52A2A"};
constexpr std::string_view Landscapes[] = {"background_green_landscape.png", "background_sky.png",
                                           "background_clouds.png"};
constexpr std::string_view CowFrame = "common/scenes/scene162/rws162_cow_frame_{0}.png";
constexpr std::string_view CloudImage = "common/scenes/scene162/rws162_cloud_{0}.png";
constexpr std::string_view GnomeFrame = "common/scenes/scene205/animation_sequence/gnome_animation_{0}.png";
constexpr std::string_view FallingGnome = "common/scenes/scene205/falling_animation/falling_{0}.png";
constexpr std::string_view StarImage = "common/scenes/scene205/chirstmas_star.png";

constexpr int PassengerZ = 2000;
constexpr float FallSpeed = 90;  // points a second
constexpr float FilmSecondsPerFrame = 0.042f;
constexpr int FallingTag = 12345;

// "customKey3": what the balloons are, and how they move.
struct Theme {
    std::string_view name;
    bool isVehicle;       // few, slow and swinging; the others rise
    float fliesOffBelow;  // the top edge, in points; 0: comes round again at the bottom
};
constexpr Theme Themes[] = {{"ufo", true, 0}, {"spaceship", true, 55}, {"bubble", false, 85}, {"balloon", false, 0}};
// Stands in for an empty or unknown key: the balloons rise and come round again, and no vehicle
// rules apply.
constexpr Theme PlainTheme{"", false, 0};

// Compares the key with each name in Themes. The reference stays valid after the call, because
// both the table and PlainTheme last as long as the program.
const Theme& themeOf(const QuizSetDataSchema& set) {
    const auto* theme = std::ranges::find(Themes, set.customKey3, &Theme::name);
    return theme == std::end(Themes) ? PlainTheme : *theme;
}

// --- the scenery, and what moves by itself

Point randomStarPlace() {
    // x is 50, 150 or 250, and y runs from 150 to 270 in steps of 10.
    return {50.f + 100 * randomBelow(3), 150.f + 10 * randomBelow(13)};
}
float randomStarScale() {
    // From 0.4 to 0.7 of the picture's size.
    return float(4 + randomBelow(4)) / 10;
}

AttributeSpriteSchema* addStarToBackground() {
    AttributeSpriteSchema* star = createScenery(std::string(StarImage), randomStarPlace(), "star");
    star->scale = randomStarScale();
    return star;
}

void animateCow(Node* cow) {
    // Frame 2 stands between the others, so the cow passes through it on the way to 3 or 4 and
    // back.
    cow->run(forever(film(CowFrame, {1, 2, 3, 2, 4, 2}, 1)));
}

void animateGnome(Node* gnome) {
    Frames frames = Utilities::numberedFrames(GnomeFrame, 0, 21);
    // Rotating the list keeps the frames in their cyclic order and changes only the one it starts
    // with.
    std::ranges::rotate(frames, frames.begin() + randomBelow(int(frames.size())));  // each at another place
    gnome->run(forever(animate(std::move(frames), FilmSecondsPerFrame)));
    // Runs beside the film on the same node: a full turn in ten seconds, one way or the other.
    // Both go on until setPassengerFree stops them.
    gnome->run(forever(rotateBy(10, randomBelow(2) == 0 ? -360 : 360)));
}

// Twinkles, each time at another place.
void animateStar(Node* star) {
    // Drawn once for each star, 2 to 5 seconds out and 1 to 3 in, so a star keeps its rhythm while
    // its place and size change with each round.
    const float out = float(2 + randomBelow(4)), in = float(1 + randomBelow(3));
    // The move stands between the two fades, so that the star jumps while it can't be seen.
    star->run(forever(sequence(fadeOut(out), callWithNode([](Node* self) {
                                   self->setPosition(randomStarPlace());
                                   self->setScale(randomStarScale());
                               }),
                               fadeIn(in))));
}

// One that is lower already is there at once.
Action fallTo(const Node* passenger, float ground) {
    // Read when the action is made, not when it runs, so the passenger must already have been
    // handed to the layer. The time follows from the distance: from 400 down to 40 is 360 points,
    // which take 4 seconds at FallSpeed.
    const Point from = passenger->position();
    return moveTo(std::max(from.y - ground, 0.f) / FallSpeed, {from.x, ground});
}

}  // namespace

AttributeQuizSchema* BalloonPopQuiz::getData() {
    openQuizSet();
    panelAdSupported = true;
    const Theme& theme = themeOf(*quizSet);
    // Has to come before createQuestion and addBalloons, which read the object list and the asked
    // index that it sets.
    chooseBalloons(theme.isVehicle ? 4 : isBurstAll() ? 6 : 8);
    AttributeQuizSchema* quiz = createQuestion();
    // Vehicles and the set "bubble_alphabet" keep the background that createQuestion gave them.
    if (!theme.isVehicle && quizSet->id != "bubble_alphabet") {
        quiz->backgroundImage = filled(bgOptionsFormat, anyOf(Landscapes));
    }

    // Four in a row, clear of the buttons at both sides. They begin below the screen, so that they come up
    // one after the other.
    const float height = canvasSize.height - (hasNavButtonsOffset ? 55.f : 0.f);
    // With a height of 300 the area starts 60 points below the canvas and is 360 high, so its top
    // edge still meets the top of the usable height.
    const Point corner = canvasOrigin + Point{CornerButtonRoom, -0.2f * height};
    addBalloons(quiz, {corner, {canvasSize.width - 2 * CornerButtonRoom, 1.2f * height}}, 4);
    if (theme.name == "ufo") {
        for (int cloud : {1, 2}) quiz->add(createCloud(filled(CloudImage, cloud), Drifting, NoVelocity));
    } else if (theme.name == "spaceship") {
        quiz->add(addStarToBackground());
    }
    return quiz;
}

AttributeSpriteSchema* BalloonPopQuiz::createQuizSprite(std::size_t index, Point position) const {
    const Theme& theme = themeOf(*quizSet);
    Url image(objectList[index]->imageUri);
    image.addParam("color", std::string(anyOf(BalloonColors)));
    // The image takes a colour here but no shape number, so this goes straight to
    // createRisingBalloon and not through the base class's version.
    AttributeSpriteSchema* balloon = createRisingBalloon(image.getUri(), position);
    if (theme.isVehicle) {
        // createRisingBalloon has switched rising on; a vehicle must have it off to drift and
        // swing instead.
        balloon->floatsUp = false;
        balloon->velocityY = Drifting;
        balloon->motionEffect = AttributeSpriteSchema::Swing;
    }
    // A margin of 0 leaves the sprite as createRisingBalloon made it, which is the case for "ufo",
    // "balloon" and the plain theme.
    if (theme.fliesOffBelow > 0) {
        balloon->respawnAtBottom = true;
        balloon->topMargin = theme.fliesOffBelow;
    }
    return balloon;
}

void BalloonPopQuiz::loadView(AttributeQuizSchema* quiz) {
    // Comes first, because the searches below need the sprites' nodes. In a theme without cows,
    // gnomes or stars they find nothing and the loops do no work.
    absolutePositionView(quiz);
    for (Node* cow : findNodes({"cow_selector"})) animateCow(cow);
    for (Node* gnome : findNodes({"gnome_selector"})) animateGnome(gnome);
    for (Node* star : findNodes({"star"})) animateStar(star);
}

void BalloonPopQuiz::onSolutionSpriteClicked(Node* balloon) {
    // The passenger is freed before the base class handles the tap. For a vehicle the base class
    // adds no burst, so the sound and the fading come from setPassengerFree alone.
    if (Sprite* cow = setPassengerFree(balloon, "cow_selector")) cowFloatsDown(cow);
    if (Sprite* gnome = setPassengerFree(balloon, "gnome_selector")) gnomeFloatsDown(gnome);
    BalloonQuizLayer::onSolutionSpriteClicked(balloon);
}

void BalloonPopQuiz::popBalloon(Node* balloon) {
    addSparkleEffectToNode(balloon);
    addPopupDecorationWithMaskToNode(balloon, resourceLoader->getAudio(quizSet->customKey1), quizSet->customKey2);
    sayValue(paramOf(balloon, quizSet->type));
}

// The vehicle fades away and leaves its passenger in the air. Null when it has no such one.
Sprite* BalloonPopQuiz::setPassengerFree(Node* vehicle, std::string_view selector) {
    Sprite* passenger = findSprite(vehicle, selector);
    if (!passenger) return nullptr;
    // Must be taken before moveOver, which gives the passenger a new parent; afterwards the hull
    // couldn't be reached this way.
    Node* hull = passenger->parent();
    passenger->moveOver(this, PassengerZ);
    // Ends the endless film and turning of loadView, which would otherwise go on changing the
    // picture and angle during the fall. The fall's own actions may start only after this.
    passenger->stopActions();
    playSound(quizSet->customKey1);
    // The hull itself is an invisible box; what is seen are its parts.
    for (Node* part : hull->children()) part->run(fadeOut(0.8f));
    return passenger;
}

void BalloonPopQuiz::cowFloatsDown(Sprite* cow) {
    constexpr float Ground = 40;
    // Frame 6 isn't in the film of animateCow, so it shows only during the fall.
    cow->setTexture(filled(CowFrame, 6));
    cow->run(fallTo(cow, Ground));
}

void BalloonPopQuiz::gnomeFloatsDown(Sprite* gnome) const {
    // The turning was stopped at some chance angle; the fall starts upright.
    gnome->setRotation(0);
    gnome->setTexture(filled(FallingGnome, 9));
    // The film has a tag of its own, so that the end of the fall can stop it without stopping the
    // sequence that makes the call.
    gnome->run(forever(film(FallingGnome, 0, 9, FilmSecondsPerFrame)), FallingTag);
    // The fall ends a fifth of the canvas height below its lower edge, 64 points for a height of
    // 320.
    gnome->run(sequence(fallTo(gnome, canvasOrigin.y - 0.2f * canvasSize.height),
                        call([gnome] { gnome->stopActions(FallingTag); })));
}

}  // namespace WhApp::Quiz
