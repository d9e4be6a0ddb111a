/*
 * Keeps a lift running for as long as a passenger's floor is selected. animalsInLift maps each
 * destination to the animal that wants to go there, and onDivClick accepts only floors found in
 * it. The first selection starts a timer that calls moveElevator once per floor; there an animal
 * may leave, and a new one is spawned in its place. stopWhenIdle ends the timer and the music when
 * no selection is left, and the next press starts both again.
 */
#include "activities/playtime/ElephantElevatorActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings liftSettings{.name = "ElephantElevatorActivityLayer",
                                    .folder = "activities/elephant_elevator/",
                                    .color = {143, 196, 201, 255},
                                    .isEndless = true};
const GameRow<ElephantElevatorActivityLayer> row{liftSettings.name};

constexpr int TopFloor = 10;  // nobody wants to go there
constexpr float DoorSpeed = 150, SecondsPerFloor = 1.5f, FadeSeconds = 2;
constexpr std::string_view MoveKey = "moveElevatorScheduleKey", IdleButton = "button_normal_white.png";

struct Animal {
    std::string_view name;
    float x, y;  // shares of the lift's width and of its own height; of the lift's if it flies
    int z;
    Point bubble{1, 1};  // shares of its own size
    bool flies = false;
};
constexpr Animal Animals[] = {{"dragonfly", 0.55f, 0.65f, 10, {1, 1}, true},
                              {"frog", 0.55f, 0.45f, 100},
                              {"kangaroo", 0.4f, 0.45f, 50, {0.5f, 0.7f}},
                              {"lion", 0.7f, 0.4f, 40},
                              {"zebra", 0.55f, 0.5f, 40}};

template <class Name>
std::string soundId(const Name& name) {
    return filled("elephant_elevator_{0}", name);
}

}  // namespace

ElephantElevatorActivityLayer::ElephantElevatorActivityLayer(const Url& uri) : ActivityLayer(liftSettings, uri) {}

void ElephantElevatorActivityLayer::loadView() {
    openDoors();
    Sprite* panel = addPicture(contentNode, asset("button_block.png"), {}, 200, "button_block");
    const float panelWidth = panel->contentSize().width;
    // The panel is placed only now, because its place depends on its width.
    panel->setPosition(panelWidth / 2, visibleSize.height / 2);
    addButtons(panel);

    // The cabin fills what the panel leaves, so that nobody stands behind the panel on a narrow screen.
    const Point middle = visibleSize.center() + Point{panelWidth / 2, 0};
    Sprite* elevator = addPicture(contentNode, asset("elevator_inside.png"), middle, 1, "elevator");
    elevator->setContentSize(visibleSize.width - panelWidth, visibleSize.height);
    nudge(addPicture(elevator, asset("elephant.png"), {}), 0.4f, 0.5f);

    spawnAnimal();
    spawnAnimal();
    play(script({{1.5f, say(soundId("elli_intro"))}, {6, say(soundId("press_to_go"))}}));
}

void ElephantElevatorActivityLayer::openDoors() {
    playAlone(soundId("door_open"));
    const std::string left = asset("lift_door_1.png"), right = asset("lift_door_2.png");
    const float width = sizeOf(left).width;
    const auto addDoor = [this](const std::string& picture, float from, float to) {
        const float middle = visibleSize.height / 2;
        // At 1000 the doors lie above panel and cabin, which loadView builds behind them during
        // the wait of 2 seconds.
        addPicture(contentNode, picture, {from, middle}, 1000)
            ->run(sequence(wait(2), moveTo(std::abs(to - from) / DoorSpeed, {to, middle})));
    };
    // Duration follows from distance, so both doors move at the same speed. A left door 300 wide
    // goes from 150 to -300, which is 450 points or 3 seconds.
    addDoor(left, width / 2, -width);
    addDoor(right, width + sizeOf(right).width / 2, width + visibleSize.width);
}

void ElephantElevatorActivityLayer::addButtons(Node* panel) {
    const Size size = sizeOf(asset(IdleButton));
    for (int floor = 1; floor <= TopFloor; ++floor) {
        const int line = (floor + 1) / 2;
        const Point place{panel->contentSize().width - (floor % 2 ? 0.85f : 2) * size.width,
                          0.9f * size.height * float(line)};
        div* button = addButton(panel, asset(IdleButton), place, 0, {}, [this, floor] { onDivClick(floor); });
        // The floor number names the picture inside the button and not the button, since
        // showButtons looks it up as a sprite to change its texture.
        DomUtils::setSelector(button->children().front(), std::to_string(floor));
        addPictureInCenter(button, asset("{0}.png", floor));
    }
}

void ElephantElevatorActivityLayer::showButtons() {
    for (int floor = 1; floor <= TopFloor; ++floor) {
        std::string_view look = floor == litFloor ? "button_reached_green.png" : IdleButton;
        // A selection outranks the light for the floor just reached.
        if (selectedFloors.contains(floor)) look = "button_selected_red.png";
        sprite(std::to_string(floor))->setTexture(asset(look));
    }
}

