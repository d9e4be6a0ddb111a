/*
 * Runs a flight on three timers: one moves the obstacles at each step, one looks for collisions,
 * and one ends the flight. Obstacles are never destroyed; one that falls out of sight or is hit
 * goes back above the highest and is used again. A crash clears gameplayState_, which blocks
 * steering until the ship recovers, and takes a life. The last life lost puts another ending in
 * place of the arrival. A null cockpit_ tells delayed steps that the flight is over.
 */
#include "activities/space/GameplayManager.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view ObstaclesKey = "ObstaclesUpdateTickKey", CollisionsKey = "CollisionDetectionTickKey";
constexpr float FallPerStep = 2, GoneBelow = -20, HeardAboveShip = 50;
constexpr float ObstacleGaps[] = {200, 250};
constexpr float CrashSeconds = 2, SecondsAfterLastLife = 3;

}  // namespace

GameplayManager::GameplayManager(std::string destinationPlanet) : destinationPlanet_(std::move(destinationPlanet)) {}

bool GameplayManager::init() {
    // Comes before the rest, because the obstacles and the backdrop are placed by the content
    // height.
    setContentSize(Utilities::getVisibleSize());
    Utilities::countScreen(this);
    // The ticks use the ship and the widgets made further down, so they must not fire before init
    // is done.
    scheduleTicks();
    createBackgroundNodes();
    createNewObstacles();
    createPlanetNode();
    createSpaceship();
    // Has to exist before the controls, widgets and home button, which are added to it so that
    // endFlight can remove them together.
    add(cockpit_ = Node::create(), ControlsZ);
    createControls();
    createWidgets();
    createHomeButton();
    add(Utilities::getTopBarForAdsSafety("14002a"), TopBarZ);
    return true;
}

void GameplayManager::scheduleTicks() {
    everyStep(ObstaclesKey, [this] { obstacleUpdateTick(); });
    // Checked five times a second, not at each step like the movement.
    every(0.2f, CollisionsKey, [this] { detectCollision(); });
    once(FlightSeconds, TimerKey, [this] { onGameplayTimeOver(); });
}

void GameplayManager::unscheduleTicks() {
    for (std::string_view key : {ObstaclesKey, CollisionsKey, TimerKey}) unschedule(key);
}

// --- view

void GameplayManager::createSpaceship() {
    ship_ = make<Spaceship>();
    DomUtils::setSelector(ship_, "gameplay_layer_spaceship");
    ship_->setPosition(Utilities::getWinCenter());
    ship_->reposition();
    add(ship_, ShipZ);
}

void GameplayManager::createNewObstacles() {
    for (int lane = 0; lane < Spaceship::MaxSlotsForMovement; ++lane) {
        auto* obstacle = make<ObstacleObject>();
        // The height of 0 is a stand-by; the x is what counts, since the next line keeps it and
        // works out the height.
        obstacle->setPosition(Spaceship::xOfSlot(lane), 0);
        obstacle->setPosition(getTopOffsetPositionForObstacle(obstacle));
        // Added after it is placed, so each obstacle is measured against the earlier ones. On a
        // screen 320 high the first starts at 320, the second at 520 or 570, and the third 200 or
        // 250 above that.
        obstacles_.push_back(obstacle);
        add(obstacle);
    }
}

void GameplayManager::createControls() {
    constexpr std::string_view Arrow = "SpaceActivity/buttons/spaceship_control_button_left.png";
    const auto addControl = [&](Point at, int step, std::string_view selector) {
        Sprite* control = SpaceActivityBase::createTouchable(Arrow, at, [this, step] { steer(step); });
        // There is one arrow picture, pointing left, and it is mirrored for the step to the right.
        control->setFlippedX(step > 0);
        DomUtils::setSelector(control, selector);
        cockpit_->add(control);
    };
    addControl(SpaceActivityBase::inLeftCorner(Arrow), -1, "gameplay_selector_left_control");
    addControl(SpaceActivityBase::inRightCorner(Arrow), 1, "gameplay_selector_right_control");
}

void GameplayManager::createWidgets() {
    constexpr float Gap = 5;
    cockpit_->add(healthBar_ = make<HealthBar>());
    healthBar_->setPosition(onScreen(1, 1) - Point{Gap, 20 + Utilities::getNavButtonsYOffset()});
    nudge(healthBar_, -0.5f, -0.5f);

    cockpit_->add(starBoard_ = make<StarBoard>());
    // Placed from the health bar's box, so the bar has to be in its final position first.
    starBoard_->setPosition(healthBar_->boundingBox().x - Gap, healthBar_->position().y);
    nudge(starBoard_, -0.5f, 0);

    // One step for each second of the flight, so the indicator is done climbing as the flight time
    // runs out.
    auto* meter = make<DistanceMeter>(FlightSeconds);
    meter->setPosition(onScreen(0, 0.45f) + Point{meter->contentSize().width / 2 + 20, 0});
    meter->setScale(0.8f);
    cockpit_->add(meter);
}

