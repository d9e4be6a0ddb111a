/*
 * Sets up a dog's run over nine hurdles for the base class, with bonuses that hang above its head.
 * The columns of back grass carry the trees and small figures as children, so these travel along
 * with them. Hurdles and bonuses take their heights from runnerHome, so the dog must be in place
 * before either is made. What a bonus does is settled by its row in BonusTable and by the branches
 * of createBonusElement that look for its name.
 */
#include "activities/letter_games/HurdleJumpActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const RunnerSettings rules{
    .game = {.page = {.activity = {.name = "HurdleJumpActivityLayer",
                                   .folder = "activities/dog_quiz/",
                                   .adId = "WHAdId_HurdleJump_Top",
                                   .color = {130, 255, 255, 255},
                                   .music = {"common/music/casual/bensound_buddy.mp3", 0.3f}},
                      .interstitial = OwnPageSettings::AfterAWhile,
                      .topBarColor = "CCF0FF"},
             .instruction = "hurdle_jump_instruction",
             .highScoreKey = "HurdleJumpActivityHighScore"},
    .scoreboard = "HurdleJumpScoreboard",
    .hearts = {.picture = "common/scenes/scene200/rws200_life_enable.png",
               .maxHearts = 7,
               .lives = 5,
               .inset = {100, 50}},
    .running = {"common/scenes/scene200/rws200_dog_walking_frame_{0}.png", {1, 2, 3, 4, 3, 2, 1}},
    .speed = 300,
    .launchPause = {150, 250},
    .overshoot = {10, 100},
    .bonusesInTen = 7,
    .bonusesComeBetween = true};
const OwnPageRow<HurdleJumpActivityLayer> row{rules.game.page.activity.name};

enum Z { SkyZ = 1, SunZ = 4, HillZ = 5, BackGrassZ = 10, RoadZ = 100, HurdleZ = 600, FrontGrassZ = 800 };

constexpr std::string_view Dino = "dino_frame_1";
// A std::array, so that loadBackGround can copy it whole and shuffle the copy. It needs at least
// as many entries as there are columns of back grass, since each column takes one.
constexpr std::array<std::string_view, 6> Decorations{"dog_quiz_bush_1",    "dog_quiz_bush_2", "dog_quiz_bush_3",
                                                      "dog_quiz_butterfly", "dog_quiz_bee",    Dino};
constexpr RunnerSettings::Range TreeX{60, 500}, HurdleLead{50, 180}, BonusLead{20, 60};

constexpr int HurdleCount = 9;
constexpr std::string_view HurdleImages[] = {
    "common/chrome/hurdles/hurdle_set1_x_large/hurdle_set1_x_large_cactus_1.png",
    "common/chrome/hurdles/hurdle_set1_x_large/hurdle_set1_x_large_cactus_2.png",
    "activities/dog_quiz/dog_quiz_log.png"};

struct BonusKind {
    std::string_view name, picture;
    std::string word;  // said after the letter
};
// The names bone, letter_d and donut are matched in createBonusElement. Renamed only here, such a
// row would be treated as a plain letter bonus.
const BonusKind BonusTable[] = {
    {"bone", "common/scenes/scene200/rws200_dog_bone.png", ""},
    {"letter_d", "common/scenes/scene200/rws200_letter_d.png", "alphabet_object_dog"},
    {"donut", "activities/dog_quiz/dog_quiz_donut.png", "word_donut"},
    {"diamond", "common/shapes/shape_set15/shape_set15_xx_large/shape_set15_xx_large_hexagon.png", "shape_diamond"}};
constexpr float BonusAboveHead = 10;

}  // namespace

HurdleJumpActivityLayer::HurdleJumpActivityLayer(const Url& uri) : RunnerActivityLayer(rules, uri) {}

