/*
 * Moves the things of the race along the road and plays what happens when the child's car hits or
 * passes them. Once started, a thing shifts itself left in each step and removes itself when it is
 * far enough out. The race reports a hit through the virtual reaction, which answers with films,
 * movement and sound; the score is only carried along as data. Short films are described once as
 * constants and shown on sprites that clear themselves away.
 */
#include "activities/cars/RoadObjects.h"

namespace WhApp::ActivityCommon {

namespace {

struct Film {
    std::string_view pattern;
    int first, last;
    static constexpr float SecondsPerFrame = 0.03f;

    Action plays(std::uint32_t loops = 1) const {
        return film(racePicture(pattern), first, last, SecondsPerFrame, loops);
    }
    // On a sprite of its own, which goes after these seconds.
    Sprite* show(Node* parent, Point at, int z, float seconds) const {
        // The film's first frame gives the sprite its picture before the film runs. The removal is
        // a second action beside the film, so the caller's seconds decide how long the sprite
        // stays, not the film's length.
        Sprite* sprite = addPicture(parent, filled(racePicture(pattern), first), at, z);
        sprite->run(plays());
        sprite->run(sequence(wait(seconds), removeSelf()));
        return sprite;
    }
};
constexpr Film MudSplash{"mudsplash/mudsplsh_{0}.png", 0, 14}, WaterSplash{"watersplash/watersplsh_{0}.png", 0, 14},
    Smoke{"smoke/smk_{0}.png", 0, 18}, Crash{"car_crash_animation/crash_{0}.png", 0, 26},
    Siren{"pc_frames/police_car_frame_{0}.png", 1, 4};

// Cars move left more slowly than the road, by 3 points a step against 5, so they seem to drive
// forwards at 2 points a step.
constexpr float CarStep = 3, WheelDegrees = 17;  // in each step
// The test is strictly below: a pothole at x = 0 stands at -300 after 60 steps and is removed in
// the 61st.
constexpr float GoneBeyond = -300;
constexpr float CarScale = 0.6f, FlightSeconds = 0.8f, ShiftSeconds = 0.4f, BumpSeconds = 0.3f;
constexpr int EffectZ = 4, CrashZ = 100;

}  // namespace

std::string racePicture(std::string_view name) {
    return "activities/car_racing_activity_v1/" + std::string(name);
}

// --- potholes, and all things on the road

GameObjects::GameObjects(const std::string& imagePath, GameObjectsDataSchema objectData) : objectData(objectData) {
    setContentSize(sizeOf(imagePath));
    picture = addPictureInCenter(this, imagePath);
}

void GameObjects::start() {
    travel(RoadStep);
}

void GameObjects::travel(float pointsPerStep) {
    everyStep("move", [this, pointsPerStep] {
        setPosition(position() - Point{pointsPerStep, 0});
        if (position().x < GoneBeyond) remove();
    });
}

// The travelling is a scheduled step and the wheels turn by actions of their own, so each kind has
// to be stopped separately.
void GameObjects::stopAllAnimations() {
    stopActions();
    unscheduleAll();
    for (Node* node : animatedNodes) node->stopActions();
}

void GameObjects::reactToCollision(const Node*) {
    // Any type other than "mudhole" gets the water splash.
    const Film& splash = objectData.objectType == "mudhole" ? MudSplash : WaterSplash;
    splash.show(this, contentSize().center(), EffectZ, 0.5f)->setScale(0.7f);
    playSound("effect_water_splash");
}

// --- things to collect

void GameObjects::flyTo(Point target, float scale) {
    // Without this the road's step would go on pulling the thing left while it flies to its
    // target.
    unscheduleAll();
    run(sequence(together(moveTo(FlightSeconds, target), scaleTo(FlightSeconds, scale)), removeSelf()));
}

// The 10 replaces the default of -10, so a can gives what a pothole takes.
fuelCan::fuelCan() : GameObjects(racePicture("fuel_tank.png"), {10, "fuel", "fuelcan"}) {}

void fuelCan::reactToCollision(const Node* meter) {
    flyTo(meter->worldPosition() + Point{50, 0}, 0.4f);
    playSound("effect_collect_fuel");
}

CurrencyCoin::CurrencyCoin() : GameObjects(racePicture("coin_frames/coin_0.png"), {10, "currency", "coin"}) {}

void CurrencyCoin::reactToCollision(const Node* meter) {
    flyTo(meter->worldPosition() + Point{25, 0}, 0.5f);
    playSound("effect_coin_collect");
}

// --- cars

Car::Car(const CarKind& kind) : GameObjects(racePicture(kind.bodyImage), {.objectType = "vehicle"}), kind(kind) {
    DomUtils::setSelector(picture, "car_body");
    const std::string wheelImage = racePicture(kind.wheelImage);
    const Point half = sizeOf(wheelImage).center();
    // Each wheel starts flush with its lower corner of the body and is then moved by the kind's
    // offset. On the police car the left centre lies at half a wheel plus 22, the right one at the
    // body's width less half a wheel less 22. The car's scale is set afterwards and shrinks body
    // and wheels together.
    wheels = {addPicture(this, wheelImage, Point{contentSize().width - half.x, half.y} + kind.wheels.right),
              addPicture(this, wheelImage, half + kind.wheels.left)};
    setScale(CarScale);
}

void Car::preloadFilms() {
    for (const Film& film : {Smoke, MudSplash, WaterSplash, Crash, Siren})
        preloadFilm(racePicture(film.pattern), film.first, film.last);
}

void Car::start() {
    // This compares addresses, not contents, so a police car must be made from the entry in
    // CarKinds itself; a copy of it would get no siren.
    if (&kind == &CarKinds[PoliceKind]) {
        picture->run(Siren.plays(1000));
        playSound("police_siren");
    }
    rotateWheels();
    travel(CarStep);
}

void Car::rotateWheels() {
    for (Node* wheel : wheels) wheel->run(forever(rotateBy(0, WheelDegrees)));
    animatedNodes = wheels;
}

void Car::shift(Point target) {
    constexpr int ShiftTag = 1;
    // The tag lets a new shift replace an unfinished one, while untagged actions such as the bump
    // run on.
    stopActions(ShiftTag);
    run(moveTo(ShiftSeconds, target), ShiftTag);
    for (const Node* wheel : wheels) addSmokeAnimationUnderWheel(wheel);
}

void Car::addSmokeAnimationUnderWheel(const Node* wheel) {
    Smoke.show(this, wheel->position() - Point{30, 5}, EffectZ, 1);
}

void Car::reactToCollision(const Node*) {
    run(sequence(moveBy(BumpSeconds, {70, 0}), rotateBy(BumpSeconds, 5), rotateBy(BumpSeconds, -5)));
    playSound("effect_car_honk");
    playSound("effect_car_crash");
    const Point rear = position() - Point{boundingBox().width / 2, 0};
    // The crash is put on the car's parent, so it neither shrinks with the car nor follows the
    // bump, and it stays just as long as its film.
    Crash.show(parent(), rear, CrashZ, Crash.plays().duration())->setColor(kind.bodyColor);
}

void Car::reactToPassingBy() {
    // The flag is set by the first call, so reporting the same car again in later steps stays
    // silent.
    if (!std::exchange(hasPassed, true)) playSound("effect_car_passing_by");
}

}  // namespace WhApp::ActivityCommon
