/*
 * Keeps a list of the sounds that were started and works out, from the clock that setTime moves,
 * which of them still sound, have ended or were stopped early. Playing adds a clip at the current
 * time, and stopping or pausing marks clips already in the list. Clips stay there after their end,
 * because wasCutOff and overlaps look back on them.
 */
#include "tests/play/player/Ears.h"

#include "desktop/Hearing.h"

namespace play {

float Ears::lengthOf(const Clip& clip) {
    static std::map<std::string, double> lengths;
    // The lengths are shared by all Ears and looked up once for each path.
    const auto [length, isNew] = lengths.try_emplace(clip.path);
    if (isNew) length->second = desktop::secondsOfSound(clip.path);
    return float(length->second);
}

bool Ears::hasEnded(const Clip& clip, float time) const {
    return !clip.loops && time - clip.start - clip.pausedFor >= lengthOf(clip);
}

float Ears::endOf(const Clip& clip) const {
    // A clip ends at its stop or at its full length, whichever is earlier; one still going counts
    // up to now.
    return std::min(clip.isStopped ? clip.stop : now_, clip.start + clip.pausedFor + lengthOf(clip));
}

std::vector<std::string> Ears::overlaps() const {
    constexpr float Moment = 0.1f;
    const auto isSpeech = [](const Clip& clip) {
        const auto isIn = [&](std::string_view name) { return clip.path.find(name) != std::string::npos; };
        const bool isShared = isIn("/common/") && !isIn("/common/words/") && !isIn("/common/sentences/");
        const bool isNoise = clip.words.ends_with("/!") || isShared || isIn("effect");  // as animals make
        return clip.id != Music && !clip.words.empty() && !isNoise;
    };
    std::vector<std::string> found;
    const Clip* longest = nullptr;  // of those before
    for (const Clip& clip : clips_) {
        if (!isSpeech(clip)) continue;
        // Compares with the speech that lasts longest so far, not just the one before: a short
        // clip inside a long one mustn't hide a third that also starts within the long one.
        if (longest && std::min(endOf(*longest), endOf(clip)) > clip.start + Moment)
            found.push_back('"' + clip.words + "\" is spoken into \"" + longest->words + '"');
        if (!longest || endOf(clip) > endOf(*longest)) longest = &clip;
    }
    return found;
}

bool Ears::sounds(const Clip& clip) const {
    return !clip.isStopped && !hasEnded(clip, now_);
}

bool Ears::wasCutOff(const Clip& clip) const {
    return clip.isStopped && !hasEnded(clip, clip.stop);
}

void Ears::setTime(float seconds) {
    // The pause grows by the step from the old time to the new, so now_ may change only after this
    // loop.
    for (Clip& clip : clips_)
        if (clip.isPaused && !clip.isStopped) clip.pausedFor += seconds - now_;
    now_ = seconds;
}

void Ears::play(std::uint32_t id, std::string_view path, bool loop) {
    // Music has a single id, so the old piece is ended before the new one joins the list under it.
    if (id == Music) stop(Music);
    clips_.push_back({id, std::string(path), desktop::spokenWords(path), loop, now_});
}

void Ears::end(Clip& clip) {
    // The first stop counts. A later one, which reaches old clips with the same id too, leaves
    // their time as it was.
    if (!std::exchange(clip.isStopped, true)) clip.stop = now_;
}

void Ears::stop(std::uint32_t id) {
    for (Clip& clip : clips_)
        if (clip.id == id) end(clip);
}

void Ears::stopEffects() {
    for (Clip& clip : clips_)
        if (clip.id != Music) end(clip);
}

void Ears::pauseEffects(bool paused) {
    for (Clip& clip : clips_)
        if (clip.id != Music) clip.isPaused = paused;
}

void Ears::pauseMusic(bool paused) {
    for (Clip& clip : clips_)
        if (clip.id == Music) clip.isPaused = paused;
}

bool Ears::isPlaying(std::uint32_t id) const {
    return std::ranges::any_of(clips_, [&](const Clip& clip) { return clip.id == id && sounds(clip); });
}

}  // namespace play
