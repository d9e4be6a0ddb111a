/*
 * Lets the scene's number decide what happens: an opening, instructions, an announcement, a quiz
 * or an animal to tap. applyRole gives the pictures their selectors, and startScene then picks the
 * branch. An animal scene waits for a tap on the background and a quiz for the right option, while
 * the others move on by themselves after a fixed time.
 */
#include "activities/lessons/AnimalAndSoundActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings lesson{
    .activity = {.name = "AnimalAndSoundActivityLayer", .folder = "activities/animal_sound_activity/"},
    .firstFile = "scene_1.json",
    .resumes = true,
    .counterKey = "AnimalAndSoundActivityLayer_CurrentRunningJsonNumber"};
const GameRow<AnimalAndSoundActivityLayer> row{lesson.activity.name};

constexpr int AnimalRole = 7;
constexpr std::string_view Background = "background", Eyes = "eyesOpen", Animal = "animal", Right = "9", Wrong = "10";
const std::map<int, std::string_view> Selectors{
    {3, Background}, {5, Eyes}, {AnimalRole, Animal}, {9, Right}, {10, Wrong}};

// What a scene is goes by its number; those that aren't named here show an animal.
constexpr int OpeningScene = 1, InstructionScene = 2, LastShortFilmScene = 19, LastFilmScene = 78;
// Each of these scenes comes right after a group of quizzes: 26 is the last quiz of its group, and
// 27 announces what follows.
const std::map<int, std::string_view> Announcements{{27, "3"}, {41, "4"}, {62, "5"}, {70, "6"}};
struct Quizzes {
    int first, last;
    std::string_view prompt;
};
// Both ends belong to the group: 20 and 26 are quizzes, 27 isn't. The groups don't overlap, so a
// scene has one prompt at most.
constexpr Quizzes QuizScenes[] = {{20, 26, "8"}, {37, 40, "9"}, {56, 61, "9"}, {68, 69, "9"}, {79, 82, "10"}};

constexpr int Blinks = 10, FilmRepeats = 20;
constexpr float SecondsPerBlink = 0.6f, OpeningSeconds = 5.5f, AnnouncementSeconds = 6;
constexpr float InvitationSeconds = 2, VoiceSeconds = 4.5f, WordSeconds = 1.5f;
constexpr float QuizStepSeconds = 3, ThinkingSeconds = 0.75f;
constexpr std::string_view Praises[] = {"phenomenal", "amazing", "awesome_work"};

}  // namespace

AnimalAndSoundActivityLayer::AnimalAndSoundActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

void AnimalAndSoundActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    // An object whose number isn't listed gets no selector and can't be found by the steps below.
    if (Selectors.contains(object.answer)) DomUtils::setSelector(picture, Selectors.at(object.answer));
    if (object.answer == AnimalRole) animalFramesName = object.objectId;
}

void AnimalAndSoundActivityLayer::startScene() {
    blink(Eyes, SecondsPerBlink, Blinks);
    // Quizzes are tried first and leave the method, so that the last branch below is left with the
    // animal scenes.
    for (const Quizzes& quizzes : QuizScenes)
        if (sceneCounter >= quizzes.first && sceneCounter <= quizzes.last) return askWhoItIs(quizzes.prompt);

    if (sceneCounter == OpeningScene)
        play(script({{0, noise(clip("background_music"))}, {OpeningSeconds, nextScene()}}));
    else if (sceneCounter == InstructionScene)
        play(script({{0, say(clip("1"))}, {5, say(clip("2"))}, {4, nextScene()}}));
    else if (Announcements.contains(sceneCounter))
        play(script({{0, say(clip(Announcements.at(sceneCounter)))}, {AnnouncementSeconds, nextScene()}}));
    else
        showAnimal();
}

void AnimalAndSoundActivityLayer::showAnimal() {
    if (!sceneHas({Animal, Background})) return;
    // Up to scene 19 the frames are few, slow and counted from 1; up to 78 they are counted from 0
    // and change twice as fast. An animal scene past 78 would run no film.
    if (sceneCounter <= LastShortFilmScene)
        node(Animal)->run(film(asset(animalFramesName + "/frame_{0}.png"), 1, 4, 0.2f, FilmRepeats));
    else if (sceneCounter <= LastFilmScene)
        node(Animal)->run(film(asset(animalFramesName + "/{0}.png"), 0, 19, 0.1f, FilmRepeats));

    speak(clip("7"));
    // The voice comes with the tap, the name 4.5 s later and the next scene 1.5 s after that, so 6
    // s in all.
    const auto listen = [this] {
        speak(sceneFile->animalSound);
        play(script({{VoiceSeconds, say(sceneFile->animalName)}, {WordSeconds, nextScene()}}));
    };
    // The background takes no tap for the first 2 s, which gives the invitation time. After that
    // it takes a single one, so that the next scene is booked once.
    after(InvitationSeconds, [this, listen] { onTapOnce(node(Background), listen); });
}

void AnimalAndSoundActivityLayer::askWhoItIs(std::string_view prompt) {
    if (!sceneHas({Right, Wrong})) return;
    speak(clip(prompt));
    // Runs as the last cue: the prompt comes at 0 s, the quiz sound at 3 s, and taps count from 6
    // s. Since choose() stops contentNode's actions, an earlier tap could keep the quiz sound from
    // being heard.
    const auto setOptionsListener = [this] {
        for (std::string_view option : {Right, Wrong}) onTap(node(option), [this, option] { choose(option == Right); });
    };
    play(script({{QuizStepSeconds, say(sceneFile->quizSound)}, {QuizStepSeconds, setOptionsListener}}));
}

void AnimalAndSoundActivityLayer::choose(bool isRight) {
    contentNode->stopActions();  // a "try again" that is still to come no longer holds
    playSound(clip("select_sound"));
    if (!isRight) {
        play(script({{ThinkingSeconds, say(clip("try_again"))}}));
        return;
    }
    // Reached by the right answer alone. The listeners go first, because another tap would stop
    // the actions that lead to the next scene.
    for (std::string_view option : {Right, Wrong}) node(option)->removeListeners();
    // Praises take turns by scene number: scene 20 takes 20 % 3 = 2, awesome_work.
    play(script(
        {{ThinkingSeconds, say(clip(Praises[sceneCounter % std::ssize(Praises)]))}, {WordSeconds, nextScene()}}));
}

}  // namespace WhApp::ActivityCommon
