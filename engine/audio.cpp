#include "engine/audio.h"

#include "engine/files.h"
#include "engine/history.h"
#include "engine/system.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

namespace engine {
namespace {

constexpr int FirstChannels = 32;            // more are made when all are busy
constexpr std::size_t KeptBytes = 16 << 20;  // of decoded effects that don't play at the moment

struct FreeMusic {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};
using Chunk = std::shared_ptr<Mix_Chunk>;
using Music = std::unique_ptr<Mix_Music, FreeMusic>;

Speaker* speaker = nullptr;

int mixerVolume(float volume) {
    // Fractions are cut off: with MIX_MAX_VOLUME at 128, 0.5 gives 64 and 0.3 gives 38.
    return int(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME);
}

// The mixer leaves a sound in the room that converting it took, which is several times its size.
Chunk loadChunk(const std::string& file) {
    Chunk chunk(Mix_LoadWAV(file.c_str()), Mix_FreeChunk);
    if (!chunk || !chunk->allocated) return chunk;
    // When SDL_realloc returns null the old block is still valid, so it simply stays.
    if (void* fitted = SDL_realloc(chunk->abuf, chunk->alen)) chunk->abuf = static_cast<Uint8*>(fitted);
    return chunk;
}

}  // namespace

struct Audio::State {
    struct Effect {
        std::uint32_t id = 0;
        std::string path;
        bool loop = false;
        float volume = 1;
        bool paused = false;
        Chunk chunk;
    };
    struct Load {
        std::string path;
        unsigned music = 0;  // the request for music that wants it; 0 for effects
    };
    struct Kept {
        Chunk chunk;
        // The value of `uses` at that time, a count and not a clock; the smallest is the oldest.
        std::uint64_t lastUse = 0;
    };

    bool device = false;
    mutable std::mutex mutex;  // of all that follows
    std::uint32_t lastId = 0;
    std::vector<Effect> waiting;   // for their files
    std::vector<Effect> channels;  // by the mixer's number; an entry stays when its sound has ended
    // With std::less<> a string_view can be looked up without making a string of it.
    std::map<std::string, Kept, std::less<>> chunks;
    std::uint64_t uses = 0;
    float effectsVolume = 1;

    Music track;
    std::string musicPath;
    // Counted up before it is put into a request, so the first is 1 and 0 stays free for effects.
    unsigned musicRequest = 0;
    bool musicLoop = false, musicLoading = false, musicPaused = false;
    float musicVolume = 1;

    History history;
    std::deque<Load> loads;
    std::condition_variable wake;
    bool ending = false;
    std::thread loader;

    // With all sounds, which were made for it.
    void closeDevice() {
        // The sounds are freed while the mixer is still open. Effects that wait are dropped, and
        // from then on don't count as playing.
        waiting.clear();
        track = nullptr;
        channels.clear();
        chunks.clear();
        Mix_CloseAudio();
    }

    // Whichever there is now. It may take a while, in which the others go on without sound.
    void findDevice(std::unique_lock<std::mutex>& lock) {
        // The lock is held on entry and again on return. In between `device` is false and no
        // channel is listed, so the other methods leave the mixer alone.
        closeDevice();
        lock.unlock();
        const bool isFound = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
                             Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0 &&
                             Mix_AllocateChannels(FirstChannels) > 0;
        lock.lock();
        device = isFound;
    }

    // On any thread. The music begins again on the next device; without one, each new music looks for it.
    static int hear(void* state, SDL_Event* event) {
        if (event->type != SDL_AUDIODEVICEREMOVED || event->adevice.which == 0) return 0;  // another's device
        State& s = *static_cast<State*>(state);
        std::lock_guard lock(s.mutex);
        // A track that has ended by itself must not begin again, so its path goes. The request is
        // queued even so, since it is what opens the next device.
        if (!s.musicLoading && !Mix_PlayingMusic()) s.musicPath.clear();
        s.device = false;
        // Makes `music` go on naming the track while the mixer is silent.
        s.musicLoading = true;
        s.request({s.musicPath, ++s.musicRequest});
        return 0;
    }

    // The caller holds the mutex, under which the loader looks at the queue.
    void request(Load load) {
        loads.push_back(std::move(load));
        wake.notify_one();
    }

