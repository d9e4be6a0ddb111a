/*
 * Tests what the runner games share, first with a tiny game made here and then with three real
 * ones. Lanes supplies only rules, a score box, a runner and logs; launching, scoring, speed and
 * dodging are left to its base class. Its numbers leave little to chance, so the first test can
 * foretell each launch. The second test checks that the real games hold back their first hit until
 * the opening words are over.
 */
#include "activities/letter_games/RunnerActivityLayer.h"
#include "tests/play/letter_games/Runners.h"

using namespace WhApp;
using namespace play;

namespace {

constexpr std::string_view Log = "activities/dog_quiz/dog_quiz_log.png";

// Launches come at an even pace, since both ends of the pause are 300. The speed has just 200 to
// 204 to move in, so six launches show it going up, down and up again.
const RunnerSettings rules{
    .game = {.page = {.activity = {.name = "Lanes"}}},
    .hearts = {.picture = "common/scenes/scene200/rws200_life_enable.png", .maxHearts = 2, .lives = 2},
    .running = {"common/scenes/scene200/rws200_dog_walking_frame_{0}.png", {1, 2}},
    .way = RunnerSettings::Downwards,
    .speed = 200,
    .maxSpeed = 204,
    .firstLaunchSeconds = 1,
    .launchPause = {300, 300},
    .pointsPerLaunch = 2};

// Logs come down the left one of two lanes.
struct Lanes : RunnerActivityLayer {
    using RunnerActivityLayer::hurdleSpeed;
    explicit Lanes(const Url& uri) : RunnerActivityLayer(rules, uri) {}
    void loadBackGround() override { addPointsBox(contentNode, 0.5f, 20, "000000"); }
    void createAndAddRunnerNode() override {
        // The runner starts in the lane at 150, where the logs come down too, so without a tap it
        // is hit.
        lanes = {{150, 50}, {300, 50}};
        addRunner(lanes.front());
    }
    void addHurdles() override { addHurdle(addPicture(contentNode, Log, {150, 400})); }
    Bonus createBonusElement() override { return {}; }
};

}  // namespace

TEST(Runner, WhereThereAreLanesATapDodgesWhileTheSpeedSweepsAndLaunchesScore) {
    play::play([](Player& child) {
        // Kept in a local so that the borrowed row lasts as long as the story that opens its page.
        const OwnPageRow<Lanes> row{"RushLanesActivityLayer"};  // pages have fixed names; this story borrows one
        child.opens("appprotocol://page?id=ActivityCommon.RushLanesActivityLayer");
        const Lanes* game = child.waitsFor<Lanes>();
        child.taps(Point{250, 200});
        // Must be ignored: if it counted, the runner would turn back into the logs' lane and the
        // two hearts checked below would not last.
        child.taps(Point{250, 200});  // on its way
        // Each launch brings two points, so the text to wait for tells which launch it is: 2 goes
        // with speed 202, 4 with 204, 6 with 202, 8 with 200.
        for (int points = 0; float speed : {202, 204, 202, 200, 200, 202}) {
            const std::string text = std::to_string(points += 2);
            child.waitsUntil([&] { return child.seesText(text); }, "for the next launch");
            EXPECT_EQ(game->hurdleSpeed, speed);
        }
        EXPECT_EQ(heartsSeen(child), 2);

        // Back into the lane of the logs, which now take both hearts and end the game.
        child.taps(Point{250, 200});
        child.waitsFor("replayButton");
        EXPECT_EQ(child.reported("GameComplete"), 1);
    });
}

TEST(Runner, NothingTakesAHeartFromAChildWhoStillListens) {
    const struct {
        std::string game, sound;  // of a hit
    } games[] = {{"Circus", "crash"}, {"RushLanes", "effect_car_horn"}, {"HelicopterGame", "effect_bomb"}};
    for (const auto& [game, sound] : games) {
        SCOPED_TRACE(game);
        play::play([&](Player& child) {
            child.opensGame("ActivityCommon." + game + "ActivityLayer");
            EXPECT_TRUE(child.words().starts_with("Tap to")) << child.words();
            child.waitsForSilence();
            EXPECT_LT(child.seconds(), 4);
            EXPECT_FALSE(child.heard(sound));
            // A hit has to come after all; without this a game that sends no hurdles would pass.
            waitsForAHit(child, sound);
        });
    }
}
