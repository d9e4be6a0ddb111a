// What each of these games has of the frame: its music, and the reports of a visit that is broken off.
#include "tests/play/Player.h"

using play::Player;

namespace {

// The defaults stand for the plain case: no music to check, no completion on leaving, and one
// GameStart. A row names just what differs.
struct GameFrame {
    std::string game, music;
    bool isEndless = false, reportsGameStart = true;
};

const GameFrame GameFrames[] = {
    {"AlphabetFindingActivityLayer"},
    {"AnimalSlideActivityLayer", "animal_slide/music"},
    {"ChristmasActivityLayer", "christmas_activity/background_music"},
    {"ColorMixActivityLayer"},
    {"EasterEggActivityLayer", "easter_loop"},
    {.game = "ElephantElevatorActivityLayer", .isEndless = true},
    {.game = "GarbageActivityLayer", .music = "garbage_activity/bg", .isEndless = true},
    {.game = "GuessTheWordActivityLayer", .isEndless = true},
    {"HalloweenMonstersActivityLayer", "bg_screen_1_2"},
    {.game = "KangarooActivityLayerV2", .music = "kangaroo_activity_v2/background_music", .reportsGameStart = false},
    {"PizzaActivityLayer"},
    {"PlantsAndAnimalsActivityLayer", "living_nonliving_things/sound_effects/background_music"},
    {"SeasonActivityLayer", "sound_effets/background_music"},
    {.game = "ShapeCatchActivityLayer", .music = "shape_catch_activity/background_music", .isEndless = true},
    {"SpringRideActivityLayer", "game_music_loop"}};

// Counts the reports of one type that carry this page's name. Reports of other pages, or without a
// pageName, are passed over, so the page the child comes from can't disturb the numbers.
int reportedForPage(const Player& child, std::string_view type, const std::string& page) {
    return int(std::ranges::count_if(child.reports(), [&](const play::Report& report) {
        const auto found = report.parameters.find("pageName");
        return report.type == type && found != report.parameters.end() && found->second == page;
    }));
}

class PlaytimeFrame : public testing::TestWithParam<GameFrame> {};

}  // namespace

TEST_P(PlaytimeFrame, LeavingCompletesOnlyAnEndlessGame) {
    play::play([](Player& child) {
        const GameFrame& frame = GetParam();
        child.opensGame(frame.game);
        child.waits(1);
        // A row without music passes unchecked; it doesn't demand silence.
        EXPECT_TRUE(frame.music.empty() || child.isPlaying(frame.music));
        EXPECT_EQ(reportedForPage(child, "ActivityStart", frame.game), 2) << "as it is made, and as it is entered";
        // The flag is compared as a number: true asks for exactly one report, false for none.
        EXPECT_EQ(reportedForPage(child, "GameStart", frame.game), frame.reportsGameStart);
        child.leaves();
        // Leaving an endless game counts as finishing it, which gives one GameComplete and 1 + 1 =
        // 2 ActivityComplete. A game broken off before its end gives none and one.
        EXPECT_EQ(reportedForPage(child, "GameComplete", frame.game), frame.isEndless);
        EXPECT_EQ(reportedForPage(child, "ActivityComplete", frame.game), 1 + frame.isEndless)
            << "every page sends one";
    });
}

// Each row becomes a test of its own, named after its game. The names must therefore be unique and
// hold nothing but letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Games, PlaytimeFrame, testing::ValuesIn(GameFrames),
                         [](const auto& row) { return row.param.game; });