    // The loader's thread. It holds the mutex whenever it isn't loading.
    void loadFiles() {
        std::unique_lock lock(mutex);
        while (true) {
            wake.wait(lock, [this] { return ending || !loads.empty(); });
            if (ending) return;
            const Load load = std::move(loads.front());
            loads.pop_front();
            // Who asked for the same effect meanwhile is served along with it.
            if (!load.music)
                std::erase_if(loads, [&](const Load& other) { return !other.music && other.path == load.path; });
            // Outdated music isn't read at all, and an effect that has been decoded since it was
            // asked for isn't read twice.
            if (load.music ? load.music != musicRequest : chunks.count(load.path) > 0) continue;
            // The lock is given up in there, so the request may be outdated afterwards; that is
            // why the next line compares the numbers again.
            if (load.music && !device) findDevice(lock);
            if (!device && load.music == musicRequest) musicPath.clear();  // for somebody to begin it anew
            // The path is empty when a device was lost without music; finding another was all the
            // request was for.
            if (!device || load.path.empty()) continue;
            lock.unlock();
            const std::string file = files().openable(load.path);
            Chunk chunk;
            Music music;
            if (load.music)
                music.reset(file.empty() ? nullptr : Mix_LoadMUS(file.c_str()));
            else if (!file.empty())
                chunk = loadChunk(file);
            if (!chunk && !music) log("There is no sound " + load.path + (file.empty() ? "" : " that can be played"));
            lock.lock();
            if (load.music)
                startMusic(load.music, std::move(music));
            else
                startEffects(load.path, chunk);
        }
    }

    void startMusic(unsigned request, Music music) {
        // The music may have been changed or stopped while the file was read. Then this track is
        // freed on return and the newer state stays untouched.
        if (request != musicRequest) return;
        musicLoading = false;
        track = std::move(music);
        if (!track) return;
        // Mix_PlayMusic counts plays, so 1 means once; Mix_PlayChannel in `start` counts repeats,
        // so there 0 means once.
        Mix_PlayMusic(track.get(), musicLoop ? -1 : 1);
        Mix_VolumeMusic(mixerVolume(musicVolume));
        if (musicPaused) Mix_PauseMusic();
    }

    void startEffects(const std::string& path, const Chunk& chunk) {
        if (chunk) chunks[path] = {chunk, ++uses};
        // Waiting effects are removed even if the file couldn't be loaded, or `isPlaying` would go
        // on saying true for them.
        std::erase_if(waiting, [&](Effect& effect) {
            if (effect.path != path) return false;
            if (chunk) start(std::move(effect), chunk);
            return true;
        });
        // The loader still holds the new chunk at this point, so its use count is above 1 and it
        // isn't thrown out straight away.
        forgetOld();
    }

    void start(Effect effect, const Chunk& chunk) {
        int channel = Mix_PlayChannel(-1, chunk.get(), effect.loop ? -1 : 0);
        if (channel < 0) {
            // The inner call with -1 only asks for the number of channels, so 32 busy ones become
            // 64. If there is still no free one, the effect is dropped.
            Mix_AllocateChannels(Mix_AllocateChannels(-1) * 2);
            channel = Mix_PlayChannel(-1, chunk.get(), effect.loop ? -1 : 0);
        }
        if (channel < 0) return;
        Mix_Volume(channel, mixerVolume(effect.volume * effectsVolume));
        if (effect.paused) Mix_Pause(channel);
        // Holding the chunk keeps `forgetOld` from freeing samples that the mixer still reads.
        effect.chunk = chunk;
        // The index is the mixer's number: channel 4 on an empty list makes five entries, four of
        // them blank.
        if (channels.size() <= std::size_t(channel)) channels.resize(std::size_t(channel) + 1);
        channels[std::size_t(channel)] = std::move(effect);
    }

