// The flight itself: steering, the things that drift in from the right, and the two ways down.
#include "activities/tales/aeroplane/AeroplaneActivityLayer.h"

#include "controls/dialogs/WhLabel.h"
#include "kit/Holding.h"

namespace WhApp::ActivityCommon {

namespace {

// By `aaGOSchema::Kind`; shapes have no film.
constexpr struct {
    // A pattern whose {0} takes the frame number, counted from 1.
    std::string_view frames;
    int lastFrame;
    float scale;
} Looks[] = {{"activities/aeroplane_activity_v2/fuel/frame_{0}.png", 9, 0.8f},
             {"activities/aeroplane_activity/bird_anim/frame_{0}.png", 8, 0.5f},
             {"activities/aeroplane_activity_v2/health/frame_{0}.png", 9, 0.8f},
             {"activities/aeroplane_activity_v2/round_up/frame_{0}.png", 9, 0.8f},
             {"activities/aeroplane_activity_v2/a_cloud/frame_{0}.png", 7, 0.8f}};

// An object moves 2 units left per step and is dropped only at x = -100, so that it has left the
// screen in full.
constexpr float SpawnSeconds = 4, DriftPerStep = 2, GoneAtX = -100;
constexpr int Lanes = 3, FullestMeter = 8, SteeringTag = 1;
// The limits are tested before a step, not after it: from y = 200 the plane may still climb to
// 215, and from 74 it may still sink to 59.
constexpr float SteeringStep = 15, SteeringSeconds = 0.1f, HighestY = 200, LowestY = 74;
constexpr Color3 LivesColor{45, 55, 110};

// The new selector takes the object out of the "gameObject" queries at once, while it is still
// fading. Without it the next check, 0.1 seconds later, could count the same object again.
void takeAway(Node* object) {
    DomUtils::setSelector(object, "gameObject_done");
    object->run(sequence(fadeOut(0.1f), removeSelf()));
}

}  // namespace

// --- steering

void AeroplaneActivityLayer::loadGameControls() {
    // A non-null controlsBox also marks the flight as running; endFlight tests it and clears it.
    controlsBox = createRow({createSteeringButton("up", 1), createSteeringButton("down", -1)}, 10);
    controlsBox->setPosition(onScreen(1, 0) + Point{-5, 5} + shareOf(controlsBox, -0.5f, 0.5f));
    contentNode->add(controlsBox, 1);
    // The names of both timers are repeated in endFlight, which stops them by name, so they have
    // to be changed together.
    every(SpawnSeconds, "addGameObject", [this] { addGameObject(); });
    every(0.1f, "detectCollision", [this] { detectCollision(); });
    play(sequence(wait(SpawnSeconds), say("aeroplane_activity_instruction")));
}

div* AeroplaneActivityLayer::createSteeringButton(std::string_view name, int direction) {
    Sprite* arrow = Utilities::createSprite(asset("buttons/{0}.png", name));
    div* button = div::create(arrow->contentSize());
    button->addChildInCenter(arrow);
    // Both buttons share heldButton, and movePlane reads it to learn whether a hold is still going
    // on.
    onHold(button, heldButton, [this, direction] { movePlane(direction); });
    return button;
}

// Repeats itself for as long as a button is held: each call moves the plane by 15 over 0.1 seconds
// and books the next call for the end of that move. Clearing heldButton ends the chain at the next
// call.
void AeroplaneActivityLayer::movePlane(int direction) {
    const Point at = plane->position();
    // Only the limit in the direction of travel counts, so a plane that has gone past one edge can
    // still be steered back.
    if (!heldButton || (direction > 0 ? at.y > HighestY : at.y < LowestY)) return;
    plane->run(moveTo(SteeringSeconds, at + Point{0, SteeringStep * direction}), SteeringTag);
    once(SteeringSeconds, "movePlaneCB", [this, direction] { movePlane(direction); });
}

// --- things in the sky

void AeroplaneActivityLayer::addGameObject() {
    // Fuel is drawn for first and apart from the rest: 5 and 10 give a can. It is the one kind
    // that raises the fuel level, so this line governs how long a flight can last.
    if (Utilities::getRandomNumberWithinRange(1, 11) % 5 == 0) return addAnimated(aaGOSchema::Fuel);
    const int lot = Utilities::getRandomNumberWithinRange(1, 40);
    if (lot <= 10) return addAnimated(aaGOSchema::Bird);
    if (lot <= 20) return addAnimated(aaGOSchema::Life);
    if (lot <= 30) return addAnimated(aaGOSchema::Rotate);
    // Lots above 30 go to the lesson, which is virtual: a variant of the game replaces the letter
    // cloud by overriding addLesson alone.
    addLesson();
}

void AeroplaneActivityLayer::addLesson() {
    addAnimated(aaGOSchema::Letter);
}

// The kind is used as an index into Looks, which ends at Letter. A Shape has no entry there and
// must go to spawn directly.
void AeroplaneActivityLayer::addAnimated(aaGOSchema::Kind kind) {
    const auto& look = Looks[kind];
    Sprite* object = spawn(filled(look.frames, 1), {kind});
    object->setScale(look.scale);
    loopFilm(object, look.frames, 1, look.lastFrame, SecondsPerFrame);
}

Sprite* AeroplaneActivityLayer::spawn(const std::string& picture, aaGOSchema record) {
    // The strip begins at the right edge of the screen and covers the heights 40 to 240, divided
    // into three lanes.
    const Rect beyondTheEdge{visibleSize.width, 40, 50, 200};
    const auto spawnPoints = LayoutHelper::getLocationsInGrid(beyondTheEdge, LayoutGrid::Regular, Lanes, 1).cells;
    Sprite* object = addPicture(contentNode, picture, spawnPoints[randomBelow(Lanes)], 0, "gameObject");
    // The record travels with the object, so detectCollision can score a hit without knowing who
    // spawned it.
    DomUtils::setData(object, "objectdata", std::make_shared<aaGOSchema>(std::move(record)));
    object->everyStep("moveGameObjects", [object] {
        displace(object, {-DriftPerStep, 0});
        if (object->position().x <= GoneAtX) object->remove();
    });
    return object;
}

void AeroplaneActivityLayer::detectCollision() {
    for (Node* object : DomUtils::querySelectorAll(contentNode, "gameObject")) {
        const auto* record = DomUtils::getData<aaGOSchema>(object, "objectdata");
        if (!record || !overlaps(object, plane)) continue;
        // Taking the object away comes before scoring, because scoring may end the flight, and
        // endFlight sweeps up whatever still bears the selector. The record can be read
        // afterwards, since the removal waits for the fade.
        takeAway(object);
        updateGameScore(*record);
        playAudioFromId(record->audioId);
    }
}

// Everything except fuel and lives costs one unit of fuel, and a bird costs a life as well. The
// flight ends from here, either through crash or through updateFuelBar.
void AeroplaneActivityLayer::updateGameScore(const aaGOSchema& record) {
    switch (record.kind) {
        case aaGOSchema::Fuel:
            ++fuelLevel;
            break;
        case aaGOSchema::Life:
            ++livesLeft;
            playAudioFromId("effect_coin_collect");
            break;
        case aaGOSchema::Bird:
            --fuelLevel;
            if (--livesLeft < 1)
                crash();
            else
                smokeSprite->run(
                    interlude("activities/aeroplane_activity_v2/smoke/frame_{0}.png", 1, 7, SecondsPerFrame));
            break;
        case aaGOSchema::Rotate:
            --fuelLevel;
            runRotateAnimation();
            break;
        case aaGOSchema::Letter:
            --fuelLevel;
            play(sequence(wait(0.7f), sayLetter("a", "alphabet_object_aeroplane")));
            break;
        case aaGOSchema::Shape:
            --fuelLevel;
            break;
    }
    updateLifeCount();
    updateFuelBar();
}

// The meter has pictures up to 8 while the flight starts with 10, so the first two units used do
// not show: at 9 the picture stays, at 8 it becomes frame_8, and at 0 the plane goes down to land.
void AeroplaneActivityLayer::updateFuelBar() {
    if (fuelLevel <= 0) return moveAeroplaneToLand();
    if (fuelLevel <= FullestMeter) fuelMeter->setTexture(asset("fuel_meter/frame_{0}.png", fuelLevel));
}

void AeroplaneActivityLayer::updateLifeCount() {
    livesCountBox->removeChildren();
    Label* count = WhLabel::createBoldTextLabel(std::to_string(livesLeft), 16);
    count->setColor(LivesColor);
    livesCountBox->addChildInCenter(count);
}

// --- the two ways down

void AeroplaneActivityLayer::crash() {
    plane->setVisible(false);
    // Under contentNode the blast and the parachute are not affected by the hiding of the plane.
    blastSprite->moveOver(contentNode, 0);
    blastSprite->run(interlude("activities/aeroplane_activity_v2/blast/frame_{0}.png", 1, 8, SecondsPerFrame));
    parachuteSprite->moveOver(contentNode, 0);
    // The drop takes 1 second and runs beside the film, whose 23 frames last 2.3 seconds; both fit
    // into the 3 seconds before stopPano.
    parachuteSprite->run(moveTo(1, {parachuteSprite->position().x, 0.25f * parachuteSprite->contentSize().width}));
    parachuteSprite->run(interlude("activities/aeroplane_activity_v2/parachute/frame_{0}.png", 1, 23, SecondsPerFrame));
    endFlight();
}

void AeroplaneActivityLayer::moveAeroplaneToLand() {
    // Ending the flight first stops the steering move, which would otherwise pull against the
    // descent.
    endFlight();
    tiltAndMove(10, {plane->position().x, cruiseY});
}

void AeroplaneActivityLayer::endFlight() {
    if (!controlsBox) return;  // one bird can take the last life and the last of the fuel
    // The member is cleared along with the removal, so a second call returns at the test above.
    std::exchange(controlsBox, nullptr)->remove();
    // A movePlane call may still be booked; with no held button it returns without moving the
    // plane.
    heldButton = nullptr;
    plane->stopActions(SteeringTag);
    unschedule("addGameObject");
    unschedule("detectCollision");
    for (Node* object : DomUtils::querySelectorAll(contentNode, "gameObject")) takeAway(object);
    movePanoBy(FlightHeight);
    once(3, "stopPanoCB", [this] { stopPano(); });
}

}  // namespace WhApp::ActivityCommon
