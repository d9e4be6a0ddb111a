// The two things that effects are built from: a tone that slides, and rushing air.
#pragma once

#include "desktop/Wave.h"

#include <string>
#include <string_view>

namespace desktop {

// A noise is its source, its pitch in hertz, its seconds, and what else shapes it:
// "tone 300-900 0.1 swell wobble=12". The keys are told in content/sounds/README.md.
std::string faultOfNoise(std::string_view noise);  // empty when it can be made
Wave makeNoise(std::string_view noise);

}  // namespace desktop
