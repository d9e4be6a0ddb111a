/*
 * Plays a clock lesson as a chain of scenes chosen by sceneCounter: an introduction that moves on
 * by itself, two rounds of tapping round the face, then questions with one right clock. applyRole
 * gives the pictures the selectors by which the later steps find them. Each scene ends by calling
 * loadView after a pause.
 */
#include "activities/lessons/TimeActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings lesson{.activity = {.name = "TimeActivityLayer", .folder = "activities/time_activity/"},
                                .firstFile = "time_1.json"};
const GameRow<TimeActivityLayer> row{lesson.activity.name};

constexpr int HiddenRole = -1, CorrectRole = 2;
constexpr std::string_view Hands = "minutehourFrame", Eyes = "eyesFrame", CorrectClock = "correctClock";
constexpr int IntroScene = 1, NumbersScene = 2, HoursScene = 3, LastScene = 13;

constexpr int HandFrames = 26, HandRounds = 2, Blinks = 4;
constexpr float SecondsPerHandFrame = 0.1f, SecondsPerBlink = 0.5f;
constexpr float IntroSeconds = 6.5f, SecondsUntilPrompt = 0.8f, QuestionSeconds = 2.8f, FoundSeconds = 0.5f;

// Once round the face. After the twelfth number a thirteenth picture rewards the child.
constexpr int LastNumber = 12;
constexpr std::string_view NumberWords[LastNumber] = {"one",   "two",   "three", "four", "five",   "six",
                                                      "seven", "eight", "nine",  "ten",  "eleven", "twelve"};
struct Round {
    std::string_view prompt;
    float promptSeconds, numberSeconds, rewardSeconds;
};
constexpr Round Numbers{"1", 3, 1.5f, 2}, Hours{"2", 5, 2, 2.5f};

// Scene 2 gives Numbers and any other scene gives Hours, so it is meant for the two tapping rounds
// alone.
const Round& roundOf(int scene) {
    return scene == NumbersScene ? Numbers : Hours;
}

}  // namespace

TimeActivityLayer::TimeActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

void TimeActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    static const std::map<std::string, std::string_view> named{
        {"1", "1"}, {"minute_hour_hand", Hands}, {"eyes_open", Eyes}};
    // The fixed names are tested before the answer, so picture "1" stays visible as the start of
    // the round even if its answer is the hidden role.
    if (named.contains(object.objectId)) {
        DomUtils::setSelector(picture, named.at(object.objectId));
    } else if (object.answer == HiddenRole) {
        DomUtils::setSelector(picture, object.objectId);
        picture->setVisible(false);
    } else if (object.answer == CorrectRole) {
        DomUtils::setSelector(picture, CorrectClock);
    }
}

void TimeActivityLayer::startScene() {
    if (sceneCounter == IntroScene) return introduceClock();
    if (sceneCounter > HoursScene) return askForClock();
    const Round& round = roundOf(sceneCounter);
    // Tapping is enabled in the step after the prompt, so the first number cannot be tapped before
    // the prompt begins.
    play(script(
        {{SecondsUntilPrompt, say(clip(round.prompt))}, {round.promptSeconds, [this] { setClockListeners(1); }}}));
}

void TimeActivityLayer::introduceClock() {
    blink(Eyes, SecondsPerBlink, Blinks);
    // Two rounds of 26 frames at 0.1 seconds take 5.2 seconds and so end before the scene changes
    // at 6.5.
    executeFrameAnimation(node(Hands), asset("frame_{0}.png"), HandFrames, HandRounds, SecondsPerHandFrame, 1);
    after(IntroSeconds, [this] { loadView(); });
}

// Wires one number at a time and calls itself for the next, so the numbers can only be tapped in
// order. Tapping 1 shows 2, removes 1 and, after the pause, makes 2 tappable. At 12 the next
// picture is the hidden 13, and the scene changes instead.
void TimeActivityLayer::setClockListeners(int number) {
    const std::string current = std::to_string(number), next = std::to_string(number + 1);
    if (!sceneHas({current, next})) return;
    onTapOnce(node(current), [=, this] {
        speak(sceneCounter == NumbersScene ? clip(NumberWords[number - 1]) : clip("{0}_o_clock", number));
        node(next)->setVisible(true);
        if (number == LastNumber) {
            after(roundOf(sceneCounter).rewardSeconds, [this] { loadView(); });
        } else {
            after(roundOf(sceneCounter).numberSeconds, [this, number] { setClockListeners(number + 1); });
            node(current)->remove();
        }
    });
}

void TimeActivityLayer::askForClock() {
    if (!sceneHas({CorrectClock})) return;
    const auto found = [this] {
        playAlone(clip("select_sound"));
        after(FoundSeconds, [this] { loadView(); });
    };
    // Scene 4 asks t_1 and scene 13 asks t_10. A scene beyond that has no question, but its clock
    // can still be tapped.
    const std::string question = sceneCounter <= LastScene ? clip("t_{0}", sceneCounter - HoursScene) : "";
    play(script({{SecondsUntilPrompt, say(question)},
                 {QuestionSeconds, [this, found] { onTapOnce(node(CorrectClock), found); }}}));
}

}  // namespace WhApp::ActivityCommon
