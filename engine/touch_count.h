// Whether a finger has done anything since: ask twice, and compare.
#pragma once

namespace engine {

// Grows whenever a finger comes down, and while it drags.
unsigned touchCount();

}  // namespace engine
