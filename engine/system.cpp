/*
 * These are services the rest of the engine shares: the log, clocks, the device's language and
 * random numbers. Log lines meet in `write`, which hands them to the reader or to stderr and may
 * also keep them for `takeLog`. One lock guards the reader and the kept text.
 */
#include "engine/system.h"

#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <mutex>

namespace engine {

namespace {
std::mutex lock;
bool keeps = false;
std::string kept;
int language = -1;
std::atomic<std::int64_t> clockAhead{0};

LogReader& logReader() {
    static auto* reader = new LogReader;  // outlives whatever still logs at the end
    return *reader;
}

void write(std::string_view line, bool isDetail) {
    // The lock is held while the reader runs, so a reader must not log or call the other log
    // functions itself.
    std::lock_guard guard(lock);
    if (logReader())
        logReader()(line, isDetail);
    else
        std::fprintf(stderr, "%.*s\n", int(line.size()), line.data());
    if (keeps) kept.append(line) += '\n';
}
}  // namespace

void log(std::string_view line) {
    write(line, false);
}

void logDetail(std::string_view line) {
    write(line, true);
}

void setLogReader(LogReader reader) {
    std::lock_guard guard(lock);
    logReader() = std::move(reader);
}

void keepLog(bool keep) {
    std::lock_guard guard(lock);
    keeps = keep;
    // Switching either way drops what was kept.
    kept.clear();
}

std::string takeLog() {
    std::lock_guard guard(lock);
    return std::exchange(kept, {});
}

std::int64_t wallMilliseconds() {
    using namespace std::chrono;
    // Only this clock can be shifted; `ticks` never is, and doesn't jump when the system's time is
    // set.
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() + clockAhead;
}

void setClockAhead(std::int64_t milliseconds) {
    clockAhead = milliseconds;
}

std::int64_t ticks() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

int deviceLanguage() {
    // Below zero means not yet looked up, so setting -1 makes the next call read the environment
    // again.
    if (language >= 0) return language;
    static constexpr std::string_view codes[] = {"en", "zh", "fr", "it", "de", "es", "nl", "ru",
                                                 "ko", "ja", "hu", "pt", "ar", "no", "pl", "tr"};
    const char* set = std::getenv("LANG");
    // "de_DE.UTF-8" gives "de" and so 4; an unknown code gives 0, English.
    std::string_view code = set ? std::string_view(set).substr(0, 2) : "en";
    auto it = std::find(std::begin(codes), std::end(codes), code);
    return language = it == std::end(codes) ? 0 : int(it - std::begin(codes));
}

void setDeviceLanguage(int number) {
    language = number;
}

std::mt19937& rng() {
    // Without `seedRandom` each run gets the same sequence.
    static std::mt19937 source;
    return source;
}

void seedRandom(std::uint32_t seed) {
    rng().seed(seed);
    std::srand(seed);
}

int randomBelow(int limit) {
    // A limit below 1 gives 0 and takes no number from the sequence.
    return limit < 1 ? 0 : int(rng()() % unsigned(limit));
}

}  // namespace engine
