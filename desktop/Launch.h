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

// Once in a process, before the stage launches or runs.
void prepare(Places places = {});

// With the next step goes where this URI leads, as if a tile with it had been tapped on the home page: so the
// back key leads home.
void openPage(const std::string& uri);

}  // namespace desktop
