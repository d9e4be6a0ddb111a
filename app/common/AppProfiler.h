// Writes to the log how much processor time named stretches of work take.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

namespace WhApp::Common {

class AppProfiler : public Singleton<AppProfiler> {
public:
    // All answer the present time in milliseconds.
    long markS(std::string_view name);  // starts the stretch, again if need be
    long markI(std::string_view name);  // a moment on the way
    long markE(std::string_view name);  // ends it

private:
    std::map<std::string, long, std::less<>> startTimes_;
};

}  // namespace WhApp::Common
