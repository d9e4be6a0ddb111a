#include "desktop/Launch.h"

#include "common/Navigator.h"
#include "common/ProtocolHandler.h"
#include "desktop/StandIns.h"
#include "startup/AppInit.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <utility>

#ifdef __GLIBC__
#include <malloc.h>
#endif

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

// Each change of page, and each tap on a picture to colour, frees megabytes and asks for them again. Left to itself the
// allocator hands them back to the system in between, and fresh pages cost many times the work. A change of page still
// gives all back when the app holds much.
void keepRoomForPictures() {
#ifdef __GLIBC__
    constexpr int Megabyte = 1 << 20;
    mallopt(M_MMAP_THRESHOLD, 16 * Megabyte);
    mallopt(M_TRIM_THRESHOLD, 256 * Megabyte);
#endif
}

#ifdef __GLIBC__
// One heap for all threads, from before the first one starts: only that one's freed room goes back between pages.
[[maybe_unused]] const bool hasOneHeap = mallopt(M_ARENA_MAX, 1);
#endif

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
    if (std::exchange(prepared, places.content) != places.content) useStandIns(places.content, places.cache);
}

void prepare(Places places) {
    keepRoomForPictures();
    engine::files().setWritable(places.data.empty() ? userData() : places.data);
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
