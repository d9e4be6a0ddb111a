/*
 * Keeps one start reading for each name: markS stores it, markE subtracts it and forgets it, and
 * markI only reports. Readings come from std::clock, so a stretch spent waiting without using the
 * processor hardly counts.
 */
#include "common/AppProfiler.h"

#include <ctime>

namespace WhApp::Common {

namespace {

long processorMilliseconds() {
    return long(std::clock() * 1000.0 / CLOCKS_PER_SEC);
}

void report(std::string_view kind, std::string_view name, long milliseconds, std::string_view mark) {
    logDetail("WhLog:AppProfiler:" + std::string(kind) + "[" + std::string(name) + "]:" + std::to_string(milliseconds) +
              std::string(mark));
}

}  // namespace

long AppProfiler::markS(std::string_view name) {
    const long now = processorMilliseconds();
    startTimes_.insert_or_assign(std::string(name), now);
    report("", name, now, ":S");
    return now;
}

long AppProfiler::markI(std::string_view name) {
    const long now = processorMilliseconds();
    report("I:", name, now, "");
    return now;
}

long AppProfiler::markE(std::string_view name) {
    const long now = processorMilliseconds();
    const auto started = startTimes_.find(name);
    if (started == startTimes_.end()) {
        report("E:", name, now, "");
        return now;
    }
    report("", name, now, ":E");
    // A stretch started at 120 and ended at 150 logs 150 with :E, then 30 with :C.
    report("", name, now - started->second, ":C");
    startTimes_.erase(started);
    return now;
}

}  // namespace WhApp::Common
