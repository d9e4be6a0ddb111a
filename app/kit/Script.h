// What is said and done when. A "sound" is an audio id, or a file when it has a file's ending.
//
//     run(timeline({{0, say("zoo_hello")}, {2.5f, [this] { openTheGate(); }}, {4, applause()}}));
#pragma once

#include "common/AudioManager.h"
#include "common/Speech.h"

namespace WhApp::Controls {

// --- sounds. Empty ones play nothing. What is said (`speak`, `say`) is told in common/Speech.h.
void playSound(const std::string& sound);           // beside any voice
void playAlone(const std::string& sound);           // all other effects and voices end
std::uint32_t loopSound(const std::string& sound);  // likewise, until `stopEffectById` of what it answers
Action sayInTurn(const std::vector<std::string>& sounds, float secondsEach);
// A letter's name, its sound, and a word that begins with it, 0.7 seconds each.
Action sayLetter(std::string letter, const std::string& wordSound);
Action applause();  // one of twelve praises, drawn anew each time

// --- steps
struct Cue {
    Cue(float seconds, Action action) : seconds(seconds), action(std::move(action)) {}
    template <std::invocable F>
    Cue(float seconds, F function) : Cue(seconds, call(std::move(function))) {}
    float seconds;
    Action action;
};
Action script(const std::vector<Cue>& cues);    // each waits its seconds after the end of the one before
Action timeline(const std::vector<Cue>& cues);  // each begins its seconds after the start
Action thereAndBack(const Action& way);         // of a step that can be reversed
Action pulse(float secondsEachWay, float large, float normal = 1);  // once, between two scales
// From where it is to `exit`, and then from `entry` to `exit` again and again.
void glideForever(Node* node, Point entry, Point exit, float speed, const Action& atEntry = {});
float anyBetween(int from, int below);  // a whole number by chance, for times and places

inline constexpr std::string_view EnterBackgroundEvent = "AppEntersBackground";
// Calls when the node goes, and whenever the app goes into the background, from where it may never return.
void keepSafe(Node* node, std::function<void()> save);

}  // namespace WhApp::Controls
