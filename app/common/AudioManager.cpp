/*
 * Turns file names and ids into calls on the engine's audio() and keeps these in step with the two
 * stored switches. Spoken files go to speak, other effects and the music to the engine, with the
 * platform's audio folder put in front. A page's hold on the music, isMusicHeld_, is separate from
 * the switches: it survives a trip to the background and ends with a resume of the background
 * music, a stop or a new track.
 */
#include "common/AudioManager.h"

#include "common/AppManager.h"
#include "common/Speech.h"
#include "platform/PlatformInteropBase.h"
#include "services/FileUtils.h"
#include "services/ResourceLoader.h"
#include "storage/DataStore.h"

namespace WhApp::Services {

namespace {

constexpr std::string_view MusicEnabled = "music_enabled", SoundEnabled = "sound_enabled";
constexpr float MusicVolume = 0.3f, SoundVolume = 1;
constexpr std::string_view VoiceFolders[] = {"voice/", "common/words/", "common/sentences/"};

bool isSwitchedOn(std::string_view key) {
    // A switch that was never stored counts as on; otherwise only the exact text "true" does.
    const std::string value = AppManager::userSettings()->getKey(key);
    return value.empty() || value == "true";
}

void setSwitch(std::string_view key, bool on) {
    AppManager::userSettings()->setKey(key, on ? "true" : "false");
}

// Callers that give no volume get 0.3, so music begun at 0.5 comes back at 0.3 after a pause and
// resume.
void letMusicPlay(bool plays, float volume = MusicVolume) {
    audio().setMusicVolume(plays ? volume : 0);
    plays ? audio().resumeMusic() : audio().pauseMusic();
}

void letEffectsPlay(bool play) {
    audio().setEffectsVolume(play ? SoundVolume : 0);
    play ? audio().resumeEffects() : audio().pauseEffects();
}

}  // namespace

// The folder is read once, so another platform interop must be installed before the first use of
// this class.
AudioManager::AudioManager() : audioResourceDir_(AppManager::get()->getPlatformInterop()->getAudioResourceDir()) {
    FileUtils::createDirectory(WAV_FILE_FOLDER_NAME);
}

AudioManager::~AudioManager() {
    audio().stopMusic();
    audio().stopEffects();
}

std::string AudioManager::getAudioWavDir() {
    return FileUtils::getDocumentPath(WAV_FILE_FOLDER_NAME);
}

std::string AudioManager::getAudioWavFileUri(std::string name) {
    constexpr std::string_view Mp3 = ".mp3";
    // Replaces the first ".mp3" and leaves a name without one as it is.
    if (const auto ending = name.find(Mp3); ending != name.npos) name.replace(ending, Mp3.size(), ".wav");
    return std::string(WAV_FILE_FOLDER_NAME) + "/" + name;
}

std::string AudioManager::fullPath(const std::string& file) const {
    return ConvertMp3FilePathToPlatformAudioFilePath(audioResourceDir_ + "/" + file);
}

// --- effects

bool AudioManager::isVoice(std::string_view file) {
    return std::ranges::any_of(VoiceFolders, [file](std::string_view folder) { return file.starts_with(folder); });
}

std::uint32_t AudioManager::playEffect(const std::string& file, bool loop) {
    std::uint32_t id = 0;
    // Only speech that doesn't loop goes to speak, and the id then stays 0. A looping voice file
    // is played as an effect, with an id to stop it by.
    isVoice(file) && !loop ? speak(file) : playEffect(file, id, loop);
    return id;
}

void AudioManager::playEffect(const std::string& file, std::uint32_t& id, bool loop) {
    id = audio().playEffect(fullPath(file), loop);
    // An effect is started even while the sound is off, so the caller still gets its id; setting
    // the volume at each start then keeps it silent.
    audio().setEffectsVolume(isSoundEnabled() ? SoundVolume : 0);
}

void AudioManager::playAudioFromId(const std::string& id) {
    if (id.empty()) return;
    logDetail("AudioManager::playAudioFromId:: " + id);
    const std::string file = ResourceLoader::getInstance()->getAudio(id);
    logDetail("audio_path: [" + id + "=>" + file + "]");
    playEffect(file);
}

void AudioManager::playAudioFromFile(const std::string& file) {
    if (file.empty()) return;
    logDetail("audioFile: " + file);
    playEffect(file);
}

void AudioManager::playSound(const std::string& idOrFile) {
    if (isFile(idOrFile))
        playAudioFromFile(idOrFile);
    else
        playAudioFromId(idOrFile);
}

void AudioManager::playQuestionEffect(const std::string& file) {
    speak(file);
}

void AudioManager::stopEffectById(std::uint32_t id) {
    audio().stopEffect(id);
}

void AudioManager::preloadAudioEffect(const std::string& file) {
    audio().preload(fullPath(file));
}

void AudioManager::preloadAudioEffectFromId(const std::string& id) {
    preloadAudioEffect(ResourceLoader::getInstance()->getAudio(id));
}

// --- music

void AudioManager::playBackgroundMusicFromId(const std::string& id, float volume) {
    if (!id.empty()) playBackgroundMusicFromFile(ResourceLoader::getInstance()->getAudio(id), volume, true);
}

void AudioManager::playBackgroundMusicFromFile(const std::string& file, float volume, bool loop) {
    playBackgroundMusic(fullPath(file), volume, loop);
}

void AudioManager::playBackgroundMusic(const std::string& path, float volume, bool loop) {
    isMusicHeld_ = false;
    audio().playMusic(ConvertMp3FilePathToPlatformAudioFilePath(path), loop);
    // Music starts even while switched off and is then muted and paused, so toggleMusic(true) has
    // a track to resume.
    letMusicPlay(isMusicEnabled(), volume);
}

// --- switches

void AudioManager::toggleMusic() {
    toggleMusic(!isMusicEnabled());
}

void AudioManager::toggleMusic(bool on) {
    letMusicPlay(on);
    setSwitch(MusicEnabled, on);
}

void AudioManager::toggleSound() {
    toggleSound(!isSoundEnabled());
}

void AudioManager::toggleSound(bool on) {
    letEffectsPlay(on);
    setSwitch(SoundEnabled, on);
}

bool AudioManager::isMusicEnabled() const {
    return isSwitchedOn(MusicEnabled);
}

bool AudioManager::isSoundEnabled() const {
    return isSwitchedOn(SoundEnabled);
}

void AudioManager::initMusicSettings() {
    // After pauseAllBackgroundAudio, a pauseAllAudio and resumeAllAudio pair leaves the music
    // silent, until resumeAllBackgroundAudio ends the hold.
    letMusicPlay(isMusicEnabled() && !isMusicHeld_);
    resumeAllSoundEffects();
}

// --- pages and the app's life

void AudioManager::pauseAllAudio() {
    // The hold flag isn't touched here, which is how initMusicSettings can later tell a page's
    // pause from the app's.
    letMusicPlay(false);
    pauseAllSoundEffects();
}

void AudioManager::resumeAllAudio() {
    initMusicSettings();
}

void AudioManager::stopAllAudio() {
    stopAllBackgroundAudio();
    stopAllSoundEffects();
}

void AudioManager::pauseAllBackgroundAudio() {
    isMusicHeld_ = true;
    letMusicPlay(false);
}

void AudioManager::resumeAllBackgroundAudio() {
    isMusicHeld_ = false;
    letMusicPlay(isMusicEnabled());
}

void AudioManager::stopAllBackgroundAudio() {
    isMusicHeld_ = false;
    audio().stopMusic();
}

void AudioManager::pauseAllSoundEffects() {
    letEffectsPlay(false);
}

void AudioManager::resumeAllSoundEffects() {
    letEffectsPlay(isSoundEnabled());
}

void AudioManager::stopAllSoundEffects() {
    // Speech was started through speak and not as an effect of this class, so it is ended by its
    // own call.
    stopSpeaking();
    audio().stopEffects();
}

}  // namespace WhApp::Services
