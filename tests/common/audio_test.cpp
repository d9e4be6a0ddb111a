// What is heard: prompts that give way, the parents' switches, and the sounds of the splashes.
#include "common/AudioManager.h"
#include "common/Speech.h"
#include "services/ResourceLoader.h"
#include "startup/AppLifecycle.h"
#include "tests/common/shell.h"

using namespace WhApp;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Every effect goes on until it is stopped.
struct EndlessSpeaker : Speaker {
    // Kept by id, so a new sound under the same id takes the place of the old one. Tests clear the
    // map to let all sounds end at once.
    std::map<std::uint32_t, std::string> playing;
    bool isMusicPaused = false;

    void play(std::uint32_t id, std::string_view path, bool) override { playing[id] = path; }
    void stop(std::uint32_t id) override { playing.erase(id); }
    void stopEffects() override {
        // Music has its own id and isn't an effect, so it goes on here.
        std::erase_if(playing, [](const auto& sound) { return sound.first != Music; });
    }
    void pauseEffects(bool) override {}
    void pauseMusic(bool paused) override { isMusicPaused = paused; }
    bool isPlaying(std::uint32_t id) const override { return playing.contains(id); }
};

class Sound : public Shell {
protected:
    // The speaker is a member, so it exists before this body runs and is detached in the
    // destructor before it goes.
    Sound() { Audio::useSpeaker(&speaker); }
    ~Sound() override { Audio::useSpeaker(nullptr); }
    // Lists the paths by rising id, which is the order the tests compare with.
    std::vector<std::string> heard() const {
        std::vector<std::string> paths;
        for (const auto& [id, path] : speaker.playing) paths.push_back(path);
        return paths;
    }
    static AudioManager* sound() { return AudioManager::getInstance(); }
    EndlessSpeaker speaker;
};

TEST_F(Sound, OneVoiceSpeaksAtATimeWhileNoisesGoOn) {
    const auto file = [](const std::string& name) { return "audio_mid/" + name + ".mp3"; };
    goTo(Home);
    stage().scene()->onTouch({.began = [](const Touch&) { return true; }});
    // The folder decides more than the call does. The question speaks at once, and the two files
    // from common/ and own/splash sound over it. voice/next has to wait its turn although it comes
    // through playSound(), and own/last queues behind it.
    speak("own/question.mp3");
    sound()->playSound("common/pop.mp3");
    speak("common/bang.mp3");
    sound()->playSound("own/splash.mp3");
    sound()->playSound("voice/next.mp3");
    speak("own/last.mp3");
    stage().play(1);
    EXPECT_THAT(heard(),
                ElementsAre(file("own/question"), file("common/pop"), file("common/bang"), file("own/splash")));

    // Everything ends, and the next in the queue gets its turn: voice/next, while own/last still
    // waits.
    speaker.playing.clear();
    stage().play(1);
    EXPECT_THAT(heard(), ElementsAre(file("voice/next")));
    // The tap silences voice/next and drops own/last from the queue, so the answer is heard at
    // once and nothing follows it.
    tap({10, 10});
    sound()->playSound("voice/answer.mp3");
    stage().play(1);
    EXPECT_THAT(heard(), ElementsAre(file("voice/answer")));
    speaker.playing.clear();
    stage().play(1);
    EXPECT_THAT(heard(), IsEmpty()) << "what the child has interrupted doesn't come back";
}

TEST_F(Sound, ASequenceWaitsForItsWords) {
    goTo(Home);
    bool isOver = false;
    stage().scene()->run(
        sequence(say("voice/one.mp3"), wait(1), say("voice/two.mp3"), untilSaid(), call([&] { isOver = true; })));
    // Three seconds are more than the wait of 1, yet the second sentence hasn't begun, because the
    // first is still being said.
    stage().play(3);
    EXPECT_THAT(heard(), ElementsAre("audio_mid/voice/one.mp3"));
    speaker.playing.clear();
    stage().play(1);
    EXPECT_THAT(heard(), ElementsAre("audio_mid/voice/two.mp3"));
    EXPECT_FALSE(isOver);
    // The second sentence is still playing when the sound goes off; untilSaid() must let go, or
    // the sequence would hang here.
    sound()->toggleSound(false);
    stage().play(1);
    EXPECT_TRUE(isOver) << "without sound there is nothing to wait for";
}

TEST_F(Sound, ASentenceThatWasSwitchedOffDoesntGoOnBeneathTheNext) {
    goTo(Home);
    speak("voice/one.mp3");
    // Switching off ends the first sentence for good. The second is spoken while the sound is off
    // and is the one heard once it is on again.
    sound()->toggleSound(false);
    speak("voice/two.mp3");
    sound()->toggleSound(true);
    EXPECT_THAT(heard(), ElementsAre("audio_mid/voice/two.mp3"));
}

TEST_F(Sound, EndsWithItsPage) {
    goTo(Home);
    sound()->playBackgroundMusicFromFile("tune.mp3", 0.5f, true);
    sound()->playAudioFromFile("cheer.mp3");
    EXPECT_THAT(heard(), ElementsAre("audio_mid/tune.mp3", "audio_mid/cheer.mp3"));
    // Leaving the page stops the music as well as the effect, although neither has ended by
    // itself.
    goTo(page("QuizPage"));
    EXPECT_THAT(heard(), IsEmpty());
}

TEST_F(Sound, MusicThatAPageHoldsStaysSilentAfterTheBackground) {
    sound()->playBackgroundMusicFromFile("tune.mp3", 0.5f, true);
    EXPECT_FLOAT_EQ(audio().musicVolume(), 0.5f);
    // Two pauses in a row: the one of the page, then the one for all audio. initMusicSettings()
    // may not undo the first, so the music stays paused until resumeAllBackgroundAudio() is
    // called.
    sound()->pauseAllBackgroundAudio();
    sound()->pauseAllAudio();
    sound()->initMusicSettings();
    EXPECT_TRUE(speaker.isMusicPaused);
    sound()->resumeAllBackgroundAudio();
    EXPECT_FALSE(speaker.isMusicPaused);
}

TEST_F(Sound, EachSplashHasItsOwn) {
    const auto file = [](const std::string& path) { return "effect:audio_mid/" + path; };
    // Looks the name up in the ResourceLoader and gives the path in the form the history uses,
    // with "effect:" in front.
    const auto id = [&](const char* name) { return file(ResourceLoader::getInstance()->getAudio(name)); };
    const std::string title = file("common/splash/wrenhollow_title.mp3");
    const std::pair<std::string, std::vector<std::string>> splashes[] = {
        {"splash_1", {id("splash_bg"), title}},
        {"splash_2", {id("splash_bg"), title}},
        {"splash_3", {id("splash_bg"), title}},
        {"splash_4", {id("background_splash_xmas"), id("word_marry_christmas")}},
        {"splash_5", {file("app/splash_animation.mp3"), file("app/splash_voice.mp3")}}};
    AppLifecycle app;
    for (const auto& [type, sounds] : splashes) {
        startAnew();
        // Set between the fresh start and the launch, so that the launch finds this type. Emptying
        // the history next leaves only the sounds of this splash.
        settings.keys["SplashType"] = type;
        audio().takeHistory();
        stage().launch();
        // Long enough for the later of the two sounds; the comparison is exact, in order and
        // number.
        stage().play(8.1f);
        EXPECT_EQ(audio().takeHistory(), sounds) << type;
    }
}

}  // namespace
