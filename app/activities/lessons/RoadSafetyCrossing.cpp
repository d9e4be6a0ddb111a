// The road: waves of vehicles, a walker who steps while an arrow is held, and what happens when they meet.
#include "activities/lessons/RoadSafetyActivityLayer.h"
#include "kit/Holding.h"

namespace WhApp::ActivityCommon {

namespace {

using Arrow = RoadSafetyActivityLayer::Button;

// moveVechiles gives this selector to each vehicle, and detectCollision finds them by it.
constexpr std::string_view Vehicle = "gameVechiles";

struct Fleet {
    std::string_view picture;
    std::vector<int> numbers;
    bool drivesRight;
    // In screen units per second; moveVechiles divides the distance by it to get the driving time.
    float speed;
    int z = 15;
};
const Fleet Transport{"transport_{0}.png", {1, 2, 3, 4}, true, 150};
// Its z of 16 is one above the default, so the near lane is drawn over the far one.
const Fleet NearVehicles{"vehicle_{0}.png", {5, 6, 7, 8}, false, 150, 16};
const Fleet FarVehicles{"vehicle_{0}.png", {1, 2, 3, 4}, true, 150};
const Fleet CarsA{"car_{0}.png", {1, 2, 3, 4, 9, 10, 11, 12, 15}, false, 165};
const Fleet CarsB{"car_{0}.png", {6, 7, 8, 13, 14, 16}, true, 165};

struct Lane {
    float height;  // as a share of the screen
    const Fleet& fleet;
};
// Entry n - 1 is wave n, from one lane in wave 1 to four in wave 4. Wave 0 has no entry, and
// startTraffic returns before it could be looked up.
const std::vector<Lane> Waves[] = {{{0.34f, Transport}},
                                   {{0.28f, NearVehicles}, {0.6f, FarVehicles}},
                                   {{0.18f, CarsA}, {0.415f, CarsB}, {0.65f, CarsA}},
                                   {{0.18f, CarsA}, {0.415f, CarsB}, {0.65f, CarsA}, {0.88f, CarsB}}};

constexpr float FirstWaveSeconds = 0.5f, CollisionSeconds = 0.15f, WarningSeconds = 3;
constexpr float OutOfSight = 0.6f;  // of a vehicle's width
constexpr float StepLength = 10, StepSeconds = 0.1f;
// The first of two goals on a WalkThenCross screen: right past 66.5% of the width, and then the
// screen's own goal, up past 56% of the height.
constexpr RoadSafetyActivityLayer::Screen::Goal Crossing{Arrow::Right, 0.665f};

// In shares of the walker's size: how near it comes to the screen's edges.
constexpr float SideMargin = 0.35f, SideMarginOfTwo = 1, BottomMargin = 0.3f, TopMargin = 0.1f;

// In shares of the walker's height: the two points below its middle that a vehicle has to cover, and the way back.
struct Collision {
    float upper, lower, pushBack;
};
// A boy 100 high is hit when a vehicle covers both his middle and the point 50 below it, and he
// moves back 50. For a girl of that height the points are 8 and 10 below, and she moves back 10.
constexpr Collision OfBoy{0, 0.5f, 0.5f}, OfBoyWithCompanion{0, 0.3f, 0.5f}, OfGirl{0.08f, 0.1f, 0.1f};
constexpr float CompanionPushBack = 0.703f;

Point stepTowards(Arrow arrow) {
    if (arrow == Arrow::Left) return {-StepLength, 0};
    if (arrow == Arrow::Right) return {StepLength, 0};
    return {0, arrow == Arrow::Up ? StepLength : -StepLength};
}

bool isPast(Point at, Arrow direction, Point mark) {
    if (direction == Arrow::Left) return at.x < mark.x;
    if (direction == Arrow::Right) return at.x > mark.x;
    return direction == Arrow::Up ? at.y > mark.y : at.y < mark.y;
}

bool hasReached(const Node* walker, RoadSafetyActivityLayer::Screen::Goal goal) {
    // The share is applied to width and height alike, because isPast compares only the coordinate
    // that belongs to the direction. On a screen 480 wide, Right with 0.875 means x above 420.
    return isPast(walker->position(), goal.direction, onScreen(goal.share, goal.share));
}

Point below(const Node* person, float shareOfHeight) {
    return person->position() - Point{0, shareOfHeight * person->contentSize().height};
}

}  // namespace

// --- vehicles

void RoadSafetyActivityLayer::startTraffic() {
    const Screen::Traffic& traffic = screen->traffic;
    if (traffic.wave == 0) return;
    auto sendWave = [this, wave = traffic.wave] { moveVechiles(wave); };
    // Where the light begins with red, the first ones come when it is green.
    if (screen->kind != Screen::WalkThenCross) contentNode->once(FirstWaveSeconds, "moveVechilesOnce", sendWave);
    // A WalkThenCross screen has only these repeated waves. Their 3.5 seconds are longer than the
    // 3 that red and yellow stay. Its collisions are not watched until reachCrossing.
    contentNode->every(traffic.everySeconds, "moveVechiles", sendWave);
    if (traffic.collides) watchForCollisions();
}

void RoadSafetyActivityLayer::moveVechiles(int wave) {
    for (const auto& [height, fleet] : Waves[wave - 1]) {
        const std::string picture = asset(fleet.picture, anyOf(fleet.numbers));
        const float width = sizeOf(picture).width, y = height * visibleSize.height;
        // Vehicles start and end out of view. One 100 wide on a screen 480 wide drives from -60 to
        // 540, which is 600 units, or 4 seconds at speed 150.
        Point from{-OutOfSight * width, y}, to{visibleSize.width + OutOfSight * width, y};
        if (!fleet.drivesRight) std::swap(from, to);
        const Action drive = moveTo(from.distanceTo(to) / fleet.speed, to);
        addPicture(contentNode, picture, from, fleet.z, Vehicle)->run(sequence(drive, removeSelf()));
    }
}

// --- walking

void RoadSafetyActivityLayer::listenToArrow(Button arrow) {
    onHold(node(selectorOf(arrow)), heldArrow, [this, arrow] { moveBoy(arrow); });
}

// Walking is a loop: moveBoy calls takeStep, whose timer calls moveBoy again. The goal is tested
// before the held arrow, so a step that ends past the goal counts even if the arrow was let go
// during it.
void RoadSafetyActivityLayer::moveBoy(Button arrow) {
    Node* walker = node(screen->walker);
    if (screen->kind == Screen::WalkThenCross && !crossingReached) {
        if (hasReached(walker, Crossing)) return reachCrossing();
    } else if (hasReached(walker, screen->goal)) {
        walker->setVisible(!screen->goal.goesIndoors);
        return reachFinalPosition();
    }
    if (heldArrow) takeStep(arrow);
}

void RoadSafetyActivityLayer::reachCrossing() {
    crossingReached = true;
    // A step still waiting on this timer would call moveBoy with a sideways arrow after the walker
    // has stopped at the stripes.
    contentNode->unschedule("moveBoyCB");
    for (Button sideways : {Left, Right}) node(selectorOf(sideways))->remove();
    for (Button across : {Down, Up}) {
        node(selectorOf(across))->setVisible(true);
        listenToArrow(across);
    }
    playAudioFromFile("task_1_audio_8");
    watchForCollisions();
}

void RoadSafetyActivityLayer::takeStep(Button arrow) {
    Node* walker = node(screen->walker);
    const bool isAlone = screen->companion.empty();
    const auto [width, height] = walker->contentSize();
    // A walker 100 wide on a screen 480 wide keeps between x = 35 and 445, or 380 on the right
    // with a companion. The test comes before the step, so the limit can be passed by up to one
    // step.
    const Point lowest{SideMargin * width, BottomMargin * height};
    const Point highest = onScreen(1, 1) - Point{(isAlone ? SideMargin : SideMarginOfTwo) * width, TopMargin * height};
    // Only the arrow's own direction is tested, so a walker at one edge can still turn back.
    // Returning here sets no timer and so ends the loop.
    if (isPast(walker->position(), arrow, arrow == Left || arrow == Down ? lowest : highest)) return;

    const Action step = moveBy(StepSeconds, stepTowards(arrow));
    walker->run(step);
    if (!isAlone) node(screen->companion)->run(step);
    // The delay equals the length of the step, so the next one begins as this one ends.
    contentNode->once(StepSeconds, "moveBoyCB", [this, arrow] { moveBoy(arrow); });
}

// --- collisions

void RoadSafetyActivityLayer::watchForCollisions() {
    contentNode->every(CollisionSeconds, "CheckCollision", [this] { detectCollision(); });
}

void RoadSafetyActivityLayer::detectCollision() {
    Node* walker = node(screen->walker);
    Node* companion = screen->companion.empty() ? nullptr : node(screen->companion);
    const Collision& collision = companion ? OfBoyWithCompanion : screen->walker == "girl" ? OfGirl : OfBoy;
    for (const Node* vehicle : DomUtils::querySelectorAll(contentNode, Vehicle)) {
        const Rect box = vehicle->boundingBox();
        // Both points must lie in the box; covering just one of them is no collision.
        if (!box.contains(below(walker, collision.upper)) || !box.contains(below(walker, collision.lower))) continue;
        warn();
        walker->setPosition(below(walker, collision.pushBack));
        if (companion) companion->setPosition(below(companion, CompanionPushBack));
    }
}

// One car pushes several times, and the sentence is to be heard to its end.
void RoadSafetyActivityLayer::warn() {
    // exchange sets the flag and returns its old value, so further hits within 3 seconds push the
    // walker but don't restart the sentence.
    if (std::exchange(isWarning, true)) return;
    playAudioFromFile("task_1_wrong_1");
    contentNode->once(WarningSeconds, "warning", [this] { isWarning = false; });
}

}  // namespace WhApp::ActivityCommon