void GameplayManager::createHomeButton() {
    const Point corner = onScreen(0, 1) + Point{10, -15 - Utilities::getNavButtonsYOffset()};
    const auto clicked = [] {
        AudioManager::getInstance()->stopAllSoundEffects();
        SpaceActivityEvent::raiseGameLoad({SpaceActivityEventArgs::PlanetSelection});
    };
    Node* button =
        addButton(cockpit_, SpaceActivityAssetStore::PlanetsButton, corner, 0, "planet_selection_home_button", clicked);
    nudge(button, 0.5f, -0.5f);
}

// --- steering

void GameplayManager::steerTowards(float x) {
    // A tap exactly in line with the ship does nothing.
    if (x != ship_->position().x) steer(x < ship_->position().x ? -1 : 1);
}

void GameplayManager::steer(int step) {
    // Taps keep coming after the flight has ended and while the ship blinks after a crash, and are
    // dropped here.
    if (!gameplayState_) return;
    playSound("SpaceActivity/chrome/button_press_2.mp3");
    ship_->changeSlot(step);
}

// --- obstacles

Point GameplayManager::getTopOffsetPositionForObstacle(const ObstacleObject* obstacle) const {
    float top = 0;
    for (const ObstacleObject* other : obstacles_) top = std::max(top, other->position().y);
    return {obstacle->position().x, std::max(top + anyOf(ObstacleGaps), contentSize().height)};
}

void GameplayManager::recycleObstacle(ObstacleObject* obstacle) {
    obstacle->setPosition(getTopOffsetPositionForObstacle(obstacle));
    obstacle->changeKind();
}

// While inactive the obstacle neither falls nor collides, but it still counts when the highest is
// sought. After a crash it becomes active again; at the end of the flight it stays as it is.
void GameplayManager::disableObstacle(ObstacleObject* obstacle) {
    obstacle->isActive = false;
    obstacle->run(fadeOut(0.1f));
    recycleObstacle(obstacle);
}

void GameplayManager::obstacleUpdateTick() {
    const float heardAt = ship_->position().y + HeardAboveShip;
    for (ObstacleObject* obstacle : obstacles_) {
        if (!obstacle->isActive) continue;
        const Point next = obstacle->position() - Point{0, FallPerStep};
        // True in the one step that crosses the line, so the sound comes once for each pass. With
        // the line at 210, the step from 212 to 210 plays it and the one from 210 to 208 doesn't.
        if (next.y <= heardAt && heardAt < obstacle->position().y)
            playSound("SpaceActivity/chrome/obstacle_passing_1.mp3");
        if (next.y < GoneBelow)
            recycleObstacle(obstacle);
        else
            obstacle->setPosition(next);
    }
}

void GameplayManager::detectCollision() {
    for (ObstacleObject* obstacle : obstacles_) {
        if (!obstacle->isActive || !overlaps(ship_, obstacle)) continue;
        if (obstacle->isCollectable) {
            starBoard_->onStarCollected();
            playSound("effect_sparkle");
            // A caught star leaves the ship at once, so the next check can't count it again.
            recycleObstacle(obstacle);
        } else {
            handleCrashAnimation(obstacle);
            loseLife();
        }
    }
}

void GameplayManager::handleCrashAnimation(ObstacleObject* obstacle) {
    constexpr std::string_view Explosion = "SpaceActivity/spaceship/spaceship_explosion_{0}.png";
    gameplayState_ = false;
    disableObstacle(obstacle);
    ship_->startBlinking();
    addPicture(this, filled(Explosion, 3), ship_->position())
        ->run(sequence(film(Explosion, 1, 3, 0.1f, 2), removeSelf()));
    playSound("SpaceActivity/chrome/explosion_3.mp3");

    const auto recover = [this, obstacle] {
        // This is a delayed action, which unscheduleTicks doesn't stop, so it can run after the
        // flight has ended. The blinking has to stop in that case too, hence its place before the
        // check.
        ship_->stopBlinking();
        if (!cockpit_) return;  // the flight has ended meanwhile
        gameplayState_ = true;
        obstacle->isActive = true;
        obstacle->setOpacity(255);
    };
    run(script({{CrashSeconds, recover}}));
}

void GameplayManager::loseLife() {
    // A crash after the last life must not start the ending timer afresh.
    if (healthBar_->getLivesRemaining() == 0) return;
    healthBar_->recordCrash();
    // In place of the arrival, so that the flight ends only once.
    if (healthBar_->getLivesRemaining() == 0) once(SecondsAfterLastLife, TimerKey, [this] { onUserOutOfLives(); });
}

}  // namespace WhApp::ActivityCommon