void HurdleJumpActivityLayer::loadBackGround() {
    addPictureInCenter(contentNode, asset("dog_quiz_sky.png"), SkyZ);
    addPicture(contentNode, asset("dog_quiz_sun.png"), onScreen(0.25f, 0.7f), SunZ)->setScale(0.7f);

    auto columnsOf = [this](std::string_view name) {
        const std::string odd = asset("dog_quiz_{0}_1.png", name), even = asset("dog_quiz_{0}_2.png", name);
        return std::vector{odd, even, odd, even};
    };
    // Made before the hills, though drawn over them, because its height is handed on to the hills
    // and the front grass. At a hurdleSpeed of 300 it moves at 150, the hills at 60, the road and
    // front grass at 300.
    const auto grasses = addScenery(columnsOf("grass_back"), 0.5f * hurdleSpeed, BackGrassZ, "backBush");
    const float middle = grasses.front()->position().y;
    addScenery(columnsOf("hill"), 0.2f * hurdleSpeed, HillZ, "mountain", middle);
    addScenery(std::vector(3, asset("dog_quiz_road.png")), hurdleSpeed, RoadZ, "groundPart");
    addScenery(columnsOf("grass_front"), hurdleSpeed, FrontGrassZ, "frontBush", middle);

    auto decorations = Decorations;
    std::ranges::shuffle(decorations, rng());
    // With four columns and six decorations none comes twice and two stay out. The column's
    // number, counted from 1, picks its tree.
    for (std::size_t i = 0; i < grasses.size(); ++i) decorate(grasses[i], int(i) + 1, decorations[i]);
}

// A tree behind the grass, and something small in front of the tree.
void HurdleJumpActivityLayer::decorate(Sprite* grass, int column, std::string_view decoration) {
    const Point foot{TreeX.any(), 0.28f * visibleSize.height};
    const std::string tree = asset("dog_quiz_tree_{0}.png", column);
    // A child with z -1 is drawn behind the grass it belongs to, one with z 1 in front of it. The
    // small thing shares the tree's x, and all but the dinosaur share its height too.
    addPicture(grass, tree, standingOn(foot, tree), -1, "tree");
    if (decoration != Dino) {
        const std::string picture = asset("{0}.png", decoration);
        addPicture(grass, picture, standingOn(foot, picture), 1, "bush");
        return;
    }
    const std::string picture = asset("dinosaur_movement/{0}.png", Dino);
    Sprite* dino = addPicture(grass, picture, standingOn({foot.x, 0.24f * visibleSize.height}, picture), 1, "bush");
    dino->setScale(0.7f);
    dino->setColor(Utilities::parseHexColor("C54A5F"));
    addPictureInCenter(dino, asset("dinosaur_movement/dino_frame_rocks.png"));
}

void HurdleJumpActivityLayer::createAndAddRunnerNode() {
    addRunner(standingOn(onScreen(0.12f, 0.1f), filled(rules.running.pattern, 1)), 0.9f);
}

void HurdleJumpActivityLayer::addHurdles() {
    for (int i = 0; i < HurdleCount; ++i) {
        // Drawn anew for each hurdle, so on a screen 1000 wide they wait spread between 1050 and
        // 1180. With runnerHome.y at 200 they stand at 120.
        const Point start{visibleSize.width + HurdleLead.any(), 0.6f * runnerHome.y};
        addHurdle(addPicture(contentNode, anyOf(HurdleImages), start, HurdleZ));
    }
}

RunnerActivityLayer::Bonus HurdleJumpActivityLayer::createBonusElement() {
    const BonusKind& kind = anyOf(BonusTable);
    // The bonus stands just above the dog: a home at 200 and a height of 120 put the head at 260
    // and the bonus at 270.
    const float head = runnerHome.y + runner->contentSize().height / 2;
    const Point start = standingOn({visibleSize.width + BonusLead.any(), head + BonusAboveHead}, kind.picture);
    Sprite* item = addPicture(contentNode, kind.picture, start, HurdleZ);

    // The bone leaves early, as it alone gives a life, and it barks instead of saying the letter.
    if (kind.name == "bone") return {.node = item, .sound = say("sound_of_dog"), .givesLife = true};
    if (kind.name == "letter_d") item->setColor(Utilities::parseHexColor("66bb6a"));
    if (kind.name == "donut") {  // a copy spins in its place, so that the box to be caught keeps its size
        item->setOpacity(0);
        // Sixty degrees a second, so a full turn takes six seconds.
        addPictureInCenter(item, kind.picture)->run(forever(rotateBy(1, -60)));
    }
    return {.node = item, .sound = sayLetter("d", kind.word)};
}

// The base class goes first, since a film begun earlier might be stopped along with the play.
void HurdleJumpActivityLayer::stopPlaying() {
    RunnerActivityLayer::stopPlaying();
    runner->run(forever(film("common/scenes/scene200/rws200_dog_with_bone_{0}.png", 1, 2, 0.3f)));
}

}  // namespace WhApp::ActivityCommon
