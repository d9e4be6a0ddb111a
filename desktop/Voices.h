// Speaks English sentences, in a few voices that a child can tell apart.
#pragma once

#include "desktop/Wave.h"

#include <string>
#include <string_view>

namespace desktop {

// A line is a sentence, with its voice in brackets before it unless the narrator speaks: "(giant) Who is there?"
// A letter alone is spoken by its name, one between slashes by its sound: "B says /b/." Between slashes may
// also stand phonemes, for what the dictionary gets wrong: "/m-uw1/".
std::string sentenceOf(std::string_view line);   // without the voice
std::string faultOfLine(std::string_view line);  // empty when it can be spoken

// One thread at a time.
Wave speak(std::string_view line);
std::string phonemesOf(std::string_view line);  // as it would be spoken: "b iy s eh z b ah"

}  // namespace desktop
