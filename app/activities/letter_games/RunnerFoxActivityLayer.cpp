/*
 * Supplies what is particular to one sideways running game: its settings, scenery, runner, hurdles
 * and bonuses. The base class gets the settings in the constructor and reaches the rest through
 * the overrides. A hurdle is a harmless tree with a solid part hanging in it, and that part's name
 * later tells runnerHit which of them was struck. Bonuses begin at bonusStart_, which
 * createAndAddRunnerNode sets, so it has to run before createBonusElement.
 */
#include "activities/letter_games/RunnerFoxActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const RunnerSettings rules{.game = {.page = {.activity = {.name = "RunnerFoxActivityLayer",
                                                          .folder = "common/scenes/scene201/",
                                                          .adId = "WHAdId_RunnerFox_Top",
                                                          .music = {"common/music/casual/bensound_buddy.mp3", 0.3f}},
                                             .interstitial = OwnPageSettings::AfterAWhile,
                                             .topBarColor = "95875A"},
                                    .instruction = "runner_fox_instruction",
                                    .highScoreKey = "RunnerFoxActivityHighScore"},
                           .scoreboard = "RunnerFoxScoreboard",
                           .hearts = {.picture = "common/scenes/scene201/rws201_life_enable.png",
                                      .maxHearts = 7,
                                      .lives = 5,
                                      .inset = {0, 80}},
                           .running = {"common/scenes/scene201/rws201_fox_running_{0}.png", {1, 2, 3, 2, 1}},
                           .jump = {.endsBlink = true},
                           .speed = 250,
                           .maxSpeed = 550,
                           .overshoot = {150, 250},
                           .bonusesInTen = 5,
                           .bonusOverlap = 3};
const OwnPageRow<RunnerFoxActivityLayer> row{rules.game.page.activity.name};

enum Z { MeadowZ = 1, TreeZ = 300, VineZ = 500, LetterZ = 600, FrontBushZ = 800 };

constexpr int Columns = 4;
constexpr RunnerSettings::Range HurdleLead{150, 280}, BonusLead{160, 200};
constexpr float TreeY = 212;
constexpr Point BeehiveInTree{206, 190}, MangoInTree{166, 190}, GrapesInVine{300, 70};
constexpr float SecondsAfterBonus = 5;

}  // namespace

RunnerFoxActivityLayer::RunnerFoxActivityLayer(const Url& uri) : RunnerActivityLayer(rules, uri) {}

void RunnerFoxActivityLayer::loadBackGround() {
    auto columnsOf = [this](int layer) {
        std::vector<std::string> pictures;
        for (int column = 1; column <= Columns; ++column)
            pictures.push_back(asset("rws201_background_{0}_{1}.png", layer, column));
        return pictures;
    };
    // The meadow goes by at 0.6 of the hurdles' speed and so looks farther off than the bushes.
    // Its height is kept, to lay the bushes along the same line.
    const float middle = addScenery(columnsOf(1), 0.6f * hurdleSpeed, MeadowZ, "Bg").front()->position().y;
    addScenery(columnsOf(2), hurdleSpeed, FrontBushZ, "frontBush", middle);
}

void RunnerFoxActivityLayer::createAndAddRunnerNode() {
    addRunner(standingOn(onScreen(0.25f, 0.02f), filled(rules.running.pattern, 1)), 0.7f);
    // Drawn once, 160 to 200 beyond the right edge, and then used for every bonus.
    bonusStart_ = onScreen(1, 0.78f) + Point{BonusLead.any(), 0};
}

// The trees do no harm, only what hangs in them.
void RunnerFoxActivityLayer::addHurdles() {
    const Point start{visibleSize.width + HurdleLead.any(), TreeY};
    Sprite* tree = addPicture(contentNode, asset("rws201_beehive_tree.png"), start, TreeZ);
    // The tree is the hurdle as a whole; the hive is its child, placed in the tree's own
    // coordinates, and becomes its solidPart.
    addHurdle(tree, addPicture(tree, asset("rws201_beehive_1.png"), BeehiveInTree, 0, "hurdle"));
    // back() is the hurdle just added, so the name has to be set before the mango tree joins the
    // list.
    hurdles.back().solidPart->setName("beehive");
    tree = addPicture(contentNode, asset("rws201_mango_tree_without_mangoes.png"), start, TreeZ);
    addHurdle(tree, addPicture(tree, asset("rws201_mango_1.png"), MangoInTree, 0, "hurdle"));
}

RunnerActivityLayer::Bonus RunnerFoxActivityLayer::createBonusElement() {
    if (!isLifeBonusDue())
        return {.node = addPicture(contentNode, asset("rws201_alphabet_f.png"), bonusStart_, LetterZ),
                .sound = sayLetter("f", "alphabet_object_fox")};
    // The whole vine travels as the bonus, but the prize is only the grapes in it.
    Sprite* vine = addPicture(contentNode, asset("rws201_grape_vine_without_grapes.png"), bonusStart_, VineZ);
    Sprite* grapes = addPicture(vine, asset("rws201_grape_2.png"), GrapesInVine, 0, "grapes");
    return {.node = vine, .prize = grapes, .sound = say("fruit_grapes"), .givesLife = true};
}

// One thing comes at a time.
float RunnerFoxActivityLayer::pauseAfterLaunch(float hurdleFlightSeconds) {
    // A flight of 3.2 seconds gives a pause of 4. Without a flight, as after a bonus, it is 5.
    return hurdleFlightSeconds > 0 ? std::ceil(hurdleFlightSeconds) : SecondsAfterBonus;
}

void RunnerFoxActivityLayer::runnerHit(const Hurdle& hurdle) {
    RunnerActivityLayer::runnerHit(hurdle);
    // The mango has no film. The hive's runs to frame 4 and back, so it ends on the picture it
    // began with.
    if (hurdle.solidPart->name() == "beehive")
        hurdle.solidPart->run(film(asset("rws201_beehive_{0}.png"), {1, 2, 3, 4, 3, 2, 1}, 0.1f));
}

}  // namespace WhApp::ActivityCommon
