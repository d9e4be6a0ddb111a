#include "desktop/StandInSounds.h"

#include "engine/files.h"

#include <cstring>
#include <fstream>

using namespace desktop;

namespace {

struct Sound {
    std::string file;
    double seconds = 0;
    double loudest = 0;  // 0 to 1
    std::vector<std::int16_t> samples;
};

class StandInSoundsTest : public testing::Test {
protected:
    Sound hear(std::string_view path) {
        Sound sound{sounds.find(path).value_or("")};
        std::ifstream file(sound.file, std::ios::binary);
        std::string bytes(std::istreambuf_iterator<char>(file), {});
        if (bytes.size() < 44 || !bytes.starts_with("RIFF")) return sound;
        std::uint32_t rate;
        std::memcpy(&rate, bytes.data() + 24, 4);
        sound.samples.resize((bytes.size() - 44) / 2);
        std::memcpy(sound.samples.data(), bytes.data() + 44, sound.samples.size() * 2);
        sound.seconds = double(sound.samples.size()) / rate;
        for (int sample : sound.samples) sound.loudest = std::max(sound.loudest, std::abs(sample) / 32768.0);
        return sound;
    }

    StandInSounds sounds{engine::files().writable() + "sounds"};
};

}  // namespace

TEST_F(StandInSoundsTest, EffectsAreShortVoicesTakeTheirTimeAndMusicGoesOn) {
    const struct {
        const char* path;
        double atLeast, atMost;
    } cases[] = {
        {"common/chrome/effects/effect_balloon_pop_1.mp3", 0.03, 0.5},
        {"common/chrome/effects/button_pressed.mp3", 0.03, 0.5},
        {"effects/negative_ding_3.mp3", 0.1, 1},
        {"effects/effect_unheard_of.mp3", 0.1, 2},
        {"common/numbers/number_5.mp3", 0.2, 1.5},
        {"applause_youdid_1.mp3", 0.3, 3},
        {"activities/car_activity/tap_the_water_icon.mp3", 0.8, 5},
        {"activities/season_activity/1_1.mp3", 0.2, 2},
        {"common/music/casual/background_cosy.mp3", 8, 30},
    };
    for (const auto& c : cases) {
        Sound sound = hear(c.path);
        EXPECT_GE(sound.seconds, c.atLeast) << c.path;
        EXPECT_LE(sound.seconds, c.atMost) << c.path;
        EXPECT_GT(sound.loudest, 0.05) << c.path;
        EXPECT_LT(sound.loudest, 1) << c.path << " is cut off";
    }
}

TEST_F(StandInSoundsTest, EveryNumberAndColourSoundsDifferent) {
    std::set<std::string> files;
    for (const char* path : {"number_1.mp3", "number_2.mp3", "number_12.mp3", "number_set3_4.mp3", "color_red.mp3",
                             "color_blue.mp3", "alphabet_a.mp3", "alphabet_b.mp3"})
        files.insert(hear(path).file);
    EXPECT_EQ(files.size(), 8u);
    EXPECT_NE(hear("voice/en/voice_word_star.mp3").file, hear("effects/effect_star.mp3").file);
    EXPECT_EQ(hear("words/number_7.mp3").file, hear("caption/number_7.mp3").file);  // spoken once
}

TEST_F(StandInSoundsTest, MusicEndsWhereItBegins) {
    Sound music = hear("background_home.mp3");
    ASSERT_GT(music.samples.size(), 100u);
    int jump = std::abs(music.samples.back() - music.samples.front());
    EXPECT_LT(jump, 2500);
    EXPECT_NE(music.file, hear("background_quiz.mp3").file);
}
