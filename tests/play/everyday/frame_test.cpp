// What each game of the family has of the frame: its music, its banner and the reports of its start.
#include "tests/play/Player.h"

using play::Player;

namespace {

// An empty music means that the game must start without any. hasGameEvents tells which report
// announces the start: GameStart if true, ActivityStart if false.
struct GameFrame {
    std::string game, music;
    bool hasGameEvents = true;
};

// Rows that leave out the last value keep its default, true.
const GameFrame GameFrames[] = {{"FishActivityLayer", "fish_activity/background_music"},
                                {"HutActivityLayer", "", false},
                                {"GingerBreadActivityLayerV2", "music"},
                                {"MyLittleDogActivityLayer", "kids_playing"},
                                {"CarV2ActivityLayer", ""},
                                {"ShapesAndColorsActivityLayer", "shapes_n_color_activity/bg_music", false},
                                {"LivingNonLivingActivityLayer", "living_nonliving_things/sound_effects/background"},
                                {"TrampolineActivityLayer", "pick_n_place_activity/background_music"},
                                {"OceanAnimalsActivityLayer", "octopus_activity/background"},
                                {"PickNPlaceActivityLayer", "pick_n_place_activity/background_music"},
                                {"DoctorActivityLayerV2", "doctor_activity_v2/sound_effect/backgroung_music"}};

class EverydayFrame : public testing::TestWithParam<GameFrame> {};

}  // namespace

TEST_P(EverydayFrame, BeginsWithItsMusicBannerAndReports) {
    play::play([](Player& child) {
        const GameFrame& frame = GetParam();
        child.opensGame(frame.game);
        child.waits(2);
        // heard is compared with whether the row names any music, so a silent game that plays some
        // fails too. The next line asks for the name only if there is one.
        EXPECT_EQ(child.heard("music:"), !frame.music.empty());
        EXPECT_TRUE(frame.music.empty() || child.isPlaying(frame.music));
        EXPECT_EQ(child.reported("showAd", "WHAdId_" + frame.game + "_Top"), 1);
        // The flag counts as 1 or 0 here, so exactly one GameStart is wanted or none at all. The
        // next line wants the reverse of ActivityStart, and no game may send both.
        EXPECT_EQ(child.reported("GameStart"), frame.hasGameEvents);
        EXPECT_EQ(child.reported("ActivityStart", frame.game), !frame.hasGameEvents);
    });
}

// Each case is named after its game, which works because no game stands in the table twice.
INSTANTIATE_TEST_SUITE_P(Games, EverydayFrame, testing::ValuesIn(GameFrames),
                         [](const auto& row) { return row.param.game; });
