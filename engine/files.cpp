#include "engine/files.h"

#include "engine/coming_pictures.h"
#include "engine/system.h"

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include <unistd.h>
#include <csignal>
#include <cstdlib>

namespace fs = std::filesystem;

namespace engine {
namespace {

// An empty path stays empty; with a slash it would become the root folder.
std::string asFolder(std::string path) {
    if (!path.empty() && path.back() != '/') path += '/';
    return path;
}

// Names from outside end up in paths; none of them may lead out of the package.
bool leadsOut(std::string_view path) {
    // The search for two dots spares most paths the costlier normalising, which then decides:
    // "a/../b" becomes "b" and may pass, "a/../../b" becomes "../b" and may not. A name that
    // merely begins with two dots is refused as well.
    return path.find("..") != path.npos && fs::path(path).lexically_normal().string().starts_with("..");
}

// The first of the places where a path may lie that holds what is asked for.
template <class Holds>
std::string find(const std::vector<std::string>& places, std::string_view path, Holds holds) {
    if (path.empty()) return {};
    std::error_code error;
    // An absolute path is tested as it stands, without the search folders.
    if (path.front() == '/') return holds(fs::path(path), error) ? std::string(path) : std::string();
    if (leadsOut(path)) return {};
    for (std::string candidate : places) {
        candidate += path;
        if (holds(fs::path(candidate), error)) return candidate;
    }
    return {};
}

bool isFile(const fs::path& path, std::error_code& error) {
    return fs::is_regular_file(path, error);
}
bool isFolder(const fs::path& path, std::error_code& error) {
    return fs::is_directory(path, error);
}
bool isThere(const fs::path& path, std::error_code& error) {
    return fs::exists(path, error);
}

// The temporary files of `write` carry their process's id.
void removeLeftOvers(const std::string& folder) {
    // Two error codes, so that a file that can't be removed doesn't end the loop, which stops on
    // `error`.
    std::error_code error, ignored;
    fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error);
    for (; !error && entry != fs::end(entry); entry.increment(error)) {
        if (entry->path().extension() != ".tmp") continue;
        int process = 0;
        unsigned count = 0;
        const std::string mark = entry->path().stem().extension();
        // From "save.json.812-3.tmp" the mark is ".812-3", which gives process 812 and count 3.
        // Signal 0 only asks whether the process can be signalled, so files of a running one of
        // ours stay. Other files ending in ".tmp" don't match the pattern and stay too.
        if (std::sscanf(mark.c_str(), ".%9d-%9u", &process, &count) == 2 && process > 0 && kill(process, 0) != 0)
            fs::remove(entry->path(), ignored);
    }
}

}  // namespace

void Files::setPackage(std::string folder) {
    std::lock_guard guard(lock_);
    package_ = asFolder(std::move(folder));
}

std::string Files::package() const {
    std::lock_guard guard(lock_);
    return package_;
}

void Files::setSearchPaths(std::vector<std::string> paths) {
    std::lock_guard guard(lock_);
    searchPaths_ = std::move(paths);
}

std::vector<std::string> Files::searchPaths() const {
    std::lock_guard guard(lock_);
    return searchPaths_;
}

void Files::setStandIn(StandIn standIn) {
    std::lock_guard guard(lock_);
    standIn_ = std::move(standIn);
}

std::vector<std::string> Files::places() const {
    std::lock_guard guard(lock_);
    std::vector<std::string> places;
    // A relative search folder lies within the package. The package's root comes last, so search
    // folders can override what it holds.
    for (const std::string& folder : searchPaths_)
        places.push_back(asFolder(folder.starts_with('/') ? folder : package_ + folder));
    places.push_back(package_);
    return places;
}

void Files::setWritable(std::string folder) {
    writable_ =
        asFolder(folder.empty() ? "" : fs::absolute(folder).string());  // a relative path would lie in the package
    makeFolder(writable_);
    removeLeftOvers(writable_);
}

const std::string& Files::writable() {
    if (writable_.empty()) {
        std::string name = (fs::temp_directory_path() / "writable-XXXXXX").string();
        // `mkdtemp` replaces the X's in `name` itself, so the real path is there afterwards.
        if (!mkdtemp(name.data())) log("No folder can be made in " + name);
        writable_ = asFolder(name);
        // A static copy, because the function for `atexit` can't capture anything. It still names
        // the temporary folder if another one is set later.
        static std::string temporary;
        temporary = writable_;
        std::atexit([] { files().remove(temporary); });
    }
    return writable_;
}

std::string Files::fullPath(std::string_view path) const {
    return find(places(), path, isThere);
}
bool Files::exists(std::string_view path) const {
    return !find(places(), path, isFile).empty();
}
bool Files::folderExists(std::string_view path) const {
    return !find(places(), path, isFolder).empty();
}

std::string Files::openable(std::string_view path) const {
    std::string found = find(places(), path, isFile);
    if (!found.empty() || path.empty() || path.front() == '/' || leadsOut(path)) return found;
    StandIn standIn;
    {
        std::lock_guard guard(lock_);
        standIn = standIn_;
    }
    return standIn ? standIn(path).value_or("") : "";
}

std::string Files::text(std::string_view path) const {
    return read(path).value_or("");
}

std::optional<std::string> Files::read(std::string_view path) const {
    const std::string found = openable(path);
    awaitPicture(found);
    std::ifstream in(found, std::ios::binary);
    if (found.empty() || !in) return std::nullopt;
    std::string content;
    // The last block is usually short and makes `read` fail, so the count decides: 20000 bytes
    // come as 16384 and 3616, and the next read gets 0 and ends the loop.
    for (char block[16384]; in.read(block, sizeof block), in.gcount() > 0;)
        content.append(block, std::size_t(in.gcount()));
    // Reaching the end doesn't set `bad`; a real read error does, and then no partial content is
    // returned.
    if (in.bad()) return std::nullopt;
    return content;
}

bool Files::write(const std::string& file, std::string_view content) {
    static std::atomic<unsigned> count{0};
    // Process id and counter keep writers of the same file apart. The name lies beside the target,
    // so the rename needn't cross file systems.
    const std::string temporary = file + "." + std::to_string(getpid()) + "-" + std::to_string(++count) + ".tmp";
    std::error_code error;
    {
        std::ofstream out(temporary, std::ios::binary | std::ios::trunc);
        out.write(content.data(), std::streamsize(content.size()));
        // Closed before the test, so that an error in flushing the last bytes counts as well.
        out.close();
        if (!out) error = std::make_error_code(std::errc::io_error);
    }
    if (!error) fs::rename(temporary, file, error);
    if (!error) return true;
    log("Can't write " + file);
    fs::remove(temporary, error);
    return false;
}

bool Files::makeFolder(const std::string& folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    // Asks for the folder itself, because `create_directories` also answers false when it was
    // there already.
    return fs::is_directory(folder, error);
}

bool Files::remove(const std::string& file) {
    std::error_code error;
    // False when there was nothing to remove. On an error `remove_all` returns the largest number,
    // which is above 0, so the error is tested too.
    return fs::remove_all(file, error) > 0 && !error;
}

Files& files() {
    static Files* instance = new Files;  // outlives whatever still reads at the end
    return *instance;
}

}  // namespace engine
