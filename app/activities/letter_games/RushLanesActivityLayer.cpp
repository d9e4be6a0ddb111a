/*
 * Lays out a road seen from above, with trees, lane markings, cars and bonuses that come down
 * towards a runner at the lower edge. The base class gets the rules, which turn the way downwards,
 * and calls the overrides to fill the page. createAndAddRunnerNode sets the two lanes, and
 * anyStart picks one of them for a car or a bonus, so the lanes have to be there before addHurdles
 * or createBonusElement is called.
 */
#include "activities/letter_games/RushLanesActivityLayer.h"

#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::ActivityCommon {

namespace {

const RunnerSettings rules{
    .game = {.page = {.activity = {.name = "RushLanesActivityLayer",
                                   .folder = "common/chrome/quiz/",
                                   .adId = "WHAdId_RushLanes_Top",
                                   .music = {"common/music/casual/bensound_jazzyfrenchy.mp3", 0.3f}},
                      .interstitial = OwnPageSettings::AfterAWhile,
                      .topBarColor = "3A7A00"},
             .instruction = "rush_lanes_instruction",
             .highScoreKey = "RushLanesActivityHighScore"},
    .scoreboard = "RushLanesScoreboard",
    .hearts = {.picture = "common/scenes/scene200/rws200_life_enable.png",
               .maxHearts = 7,
               .lives = 7,
               .scale = 0.8f,
               .fadeOutSeconds = 0.3f,
               .inset = {0, 80}},
    .running = {"common/chrome/quiz/walking_elephant_{0}.png", {1, 2, 1}},
    .way = RunnerSettings::Downwards,
    .speed = 200,
    .maxSpeed = 500,
    .firstLaunchSeconds = 1,
    .launchPause = {120, 200},
    .overshoot = {10, 100},
    .pointsPerLaunch = 2,
    .bonusesInTen = 1,
    .checkSeconds = 0.1f,
    .bonusOverlap = 5,
    .hitSound = "effect_car_horn"};
const OwnPageRow<RushLanesActivityLayer> row{rules.game.page.activity.name};

enum Z { GrassZ = 1, RoadZ = 2, TreeZ = 10, MarkingZ = 100, TrafficZ = 400 };

constexpr std::string_view CarSet = "car_set1_x_large";
constexpr RunnerSettings::Range Lead{50, 180}, TreeTenths{4, 10};
constexpr int TreeRows = 5;
constexpr float ElephantScale = 0.5f;

}  // namespace

RushLanesActivityLayer::RushLanesActivityLayer(const Url& uri) : RunnerActivityLayer(rules, uri) {}

void RushLanesActivityLayer::loadBackGround() {
    addPictureInCenter(contentNode, "common/backgrounds/background_fullbleed/background_lime_green.png", GrassZ);
    addPictureInCenter(contentNode, "common/backgrounds/background_fullbleed/background_road_top_view2.png", RoadZ);
    addTrees();
    const std::string marking = asset("road_devider.png");
    // The way is downwards, so the line the markings keep to is an x, the middle of the screen,
    // where a sideways game gives a y.
    addScenery({marking, marking}, hurdleSpeed, MarkingZ, "groundPart", visibleSize.width / 2);
}

// A row on either side of the road, with one place more than trees: there they come in again.
void RushLanesActivityLayer::addTrees() {
    const std::string picture = asset("tree_top_view.png");
    const Size size = sizeOf(picture);
    // On a screen 1000 high with trees 100 high, a step is 1200 / 6 = 200. The trees then stand at
    // 0, 200, 400, 600 and 800, and the sixth place is at 1000.
    const Point step{0, (visibleSize.height + 2 * size.height) / (TreeRows + 1)};
    for (float x : {0.25f * visibleSize.width, 0.69f * visibleSize.width + size.width / 2}) {
        const Point first{x, step.y / 2 - size.height};
        for (int place = 0; place < TreeRows; ++place) {
            Sprite* tree = addPicture(contentNode, picture, first + step * float(place), TreeZ, "sideTree");
            tree->setScale(TreeTenths.any() / 10);
            // All trees share one speed, which keeps them a step apart.
            moveBgPart(tree, first, first + step * float(TreeRows), 0.7f * hurdleSpeed);
        }
    }
}

void RushLanesActivityLayer::createAndAddRunnerNode() {
    // Half the scaled height puts the elephant's lower end on the edge of the screen: a picture
    // 300 high stands at y = 75.
    const float y = ElephantScale * sizeOf(filled(rules.running.pattern, 1)).height / 2;
    lanes = {{0.4f * visibleSize.width, y}, {0.6f * visibleSize.width, y}};
    addRunner(lanes.front(), ElephantScale);
    bonusStart_ = anyStart();
}

Point RushLanesActivityLayer::anyStart() const {
    // Only the x of a lane is used; its y is that of the runner.
    return {anyOf(lanes).x, visibleSize.height + Lead.any()};
}

void RushLanesActivityLayer::addHurdles() {
    const auto* set = RealWorldObjectMetaInfoStore::getInstance()->getSet(CarSet);
    // Without the set no hurdle is added.
    if (!set) return;
    auto cars = set->objectList;
    // cars is a copy of the list, so shuffling it leaves the store's own order alone.
    std::ranges::shuffle(cars, rng());
    for (const auto* car : cars) addHurdle(addPicture(contentNode, car->imageUri, anyStart(), TrafficZ));
}

RunnerActivityLayer::Bonus RushLanesActivityLayer::createBonusElement() {
    if (isLifeBonusDue()) {
        const std::string picture = asset("sugarcane.png");
        Sprite* cane = addPicture(contentNode, picture, bonusStart_, TrafficZ);
        // The second picture sits with its middle on the top of the first and makes the cane half
        // as long again: 200 high becomes 300.
        addPicture(cane, picture, shareOf(cane, 0.5f, 1));
        return {.node = cane, .sound = say("sound_of_elephant"), .givesLife = true};
    }
    Sprite* letter =
        addPicture(contentNode, "common/alphabets/alphabet_set1/alphabet_set1_e.png", bonusStart_, TrafficZ);
    letter->setColor(Utilities::parseHexColor("66bb6a"));
    letter->setScale(0.9f);
    return {.node = letter, .sound = sayLetter("e", "alphabet_object_elephant")};
}

}  // namespace WhApp::ActivityCommon
