// One voice at a time, in all games; noises and music go on beneath it. A sentence ends the one before when a child has
// touched the screen since that began. What the app says by itself waits for its turn.
//
// A sound is an id or a file, as for `AudioManager`. What lies in the voices' folders is speech however it is played; a
// game's own clips are speech when they are spoken.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Services {

void speak(const std::string& sound);
bool isSpeaking();
void stopSpeaking();
bool isNoise(const std::string& sound);  // one of the shared ones, which may be spoken too, and never wait

// As steps of a sequence. The steps after a sentence wait until it has its turn:
//     run(sequence(wait(1), say("number_5"), wait(2), call([this] { askAgain(); })));
Action say(const std::string& sound);
Action untilSaid();  // lasts as long as somebody speaks

Action noise(const std::string& sound);

}  // namespace WhApp::Services
namespace WhApp::Controls {
using Services::noise;
using Services::speak;
}  // namespace WhApp::Controls
