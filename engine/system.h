// The log, the clocks, the device's language and the process-wide random source.
#pragma once

#include <cstdint>
#include <functional>
#include <iterator>
#include <random>
#include <string>
#include <string_view>

namespace engine {

// One line. Tests can look at what was written.
void log(std::string_view line);        // something is wrong, or worth knowing
void logDetail(std::string_view line);  // the ordinary course of things, which a quiet log leaves out
// Gets the lines in place of the standard error stream: one at a time, from any thread. It mustn't log.
using LogReader = std::function<void(std::string_view line, bool isDetail)>;
void setLogReader(LogReader reader);
std::string takeLog();  // since the last call; kept only after `keepLog`
void keepLog(bool keep);

std::int64_t wallMilliseconds();                // for stamps that are stored
void setClockAhead(std::int64_t milliseconds);  // the same clock, for tests; 0 is the real time
std::int64_t ticks();                           // milliseconds that never jump, for measuring

// 0 en, 1 zh, 2 fr, 3 it, 4 de, 5 es, 6 nl, 7 ru, 8 ko, 9 ja, 10 hu, 11 pt, 12 ar, 13 no, 14 pl, 15 tr
int deviceLanguage();
void setDeviceLanguage(int language);

// One source for everything, seeded at launch, or by a test. The C library's `rand` is seeded with it.
std::mt19937& rng();
void seedRandom(std::uint32_t seed);
int randomBelow(int limit);  // 0 to limit - 1; 0 when the limit is below 1
// One of a list that isn't empty.
template <class List>
const auto& anyOf(const List& list) {
    return list[std::size_t(randomBelow(int(std::size(list))))];
}

}  // namespace engine
