/*
 * Keeps a runner in place while scenery, hurdles and bonuses move past it. Launches form a chain:
 * `moveHurdle()` sends off a hurdle or a bonus, adjusts the speed and schedules its own next call.
 * Taps start a jump or a change of lanes, and a repeating check looks for overlaps with hurdles
 * first and bonuses second. Hurdles are reused, each returning to its start after a flight,
 * whereas a bonus is made for one flight and then removed. `movingNodes` gathers what has to stop
 * when play ends.
 */
#include "activities/letter_games/RunnerActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view asset_scoreboard = "common/scenes/scene200/rws200_scoreboard.png";
constexpr int RunnerZ = 500;
constexpr int PointsPerJump = 3, PointsPerBonus = 5;
constexpr int LifeBonusesInTen = 6;
constexpr float SpeedStep = 2;
constexpr float LaneChangeSeconds = 0.4f, ComingDownSeconds = 0.3f;

}  // namespace

float RunnerSettings::Range::any() const {
    return anyBetween(from, below);
}

// `hurdleSpeed` is taken from the parameter because `rules_` is declared later and isn't
// initialised yet at that point.
RunnerActivityLayer::RunnerActivityLayer(const RunnerSettings& rules, const Url& uri)
    : LetterGameActivityLayer(rules.game, uri), hurdleSpeed(rules.speed), rules_(rules) {}

// --- the view

void RunnerActivityLayer::loadView() {
    loadBackGround();
    // Has to set `runner`, since the animation started next runs on it.
    createAndAddRunnerNode();
    runningAnimation();
    addHurdles();
    // `moveHurdle()` takes an index modulo the number of hurdles, so there has to be at least one.
    if (hurdles.empty()) return giveUp("it has no hurdles");
    addChromeElements();

    onTapAnywhere([this](const Touch&) {
        // A tap during a jump or a change of lanes is dropped, not saved up.
        if (dodging_.isDone()) lanes.empty() ? jumpRunner() : shiftLane();
    });
    every(rules_.checkSeconds, "hurdle_check", [this] {
        detectHurdleCollision();
        if (!isComplete()) detectBonusCollection();
    });
    if (rules_.firstLaunchSeconds > 0) scheduleHurdleMove(rules_.firstLaunchSeconds);
}

void RunnerActivityLayer::addChromeElements() {
    if (!rules_.scoreboard.empty())
        addDigitBoard({.selector = rules_.scoreboard, .picture = asset_scoreboard, .textAt = rules_.scoreboardTextAt},
                      onScreen(1, 1) - Point{0, rules_.scoreboardBelowTop}, {1, 1});
    addHearts(rules_.hearts);
}

std::vector<Sprite*> RunnerActivityLayer::addScenery(const std::vector<std::string>& pictures, float speed, int z,
                                                     std::string_view selector, float line) {
    const Size size = sizeOf(pictures.front());
    const bool isRow = rules_.way == rules_.Leftwards;
    const Point step = isRow ? Point{size.width, 0} : Point{0, size.height};
    // One step before the first visible place. Three pictures 400 wide start at 200, 600 and 1000;
    // each glides to -200, just out of sight, and comes again at 1000, right behind the one then
    // at 600.
    Point first = size.center() - step;
    if (line > 0) (isRow ? first.y : first.x) = line;
    const Point last = first + step * float(pictures.size());
    // Each reaches a little under its neighbours, so that rounding never opens a gap between them.
    const float stretch = 1 + 1 / std::max(step.length(), 1.f);

    std::vector<Sprite*> parts;
    for (const std::string& picture : pictures) {
        Sprite* part = addPicture(contentNode, picture, first + step * float(parts.size() + 1), z, selector);
        isRow ? part->setScaleX(stretch) : part->setScaleY(stretch);
        moveBgPart(part, first, last, speed);
        parts.push_back(part);
    }
    return parts;
}

void RunnerActivityLayer::moveBgPart(Node* part, Point first, Point last, float speed, const Action& comesAgain) {
    glideForever(part, last, first, speed, comesAgain);
    movingNodes.push_back(part);
}

