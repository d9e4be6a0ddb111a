// The library's entry. Call `startApp` once, then let the stage run.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

namespace WhApp::Common {

// Wires all services together, once, and makes the application that the engine drives.
void startApp();

// For tests: forgets the way back, takes the page off the stage and leaves the services as after a start,
// so that the next page opens as in a fresh app. What is stored stays; `page` is the place to go next.
void restartNavigation();

}  // namespace WhApp::Common
