// The window's side of the stage: what the main loop asks of it.
#pragma once

namespace engine {

// Hands the window's waiting input to `events()` and tells the stage of background and foreground.
// False once the window was closed.
bool pollWindow();

}  // namespace engine
