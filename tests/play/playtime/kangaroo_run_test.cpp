/*
 * Runs the kangaroo through her stages with a simulated child who watches the ground and taps to
 * jump. runsToTheBaby does the playing: it asks shouldJump every few hundredths of a second and
 * returns once the baby is near, leaving the end of the stage to the caller. The stage is kept
 * under LevelKey, going from 0 to 1 and back to 0 as the stages are finished. The test of the
 * falls plays without shouldJump, so that gaps cost hearts.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "KangarooActivityLayerV2";
constexpr const char* LevelKey = "KangarooActivityLayerV2_CurrentGameLevel";
constexpr Point Sky{250, 200};

// A child who taps when the ground ends just ahead, or a block is in the way.
bool shouldJump(Player& child, Node* kangaroo) {
    const Rect box = kangaroo->worldBox();
    bool hasGround = false;
    for (Node* block : child.seesAll("block")) {
        const Rect solid = block->worldBox();
        // Two points 4 ahead of her are probed, one at half her height and one 12 above her feet,
        // so that a low block is noticed too.
        if (solid.contains({box.maxX() + 4, box.midY()}) || solid.contains({box.maxX() + 4, box.minY() + 12}))
            return true;
        // Ground is a block with its middle below her feet that overlaps the 10 units ahead of her
        // own middle. With her middle at 100, a block from 105 to 300 counts and one that ends at
        // 99 doesn't. One such block is enough, hence the or over all of them.
        hasGround |= solid.minX() < box.midX() + 10 && solid.maxX() > box.midX() && solid.midY() < box.minY();
    }
    return !hasGround;
}

// The context is matched by its ending, so what stands before stage_0_complete is left open.
// Reports without a context don't count.
auto timesReported(Player& child, std::string_view type, std::string_view context) {
    return std::ranges::count_if(child.reports(), [&](const play::Report& report) {
        const auto found = report.parameters.find("context");
        return report.type == type && found != report.parameters.end() && found->second.ends_with(context);
    });
}

void runsToTheBaby(Player& child) {
    Node* kangaroo = child.waitsFor("kangaroo");
    const float start = child.seconds();
    bool hasPicture = false;
    // The run fails after 90 seconds, or sooner if the replay button shows that it ended without
    // the baby.
    for (float height = 0; child.seconds() < start + 90 && !child.sees("replayButton");) {
        // She stands if her height changed by less than 0.5 since the last look; the exchange
        // hands back the old height while storing the new one. Tapping is left out while she is in
        // the air.
        const bool isStanding = std::abs(kangaroo->position().y - std::exchange(height, kangaroo->position().y)) < 0.5f;
        if (isStanding && shouldJump(child, kangaroo)) child.taps(Sky);
        child.waits(0.03f);
        if (child.seconds() > start + 9 && !std::exchange(hasPicture, true)) child.takesPicture("on her way");
        Node* baby = child.sees("baby");
        if (baby && baby->position().x - kangaroo->position().x < 100) return child.takesPicture("at her baby");
    }
    child.fails("she didn't reach her baby");
}

TEST(KangarooRun, BothStagesLeadToTheBabyOnEveryScreen) {
    for (Size frame : {play::Wide, play::FourByThree, Size{1620, 768}}) {
        play::play(
            [](Player& child) {
                child.opensGame(Game);
                child.waitsForWords("jump");
                runsToTheBaby(child);
                // Kept as text to be looked for in the second stage: the stars must carry over,
                // and after a replay the count must be 0 again.
                const std::string stars = dynamic_cast<Label*>(child.sees("scoreLabel"))->text();
                EXPECT_NE(stars, "0");
                child.waitsUntilGone("baby");
                EXPECT_EQ(child.stored(LevelKey), "1");
                EXPECT_EQ(timesReported(child, "ActivityComplete", "stage_0_complete"), 1);
                EXPECT_EQ(child.reported("GameComplete"), 0);
                EXPECT_TRUE(child.seesText(stars));
                runsToTheBaby(child);
                child.waitsFor("replayButton");
                EXPECT_EQ(child.stored(LevelKey), "0");
                EXPECT_EQ(timesReported(child, "ActivityComplete", "stage_1_complete"), 1);
                EXPECT_EQ(child.reported("GameComplete"), 1);
                child.taps("replayButton");
                child.waitsUntilGone("baby");
                EXPECT_TRUE(child.seesText("0"));
            },
            frame);
    }
}

TEST(KangarooRun, EachFallCostsOneHeartAndTheStageStays) {
    play::play([](Player& child) {
        child.stores(LevelKey, "1");
        child.opensGame(Game);
        Node* kangaroo = child.waitsFor("kangaroo");
        // The inner loop ends when a heart goes or when the baby comes in sight, and the assertion
        // tells the two apart. Moving less than 1 in 0.2 seconds means that she is stuck.
        for (std::size_t hearts = 3; hearts > 0; --hearts) {
            // She is only helped when a block has stopped her.
            for (float x = 0; child.seesAll("heart").size() == hearts && !child.sees("baby"); child.waits(0.2f))
                if (std::abs(kangaroo->position().x - std::exchange(x, kangaroo->position().x)) < 1) child.taps(Sky);
            ASSERT_EQ(child.seesAll("heart").size(), hearts - 1);
            EXPECT_TRUE(child.heard("kangaroo_fall"));
        }
        child.waitsFor("replayButton");
        EXPECT_EQ(child.stored(LevelKey), "1");
        EXPECT_EQ(timesReported(child, "gameFailed", "stage_1_fail"), 1);
        child.leaves();
    });
}

TEST(KangarooRun, AStoredStageThatDoesNotExistIsTheFirst) {
    play::play([](Player& child) {
        // The stages are 0 and 1. Ending with 1 stored shows that stage 0 was played, as finishing
        // stage 1 would store 0.
        child.stores(LevelKey, "7");
        child.opensGame(Game);
        runsToTheBaby(child);
        child.waitsUntilGone("baby");
        EXPECT_EQ(child.stored(LevelKey), "1");
    });
}

}  // namespace
