// Hears the app in played time: each sound lasts its length in steps, so a story always goes the same way.
// No sound is made unless somebody asks whether it has ended.
#pragma once

#include "engine/audio.h"

#include <string>
#include <vector>

namespace play {

class Ears : public engine::Speaker {
public:
    struct Clip {
        std::uint32_t id = 0;
        std::string path, words;
        bool loops = false;
        float start = 0;
        float pausedFor = 0;
        bool isPaused = false, isStopped = false;
        float stop = 0;
    };
    const std::vector<Clip>& clips() const { return clips_; }
    bool sounds(const Clip& clip) const;  // also while it is paused
    bool wasCutOff(const Clip& clip) const;
    void setTime(float seconds);
    std::vector<std::string> overlaps() const;  // of two voices for more than a moment, in words

    void play(std::uint32_t id, std::string_view path, bool loop) override;
    void stop(std::uint32_t id) override;
    void stopEffects() override;
    void pauseEffects(bool paused) override;
    void pauseMusic(bool paused) override;
    bool isPlaying(std::uint32_t id) const override;

private:
    static float lengthOf(const Clip& clip);
    bool hasEnded(const Clip& clip, float time) const;
    float endOf(const Clip& clip) const;
    void end(Clip& clip);
    std::vector<Clip> clips_;
    float now_ = 0;
};

}  // namespace play
