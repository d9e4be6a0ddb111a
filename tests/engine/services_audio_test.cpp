/*
 * Plays real and missing sounds through the one audio() that all these tests share, and checks
 * ids, history, music and the loss of the device. Files are loaded in the background in the order
 * asked for, so a test waits with waitFor() until a missing file has failed or a sound has ended.
 * Tests that need to hear something are skipped where there is no sound device.
 */
#include "engine/audio.h"
#include "engine/files.h"
#include "tests/support/http_server.h"

#include <SDL.h>

#include <future>
#include <set>

using namespace engine;

namespace {

// A second of silence.
std::string wave() {
    // WAV numbers are little-endian, so the lowest byte comes first.
    const auto number = [](std::uint32_t value, int bytes) {
        std::string text;
        for (int i = 0; i < bytes; ++i) text += char(value >> (8 * i));
        return text;
    };
    // Samples of 8 bits are unsigned, which puts silence at 128 and not at 0.
    const std::string sound(8000, char(128));
    // The first size leaves out its own 8 bytes: a header of 44 and 8000 samples make 8044 - 8 =
    // 8036. The format is PCM with one channel, 8000 samples a second and one byte each.
    return "RIFF" + number(36 + 8000, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) + number(8000, 4) +
           number(8000, 4) + number(1, 2) + number(8, 2) + "data" + number(8000, 4) + sound;
}

class AudioTest : public ::testing::Test {
protected:
    AudioTest() {
        files().write(file_, wave());
        // Drops what earlier tests asked for.
        audio().takeHistory();
    }
    ~AudioTest() override {
        audio().stopEffects();
        audio().stopMusic();
        files().remove(file_);
    }
    const std::string file_ = files().writable() + "silence.wav";
};

TEST_F(AudioTest, idsAreNeverUsedTwice) {
    std::set<std::uint32_t> ids;
    for (int i = 0; i < 1100; ++i) {
        ids.insert(audio().playEffect("no_such_sound.mp3"));
        if (i % 100 == 0) audio().stopEffects();
    }
    EXPECT_EQ(ids.size(), 1100u);
    // 0 stands for no sound and 1000 is never given out either; 1100 requests take a count from 1
    // past it.
    EXPECT_FALSE(ids.count(0));
    EXPECT_FALSE(ids.count(1000));
}

TEST_F(AudioTest, remembersWhatWasAskedFor) {
    audio().playEffect("a.mp3");
    audio().playMusic("b.mp3");
    EXPECT_THAT(audio().takeHistory(), ::testing::ElementsAre("effect:a.mp3", "music:b.mp3"));
    EXPECT_TRUE(audio().takeHistory().empty());
}

TEST_F(AudioTest, playsManyAtOnceAndStopsOneAlone) {
    std::vector<std::uint32_t> ids;
    for (int i = 0; i < 70; ++i) ids.push_back(audio().playEffect(file_, true));
    audio().stopEffect(ids[3]);
    audio().preload(file_);
    EXPECT_FALSE(audio().isPlaying(ids[3]));
    if (!audio().isPlaying(ids[4])) GTEST_SKIP() << "no sound device";
    const std::uint32_t missing = audio().playEffect("no_such_sound.mp3");
    EXPECT_TRUE(waitFor([&] { return !audio().isPlaying(missing); }));  // by then the others are loaded
    for (std::size_t i = 4; i < ids.size(); ++i) EXPECT_TRUE(audio().isPlaying(ids[i])) << i;
    // Stopped before its file was sure to be loaded, it must not start once loading is done.
    EXPECT_FALSE(audio().isPlaying(ids[3]));
    audio().stopEffects();
    EXPECT_FALSE(audio().isPlaying(ids[4]));
    EXPECT_FALSE(audio().isPlaying(0));
}

TEST_F(AudioTest, anEffectAlsoPlaysWhileItsFileIsTheMusic) {
    std::promise<void> asked;
    // The missing effect makes the loader ask here and wait, so that the music and the effect of
    // the same file are both queued before either is loaded. A shared_future can be copied, and so
    // can the lambda that holds it.
    files().setStandIn([file = asked.get_future().share()](std::string_view) {
        file.wait();  // until then all that follows waits, too
        return std::nullopt;
    });
    const std::string tune = files().writable() + "tune.wav";
    files().write(tune, wave());
    audio().playEffect("no_such_sound.mp3");
    audio().playMusic(tune);
    const std::uint32_t effect = audio().playEffect(tune);
    asked.set_value();
    EXPECT_TRUE(waitFor([&] { return !audio().isPlaying(effect); }));
    files().setStandIn(nullptr);
    files().remove(tune);
}

TEST_F(AudioTest, takesWhateverDeviceThereIsOnceItsOwnHasGone) {
    const auto isHeard = [this] {  // without a device a sound doesn't come to its end
        const std::uint32_t effect = audio().playEffect(file_);
        return audio().isPlaying(effect) && waitFor([&] { return !audio().isPlaying(effect); });
    };
    if (!isHeard()) GTEST_SKIP() << "no sound device";
    // Quitting audio would otherwise take the event queue along, which SDL starts together with
    // it.
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    const std::string driver = SDL_GetCurrentAudioDriver();
    for (const bool isThereAnother : {true, false}) {
        audio().playMusic(file_);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        // No driver is called "none", so opening a device fails. With another device the music
        // goes on by itself; without one it is forgotten and has to be asked for again.
        setenv("SDL_AUDIODRIVER", isThereAnother ? driver.c_str() : "none", true);
        SDL_Event event{};
        event.adevice = {.type = SDL_AUDIODEVICEREMOVED, .which = 2};
        SDL_PushEvent(&event);
        if (!isThereAnother) {
            EXPECT_TRUE(waitFor([] { return audio().music().empty(); })) << "nobody would begin it anew";
            EXPECT_FALSE(isHeard());
            setenv("SDL_AUDIODRIVER", driver.c_str(), true);
            audio().playMusic(file_);
        }
        EXPECT_TRUE(waitFor(isHeard));
        EXPECT_EQ(audio().music(), file_);
    }
}

TEST_F(AudioTest, oneMusicTrackAtATime) {
    audio().playMusic("no_such_music.mp3");
    // The new track counts at once, and the failure of the one before must not clear it.
    audio().playMusic(file_);
    audio().pauseMusic();
    EXPECT_EQ(audio().music(), file_);
    audio().stopMusic();
    EXPECT_EQ(audio().music(), "");
    audio().playMusic("no_such_music.mp3");
    EXPECT_TRUE(waitFor([] { return audio().music().empty(); }));
}

}  // namespace