void RunnerActivityLayer::addRunner(Point home, float scale) {
    runnerHome = home;
    runner = addPicture(contentNode, filled(rules_.running.pattern, 1), home, RunnerZ, "runner");
    runner->setScale(scale);
    movingNodes.push_back(runner);
}

void RunnerActivityLayer::runningAnimation() {
    // Stops the earlier film first, so that two of them never change the picture at the same time.
    running.stop();
    running = runner->run(forever(film(rules_.running.pattern, rules_.running.frames, rules_.running.secondsPerFrame)));
}

void RunnerActivityLayer::addHurdle(Node* node, Node* solidPart) {
    // The list may move its elements when it grows, and `launchHurdle()` keeps a reference to one
    // of them. All hurdles therefore have to be added before the first launch.
    hurdles.push_back({.node = node, .solidPart = solidPart ? solidPart : node});
    DomUtils::setSelector(node, filled("hurdle_{0}", hurdles.size()));
}

// --- what comes at the runner

void RunnerActivityLayer::scheduleHurdleMove(float seconds) {
    once(seconds, "hurdleKey", [this] { moveHurdle(); });
}

void RunnerActivityLayer::moveHurdle() {
    addPoints(rules_.pointsPerLaunch);
    // With `bonusesInTen` at 3, the draws 0, 1 and 2 give a bonus, which is 30 percent of
    // launches. Where bonuses come between, one still in flight rules out another.
    const bool isBonus = randomBelow(10) < rules_.bonusesInTen && (bonuses_.empty() || !rules_.bonusesComeBetween);
    float flightSeconds = 0;
    if (isBonus)
        showBonusElement();
    else if (hurdles[hurdleIndex_].flight.isDone())  // on a very wide screen it may still be under way
        flightSeconds = launchHurdle(hurdles[hurdleIndex_]);
    // A hurdle still under way loses its turn too. The index stands still just for a bonus that
    // comes between, so the same hurdle is next.
    if (!isBonus || !rules_.bonusesComeBetween) hurdleIndex_ = (hurdleIndex_ + 1) % hurdles.size();
    changeHurdleSpeed();
    scheduleHurdleMove(pauseAfterLaunch(flightSeconds));
}

float RunnerActivityLayer::pauseAfterLaunch(float) {
    // The range is in hundredths, so 150 gives 1.5 seconds.
    return rules_.launchPause.any() / 100;
}

Action RunnerActivityLayer::flightOf(const Node* node, float slowness) const {
    const Point from = node->position(), half = node->boundingBox().size().center();
    // The flight goes at least half the node's own size past the edge, so that no part remains in
    // view: with an overshoot of 50 and a node 160 wide it ends at -80.
    const float beyond = rules_.overshoot.any();
    const Point to = rules_.way == rules_.Leftwards ? Point{-std::max(beyond, half.x), from.y}
                                                    : Point{from.x, -std::max(beyond, half.y)};
    // From 800 to -80 at 400 points a second takes 2.2 seconds, and twice that with a slowness of
    // 2. The duration is fixed here, so a later change of speed doesn't touch a flight under way.
    // The speed must not be 0.
    return moveTo(slowness * from.distanceTo(to) / hurdleSpeed, to);
}

float RunnerActivityLayer::launchHurdle(Hurdle& hurdle) {
    const Action flight = flightOf(hurdle.node);
    const Action thereAndBack = sequence(flight, place(hurdle.node->position()));
    // The hurdle can hit again once it is back at its start. The front part gets the same absolute
    // places, so it has to share the node's position.
    hurdle.flight = hurdle.node->run(sequence(thereAndBack, call([&hurdle] { hurdle.hasHit = false; })));
    if (hurdle.front) hurdle.front->run(thereAndBack);
    return flight.duration();
}

bool RunnerActivityLayer::isLifeBonusDue() const {
    return isHeartMissing() && randomBelow(10) < LifeBonusesInTen;
}

void RunnerActivityLayer::showBonusElement() {
    // A game with `bonusesInTen` above 0 has to override `createBonusElement()`, as the default
    // one has no node to fly.
    const Bonus& bonus = bonuses_.emplace_back(createBonusElement());
    DomUtils::setSelector(bonus.node, "bonusElement");
    const Action forget = callWithNode([this](Node* node) { forgetBonus(node); });
    // The entry is forgotten before the node is removed, so `bonuses_` keeps no pointer to a
    // removed node.
    bonus.node->run(sequence(flightOf(bonus.node, bonus.slowness), forget, removeSelf()));
}

