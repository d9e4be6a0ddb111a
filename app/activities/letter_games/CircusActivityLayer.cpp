/*
 * Runs one page as two acts and picks the rules of the act in the constructor. scoreAfterRings
 * carries the state between them: empty means the rings, a score means the tightrope. A timer
 * started in loadView sets isStageCleared_ before it calls callComplete, so that showReplayButton
 * can tell a win from a loss. After the rings are won, replayActivity stores the score and the
 * tightrope follows by itself. On the tightrope, won or lost, the replay button leads back out.
 */
#include "activities/letter_games/CircusActivityLayer.h"

#include "common/AppManager.h"
#include "common/EndsWithApp.h"
#include "controls/dialogs/WhLabel.h"
#include "services/ConfigurationBase.h"

namespace WhApp::ActivityCommon {

namespace {

const RunnerSettings ringRules{
    .game = {.page = {.activity = {.name = "CircusActivityLayer",
                                   .folder = "activities/lion_activity/",
                                   .adId = "WHAdId_LionCircus_Top",
                                   .reports = Reports::Activity,
                                   .pageName = "CircusActivity",
                                   .music = {"activities/lion_circus_activity/circus_background.mp3", 0.4f},
                                   .replay = spinningReplay("activities/road_crossing_activity/button_replay.png")}},
             .instruction = "circus_rings_instruction",
             .highScoreKey = "CircusActivityLayerHighScore",
             .replayShift = {0, 0.5f}},
    .running = {"activities/lion_activity/lion/lion_{0}.png", {0, 1, 2, 3, 4, 5, 6}},
    .jump = {.seconds = 1.2f, .height = 50, .sound = "activities/lion_circus_activity/jump.mp3"},
    .firstLaunchSeconds = 0,
    .checkSeconds = 0.1f,
    .hitOverlap = 48,
    .hitSound = "activities/lion_circus_activity/crash.mp3"};

// A copy of the ring rules with a few values changed, so the name, the high score key and the
// sounds are shared by both acts. It must stand below ringRules, since objects in one file are
// initialised from top to bottom.
const RunnerSettings ropeRules = [] {
    RunnerSettings rules = ringRules;
    rules.game.instruction = "circus_rope_instruction";
    rules.speed = 150;
    rules.firstLaunchSeconds = 3;
    rules.hitOverlap = 25;
    rules.launchPause = {300, 301};
    rules.overshoot = {40, 120};
    return rules;
}();
const OwnPageRow<CircusActivityLayer> row{ringRules.game.page.activity.name};

// The halves of a ring take BehindLionZ and BeforeLionZ, so LionZ has to stay between them for the
// lion to pass through.
enum Z { TentZ = 1, BehindLionZ = 10, MouseZ = 15, LionZ = 20, BeforeLionZ = 30, LifeBoardZ = 500, BannerZ = 550 };

constexpr float RingSeconds = 30, RopeSeconds = 50, ApplauseSeconds = 3;
constexpr float ScrollSpeed = 100;
constexpr float RopeHeight = 0.3f;  // of the screen's
constexpr int LastRingFrame = 21, RopeParts = 5, Mice = 3;
constexpr RunnerSettings::Range MouseLead{0, 80};

auto& scoreAfterRings = endsWithApp(std::optional<int>());  // handed to the page of the tightrope

}  // namespace

// The base class and isTightrope_ both read scoreAfterRings before the body empties it. With 12
// stored, the page takes ropeRules and starts at 12; a stored 0 opens the tightrope too. A page
// opened later finds it empty and starts with the rings.
CircusActivityLayer::CircusActivityLayer(const Url& uri)
    : RunnerActivityLayer(scoreAfterRings ? ropeRules : ringRules, uri), isTightrope_(scoreAfterRings.has_value()) {
    currentScore = std::exchange(scoreAfterRings, std::nullopt).value_or(0);
}

// --- the view

void CircusActivityLayer::loadView() {
    RunnerActivityLayer::loadView();
    if (isTightrope_ && config()->hasActivityFullscreenAdSupport()) ads->createInterstitialAd();  // for the show's end
    once(isTightrope_ ? RopeSeconds : RingSeconds, "scheduleCompleteCallBack", [this] {
        isStageCleared_ = true;
        callComplete();
    });
}

void CircusActivityLayer::loadBackGround() {
    addScenery(std::vector(2, asset("backgroud.png")), ScrollSpeed, TentZ, "backgroundPart");
    if (isTightrope_) createRope();
}

// The parts stand five sixths of a width apart, so neighbours overlap by a sixth and leave no gap.
// A part 600 wide gives a step of 500, and the five start at -750, -250, 250, 750 and 1250 from
// the middle of the screen.
void CircusActivityLayer::createRope() {
    const Size size = sizeOf(asset("rope.png"));
    const Point step{size.width * RopeParts / (RopeParts + 1), 0};
    const Point first = standingOn(onScreen(0.5f, RopeHeight), asset("rope.png")) - step * (RopeParts / 2.f);
    for (int place = 1; place <= RopeParts; ++place) {
        Sprite* part = addPicture(contentNode, asset("rope.png"), first + step * float(place), BehindLionZ, "ropePart");
        moveBgPart(part, first, first + step * float(RopeParts), ScrollSpeed);
    }
}

void CircusActivityLayer::createAndAddRunnerNode() {
    addRunner(isTightrope_ ? standingOn(onScreen(0.1f, RopeHeight), asset("lion/lion_0.png")) : onScreen(0.1f, 0.25f));
    runner->setZ(LionZ);
}

void CircusActivityLayer::addHurdles() {
    isTightrope_ ? createMice() : createFireRings();
}

// Two rings go round and round. The lion passes between their halves, and only the lower edge hurts.
void CircusActivityLayer::createFireRings() {
    const std::string left = asset("ring/ring_left/left_ring_{0}.png"),
                      right = asset("ring/ring_right/ring_right_{0}.png");
    // The loop begins a sixth of the screen's width beyond the left edge and is two steps long, so
    // the rings start at 7/6 and 1/2 of the width, half a loop apart.
    const Point first = standingOn(onScreen(-1.f / 6, 0.19f), filled(left, 0)), step = onScreen(2.f / 3, 0);
    for (float place : {2.f, 1.f}) {
        // The size is read before push_back, so it is the index of the ring now being made. An
        // index stays right while the list grows, but the list must not be reordered later.
        // Clearing hasHit lets the same ring hurt the lion again.
        const Action rearm = call([this, index = hurdles.size()] { hurdles[index].hasHit = false; });
        auto addHalf = [&](const std::string& frames, int z, std::string_view selector) {
            Sprite* half = addPicture(contentNode, filled(frames, 0), first + step * place, z, selector);
            loopFilm(half, frames, 0, LastRingFrame, 0.1f);
            moveBgPart(half, first, first + step * 2, ScrollSpeed, rearm);
            return half;
        };
        addHalf(right, BeforeLionZ, "rightPart");
        Sprite* ring = addHalf(left, BehindLionZ, "leftPart");
        // As a child of the left half it moves along with the ring. For a ring of 200 by 300 it
        // measures 160 by 60 and starts 20 in from the side.
        Node* lowerEdge = Node::create();
        lowerEdge->setContentSize(0.8f * ring->contentSize().width, 0.2f * ring->contentSize().height);
        lowerEdge->setPosition(shareOf(ring, 0.1f, 0));
        ring->add(lowerEdge, 0, "collisionNode");
        hurdles.push_back({.node = ring, .solidPart = lowerEdge});
    }
}

void CircusActivityLayer::createMice() {
    const Size size = sizeOf(asset("mouse.png"));
    const Point start = onScreen(1, RopeHeight) + Point{size.width, 0.8f * size.height};
    for (int count = 0; count < Mice; ++count) {
        Sprite* mouse = addPicture(contentNode, asset("mouse.png"), start, MouseZ);
        addHurdle(mouse);
        movingNodes.push_back(mouse);
    }
}

void CircusActivityLayer::addChromeElements() {
    const std::string board = asset("scoreboard.png");
    addDigitBoard(
        {.picture = board, .textAt = {0.5f, 0.3f}, .textColor = "ffffff", .digitColor = "ffffff", .digitCount = 3},
        onScreen(1, 1) - Point{0, Utilities::getNavButtonsYOffset() + 1.2f * sizeOf(board).height}, {1, 0.5f});

    const Size size = sizeOf(asset("life_board.png"));
    const Point inset{0.72f * size.width, size.height / 2 + Utilities::getNavButtonsYOffset()};
    Sprite* lifeBoard = addPicture(contentNode, asset("life_board.png"), onScreen(1, 1) - inset, LifeBoardZ);
    const Point iconAt = shareOf(lifeBoard, 0.1f, 0.5f) + Point{sizeOf(asset("lion_icon.png")).width / 2, 0};
    nudge(addLifeCounter({.icon = asset("lion_icon.png"), .lives = 5, .color = "fbff00"}, lifeBoard, iconAt,
                         shareOf(lifeBoard, 0.9f, 0.5f)),
          -1, 0);
}

// --- the show

float CircusActivityLayer::launchHurdle(Hurdle& mouse) {
    const float x = visibleSize.width + mouse.node->contentSize().width + MouseLead.any();
    mouse.node->setPosition(x, mouse.node->position().y);
    return RunnerActivityLayer::launchHurdle(mouse);
}

void CircusActivityLayer::startJump() {
    runner->setTexture(asset("lion_jump.png"));
}

void CircusActivityLayer::runnerHit(const Hurdle&) {
    playSound(std::string(ringRules.hitSound));
    runner->run(blinkAfterHit());
    loseLife();
}

// --- the end

void CircusActivityLayer::stopPlaying() {
    RunnerActivityLayer::stopPlaying();
    endVisitClock();
    runner->setTexture(asset("lion/lion_0.png"));
}

// A lost act goes straight to the usual button. A won one has three seconds of applause first;
// then the rings lead on with no button, while the tightrope reports the end and shows it.
void CircusActivityLayer::showReplayButton() {
    if (!isStageCleared_) return RunnerActivityLayer::showReplayButton();
    showSuccessfullEffect();
    if (isTightrope_) ads->makeInterstitialDue();
    after(ApplauseSeconds, [this] {
        if (!isTightrope_) return replayActivity();
        report(Moment::Complete);  // of the whole show, after that of the act
        RunnerActivityLayer::showReplayButton();
    });
}

void CircusActivityLayer::showSuccessfullEffect() {
    Sprite* banner = addPictureInCenter(contentNode, asset("level_up.png"), BannerZ);
    letAppear(banner, 2);
    addShower(banner, asset("lion_icon.png"), {.z = 1})->setPosition(onScreen(0.3f, 1));
    play(sequence(wait(0.7f), sayLetter("l", "animal_lion")));
}

// After the tightrope the show is over, won or lost.
void CircusActivityLayer::replayActivity() {
    if (isTightrope_) return navigateBackCallback();
    // Without this the page would open with the rings again, as it does after a lost first act.
    if (isStageCleared_) scoreAfterRings = currentScore;
    RunnerActivityLayer::replayActivity();
}

}  // namespace WhApp::ActivityCommon
