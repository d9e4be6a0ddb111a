/*
 * Flies the helicopter against a clock: loadBackGround starts a timer of playTime seconds, which
 * sets hasWon_ and then calls callComplete. stopPlaying and showReplayButton read that flag to
 * choose the sound and the picture, and to hide the helicopter after a loss.
 * createAndAddRunnerNode fills lanes, from which the obstacles and the fuel can take their
 * heights, so it has to run before addHurdles. Obstacles carry their kind as a tag, which
 * launchHurdle reads at each start.
 */
#include "activities/letter_games/HelicopterGameActivityLayer.h"

#include "controls/interactive/InfiniteParallaxNodeV2.h"

namespace WhApp::ActivityCommon {

namespace {

const RunnerSettings rules{
    .game = {.page = {.activity = {.name = "HelicopterGameActivityLayer",
                                   .folder = "activities/helicopter_activity/",
                                   .adId = "WHAdId_HelicopterGame_Top",
                                   .reports = Reports::Activity,
                                   .pageName = "HelicopterGameActivity",
                                   .startEvent = "HelicopterGameActivityStart",
                                   .music = {"helicopter_hovering", 1},
                                   .replay = spinningReplay("activities/helicopter_activity/chrome/button_replay.png")},
                      .interstitial = OwnPageSettings::AfterAWhile,
                      .topBarColor = "9BCCEC"},
             .instruction = "helicopter_game_instruction"},
    .hearts = {.picture = "activities/helicopter_activity/chrome/heart.png", .maxHearts = 5, .lives = 3, .foot = 0.9f},
    .running = {"activities/helicopter_activity/helicopter_frames/helicopter_frame_{0}.png",
                {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12},
                0.05f},
    .speed = 300,
    .maxSpeed = 600,
    .launchPause = {250, 350},
    .overshoot = {80, 120},
    .bonusesInTen = 3,
    .hitOverlap = 25,
    .bonusOverlap = 45,
    .hitSound = "effect_bomb"};
const OwnPageRow<HelicopterGameActivityLayer> row{rules.game.page.activity.name};

// LostZ lies between the sky and the houses, so the picture of a lost game stands behind the town,
// while WonZ puts the other one in front of everything in this list.
enum Z { SkyZ = 1, LostZ = 90, BuildingZ = 100, TrafficZ = 400, WonZ = 5000 };
enum Obstacle { Cloud = 1, Plane, Drone };

constexpr float playTime = 40;
constexpr int Skies = 4, BlockKinds = 6, MostBlocks = 51;
constexpr float BlockOverlap = 89;
constexpr RunnerSettings::Range Lead{50, 180};
constexpr float ShockSeconds = 0.25f;
constexpr std::string_view FuelCan = "chrome/gallon.png";

}  // namespace

HelicopterGameActivityLayer::HelicopterGameActivityLayer(const Url& uri) : RunnerActivityLayer(rules, uri) {}

void HelicopterGameActivityLayer::loadBackGround() {
    std::vector<std::string> pictures;
    for (int number = 1; number <= Skies; ++number) pictures.push_back(asset("backgrounds/sky_{0}.png", number));
    auto* sky = InfiniteParallaxNodeV2::create(pictures, 1);
    contentNode->add(sky, SkyZ);
    sky->startScrolling();
    createBuildingBlocks();
    once(playTime, "playTimeOver", [this] {
        hasWon_ = true;
        callComplete();
    });
}

// One long row of houses, with the helipad at its end.
void HelicopterGameActivityLayer::createBuildingBlocks() {
    Node* town = Node::create();
    contentNode->add(town, BuildingZ);
    const std::string blocks = asset("building_blocks/building_block_{0}.png");
    const float firstWidth = sizeOf(filled(blocks, 2)).width;
    // A first block 500 wide has its left edge at -270 and its centre at -20. The next one starts
    // a width less BlockOverlap further on, here at 141.
    float left = -0.54f * firstWidth;
    auto addBlock = [&](const std::string& picture) {
        const Size size = sizeOf(picture);
        const Point at = size.center() + Point{left, 0};
        addPicture(town, picture, at, 0, filled("block_{0}", town->children().size() + 1));
        left += size.width - BlockOverlap;
        return at.x;
    };
    float x = addBlock(filled(blocks, 2));
    // The row ends at MostBlocks, or sooner if the blocks are wide: it may grow no longer than
    // about that many blocks as wide as the first.
    for (int count = 0; count < MostBlocks && x < (firstWidth - BlockOverlap) * MostBlocks; ++count)
        x = addBlock(filled(blocks, 1 + randomBelow(BlockKinds)));
    const float length = addBlock(asset("building_blocks/buiding_block_helipad.png")) + firstWidth / 2;
    // At a hurdleSpeed of 300 the town goes 210 a second, so a length of 8400 passes in 40
    // seconds, the same as playTime. The two are not tied together here: other pictures or another
    // number of blocks change the length of this move, but not the moment of winning.
    town->run(moveBy(length / (0.7f * hurdleSpeed), {-length, 0}));
    movingNodes.push_back(town);
}

void HelicopterGameActivityLayer::createAndAddRunnerNode() {
    lanes = {onScreen(0.25f, 0.4f), onScreen(0.25f, 0.7f)};
    addRunner(lanes.front());
    DomUtils::setSelector(runner, "helicopter");
    // The height is drawn once, so the fuel cans of a game all start in the same lane.
    bonusStart_ = {visibleSize.width + Lead.any(), anyOf(lanes).y};
}

// Makes six obstacles, two of each kind. The copies share an x but draw their lanes separately,
// and the shuffle breaks up the order of cloud, plane and drone.
void HelicopterGameActivityLayer::addHurdles() {
    for (Obstacle kind : {Cloud, Plane, Drone}) {
        const float x = visibleSize.width + Lead.any();
        for (int copy = 0; copy < 2; ++copy) {
            addHurdle(addPicture(contentNode, asset("obstacles/obstacle_{0}_frame_1.png", int(kind)),
                                 {x, anyOf(lanes).y}, TrafficZ));
            hurdles.back().node->setTag(kind);
        }
    }
    std::ranges::shuffle(hurdles, rng());
}

RunnerActivityLayer::Bonus HelicopterGameActivityLayer::createBonusElement() {
    return {.node = addPicture(contentNode, asset(FuelCan), bonusStart_, TrafficZ),
            .sound = sayLetter("h", "alphabet_object_helicopter"),
            .givesLife = true};
}

float HelicopterGameActivityLayer::launchHurdle(Hurdle& hurdle) {
    const float seconds = RunnerActivityLayer::launchHurdle(hurdle);
    auto* obstacle = static_cast<Sprite*>(hurdle.node);
    // runnerHit fades out an obstacle that was struck, and it must be seen again on its next
    // flight.
    obstacle->setOpacity(255);
    if (obstacle->tag() != Cloud) play(sequence(wait(0.4f * seconds), noise("drone_passing")));
    if (obstacle->tag() == Drone) loopFilm(obstacle, asset("obstacles/obstacle_3_frame_{0}.png"), 1, 3, 0.3f);
    return seconds;
}

void HelicopterGameActivityLayer::runnerHit(const Hurdle& hurdle) {
    playSound(std::string(rules.hitSound));
    hurdle.node->run(sequence(wait(ShockSeconds), fadeOut(0)));
    const Action bump = film(asset("collision_frames/collision_frame_{0}.png"), {1, 2, 3, 4, 5, 6, 6, 6, 6}, 0.15f);
    // The running film stops first, since both films set the helicopter's picture. The new one
    // takes 0.25 seconds, nine frames of 0.15 and another 0.25, in all 1.85, and then starts the
    // running film again. It is kept in running so that it can be stopped in the same way.
    running.stop();
    running = runner->run(sequence(wait(ShockSeconds), bump, film(rules.running.pattern, 1, 1, ShockSeconds),
                                   call([this] { runningAnimation(); })));
    loseLife();
}

void HelicopterGameActivityLayer::lifeGained() {
    addBurst(contentNode, runner->position(), asset(FuelCan));
}

void HelicopterGameActivityLayer::stopPlaying() {
    RunnerActivityLayer::stopPlaying();
    AudioManager::getInstance()->stopAllBackgroundAudio();
    if (hasWon_) return playSound("effect_clap_1");
    runner->setOpacity(0);
    play(sequence(wait(2), say("effect_loose")));
}

// Below the picture that tells how the flight has ended.
void HelicopterGameActivityLayer::showReplayButton() {
    const std::string picture = asset(hasWon_ ? "chrome/game_won.png" : "chrome/game_lost.png");
    addPictureInCenter(contentNode, picture, hasWon_ ? WonZ : LostZ);
    // Half of both heights brings the button's top to the picture's lower edge. With heights of
    // 300 and 100 the button's centre lies 200 below the middle, and it reaches from 150 to 250.
    const float below = (sizeOf(picture).height + sizeOf(activitySettings.replay.picture).height) / 2;
    addReplayButton(activitySettings.replay, visibleSize.center() - Point{0, below});
}

}  // namespace WhApp::ActivityCommon