void RunnerActivityLayer::forgetBonus(const Node* node) {
    std::erase_if(bonuses_, [node](const Bonus& bonus) { return bonus.node == node; });
}

void RunnerActivityLayer::changeHurdleSpeed() {
    // Without a higher maximum the speed stays constant. With 300 and 304 it goes 302, 304, 302,
    // 300, rests at 300 for one launch while the direction turns, and rises again.
    if (rules_.maxSpeed <= rules_.speed) return;
    if (hurdleSpeed >= rules_.maxSpeed) speedRising_ = false;
    if (speedRising_)
        hurdleSpeed += SpeedStep;
    else if (hurdleSpeed > rules_.speed)
        hurdleSpeed -= SpeedStep;
    else
        speedRising_ = true;
}

// --- touches

void RunnerActivityLayer::jumpRunner() {
    running.stop();
    if (rules_.jump.endsBlink) {
        // Stopping a blink halfway could leave the runner hidden, so the opacity is restored with
        // it.
        runner->stopActions();
        runner->setOpacity(255);
    }
    playSound(std::string(rules_.jump.sound));
    startJump();
    dodging_ = runner->run(
        sequence(jumpTo(rules_.jump.seconds, runnerHome, rules_.jump.height, 1), call([this] { runningAnimation(); })));
    addPoints(PointsPerJump);
}

void RunnerActivityLayer::shiftLane() {
    // Goes round: with three lanes the index runs 0, 1, 2 and then 0 again.
    laneIndex_ = (laneIndex_ + 1) % lanes.size();
    dodging_ = runner->run(moveTo(LaneChangeSeconds, lanes[laneIndex_]));
}

// --- meetings

void RunnerActivityLayer::detectHurdleCollision() {
    for (Hurdle& hurdle : hurdles) {
        if (hurdle.hasHit || isComplete()) return;  // until it has gone, the hurdles after it do no harm
        if (DomUtils::spriteSrcOverlapPercentage(runner, hurdle.solidPart) < rules_.hitOverlap) continue;
        // Marked even when the hit is spared. Otherwise the same hurdle could still take a life if
        // the telling ended while it overlapped the runner.
        hurdle.hasHit = true;
        if (isTaskTold) runnerHit(hurdle);  // who still listens is spared
    }
}

void RunnerActivityLayer::runnerHit(const Hurdle&) {
    playSound(std::string(rules_.hitSound));
    addBurst(contentNode, runner->position());
    runner->run(blinkAfterHit());
    loseLife();
}

void RunnerActivityLayer::detectBonusCollection() {
    // Finds the first bonus that overlaps enough, so one check collects at most one; another has
    // to wait for the next check.
    const auto caught = std::ranges::find_if(bonuses_, [this](const Bonus& bonus) {
        return DomUtils::spriteSrcOverlapPercentage(runner, bonus.prize ? bonus.prize : bonus.node) >
               rules_.bonusOverlap;
    });
    if (caught == bonuses_.end()) return;
    play(caught->sound);
    addPoints(PointsPerBonus);
    if (caught->givesLife && gainLife()) lifeGained();
    // Cancels the rest of the flight, including its clean-up. That is why the node gets a new
    // removal here and the entry is erased by hand.
    caught->node->stopActions();
    caught->node->run(sequence(caught->farewell, removeSelf()));
    // Has to come last, because erasing makes `caught` invalid. The bonus can't be collected a
    // second time during its farewell.
    bonuses_.erase(caught);
}

// --- the end

void RunnerActivityLayer::stopPlaying() {
    // The runner is in this list too, so a jump may stop in mid-air, along with the call that
    // would restart the running film.
    for (Node* node : movingNodes) node->stopActions();
    runner->setOpacity(255);
    // Brings a jumper back to the ground. With lanes there is no jump to undo, and the runner
    // stays where it is.
    if (lanes.empty()) runner->run(moveTo(ComingDownSeconds, runnerHome));
}

}  // namespace WhApp::ActivityCommon
