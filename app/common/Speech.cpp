#include "common/Speech.h"

#include "common/AudioManager.h"
#include "engine/touch_count.h"
#include "services/ResourceLoader.h"

namespace WhApp::Services {

namespace {

constexpr std::string_view NoiseFolder = "common/";
constexpr int WaitingSpeech = 7301;  // of the scene's actions

std::uint32_t voice = 0;
unsigned touchesBefore = 0;

std::string fileOf(const std::string& sound) {
    return sound.empty() || AudioManager::isFile(sound) ? sound : ResourceLoader::getInstance()->getAudio(sound);
}

bool hasToWait(const std::string& sound) {
    return isSpeaking() && touchCount() == touchesBefore && !isNoise(sound);
}

void begin(const std::string& sound, unsigned touches) {
    if (isNoise(sound)) return AudioManager::getInstance()->playSound(sound);
    if (audio().isPlaying(voice)) stopSpeaking();  // also one that is switched off
    touchesBefore = touches;
    AudioManager::getInstance()->playEffect(fileOf(sound), voice);
}

// Lasts until the sound has its turn; without a sound, as long as somebody speaks.
class Saying : public Plan {
public:
    explicit Saying(std::string sound) : sound_(std::move(sound)) {}
    std::unique_ptr<Motion> begin() const override { return std::make_unique<Turn>(sound_); }
    float duration() const override { return 0; }

private:
    class Turn : public Motion {
    public:
        explicit Turn(std::string sound) : sound_(std::move(sound)), waits_(sound_.empty()) {}
        float advance(Node&, float seconds) override {
            if (!hasWaited_) touches_ = touchCount();
            if (waits_ ? isSpeaking() : hasToWait(sound_)) {
                waits_ = hasWaited_ = true;  // to the end, also when a child touches something meanwhile
                return -1;
            }
            if (!sound_.empty()) Services::begin(sound_, touches_);
            return hasWaited_ ? 0 : seconds;
        }

    private:
        std::string sound_;
        unsigned touches_ = 0;  // when it was due
        bool waits_, hasWaited_ = false;
    };
    std::string sound_;
};

}  // namespace

void speak(const std::string& sound) {
    if (sound.empty()) return;
    Scene* scene = stage().scene();
    if (scene && hasToWait(sound))
        scene->run(say(sound), WaitingSpeech);
    else
        begin(sound, touchCount());
}

// With the sound switched off, nobody would know what a game waits for.
bool isSpeaking() {
    return AudioManager::getInstance()->isSoundEnabled() && audio().isPlaying(voice);
}

void stopSpeaking() {
    if (Scene* scene = stage().scene()) scene->stopActions(WaitingSpeech);
    audio().stopEffect(voice);
}

bool isNoise(const std::string& sound) {
    const std::string file = fileOf(sound);
    return file.starts_with(NoiseFolder) && !AudioManager::isVoice(file);
}

Action say(const std::string& sound) {
    return sound.empty() ? Action() : Action(std::make_shared<Saying>(sound));
}

Action untilSaid() {
    return Action(std::make_shared<Saying>(""));
}

Action noise(const std::string& sound) {
    return call([sound] { AudioManager::getInstance()->playSound(sound); });
}

}  // namespace WhApp::Services
