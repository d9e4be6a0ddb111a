/*
 * Plays the monkey game by taps and waits, and checks the bananas, the monkey's position and the
 * sounds. Every story begins with hearsTheRhyme, which opens the game; fetchesBanana then adds a
 * banana by a tap timed to the tiger's walk, and reachesTheSleepingTiger joins the two until the
 * tiger lies asleep. From there one test creeps on to the mother and the replay, and another lets
 * the tiger wake with the monkey halfway. The third stays in the first part and has the monkey
 * caught. The helpers keep no state between calls but read it from the Player.
 */
#include "tests/play/Player.h"

#include <algorithm>

using namespace engine;
using play::Player;

namespace {

constexpr Point Anywhere{200, 150};

// Signed, so that with no banana before, "before - 1" is -1 and doesn't wrap round.
long bananas(Player& child) {
    return std::ssize(child.seesPictures("banana_status.png"));
}

// Counts what is playing at this moment: 0 means that the squeaking has stopped, 2 that it was
// started twice.
long squeaks(Player& child) {
    return std::ranges::count_if(child.playing(), [](const std::string& path) { return path.ends_with("squeak.mp3"); });
}

// One second after the tap the monkey has to be above 210, and the rhyme has to be over when the
// bananas are asked for. It returns at "then tap", when the child has been told what to do.
void hearsTheRhyme(Player& child) {
    child.opensGame("MonkeyActivityLayer");
    child.waits(7);
    child.takesPicture("the rhyme");
    child.taps(Anywhere);
    child.waits(1);
    EXPECT_GT(child.sees("monkey")->position().y, 210);
    child.waitsForWords("five bananas");
    EXPECT_FALSE(child.isPlaying("rhyme"));
    child.waitsForWords("then tap");
}

// When the tiger walks to the right and is this far to the right of the tree.
void tapsWithTigerAt(Player& child, float distance) {
    Node *tiger = child.waitsFor("tiger"), *monkey = child.sees("monkey");
    const auto isBeyond = [&] { return tiger->position().x > monkey->position().x + distance; };
    child.waitsUntil([&] { return monkey->position().y > 210; }, "the monkey at the top");
    // The tiger must first be short of the mark. If it were beyond it already, the next wait would
    // end at once and the tap would come at some unknown distance.
    child.waitsUntil([&] { return !isBeyond(); }, "the tiger to come");
    child.waitsUntil(isBeyond, "the tiger to pass");
    child.taps(Anywhere);
}

void fetchesBanana(Player& child) {
    const long before = bananas(child);
    tapsWithTigerAt(child, 0);
    child.waitsUntil([&] { return bananas(child) > before; }, "one more banana", 7);
}

void reachesTheSleepingTiger(Player& child) {
    hearsTheRhyme(child);
    for (int banana = 0; banana < 5; ++banana) {
        fetchesBanana(child);
        if (banana == 2) child.takesPicture("three bananas");
    }
    child.waitsForPicture("tiger_sleep/5");
}

// Hides whenever the tiger stirs, until the applause.
void creepsPast(Player& child) {
    const auto isThrough = [&] { return child.heardId("monkey_activity_scene_2_cartoon_monkey_applause"); };
    for (int round = 0; round < 6; ++round) {
        // The applause may start during either wait, so it ends both; otherwise a monkey that is
        // already through would wait for a tiger that needn't stir again.
        child.waitsUntil([&] { return isThrough() || child.seesPicture("tiger_sleep/5"); }, "the tiger to sleep");
        child.waitsUntil([&] { return isThrough() || child.seesPicture("tiger_sleep/3"); }, "the tiger to stir");
        if (isThrough()) return;
        child.taps(Anywhere);
        child.waits(2);
        if (isThrough()) return;
        EXPECT_TRUE(child.sees("monkey_eye"));
        if (round == 0) child.takesPicture("it hides");
        child.waitsForPicture("tiger_sleep/2");
        EXPECT_FALSE(child.heard("buzzer"));
        child.taps(Anywhere);
    }
    child.fails("the monkey never gets past the tiger");
}

}  // namespace

TEST(MonkeyActivityLayer, ItFetchesFiveBananasCreepsPastTheTigerAndGoesHome) {
    play::playOnBothFrames([](Player& child) {
        reachesTheSleepingTiger(child);
        child.takesPicture("it creeps");
        creepsPast(child);
        child.taps(Anywhere);  // doesn't stop it any more
        child.waitsFor("mom_monkey", 8);
        child.waits(3);
        child.takesPicture("with its mother");
        child.waitsFor("replayButton");
        EXPECT_EQ(squeaks(child), 0);
        child.taps("replayButton");
        child.waitsForPicture("rhym_box/1");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
    });
}

TEST(MonkeyActivityLayer, ACatchCostsABananaAndTheMonkeyCanAlwaysGoOn) {
    const auto story = [](Player& child) {
        hearsTheRhyme(child);
        fetchesBanana(child);
        Node* monkey = child.sees("monkey");
        // The tiger is back as the monkey comes down, as it grabs, and as it carries.
        for (float distance : {180, 130, 95}) {
            SCOPED_TRACE(distance);
            // The banana fetched before the loop gives the first round one to lose, and the fetch
            // at the end of a round provides for the next.
            const long before = bananas(child);
            tapsWithTigerAt(child, distance);
            child.waitsForSound("buzzer", 4);
            child.waits(1.5f);
            EXPECT_EQ(bananas(child), before - 1);
            EXPECT_LT(child.sees("falling_banana")->position().y, 60);
            child.waitsUntil([&] { return monkey->position().y > 210.5f; }, "the monkey at the top");
            child.taps(Anywhere);  // perhaps before it is free again
            child.waits(7);
            fetchesBanana(child);
        }
        child.leaves();
    };
    play::play(story, play::FourByThree);
}

TEST(MonkeyActivityLayer, TheWakingTigerSendsItBackEvenAfterTwoQuickTaps) {
    play::play([](Player& child) {
        reachesTheSleepingTiger(child);
        Node* monkey = child.sees("monkey");
        const float midway = monkey->position().x;
        // Two taps in a row leave one squeak, not two. As nothing hides the monkey afterwards, the
        // buzzer follows, and a second later it is to the left of where it started.
        child.taps(Anywhere);
        child.taps(Anywhere);
        child.waits(1);
        EXPECT_EQ(squeaks(child), 1);
        child.waitsForSound("buzzer");
        child.waits(1);
        EXPECT_LT(monkey->position().x, midway);

        child.waitsForPicture("tiger_sleep/4");
        // Here the same two taps leave it hidden, with its eye showing and without a squeak.
        child.taps(Anywhere);
        child.taps(Anywhere);
        child.waits(1);
        EXPECT_TRUE(child.sees("monkey_eye"));
        EXPECT_EQ(squeaks(child), 0);
        child.taps(Anywhere);
        child.waits(1);
        child.leaves();
    });
}
