// Starts the app on a desktop: sets up its folders, puts stand-ins in place of what the package lacks and
// calls the start hook. The program and the tests' player both begin here.
#pragma once

#include <string>

namespace desktop {

struct Places {
    std::string content;  // the package; empty: the project's own
    std::string data;     // where the app writes; empty: this user's folder for it
    std::string cache;    // made pictures and sounds; empty: this user's folder for them
};

// Keeps the data folder (empty: this user's) to this process until it ends. False, and a line that says so, when
// another program has it: the two would overwrite each other's progress.
bool claimData(std::string folder);

// Once in a process, before the stage launches or runs.
void prepare(Places places = {});

// The part of `prepare` that reads the stand-ins' rows and the fonts. Done ahead, it serves every process that is
// forked from this one and prepares with the same package.
void prepareStandIns(Places places);

// Goes home with the next step, and with the one after it where this URI leads, as if a tile with it had been
// tapped there: so the back key leads home, and what asks first can ask.
void openPage(const std::string& uri);

}  // namespace desktop
