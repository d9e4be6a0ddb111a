/*
 * Plays the dog's hurdle race with a child who watches the road, reacts late and jumps. One helper
 * waits for the next thing and returns its picture, the other jumps, and the tests keep their own
 * tally of score and hearts to compare with the screen. Losing, replaying, a killed app and ten
 * minutes of play are covered too. Each look at the road has to be followed by a jump or a wait,
 * or the same thing is seen twice.
 */
#include "tests/play/letter_games/LetterGames.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.HurdleJumpActivityLayer";
constexpr const char* HighScore = "HurdleJumpActivityHighScore";
constexpr Point Anywhere{250, 150};

// Waits until something is as near as a child lets it come, and answers its picture.
std::string watchesTheRoad(Player& child) {
    // Only things between 225 and 255 ahead of the dog count. With the dog at 100, something at
    // 340 is seen, while something at 320 is already too near to be answered.
    constexpr float Near = 255, TooNear = 225;
    const float dog = child.sees("runner")->position().x;
    Nodes coming;
    child.waitsUntil(
        [&] {
            coming = child.seesAll([dog](Node* node) {
                const float distance = node->position().x - dog;
                return node->z() == 600 && distance > TooNear && distance < Near;
            });
            return !coming.empty();
        },
        "for a hurdle or a bonus");
    return child.pictureOf(coming.front());
}

// Late by up to a fifth of a second more, as it happens.
void jumps(Player& child) {
    // The whole seconds played decide the delay, so it varies yet repeats from run to run: in
    // second 13 it is 3 times 0.05, or 0.15 more.
    child.waits(ReactionSeconds + 0.05f * float(int(child.seconds()) % 5));
    child.taps(Anywhere);
    child.waits(0.75f);
}

}  // namespace

TEST(HurdleJump, AChildWhoJumpsInTimeKeepsTheHeartsAndCatchesEveryKindOfBonus) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("the dog jumps");
        EXPECT_TRUE(child.seesText("Hi-Score: 0"));
        EXPECT_EQ(heartsSeen(child), 5);
        child.takesPicture("the start");

        std::map<std::string, std::string> toCatch{
            {"bone", "Woof"}, {"letter_d", "dog"}, {"donut", "donut"}, {"hexagon", "diamond"}};
        // The full list is kept because toCatch shrinks, and bonuses caught a second time must
        // still be known as bonuses.
        const auto bonuses = toCatch;
        int score = 0, hearts = 5, hurdles = 0;
        // Goes on until each kind has been caught and at least ten hurdles were met, whichever
        // takes longer.
        while (!toCatch.empty() || hurdles < 10) {
            const std::string thing = watchesTheRoad(child);
            const auto bonus =
                std::ranges::find_if(bonuses, [&](auto& b) { return thing.find(b.first) != thing.npos; });
            // The condition also does the counting. A hurdle raises the count and is pictured if
            // it is one of the first two; a bonus is struck off, and erase returns 1 only the
            // first time.
            if (bonus == bonuses.end() ? hurdles++ < 2 : toCatch.erase(bonus->first)) child.takesPicture("it comes");
            jumps(child);
            score += bonus == bonuses.end() ? 3 : 3 + 5;
            // Only a bone gives a heart, and never beyond 7: from 5, three bones make 6, 7 and 7.
            if (bonus != bonuses.end() && bonus->first == "bone") hearts = std::min(hearts + 1, 7);
            ASSERT_EQ(scoreSeen(child), score) << thing;
            ASSERT_EQ(heartsSeen(child), hearts) << thing;
        }
        child.waits(2);
        for (const auto& [picture, word] : bonuses) EXPECT_NE(child.allWords().rfind(word), std::string::npos) << word;
        child.leaves();
        EXPECT_EQ(child.stored(HighScore), std::to_string(score));
    });
}

TEST(HurdleJump, AChildWhoOnlyWatchesLosesAndCanPlayAgain) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.taps(Anywhere);
        // The second tap must not count as a jump; the high score of 3 further down allows for
        // just one.
        child.taps(Anywhere);  // in the air
        child.waitsForSound("effect_drop", 120);
        child.takesPicture("a hit");
        child.waits(1.1f);
        EXPECT_EQ(heartsSeen(child), 4);

        child.waitsFor("replayButton", 300);
        child.waits(1.1f);
        child.takesPicture("the end");
        EXPECT_EQ(heartsSeen(child), 0);
        EXPECT_EQ(child.stored(HighScore), "3");
        Node* road = child.sees("groundPart");
        const Point stopped = road->position();
        // After the end a tap beside the button must neither move the road nor add to the score.
        child.taps(Point{150, 220});
        child.waits(1);
        EXPECT_EQ(road->position(), stopped);
        EXPECT_EQ(scoreSeen(child), 3);
        EXPECT_TRUE(child.seesPicture("dog_with_bone"));

        child.taps("replayButton");
        child.waitsUntil([&] { return child.seesText("Hi-Score: 3"); }, "for the high score");
        EXPECT_EQ(heartsSeen(child), 5);
        child.taps("homeButtonSp");
        child.waits(0.5f);
        // The first game was lost and replayed, the second left by the home button, so each of
        // these is due exactly once over both games.
        for (const char* event :
             {"ActivityComplete", "GameComplete", "ActivityReplay", "GameReplay", "ActivityQuit", "GameQuit"})
            EXPECT_EQ(child.reported(event), 1) << event;
        EXPECT_EQ(child.reported("GameStart"), 2);
        EXPECT_EQ(child.stored(HighScore), "3");
    });
}

TEST(HurdleJump, TheHighScoreSurvivesAKillInMidPlay) {
    Tablet tablet;
    tablet.play([](Player& child) {
        child.opensGame(Game);
        child.taps(Anywhere);
        child.killsTheApp();
    });
    // The same tablet plays again, so what was stored before the kill is still there. The score
    // must have been saved during play, as no ending was reached.
    tablet.play([](Player& child) {
        child.opensGame(Game);
        EXPECT_TRUE(child.seesText("Hi-Score: 3"));
    });
}

TEST(HurdleJump, TenMinutesLeaveNoSeamAndNoPileOfNodes) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        const std::size_t atFirst = child.nodeCount();
        while (child.seconds() < 600) {
            // Donuts are let go by. The half second in place of a jump gives them time to leave
            // the watched stretch, so they are not met again.
            if (watchesTheRoad(child).find("donut") == std::string::npos)
                jumps(child);  // those fly past
            else
                child.waits(0.5f);
            for (const char* strip : {"mountain", "backBush", "groundPart", "frontBush"})
                ASSERT_TRUE(spansTheScreen(child, strip)) << strip << " after " << child.seconds();
        }
        EXPECT_FALSE(child.sees("replayButton"));
        EXPECT_LE(child.nodeCount(), atFirst + 4);  // a bonus and the ads
    });
}
