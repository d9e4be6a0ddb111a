// Effects, any number at once, and one music track. Files are loaded on a thread of their own, so that
// no step waits for them. A missing file is a log line.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// For tests: takes the place of the sound device, and decides how long each sound lasts.
class Speaker {
public:
    static constexpr std::uint32_t Music = 0;  // its id
    virtual ~Speaker() = default;
    virtual void play(std::uint32_t id, std::string_view path, bool loop) = 0;
    virtual void stop(std::uint32_t id) = 0;
    virtual void stopEffects() = 0;
    virtual void pauseEffects(bool paused) = 0;
    virtual void pauseMusic(bool paused) = 0;
    virtual bool isPlaying(std::uint32_t id) const = 0;
};

class Audio {
public:
    // --- effects: each has an id that is never used twice, never 0 (nothing plays) and never 1000
    std::uint32_t playEffect(std::string_view path, bool loop = false, float volume = 1);
    void stopEffect(std::uint32_t id);
    void stopEffects();
    void pauseEffects();
    void resumeEffects();
    void setEffectsVolume(float volume);  // 0 to 1, of running effects too
    float effectsVolume() const;
    bool isPlaying(std::uint32_t id) const;  // also while it loads or is paused
    void preload(std::string_view path);

    // --- music
    void playMusic(std::string_view path, bool loop = true);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    void setMusicVolume(float volume);
    float musicVolume() const;
    std::string music() const;  // the path that plays or is paused; empty when stopped

    // For tests: what was asked for since the last call, as "effect:PATH" and "music:PATH".
    std::vector<std::string> takeHistory();
    // For tests, before the first sound: no device is opened and no file is loaded.
    static void useSpeaker(Speaker* speaker);

private:
    friend Audio& audio();
    Audio();
    ~Audio();
    struct State;
    State* state_;
};
Audio& audio();

}  // namespace engine
