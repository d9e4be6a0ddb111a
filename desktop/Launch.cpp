#include "desktop/Launch.h"

#include "common/Navigator.h"
#include "common/ProtocolHandler.h"
#include "desktop/StandIns.h"
#include "startup/AppInit.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <utility>

// The settings of the allocator, jemalloc. Each change of page, and each tap on a picture to colour, frees megabytes
// and asks for them again, and fresh pages from the system cost many times the work. So there is one heap for all
// threads and sizes, which keeps its freed room until the engine gives it back. The C library's allocator can't do
// that: small things settle in the pictures' room, and its heap grows to more than twice what is in use.
const char* malloc_conf = "narenas:1,oversize_threshold:0,dirty_decay_ms:-1";

namespace desktop {
namespace {

// This user's folder of that kind, as the desktop's conventions have it.
std::string userFolder(const char* variable, const char* below) {
    const char *folder = std::getenv(variable), *home = std::getenv("HOME");
    if (folder && *folder == '/') return std::string(folder) + "/tallycove";
    std::string root =
        home && *home ? std::string(home) + "/" + below : std::filesystem::temp_directory_path().string();
    return root + "/tallycove";
}

std::string userData() {
    return userFolder("XDG_DATA_HOME", ".local/share");
}

bool hasRoom(const std::string& folder) {
    std::error_code error;
    return engine::files().makeFolder(folder) && access(folder.c_str(), W_OK) == 0 &&
           std::filesystem::space(folder, error).available >= 32 << 20;
}

// One in memory that goes with the process.
std::string inPlaceOf(const std::string& folder, const std::string& loss) {
    engine::log(loss + ": the folder " + folder + " can't be written, or its disk is full.");
    static std::vector<std::string> temporary;
    if (temporary.empty())
        std::atexit([] {
            for (const std::string& made : temporary) engine::files().remove(made);
        });
    std::string name = "/dev/shm/tallycove-XXXXXX";
    return mkdtemp(name.data()) ? temporary.emplace_back(name) : folder;
}

// Taking fresh memory page by page is half of the start's time. So the room that the first pictures move into is asked
// for in large pages, where the system has them: the allocator hands out what was freed before it takes more.
bool layOutRoomForPictures() {
    constexpr std::size_t LargePage = 2 << 20, Room = 12 * LargePage;
    void* room = std::aligned_alloc(LargePage, Room);
    const bool isLaidOut = room && madvise(room, Room, MADV_HUGEPAGE) == 0;
    std::free(room);
    return isLaidOut;
}
[[maybe_unused]] const bool hasRoomForPictures = layOutRoomForPictures();  // before the window takes its share

}  // namespace

bool claimData(std::string folder) {
    if (folder.empty()) folder = userData();
    engine::files().makeFolder(folder);
    const int handle = open(folder.c_str(), O_RDONLY | O_CLOEXEC);  // stays open: the lock goes with it
    if (handle < 0 || flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
    close(handle);
    engine::log("Tallycove is already running with the data in " + folder +
                ". Close it, or name another folder with --data.");
    return false;
}

void prepareStandIns(Places places) {
    if (places.content.empty()) places.content = CONTENT_FOLDER;
    if (places.cache.empty()) places.cache = userFolder("XDG_CACHE_HOME", ".cache");
    engine::files().setPackage(places.content);
    static std::string prepared;
    if (std::exchange(prepared, places.content) == places.content) return;
    if (!hasRoom(places.cache)) places.cache = inPlaceOf(places.cache, "Pictures and sounds are made anew each time");
    useStandIns(places.content, places.cache);
}

void prepare(Places places) {
    if (places.data.empty()) places.data = userData();
    // A full disk still has all progress, and what it doesn't take stays in memory.
    if (!engine::files().makeFolder(places.data))
        places.data = inPlaceOf(places.data, "Nothing of what is played now will be kept");
    engine::files().setWritable(places.data);
    prepareStandIns(places);
    WhApp::Common::startApp();
}

void openPage(const std::string& uri) {
    engine::stage().post([uri] {
        WhApp::Navigator::navigateToHome();
        engine::stage().post([uri] { WhApp::ProtocolHandler::getInstance()->execute(uri); });
    });
}

}  // namespace desktop
