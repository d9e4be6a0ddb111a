// What a listener would hear of a sound, for tests and tools that have no ears. A path is the one that was
// played (as in `engine::audio().takeHistory()`, after "effect:" or "music:"). Needs `useStandIns`.
#pragma once

#include <string>
#include <string_view>

namespace desktop {

// The words that are spoken; empty for what isn't speech. Costs next to nothing, since no sound is made. A
// sound that nothing describes is logged as missing content, at once and once.
std::string spokenWords(std::string_view path);

// How long it lasts; 0 when there is no such sound. Makes the sound, unless it is kept from an earlier run.
double secondsOfSound(std::string_view path);

}  // namespace desktop
