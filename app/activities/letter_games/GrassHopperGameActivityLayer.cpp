/*
 * Sets up a walk with two potholes and a supply of bonuses, and leaves the running of the game to
 * the base class. createAndAddRunnerNode also fixes where the bonuses start, so it has to come
 * before createBonusElement; addHurdles reads runnerHome and needs the runner in place as well.
 * Whether a bonus is the letter or food depends on isLifeBonusDue. Reports pass through here too,
 * and the one for Moment::Next goes no further.
 */
#include "activities/letter_games/GrassHopperGameActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const RunnerSettings rules{
    .game = {.page = {.activity = {.name = "GrassHopperGameActivityLayer",
                                   .folder = "common/scenes/scene203/",
                                   .adId = "WHAdId_GrassHopper_Top",
                                   .pageName = "GrassHopperGameActivity",
                                   .startEvent = "GrassHopperActivityStart",
                                   .music = {"common/music/casual/background_cosy.mp3", 1}},
                      .interstitial = OwnPageSettings::AfterAWhile,
                      .topBarColor = "CEE9D8"},
             .instruction = "grasshopper_game_instruction",
             .highScoreKey = "GrassHopperActivityHighScore"},
    .scoreboard = "GrassHopperScoreboard",
    .scoreboardBelowTop = 54,
    .scoreboardTextAt = {0.5f, 0.43f},
    .hearts = {.picture = "common/scenes/scene203/rws203_grasshopper_life.png",
               .maxHearts = 5,
               .lives = 3,
               .scale = 0.7f,
               .foot = 0.85f},
    .running = {"common/scenes/scene203/rws203_grasshopper_walk_{0}.png", {1, 2, 3, 4, 5, 4, 3, 2, 1}},
    .jump = {.seconds = 1.2f, .height = 130, .sound = "effect_jump", .endsBlink = true},
    .speed = 200,
    .maxSpeed = 500,
    .launchPause = {250, 350},
    .overshoot = {80, 120},
    .bonusesInTen = 5,
    .hitOverlap = 25,
    .bonusOverlap = 12};
const OwnPageRow<GrassHopperGameActivityLayer> row{rules.game.page.activity.name};

enum Z { SkyZ = 1, BackBushZ = 10, HoleZ = 300, FoodZ = 500, RimZ = 600, LetterZ = 600, FrontBushZ = 800 };

constexpr int Potholes = 2;
// Distances beyond the right edge: on a screen 1000 wide the potholes wait at an x from 1150 to
// 1280, the bonuses from 1160 to 1200.
constexpr RunnerSettings::Range HurdleLead{150, 280}, BonusLead{160, 200};
constexpr float BonusSlowness = 1.5f;

struct Food {
    std::string_view frames;
    std::string sound;
};
const Food Foods[] = {{"rws203_cherry_{0}.png", "fruit_cherry"}, {"rws203_grain_{0}.png", "effect_crunch"}};

}  // namespace

GrassHopperGameActivityLayer::GrassHopperGameActivityLayer(const Url& uri) : RunnerActivityLayer(rules, uri) {}

// The layers move at 0.4, 0.7 and the whole of hurdleSpeed, which gives depth: at 200 that is 80,
// 140 and 200. The height of the first layer is handed to the other two to line them up.
void GrassHopperGameActivityLayer::loadBackGround() {
    auto columnsOf = [this](int layer) { return std::vector(2, asset("rws203_background_{0}.png", layer)); };
    const float middle = addScenery(columnsOf(1), 0.4f * hurdleSpeed, SkyZ, "Bg").front()->position().y;
    addScenery(columnsOf(2), 0.7f * hurdleSpeed, BackBushZ, "backBush", middle);
    addScenery(columnsOf(3), hurdleSpeed, FrontBushZ, "frontBush", middle);
}

void GrassHopperGameActivityLayer::createAndAddRunnerNode() {
    addRunner(standingOn(onScreen(0.25f, 0.05f), filled(rules.running.pattern, 1)));
    // Drawn once, so every bonus of a game starts from the same point.
    bonusStart_ = onScreen(1, 0.7f) + Point{BonusLead.any(), 0};
}

// The grasshopper walks between the two halves of a pothole.
void GrassHopperGameActivityLayer::addHurdles() {
    const Point start{visibleSize.width + HurdleLead.any(), 0.4f * runnerHome.y};
    for (int number = 1; number <= Potholes; ++number) {
        Sprite* hole = addPicture(contentNode, asset("rws203_pothole_{0}_1.png", number), start, HoleZ);
        Sprite* rim = addPicture(contentNode, asset("rws203_pothole_{0}_2.png", number), start, RimZ,
                                 filled("hurdleBottom_{0}", number));
        addHurdle(hole);
        // Ties the rim to the hole just added, so addHurdle has to come first. Both halves share
        // one start, which keeps the pothole whole.
        hurdles.back().front = rim;
        movingNodes.insert(movingNodes.end(), {hole, rim});
    }
}

RunnerActivityLayer::Bonus GrassHopperGameActivityLayer::createBonusElement() {
    if (!isLifeBonusDue())
        return {.node = addPicture(contentNode, asset("rws203_letter_g.png"), bonusStart_, LetterZ),
                .sound = sayLetter("g", "animal_grasshopper"),
                .slowness = BonusSlowness};
    // The picture is fixed at frame 1, while the farewell leaves the number open for film to fill
    // in from 1 to 4.
    const Food& food = anyOf(Foods);
    return {.node = addPicture(contentNode, asset(food.frames, 1), bonusStart_, FoodZ),
            .sound = say(food.sound),
            .givesLife = true,
            .farewell = film(asset(food.frames), 1, 4, 0.1f),
            .slowness = BonusSlowness};
}

void GrassHopperGameActivityLayer::startJump() {
    // Six frames of 0.2 seconds make 1.2, the length of the jump in rules; if one changes, the
    // other has to follow to stay in step.
    runner->run(film(asset("rws203_grasshopper_jump_{0}.png"), 1, 6, 0.2f));
}

void GrassHopperGameActivityLayer::stopPlaying() {
    RunnerActivityLayer::stopPlaying();
    loopFilm(runner, asset("rws203_grasshopper_headspin_frame_{0}.png"), 1, 12, 0.1f);
}

// Next is answered with two events of its own and skips the base class. Other moments take the
// usual way, and Complete then records one event more.
void GrassHopperGameActivityLayer::report(Moment moment) {
    if (moment == Moment::Next) {  // these two go by the page's whole name
        for (EventType event : {EventType::ActivitySkip, EventType::GameSkipNext})
            reportEvent(event, {{"pageName", activityName}});
        return;
    }
    RunnerActivityLayer::report(moment);
    if (moment == Moment::Complete) recordEvent(EventType::ActivityComplete, "GrassHopperActivityComplete");
}

}  // namespace WhApp::ActivityCommon
