// Composes music for the background: sixteen bars that end where they begin.
#pragma once

#include "desktop/Wave.h"

#include <cstdint>
#include <string_view>

namespace desktop {

bool isMood(std::string_view mood);
Wave composeMusic(std::string_view mood, std::uint32_t seed);  // the seed picks key, chords and melody

}  // namespace desktop
