#include "engine/memory.h"

#include <malloc.h>
#include <unistd.h>

#include <fstream>

// There when the program has chosen jemalloc as its allocator.
extern "C" [[gnu::weak]] int mallctl(const char* order, void* answer, size_t* answerSize, void* value, size_t size);

namespace engine {

double megabytesHeld() {
    double allPages = 0, heldPages = 0;
    std::ifstream("/proc/self/statm") >> allPages >> heldPages;
    return heldPages * getpagesize() / (1 << 20);
}

void giveBackSpareRoom() {
    constexpr const char* PurgeAllArenas = "arena.4096.purge";
    if (mallctl) mallctl(PurgeAllArenas, nullptr, nullptr, nullptr, 0);
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

}  // namespace engine
