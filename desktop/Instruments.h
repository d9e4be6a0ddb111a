// Plays notes on recorded instruments: single ones, chords and tunes.
#pragma once

#include "desktop/Wave.h"

#include <string>
#include <string_view>
#include <vector>

namespace desktop {

struct Note {
    std::string_view instrument;
    int key;            // 60 is middle C, 61 the semitone above
    double at, length;  // in seconds
    int force = 100;    // up to 127
};
Wave perform(const std::vector<Note>& notes);
int keyOfDrum(std::string_view drum);  // for the instrument "drums"

// A tune is an instrument, perhaps the beats a minute, and notes: "flute 90 C4 F#4:2 - C4+E4+G4:0.5".
std::string faultOfTune(std::string_view tune);  // empty when it can be played
Wave playTune(std::string_view tune);

}  // namespace desktop
