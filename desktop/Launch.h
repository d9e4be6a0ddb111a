// Starts the app on a desktop: finds its folders, puts the stand-ins in place of what the package lacks
// and calls the start hook. The program and the tests' player both begin here.
#pragma once

#include "engine/geometry.h"

#include <string>

namespace desktop {

struct Places {
    std::string content;  // the package; empty: the project's own
    std::string data;     // where the app writes; empty: this user's folder for it
    std::string cache;    // made pictures and sounds; empty: this user's folder for them
};

// Once in a process. The first page opens with the first step after it.
bool launch(const Places& places = {}, engine::Size frame = {1366, 768});

// Opens a page with the home page beneath it, so that the back key leads there.
void openPage(const std::string& uri);

}  // namespace desktop
