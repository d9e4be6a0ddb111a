#include "quiz/balloons/BalloonPopQuiz.h"

#include "common/AudioManager.h"
#include "common/QuizUtils.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BalloonPopQuiz> row("BalloonPopQuiz");

constexpr std::string_view BurstAll = "burst_all";  // "customKey4": every balloon is right
constexpr std::string_view BurstAllCaption = "caption_burst_all_balloons";
constexpr std::string_view BalloonColors[] = {"008000", "0000FF", "FF0000", "A52A2A"};
constexpr std::string_view Landscapes[] = {"background_green_landscape.png", "background_sky.png",
                                           "background_clouds.png"};
constexpr std::string_view CowFrame = "common/scenes/scene162/rws162_cow_frame_{0}.png";
constexpr std::string_view FallingCow = "common/scenes/scene162/rws162_cow_frame_6.png";
constexpr std::string_view CloudImage = "common/scenes/scene162/rws162_cloud_{0}.png";
constexpr std::string_view GnomeFrame = "common/scenes/scene205/animation_sequence/gnome_animation_{0}.png";
constexpr std::string_view FallingGnome = "common/scenes/scene205/falling_animation/falling_{0}.png";
constexpr std::string_view StarImage = "common/scenes/scene205/chirstmas_star.png";

constexpr int BalloonZ = 20000, SceneryZ = 1, PassengerZ = 2000;
constexpr float ButtonColumn = 44;
constexpr float FallSpeed = 90;  // points a second
constexpr float FilmSecondsPerFrame = 0.042f;
constexpr int FallingTag = 12345;
constexpr SpriteVelocity Drifting = 0;  // half the usual speed

// "customKey3": what the balloons are, and how they move.
struct Theme {
    std::string_view name;
    bool isVehicle;       // few, slow and swinging; the others rise
    float fliesOffBelow;  // the top edge, in points; 0: comes round again at the bottom
};
constexpr Theme Themes[] = {{"ufo", true, 0}, {"spaceship", true, 55}, {"bubble", false, 85}, {"balloon", false, 0}};
constexpr Theme PlainTheme{"", false, 0};

const Theme& themeOf(const QuizSetDataSchema& set) {
    const auto* theme = std::ranges::find(Themes, set.customKey3, &Theme::name);
    return theme == std::end(Themes) ? PlainTheme : *theme;
}

// --- records

AttributeSpriteSchema* createScenery(const std::string& image, Point position) {
    AttributeSpriteSchema* scenery = AttributeSpriteSchema::create(image, position, SceneryZ);
    scenery->isDecorative = true;
    scenery->bringToFrontOnTouch = false;
    return scenery;
}

AttributeSpriteSchema* addCloudsToBackground(int number) {
    AttributeSpriteSchema* cloud = createScenery(Utilities::format(CloudImage, Utilities::itos(number)),
                                                 {50.f + 100 * randomBelow(5), 180.f + 10 * randomBelow(10)});
    cloud->velocityX = Drifting;
    return cloud;
}

Point randomStarPlace() {
    return {50.f + 100 * randomBelow(3), 150.f + 10 * randomBelow(13)};
}
float randomStarScale() {
    return float(4 + randomBelow(4)) / 10;
}

AttributeSpriteSchema* addStarToBackground() {
    AttributeSpriteSchema* star = createScenery(std::string(StarImage), randomStarPlace());
    star->selector = "star";
    star->scale = randomStarScale();
    star->isTouchable = false;
    return star;
}

// The number or letter that the balloon carries, for the hint bubble.
AttributeSpriteSchema* createHint(const AttributeSpriteSchema& balloon) {
    const Url uri(balloon.imageUri);
    std::string text = uri.getParam("alphabet");
    if (text.empty())
        text = uri.getParam("number");
    else
        Utilities::capitalize(text);
    return AttributeSpriteSchema::create(
        Utilities::format("potsprite://spriteWithTextOnly/?text={0}&color=ffffff", text));
}

// --- what moves by itself

void animateCow(Node* cow) {
    cow->run(forever(animate(Utilities::numberedFrames(CowFrame, {1, 2, 3, 2, 4, 2}), 1)));
}

void animateGnome(Node* gnome) {
    Frames frames = Utilities::numberedFrames(GnomeFrame, 0, 21);
    std::ranges::rotate(frames, frames.begin() + randomBelow(int(frames.size())));  // each at another place
    gnome->run(forever(animate(std::move(frames), FilmSecondsPerFrame)));
    gnome->run(forever(rotateBy(10, randomBelow(2) == 0 ? -360 : 360)));
}

// Twinkles, each time at another place.
void animateStar(Node* star) {
    const float out = float(2 + randomBelow(4)), in = float(1 + randomBelow(3));
    star->run(forever(sequence(fadeOut(out), callWithNode([](Node* self) {
                                   self->setPosition(randomStarPlace());
                                   self->setScale(randomStarScale());
                               }),
                               fadeIn(in))));
}

}  // namespace

