// All sound: effects, spoken prompts, background music, and the parents' two switches for them.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

namespace WhApp::Services {

// Files are paths below the audio folder ("common/chrome/effects/effect_swish.mp3"), ids are looked up in
// the audio maps of the child's language. Empty ids and files play nothing.
class AudioManager : public Singleton<AudioManager> {
public:
    // --- effects. They answer the sound's id; speech, which takes its turn (`common/Speech.h`), has none.
    std::uint32_t playEffect(const std::string& file, bool loop = false);
    void playAudioFromId(const std::string& id);
    void playSolutionAudio(const std::string& id) { playAudioFromId(id); }
    void playAudioFromFile(const std::string& file);
    void playSound(const std::string& idOrFile);
    static bool isFile(std::string_view idOrFile) { return idOrFile.find('.') != std::string_view::npos; }
    static bool isVoice(std::string_view file);        // speech, however it is played
    void playQuestionEffect(const std::string& file);  // speaks the prompt
    // A noise, whatever the file is.
    void playEffect(const std::string& file, std::uint32_t& id, bool loop = false);
    void stopEffectById(std::uint32_t id);
    void preloadAudioEffect(const std::string& file);
    void preloadAudioEffectFromId(const std::string& id);

    // --- music
    void playBackgroundMusicFromId(const std::string& id, float volume);  // always loops
    void playBackgroundMusicFromFile(const std::string& file, float volume, bool loop);
    void playBackgroundMusic(const std::string& path, float volume, bool loop);  // the whole path
    // Not the other way round: both would silently become one another.
    void playBackgroundMusicFromFile(const std::string& file, bool loop, float volume) = delete;
    void playBackgroundMusic(const std::string& path, bool loop, float volume) = delete;

    // --- the parents' switches, kept over restarts
    void toggleMusic();
    void toggleMusic(bool on);
    void toggleSound();
    void toggleSound(bool on);
    bool isMusicEnabled() const;
    bool isSoundEnabled() const;
    void initMusicSettings();  // makes the sound follow the switches

    // --- pages and the app's life. Nothing resumes that a parent switched off.
    void pauseAllAudio();
    void resumeAllAudio();
    void stopAllAudio();
    void pauseAllBackgroundAudio();
    void resumeAllBackgroundAudio();
    void stopAllBackgroundAudio();
    void pauseAllSoundEffects();
    void resumeAllSoundEffects();
    void stopAllSoundEffects();

    // --- sounds that are made on the device
    static constexpr std::string_view WAV_FILE_FOLDER_NAME = "audio_wav";
    static std::string getAudioWavDir();                      // in the writable folder
    static std::string getAudioWavFileUri(std::string name);  // "a.mp3" gives "audio_wav/a.wav"

    // Where a platform plays other files than the package holds.
    static std::string ConvertMp3FilePathToPlatformAudioFilePath(std::string path) { return path; }

private:
    friend class Singleton<AudioManager>;
    AudioManager();
    ~AudioManager();
    std::string fullPath(const std::string& file) const;

    std::string audioResourceDir_;
    bool isMusicHeld_ = false;  // by a page: coming back from the background doesn't start it again
};

}  // namespace WhApp::Services
