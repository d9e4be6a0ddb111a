// The library's entry: call `startApp`, then let the stage run, then `endApp`. JavaEntry.cpp does so for the Java side.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

// Wires all services together and makes the application that the engine drives.
void startApp();

// Takes the page off the stage and forgets all that isn't stored. The next start in this process is like the first,
// but for the turns that some games keep as long as the process runs.
void endApp();

}  // namespace WhApp::Common