// --- passengers

void ElephantElevatorActivityLayer::spawnAnimal() {
    const Animal* animal = &Animals[randomBelow(std::ssize(Animals) - 1)];
    // The pointer is caught by reference, so the loop tests the animal drawn last and not the
    // first one.
    auto isThatOne = [&animal](const auto& entry) { return entry.second.name == animal->name; };
    while (std::ranges::any_of(animalsInLift, isThatOne)) animal = &anyOf(Animals);
    // Must come before the new animal is entered, because the choice leaves out the floors already
    // in animalsInLift.
    const int floor = chooseDestination();

    Node* elevator = node("elevator");
    const std::string picture = asset("{0}.png", animal->name);
    Point place = shareOf(elevator, animal->x, animal->y);
    // An animal on the ground is placed by its own height, so it stands on the floor however tall
    // the cabin is: a lion 300 high has its centre at 120.
    if (!animal->flies) place.y = animal->y * sizeOf(picture).height;
    div* passenger = addButton(elevator, picture, place, animal->z, animal->name, [] {});
    const Point bubble = shareOf(passenger, animal->bubble.x, animal->bubble.y);
    addPicture(passenger, asset("floor_block_bubble.png"), bubble);
    addPicture(passenger, asset("{0}.png", floor), bubble, 0, "wish");
    // The fade is given to each part, picture, bubble and number, and removeAnimalOnFloor goes
    // through the same parts.
    for (const Ref<Node>& part : passenger->children()) letAppear(part, FadeSeconds);
    givenFloors.insert(floor);
    animalsInLift[floor] = {animal->name, passenger};
}

// A floor that is new, or the next one; when there is no such, any. Never the other animal's, which could not leave.
int ElephantElevatorActivityLayer::chooseDestination() const {
    std::vector<int> free, preferred;
    for (int floor = 1; floor < TopFloor; ++floor) {
        if (animalsInLift.contains(floor)) continue;
        // This list cannot be empty: there are nine floors, and the other animal takes up one at
        // most.
        free.push_back(floor);
        // When an animal has just left, moveElevator has already set currentFloor to the floor the
        // lift comes to next. With 3 next, floors 1 to 5 given before and the other animal bound
        // for 5, the choice is among 3, 6, 7, 8 and 9.
        if (floor == currentFloor || !givenFloors.contains(floor)) preferred.push_back(floor);
    }
    return anyOf(preferred.empty() ? free : preferred);
}

void ElephantElevatorActivityLayer::removeAnimalOnFloor() {
    // The node is read before its entry is erased. at() throws without an entry, so a floor may be
    // selected only while an animal is bound for it.
    Node* passenger = animalsInLift.at(currentFloor).node;
    animalsInLift.erase(currentFloor);
    for (const Ref<Node>& part : passenger->children()) {
        // An animal that leaves soon after it came may still be fading in, and that would work
        // against the fade out.
        part->stopActions();
        part->run(fadeOut(FadeSeconds));
    }
    // Half a second longer than the fade, so the animal is out of sight before it is removed.
    after(2.5f, [passenger] { passenger->remove(); });
}

// --- travelling

void ElephantElevatorActivityLayer::onDivClick(int floor) {
    // The number is spoken for each button, also when nobody wants to go there.
    speak(soundId(floor));
    if (!animalsInLift.contains(floor)) return;
    // A second press on a selected floor takes the selection back.
    if (selectedFloors.erase(floor) == 0) selectedFloors.insert(floor);
    showButtons();
    // On a moving lift a press must not start the timer and the music again, but it may have taken
    // back the last selection.
    if (isScheduled(MoveKey)) return stopWhenIdle();
    AudioManager::getInstance()->playBackgroundMusicFromId(soundId("elevator_music"), 1);
    every(SecondsPerFloor, MoveKey, [this] { moveElevator(); });
}

void ElephantElevatorActivityLayer::moveElevator() {
    // currentFloor is the floor this tick arrives at. By the end of the tick it has become the
    // next one, so litFloor keeps the floor that is shown.
    litFloor = currentFloor;
    if (selectedFloors.erase(currentFloor) > 0) {
        playSound(soundId("ting"));  // beside a number that is being said
        // Has to run before currentFloor moves on, since it looks the passenger up by that floor.
        removeAnimalOnFloor();
        // Half a second is shorter than the 1.5 seconds to the next tick, so the new animal
        // chooses its floor before the lift moves again.
        once(0.5f, "spawnAnimalKey", [this] { spawnAnimal(); });
    }
    showButtons();
    const int next = currentFloor + liftDirection;
    if (next < 1 || next > TopFloor)
        liftDirection = -liftDirection;
    else
        currentFloor = next;
    stopWhenIdle();
}

void ElephantElevatorActivityLayer::stopWhenIdle() {
    // Reached after a press as well as after a tick, so it must do nothing while a selection is
    // left.
    if (!selectedFloors.empty()) return;
    AudioManager::getInstance()->stopAllBackgroundAudio();
    unschedule(MoveKey);
}

}  // namespace WhApp::ActivityCommon