AttributeQuizSchema* BalloonPopQuiz::getData() {
    openQuizSet();
    panelAdSupported = true;
    const Theme& theme = themeOf(*quizSet);
    const bool isBurstAll = quizSet->customKey4 == BurstAll;

    QuizObjects objects = getSetObjects();
    requireContent(!objects.empty(), "the set " + quizSet->objectSrc + " has no balloons");
    const std::string permutation = QuizUtils::random_shuffle_quiz(objects.begin(), objects.end());
    const std::size_t most = theme.isVehicle ? 4 : isBurstAll ? 6 : 8;
    if (objects.size() > most) objects.resize(most);
    const RealWorldObjectSchema* asked = anyOf(objects);

    const std::string& suffix = objectStore->getSet(quizSet->objectSrc)->suffix;
    const std::string answer = quizSet->type + "_" + Utilities::strRemove(asked->objectId, suffix);
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, answer);
    if (isBurstAll) {
        quiz->questionText = resourceLoader->getLocString(BurstAllCaption);
        quiz->questionAudioId = resourceLoader->getAudio(BurstAllCaption);
    }
    if (!theme.isVehicle && quizSet->id != "bubble_alphabet") {
        quiz->backgroundImage = Utilities::format(bgOptionsFormat, anyOf(Landscapes));
    }

    // Four in a row, clear of the buttons at both sides. They begin below the screen, so that they come up
    // one after the other.
    const float height = canvasSize.height - (hasNavButtonsOffset ? 55.f : 0.f);
    const GridSchema grid = LayoutHelper::getLocationsInGrid(
        canvasOrigin + Point{ButtonColumn, -0.2f * height}, 1.2f * height, canvasSize.width - 2 * ButtonColumn,
        LayoutGrid::ColumnStaggered, int(objects.size() + 3) / 4, 4);
    for (std::size_t i = 0; i < objects.size(); ++i) {
        AttributeSpriteSchema* balloon = createQuizSprite(*objects[i], grid.cells[i]);
        balloon->isSolution = isBurstAll || objects[i] == asked;
        if (!isBurstAll && balloon->isSolution) quiz->questionSprite = createHint(*balloon);
        quiz->add(balloon);
    }
    if (theme.name == "ufo") {
        quiz->add(addCloudsToBackground(1));
        quiz->add(addCloudsToBackground(2));
    } else if (theme.name == "spaceship") {
        quiz->add(addStarToBackground());
    }
    setQuizRehydrationParameters(quizSet->objectSrc, answer, permutation);
    return quiz;
}

AttributeSpriteSchema* BalloonPopQuiz::createQuizSprite(const RealWorldObjectSchema& object, Point position) const {
    const Theme& theme = themeOf(*quizSet);
    Url image(object.imageUri);
    image.addParam("color", std::string(anyOf(BalloonColors)));
    AttributeSpriteSchema* balloon = AttributeSpriteSchema::create(image.getUri(), position, BalloonZ);
    balloon->isDraggable = true;
    if (theme.isVehicle) {
        balloon->velocityY = Drifting;
        balloon->motionEffect = AttributeSpriteSchema::Swing;
    } else {
        balloon->floatsUp = true;
    }
    if (theme.fliesOffBelow > 0) {
        balloon->respawnAtBottom = true;
        balloon->topMargin = theme.fliesOffBelow;
    }
    return balloon;
}

void BalloonPopQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    for (Node* cow : findNodes({"cow_selector"})) animateCow(cow);
    for (Node* gnome : findNodes({"gnome_selector"})) animateGnome(gnome);
    for (Node* star : findNodes({"star"})) animateStar(star);
}

void BalloonPopQuiz::onSolutionSpriteClicked(Node* balloon) {
    const std::string sound = resourceLoader->getAudio(quizSet->customKey1);
    const std::string_view theme = themeOf(*quizSet).name;
    if (theme == "ufo") {
        processSolutionVehicle(balloon, "cow_selector", sound);
    } else if (theme == "spaceship") {
        processSolutionVehicle(balloon, "gnome_selector", sound);
    } else if (theme == "bubble") {
        addPopupDecorationWithoutMaskToNode(balloon, sound, quizSet->customKey2);
    } else if (theme == "balloon") {
        addSparkleEffectToNode(balloon);
        addPopupDecorationWithMaskToNode(balloon, sound, quizSet->customKey2);
        const std::string value = Url(AttributeSpriteSchema::of(balloon)->imageUri).getParam(quizSet->type);
        AudioManager::getInstance()->playAudioFromId(quizSet->type + "_" + value);
    }
    AttributeBasedQuizLayer::onSolutionSpriteClicked(balloon);
}

// The vehicle fades away and leaves its passenger in the air.
void BalloonPopQuiz::processSolutionVehicle(Node* vehicle, std::string_view passengerSelector,
                                            const std::string& sound) {
    Node* passenger = DomUtils::querySelector(vehicle, passengerSelector);
    if (!passenger) return;
    Node* hull = passenger->parent();
    passenger->moveOver(this, PassengerZ);
    AudioManager::getInstance()->playEffect(sound);
    // The hull itself is an invisible box; what is seen are its parts.
    for (Node* part : hull->children()) part->run(fadeOut(0.8f));
    if (passengerSelector == "cow_selector")
        cowFloatsDown(passenger);
    else
        gnomeFloatsDown(passenger);
}

void BalloonPopQuiz::cowFloatsDown(Node* cow) {
    constexpr float Ground = 40;
    cow->stopActions();
    static_cast<Sprite*>(cow)->setTexture(FallingCow);
    const Point target{cow->position().x, Ground};
    const float way = cow->position().y - Ground;
    if (way <= 0)
        cow->setPosition(target);
    else
        cow->run(moveTo(way / FallSpeed, target));
}

void BalloonPopQuiz::gnomeFloatsDown(Node* gnome) {
    gnome->stopActions();
    gnome->setRotation(0);
    const Point target{gnome->position().x, canvasOrigin.y - 0.2f * canvasSize.height};
    const float way = gnome->position().y - target.y;
    if (way <= 0) {
        gnome->setPosition(target);
        return;
    }
    gnome->run(forever(animate(Utilities::numberedFrames(FallingGnome, 0, 9), FilmSecondsPerFrame)), FallingTag);
    gnome->run(
        sequence(moveTo(way / FallSpeed, target), callWithNode([](Node* self) { self->stopActions(FallingTag); })));
}

}  // namespace WhApp::Quiz
