// The library's entry. Call `startApp` once, then let the stage run; JavaEntry.cpp does so for the Java side.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

// Wires all services together, once, and makes the application that the engine drives.
void startApp();

// For tests: takes the page off the stage and forgets the way back and what pages remembered, so that the
// next page opens as in a fresh app. What is stored stays.
void restartNavigation();

}  // namespace WhApp::Common