    // Frees the effects that were used longest ago.
    void forgetOld() {
        // Ended sounds let go of their chunks first, because below a use count of 1 means that
        // only `chunks` holds one. A paused sound still counts as playing.
        for (std::size_t i = 0; i < channels.size(); ++i)
            if (!Mix_Playing(int(i))) channels[i].chunk = nullptr;
        std::size_t bytes = 0;
        for (const auto& [path, kept] : chunks) bytes += kept.chunk->alen;
        // Playing chunks count in the sum but can't go. With 10, 5 and 4 MiB, 19 in all, freeing
        // the oldest of 10 leaves 9 and ends the loop. If every chunk is in use, the limit stays
        // exceeded.
        while (bytes > KeptBytes) {
            auto oldest = chunks.end();
            for (auto it = chunks.begin(); it != chunks.end(); ++it)
                if (it->second.chunk.use_count() == 1 &&
                    (oldest == chunks.end() || it->second.lastUse < oldest->second.lastUse))
                    oldest = it;
            if (oldest == chunks.end()) return;
            bytes -= oldest->second.chunk->alen;
            chunks.erase(oldest);
        }
    }

    // The mixer's channel that plays an effect, or -1.
    int channelOf(std::uint32_t id) const {
        // An entry outlives its sound, so a matching id isn't enough: the mixer must still be
        // playing that channel.
        for (std::size_t i = 0; i < channels.size(); ++i)
            if (channels[i].id == id && Mix_Playing(int(i))) return int(i);
        return -1;
    }
};

Audio::Audio() : state_(new State) {
    files();  // is needed to the end
    // With a speaker neither device nor thread is made: `device` stays false, and the destructor
    // finds no thread to join.
    if (speaker) return;
    Mix_Init(MIX_INIT_MP3 | MIX_INIT_OGG);
    std::unique_lock lock(state_->mutex);
    state_->findDevice(lock);
    if (!state_->device) log(std::string("No sound: ") + SDL_GetError());
    SDL_AddEventWatch(State::hear, state_);
    // The lock is still held here, so the thread begins its work after the constructor is done.
    state_->loader = std::thread([this] { state_->loadFiles(); });
}

Audio::~Audio() {
    if (state_->loader.joinable()) {
        // The watch goes first, as `hear` uses the state that is deleted below. `ending` is set
        // under the mutex, or the loader could miss the wake-up between its check and its sleep. A
        // file being read is finished, while queued ones are dropped.
        SDL_DelEventWatch(State::hear, state_);
        {
            std::lock_guard lock(state_->mutex);
            state_->ending = true;
        }
        state_->wake.notify_one();
        state_->loader.join();
        state_->closeDevice();
    }
    delete state_;
}

void Audio::useSpeaker(Speaker* standIn) {
    speaker = standIn;
}

std::uint32_t Audio::playEffect(std::string_view path, bool loop, float volume) {
    State& s = *state_;
    std::lock_guard lock(s.mutex);
    s.history.add("effect:" + std::string(path));
    // After 999 comes 1001, and after 4294967295 the count wraps past 0 to 1.
    do ++s.lastId;
    while (s.lastId == 0 || s.lastId == 1000);
    if (speaker) speaker->play(s.lastId, path, loop);
    if (!s.device) return s.lastId;
    State::Effect effect{s.lastId, std::string(path), loop, volume, false, nullptr};
    if (const auto kept = s.chunks.find(path); kept != s.chunks.end()) {
        kept->second.lastUse = ++s.uses;
        s.start(std::move(effect), kept->second.chunk);
    } else {
        // The path is copied before the effect is moved away. The mutex is held over both steps,
        // so the loader can't deliver the sound before the effect waits for it.
        s.request({effect.path});
        s.waiting.push_back(std::move(effect));
    }
    return s.lastId;
}

void Audio::stopEffect(std::uint32_t id) {
    if (speaker && id != Speaker::Music) speaker->stop(id);
    std::lock_guard lock(state_->mutex);
    // An effect stopped while it loads only leaves the list; its file is still read and kept.
    std::erase_if(state_->waiting, [&](const State::Effect& effect) { return effect.id == id; });
    if (const int channel = state_->channelOf(id); channel >= 0) Mix_HaltChannel(channel);
}

void Audio::stopEffects() {
    if (speaker) speaker->stopEffects();
    std::lock_guard lock(state_->mutex);
    state_->waiting.clear();
    if (state_->device) Mix_HaltChannel(-1);
}

void Audio::pauseEffects() {
    if (speaker) speaker->pauseEffects(true);
    std::lock_guard lock(state_->mutex);
    // The mixer doesn't know these yet, so `start` pauses them when their sound arrives. Effects
    // played after this call aren't paused.
    for (State::Effect& effect : state_->waiting) effect.paused = true;
    if (state_->device) Mix_Pause(-1);
}

void Audio::resumeEffects() {
    if (speaker) speaker->pauseEffects(false);
    std::lock_guard lock(state_->mutex);
    for (State::Effect& effect : state_->waiting) effect.paused = false;
    if (state_->device) Mix_Resume(-1);
}

void Audio::setEffectsVolume(float volume) {
    std::lock_guard lock(state_->mutex);
    state_->effectsVolume = std::clamp(volume, 0.f, 1.f);
    // Each channel gets its own volume times the common one: 0.5 and 0.5 give 32 of 128.
    for (std::size_t i = 0; i < state_->channels.size(); ++i)
        Mix_Volume(int(i), mixerVolume(state_->channels[i].volume * state_->effectsVolume));
}

float Audio::effectsVolume() const {
    return state_->effectsVolume;
}

bool Audio::isPlaying(std::uint32_t id) const {
    if (speaker) return id != Speaker::Music && speaker->isPlaying(id);
    std::lock_guard lock(state_->mutex);
    return std::ranges::count(state_->waiting, id, &State::Effect::id) > 0 || state_->channelOf(id) >= 0;
}

void Audio::preload(std::string_view path) {
    std::lock_guard lock(state_->mutex);
    // No effect waits for this request, so the sound is stored and nothing starts.
    if (state_->device) state_->request({std::string(path)});
}

void Audio::playMusic(std::string_view path, bool loop) {
    State& s = *state_;
    std::lock_guard lock(s.mutex);
    s.history.add("music:" + std::string(path));
    ++s.musicRequest;
    s.musicPath = path;
    s.musicLoop = loop;
    s.musicPaused = false;
    if (speaker) return speaker->play(Speaker::Music, path, loop);
    // The old track falls silent now, not when the new one has been read.
    if (s.device) Mix_HaltMusic();
    s.musicLoading = true;
    s.request({s.musicPath, s.musicRequest});
}

void Audio::stopMusic() {
    if (speaker) speaker->stop(Speaker::Music);
    std::lock_guard lock(state_->mutex);
    // A track that is still loading carries an older number, so `startMusic` rejects it.
    ++state_->musicRequest;
    state_->musicPath.clear();
    state_->musicLoading = false;
    if (state_->device) Mix_HaltMusic();
}

void Audio::pauseMusic() {
    if (speaker) speaker->pauseMusic(true);
    std::lock_guard lock(state_->mutex);
    // Kept for `startMusic`, in case the track is still loading.
    state_->musicPaused = true;
    if (state_->device) Mix_PauseMusic();
}

void Audio::resumeMusic() {
    if (speaker) speaker->pauseMusic(false);
    std::lock_guard lock(state_->mutex);
    state_->musicPaused = false;
    if (state_->device) Mix_ResumeMusic();
}

void Audio::setMusicVolume(float volume) {
    std::lock_guard lock(state_->mutex);
    // Remembered without a device too, since `startMusic` sets it for each track.
    state_->musicVolume = std::clamp(volume, 0.f, 1.f);
    if (state_->device) Mix_VolumeMusic(mixerVolume(state_->musicVolume));
}

float Audio::musicVolume() const {
    return state_->musicVolume;
}

std::string Audio::music() const {
    if (speaker && !speaker->isPlaying(Speaker::Music)) return {};
    std::lock_guard lock(state_->mutex);
    // While a track loads or there is no device, the mixer can't tell, so the path stands. A track
    // that couldn't be loaded counts as ended.
    const bool ended = !speaker && state_->device && !state_->musicLoading && !Mix_PlayingMusic();
    return ended ? std::string() : state_->musicPath;
}

std::vector<std::string> Audio::takeHistory() {
    std::lock_guard lock(state_->mutex);
    return state_->history.take();
}

Audio& audio() {
    static Audio instance;
    return instance;
}

}  // namespace engine
